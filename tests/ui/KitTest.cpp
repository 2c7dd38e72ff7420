#include "ui/kit/Kit.h"

#include "net/ServerTool.h"
#include "tests/ui/PlayedGameTest.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/GoodsStrip.h"
#include "ui/kit/ListLayer.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr const char* kPicture = "img_ui/actor_info/menu_btn27.png";

// Three names side by side, each with a button at its right end.
class NameGrid : public ListLayer {
public:
    struct Cell : ListCell {
        bool init(NameGrid* owner) {
            grid = owner;
            button = addButton(this, "button", {.caption = "x"}, {90, 20},
                               [this] { grid->heard.push_back("button " + grid->names[getIndex()]); });
            return true;
        }
        void show(int index) override { name = grid->names.at(index); }
        void showSelected(bool on) override { isSelected = on; }

        NameGrid* grid = nullptr;
        PictureButton* button = nullptr;
        std::string name;
        bool isSelected = false;
    };

    bool init(int count, bool horizontal) {
        for (int i = 0; i < count; ++i) names.push_back(Fmt("n%d", i));
        const Size view = horizontal ? Size(300, 120) : Size(300, 200);
        addList(this, {.view = view, .cell = {100, 40}, .columns = 3, .horizontal = horizontal, .selects = true},
                {100, 100});
        return true;
    }
    const char* className() const override { return "NameGrid"; }
    int itemCount() const override { return static_cast<int>(names.size()); }
    ListCell* makeCell() override { return ++cellsMade, createRef<Cell>(this); }
    std::string itemId(int index) const override { return names.at(index); }
    void itemTapped(int index) override { heard.push_back("tap " + names[index]); }
    void selectionChanged() override { ++changes; }

    Cell* cell(int index) const { return static_cast<Cell*>(cellOf(index)); }
    // The names in sight that are marked as selected.
    std::string marked() const {
        std::string all;
        for (int i = 0; i < itemCount(); ++i)
            if (cell(i) && cell(i)->isSelected) all += cell(i)->name;
        return all;
    }

    std::vector<std::string> names, heard;
    int cellsMade = 0, changes = 0;
};

class Dialog : public YxLayer {
public:
    const char* className() const override { return "Dialog"; }
};

using Texts = std::vector<std::string>;

class KitTest : public PlayedGameTest {
protected:
    void TearDown() override {
        setServerTime(0);
        PlayedGameTest::TearDown();
    }
    // 0: the device's own time.
    static void setServerTime(int64_t seconds) {
        Json::Value record;
        record["serverTime"] = static_cast<Json::Int64>(seconds);
        ServerTool::getInstance()->loadPlayerInitData(record, false);
    }
    NameGrid* grid(int count, bool horizontal = false) { return show(createRef<NameGrid>(count, horizontal)); }
    void dragAndReturn(const Vec2& point, const Vec2& way) {
        press(point);
        moveTo(point + way);
        moveTo(point);
        release(point);
    }
};

} // namespace

TEST_F(KitTest, CellsAreReusedAndShowTheirOwnItems) {
    for (const bool horizontal : {false, true}) {
        NameGrid* list = grid(100, horizontal);
        list->select(1);
        for (int item = 0; item < 100; item += 7) {
            list->scrollToItem(item);
            ASSERT_TRUE(list->cell(item));
            EXPECT_EQ(list->cell(item)->name, list->names[item]);
            EXPECT_EQ(list->marked(), item == 0 ? "n1" : "");
        }
        EXPECT_LE(list->cellsMade, 18);

        // The last row holds one item; the cells beside it showed others before.
        list->scrollToItem(99);
        tap(centreOf(list->cell(99)) + (horizontal ? Vec2(0, -40) : Vec2(100, 0)));
        tap(list->cell(99)->button);
        tap(list->cell(99));
        EXPECT_EQ(list->heard, (Texts{"button n99", "tap n99"}));
        list->scrollToItem(0);
        EXPECT_EQ(list->marked(), "");
    }
}

TEST_F(KitTest, TheSelectionFollowsItsIdAndEndsWithIt) {
    NameGrid* list = grid(9);
    tap(list->cell(2));
    tap(list->cell(4));
    tap(list->cell(4));
    EXPECT_EQ(list->marked(), "n4");
    EXPECT_EQ(list->changes, 2);

    list->names.erase(list->names.begin());
    list->reloadKeepingPlace();
    EXPECT_EQ(list->selectedIndex(), 3);
    EXPECT_EQ(list->marked(), "n4");
    EXPECT_EQ(list->changes, 2);

    std::erase(list->names, "n4");
    list->reloadKeepingPlace();
    EXPECT_EQ(list->selectedIndex(), ListLayer::kNoItem);
    EXPECT_EQ(list->marked(), "");
    EXPECT_EQ(list->changes, 3);
}

