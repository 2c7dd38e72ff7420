// From a chosen team to the battle or the story before it.
#include "battle/hud/BattleTitleLayer.h"
#include "battle/records/ActorBattleGainData.h"
#include "battle/records/WinConditionTool.h"
#include "battle/view/BattleScreen.h"
#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "data/StageRules.h"
#include "model/AchievementTool.h"
#include "model/BattleStart.h"
#include "model/BattleTypes.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "script/scenes/RedeScreen.h"

namespace {

constexpr int kFirstDispatchVariable = 2000;
constexpr int kDispatchVariables = 100; // of each camp

const std::set<int> kCommentedTypes = {4, 6, 8, 9, 13, 15, 17, 19, 20, 26};

bool beginsWithStory(const NetWarInfo* war) { return war && war->scenes[0].starts_with('R'); }

// Whoever called this may be gone afterwards.
void clearScreens() {
    Chess::getInstance()->removeAllScreen();
    if (ChessApplication::getInstance()) ChessApplication::getInstance()->removeAllFunctionLayer();
}

void openStory() {
    history->activeScreenId = kStoryScene;
    Chess::getInstance()->appendScreen(new RedeScreen);
}

} // namespace

void History::dispatchFunction(std::map<int, int> team) {
    takeTeam(team);
    forgetLastBattle();
    WinConditionTool::getInstance()->GetWinCondition(curWarId);
    WinConditionTool::getInstance()->InitBattleCondition();
    AchievementTool::getInstance()->battleInitAchievementData();
    battleStats->clearData();
    for (const auto& [slot, actorId] : teamSlots)
        if (HistoryActor* general = generalOf(actorId + 1)) {
            battleStats->setActorGainList(statisticsKey(*general), 1, 0);
            battleStats->atStart[actorId + 1] = {general->GetActorLv(), general->exp};
        }

    const NetWarInfo* war = vxData->m_mNetWarInfo[curWarId];
    experienceBonus = war ? war->hExp : 0;
    showBarrage = kCommentedTypes.count(battleType) != 0;
    clearScreens();
    openBattle(beginsWithStory(war));
}

void openCurrentWar() {
    clearScreens();
    beginsWithStory(vxData->m_mNetWarInfo[history->curWarId]) ? openStory() : openBattlefield();
}

void History::takeTeam(const std::map<int, int>& team) {
    teamSlots.clear();
    for (const auto& [slot, heroId] : team) teamSlots[slot] = heroId - 1;
    std::fill(std::begin(ownBattleActors), std::end(ownBattleActors), nullptr);
    ownBattleCount = 0;
    enemyBattleCount = 0;
}

void History::forgetLastBattle() { forgetScriptGains(); }

void forgetScriptGains() {
    history->joinedFromFriends.clear();
    history->scriptSeidList.clear();
    history->scriptMusicId = 0;
    for (const auto& [id, general] : history->actorMap) {
        general->pvpAdditions.clear();
        std::fill(std::begin(general->scriptPercent), std::end(general->scriptPercent), 0);
        std::fill(std::begin(general->scriptFlat), std::end(general->scriptFlat), 0);
    }
}

void endWarEffects() {
    forgetScriptGains();
    history->updateGeneralEffects();
}

void leaveLastBattle() {
    if (std::exchange(history->battleType, kNoBattle) != kNoBattle) endWarEffects();
}

void History::openBattle(bool withStory) { withStory ? openStory() : openBattlefield(); }

void openBattlefield() {
    history->activeScreenId = kBattleScene;
    history->battleTitleLayer = createRef<BattleTitleLayer>();
    if (history->battleTitleLayer && ChessApplication::getInstance())
        ChessApplication::getInstance()->AddFunctionLayer(history->battleTitleLayer);
    Chess::getInstance()->appendScreen(new BattleScreen);
}

