/*
 * Builds the handbook dialog: a veil, the framed window, the grid of items and a row of tabs that
 * filters it. Tabs and grid share the order of kCategories, since a tab hands on its index and the
 * callback turns that into a category. The list has to be created before addTabs, because the
 * callback uses it and addTabs ends by choosing a tab.
 */
#include "screens/items/NewBookListLayer.h"

#include "screens/items/NewBookListTableView.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr int kTabSound = 147;
constexpr const char* kTab = "img_ui/book_ui/new/tab_2.png";

} // namespace

bool NewBookListLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/book_ui/new/frame_1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    Sprite* shadow = addPicture(frame, "img_ui/book_ui/cont_Shadow2.png", {size.width / 2, size.height - 28});
    // Stretches the shadow across the whole frame; a picture 400 wide in a frame of 800 would get
    // a scale of 2.
    shadow->setScaleX(size.width / shadow->getContentSize().width);
    addPicture(frame, "img_ui/book_ui/new/text_0.png", {size.width / 2, size.height - 26});
    list = NewBookListTableView::create();
    frame->addChild(list);
    addTabs(frame);
    addButton(frame, "close", {.picture = kCross, .press = Press::none, .sound = kCloseSound},
              {size.width - 25, size.height - 26}, [this] { removeFromParent(); });
    return true;
}

void NewBookListLayer::addTabs(Node* frame) {
    const auto& categories = NewBookListTableView::kCategories;
    const Size tabSize = uiPicture(kTab)->getContentSize();
    const TabLook look{.picture = kTab,
                       .chosenPicture = "img_ui/book_ui/new/tab_2_selected.png",
                       .step = {tabSize.width, 0},
                       .sound = kTabSound};
    // The index is looked up, not passed on: tab 7 stands for category 31.
    TabBar* tabs = TabBar::create(look, [this](int tab) { list->setMyType(NewBookListTableView::kCategories[tab]); });
    uiAdd(frame, tabs, {35, frame->getContentSize().height - 73});
    for (int tab = 0; tab < std::ssize(categories); ++tab) {
        // Caption files count from 1, so tab 0 takes text_1_1 and text_1_2.
        const auto caption = [tab](int state) { return Fmt("img_ui/book_ui/new/text_%d_%d.png", tab + 1, state); };
        tabs->addPictureTab(Fmt("tab%d", tab), caption(1), caption(2));
    }
    tabs->choose(0);
}
