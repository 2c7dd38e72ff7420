// How fast the computer chooses.
#include "AiBench.h"

#include "Bench.h"
#include "battle/ai/BattleAI.h"
#include "battle/flow/BattleControler.h"
#include "battle/view/BattleActor.h"
#include "data/FunctionConst.h"
#include "data/GameIds.h"
#include "data/ModConst.h"

namespace {

constexpr int kMapSide = 40;
constexpr int kGeneralsOfASide = 20;
constexpr int kOpenTerrains = 4;
constexpr int kLevel = 40;
constexpr int kSkillIds[] = {1, 3, 4, 7, 13, 16, 31, 34, 45, 76}; // narrow and wide, harmful and helpful

// Keeps what an earlier figure has loaded: each global is made only while it is null, and a filled
// skill table ends the call at once.
void loadTables() {
    if (vxData && vxData->m_nSkillNum > 0) return;
    if (!funConst) FunctionConst::initInstance();
    if (!modConst) modConst = new ModConst;
    if (!vxData) vxData = new ChessData;
    vxData->ChessInitData();
}

void drawMap() {
    history->mapWidth = history->mapHeight = kMapSide;
    history->terrainGrid.assign(kMapSide, std::vector<unsigned char>(kMapSide));
    // The ground comes in patches two cells wide and three high: cell (5, 7) gets (2 + 2) % 4 = 0,
    // cell (6, 7) gets 1.
    for (int y = 0; y < kMapSide; ++y)
        for (int x = 0; x < kMapSide; ++x) history->terrainGrid[y][x] = (x / 2 + y / 3) % kOpenTerrains;
}

// In three ranks, within reach of the other side, and wounded so that the healers have work.
void deploy(HistoryActor& general, int camp, int place) {
    general.SetActorLv(kLevel, 0);
    general.InitAbility();
    general.recoverState();
    general.camp = static_cast<signed char>(camp);
    general.hidden = 0;
    // Own generals fill columns 16 to 18, enemies 21 to 23. Place 7 of the own side lands on (17,
    // 16).
    general.cellX = static_cast<unsigned short>((camp == kOwnCamp ? 16 : 21) + place % 3);
    general.cellY = static_cast<unsigned short>(12 + place / 3 * 2);
    general.curHp = general.maxHp / 2;
    general.curMp = general.maxMp = 100;
    general.skills.clear();
    for (const int skillId : kSkillIds) general.skills[skillId] = 1;
    if (camp == kOwnCamp)
        history->ownBattleActors[history->ownBattleCount++] = &general;
    else
        history->enemyBattleActors[history->enemyBattleCount++] = &general;
}

const Bench choice("ai_choice", "ms", slowestChoiceMilliseconds);

} // namespace

double slowestChoiceMilliseconds() {
    // Comes first, as all later steps work through the global history. The caller's game is put
    // back at the end.
    History* const formerHistory = std::exchange(history, new History);
    const int formerAutoRun = std::exchange(BattleControler::auto_run, 1);
    loadTables();
    if (history->actorMap.empty()) history->initActorsByDictionaries();
    history->activeScreenId = kBattleScene;
    history->setCurAir(1);
    drawMap();
    std::vector<HistoryActor*> generals;
    // Only the number of generals ends this loop, so actorMap must hold at least 40. They join the
    // two sides in turns.
    for (auto next = history->actorMap.begin(); generals.size() < 2 * kGeneralsOfASide; ++next) {
        const int place = static_cast<int>(generals.size());
        deploy(*generals.emplace_back(next->second), place % 2 ? kEnemyCamp : kOwnCamp, place / 2);
    }

    BattleAI ai;
    double slowest = 0;
    for (HistoryActor* general : generals) {
        const auto choose = [&] {
            ai.GenerateMoveList(general, false);
            ai.GenerateMostGain();
        };
        // Each general counts with the shortest of five tries, so a passing disturbance hardly
        // raises the maximum.
        slowest = std::max(slowest, Bench::milliseconds(choose, 1, 5));
    }
    BattleActor::clearMoveList();
    BattleControler::auto_run = formerAutoRun;
    // The global points to the former game again before the benchmark's own is destroyed.
    delete std::exchange(history, formerHistory);
    return slowest;
}
