// The sample game that ./test has built, loaded once for a suite.
#pragma once

#include "data/ModConst.h"
#include "model/History.h"
#include "tests/Paths.h"
#include "tests/data/TableFolder.h"

class SampleTables : public testing::Test {
protected:
    static void SetUpTestSuite() {
        FileUtils::getInstance()->setResourceRoot(sourceFolder() + "/build/game/");
        // As the switches of the start would have it before an update moves the game root.
        formerSwitches = std::exchange(funConst, new FunctionConst);
        formerData = std::exchange(vxData, new ChessData);
        formerConstants = std::exchange(modConst, new ModConst);
        formerHistory = std::exchange(history, new History);
        vxData->ChessInitData();
    }
    static void TearDownTestSuite() {
        delete std::exchange(history, formerHistory);
        keepStore(std::exchange(vxData, formerData));
        delete std::exchange(modConst, formerConstants);
        delete std::exchange(funConst, formerSwitches);
    }

private:
    static inline FunctionConst* formerSwitches = nullptr;
    static inline ChessData* formerData = nullptr;
    static inline ModConst* formerConstants = nullptr;
    static inline History* formerHistory = nullptr;
};
