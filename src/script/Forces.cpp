#include "script/Forces.h"

namespace {

struct BattleList {
    HistoryActor** places;
    int& count;
    int limit;

    HistoryActor** end() const { return places + count; }
};

bool isCamp(int camp) { return camp >= kOwnCamp && camp <= kEnemyCamp; }

BattleList listOf(int camp) {
    if (camp == kOwnCamp) return {history->ownBattleActors, history->ownBattleCount, History::kOwnLimit};
    if (camp == kFriendCamp) return {history->friendBattleActors, history->friendBattleCount, History::kFriendLimit};
    return {history->enemyBattleActors, history->enemyBattleCount, History::kEnemyLimit};
}

unsigned short within(int coordinate, int size) {
    return static_cast<unsigned short>(std::max(0, size > 0 ? std::min(coordinate, size - 1) : coordinate));
}

} // namespace

HistoryActor* scriptGeneral(int actorId) {
    const auto found = history->actorMap.find(actorId);
    return found != history->actorMap.end() && vxData->m_mDicHero[actorId] ? found->second : nullptr;
}

std::vector<HistoryActor*> armiesOf(std::initializer_list<int> camps) {
    std::vector<HistoryActor*> generals;
    for (const int camp : camps)
        for (HistoryActor* general : armyOf(camp)) generals.push_back(general);
    return generals;
}

bool hasRoom(int camp) { return isCamp(camp) && listOf(camp).count < listOf(camp).limit; }

bool enlist(HistoryActor& general, int camp) {
    if (!isCamp(camp)) return false;
    const BattleList list = listOf(camp);
    if (std::find(list.places, list.end(), &general) != list.end()) return true;
    if (!hasRoom(camp)) return false;
    list.places[list.count++] = &general;
    return true;
}

bool discharge(HistoryActor& general, int camp) {
    if (!isCamp(camp)) return false;
    const BattleList list = listOf(camp);
    HistoryActor** const place = std::find(list.places, list.end(), &general);
    if (place == list.end()) return false;
    std::copy(place + 1, list.end(), place);
    list.places[--list.count] = nullptr;
    return true;
}

bool transfer(HistoryActor& general, int fromCamp, int toCamp) {
    if (!hasRoom(toCamp) || !discharge(general, fromCamp)) return false;
    general.camp = static_cast<signed char>(toCamp);
    return enlist(general, toCamp);
}

void showOnField(HistoryActor& general) {
    history->FindNearestBlackPos(&general, general.cellX, general.cellY);
    general.hidden = 0;
    general.stateBlock = 0;
    general.battleState = 0; // one who had left would leave again
    history->CenterActor(&general);
}

void putOnCell(HistoryActor& general, int x, int y) {
    general.cellX = within(x, history->mapWidth);
    general.cellY = within(y, history->mapHeight);
}

void makeReady(HistoryActor& general) {
    general.stateBlock = 0;
    general.battleState = 0;
    general.set_action_finished(0);
}

void reloadUnitPictures(HistoryActor& general) {
    general.imageChanged = 1;
    history->LoadBattleActorImage(static_cast<short>(general.actorId));
}

void rebuildEffects(HistoryActor& general) {
    const int hp = general.GetCurHp(), mp = general.GetCurMp();
    general.UpdataGoodEffect(1);
    if (history->activeScreenId != kBattleScene && history->activeScreenId != kOnlineScene) return;
    general.SetCurHp(std::min(hp, general.getTotalAbility(kTotalHp)), 0);
    general.SetCurMp(std::min(mp, general.getTotalAbility(kTotalMp)), 0);
}
