/*
 * Builds the backpack window: a column of tabs, a row of star classes and the grid that both of
 * them steer. A choice in either bar leads to showChosenList, which hands both current choices to
 * the grid. The bars make their first choice while the grid does not exist yet, and once it does,
 * initShowElem looks for a star class that has something to show.
 */
#include "screens/items/BackPackLayer.h"

#include "screens/items/BackPackTableView.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

// In the order of BackPackLayer::Tab, since a tab's place in the bar is used as that enum's value.
constexpr const char* kTabTexts[] = {"zhuangbei", "xiaohao", "teshu", "daoju"};
constexpr const char* kChosenTab = "img_ui/bag/btn_1.png";
constexpr const char* kStarBox = "img_ui/bag/icon_1.png";
constexpr Color3B kIdleTab{150, 150, 150};
constexpr Vec2 kFirstTab{26, 402};
constexpr float kOneLetter = 24; // wide, so that a tab's caption runs downwards
// Must stay below kConsumablesList: a tenth class would show the consumables' list as treasures.
constexpr int kStarClasses = 9;
constexpr float kHeaderFromTop = 27, kFirstStarX = 80, kStarStep = 64;

} // namespace

bool BackPackLayer::init() {
    if (!YxLayer::init()) return false;
    initShowElem();
    return true;
}

void BackPackLayer::initShowElem() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* background = addPicture(this, "img_ui/bg/bg13.png", uiScreenCentre());
    const Size size = background->getContentSize();
    addPicture(background, "img_ui/bag/cont_1.png", {size.width / 2, size.height - kHeaderFromTop});
    addCentred(background, uiPicture("img_ui/bg/bg_frame1.png"))->setLocalZOrder(1);
    addButton(background, "close", {.picture = kCross, .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 10, size.height - 10}, [this] { removeFromParent(); });
    addTabs(background);
    addStarRow(background);
    list = BackPackTableView::create(this);
    background->addChild(list);
    // What has just been won is seldom of one star.
    for (int star = kStarClasses - 1; star > 0 && list->isEmpty(); --star) stars->choose(star);
    // The grid begins with the one-star list, so the loop above runs just when that is empty, and
    // tries nine stars down to two. If those are empty too, the bar goes back to the first class.
    if (list->isEmpty()) stars->choose(0);
}

void BackPackLayer::addTabs(Node* background) {
    const TabLook look{.picture = "img_ui/bag/btn_2.png",
                       .chosenPicture = kChosenTab,
                       .step = {0, -uiPicture(kChosenTab)->getContentSize().height - 1},
                       .text = {.size = 22, .color = kIdleTab, .width = kOneLetter},
                       .chosenColor = Color3B::WHITE};
    tabs = uiAdd(background, TabBar::create(look, [this](int) { showChosenList(); }), kFirstTab);
    for (int tab = 0; tab < std::ssize(kTabTexts); ++tab) tabs->addTab(Fmt("menuItem%d", tab), LL(kTabTexts[tab]));
    tabs->choose(kEquipment);
}

void BackPackLayer::addStarRow(Node* background) {
    const TabLook look{.picture = kStarBox, .chosenPicture = kStarBox, .step = {kStarStep, 0}};
    stars = uiAdd(background, TabBar::create(look, [this](int) { showChosenList(); }),
                  {kFirstStarX, background->getContentSize().height - kHeaderFromTop});
    stars->setName("itemNode");
    for (int n = 0; n < kStarClasses; ++n) {
        const Node* box = stars->addPictureTab(Fmt("iconItem%d", n), kStarBox, "img_ui/bag/icon_2.png");
        // Places count from 0 and captions from 1; listOfTab adds the same 1 to find the list.
        addLabel(stars, Fmt(LL("xing"), n + 1), {.size = 16, .anchor = kAtLeft}, box->getPosition() + Vec2(15, 0));
    }
    stars->choose(0);
}

void BackPackLayer::chooseTab(Tab tab) { tabs->choose(tab); }

// The list comes last, and begins with the first tab and star by itself.
void BackPackLayer::showChosenList() {
    // Also guards the star row, which is still null when addTabs makes its first choice.
    if (!list) return;
    // The row is hidden, not reset, so a return to the first tab finds the same star class.
    stars->setVisible(tabs->getChosen() == kEquipment);
    list->setMyType(tabs->getChosen(), stars->getChosen());
}
