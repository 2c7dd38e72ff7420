// People on a server without the game, who found and join guilds.
#pragma once

#include "model/JsonFields.h"
#include "server/ServerFunctions.h"
#include "tests/server/LocalServer.h"

inline std::function<void(ServerCall&)> guildTestBody;
inline const ServesFunction guildTestWork("test_guild", [](ServerCall& call) {
    guildTestBody(call);
    return Json::Value();
});

class GuildTest : public LocalServer {
protected:
    struct Person {
        CloudClient game;
        std::string code;

        CloudClient::Reply ask(const char* function, CloudClient::Fields fields = {}) {
            fields.insert(fields.begin(), {"gameToken", game.gameToken});
            return game.call(function, fields);
        }
        bool isRefused(const char* function, const CloudClient::Fields& fields = {}) {
            return ask(function, fields).status != 200;
        }
        Json::Value guild() { return ask("getMyGuildInfo").result; }
        void run(const std::function<void(ServerCall&)>& body) {
            guildTestBody = body;
            ASSERT_EQ(ask("test_guild").status, 200);
        }
    };

    std::unique_ptr<Person> enter(const std::string& name, const std::string& nickname, int gold = 5000) {
        auto person = std::make_unique<Person>(Person{client(), ""});
        person->code = jsonText(person->game.enter(name, nickname), "code");
        person->run([gold](ServerCall& call) { call.player["gold"] = gold; });
        return person;
    }
    static std::string found(Person& leader, const std::string& name) {
        return jsonText(jsonMember(leader.ask("createGuild", {{"name", name}, {"badge", 3}}).result, "guild"), "code");
    }
};
