// Both sides of the veteran's login, which no player's game knows of.
#include "server/Veteran.h"

#include "core/ChessApplication.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "screens/main_page/GameMainPage.h"
#include "server/Accounts.h"
#include "server/Roles.h"
#include "server/SamplePlayers.h"
#include "server/Secrets.h"

namespace {

constexpr const char* kFunction = "veteranLogin";
constexpr const char* kAccountName = "#veteran"; // nobody can register a name with this sign
constexpr int kServer = 1;
constexpr size_t kPasswordBytes = 32;

// The first login creates the account; later ones find it by name and leave his record as it was.
// The random password is not in the reply: the game goes on with the id and the renewed mark.
Json::Value admitVeteran(AccountCall& call) {
    if (!call.options.admitsVeteran) return call.refuse("账号或密码有误。");
    const std::string server = std::to_string(kServer);
    Account* account = call.accounts.findByName(kAccountName);
    if (!account) {
        account = call.accounts.create(kAccountName, randomHex(kPasswordBytes));
        account->record["isVerified"] = true;
        Role{account, server}.player() = veteranRecord(kServer, call.now);
    }
    Json::Value result;
    result["objID"] = account->id;
    result["markCode"] = call.accounts.renewMark(*account);
    result["areaList"] = areaList();
    result["record"] = enterRole(call, *account, server);
    return result;
}

// Registers the function under the name that logInAsVeteran posts to.
const ServesAccountFunction veteranLogin(kFunction, whileSaving(admitVeteran));

// Reads the four members that admitVeteran writes, so the two must change together. The record is
// loaded before `history` takes over the user data.
void takeLogin(const Json::Value& result) {
    ServerTool* servers = ServerTool::getInstance();
    servers->loadServerData(jsonMember(result, "areaList"));
    servers->setCurServer(kServer);
    servers->setObjID(jsonText(result, "objID"));
    servers->setMarkCode(jsonText(result, "markCode"));
    servers->loadPlayerInitData(jsonMember(result, "record"), false);
    history->loadUserData();
    history->loginInfo->setVerification(true);
    history->initNetDate();
}

} // namespace

void logInAsVeteran(std::function<void()> then) {
    // Holds its own copy of `then`, because the reply comes after logInAsVeteran has returned.
    const auto onReply = [then](Node*, void* response) {
        takeLogin(NetReply(response).result);
        then();
    };
    // Another window may have him: he comes in when that is closed.
    const auto tryAgain = [then] {
        // Every failure of the request leads here, and the tries have no limit: one follows three
        // seconds after the last has failed.
        constexpr float kPause = 3;
        Director::getInstance()->getRunningScene()->scheduleOnce(
            kFunction, [then](float) { logInAsVeteran(then); }, kPause);
    };
    ITools* tools = ITools::getInstance();
    // The request goes to the account server. admitVeteran does not read the "serverID" sent here
    // but uses the same constant.
    tools->connectingNetwork(kFunction, HttpRequest::Type::POST, onReply, NetForm().add("serverID", kServer).body(),
                             {.serverId = tools->getAccountServer(), .onFailure = tryAgain});
}

// The page is created inside the callback, when takeLogin has already filled the state that
// belongs to him.
void enterVeteransCity() {
    logInAsVeteran([] {
        NetPromptTool::getInstance()->startGetTimes();
        ChessApplication::getInstance()->AddFunctionLayer(GameMainPage::create(true, true));
    });
}
