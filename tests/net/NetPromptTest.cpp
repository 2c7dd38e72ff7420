/*
 * Hands poll replies to NetPromptTool and checks where each part of a result ends up: red points,
 * stock, mail, city output, the banner's lines, the attack warning and the stop dialog. answer()
 * wraps a result, fetches it over a real HTTP exchange and passes the response straight to the
 * poll's handler; the banner then plays its lines as the tests step time. The handler writes into
 * the global history, so each test gets a new one.
 */
#include "net/NetPromptTool.h"

#include "core/EventDelegate.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "net/NetData.h"
#include "net/NetPromptLayer.h"
#include "screens/city_war/CityBattleNoticeLayer.h"
#include "screens/login/SysLogoLayer.h"
#include "tests/core/ScreenTest.h"
#include "tests/model/Reply.h"
#include "ui/dialogs/DJPopLayer.h"

namespace {

using Lines = std::vector<std::string>;
using Groups = std::map<int, std::map<int, int>>;

class NetPromptTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        vxData->getNetCityBattle();
        history->playerInfo = new PlayerInfo;
        history->loginInfo = new LoginInfo;
        poll = NetPromptTool::getInstance();
        banner = open<NetPromptLayer>().at(0);
    }
    void TearDown() override {
        ScreenTest::TearDown();
        // After the base class has cleaned up, so that whatever it closes can still use the test's
        // History. The exchange puts the former one back before the delete.
        delete std::exchange(history, formerHistory);
    }

    void answer(const std::string& result) {
        poll->onHttpRequestCompleted(nullptr, replyOf(R"({"result":)" + result + "}"));
    }
    // The texts in the banner's strip that is as high as that, 0 for the lower one.
    Lines shown(size_t strip = 0) const {
        Lines texts;
        const Node* background = banner->getChildren()[strip];
        // A hidden strip counts as empty, whatever labels it may still hold.
        if (background->isVisible())
            for (const Label* label : open<Label>(banner->getChildren()[strip])) texts.push_back(label->getString());
        return texts;
    }

    NetPromptTool* poll = nullptr;
    NetPromptLayer* banner = nullptr;

private:
    // Runs when the fixture is constructed, so SetUp already fills the new History.
    History* const formerHistory = std::exchange(history, new History);
};

struct Listener final : EventDelegate {
    void updateMoneyShow() override { ++calls; }
    int calls = 0;
};

TEST_F(NetPromptTest, SpreadsTheAnswer) {
    auto listener = std::make_unique<Listener>();
    poll->setStockElem(listener.get());
    // Filled beforehand to tell replacing from merging: the 7 in group 0 and the 8 in group 1 have
    // to vanish.
    history->redPointMap = {{0, {{7, 1}}}, {1, {{8, 1}}}, {2, {{1, 1}}}};
    Lines events;
    const auto listen = [&](const char* name) {
        return director->getEventDispatcher()->addCustomListener(name, [&, name](EventCustom* event) {
            const auto* data = static_cast<NetData*>(event->getUserData());
            // The title event carries NetData and the output event none, so the pointer may be
            // null.
            events.push_back(std::string(name) + (data ? " " + std::to_string(data->observerLimit) : ""));
        });
    };
    RefPtr<EventListener> title = listen("CityBattleMainLayer_updateTitle");
    RefPtr<EventListener> output = listen("CityBattleMainLayer_updateMoneyShow");

    answer(R"({"activities":[3,5],"welfare":[],"desireGoodsHot":false,"weekLimitActivityHot":true,"stock":12,)"
           R"("hasEmail":true,"cityInfo":{"outputGold":4,"getSilver":9,"myCityNum":2},"cityT":30})");
    // The lists replace their groups, even when empty; the flags set a single entry to 0 or 1.
    EXPECT_EQ(history->redPointMap, (Groups{{0, {{3, 1}, {5, 1}}}, {1, {}}, {2, {{1, 0}}}, {4, {{1, 1}}}}));
    EXPECT_EQ(poll->getStockNum(), 12);
    EXPECT_TRUE(history->getEmailState());
    EXPECT_EQ(history->cityOutput, (Groups{{0, {{0, 4}}}, {1, {{1, 9}}}}));
    EXPECT_EQ(history->playerInfo->getIsCityBattleTime(), 30);

    // A value of the wrong type leaves group 0 as it was, while missing stock and mail fall back
    // to 0 and false, and an empty cityInfo clears the output.
    answer(R"({"activities":"3","cityInfo":{}})");
    EXPECT_EQ(history->redPointMap[0], (std::map<int, int>{{3, 1}, {5, 1}}));
    EXPECT_EQ(poll->getStockNum(), 0);
    EXPECT_FALSE(history->getEmailState());
    EXPECT_TRUE(history->cityOutput.empty());
    // The title event came once, with myCityNum as its limit, because the second answer names no
    // number of cities. The output event came with both answers.
    EXPECT_EQ(events, (Lines{"CityBattleMainLayer_updateTitle 2", "CityBattleMainLayer_updateMoneyShow",
                             "CityBattleMainLayer_updateMoneyShow"}));
    // The callbacks refer to local variables of this test and must not outlive it.
    director->getEventDispatcher()->removeListener(title);
    director->getEventDispatcher()->removeListener(output);

    // A screen that closed without a word is not called any more.
    EXPECT_EQ(listener->calls, 2);
    // Destroys the listener while the poll still has it registered; the next change of stock must
    // not call it.
    listener = nullptr;
    poll->setStockNum(1);
}

