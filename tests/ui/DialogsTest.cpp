// The dialogs, notices and prompts that code builds, as a player meets them.
#include "core/Chess.h"
#include "core/Screen.h"
#include "model/History.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "tests/core/ScreenTest.h"
#include "tests/platform/JavaRecorder.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/ExitGameLayer.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/dialogs/PopLayer.h"
#include "ui/dialogs/SmallPopLayer.h"
#include "ui/goods/GlobalGoodList.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/GlobalPrompt.h"
#include "ui/kit/TouchSetLayer.h"
#include "ui/kit/WaitingLayer.h"

namespace {

// Writes down what its dialogs answer.
class Opener : public YxLayer {
public:
    const char* className() const override { return "Opener"; }
    // Every answer ends with a space, so the string keeps order and number of the calls: "fill
    // run0 " means that the notice was filled first and run afterwards.
    void RunFunction(int number) override { answers += Fmt("run%d ", number); }
    void ChildCloseLayer(int number) override { answers += Fmt("close%d ", number); }
    void callBackConfirm() override { answers += "confirm "; }
    void SetPopLayerElement(Sprite*) override { answers += "fill "; }
    std::string answers;
};

// Gives each test a fresh history and an opener in the scene. Dialogs are added above the opener,
// and the touch points are written relative to the frame.
class DialogsTest : public ScreenTest {
protected:
    static constexpr Vec2 kMiddle{480, 270};
    static constexpr Vec2 kFrame{200, 105}; // the lower left corner of the dialogs' frame

    void SetUp() override {
        ScreenTest::SetUp();
        // The global is swapped, not changed, so items a test gives the player do not reach other
        // tests.
        formerHistory = std::exchange(history, new History);
        opener = createRef<Opener>();
        scene->addChild(opener);
    }
    void TearDown() override {
        // The base class cleans up while the test's own history still stands; it is deleted only
        // afterwards, and the former one put back.
        ScreenTest::TearDown();
        delete std::exchange(history, formerHistory);
    }

    // The ten frames let a layer finish appearing before it is touched. The layer is returned with
    // its own type, so calls can be chained.
    template <class T>
    T* show(T* layer) {
        scene->addChild(layer, 1);
        frames(10);
        return layer;
    }
    // All texts below the node, in drawing order.
    static std::string textsOf(const Node* node) {
        // Ends every label with a bar, so "a|b|" differs from "ab|". An empty label still leaves
        // its bar, while a node without labels gives "".
        std::string texts;
        if (const auto* label = dynamic_cast<const Label*>(node)) texts += label->getString() + "|";
        for (const Node* child : node->getChildren()) texts += textsOf(child);
        return texts;
    }

    RefPtr<Opener> opener;

private:
    History* formerHistory = nullptr;
};

} // namespace

TEST_F(DialogsTest, WaitsKeepTouchesAwayAndShowThemselvesLate) {
    int taps = 0;
    // The item covers the whole screen, so a tap that gets through anywhere is counted. The white
    // layer behind it lets the pixel checks see any shade: 255 means nothing is drawn over it.
    MenuItem* below = MenuItem::create([&taps](Ref*) { ++taps; });
    below->setContentSize(Size(960, 540));
    below->setAnchorPoint(0, 0);
    opener->addChild(Menu::createWithItem(below));
    opener->addChild(LayerColor::create(Color4B::WHITE), -1);
    tap(kMiddle);
    EXPECT_EQ(taps, 1);

    // The wait must stop touches from the start, yet leave the screen white at half a second and
    // darken it by about 1.1.
    Node* wait = show(WaitingLayer::create(true));
    tap(kMiddle);
    seconds(0.5f);
    EXPECT_EQ(pixel({20, 20}).r, 255);
    seconds(0.6f);
    EXPECT_LT(pixel({20, 20}).r, 200);
    picture("waiting");
    wait->removeFromParent();

    // This layer stops touches without ever shading the screen. The count of 1 below covers the
    // taps on both layers.
    Node* block = show(TouchSetLayer::create());
    tap(kMiddle);
    EXPECT_EQ(pixel({20, 20}).r, 255);
    EXPECT_EQ(taps, 1);
    block->removeFromParent();
    tap(kMiddle);
    EXPECT_EQ(taps, 2);
}

