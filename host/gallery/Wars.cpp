// Every war of the tables, and how battles are settled. The local server answers all of it.

#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/records/ActorBattleGainData.h"
#include "battle/records/WinConditionTool.h"
#include "core/ChessApplication.h"
#include "core/Fmt.h"
#include "data/GameIds.h"
#include "gallery/Gallery.h"
#include "server/SampleWars.h"

namespace {

std::vector<Gallery::State> allWars() {
    std::vector<Gallery::State> states;
    // The id is copied into each action, which outlives the loop. The veteran's team is worked out
    // when the action runs, not while the list is built.
    for (const auto& [id, war] : vxData->m_mNetWarInfo)
        states.push_back(Gallery::action(std::to_string(id),
                                         [warId = id] { startWarOfTables(warId, veteransTeam(warId), Entry::drill); }));
    return states;
}

// Passed as a function, not as its result: this constant is initialised before main, while the
// wars are read from vxData.
const Gallery::Page wars("BattleScreen", allWars);

enum Outcome { kLost, kWonLate, kWon };

// As if the war had just been fought.
Gallery::State settlement(const char* caption, int warId, Outcome outcome) {
    const auto settle = [=] {
        constexpr int kLateRound = 19, kGuildBoss = 72;
        WinConditionTool* conditions = WinConditionTool::getInstance();
        // The order matters: the war's conditions are fetched and initialised first, then the
        // round and the result are set, and BattleEndSetCondition comes last, when both are there
        // to be judged.
        conditions->GetWinCondition(warId);
        conditions->InitBattleCondition();
        // A kWon battle ends in round 1; kWonLate and kLost both end in round 19.
        history->SetCurRound(outcome == kWon ? 1 : kLateRound, 0);
        conditions->battleWon = outcome != kLost;
        conditions->BattleEndSetCondition();
        // Slots are numbered by the map's size, so it has to be empty first. Heroes 5 and 9 then
        // lie as 4 and 8 in slots 0 and 1, and slot 0 is read below.
        history->teamSlots.clear();
        for (const int heroId : veteransTeam(warId))
            history->teamSlots[static_cast<int>(history->teamSlots.size())] = heroId - 1;
        history->battleStats->clearData();
        const HistoryActor& first = *history->actorMap.at(history->teamSlots.at(0));
        // The start is noted one level below the present one: a general now at level 30 began at
        // 29.
        history->battleStats->atStart[first.actorId + 1] = {first.GetActorLv() - 1, 0}; // one has risen
        history->battleStats->setBattleFunData(ActorBattleGainData::kBossDamage, kGuildBoss, 128450);
        openScreen(BattleSuccessOrDefeatLayer::create(outcome == kLost));
    };
    // settle is handed to announceWar and not called here.
    return Gallery::action(caption, [=] { announceWar(warId, veteransTeam(warId), Entry::drill, settle); });
}

const Gallery::Page
    settlements("BattleSuccessOrDefeatLayer",
                {settlement("三星", 103, kWon), settlement("二星", 101, kWonLate), settlement("再战", 1901, kWon),
                 settlement("下一关", 5101, kWon), settlement("军团首领", 200201, kWon), settlement("守城", 6101, kWon),
                 settlement("失败", 101, kLost), settlement("失败再战", 1901, kLost), settlement("竞技胜", 4000, kWon),
                 settlement("竞技负", 4000, kLost), settlement("荣耀胜", 4001, kWon), settlement("跨服", 4002, kWon),
                 settlement("试炼塔", 9001, kWon), settlement("千里行", 3001, kWon)});

} // namespace
