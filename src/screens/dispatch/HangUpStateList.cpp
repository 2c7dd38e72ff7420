/*
 * Lists the maps of the hang-up type as tabs and passes a tapped one on to the screen. init
 * collects the maps and selects the tab of the one the screen opens with; after that itemTapped
 * calls the screen's updateShow. StateTab asks the list for its map by row and keeps no id itself.
 */
#include "screens/dispatch/HangUpStateList.h"

#include "data/HangUpRules.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kTab{148, 52};
constexpr Color4B kPlainName{147, 183, 229, 255};

class StateTab : public ListCell {
public:
    using ListCell::init;
    bool init(const HangUpStateList* list) {
        owner = list;
        const Vec2 top(kTab.width / 2, kTab.height);
        ground = addPicture(this, "img_ui/event/paiqian/tab_1.png", top, kAtTop);
        // Anchored at its bottom on the tab's top edge, the line lies just above the tab.
        addPicture(this, "img_ui/event/paiqian/line_1.png", top, kAtBottom);
        name = addLabel(this, "", {.size = 20}, Vec2(kTab.width, kTab.height) / 2);
        return true;
    }
    void show(int row) override {
        setName(Fmt("state%d", owner->getState(row)));
        name->setString(vxData->m_mNetMapName[owner->getState(row)]->name);
    }
    void showSelected(bool selected) override {
        uiSetPicture(ground, selected ? "img_ui/event/paiqian/tab_1_checkbox.png" : "img_ui/event/paiqian/tab_1.png");
        name->setTextColor(selected ? Color4B::WHITE : kPlainName);
    }

private:
    const HangUpStateList* owner = nullptr;
    Sprite* ground = nullptr;
    Label* name = nullptr;
};

} // namespace

bool HangUpStateList::init(EventDelegate* delegate, int stateId) {
    if (!ListLayer::init()) return false;
    screen = delegate;
    for (const auto& [mapId, map] : vxData->m_mNetMapName)
        if (map->maptype == kHangUpMaps) stateIds.push_back(mapId);
    // The highest map id comes first. The row is looked up after sorting: among 15, 12 and 9, map
    // 12 is row 1.
    std::ranges::sort(stateIds, std::greater());
    addList(this, {.view = {kTab.width, 371}, .cell = kTab});
    const int row = static_cast<int>(std::ranges::find(stateIds, stateId) - stateIds.begin());
    select(row);
    scrollToItem(row);
    return true;
}

ListCell* HangUpStateList::makeCell() { return createRef<StateTab>(this); }

void HangUpStateList::itemTapped(int row) {
    select(row);
    if (screen) screen->updateShow(getState(row));
}
