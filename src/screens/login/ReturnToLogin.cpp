#include "screens/login/ReturnToLogin.h"

#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "screens/login/SysLogoLayer.h"

namespace {

constexpr int kNoServer = 999;
constexpr int kFirstTrial = 1;

} // namespace

SysLogoLayer* returnToLogin() {
    ChessApplication* application = ChessApplication::getInstance();
    Chess::getInstance()->removeAllScreen();
    ServerTool::getInstance()->setCurServer(kNoServer);
    application->removeAllFunctionLayer();
    NetPromptTool::getInstance()->StopGetNetPrompt();
    // The next player has other trials.
    UserDefault::getInstance()->setIntegerForKey("TrialId", kFirstTrial);
    UserDefault::getInstance()->flush();
    SysLogoLayer* login = SysLogoLayer::create(false);
    application->AddFunctionLayer(login);
    return login;
}
