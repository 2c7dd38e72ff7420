/*
 * Shows the rooms in a table and keeps them in step with the relay. The first rooms come with
 * init; after that onEvent applies each pushed message to a copy of the table's rooms and hands
 * the whole set back. The buttons only send requests or open further forms, so a room that is
 * opened or joined shows up here through the relay's messages. The caption of the join button
 * follows the selected room.
 */
#include "screens/rooms/PVPListLayer.h"

#include "net/PVPDataManager.h"
#include "net/WebsocketServer.h"
#include "screens/rooms/PVPCreateRoomLayer.h"
#include "screens/rooms/PVPEnterLayer.h"
#include "screens/rooms/PVPFindLayer.h"
#include "screens/rooms/PVPPasswordLayer.h"
#include "screens/rooms/PVPRoomTableView.h"
#include "screens/rooms/RoomParts.h"

namespace {

constexpr std::pair<const char*, float> kColumns[] = {
    {"fangjianID", 50}, {"fangjianming", 230}, {"moshi", 460}, {"wanjia", 610}, {"zhuangtai", 673}};
constexpr float kColumnsY = 360;

RoomInfo roomOf(const Json::Value& message) {
    RoomInfo room;
    room.read(message);
    return room;
}

std::vector<RoomInfo> roomsOf(const Json::Value& answer) {
    std::vector<RoomInfo> rooms;
    for (const Json::Value& each : jsonMember(answer, "allRoom")) rooms.push_back(roomOf(each));
    return rooms;
}

} // namespace

bool PVPListLayer::init(const Json::Value& roomData) {
    if (!YxLayer::init()) return false;
    PVPDataManager::keepLine(this);
    Sprite* panel = addPicture(this, "img_ui/pvpMain/listBg.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, "img_ui/pvpMain/roomTitle.png", {width / 2, height - 10}, kAtTop);
    addButton(panel, "close", {.picture = kCross, .anchor = kAtTopRight, .sound = kCloseSound},
              {width - 10, height - 10}, [this] { close(); });
    for (const auto& [key, x] : kColumns) addLabel(panel, LL(key), {.size = 18}, {x, kColumnsY});
    // Comes before the table, whose callback writes to joinButton.
    addButtons(panel);
    table = uiAdd(panel, PVPRoomTableView::create([this] { showChoice(); }), {5, 50}, kAtBottomLeft);
    table->updateTableView(roomsOf(roomData));
    return true;
}

void PVPListLayer::addButtons(Node* panel) {
    constexpr float kFirst = 343, kStep = 110, kY = 30;
    const auto add = [&](int place, const char* name, const char* picture, const char* key, std::function<void()> tap) {
        // Places 0 to 3 lie at x = 343, 453, 563 and 673.
        return addRoomButton(panel, name, picture, key, {kFirst + kStep * static_cast<float>(place), kY},
                             std::move(tap));
    };
    add(0, "find", kRoomJade, "chazhaoduiwu", [] { openScreen(PVPFindLayer::create()); });
    add(1, "custom", kRoomJade, "zidingyifangjian", [this] {
        // Drops the selection, so that no other room stays chosen while the player sets up his
        // own.
        table->select(PVPRoomTableView::kNoItem);
        openScreen(PVPCreateRoomLayer::create(PVPCreateRoomLayer::kNewRoom, nullptr));
    });
    add(2, "quick", kRoomRed, "kuaisujiaru",
        [] { PVPDataManager::getInstance()->sendMessage(PVPDataManager::kQuickJoin, nullptr); });
    joinButton = add(3, "join", kRoomRed, "kuaisuchuangjian", [this] { joinSelected(); });
}

void PVPListLayer::showChoice() {
    // The callback is handed over while the table is being created, when the member is still null;
    // that counts as no selection.
    const RoomInfo* room = table ? table->selectedRoom() : nullptr;
    // Those who do not watch are the total less the observers. With 5 in the room and 3 watching,
    // 2 are left and the button offers watching; with 4 and 3 it offers joining.
    const bool isFull = room && room->sum - room->curObserverSum > 1;
    joinButton->setCaption(LL(isFull ? "guanzhan" : "kuaisuchuangjian"));
}

// The relay decides whether he fights or watches.
void PVPListLayer::joinSelected() {
    const RoomInfo* room = table->selectedRoom();
    if (!room) return toast(LL("qingxuanzefangjian"));
    // For a locked room nothing is sent from here; the password form gets the room's number and
    // takes over.
    if (room->isLocked()) return openScreen(PVPPasswordLayer::create(room->id));
    NetData message;
    message.mainText = room->id;
    PVPDataManager::getInstance()->sendMessage(PVPDataManager::kJoinRoom, &message);
}

void PVPListLayer::close() {
    removeFromParent();
    // Reads only a static flag and a singleton, as the layer may be gone after its removal. With
    // an entrance below, the flag is false and the channel stays open for it.
    if (PVPEnterLayer::m_mIsCloseSocket) WebsocketServer::getInstance()->closeWebsocketServer();
}

void PVPListLayer::onEvent(const std::string& name, const Json::Value& message) {
    // This closes the list.
    if (name == "startPvpBattle") return PVPDataManager::getInstance()->startBattle(message);
    // A copy, because the table takes a complete new set below.
    std::vector<RoomInfo> rooms = table->getRooms();
    const auto isMeant = [id = jsonText(message, "id")](const RoomInfo& room) { return room.id == id; };
    // A search answer replaces all rooms, while the other messages add, remove or change a single
    // one.
    if (name == "findPVPRoom") rooms = roomsOf(message);
    if (name == "createPVPRoom") rooms.push_back(roomOf(message));
    // An id that is not in the list removes nothing; likewise an update for an unknown room is
    // ignored below.
    if (name == "leftPVPRoom") std::erase_if(rooms, isMeant);
    if (name == "updatePVPRoom")
        if (const auto room = std::ranges::find_if(rooms, isMeant); room != rooms.end()) room->read(message);
    table->updateTableView(std::move(rooms));
    // The rooms are different ones after a search, so the old scroll position means nothing.
    if (name == "findPVPRoom") table->reloadFromStart();
    // The selected room may have filled up, emptied or vanished, so the button's caption is worked
    // out again.
    showChoice();
}
