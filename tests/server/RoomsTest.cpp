// The relay's real-time rooms, played by bare web sockets.
#include "tests/server/LocalServer.h"
#include "tests/server/RoomMember.h"

namespace {

class Rooms : public LocalServer {
protected:
    std::unique_ptr<RoomMember> enter(const char* name, const char* nickname) {
        auto member = std::make_unique<RoomMember>(*server, client(), name, nickname);
        member->ask("getPVPBattleRoomData");
        return member;
    }
    // The relay looks at the clock whenever something arrives.
    void pass(RoomMember& member, int seconds = 1) {
        for (int i = 0; i < seconds; ++i) {
            options.clock->advance(1);
            member.sendRaw("ws-ping");
            ASSERT_TRUE(member.hears("ws-pong"));
        }
    }
    static std::string openRoom(RoomMember& owner, const char* password = "", int observers = -1) {
        const Json::Value room = owner.ask(
            "definePVPRoom",
            {{"password", password}, {"roomName", "比试"}, {"score", -1}, {"warID", -1}, {"observerSum", observers}});
        return jsonText(room, "id");
    }
    static Json::Value entryOf(RoomMember& member, const std::string& id) {
        const Json::Value list = member.ask("getPVPBattleRoomData");
        for (const Json::Value& room : list["allRoom"])
            if (jsonText(room, "id") == id) return room;
        return {};
    }
};

TEST_F(Rooms, TwoPeopleFightToTheEndAndWhoeverWatchesSeesTheSame) {
    const auto owner = enter("liubei01", "刘玄德"), challenger = enter("caocao01", "曹孟德"),
               fan = enter("sunquan1", "孙仲谋");
    const std::string id = openRoom(*owner, "abc123", 1);
    EXPECT_EQ(jsonText(entryOf(*fan, id), "password"), "*") << "only the relay knows it";
    challenger->send("joinPVPRoom", {{"roomID", id}, {"password", "ABC123"}});
    ASSERT_TRUE(challenger->hears("refusal"));
    const CloudClient::Fields rightKey = {{"roomID", id}, {"password", "abc123"}};
    EXPECT_EQ(challenger->ask("joinPVPRoom", rightKey)["type"], 0);
    EXPECT_EQ(fan->ask("joinPVPRoom", rightKey)["type"], 2);

    owner->send("startPvpBattle");
    ASSERT_TRUE(owner->hears("refusal")) << "nobody is ready";
    challenger->ask("defenderPlanBattle");
    owner->send("startPvpBattle");
    for (const auto& [member, roomType] : {std::pair{owner.get(), 1}, {challenger.get(), 0}, {fan.get(), 2}}) {
        ASSERT_TRUE(member->hears("startPvpBattle"));
        EXPECT_EQ(member->heard["roomType"], roomType);
    }

    const auto actor = [&]() -> RoomMember& { return owner->acting == owner->code ? *owner : *challenger; };
    const auto tap = [&](RoomMember& by, const std::string& where) {
        by.send("battleClick", {{"data", where}}, "0");
        EXPECT_TRUE(by.hears("battleClick")) << where;
        return by.heard["data"];
    };
    owner->acting = owner->code;
    std::set<std::string> actors;
    int turns = 0;
    const auto hasEnded = [&] { return owner->hasHeard("pvpWarSuccess"); };
    for (; turns < 500; ++turns) {
        pass(*owner, 2); // the videos have ended, and the turn begins
        if (hasEnded()) break;
        RoomMember& by = actor();
        actors.insert(by.code);
        by.prove();
        ASSERT_TRUE(by.hears("pvpReconnect"));
        const Json::Value field = by.heard["pvpData"]["pvpReconnect"];
        const int side = &by == owner.get() ? 0 : 1;
        by.forget("battleClick");
        Json::Value click;
        for (int taps = 0; taps < 4 && !click.isMember("battleRecord"); ++taps)
            click = tap(by, nextTap(side, click, field));
    }
    EXPECT_EQ(actors.size(), 2u);
    const int ownersStatus = (owner->hears("pvpWarSuccess"), owner->heard["data"]["status"].asInt());
    ASSERT_TRUE(challenger->hears("pvpWarSuccess") && fan->hears("pvpWarSuccess"));
    EXPECT_EQ(challenger->heard["data"]["status"], 1 - ownersStatus);
    EXPECT_EQ(fan->heard["data"]["status"], ownersStatus) << "the first side's";
    EXPECT_GT(owner->battle.size(), 20u);
    for (const RoomMember* other : {challenger.get(), fan.get()}) {
        ASSERT_EQ(owner->battle.size(), other->battle.size());
        for (size_t i = 0; i < owner->battle.size(); ++i) ASSERT_EQ(owner->battle[i], other->battle[i]) << i;
    }
    EXPECT_EQ(entryOf(*owner, id)["sum"], 1) << "only the owner stays";
}

TEST_F(Rooms, NobodysMessagesEndWhatBelongsToOthers) {
    const auto owner = enter("liubei01", "刘玄德"), challenger = enter("caocao01", "曹孟德"),
               rogue = enter("lvbu0001", "吕奉先");
    const std::string id = openRoom(*owner);
    const auto misbehave = [&] {
        for (const char* function :
             {"startPvpBattle", "defenderPlanBattle", "leavePVPBattle", "autoPVPBattle", "playVideoEnd"})
            rogue->send(function);
        for (const char* function : {"leftPVPRoom", "kickDefenderPVPRoom"}) rogue->send(function, {{"roomID", id}});
        for (const char* tap : {"0_0_3", "99999_-1", "x", "0_999999999999_1", ""})
            rogue->send("battleClick", {{"data", tap}}, "0");
        rogue->send("setRoomInfo",
                    {{"password", ""}, {"roomName", ""}, {"score", 0}, {"warID", 0}, {"observerSum", 99}});
        rogue->send("editPVPHeros", {{"heroArr", parseJson("[1,1,77777]")}, {"heroSImg", parseJson("[\"../../x\"]")}});
        rogue->sendRaw("{\"funcname\":");
        rogue->sendRaw("5&0");
        rogue->ask("getPVPBattleRoomData");
    };
    misbehave();
    EXPECT_EQ(entryOf(*owner, id)["roomName"], "比试");
    challenger->ask("joinPVPRoom", {{"roomID", id}});
    misbehave();
    challenger->ask("defenderPlanBattle");
    rogue->ask("joinPVPRoom", {{"roomID", id}});
    owner->send("startPvpBattle");
    ASSERT_TRUE(entryOf(*owner, id)["state"].asBool());
    rogue->send("leftPVPRoom", {{"roomID", id}}); // while the referee starts
    ASSERT_TRUE(owner->hears("startPvpBattle"));
    // As one who watches, too.
    rogue->ask("joinPVPRoom", {{"roomID", id}});
    pass(*owner);
    ASSERT_TRUE(rogue->hears("pvpReconnect"));
    EXPECT_EQ(rogue->heard["roomType"], 2);
    misbehave();
    EXPECT_TRUE(entryOf(*owner, id)["state"].asBool());

    // Without a line for a minute the challenger loses his battle, and the owner his room.
    challenger->cut();
    pass(*owner, 61);
    ASSERT_TRUE(owner->hears("leavePVPBattle"));
    EXPECT_EQ(owner->heard["data"]["status"], 1);
    owner->cut();
    pass(*rogue, 61);
    EXPECT_TRUE(entryOf(*rogue, id).isNull());
}

TEST_F(Rooms, WhoseLineWasDownHearsWhatHeHasMissed) {
    const auto owner = enter("liubei01", "刘玄德"), challenger = enter("caocao01", "曹孟德");
    const std::string id = openRoom(*owner);
    owner->cut();
    challenger->ask("joinPVPRoom", {{"roomID", id}});
    challenger->ask("defenderPlanBattle");
    owner->connect();
    ASSERT_TRUE(owner->hears("defenerJoinPVPRoom"));
    EXPECT_EQ(owner->heard["defenderName"], "曹孟德");
    ASSERT_TRUE(owner->hears("defenderPlanBattle"));
    EXPECT_TRUE(owner->heard["result"].asBool());

    const auto fan = enter("sunquan1", "孙仲谋");
    fan->ask("joinPVPRoom", {{"roomID", id}});
    owner->send("startPvpBattle");
    ASSERT_TRUE(challenger->hears("startPvpBattle") && fan->hears("startPvpBattle"));
    fan->cut();
    pass(*owner, 61);
    fan->connect();
    EXPECT_TRUE(fan->hears("pvpWarSuccess")) << "he watches no more";
    EXPECT_TRUE(entryOf(*fan, id)["state"].asBool());
    challenger->cut();
    owner->ask("leavePVPBattle");
    challenger->connect();
    ASSERT_TRUE(challenger->hears("leavePVPBattle")) << "he would wait in a dead battle";
    EXPECT_EQ(challenger->heard["data"]["status"], 1);
    EXPECT_TRUE(challenger->hears("masterLeftPVPRoom")) << "or in the room, had he missed its beginning";
    challenger->ask("getPVPBattleRoomData");

    challenger->ask("joinPVPRoom", {{"roomID", id}});
    challenger->cut();
    owner->send("leftPVPRoom", {{"roomID", id}});
    EXPECT_TRUE(entryOf(*owner, id).isNull());
    challenger->connect();
    ASSERT_TRUE(challenger->hears("masterLeftPVPRoom"));
    EXPECT_FALSE(challenger->hasHeard("leavePVPBattle")) << "he knows";
    // His list goes on, too.
    ASSERT_TRUE(challenger->hears("findPVPRoom"));
    openRoom(*owner);
    EXPECT_TRUE(challenger->hears("createPVPRoom"));
    // One who has waited too long finds his own room gone.
    owner->cut();
    pass(*challenger, 61);
    owner->connect();
    EXPECT_TRUE(owner->hears("masterLeftPVPRoom"));
    owner->forget("createPVPRoom");
    openRoom(*challenger);
    EXPECT_TRUE(owner->hears("createPVPRoom")) << "his list is still open";
}

// One who never gets ready stands in for the referee.
TEST_F(Rooms, NobodyWaitsForTheRefereeOfABattleThatWasLeftAtItsStart) {
    RefereeProcess::Settings sleeper{"/bin/sleep", "60"};
    sleeper.patience = std::chrono::seconds(4);
    options.referee = std::make_shared<RefereeProcess>(sleeper);
    restart();
    const auto owner = enter("liubei01", "刘玄德"), challenger = enter("caocao01", "曹孟德");
    const std::string id = openRoom(*owner);
    challenger->ask("joinPVPRoom", {{"roomID", id}});
    challenger->ask("defenderPlanBattle");
    const auto begin = std::chrono::steady_clock::now();
    owner->send("startPvpBattle");
    owner->send("leftPVPRoom", {{"roomID", id}});
    EXPECT_TRUE(entryOf(*owner, id).isNull());
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(3));
}

TEST_F(Rooms, ARivalSitsDownAndWaitsForTheOwnerWhoPlaysHimByTheClock) {
    const auto owner = enter("liubei01", "刘玄德");
    openRoom(*owner);
    options.clock->advance(-kHour);
    pass(*owner, 30);
    ASSERT_TRUE(owner->hears("defenerJoinPVPRoom") && owner->hears("defenderPlanBattle"));
    owner->send("startPvpBattle");
    ASSERT_TRUE(owner->hears("startPvpBattle"));
    owner->battle.clear();
    pass(*owner, 29);
    EXPECT_TRUE(owner->battle.empty()) << "the turn is the owner's";
    options.clock->advance(-kHour); // it begins anew
    pass(*owner, 35);
    EXPECT_FALSE(owner->battle.empty()) << "the computer has moved for him";
    // From now on it does at once.
    owner->send("autoPVPBattle");
    ASSERT_TRUE(owner->hears("autoPVPBattle"));
    for (int i = 0; i < 400 && !owner->hasHeard("pvpWarSuccess"); ++i) pass(*owner);
    EXPECT_TRUE(owner->hears("pvpWarSuccess"));
}

} // namespace
