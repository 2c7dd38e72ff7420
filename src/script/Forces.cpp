/*
 * Keeps the three battle lists in order and changes the generals in them for scripts. Each list is
 * an array in history with its own count, and enlist() and discharge() keep the places below that
 * count filled without gaps; transfer() is built from both. capLevel() and restoreLevel() are a
 * pair: the old level and grade wait in the general, his exp in formerExp.
 */
#include "script/Forces.h"

#include "model/GeneralLimits.h"
#include "model/MapScroll.h"

namespace {

// The count is a reference, so a change through this short-lived view reaches history itself.
struct BattleList {
    HistoryActor** places;
    int& count;
    int limit;

    HistoryActor** end() const { return places + count; }
};

// By actor id, while a war holds them down.
std::map<int, int> formerExp;

bool isCamp(int camp) { return camp >= kOwnCamp && camp <= kEnemyCamp; }

// Any number that is not the own or friend camp gives the enemy list, so callers test isCamp()
// first.
BattleList listOf(int camp) {
    if (camp == kOwnCamp) return {history->ownBattleActors, history->ownBattleCount, History::kOwnLimit};
    if (camp == kFriendCamp) return {history->friendBattleActors, history->friendBattleCount, History::kFriendLimit};
    return {history->enemyBattleActors, history->enemyBattleCount, History::kEnemyLimit};
}

// On a map 20 wide, 25 becomes 19 and -3 becomes 0. Without a size only the lower bound holds.
// Clamping comes before the cast, which would turn -1 into 65535.
unsigned short within(int coordinate, int size) {
    return static_cast<unsigned short>(std::max(0, size > 0 ? std::min(coordinate, size - 1) : coordinate));
}

} // namespace

// He must be in the actor map and have hero data too; lacking either gives null.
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
    // Looked for before the room is tested, so one who already stands in a full list still counts
    // as enlisted.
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
    // Taking B from A, B, C leaves A, C, C; the next line then shortens the count to 2 and clears
    // the last place.
    std::copy(place + 1, list.end(), place);
    list.places[--list.count] = nullptr;
    return true;
}

// Room is tested before he is taken out, or a full second list would leave him in neither.
bool transfer(HistoryActor& general, int fromCamp, int toCamp) {
    if (!hasRoom(toCamp) || !discharge(general, fromCamp)) return false;
    general.camp = static_cast<signed char>(toCamp);
    return enlist(general, toCamp);
}

bool capLevel(HistoryActor& general, int limit) {
    // Rounds up. If a grade had 20 levels, limits 22 to 41 would give grade 2 and 42 grade 3; the
    // lowest is 1.
    const int grade = std::max(1, (limit - 1 + kLevelsOfGrade - 1) / kLevelsOfGrade);
    const int level = general.GetActorLv();
    // One exactly at the limit is still capped when his grade is too high for it.
    if (limit <= 0 || level < limit || (level == limit && general.grade <= grade)) return false;
    // A former level other than 0 marks him as capped; restoreLevel() does nothing without it.
    general.SetActorOldLv(level, 0);
    general.SetActorLv(limit, 0);
    general.oldJobGrade = std::exchange(general.grade, static_cast<unsigned short>(grade));
    general.updateJobId(grade);
    formerExp[general.actorId] = general.exp;
    general.exp = vxData->getHeroGeneraExpData(general.actorId + 1, limit).exp;
    return true;
}

void restoreLevel(HistoryActor& general) {
    if (general.GetActorOldLv() == 0) return;
    general.SetActorLv(general.GetActorOldLv(), 0);
    general.SetActorOldLv(0, 0);
    if (general.oldJobGrade > 0) general.grade = static_cast<unsigned short>(std::exchange(general.oldJobGrade, 0));
    // Extracting also drops the entry, so the exp is given back only once.
    if (const auto exp = formerExp.extract(general.actorId)) general.exp = exp.mapped();
    // Level, grade and exp are the old ones again by now, so everything rebuilt from here on
    // starts from them.
    general.updateJobId(general.grade);
    general.InitFiveBaseAbility();
    general.UpdataGoodEffect(1);
    general.InitHPAndMPAbility();
    general.UpdateSkills(0);
}

void showOnField(HistoryActor& general) {
    history->FindNearestBlackPos(&general, general.cellX, general.cellY);
    general.hidden = 0;
    general.stateBlock = 0;
    general.battleState = 0; // one who had left would leave again
    centerUnlessOnScreen(general);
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
    // Read before the rebuilding, which may alter them. With 300 HP, a new total of 250 leaves
    // 250, while 600 leaves 300. Outside the two battle scenes the rebuilt figures stand.
    const int hp = general.GetCurHp(), mp = general.GetCurMp();
    general.UpdataGoodEffect(1);
    if (history->activeScreenId != kBattleScene && history->activeScreenId != kOnlineScene) return;
    general.SetCurHp(std::min(hp, general.getTotalAbility(kTotalHp)), 0);
    general.SetCurMp(std::min(mp, general.getTotalAbility(kTotalMp)), 0);
}
