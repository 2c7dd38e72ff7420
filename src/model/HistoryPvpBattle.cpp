// Battles against other players' teams: both sides are copies, so that the player's own
// generals stay as they are.
#include "core/Geometry.h"
#include "data/ArenaRules.h"
#include "data/ChessData.h"
#include "data/FormationRules.h"
#include "data/GameIds.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/Loans.h"

// One side as the server describes it.
struct History::PvpTeam {
    // Added to a position of 0 to 4, this gives the place among all ten.
    int firstSlot;
    Ids heroIds; // by slot
    // May be null: a general of the player's side is then copied from his original.
    Json::Value heroes;
    Json::Value goods;
    Json::Value interiors;
    const NetPvpFormation* formation = nullptr; // null: none
    int formationLevel = 0;
};

namespace {

enum { kOwnTeam = 0, kOpponents = 5, kSlots = 10 };

// Copies are known by their actor ids alone, a block of ten that starts at kFirstLineUpActor.
bool isCopy(const HistoryActor* general) {
    return general && general->actorId >= kFirstLineUpActor && general->actorId < kFirstLineUpActor + kSlots;
}

// The hero of each record, in their order.
std::map<int, int> heroIdsOf(const Json::Value& heroes) {
    std::map<int, int> ids;
    if (!heroes.isArray()) return ids;
    // The size before the insertion is the key, so heroes 12, 7, 30 get positions 0, 1, 2. A sixth
    // record gets position 5, which setUpPvpTeams passes over.
    for (const Json::Value& record : heroes) ids[static_cast<int>(ids.size())] = jsonInt(record, "heroID");
    return ids;
}

// The result refers into the given list, or to the shared null value if the hero is not in it, so
// the list has to outlive it.
const Json::Value& recordOf(const Json::Value& heroes, int heroId) {
    if (heroes.isArray())
        for (const Json::Value& record : heroes)
            if (jsonInt(record, "heroID") == heroId) return record;
    return Json::Value::nullSingleton();
}

void copyGrowth(HistoryActor* copy, HistoryActor* original) {
    copy->SetActorLv(original->GetActorLv(), 0);
    copy->grade = original->grade;
    copy->postId = original->postId;
    copy->setJobId(original->getJobId());
    copy->setActorStrengLv(original->getActorStrengLv());
    copy->setGeneralType(original->getGeneralType());
    std::copy(std::begin(original->trainingBooks), std::end(original->trainingBooks), copy->trainingBooks);
    copy->openPassives = original->openPassives;
    copy->equipPassives = original->equipPassives;
    copy->ownSeids = original->ownSeids;
    copy->servantSeids = original->servantSeids;
    copy->jewels = original->jewels;
    copy->outfitItems = original->outfitItems;
    // The contents go into the copy's own item objects and no pointer is shared, so the original
    // keeps wearing his gear. The copy must already have an item object in each of these slots.
    for (const auto& [slot, item] : original->equipSlots) copy->equipSlots[slot]->setGoods(item);
}

// The cell that the formation gives to that place. Without one, the sides stand in two columns
// that face each other around the middle of the map.
DPoint startCell(const NetPvpFormation* formation, int slot) {
    // Slot 7, for example, is place 2 of the opponents.
    const bool isOwn = slot < kOpponents;
    const int place = slot % kOpponents;
    if (formation) {
        const IntMap& cell = (isOwn ? formation->position : formation->enemy_position)[place];
        return {cell[0], cell[1]};
    }
    // On a map of 20 by 12 cells, the player's side stands in column 6, the opponents in column
    // 13, and the places 0 to 4 are rows 4 to 8. On a narrow map the column is held at 0.
    const int column = std::max(0, history->mapWidth / 2 - 4);
    return {isOwn ? column : history->mapWidth - 1 - column, std::max(0, history->mapHeight / 2 - 2 + place)};
}

void placeAtStart(HistoryActor* general, DPoint cell, bool isOwn) {
    // A general who has a cell already keeps it.
    if (general->cellX != HistoryActor::kNotPlaced) return;
    // A formation's cell may lie beyond this map, so it is brought to the border first. The map
    // has to be loaded by now, with at least one cell.
    general->cellX = static_cast<unsigned short>(std::clamp(cell.x, 0, history->mapWidth - 1));
    general->cellY = static_cast<unsigned short>(std::clamp(cell.y, 0, history->mapHeight - 1));
    general->facing = isOwn ? kFacingRight : kFacingLeft;
    // The general's own coordinates are handed over by reference, so the search moves him directly
    // if the cell is taken or he cannot stand on it.
    history->FindNearestBlackPos(general, general->cellX, general->cellY);
}

// The whole side has the formation's effect.
void takeFormation(HistoryActor* copy, const NetPvpFormation* formation, int level) {
    constexpr int kEffect = 99, kAddition = 100;
    if (!formation) return;
    copy->pvpAdditions[kEffect] = formation->seid[0];
    copy->pvpAdditions[kAddition] = static_cast<int>(formationGain(*formation, level));
}

// What a challenger in the arena is given against a stronger opponent.
void takeStake(HistoryActor* copy, int card) {
    constexpr int kAbilities = 5;
    // All five abilities get the same percentage.
    for (int ability = 0; ability < kAbilities; ++ability) copy->pvpAdditions[ability] = arenaStake(card).bonusPercent;
}

} // namespace

