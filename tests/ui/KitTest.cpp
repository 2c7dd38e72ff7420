#include "ui/kit/Kit.h"

#include "tests/ui/PlayedGameTest.h"
#include "ui/kit/ListLayer.h"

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
