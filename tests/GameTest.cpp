#include "GameTest.h"

#include "core/Chess.h"
#include "core/DBufferGraphics.h"

void GameTest::SetUp() {
    Fixture::SetUp();
    funConst = nullptr;
    modConst = new ModConst;
    application = std::make_unique<ChessApplication>();
    ASSERT_TRUE(application->launch());
    kernel = Chess::getInstance();
    scene = director->getRunningScene();
    container = scene->getChildren()[2];
    application->removeAllFunctionLayer();
    frames();
}

void GameTest::TearDown() {
    kernel->removeAllScreen();
    kernel->OnTimer();
    Fixture::TearDown();
    delete kernel->graphics;
    kernel->graphics = nullptr;
    application = nullptr;
    delete funConst;
    funConst = formerSwitches;
    delete std::exchange(modConst, formerConstants);
    FileUtils::getInstance()->setSearchPaths(formerPaths);
}
