#pragma once

#include "server/ServerOptions.h"
#include "server/World.h"

// A call that needs no game token: most prove the player by his password or by the code
// that his login brought.
struct AccountCall {
    const std::string& function;
    const Json::Value& fields;
    Accounts& accounts;
    World::Records& records;
    const ServerOptions& options;
    long now; // seconds

    // To look at: nothing that is changed there is kept.
    World worldOf(const std::string& server) const { return World(records, server, now); }
    // As a ServerCall does.
    Json::Value refuse(const std::string& message, int code = 666);
    // A reply without a result that the login screen shows by itself.
    Json::Value refuseLogin(const std::string& message);

    int refusalCode = 0;
    std::string refusalText;
};

using AccountFunction = std::function<Json::Value(AccountCall&)>;

struct ServesAccountFunction {
    ServesAccountFunction(const char* name, AccountFunction function);
};

// Nobody comes in while nothing that he does would be kept: refuses then, and tells why.
AccountFunction whileSaving(AccountFunction logIn);

// Whom the channel's own server knows by that session; empty when it knows nobody.
std::string channelUser(const AccountCall& call, const std::string& channel, const std::string& session);
