#include "screens/login/ReturnToLogin.h"

#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "model/BattleStart.h"
#include "model/GuideDataModel.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "net/WebsocketServer.h"
#include "screens/login/SysLogoLayer.h"
#include "screens/main_page/GuidePlayLayer.h"
#include "ui/kit/Prompts.h"

namespace {

constexpr int kNoServer = 999;
constexpr int kFirstTrial = 1;
constexpr int kMarkExpired = -1; // the code of a refused login

} // namespace

SysLogoLayer* returnToLogin() {
    ChessApplication* application = ChessApplication::getInstance();
    Chess::getInstance()->removeAllScreen();
    leaveLastBattle();
    ServerTool::getInstance()->setCurServer(kNoServer);
    ServerTool::getInstance()->setGameToken("");
    application->removeAllFunctionLayer();
    NetPromptTool::getInstance()->StopGetNetPrompt();
    GuideDataModel::getInstance()->resetData(); // or its step would hold the player over the login
    if (GuidePlayLayer* guide = GuidePlayLayer::getInstance()) guide->endStep();
    WebsocketServer::getInstance()->closeWebsocketServer(); // a room's battle would open over the login
    // The next player has other trials.
    UserDefault::getInstance()->setIntegerForKey("TrialId", kFirstTrial);
    UserDefault::getInstance()->flush();
    SysLogoLayer* login = SysLogoLayer::create(false);
    application->AddFunctionLayer(login);
    return login;
}

bool isLoginOver(const Json::Value& reply) {
    if (jsonInt(reply, "code") != kMarkExpired) return false;
    toast(jsonText(reply, "msg"));
    returnToLogin();
    return true;
}