TEST_F(DialogsTest, PromptsFloatAwayByThemselves) {
    vxData->getDicHero();
    show(GlobalPrompt::create("元宝不足", false));
    // The prompt is still there after 1.3 seconds and gone by 1.6, not counting the frames that
    // show() runs.
    seconds(1.3f);
    EXPECT_EQ(open<GlobalPrompt>().size(), 1u);
    seconds(0.3f);
    EXPECT_TRUE(open<GlobalPrompt>().empty());

    // An amount of 1 is not written, and 120000 is shortened to 12 times ten thousand. The unknown
    // id 99999 has no text but still counts as a tip. The last argument runs from 0 to 4 and gives
    // a tip its turn.
    const struct {
        GlobalGoodList* tip;
        const char* texts;
    } cases[] = {
        {GlobalGoodList::create(5012, 1, 0), "淬炼石|"},
        {GlobalGoodList::create(5012, 120000, 1), "淬炼石|x12万|"},
        {GlobalGoodList::create(101, 1, 2), "1星宝物倚天剑|"},
        {GlobalGoodList::create(2, 3), "关羽|"},
        {GlobalGoodList::create(99999, 1, 4), ""},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(textsOf(c.tip), c.texts);
        scene->addChild(c.tip);
    }
    // One after the other, half a second apart, each for two and a half.
    seconds(2.8f);
    // The counts fit ends at about 3, 3.5, 4, 4.5 and 5 seconds: five tips are left at 2.8, three
    // at 3.6 and none at 5.1.
    EXPECT_EQ(open<GlobalGoodList>().size(), 5u);
    seconds(0.8f);
    EXPECT_EQ(open<GlobalGoodList>().size(), 3u);
    seconds(1.5f);
    EXPECT_TRUE(open<GlobalGoodList>().empty());
}