TEST_F(NetPromptTest, ShowsPromptsInTurn) {
    answer(
        R"({"sysMes":"A","notices":[{"index":1,"content":"Q B Q","info":{"Q1":"x","Q2":"y"}},{"index":2,"content":"C"}]})");
    // Stepping 0.2, 4.5, 4 and 4 seconds looks at moments when a new line is already in and the
    // former one has not left, hence two at a time. Each Q in a content takes the next value from
    // info, so "Q B Q" becomes three labels.
    seconds(0.2f);
    EXPECT_EQ(shown(), (Lines{"A"}));
    seconds(4.5f);
    EXPECT_EQ(shown(), (Lines{"A", "x", " B ", "y"}));
    seconds(4);
    EXPECT_EQ(shown(), (Lines{"C", "x", " B ", "y"}));
    seconds(4);
    EXPECT_EQ(shown(), Lines());
}

TEST_F(NetPromptTest, ShowsANoticeOnceWhileItIsListed) {
    const std::string listed = R"({"notices":[{"index":6,"content":"N"}]})";
    // A notice is shown again only after a reply whose list lacks it. The "{}" has no list at all
    // and so does not count as taking it back, while the empty list does.
    const struct {
        std::string result;
        bool isShown;
    } replies[] = {{listed, true}, {listed, false}, {listed, false},
                   {"{}", false},  {listed, false}, {R"({"notices":[]})", false},
                   {listed, true}};
    int number = 0;
    for (const auto& reply : replies) {
        answer(reply.result);
        seconds(0.2f);
        EXPECT_EQ(shown(), reply.isShown ? Lines{"N"} : Lines()) << number;
        // Long enough for the line to leave, so that the next round sees only what its own reply
        // brings.
        seconds(5);
        ++number;
    }
}

TEST_F(NetPromptTest, RunsTheNoticesThatAreDue) {
    const std::string now = std::to_string(std::time(nullptr));
    const auto notice = [&](int id, const std::string& text, int front, const std::string& end) {
        return R"({"id":)" + std::to_string(id) + R"(,"startTime":1,"endTime":)" + end + R"(,"frontInterval":)" +
               std::to_string(front) + R"(,"doActionTime":300,"text":")" + text + "\"}";
    };
    const std::string later = "4000000000";
    // Notice 4 runs before 9 although it is listed later. Notice 5 still has its 60 seconds to
    // wait, 6 ends at this very moment, and 7 has no text or times.
    answer(R"({"noticeSystem":[)" + notice(9, "second", 0, later) + "," + notice(4, "first", 0, later) + "," +
           notice(5, "waits", 60, later) + "," + notice(6, "over", 0, now) + R"(,{"id":7}]})");
    seconds(1);
    EXPECT_EQ(shown(1), Lines{"first"});
    seconds(5);
    EXPECT_EQ(shown(1), Lines{"second"});
    seconds(5);
    EXPECT_EQ(shown(1), Lines());
    // The changed text makes notice 4 run at once, though its pause of 300 seconds is not over;
    // the unchanged 9 keeps waiting.
    answer(R"({"noticeSystem":[)" + notice(9, "second", 0, later) + "," + notice(4, "changed", 0, later) + "]}");
    seconds(1);
    EXPECT_EQ(shown(1), Lines{"changed"});
}

TEST(SystemNoticElem, IsDueWithinItsSpanAfterItsPauses) {
    SystemNoticElem notice;
    // Loaded at 120 with a front interval of 50, it is first due at 170. Once shown at 170, it
    // rests for 300 and is due again at 470. The end is exclusive: at 1000 it is over.
    notice.load(parseJson(R"({"startTime":100,"endTime":1000,"frontInterval":50,"doActionTime":300,"text":"N"})"), 120);
    const struct {
        double now, shownAt;
        bool isDue;
    } cases[] = {{100, 0, false},   {169, 0, false},  {170, 0, true},
                 {469, 170, false}, {470, 170, true}, {1000, 170, false}};
    for (const auto& c : cases) {
        notice.preShowTime = c.shownAt;
        EXPECT_EQ(notice.isDue(c.now), c.isDue) << c.now;
    }
}

