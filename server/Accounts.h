#pragma once

// One player's account, as its file has it:
//   "name", "salt", "hash": how he logs in; "mark": what proves his last login
//   "phone": bound number; "isVerified"
//   "roles": by server number {"token": what proves the player in the game, "player": his record}
struct Account {
    std::string id; // the client's object id
    Json::Value record{Json::objectValue};
};

struct Role {
    Account* account = nullptr; // null when there is none
    std::string server;

    explicit operator bool() const { return account != nullptr; }
    Json::Value& player() const { return account->record["roles"][server]["player"]; }
};

// The store: a folder with one file an account, each replaced as a whole, so that an end
// at any moment leaves the former or the new state. Passwords and tokens are kept as hashes.
class Accounts {
public:
    explicit Accounts(std::string folder);
    ~Accounts();
    Accounts(const Accounts&) = delete;

    Account* find(const std::string& id);
    Account* findByName(const std::string& name);
    // Null for a wrong password as for an unknown name.
    Account* logIn(const std::string& name, const std::string& password);
    // Who holds the mark of this account's last login.
    Account* findByMark(const std::string& id, const std::string& markCode);
    Role findByToken(const std::string& gameToken);
    Role findByNickname(const std::string& server, const std::string& nickname) const;

    // Saved with save(); null when the name is taken.
    Account* create(const std::string& name, const std::string& password);
    void setPassword(Account& account, const std::string& password);
    std::string renewMark(Account& account);
    std::string renewToken(Account& account, const std::string& server);

    // False when the disk refuses, or another server keeps this store; the file is the
    // former one then.
    bool save(const Account& account);
    // False while another server, such as that of a second window, keeps this store.
    bool isOwned() const { return owned >= 0; }
    bool remove(const std::string& id);
    // Takes back what was not saved.
    void restore(Account& account, const Json::Value& record);

private:
    void load(const std::string& file);
    void index(const Account& account, bool isKnown);
    std::string pathOf(const std::string& id) const { return folder + id + ".json"; }

    std::string folder;
    int owned = -1; // the locked file that keeps other servers off; -1 when one was first
    std::map<std::string, std::unique_ptr<Account>> accounts;
    std::unordered_map<std::string, std::string> names;                          // to ids
    std::unordered_map<std::string, std::pair<std::string, std::string>> tokens; // hash to id and server
};