void History::initPvpBattleActor() {
    const auto team = [this](int firstSlot, const char* member) {
        const Json::Value& side = jsonMember(netBattleData, member);
        return PvpTeam{firstSlot,
                       jsonIds(jsonMember(side, "pos")),
                       jsonMember(side, "heroes"),
                       jsonMember(side, "goods"),
                       jsonMember(side, "interiorArr"),
                       vxData->m_mPvpFormation[jsonInt(side, "type")],
                       jsonInt(side, "lv")};
    };
    setUpPvpTeams(team(kOwnTeam, "fighterF"), team(kOpponents, "stepF"));
}

void History::initWorldPvpBattleActor() { initPvpBattleActor(); }

void History::initPvpBattleTowerActor() {
    PvpTeam own = listedTeam(kOwnTeam, netBattleData, "fighterHeroArr", "fighterGoodArr");
    PvpTeam opponents = listedTeam(kOpponents, netBattleData, "defHeroArr", "defGoodArr");
    own.formation = vxData->m_mPvpFormation[jsonInt(netBattleData, "fighterType")];
    own.formationLevel = jsonInt(netBattleData, "fighterLv");
    opponents.formation = vxData->m_mPvpFormation[jsonInt(netBattleData, "defType")];
    opponents.formationLevel = jsonInt(netBattleData, "defLv");
    setUpPvpTeams(own, opponents);
}

// Neither side has a formation here, so both stand in the two columns of startCell.
void History::initTrailTowerBattleActor() {
    setUpPvpTeams(listedTeam(kOwnTeam, netBattleData, "fighterHeroArr", "fighterGoodArr"),
                  listedTeam(kOpponents, netBattleData, "defenderHeroArr", "defenderGoodArr"));
}

// The player's team is given by hero ids only. Without records, setUpCopy takes the growth from
// his own generals.
void History::initActPvpBattleActor() {
    setUpPvpTeams({kOwnTeam, pvpOwnTeam, {}, {}, {}}, listedTeam(kOpponents, defTeamJson, "defHeroArr", "defGoodArr"));
}

History::PvpTeam History::listedTeam(int firstSlot, const Json::Value& data, const char* heroes, const char* goods) {
    const Json::Value& records = jsonMember(data, heroes);
    return {firstSlot, heroIdsOf(records), records, jsonMember(data, goods), {}};
}

