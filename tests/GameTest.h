// The launched game for a test.
#pragma once

#include "core/ChessApplication.h"
#include "data/FunctionConst.h"
#include "data/ModConst.h"
#include "tests/Fixture.h"

class Chess;

// Launches the game as its host does, on the sample resources. Its first screen is closed
// again, so that the scene holds only its four children.
class GameTest : public Fixture {
protected:
    void SetUp() override;
    void TearDown() override;

    std::unique_ptr<ChessApplication> application;
    Chess* kernel = nullptr;
    Node* container = nullptr; // of the screens and dialogs

private:
    const std::vector<std::string> formerPaths = FileUtils::getInstance()->getSearchPaths();
    FunctionConst* const formerSwitches = funConst;
    ModConst* const formerConstants = modConst;
};
