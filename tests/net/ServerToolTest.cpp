/*
 * Tests what the client keeps about its servers and how it takes in a player's record, the notice
 * and the shop of consumables. The data tests hand parsed JSON straight to the ServerTool
 * singleton and read it back through its getters. The notice tests go through HTTP instead: a
 * local server answers, the game is stepped until the reply is in, and the fixture itself hears
 * the result as the delegate. Since the singleton outlives each test, the server list's fixture
 * sets it back both before and after.
 */
#include "NetTest.h"

#include "model/AchievementTool.h"
#include "model/LoginInfo.h"
#include "model/PassInfoTool.h"
#include "model/PlayerInfo.h"
#include "tests/data/SampleTables.h"
#include "tests/engine/TestFolder.h"

namespace {

ServerTool& servers() { return *ServerTool::getInstance(); }

// Starts and ends with 999 as the current server, a number that none of the lists here contains,
// so a load has to choose a server by itself.
class ServerListTest : public testing::Test {
protected:
    ServerListTest() {
        FileUtils::getInstance()->setResourceRoot(sourceFolder() + "/build/game/");
        servers().setCurServer(999);
    }
    ~ServerListTest() override {
        servers().clearServerList();
        servers().setCurServer(999);
    }
    static void load(const char* areas) { servers().loadServerData(parseJson(areas)); }
};

class PlayerRecordArrival : public SampleTables {
    TestFolder folder; // the login is remembered there
};

// The fixture is its own delegate, so the result of a notice request lands in heard, where its
// absence can be checked too.
class NoticeTest : public NetTest, public EventDelegate {
protected:
    void connectingCallBack(int result) override { heard.push_back(result); }
    std::vector<int> heard;
};

} // namespace

TEST_F(ServerListTest, ThePreferredServerWithTheHighestNumberBecomesTheCurrentOne) {
    constexpr const char* kAreas =
        R"([{"num":3,"status":1,"areaName":"甲"},{"num":5,"status":2},{"num":7,"status":1}])";
    load(kAreas);
    // From 999 the load settles on 7, the highest number. From 4, which is not listed either, the
    // same list gives 5, the server with status 2.
    EXPECT_EQ(servers().getCurServer(), 7);
    servers().setCurServer(4);
    load(kAreas);
    EXPECT_EQ(servers().getCurServer(), 5);
    EXPECT_EQ(servers().getServerNameById(3), "甲");
    EXPECT_EQ(servers().getServerStateById(5), 2);
    // A number that is not in the list has state 0.
    EXPECT_EQ(servers().getServerStateById(6), 0);

    // A choice is taken only if the list has it: 6 is ignored and 5 stays, while 3 is accepted.
    servers().setInitCurServer(6);
    EXPECT_EQ(servers().getCurServer(), 5);
    servers().setInitCurServer(3);
    EXPECT_EQ(servers().getCurServer(), 3);
    // An object where the list should be is passed over, and the servers loaded before remain.
    load(R"({"num":9})");
    EXPECT_EQ(servers().getServerNameById(3), "甲");
}

TEST_F(ServerListTest, ShowsPreferredServersFirstThenTheSecondThenTheRestByState) {
    load(
        R"([{"num":1,"status":1},{"num":2,"status":4},{"num":3,"status":2},{"num":4,"status":0},{"num":5,"status":1}])");
    std::vector<int> order;
    for (const auto& [place, server] : servers().getServerList()) order.push_back(server->getIndex());
    // By status the order is 2, 4, 0, 1, 1. Servers 1 and 5 share a status and stay in the order
    // of their numbers.
    EXPECT_EQ(order, (std::vector{3, 2, 4, 1, 5}));
}

TEST_F(ServerListTest, NamesPlayersAcrossServers) {
    servers().setCurServer(12);
    servers().setCurCode("abc");
    EXPECT_EQ(servers().getClientId(), "12_abc");
    EXPECT_EQ(servers().netClientId2PlayerCode("12_abc"), "abc");
    servers().setCurServer(3);
    // The server's prefix is dropped only for players of the current server; seen from server 3,
    // the name stays whole.
    EXPECT_EQ(servers().netClientId2PlayerCode("12_abc"), "12_abc");

    servers().setOriginServerID(7);
    const std::tuple<std::string, bool, std::string> trades[] = {
        {"T123-7", true, "T123"}, {"T123", true, "T123"}, {"T123-8", false, "T123"}, {"T123-", true, "T123"}};
    // The loop takes copies because the call shortens the number it is given. The part from the
    // dash on goes even when it names another server, and a missing or empty suffix counts as this
    // server's own.
    for (auto [number, isOwn, rest] : trades) {
        EXPECT_EQ(servers().huaweiTradeIsInCurrentServer(number), isOwn) << number;
        EXPECT_EQ(number, rest);
    }
}