// The scene asks for this with each general that it places: only the first time counts.
void History::setUpPvpTeams(const PvpTeam& own, const PvpTeam& opponents) {
    // A copy on the player's own side is the sign that the teams stand; without this check, each
    // call would build them again and reset what the battle has changed.
    if (std::any_of(ownBattleActors, ownBattleActors + ownBattleCount, isCopy)) return;
    ownBattleCount = enemyBattleCount = 0;
    if (battleType == kTrialTowerBattle || battleType == kEventPvpBattle) takeWarSeids(opponents.heroes);
    for (const PvpTeam* team : {&own, &opponents})
        for (const auto& [position, heroId] : team->heroIds)
            if (position >= 0 && position < kOpponents && heroId > 0) setUpCopy(*team, position, heroId);
}

// The earlier battle's effects go even if there are no heroes to read. Effects without a row in
// the tables are left out.
void History::takeWarSeids(const Json::Value& heroes) {
    warSeidSet.clear();
    if (!heroes.isArray()) return;
    for (const Json::Value& record : heroes)
        for (const auto& [seid, _] : jsonIdSet(jsonMember(record, "warSeids")))
            if (vxData->m_mSeid[seid]) warSeidSet[seid] = 1;
}

void History::setUpCopy(const PvpTeam& team, int position, int heroId) {
    // Place 2 of the opponents is slot 7, and each slot has an actor of its own, so the same hero
    // can stand on both sides.
    const int slot = team.firstSlot + position;
    const bool isOwn = team.firstSlot == kOwnTeam;
    // An earlier battle may have left a copy of someone else there.
    HistoryActor* copy = vxData->m_mDicHero[heroId - 1] ? generalOf(kFirstLineUpActor + slot + 1) : nullptr;
    if (!copy) {
        log("no copy of general %d was made for place %d", heroId, slot);
        return;
    }
    copy->camp = isOwn ? kOwnCamp : kEnemyCamp; // before his effects are first added: they follow his side's data
    const Json::Value& record = recordOf(team.heroes, heroId);
    const auto original = actorMap.find(heroId - 1);
    // A record from the server comes first, for either side. Only a general of the player's own
    // may fall back on his original.
    if (!record.isNull()) {
        HeroElem elem;
        elem.loadJson(record);
        // The record is redirected to the copy, whose hero id is one above his actor id, while the
        // real hero is kept as the copy's source. Otherwise the data would be written into the
        // player's own general.
        elem.setHeroID(copy->actorId + 1);
        elem.setCopyId(heroId);
        copy->outfitItems = jsonIds(jsonMember(record, "outfits"));
        // Without joining, the copy stays out of the player's roster.
        initNetHeroElem(&elem, false, 0, nullptr, true);
    } else if (isOwn && original != actorMap.end()) {
        copyGrowth(copy, original->second);
    }
    copy->copiedInteriorLevels = jsonIdSet(team.interiors);
    if (isOwn && battleType == kTrialTowerBattle && heroSeidMap.count(heroId)) copy->towerSeids = heroSeidMap[heroId];
    // Goods are matched by the real hero's id, since the records do not know the copy's.
    wearGoods(copy, team.goods, heroId);
    copy->SetDefaultGood(7, battleType == kTowerBattle);
    takeFormation(copy, team.formation, team.formationLevel);
    if (isOwn) takeStake(copy, jsonInt(netBattleData, "enemyIndex"));
    // Growth, gear, formation and stake are all set before the abilities are worked out, so a new
    // source of strength belongs above this line.
    copy->InitFiveBaseAbility();
    copy->UpdataGoodEffect(1);
    copy->InitHPAndMPAbility();
    copy->UpdateSkills(0);
    // The camp has to be settled by now, as it can decide the colour of the sheets.
    LoadBattleActorImage(static_cast<short>(copy->actorId));
    // Comes after the job is set, because the search for a free cell asks where this general can
    // move.
    placeAtStart(copy, startCell(team.formation, slot), isOwn);
    if (isOwn)
        ownBattleActors[ownBattleCount++] = copy;
    else
        enemyBattleActors[enemyBattleCount++] = copy;
}
