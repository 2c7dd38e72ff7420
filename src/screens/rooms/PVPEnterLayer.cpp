/*
 * Opens the websocket to the current server and offers the way to the room list. While this layer
 * lives, m_mIsCloseSocket is false, so a list closed above it leaves the channel open; the
 * destructor sets it back to true.
 */
#include "screens/rooms/PVPEnterLayer.h"

#include "net/PVPDataManager.h"
#include "net/ServerTool.h"
#include "net/WebsocketServer.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Kit.h"

bool PVPEnterLayer::init() {
    if (!YxLayer::init()) return false;
    m_mIsCloseSocket = false;
    const ServerTool* servers = ServerTool::getInstance();
    WebsocketServer::getInstance()->openWebsocketServer(servers->getUrl(servers->getCurServer()));
    PVPDataManager::keepLine(this);

    constexpr int kHelp = 108;
    constexpr float kPressed = 0.8f;
    Sprite* panel = addPicture(this, "img_ui/pvpMain/enterBg.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, "img_ui/pvpMain/enterTitle.png", {width / 2, height - 30});
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .pressedScale = kPressed, .sound = kCloseSound},
              {width - 28, height - 28}, [this] {
                  removeFromParent();
                  // Removal may destroy this layer, so nothing after it may touch a member; the
                  // channel is reached through its singleton.
                  WebsocketServer::getInstance()->closeWebsocketServer();
              });
    addButton(panel, "help", {.picture = "img_ui/pvp/icon_1.png", .pressedScale = kPressed}, {width - 26, height - 70},
              [] { openScreen(ActorDetailGuideLayer::create(kHelp)); });
    // The tap only asks for the rooms and opens no screen itself.
    addButton(panel, "enter", {.picture = "img_ui/pvpMain/enterBtn.png", .pressedScale = kPressed}, middleOf(panel),
              [] { PVPDataManager::getInstance()->sendMessage(PVPDataManager::kRoomList, nullptr); });
    return true;
}
