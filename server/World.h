#pragma once

#include "server/Store.h"

class Accounts;
struct ServerOptions;
struct Account;

// One server's players and shared records, as one call sees them. What the call changes is
// saved together with the caller's record, or not at all. Pointers hold until the call ends.
class World {
public:
    // What outlives the calls.
    struct Records {
        Store& store;
        Accounts& accounts;
        std::map<std::string, Json::Value> shared; // by file, as far as they were asked for
    };

    World(Records& records, std::string server, long now) : records(records), server(std::move(server)), now(now) {}
    // Takes back what was not saved.
    ~World();
    World(const World&) = delete;

    const std::string& serverId() const { return server; }
    long getNow() const { return now; }
    // Everybody on this server: the caller, the other people, and the seeded rivals.
    std::vector<const Json::Value*> players();
    // By the "code" of his record; null when there is none.
    const Json::Value* findPlayer(const std::string& code);
    // To be asked before somebody loses anything for being gone: one whose account can't be read comes back.
    bool hasDeletedAccount(const std::string& code);
    const Json::Value* findByNickname(const std::string& nickname);
    // The same record, to be changed.
    Json::Value* changePlayer(const std::string& code);
    // What all roles of the caller's account share: a member of its record, to be changed.
    Json::Value& changeAccount(const Account& account, const char* member);
    // An object that belongs to no player, empty at first. The name is made of letters,
    // digits and "_": "firstKills", "guild_17". A damaged one is kept aside and begins anew. While its
    // file can't be read, this throws, so that the call is refused.
    Json::Value& shared(const std::string& name);
    // The same, only to be read: that needs no copy.
    const Json::Value& readShared(const std::string& name);
    // Null while its file can't be read, for whoever can do without it.
    const Json::Value* findShared(const std::string& name);
    // Of the records in the store whose names begin so.
    std::vector<std::string> sharedNames(const std::string& beginning) const;

private:
    friend class Cloud;
    friend void settleRounds(Records&, const ServerOptions&, const std::string& server, long now);

    // Where a record that may be changed belongs, and how the call found it.
    struct Opened {
        std::string file;
        const Json::Value* content; // of that file
        Json::Value before;
    };
    struct Place {
        Json::Value* player = nullptr;
        std::string file;
        const Json::Value* content = nullptr;
    };

    Json::Value& changeRole(Account& account);
    bool hasChanged() const;
    bool save();

    Place find(const char* member, const std::string& value, std::string (*ofRival)(int));
    Place placeOf(Account& account);
    Place placeOfRival(int index);
    int rivals() const;
    Json::Value& loadShared(const std::string& name);
    Json::Value& load(const std::string& file, const std::function<Json::Value()>& makeFirst);
    // Null when it can't be read.
    Json::Value* loadIfReadable(const std::string& file, const std::function<Json::Value()>& makeFirst);
    Json::Value& open(Json::Value& record, const std::string& file, const Json::Value* content);

    Records& records;
    const std::string server;
    const long now;
    std::map<Json::Value*, Opened> opened;
};