TEST_F(KitTest, AReloadKeepsThePlaceAsFarAsTheListReaches) {
    NameGrid* list = grid(60);
    list->setScrolled(250);
    const Vec2 place = centreOf(list->cell(21));
    list->names.resize(90, "more");
    list->reloadKeepingPlace();
    EXPECT_EQ(centreOf(list->cell(21)), place);

    for (const auto& [count, scrolled] : {std::pair(24, 120), std::pair(3, 0), std::pair(0, 0)}) {
        list->names.resize(count);
        list->reloadKeepingPlace();
        EXPECT_EQ(list->getScrolled(), scrolled) << count;
    }
    list->names.resize(60, "again");
    list->reloadKeepingPlace();
    list->setScrolled(100);
    list->reloadFromStart();
    EXPECT_EQ(list->getScrolled(), 0);
}

TEST_F(KitTest, ADragInAListIsNoTap) {
    NameGrid* list = grid(60);
    const Vec2 first = centreOf(list->cell(3));
    drag(first, first + Vec2(100, 0));
    dragAndReturn(first, {20, 0});
    dragAndReturn(centreOf(list->cell(3)->button), {0, 8});
    const Vec2 button = centreOf(list->cell(9)->button);
    drag(button, button + Vec2(0, 60));
    seconds(2);
    EXPECT_GT(list->getScrolled(), 0);

    // Nor does a tap reach the part of a row that is cut off.
    list->setScrolled(30);
    tap(list->cell(0));
    tap(list->cell(0)->button);
    EXPECT_EQ(list->heard, Texts{});

    const Vec2 shaky = centreOf(list->cell(6));
    drag(shaky, shaky + Vec2(3, 3));
    EXPECT_EQ(list->heard, Texts{"tap n6"});
}

TEST_F(KitTest, AButtonActsOnlyWhileEnabledShownAndUnderTheFinger) {
    Dialog* dialog = show(createRef<Dialog>());
    int taps = 0;
    PictureButton* button =
        addButton(dialog, "go", {.picture = kPicture, .caption = "go"}, {300, 300}, [&] { ++taps; });
    const Vec2 middle = centreOf(button);
    tap(find("go"));
    EXPECT_EQ(taps, 1);

    drag(middle, middle + Vec2(0, 100));
    dialog->setVisible(false);
    tap(middle);
    dialog->setVisible(true);
    press(middle);
    EXPECT_LT(button->getFace()->getScale(), 1);
    button->setEnabled(false);
    release(middle);
    tap(middle);
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(button->getFace()->getScale(), 1);
    const Color4B grey = pixel(middle - Vec2(30, 0));
    EXPECT_EQ(grey.r, grey.b);

    button->setEnabled(true);
    tap(middle);
    EXPECT_EQ(taps, 2);
    EXPECT_NE(pixel(middle - Vec2(30, 0)).r, pixel(middle - Vec2(30, 0)).b);

    Menu* menu = Menu::create();
    dialog->addChild(menu);
    addButton(menu, "inMenu", {.picture = kPicture}, {600, 300}, [&] { ++taps; });
    tap(find("inMenu"));
    menu->setEnabled(false);
    tap(find("inMenu"));
    EXPECT_EQ(taps, 3);
}

TEST_F(KitTest, OnlyATapBesideThePanelClosesADialog) {
    const Weak<Dialog> dialog = show(createRef<Dialog>());
    Sprite* panel = addPicture(dialog, kPicture, {300, 300});
    closeOnTapOutside(dialog, panel);
    addButton(panel, "overhanging", {.picture = kPicture}, {0, 200}, nullptr);
    const Vec2 beside(700, 300);
    tap(panel);
    tap(find("overhanging"));
    drag(centreOf(panel), beside);
    dragAndReturn(beside, {30, 0});
    Dialog* above = show(createRef<Dialog>());
    tap(beside);
    above->removeFromParent();
    ASSERT_TRUE(dialog && dialog->isRunning());
    tap(beside);
    EXPECT_FALSE(dialog && dialog->isRunning());
}

