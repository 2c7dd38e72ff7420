#include "tests/ServerTest.h"

#include "core/GameSettings.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "tests/Paths.h"
#include "tests/data/TableFolder.h"
#include "tests/engine/TestServer.h"

void ServerTest::SetUp() {
    // Named before the game starts: it asks for its hosts then.
    FileUtils::getInstance()->setResourceRoot(sourceFolder() + "/build/game/");
    GameSettings::getInstance().set("validateSalt", "fixture");
    std::string folder = (std::filesystem::temp_directory_path() / "vxserver-XXXXXX").string();
    options = ServerOptions::ofGame(mkdtemp(folder.data()));
    options.keys["test-id"] = "test-key";
    options.log = [](const std::string&) {};
    restartServer();
    GameTest::SetUp();
    // The first launch of all makes the former ones.
    formerData = std::exchange(vxData, new ChessData);
    formerConstants = std::exchange(modConst, new ModConst);
    formerHistory = std::exchange(history, new History);
    vxData->ChessInitData();
    ServerTool::getInstance()->initData(ITools::getInstance()->readFileWithPath("json/dic_stateList.json"));
}

void ServerTest::TearDown() {
    HttpClient::getInstance()->cancelAll();
    ServerTool::getInstance()->setCurServer(ITools::getInstance()->getAccountServer());
    GameTest::TearDown();
    delete std::exchange(history, formerHistory);
    delete std::exchange(modConst, formerConstants);
    keepStore(std::exchange(vxData, formerData));
    server.reset();
    std::filesystem::remove_all(options.store);
}

void ServerTest::restartServer() {
    server.reset();
    server = std::make_unique<GameServer>(options);
    server->setGameHosts();
}

bool ServerTest::until(const std::function<bool()>& holds) { return stepUntil(holds); }

void ServerTest::logIn(const std::string& nickname) {
    CloudClient login = client();
    ServerTool::getInstance()->setCurServer(1);
    ServerTool::getInstance()->loadPlayerInitData(login.enter("player01", nickname), true);
    history->loadUserData();
    history->initNetDate();
}
