/*
 * Shows the rooms as rows of which one can be selected, and tells its owner when the selection
 * changes. The table owns the rooms. Its cells keep only a pointer to it and read their room anew
 * at each show, so an update means replacing the vector and reloading. The list is given the
 * room's id as the identity of a row, because a room's index can differ from one update to the
 * next.
 */
#include "screens/rooms/PVPRoomTableView.h"

#include "screens/rooms/RoomParts.h"

namespace {

constexpr ListLook kList{.view = {720, 280}, .cell = {720, 40}, .selects = true, .emptyText = "zanwufangjian"};

class PVPRoomTableCell : public ListCell {
public:
    using ListCell::init;
    bool init(const PVPRoomTableView* owner) {
        if (!ListCell::init()) return false;
        list = owner;
        const float y = kList.cell.height / 2;
        addPicture(this, "img_ui/pvpMain/listItemNormal.png", {}, kAtBottomLeft);
        highlight = addPicture(this, "img_ui/pvpMain/listitemSelected.png", {}, kAtBottomLeft);
        lock = addPicture(this, "img_ui/pvpMain/listItemLock.png", {360, y});
        const auto label = [&](float x) { return addLabel(this, "", {.size = 18}, {x, y}); };
        number = label(50);
        title = label(230);
        mode = label(460);
        players = label(610);
        state = label(673);
        return true;
    }

    void show(int index) override {
        const RoomInfo& room = list->getRooms()[static_cast<size_t>(index)];
        // The node is named after the room it shows, so the name has to change along with the row.
        setName(room.id);
        lock->setVisible(room.isLocked());
        number->setString(room.id);
        title->setString(room.roomName);
        mode->setString(LL("xiuxianmoshi"));
        players->setString(Fmt("%d/2", room.sum));
        state->setString(LL(room.state ? "zhandouzhong" : "dengdaizhong"));
    }
    void showSelected(bool on) override { highlight->setVisible(on); }

private:
    const PVPRoomTableView* list = nullptr;
    Sprite *highlight = nullptr, *lock = nullptr;
    Label *number = nullptr, *title = nullptr, *mode = nullptr, *players = nullptr, *state = nullptr;
};

} // namespace

bool PVPRoomTableView::init(std::function<void()> hearSelected) {
    if (!ListLayer::init()) return false;
    // Stored before the list is added: selectionChanged calls it unchecked, and an empty
    // std::function throws.
    onSelected = std::move(hearSelected);
    addList(this, kList);
    return true;
}

void PVPRoomTableView::updateTableView(std::vector<RoomInfo> now) {
    // Replaced before the reload, which needs the new count and ids. Pointers handed out by
    // selectedRoom end here.
    rooms = std::move(now);
    reloadKeepingPlace();
}

// Null when nothing is selected. The pointer leads into rooms, so use it at once and do not keep
// it past the next updateTableView.
const RoomInfo* PVPRoomTableView::selectedRoom() const {
    const int index = selectedIndex();
    return index == kNoItem ? nullptr : &rooms[static_cast<size_t>(index)];
}

ListCell* PVPRoomTableView::makeCell() { return createRef<PVPRoomTableCell>(this); }
