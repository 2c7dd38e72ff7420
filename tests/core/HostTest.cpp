/*
 * Checks the helpers between the game and its host: signed request bodies, analytics and account
 * strings, store receipts, screen geometry and the greying of nodes. Each test calls the helper
 * directly and compares the string, size or node state it leaves. The receipts, the analytics
 * text, the log sink and funConst are shared by the whole process, so the order of calls inside a
 * test matters. GameFiles renews funConst for each test, but the log sink has to be put back by
 * the test that sets it.
 */
#include "core/Host.h"
#include "core/ChessViewTool.h"
#include "core/MD5Digest.h"
#include "core/SpriteGray.h"
#include "core/StatConfig.h"
#include "core/WNetTool.h"
#include "model/UserDate.h"
#include "platform/ThinkingAnalyTool.h"
#include "tests/core/GameFiles.h"

namespace {

class HostTest : public GameFiles {};

// Uses EXPECT because ASSERT cannot be used in a function that returns a value. Malformed text is
// therefore reported while the test runs on with whatever was parsed.
Json::Value parse(const std::string& text) {
    Json::Value value;
    EXPECT_TRUE(Json::Reader().parse(text, value)) << text;
    return value;
}

} // namespace

TEST_F(HostTest, RequestBodiesAreFilledFromOneTemplate) {
    const std::string body = WNetTool::createNetData("name=%s&level=%d", "abc", 5);
    // The digest covers the template after filling, not the JSON made from it. In the JSON, %s
    // becomes a quoted string and %d a bare number.
    const std::string code = MD5Digest().ToMD5("name=abc&level=5");
    EXPECT_EQ(body, R"({"name":"abc","level":5,"validateCode":")" + code + "\"}");
    EXPECT_EQ(WNetTool::createNetData(""), R"({"validateCode":")" + MD5Digest().ToMD5("") + "\"}");

    // With the {1, 1} entry the list lands in the body as a JSON array instead of a quoted string.
    // The comparison stops before the digest.
    const std::string list = WNetTool::createNetData({{1, 1}}, "a=%s&ids=%s&b=2", "x", "[1,2]");
    EXPECT_EQ(list.substr(0, list.find(",\"validate")), R"({"a":"x","ids":[1,2],"b":2)");
}

TEST_F(HostTest, TextsCannotBreakOutOfTheirMember) {
    // Pasted in unescaped, the quote near the end would close the string and add a gold member of
    // its own.
    const std::string name = "关\"羽\\\n\",\"gold\":9";
    const Json::Value body = parse(WNetTool::createNetData("name=%s&level=%d", name, 5));
    EXPECT_EQ(body["name"], name);
    EXPECT_FALSE(body.isMember("gold"));
    EXPECT_EQ(body["validateCode"], MD5Digest().ToMD5("name=" + name + "&level=5"));
}

TEST_F(HostTest, RequestBodiesStayOutOfTheLog) {
    std::string logged;
    setLogSink([&](const std::string& line) { logged += line; });
    WNetTool::createNetData("gameToken=%s", "secret-token");
    // The sink holds a reference to the local string, so it must go before the test returns.
    setLogSink(nullptr);
    EXPECT_EQ(logged, "");
}

TEST_F(HostTest, AnalyticsGetTheChannelAndThePlayer) {
    funConst->TalkingDataChannelId = "own";
    ThinkingAnalyCallBackDATA(R"({"名": "关羽"})", "player");
    EXPECT_EQ(ThinkingAnalyTool::getInstance()->getStrThinkingAnaly(),
              R"({"channel":"own","distinct_id":"player","名":"关羽"})");
    // Text that does not parse is passed on unchanged, without channel or player.
    ThinkingAnalyCallBackDATA("no json", "player");
    EXPECT_EQ(ThinkingAnalyTool::getInstance()->getStrThinkingAnaly(), "no json");
    const RefPtr<StatConfig> config(new StatConfig);
    // Drops the reference held since new, which leaves the RefPtr as the only owner.
    config->release();
    EXPECT_EQ(config->getGameAccountInfo(),
              "account_id=VX100001&package_name=com.kelvo.plom2&platform=android&channel_id=own&version_name=");
}