TEST_F(KitTest, TabsTellOnlyOfANewChoiceThatIsAllowed) {
    std::vector<int> heard;
    const TabLook look{.picture = kPicture,
                       .chosenPicture = "img_ui/actor_info/menu_btn28.png",
                       .step = {200, 0},
                       .chosenColor = Color3B::YELLOW};
    TabBar* bar =
        uiAdd(show(createRef<Dialog>()), TabBar::create(look, [&](int tab) { heard.push_back(tab); }), {200, 300});
    bar->addTab("first", "1");
    bar->addPictureTab("second", "img_ui/text/text13.png", "img_ui/text/text14.png");
    bar->addTab("locked", "3");
    bar->mayChoose = [](int tab) { return tab != 2; };
    const auto ground = [&](int tab) { return bar->getTab(tab)->getFace()->getTexture(); };
    bar->choose(0);
    EXPECT_NE(ground(0), ground(2));
    for (const char* name : {"first", "second", "second", "locked"}) tap(find(name));
    bar->choose(7);
    EXPECT_EQ(heard, (std::vector{0, 1}));
    EXPECT_EQ(ground(0), ground(2));
    EXPECT_NE(ground(1), ground(2));
    EXPECT_EQ(bar->getTab(0)->getCaption()->getTextColor(), Color4B::WHITE);
}

TEST_F(KitTest, ACountdownFollowsTheServersClockNotTheFrames) {
    constexpr int64_t kNow = 1'000'000'000;
    constexpr int kHour = 3600;
    setServerTime(kNow);
    Label* label = addLabel(show(createRef<Dialog>()), "", {}, {300, 300});
    int ends = 0;
    // In whole hours, so that the seconds which the test takes don't show.
    Countdown* countdown = Countdown::on(label, [](int left) { return Fmt("%d", (left + kHour - 1) / kHour); });
    countdown->runUntil(kNow + 5 * kHour, [&] { ++ends; });
    EXPECT_EQ(label->getString(), "5");
    director->step(2 * kHour);
    EXPECT_EQ(label->getString(), "5");

    setServerTime(kNow + 3 * kHour);
    seconds(0.5f);
    EXPECT_EQ(label->getString(), "2");
    EXPECT_EQ(ends, 0);
    setServerTime(kNow + 9 * kHour);
    seconds(1);
    EXPECT_EQ(label->getString(), "0");
    EXPECT_EQ(ends, 1);

    // An end that has passed already, whose handler starts the next round.
    countdown->runUntil(kNow, [&] { countdown->runFor(7 * kHour, [&] { ++ends; }); });
    EXPECT_EQ(label->getString(), "0");
    seconds(0.5f);
    setServerTime(kNow + 15 * kHour + 60);
    seconds(0.5f);
    EXPECT_EQ(label->getString(), "1");
    EXPECT_EQ(ends, 1);
}

TEST_F(KitTest, TimesGoneByAreToldInTheLargestUnit) {
    const std::pair<int, std::string> cases[] = {{-5, "刚刚"},       {59, "刚刚"},      {60, "1分钟前"},
                                                 {3599, "59分钟前"}, {3600, "1小时前"}, {86399, "23小时前"},
                                                 {86400, "1天前"}};
    for (const auto& [ago, text] : cases) EXPECT_EQ(timeAgoText(ago), text) << ago;
}

TEST_F(KitTest, AStripReusesItsIconsAndScrollsOnlyWhenItMust) {
    GoodsStrip* strip = uiAdd(show(createRef<Dialog>()), GoodsStrip::create({.view = {200, 60}}), {300, 300});
    strip->show({{5001, 11}, {5002, 12}, {5003, 13}, {5168, 14}, {5257, 15}});
    drag(strip->getPosition() + Vec2(80, 0), strip->getPosition() - Vec2(10, 0));
    EXPECT_LT(strip->getContentOffset().x, 0);

    strip->clear();
    strip->add(5002, 7);
    EXPECT_EQ(strip->addGap(40), Vec2(80, 30));
    EXPECT_EQ(strip->add(5001, 8)->getPositionX(), 100);
    seconds(1);
    EXPECT_EQ(texts(strip), (Texts{"7", "8"}));
    EXPECT_EQ(strip->getChildrenCount(), 5);
    EXPECT_EQ(strip->getContentOffset(), Vec2());
    EXPECT_FALSE(strip->isTouchEnabled());
}

TEST_F(KitTest, RewardsAreBookedAndShownUnlessThereAreNone) {
    Json::Value result;
    result["goods"][0]["goodID"] = 5168;
    result["goods"][0]["count"] = 0;
    showRewards(result);
    EXPECT_TRUE(open<TakeGoodsLayer>().empty());
    result["goods"][0]["count"] = 3;
    EXPECT_EQ(showRewards(result), (std::map<int, int>{{5168, 3}}));
    EXPECT_EQ(history->getGoodsCount(5168), 3);
    EXPECT_EQ(open<TakeGoodsLayer>().size(), 1u);
}