TEST_F(PlayerRecordArrival, FillsWhatTheRecordsOwnReaderLeavesOut) {
    servers().loadPlayerInitData(parseJson(R"({"LV":12,"code":"c1","gametoken":"t1","originServerID":7,"signStatu":2,
        "uploadAuthority":1,"arenaCoin":30,"gloriousCoin":40,"expendition":{"801":{"1":2}},"uniqueCode":"u1",
        "rechargeSwitch":1,"vipPrivilege":{"crusadeNum":3},"achievement":{"1":{"num":5,"receive":0}},
        "rechargeDetail":{"isShow":true,"icon":4},"serverTime":)" +
                                           std::to_string(std::time(nullptr) + 100) + "}"),
                                 false);
    EXPECT_EQ(servers().getGameToken(), "t1");
    EXPECT_EQ(servers().getCurCode(), "c1");
    EXPECT_EQ(servers().getOriginServerID(), 7);
    EXPECT_EQ(servers().getUploadAuthority(), 1);
    // The record's clock runs 100 seconds ahead, and the client's server time has to follow it.
    // One second is allowed for the time the test takes.
    EXPECT_NEAR(servers().getServerTime(), std::time(nullptr) + 100, 1);
    EXPECT_EQ(history->getPvpCoin(), 30);
    EXPECT_EQ(history->getGlory(), 40);
    EXPECT_EQ(history->playerInfo->getuniqueCode(), "u1");
    EXPECT_TRUE(history->getNewFirstRecharge());

    // A record without these members must not leave the former player's values behind: authority
    // falls to 0, the token to empty, and the server time back to the local clock.
    servers().loadPlayerInitData(parseJson(R"({"code":"c2"})"), false);
    EXPECT_EQ(servers().getUploadAuthority(), 0);
    EXPECT_EQ(servers().getGameToken(), "");
    EXPECT_NEAR(servers().getServerTime(), std::time(nullptr), 1);
}

TEST_F(NoticeTest, TheNoticeReachesWhoAskedAndAClosedServerSaysSo) {
    serve([](auto&) { return httpReply(checkedReply(R"("title":"公告","content":"欢迎","isOpen":0)")); });
    servers().SendNoticInitData(this);
    // The wait is up as soon as the request is sent, before the game has been stepped at all.
    EXPECT_TRUE(isWaiting());
    ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
    EXPECT_FALSE(isWaiting());
    ASSERT_TRUE(vxData->m_pNotice);
    EXPECT_EQ(vxData->m_pNotice->title, "公告");
    EXPECT_EQ(vxData->m_pNotice->content, "欢迎");
    EXPECT_NE(received().at(0).find(R"({"key":"child","ver":")"), std::string::npos);

    // Puts a new server in place of the first and points the client at it. This reply has isOpen
    // as 1 and an error text, which leads to a dialog.
    serve([](auto&) { return httpReply(checkedReply(R"("isOpen":1,"error":"维护中")")); });
    servers().SendNoticInitData(this);
    ASSERT_TRUE(stepUntil([&] { return !open<PopLayer>().empty(); }));
    // Still just the 0 from the first request: the closed server's reply is shown to the player
    // and not reported to the delegate.
    EXPECT_EQ(heard, std::vector{0});
    EXPECT_FALSE(isWaiting());
}

// A public network answers with a page of its own until the player has signed in there.
TEST_F(NoticeTest, AnAnswerThatIsNoneIsAskedForAgain) {
    // Atomic because the answers are made on the connection's thread. The first request gets the
    // page, later ones the notice.
    std::atomic<int> count{0};
    serve([&](auto&) {
        return httpReply(count++ == 0 ? "<html>Wi-Fi</html>" : checkedReply(R"("title":"公告","content":"欢迎")"));
    });
    servers().SendNoticInitData(this);
    ASSERT_TRUE(stepUntil([&] { return !retries().empty(); }));
    EXPECT_FALSE(isWaiting());
    // Confirming the dialog sends the same request again, so the delegate hears the result without
    // asking a second time.
    retries().front()->sureMenu(nullptr);
    ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
    EXPECT_FALSE(isWaiting());
}

TEST_F(NoticeTest, TheShopOfConsumablesIsReadByPlace) {
    servers().loadConsumeShopListData(parseJson(R"({"dicSign":{"3":{"goodID":5012,"price":20,"type":1},"x":7}})"));
    // The entry under "3" becomes place 3, with its good, price and type at 0, 1 and 2.
    EXPECT_EQ(servers().getConsumeShopList()[3], (std::map<int, int>{{0, 5012}, {1, 20}, {2, 1}}));
    // An empty reply clears the shop, so goods no longer on sale do not linger.
    servers().loadConsumeShopListData(parseJson("[]"));
    EXPECT_TRUE(servers().getConsumeShopList().empty());
}