TEST_F(HostTest, StorePurchasesAreBookedUntilTheyFail) {
    UserDate* receipts = UserDate::getInstance();
    buyItemResultMain("order", "first", "t1", true, true);
    ASSERT_TRUE(receipts->getPayInfo());
    EXPECT_EQ(receipts->getPayInfo()->transactionId, "t1");
    buyItemResultMain(nullptr, "second", nullptr, true, true); // belongs to the pending one
    ASSERT_TRUE(receipts->getPayInfo());
    EXPECT_EQ(receipts->getPayInfo()->orderId, "order");
    EXPECT_EQ(receipts->getPayInfo()->receipt, "second");
    EXPECT_EQ(receipts->getPayInfo()->transactionId, "");
    buyItemResultMain("order", nullptr, nullptr, false, true);
    EXPECT_FALSE(receipts->getPayInfo());
}

TEST_F(HostTest, TheFullSizeTakesTheShapeOfTheDevice) {
    ChessViewTool view;
    const struct {
        float frame[2], full[2];
    } cases[] = {{{2400, 1080}, {1200, 540}}, {{1024, 768}, {960, 720}}, {{1920, 1080}, {960, 540}}};
    // 960 by 540 is the least size, and the longer side grows: 2400 x 1080 gives 540 * 2400 / 1080
    // = 1200 wide, while 1024 x 768 gives 960 * 768 / 1024 = 720 high.
    for (const auto& c : cases) {
        view.computeFullSize(c.frame[0], c.frame[1]);
        EXPECT_FLOAT_EQ(view.getFullSize().width, c.full[0]);
        EXPECT_FLOAT_EQ(view.getFullSize().height, c.full[1]);
        EXPECT_FLOAT_EQ(view.getScreenCenterPoint().x, c.full[0] / 2);
    }
    EXPECT_FLOAT_EQ(view.getScreenSize().width, 960);
    view.setScreenFullSize();
    EXPECT_FLOAT_EQ(view.getScreenSize().height, 540);

    const float height = Director::getInstance()->getWinSize().height;
    EXPECT_FLOAT_EQ(view.screen2GL(DPointF(3, 10)).y, height - 10);
    // Flipping a rectangle moves its origin to the lower edge: top 10 plus height 30 puts that
    // edge 40 below the top of the window.
    const DRectF rect = view.screen2GL(DRectF(3, 10, 20, 30));
    EXPECT_FLOAT_EQ(rect.y, height - 40);
    EXPECT_FLOAT_EQ(rect.getTop(), height - 10);
    EXPECT_TRUE(isPointerInBound(0, 5, 0, 0, 5, 5));
    EXPECT_FALSE(isPointerInBound(5, 0, 0, 0, 5, 5));
}

TEST_F(HostTest, GreyLeavesOutOneChild) {
    Node* button = Node::create();
    Node* children[3];
    for (Node*& child : children) {
        child = Node::create();
        button->addChild(child);
        child->addChild(Node::create());
    }
    const auto grey = [](Node* node) { return node->getShading() == Shading::GREY; };
    addSpriteGrayAndChild(button, 1);
    EXPECT_TRUE(grey(button) && grey(children[0]) && grey(children[2]) && grey(children[2]->getChildren()[0]));
    EXPECT_FALSE(grey(children[1]) || grey(children[1]->getChildren()[0]));
    // The index names the child to pass over, here too, so child 0 keeps its grey while the button
    // loses it.
    removeSpriteGrayAndChild(button, 0);
    EXPECT_TRUE(grey(children[0]));
    EXPECT_FALSE(grey(button) || grey(children[2]));
    addSpriteGray(button);
    EXPECT_TRUE(grey(button));
    removeSpriteGray(button);
    EXPECT_FALSE(grey(button));
    Ref::releasePool();
}
