#pragma once

#include "net/RoomInfo.h"
#include "ui/kit/ListLayer.h"

// The rows of the room list.
class PVPRoomTableView : public ListLayer {
public:
    // onSelected: another room is selected, or none any more, or one is tapped again.
    static PVPRoomTableView* create(std::function<void()> onSelected) {
        return createRef<PVPRoomTableView>(std::move(onSelected));
    }
    PVPRoomTableView() : ListLayer(false) {}
    const char* className() const override { return "PVPRoomTableView"; }
    using ListLayer::init;
    bool init(std::function<void()> hearSelected);

    void updateTableView(std::vector<RoomInfo> now);
    const std::vector<RoomInfo>& getRooms() const { return rooms; }
    const RoomInfo* selectedRoom() const;

protected:
    int itemCount() const override { return static_cast<int>(rooms.size()); }
    std::string itemId(int index) const override { return rooms[static_cast<size_t>(index)].id; }
    ListCell* makeCell() override;
    void selectionChanged() override { onSelected(); }

private:
    std::vector<RoomInfo> rooms;
    std::function<void()> onSelected;
};