void openRecordedBattle(int battleType, int warId, const Json::Value& record) {
    constexpr int kTeamSize = 5;
    std::map<int, int> slots;
    for (const auto& [side, firstSlot] : {std::pair{"fighterF", 0}, {"stepF", kTeamSize}})
        for (const auto& [position, heroId] : jsonIds(jsonMember(jsonMember(record, side), "pos")))
            if (position >= 0 && position < kTeamSize) slots[firstSlot + position] = heroId;
    Chess::getInstance()->removeAllScreen(); // a battle that is still shown stands on the copies made anew here
    vxData->initPvpActorDicData(slots);
    history->battleType = battleType;
    history->battleWarDifficulty = 0;
    history->curWarId = warId;
    history->netBattleData = record;
    history->dispatchFunction({});
}

int History::getBattleEnemyLevel(int warId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war) return 0;
    std::vector<int> levels;
    for (const auto& [slot, actorId] : teamSlots)
        if (HistoryActor* general = generalOf(actorId + 1)) levels.push_back(general->GetActorLv());
    return enemyLevelFor(war->gk_lv, war->enemy_lv[0], war->enemy_lv[1], levels);
}

int History::CalcBaseLevel() { return battleBaseLevel = getBattleEnemyLevel(curWarId); }

// The boss stages name the journey's wars, 18 in each of its levels, two stages a war.
int History::getBoosWarID(int warId) {
    static constexpr int kFirstStage = 50401, kLastStage = 50508;
    static constexpr int kWarsOfLevel = 18;
    if (warId < kFirstStage || warId > kLastStage) return 0;
    const int index = (warId - kFirstStage) / 2;
    static constexpr int kFirstWars[] = {3001, 3201, 3301};
    return kFirstWars[index / kWarsOfLevel] + index % kWarsOfLevel;
}

int History::AddBattleOwn(short actorId) {
    const bool isChosen =
        std::any_of(teamSlots.begin(), teamSlots.end(), [actorId](const auto& slot) { return slot.second == actorId; });
    HistoryActor* general = isChosen ? generalOf(actorId + 1) : nullptr;
    HistoryActor** end = ownBattleActors + ownBattleCount;
    if (!general || ownBattleCount >= kOwnLimit || std::find(ownBattleActors, end, general) != end) return 0;
    general->hidden = 1;
    general->cellX = HistoryActor::kNotPlaced;
    ownBattleActors[ownBattleCount++] = general;
    return 1;
}

void History::ArmyCome(short actorId, short levelOffset, bool) {
    HistoryActor* general = generalOf(actorId + 1);
    if (!general) return;
    int levels = 0;
    for (const auto& [slot, member] : teamSlots) {
        if (member == actorId) return;
        levels += generalOf(member + 1)->GetActorLv();
    }
    const int size = static_cast<int>(teamSlots.size());
    // The player's own keep the level that they have earned.
    if (!isOwnActor(actorId + 1)) {
        general->SetActorLv(std::max(1, (size ? levels / size : 0) + levelOffset), 0);
        general->InitFiveBaseAbility();
        general->SetDefaultGood(7, false);
        general->UpdateSkills(0);
    }
    general->camp = kOwnCamp;
    teamSlots[size] = actorId;
}

void History::ArmyLeave(short actorId, int returnItems) {
    const auto general = actorMap.find(actorId);
    if (returnItems && general != actorMap.end()) returnGear(general->second);
    Ids remaining;
    for (const auto& [slot, member] : teamSlots)
        if (member != actorId) remaining.emplace(static_cast<int>(remaining.size()), member);
    teamSlots = remaining;
}

// The plain gear that every general has is no item of the player's.
void History::returnGear(HistoryActor* general) {
    for (const auto& [slot, item] : general->equipSlots) {
        if (item->isGoods() && !item->getNetIdS().empty()) bagGoods.addElement(new HistoryGoods(item));
        item->setNull();
    }
    general->UpdataGoodEffect(1);
}

void History::setDispatchPlasticVariable(HistoryActor* actor, int n) {
    if (n < 0 || n >= kDispatchVariables || actor->camp < 0 || actor->camp > 2) return;
    scriptShorts[kFirstDispatchVariable + actor->camp * kDispatchVariables + n] = static_cast<short>(actor->actorId);
}
