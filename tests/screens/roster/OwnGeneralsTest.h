// A player whose generals and whose next war a test makes as it needs them.
#pragma once

#include <gmock/gmock.h>

#include "model/AthleticsDataManager.h"
#include "model/HistoryActor.h"
#include "screens/roster/RosterEntries.h"
#include "screens/roster/RosterMode.h"
#include "tests/ServerTest.h"

// He owns the generals 1 to 26, whose levels fall with their ids, until own() says otherwise.
class OwnGeneralsTest : public ServerTest {
protected:
    using Heroes = std::vector<int>;
    static constexpr int kWar = 201;

    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
        history->curWarId = kWar;
        war().number_limit = 5;
        war().ignore_cost = war().allow_lv = 0;
        war().fix_hid = war().avoid_hid = war().allow_hid = {};
    }
    void TearDown() override {
        athletics->attackLineups.clear();
        athletics->defenceLineups.clear();
        athletics->attackLineupNo = athletics->defenceLineupNo = 1;
        ServerTest::TearDown();
    }

    static NetWarInfo& war() { return *vxData->m_mNetWarInfo[kWar]; }
    // As the war table keeps its lists: general to place.
    static IntMap listOf(const Heroes& heroes) {
        IntMap list;
        int place = 0;
        for (const int heroId : heroes) list.slot(heroId) = ++place;
        return list;
    }
    void own(const Heroes& heroes) {
        changesOneSide();
        history->ownHeroIndexList.clear();
        for (const int heroId : heroes) history->ownHeroIndexList.emplace(history->ownHeroIndexList.size(), heroId - 1);
    }
    static void setCost(int heroId, int cost) {
        vxData->m_mDicHero[heroId - 1]->cost += cost - rosterGeneral(heroId)->getActorCost();
    }

    AthleticsDataManager* const athletics = AthleticsDataManager::getInstance();
};
