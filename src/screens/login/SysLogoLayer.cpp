#include "screens/login/SysLogoLayer.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "platform/AndroidChannelTool.h"
#include "screens/login/AgreementTick.h"
#include "screens/login/EnterLayer.h"
#include "screens/login/NoticeLayer.h"
#include "screens/login/ReturnToLogin.h"
#include "screens/login/RoleCreateLayer.h"
#include "screens/login/ServerPrecinctLayer.h"
#include "screens/login/ServerStateWord.h"
#include "screens/main_page/GameMainPage.h"
#include "screens/main_page/GuidePlayLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kLoginMusic = 100;
constexpr float kAskDelay = 0.2f;
constexpr const char* kRoleTag = "TEST_SERVER_ROLE";
enum RoleState { kHasRole = 1, kHasNone = 2 };

bool hasChannelLogin() { return funConst->HuaweiChannel || funConst->YijieChannel || funConst->GoogleChannel; }

} // namespace

bool SysLogoLayer::init(bool isClosed) {
    if (!Layer::init()) return false;
    addChild(LayerColor::create(Color4B::BLACK));
    vxData->loadSettingFlag();
    ChessPlayMp3(kLoginMusic, false);
    history->settingFlags[kWalkSetting] = 0;
    initControl();
    if (!isClosed) scheduleOnce(&SysLogoLayer::getServerState, kAskDelay);
    GuidePlayLayer::getInstance();
    return true;
}

void SysLogoLayer::getServerState(float) { ServerTool::getInstance()->SendNoticInitData(this); }

// --- logging in -------------------------------------------------------------

void SysLogoLayer::connectingCallBack(int result) {
    if (result == 1) return updateState();
    if (result != 0) return;
    isNoticePending = true;
    if (hasChannelLogin())
        armTapLogin(true);
    else
        openScreen(EnterLayer::create(this));
}

void SysLogoLayer::armTapLogin(bool armed) {
    isTapLoginArmed = armed;
    tapPrompt->setVisible(armed);
}

bool SysLogoLayer::onTouchBegan(Touch*, Event*) {
    if (!isTapLoginArmed) return true;
    armTapLogin(false);
    AndroidChannelTool* channel = AndroidChannelTool::getInstance();
    if (funConst->GoogleChannel)
        channel->startGoogleGameLogin(this, 0);
    else
        channel->startGameLogin(this);
    return true;
}

void SysLogoLayer::RunFunction(int kind) {
    if (kind != 1) return;
    toast(LL("denglushibaiqingchongshi"));
    armTapLogin(true);
}

// --- the server -------------------------------------------------------------

void SysLogoLayer::updateState() {
    if (std::exchange(isNoticePending, false)) {
        openScreen(NoticeLayer::create());
        // Whoever has just logged in has accepted the same agreements there.
        if (history->loginInfo->loadMiAgreeLogin()) agreement->setTicked(true);
    }
    showServer(ServerTool::getInstance()->getCurServer());
    menu->setVisible(true);
    serverBar->setVisible(true);
}

void SysLogoLayer::showServer(int serverId) {
    const ServerTool* servers = ServerTool::getInstance();
    showServerState(namedLabels["serverSatetLab"], servers->getServerStateById(serverId));
    namedLabels["serverNameLab"]->setString(servers->getServerNameById(serverId));
}

void SysLogoLayer::updateRTDate(int serverId) {
    ServerTool::getInstance()->setCurServer(serverId);
    updateState();
}

void SysLogoLayer::changeServer() {
    menu->setVisible(false);
    serverBar->setVisible(false);
    openScreen(ServerPrecinctLayer::create(this));
}

// --- into the game ------------------------------------------------------------

void SysLogoLayer::callbackEnterGame() {
    if (!agreement->isTicked()) return toast(LL("noagree"));
    history->loginInfo->saveAgreeLogin();
    testServerRole();
}

// The object id is no secret: the mark of the login proves the player. Where it holds no
// longer, he logs in anew.
void SysLogoLayer::testServerRole() {
    const ServerTool* servers = ServerTool::getInstance();
    const NetForm form = NetForm()
                             .add("objID", servers->getObjID())
                             .add("deviceType", "android")
                             .add("serverID", servers->getCurServer())
                             .add("channelType", funConst->TalkingDataChannelId.getChar(), kBodyOnly)
                             .add("markCode", servers->getMarkCode(), kBodyOnly);
    ITools::getInstance()->call("getPlayerInfo", form, this, &SysLogoLayer::onHttpRequestCompleted, {.tag = kRoleTag});
}

void SysLogoLayer::onHttpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    if (!reply || reply.tag != kRoleTag || isLoginOver(reply.body)) return;
    const int state = jsonInt(reply.result, "t");
    if (state == kHasNone) return openScreen(RoleCreateLayer::create(this));
    if (state != kHasRole) return;
    enterGame(reply.result);
    history->updateChannelData("enterServer", history->loginInfo->GetGuid(), 0);
    removeFromParent();
}

void SysLogoLayer::enterGame(const Json::Value& record) {
    ServerTool::getInstance()->loadPlayerInitData(record, false);
    NetPromptTool::getInstance()->startGetTimes();
    openScreen(GameMainPage::create(true, true));
}

void SysLogoLayer::onWebsocketCompleted(Node*, const char* message) {
    const Json::Value record = parseJson(message ? message : "");
    const int state = jsonInt(record, "t");
    if (state == kHasNone) return openScreen(RoleCreateLayer::create(this));
    if (state != kHasRole) return;
    enterGame(record);
    removeFromParent();
}
