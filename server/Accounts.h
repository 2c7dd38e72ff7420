#pragma once

#include "server/Store.h"

// One player's account, as its file has it:
//   "name", "salt", "hash": how he logs in; "mark": what proves his last login
//   "phone": bound number; "isVerified"
//   "roles": by server number {"token": what proves the player in the game, "player": his record}
struct Account {
    std::string id; // the client's object id
    Json::Value record{Json::objectValue};

    std::string file() const { return id + ".json"; }
};

struct Role {
    Account* account = nullptr; // null when there is none
    std::string server;

    explicit operator bool() const { return account != nullptr; }
    Json::Value& player() const { return account->record["roles"][server]["player"]; }
};

// All accounts, one file each. Passwords and tokens are kept as hashes.
class Accounts {
public:
    explicit Accounts(Store& store) : store(store) { reload(); }

    // Forgets what was not saved; no former pointer holds.
    void reload();

    // False when a file is damaged or can't be read: who is missing may not have deleted his account.
    bool knowsAll() const { return isComplete; }

    Account* find(const std::string& id);
    Account* findByName(const std::string& name);
    // Null for a wrong password as for an unknown name.
    Account* logIn(const std::string& name, const std::string& password);
    // Who holds the mark of this account's last login.
    Account* findByMark(const std::string& id, const std::string& markCode);
    Role findByToken(const std::string& gameToken);
    // Those that have a role there.
    std::vector<Account*> playingOn(const std::string& server);

    // Saved with save(); null when the name is taken.
    Account* create(const std::string& name, const std::string& password);
    void setPassword(Account& account, const std::string& password);
    std::string renewMark(Account& account);
    std::string renewToken(Account& account, const std::string& server);

    // False when the disk refuses, or another server keeps this store; the file is the
    // former one then.
    bool save(const Account& account);
    const Store& getStore() const { return store; }
    bool remove(const std::string& id);
    // Takes back what was not saved.
    void restore(Account& account, const Json::Value& record);

private:
    void load(const std::string& file);
    void index(const Account& account, bool isKnown);

    Store& store;
    bool isComplete = true;
    std::map<std::string, std::unique_ptr<Account>> accounts;
    std::unordered_map<std::string, std::string> names;                          // to ids
    std::unordered_map<std::string, std::pair<std::string, std::string>> tokens; // hash to id and server
};
