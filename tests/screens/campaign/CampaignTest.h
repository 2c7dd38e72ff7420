// The campaign's screens on the veteran's account. He has cleared the first chapter, its last
// two stages with two stars and one, its first two side stages, and the daily stage 1801.
#pragma once

#include "data/GameIds.h"
#include "model/PassInfoTool.h"
#include "screens/campaign/WarSelectLayer.h"
#include "tests/ServerTest.h"

class CampaignTest : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }

    void openCampaign(int warId = kNoWarId) {
        close("WarSelectLayer");
        campaign = WarSelectLayer::create(warId);
        openScreen(campaign);
        seconds(0.3f);
    }
    // As the record of a later day has it: cleared, and not played today.
    void clear(const std::vector<int>& warIds, int stars = 3) {
        changesOneSide();
        for (const int warId : warIds) {
            progress->AddBattleWinDate(warId, stars);
            progress->eraseDayWarData(warId);
        }
    }
    // On the client only.
    void forgetSideStages() {
        changesOneSide();
        progress->loadMapJson({});
        clear({101, 102, 103, 104, 105, 106});
        clear({107}, 2);
        clear({108}, 1);
    }

    PassInfoTool* const progress = PassInfoTool::getInstance();
    WarSelectLayer* campaign = nullptr;
};