TEST_F(NetPromptTest, ColoursTheValuesAndSlidesLongLines) {
    NetPromptElem prompt;
    // Four placeholders and a T, but no value for Q3. That placeholder gets no label, and the last
    // still takes Q4, not the next value at hand: A, T, B, D.
    prompt.seteCONTENTS("QTQQQ");
    prompt.infoMap = {{"Q1", "A"}, {"Q2", "B"}, {"Q4", "D"}};
    for (const int type : {1, 3}) {
        prompt.seteTYPE(type);
        banner->UpdataTxtLab(prompt);
        const std::vector<Label*> labels = open<Label>(banner);
        ASSERT_EQ(labels.size(), 4u);
        const Color3B green{0, 255, 0}, yellow{255, 255, 0};
        // The type swaps the colours: values alternate from green for type 3 and from yellow for
        // type 1, with plain text white between them.
        EXPECT_EQ(labels[0]->getColor(), type == 3 ? green : yellow);
        EXPECT_EQ(labels[1]->getColor(), Color3B::WHITE);
        EXPECT_EQ(labels[2]->getColor(), type == 3 ? yellow : green);
        EXPECT_EQ(labels[3]->getString(), "D");
        // The labels are centred as one block; the tolerance leaves room for rounding.
        const float middle = (labels[0]->getBoundingBox().getMinX() + labels[3]->getBoundingBox().getMaxX()) / 2;
        EXPECT_NEAR(middle, banner->getChildren()[0]->getContentSize().width / 2, 2.01f);
        banner->StopPlay();
    }

    std::string line;
    // Grows the line until it is wider than 600, so that it does not fit the strip and has to
    // slide.
    while (Label::createWithTTF(line, "fonts/SourceHanSansCN-Regular.ttf", 14)->getContentSize().width < 600)
        line += "长";
    for (const bool isSystem : {true, false}) {
        prompt.seteCONTENTS(line);
        prompt.seteISSYS(isSystem);
        banner->UpdataTxtLab(prompt);
        const Label* label = open<Label>(banner).at(0);
        const float strip = banner->getChildren()[0]->getContentSize().width;
        EXPECT_EQ(label->getBoundingBox().getMinX(), 0);
        seconds(1.6f);
        // The slide stops when the end of the line is 8 short of the strip's right edge, so the
        // holder's position is negative for a line this long.
        EXPECT_NEAR(label->getParent()->getPositionX(), strip - 8 - std::floor(label->getContentSize().width), 1);
        banner->StopPlay();
    }
}

TEST_F(NetPromptTest, WarnsOfAttacksOnce) {
    EXPECT_FALSE(poll->showCityAttack());
    answer(R"({"cityArr":[1,99,2]})");
    // Two answers with attacks still make one warning: asking takes it, so the second question
    // gets false.
    answer(R"({"cityArr":[1]})");
    EXPECT_TRUE(poll->showCityAttack());
    EXPECT_FALSE(poll->showCityAttack());
    frames();
    EXPECT_EQ(open<CityBattleNoticeLayer>().size(), 1u);
}

TEST_F(NetPromptTest, AStopMessageEndsTheGameOrLeadsToTheLogin) {
    const std::string stop = R"({"msg":"M","stock":5})";
    answer(stop);
    answer(stop);
    frames();
    EXPECT_EQ(open<DJPopLayer>().size(), 1u);
    // The stop message ends the handling of the answer, so its stock of 5 is not taken over.
    EXPECT_EQ(poll->getStockNum(), 0);

    funConst->HuaweiChannel = true;
    history->loginInfo->setCert(1);
    // With the channel flag and both marks set, the message does not stop the answer, and its
    // stock arrives.
    history->loginInfo->setChildren(1);
    answer(stop);
    EXPECT_EQ(poll->getStockNum(), 5);

    // Who has not told his name yet may go back and do it.
    history->loginInfo->setCert(0);
    history->loginInfo->setChildren(0);
    answer(stop);
    frames(20);
    // Presses the dialog's button by its place on the screen, after the frames above have let it
    // open.
    tap(Vec2(350, 152));
    frames(2);
    EXPECT_TRUE(open<DJPopLayer>().empty());
    EXPECT_EQ(open<SysLogoLayer>().size(), 1u);
}

} // namespace
