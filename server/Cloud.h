#pragma once

#include "server/Accounts.h"
#include "server/RequestBody.h"
#include "server/ServerFunctions.h"
#include "server/ServerOptions.h"

// Answers the cloud functions: makes sure who calls and that nothing was changed on the
// way, has the feature answer, keeps what changed, and writes the reply.
class Cloud {
public:
    struct Reply {
        int status = 200;
        std::string text;
    };
    // What a function said, before it is written down.
    struct Answer {
        Json::Value result{Json::objectValue};
        int refusalCode = 0;
        std::string refusalText;
    };

    explicit Cloud(ServerOptions options);

    // id and sign: the headers that prove the client. key: tells whether a call comes again.
    Reply answer(const std::string& function, const std::string& id, const std::string& sign, const std::string& body,
                 const std::string& key);

    // For calls that come over the message channel.
    bool isGenuine(const std::string& function, const RequestBody& body) const;
    Role findCaller(const RequestBody& body) { return accounts.findByToken(body.getText("gameToken")); }
    // key: names a call that may come again.
    Answer ask(const std::string& function, const Json::Value& fields, const Role& caller, const std::string& key = "");

    // To look at players and shared records between the calls.
    World openWorld(const std::string& server) { return World(records, server, options.clock->now()); }
    const ServerOptions& getOptions() const { return options; }

    // The page on which a player deletes his account; form is empty when he only opens it.
    std::string accountPage(const std::string& form);

    // The functions that were asked for and that nobody serves. From any thread.
    std::set<std::string> getUnserved() const;

private:
    bool isSigned(const std::string& id, const std::string& sign) const;
    Reply askOnce(const std::string& function, const Json::Value& fields, const Role& caller, const std::string& key);
    Answer askAccounts(const std::string& function, const Json::Value& fields);
    Answer run(const ServerFunction& handler, const std::string& function, const Json::Value& fields,
               const Role& caller, const std::string& key);
    Answer answerUnserved(const std::string& function);
    Answer refuseFailed(const std::string& function, const std::exception& fault) const;
    Reply write(const Answer& answer) const;

    ServerOptions options;
    Store store;
    Accounts accounts{store};
    World::Records records{store, accounts, {}};
    mutable std::mutex unservedLock;
    std::set<std::string> unserved;
};