TEST_F(DialogsTest, NoticesAnswerByTheirType) {
    // The positions count from the left edge of the frame: a confirm at 275 is tapped at x 475, y
    // 153. An empty answer means that the button merely closes the notice, as both do for type 19.
    const struct {
        PopType type;
        float cancel, confirm; // where the buttons stand; 0: there is none
        const char *onCancel, *onConfirm;
    } cases[] = {
        {PopType::filledRunOrClose, 124, 275, "fill close0 ", "fill run0 "},
        {PopType::filledRunSecond, 124, 275, "fill ", "fill run1 "},
        {PopType::filledRunFirst, 124, 275, "fill ", "fill run0 "},
        {PopType::tavernRefresh, 210, 350, "", "confirm "},
        {PopType::filledNotice, 0, 280, "", "fill "},
        {PopType::updateFailed, 0, 280, "", "confirm "},
        {PopType::filledRun13, 210, 350, "fill ", "fill run13 "},
        {PopType::teamChanged, 0, 280, "", "close15 "},
        {PopType::jewelInside, 210, 350, "", "confirm "},
        {PopType(19), 210, 350, "", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(int(c.type));
        for (const bool confirming : {false, true}) {
            const float x = confirming ? c.confirm : c.cancel;
            if (x == 0) continue;
            // Cleared before the notice is created, so a fill that comes on opening is part of the
            // answer.
            opener->answers.clear();
            show(PopLayer::create(c.type, opener, 50, -158));
            tap(kFrame + Vec2(x, 48));
            EXPECT_EQ(opener->answers, confirming ? c.onConfirm : c.onCancel);
            EXPECT_TRUE(open<PopLayer>().empty());
        }
    }
}

TEST_F(DialogsTest, ANoticeWithoutButtonsStays) {
    PopLayer* notice = show(PopLayer::create(PopType::notice, nullptr, 0, 0));
    notice->setTitle("服务器维护中，预计今日十二时开放。维护期间无法登录，所有进度都会保留，敬请谅解。");
    notice->setShoppingMenuVisibal(true);
    // These are the places where other types have their buttons: a pair at 210 and 350, or a
    // single one at 280. Asking for the shopping menu must not bring any of them back.
    for (const float x : {210.f, 280.f, 350.f}) tap(kFrame + Vec2(x, 48));
    EXPECT_EQ(open<PopLayer>().size(), 1u);
    // Relies on the order in which the notice adds its children: the message is the last child of
    // the second one.
    const Node* message = notice->getChildren()[1]->getChildren().back();
    // The frame begins at x 200 and its middle lies at 480, so it is 560 wide; the long text has
    // to wrap to stay within.
    EXPECT_LT(message->getContentSize().width, 560);
}

TEST_F(DialogsTest, ARetryOfNothingKeepsNobodyWaiting) {
    // There is no opener and nothing to send again. The button must close the notice without
    // leaving a waiting layer, which would keep all touches away.
    show(PopLayer::create(PopType::retry, nullptr, 0, 0))->setTag("gone");
    tap(kFrame + Vec2(280, 56));
    EXPECT_TRUE(open<PopLayer>().empty());
    EXPECT_TRUE(open<WaitingLayer>().empty());
}

TEST_F(DialogsTest, TheScriptHearsAYes) {
    kernel->removeAllScreen();
    kernel->appendScreen(new Screen(kBattleScreen));
    for (const bool yes : {false, true}) {
        // Reset for each round, so the 1 can come only from the tap on yes.
        kernel->askAnswer = 0;
        show(PopLayer::create(PopType::scriptQuestion, nullptr, 0, 0));
        tap(kFrame + Vec2(yes ? 350 : 210, 48));
        EXPECT_EQ(kernel->askAnswer, yes ? 1 : 0);
    }
}

TEST_F(DialogsTest, AQuestionClosesUnlessItsOpenerDecides) {
    constexpr Vec2 kCancel = kFrame + Vec2(150, 47), kConfirm = kFrame + Vec2(410, 47);
    for (const Vec2& button : {kCancel, kConfirm}) {
        // Without a callback of its own, either button closes the dialog, while a tap beside it
        // does not.
        show(DJPopLayer::create());
        tap({20, 20});
        EXPECT_EQ(open<DJPopLayer>().size(), 1u);
        tap(button);
        EXPECT_TRUE(open<DJPopLayer>().empty());
    }
    DJPopLayer* dialog = show(DJPopLayer::create());
    Ref* pressed = nullptr;
    // A callback replaces the closing: the dialog stays until the opener removes it. The sender
    // handed over is the pressed menu item.
    dialog->setConfirmCallBack([&pressed](Ref* sender) { pressed = sender; });
    tap(kConfirm);
    EXPECT_TRUE(dynamic_cast<MenuItem*>(pressed));
    EXPECT_EQ(open<DJPopLayer>().size(), 1u);
    // Leaves a single button in the middle of the frame, so the former place of the cancel button
    // no longer answers.
    dialog->setConfirmVisible();
    tap(kCancel);
    EXPECT_EQ(open<DJPopLayer>().size(), 1u);
    // Replaces the first callback. The plain pointer holds because the scene keeps the dialog
    // until this call removes it.
    dialog->setConfirmCallBack([dialog](Ref*) { dialog->removeFromParent(); });
    tap(kFrame + Vec2(280, 47));
    EXPECT_TRUE(open<DJPopLayer>().empty());

    dialog = show(DJPopLayer::create());
    dialog->setTitle("根据规定，您今日的游戏时间已满，请注意休息，合理安排时间，明日再来，感谢您的理解与支持。");
    for (const Label* text : open<Label>(dialog)) EXPECT_LT(text->getContentSize().width, 560);
}

TEST_F(DialogsTest, QuestionsNameWhatTheyCost) {
    history->consumableCounts[5133] = 7;
    // The first item shows the bare amount. The second shows the amount needed and the amount
    // owned, 2 of the 7 set above. The end of the text is compared because the question stands
    // before it.
    const struct {
        int goods, amount;
        const char* shown;
    } cases[] = {{5001, 1000, "1000|"}, {5133, 2, "2/7|"}};
    for (const auto& c : cases) {
        DJPopLayer* dialog = show(DJPopLayer::create());
        dialog->addGoodImg("确定购买吗？", c.goods, c.amount);
        EXPECT_TRUE(textsOf(dialog).ends_with(c.shown)) << textsOf(dialog);
    }
    // Counts below the new dialog alone, since the earlier ones are still open.
    const auto countPictures = [this](int goodsId) {
        DJPopLayer* dialog = show(DJPopLayer::create());
        dialog->addGoodImg("确定购买吗？", goodsId, 1);
        return open<Sprite>(dialog).size();
    };
    EXPECT_EQ(countPictures(99999), countPictures(5001)); // an unknown item has one, too
    DJPopLayer* dialog = show(DJPopLayer::create());
    // An amount of 25000 is cut to 2 times ten thousand, not rounded up to 3.
    dialog->addGoodsListView("将得到", {{5001, 1}, {5002, 5}, {5003, 25000}});
    const std::string texts = textsOf(dialog);
    EXPECT_NE(texts.find("5|"), std::string::npos);
    EXPECT_NE(texts.find("2万|"), std::string::npos);
}

TEST_F(DialogsTest, ATapOnAnOfferedItemTellsAboutItAndADragDoesNot) {
    constexpr Vec2 kSecondItem = kFrame + Vec2(212, 140);
    DJPopLayer* dialog = show(DJPopLayer::create());
    dialog->addGoodsListView("将得到", {{5001, 1}, {5002, 5}, {5003, 1}, {5012, 1}, {5013, 1}, {5014, 1}, {5019, 1}});
    // The touch starts on the item but moves 30 points, so it moves the list and must not open the
    // information.
    drag(kSecondItem, kSecondItem - Vec2(30, 0));
    EXPECT_TRUE(open<ConsumeInfoLayer>().empty());
    // Lets the movement from the drag end before the next touch.
    seconds(1);
    tap(kSecondItem);
    EXPECT_EQ(open<ConsumeInfoLayer>().size(), 1u);
}

TEST_F(DialogsTest, PanelsCloseAtATapBesideThem) {
    show(SmallPopLayer::create())->setLabel("一", "二");
    tap(kMiddle);
    // Begins and ends beside the panel, but ten points of movement are too many for a tap.
    drag({20, 20}, {30, 20});
    EXPECT_EQ(open<SmallPopLayer>().size(), 1u);
    tap({20, 20});
    EXPECT_TRUE(open<SmallPopLayer>().empty());

    show(GuidePopLayer::create(1));
    tap(kMiddle);
    EXPECT_EQ(open<GuidePopLayer>().size(), 1u);
    tap({20, 20});
    EXPECT_TRUE(open<GuidePopLayer>().empty());

    // With a picture the scrolling text is hidden, and the panel p_img holds the picture as its
    // one child.
    show(HelpLayer::createImg("war_help", ""));
    EXPECT_FALSE(find("ScrollView_1")->isVisible());
    EXPECT_EQ(find("p_img")->getChildrenCount(), 1);
    tap(kMiddle);
    // Closing takes a moment, so the layer is counted after a short wait.
    seconds(0.2f);
    EXPECT_TRUE(open<HelpLayer>().empty());

    show(HelpLayer::create("一", "")); // its text lies in a view that scrolls
    // A drag scrolls the text. The wait after it gives a closing begun by mistake the time to show
    // in the count.
    drag(kMiddle, kMiddle + Vec2(0, 60));
    seconds(0.2f);
    EXPECT_EQ(open<HelpLayer>().size(), 1u);
    tap(kMiddle);
    seconds(0.2f);
    EXPECT_TRUE(open<HelpLayer>().empty());
}

TEST_F(DialogsTest, SomeChannelsHearThatTheGameEnds) {
    // Neither flag alone is needed for the game to end; they decide whether one call goes out to
    // the Java side.
    const struct {
        bool quick, douyin;
        size_t calls;
    } cases[] = {{false, false, 0}, {true, false, 1}, {false, true, 1}};
    for (const auto& c : cases) {
        funConst->QuickChannel = c.quick;
        funConst->DouyinChannel = c.douyin;
        // Made anew in each round and before the dialog, so its calls start at zero and include
        // those of the tap.
        const JavaRecorder java({"YijieTool"});
        ExitGameLayer* dialog = show(ExitGameLayer::getInstance());
        tap({577, 197});
        EXPECT_TRUE(director->isEnded());
        EXPECT_EQ(java.calls.size(), c.calls);
        // Closes the dialog, so the next round can ask for the instance and add it to the scene
        // again.
        dialog->callBackCancel();
    }
}

TEST_F(DialogsTest, ParagraphsStandBelowEachOther) {
    // The bars split the text into three elements of one paragraph. The sixty repetitions make it
    // run over many lines, so its height matters for the next paragraph.
    std::string longText = "阵容|可随时|更换";
    for (int i = 0; i < 60; ++i) longText += "，并得到奖励";
    GuidePopLayer* rules = show(GuidePopLayer::create(1));
    rules->setInfo({{1, longText}, {2, "九时结算"}}, 16);
    const std::vector<RichText*> blocks = open<RichText>(rules);
    ASSERT_EQ(blocks.size(), 3u); // number 0 is empty
    EXPECT_EQ(blocks[0]->getElementCount(), 0);
    EXPECT_EQ(blocks[1]->getElementCount(), 3);
    // With y pointing upwards, the second paragraph must start at or below the first one's top
    // less its height.
    EXPECT_LE(blocks[2]->getPositionY(), blocks[1]->getPositionY() - blocks[1]->getVirtualRendererSize().height);
}

TEST_F(DialogsTest, ExplanationsCloseWhereTheyShould) {
    std::string closed;
    // The event carries a pointer to the name of the closed layer, and the listener copies the
    // text so it can be read later.
    CustomListener* listener = director->getEventDispatcher()->addCustomListener(
        "LAYER_CLOSE", [&closed](EventCustom* event) { closed = *static_cast<std::string*>(event->getUserData()); });
    constexpr Vec2 kBeside{20, 20};
    // For kind 0 the first tap in the middle turns the page and the second closes. Kinds 4 and 50
    // close at a tap beside; the others close at one in the middle.
    const struct {
        int kind;
        std::vector<Vec2> stays; // taps that leave it open
        Vec2 closes;
    } cases[] = {
        {0, {kBeside, kMiddle}, kMiddle}, // has a second page
        {2, {kBeside}, kMiddle},          {4, {}, kBeside}, {50, {kMiddle}, kBeside}, {150, {}, kMiddle},
        {1003, {kBeside}, kMiddle},       {9, {}, kMiddle}, // has no picture
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.kind);
        show(ActorDetailGuideLayer::create(c.kind));
        for (const Vec2& point : c.stays) tap(point);
        frames(2);
        EXPECT_EQ(open<ActorDetailGuideLayer>().size(), 1u);
        tap(c.closes);
        frames(2);
        EXPECT_TRUE(open<ActorDetailGuideLayer>().empty());
    }
    show(ActorDetailGuideLayer::create(150));
    // Sixty points of movement scroll the text, although a tap at the same place closes this kind.
    drag(kMiddle, kMiddle + Vec2(0, 60)); // reads on
    frames(2);
    EXPECT_EQ(open<ActorDetailGuideLayer>().size(), 1u);
    // Still empty, so none of the layers closed so far has announced a name. Kind 1002 below does.
    EXPECT_EQ(closed, "");
    show(ActorDetailGuideLayer::create(1002));
    tap(kMiddle);
    EXPECT_EQ(closed, "ActorDetailGuideLayer");
    // The listener holds a reference to the local string, so it must go before the test returns.
    director->getEventDispatcher()->removeListener(listener);
}
