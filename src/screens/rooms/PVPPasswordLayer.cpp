/*
 * Darkens the screen, shows the shared code pop-up over it, and sends a code of the right form to
 * the relay together with the id of the room to join.
 */
#include "screens/rooms/PVPPasswordLayer.h"

#include "net/PVPDataManager.h"

bool PVPPasswordLayer::init(const std::string& id) {
    roomId = id;
    // Added before the base adds its panel, so that the veil lies under it.
    addChild(LayerColor::create({0, 0, 0, 150}));
    return RoomCodeLayer::init({.picture = "img_ui/pvpMain/di.png",
                                .key = "fangjianmima",
                                .titleSize = 22,
                                .hintColor = {72, 86, 97, 255},
                                .button = {.size = 20, .spacing = 6}});
}

void PVPPasswordLayer::confirmed(const std::string& code) {
    NetData message;
    message.mainText = roomId;
    message.extraText = code;
    PVPDataManager::getInstance()->sendMessage(PVPDataManager::kJoinRoom, &message);
}
