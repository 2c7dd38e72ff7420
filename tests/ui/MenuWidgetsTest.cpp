#include "tests/core/ScreenTest.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/kit/CheckBoxSprite.h"
#include "ui/kit/HmMenu.h"
#include "ui/kit/MenuListData.h"
#include "ui/kit/MenuListLayer.h"
#include "ui/kit/MenuListSprite.h"

namespace {

// A screen that notes what its widgets report.
class Opener : public YxLayer {
public:
    Opener() : YxLayer(false) {}
    const char* className() const override { return "Opener"; }
    void updateRTDate(int tag, int entry) override { heard.push_back({tag, entry}); }
    void RunFunction(int answer) override { heard.push_back({0, answer}); }
    void SetPopLayerElement(Sprite* panel) override { content = panel; }
    void onToggled(Ref*) { heard.push_back({0, 0}); }

    std::vector<std::pair<int, int>> heard;
    Sprite* content = nullptr;
};

using Heard = std::vector<std::pair<int, int>>;

class MenuWidgetsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        opener = createRef<Opener>();
        scene->addChild(opener);
    }

    MenuListSprite* addList(int upOrDown) {
        MenuListData data;
        data.items = {{0, "甲"}, {1, "乙"}, {2, "丙"}};
        data.setUpOrDown(upOrDown);
        data.setDialogVec({300, 250});
        data.setTag(7);
        MenuListSprite* list = MenuListSprite::create(opener, &data);
        list->setPosition(370, 268);
        opener->addChild(list);
        frames();
        return list;
    }
    // Opens the list and gives the middle of an entry.
    Vec2 entryOf(MenuListSprite* list, int entry) {
        tap(list);
        return centreOf(open<MenuListLayer>().at(0)->getChildren()[0]->getChildren()[static_cast<size_t>(entry)]);
    }
    static std::string captionOf(MenuListSprite* list) { return find<Label>("textNormalLab", list)->getString(); }

    Opener* opener = nullptr;
};

} // namespace

TEST_F(MenuWidgetsTest, ADropDownTellsOnlyOfANewChoice) {
    MenuListSprite* list = addList(0);
    tap(entryOf(list, 2));
    EXPECT_EQ(opener->heard, (Heard{{7, 2}}));
    EXPECT_EQ(captionOf(list), "丙");
    EXPECT_TRUE(open<MenuListLayer>().empty());

    tap(entryOf(list, 2));
    const Vec2 first = entryOf(list, 0);
    drag(first, first + Vec2(6, 0));
    entryOf(list, 0);
    tap({900, 60});
    EXPECT_EQ(opener->heard.size(), 1u);
    EXPECT_TRUE(open<MenuListLayer>().empty());

    list->resetMenuShow();
    EXPECT_EQ(captionOf(list), "甲");
    tap(entryOf(list, 2));
    EXPECT_EQ(opener->heard, (Heard{{7, 2}, {7, 2}}));
}

TEST_F(MenuWidgetsTest, AnOpenListHangsFromItsPlaceOrRisesFromTheButton) {
    for (const int upOrDown : {0, 1}) {
        MenuListSprite* list = addList(upOrDown);
        tap(list);
        const Rect area = open<MenuListLayer>().at(0)->getChildren()[0]->getBoundingBox();
        const Vec2 place = open<MenuListLayer>().at(0)->getPosition();
        EXPECT_EQ(place.x + area.getMinX(), 300);
        if (upOrDown)
            EXPECT_EQ(place.y + area.getMinY(), 250 + list->getContentSize().height);
        else
            EXPECT_EQ(place.y + area.getMaxY(), 250);
        tap({900, 60});
        list->removeFromParent();
    }
}

TEST_F(MenuWidgetsTest, RowsSkipHiddenItems) {
    HmMenu* menu = HmMenu::create();
    std::vector<MenuItem*> items;
    for (const float width : {40.f, 100.f, 60.f}) {
        items.push_back(MenuItem::create());
        items.back()->setContentSize(width, 20);
        menu->addChild(items.back());
    }
    items[1]->setVisible(false);
    menu->alignItemsHoriWithPaddingFromRight(10);
    EXPECT_EQ(items[0]->getPosition(), Vec2(0, 0));
    EXPECT_EQ(items[2]->getPosition(), Vec2(-50, 0));
    menu->alignItemsHoriWithPaddingFromLeft(10);
    EXPECT_EQ(items[0]->getPosition(), Vec2(20, 0));
    EXPECT_EQ(items[2]->getPosition(), Vec2(80, 0));
}

TEST_F(MenuWidgetsTest, ACheckBoxTogglesWhenAPressStaysOnIt) {
    const auto toggled = static_cast<ChooseBoxSprite::Selector>(&Opener::onToggled);
    ChooseBoxSprite* box = ChooseBoxSprite::create(Label::create(), opener, toggled);
    box->setPosition(400, 300);
    opener->addChild(box);
    frames();
    box->setCheckedState(true);
    EXPECT_TRUE(opener->heard.empty());
    tap({400, 300});
    EXPECT_FALSE(box->getCheckedState());
    EXPECT_EQ(opener->heard.size(), 1u);

    press({400, 300});
    moveTo({480, 300});
    moveTo({400, 300});
    release({400, 300});
    EXPECT_FALSE(box->getCheckedState());

    CheckBoxSprite* older = CheckBoxSprite::create(nullptr, nullptr, nullptr);
    older->setPosition(600, 300);
    opener->addChild(older);
    older->setVisible(false);
    frames();
    tap({600, 300});
    EXPECT_FALSE(older->getChecked());
    older->setVisible(true);
    tap({600, 300});
    EXPECT_TRUE(older->getChecked());
}

TEST_F(MenuWidgetsTest, AGuildQuestionTellsOnlyOfTheConfirmation) {
    const Vec2 outside(20, 20);
    const auto ask = [&] {
        GuildPopLayer* dialog = GuildPopLayer::create(opener, "");
        EXPECT_EQ(opener->content, dialog->getChildren()[1]);
        scene->addChild(dialog);
        frames();
        return dialog->getChildren()[1];
    };
    const auto closed = [&] { return open<GuildPopLayer>().empty(); };

    tap(find("cancel", ask()));
    EXPECT_TRUE(closed());
    Node* panel = ask();
    drag(outside, outside + Vec2(6, 0));
    drag(centreOf(panel), outside);
    EXPECT_FALSE(closed());
    drag(outside, outside + Vec2(5, 5));
    EXPECT_TRUE(closed());
    EXPECT_TRUE(opener->heard.empty());

    tap(find("confirm", ask()));
    EXPECT_TRUE(closed());
    EXPECT_EQ(opener->heard, (Heard{{0, 1}}));
}
