#pragma once

#include "screens/rooms/PVPPullUpTableView.h"

class PictureButton;
struct RoomInfo;

// The form in which a player opens a room of his own, and in which he sees or changes its settings
// later.
class PVPCreateRoomLayer : public YxLayer {
public:
    enum Mode { kNewRoom = 0, kSettings = 1 };

    // room: only to be read while the form is built; null for a new one.
    static PVPCreateRoomLayer* create(int mode, const RoomInfo* room) {
        return createRef<PVPCreateRoomLayer>(mode, room);
    }
    const char* className() const override { return "PVPCreateRoomLayer"; }
    using YxLayer::init;
    bool init(int mode, const RoomInfo* room);

    // Off: the form can only be read.
    void setAllMenuCanTouch(bool on);

private:
    struct Rows;
    struct Option {
        int value = kAnyValue;
        Label* text = nullptr;
        PictureButton* button = nullptr;
    };

    const Rows& rows() const; // of this mode
    void createShow(Node* panel);
    void initShow(Node* panel, const RoomInfo& room);
    void addFields(Node* panel, const std::string& title, const std::string& password);
    void addOption(Node* panel, int index);
    void openOptions(int index);
    void choose(int value);
    void confirm();

    int mode = kNewRoom;
    EditBox *titleBox = nullptr, *passwordBox = nullptr;
    std::array<Option, kRoomOptions> options;
    std::array<PictureButton*, 2> bottomButtons{};
    PVPPullUpTableView* pullDown = nullptr;
    size_t chosenOption = kRankOption; // whose list was opened last
};
