#include "screens/login/RoleCreateLayer.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/ForbiddenWords.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "screens/login/ReturnToLogin.h"
#include "screens/main_page/GameMainPage.h"
#include "ui/kit/BackGroundBlur.h"
#include "ui/kit/Kit.h"

namespace {

constexpr size_t kShortestName = 2, kLongestName = 15; // bytes
const Color4B kNameColor{250, 130, 34, 255};

std::string randomPiece(const TextMap& pieces) {
    const int choice = std::rand(); // nothing hangs on it
    return pieces.empty() ? "" : pieces[choice % static_cast<int>(pieces.size())];
}

// What is wrong with a name; null when it can be had.
const char* faultOf(const std::string& name) {
    if (name.size() < kShortestName) return LL("nichengcuowu");
    if (name.size() > kLongestName) return LL("nichengguochang");
    return name.find(' ') != std::string::npos || hasForbiddenWord(name) ? LL("feifanicheng") : nullptr;
}

// What only a new player's record brings.
void takeNewPlayer(const Json::Value& start) {
    if (start.isNull()) return;
    PlayerInfo* player = history->playerInfo;
    player->setIsNoob(jsonInt(start, "status"));
    player->setJzTimeAt(jsonText(start, "jzTime"));
    if (jsonMember(start, "newPlayerWeekActivityVerb").isInt())
        player->setSevenDaysActivityOpen(jsonInt(start, "newPlayerWeekActivityVerb"));
    if (!jsonMember(start, "gloriousIsOpen").isNull()) player->setGloryIsOpen(jsonBool(start, "gloriousIsOpen"));
    if (!jsonMember(start, "isHighOpen").isNull()) player->setisHighOpen(jsonBool(start, "isHighOpen"));
}

} // namespace

bool RoleCreateLayer::init(EventDelegate* delegate) {
    if (!Layer::init()) return false;
    opener = delegate;
    initControl();
    return true;
}

void RoleCreateLayer::initControl() {
    addPaintedBackground(this);
    Sprite* panel = addPicture(this, "img_ui/actor_info/bg51.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    addPicture(panel, "img_ui/login/text9.png", {size.width / 2, size.height - 42});
    addLabel(panel, LL("qsrjzmzdwghz"), {.size = 22}, {size.width / 2, 198});
    addNicknameBox(panel);

    addButton(panel, "dice", {.picture = "img_ui/login/btn7.png", .press = Press::tint},
              {size.width - 155, size.height / 2 - 4}, [this] { updateRandName(); });
    addButton(panel, "create",
              {.picture = "img_ui/actor_info/menu_btn29.png",
               .captionPicture = "img_ui/text/text32.png",
               .press = Press::tint},
              {size.width / 2, 55}, [this] { callBackCreate(); });
}

void RoleCreateLayer::addNicknameBox(Sprite* panel) {
    constexpr int kMostLetters = 15;
    const TextBoxLook look{.picture = "img_ui/login/bg3.png",
                           .hint = LL("zuiduowugezi"),
                           .longest = kMostLetters,
                           .fontSize = 22,
                           .color = kNameColor};
    nicknameBox = addTextBox(panel, "nickname", look, middleOf(panel));
}

void RoleCreateLayer::updateRandName() {
    std::srand(static_cast<unsigned>(std::time(nullptr)));
    const std::string family = randomPiece(vxData->m_mRandNameFront);
    nicknameBox->setText(family + randomPiece(vxData->m_mRandNameBack));
}

void RoleCreateLayer::callBackCreate() {
    const std::string nickname = nicknameBox->getText();
    if (const char* fault = faultOf(nickname))
        toast(fault);
    else
        sendRole(nickname);
}

void RoleCreateLayer::sendRole(const std::string& nickname) {
    const ServerTool* servers = ServerTool::getInstance();
    const NetForm form = NetForm()
                             .add("objID", servers->getObjID())
                             .add("nickname", nickname)
                             .add("deviceType", "android")
                             .add("serverID", servers->getCurServer())
                             .add("channelType", funConst->TalkingDataChannelId.getChar())
                             .add("markCode", servers->getMarkCode(), kBodyOnly); // proves the player
    ITools::getInstance()->call("playerInit", form, this, &RoleCreateLayer::onRoleCreated);
}

void RoleCreateLayer::onRoleCreated(Node*, void* response) {
    const NetReply reply(response);
    if (isLoginOver(reply.body)) return;
    ServerTool::getInstance()->loadPlayerInitData(reply.result, true);
    takeNewPlayer(jsonMember(reply.result, "newPlayer"));
    if (EventDelegate* logo = opener) logo->closeLayer(nullptr);
    NetPromptTool::getInstance()->startGetTimes();
    GameMainPage::setMapOffsetXNull();
    ChessApplication::getInstance()->AddFunctionLayer(GameMainPage::create(true, true));
    removeFromParent();
}
