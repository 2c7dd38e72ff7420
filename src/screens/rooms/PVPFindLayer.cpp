/*
 * Sets up the look of the inherited number entry and, once a number is confirmed, sends it to the
 * relay and closes.
 */
#include "screens/rooms/PVPFindLayer.h"

#include "net/PVPDataManager.h"

bool PVPFindLayer::init() {
    return RoomCodeLayer::init({.picture = "img_ui/pvpMain/findBG.png",
                                .key = "fangjianID",
                                .titleSize = 20,
                                .hintColor = {97, 121, 146, 255},
                                .button = {.size = 15},
                                .sound = kSilent});
}

void PVPFindLayer::confirmed(const std::string& code) {
    NetData message;
    // The confirmed number travels as the main text; the message itself lives only until this
    // method returns.
    message.mainText = code;
    PVPDataManager::getInstance()->sendMessage(PVPDataManager::kFindRoom, &message);
    removeFromParent();
}
