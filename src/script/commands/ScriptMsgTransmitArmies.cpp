// The armies of the files in "warheroes/": how they are placed, grown and equipped, and
// how their fallen come back.
#include "battle/records/WinConditionTool.h"
#include "data/TreasureRules.h"
#include "model/Armies.h"
#include "model/GeneralLimits.h"
#include "model/YellowSkyDataModel.h"
#include "script/Forces.h"
#include "script/commands/ForceCommands.h"
#include "script/commands/Messages.h"

using namespace messages;

namespace {

// Turns the rows of an army file into generals on the map. Both public methods wrap a row in a
// Soldier, which finds the boss and the general it stands for, then place him, grow and equip him
// if he fights for one of the two camps, and update his skills. DispatchEnemyAddFriend takes the
// whole file and adds the extras of the battle mode; ResurrectionActorByDisoatchDic brings back
// chosen heroes. Many choices depend on the battle type and current war in history.
constexpr int kPercentBonus = 1;
constexpr int kDestinyBattle = 25;
constexpr int kLineUpSize = 5;

// In these a boss wears and knows what the army file says; elsewhere only what his record does.
const std::set<int> kBattlesOfFiledBosses = {kGuildBossBattle, kDefensiveBattle, kBossBattle, kLastChapterBattle};
// Their wars share scripts, and each that has an army of its own number fields that.
const std::set<int> kBattlesSharingScripts = {kEventBattle, kBoxBattle, kRankBattle};
// In these the war's bonus strengthens the whole army.
const std::set<int> kBattlesWithBonus = {
    kCampaignBattle, kTrialBattle,    kDefensiveBattle,     kBossBattle,
    kBoxBattle,      kEventPvpBattle, kArmsChallengeBattle, kLastChapterBattle,
};

// The server's line-up is in the lists already: the file only gives it places and orders.
bool placesLineUp() { return history->battleType == kTrialTowerBattle || history->battleType == kEventPvpBattle; }

// In battles that share scripts, the army numbered like the current war goes first if its file has
// rows: in war 7 an order for 3 fields 7. A trial battle takes the war's number without that
// check.
int fieldedArmy(int ordered) {
    const bool hasOwn = kBattlesSharingScripts.count(history->battleType) && !readArmy(history->curWarId).empty();
    return hasOwn || history->battleType == kTrialBattle ? history->curWarId : ordered;
}

const NetQianLiBoss* journeyBoss(int fileNumber, int bossNumber) {
    const int warId = history->battleType == kRankBattle ? history->getBoosWarID(fileNumber) : fileNumber;
    return weeksJourneyBoss(warId, bossNumber);
}

template <size_t kCount>
std::map<int, int> effectsByLevel(const IntMap& effects, const int (&levels)[kCount]) {
    std::map<int, int> byLevel;
    // Pairs effects and levels by place and stops at the shorter list: effects 31 and 32 with
    // levels 6, 12 and 15 give 31 at level 6 and 32 at level 12.
    for (int place = 0; place < static_cast<int>(std::min(effects.size(), kCount)); ++place)
        byLevel[levels[place]] = effects[place];
    return byLevel;
}

// One general of an army file. Where the server has named a boss for his place, that one
// stands in for him.
class Soldier {
public:
    // Members are initialised in the order they are declared; boss needs bossNumber and general
    // needs boss, so that order must stay. Hero ids start at 1 and actor ids at 0: hero 12 is
    // actor 11, and an id of 0 or less asks for -1. The row is kept by reference and has to
    // outlive the Soldier.
    Soldier(const Json::Value& row, const std::function<const NetQianLiBoss*(int bossNumber)>& findBoss)
        : row(row), camp(jsonInt(row, "army_id")), bossNumber(std::max(jsonInt(row, "is_boss"), 0)),
          boss(bossNumber ? findBoss(bossNumber) : nullptr),
          general(scriptGeneral(std::max(boss ? boss->hero_id : jsonInt(row, "hero_id"), 0) - 1)) {}

    bool fights() const { return camp == kFriendCamp || camp == kEnemyCamp; }

    // Each value is multiplied before it is added: 10 becomes 20 on placing, where times is 2, and
    // stays 10 on a return.
    void addBossBonus(int times) const {
        std::map<int, int> bonus = numbers(boss ? boss->shuxing : "");
        for (auto& [ability, value] : bonus) value *= times;
        general->scriptAddAbility(bonus, kPercentBonus, true);
    }

    void takePlace() const {
        enum { kAttacksGeneral = 3, kFollowsGeneral = 5 };
        const IntMap orders = numbers(jsonText(row, "initial_ai"));
        // The numbers after the order's type are read in two ways: 3 and 12 aim at actor 12, while
        // 4, 8 and 9 aim at cell 8,9.
        const bool aimsAtGeneral = orders[0] == kAttacksGeneral || orders[0] == kFollowsGeneral;
        const DispatchEntry entry{
            .hidden = jsonInt(row, "hide"),
            .x = jsonInt(row, "coordinates_x"),
            .y = jsonInt(row, "coordinates_y"),
            .facing = jsonInt(row, "orientation"),
            .aiType = orders[0],
            .aiTargetActor = aimsAtGeneral ? orders[1] : 0,
            .aiTargetX = aimsAtGeneral ? 0 : orders[1],
            .aiTargetY = aimsAtGeneral ? 0 : orders[2],
        };
        entry.place(*general, camp);
        settle();
    }

    void returnNear(const Cell& cell) const {
        putOnCell(*general, cell.first, cell.second);
        // He must not take the cell from himself.
        general->hidden = 1;
        history->FindNearestBlackPos(general, general->cellX, general->cellY);
        general->hidden = 0;
        general->assistFlag = 0;
        makeReady(*general);
        settle();
    }

    void growAndEquip() const {
        constexpr int kAllDefaultGoods = 7;
        grow();
        const IntMap items = listOf("equip", &NetQianLiBoss::equip);
        for (const int slot : {0, 1, 2, +HistoryActor::kOutfitSlot}) equip(slot, items[slot]);
        if (general->equipSlots[HistoryActor::kOutfitSlot]->isGoods()) chooseOutfitPictures();
        general->clearExtraPassive();
        // A zero is skipped but keeps its place: 0 and 40 set only place 1.
        for (const auto& [place, effect] : listOf("seid", &NetQianLiBoss::seid))
            if (effect) general->setExtraPassive(place, effect);
        general->SetDefaultGood(kAllDefaultGoods, false);
    }

    const Json::Value& row;
    const int camp;
    const int bossNumber;
    const NetQianLiBoss* const boss;
    HistoryActor* const general; // null when the tables lack him

private:
    // Runs after placing, so a facing or aiType still at -1 gets a default. bossSet goes by hero
    // id, and an ordinary soldier's entry is erased, lest one left from before mark him as a boss.
    void settle() const {
        if (general->facing == -1) general->facing = kFacingDown;
        if (general->aiType == -1) general->aiType = 1;
        general->bossMarker = static_cast<short>(bossNumber);
        if (bossNumber)
            history->bossSet[general->actorId + 1] = bossNumber;
        else
            history->bossSet.erase(general->actorId + 1);
    }

    IntMap listOf(const char* member, std::string NetQianLiBoss::*ofBoss) const {
        // The boss's own list wins if it is filled. Otherwise the row's counts, except that a row
        // with a boss number gets nothing outside kBattlesOfFiledBosses, even if no boss was found
        // for it.
        if (boss && !(boss->*ofBoss).empty()) return numbers(boss->*ofBoss);
        const bool isFiled = !bossNumber || kBattlesOfFiledBosses.count(history->battleType);
        return numbers(isFiled ? jsonText(row, member) : "");
    }

    void grow() const {
        const int heroId = general->actorId + 1;
        // plus_lv is cut to a signed short, so 65535 counts as -1; with no revive bonus and an
        // enemy level of 20 that makes level 19. The result is at least 1.
        const int level = std::max(1, static_cast<short>(jsonInt(row, "plus_lv")) + history->reviveLevelBonus +
                                          history->getBattleEnemyLevel(history->curWarId));
        general->SetActorLv(level, 0);
        // Rounds up: a level equal to kLevelsOfGrade is still grade 1, and the next begins grade
        // 2.
        general->grade = static_cast<unsigned short>((level + kLevelsOfGrade - 1) / kLevelsOfGrade);
        general->updateJobId(general->grade);
        // Only the look-up of the stage is capped at the hero's maximum, not his level. Its index
        // counts from 0, so level 1 asks for 0.
        const int reached = std::min(level, vxData->getMaxHeroLv(heroId));
        general->setActorStrengLv(vxData->getHeroGeneraExpData(heroId, reached - 1).stage);
        general->exp = 0;
        general->InitAbility();
    }

    void equip(int slot, int itemId) const {
        static constexpr int kEnchantLevels[] = {6, 12, 15};
        HistoryGoods& item = *general->equipSlots[slot];
        item.setNull();
        if (!itemId) return;
        item.setGoods(itemId);

        // Levels and effects come from the row even when the item is the boss's. Without a level
        // neither kind of effect is set.
        const int level = numbers(jsonText(row, "str"))[slot];
        const GroupMap strengthened = groups(jsonText(row, "str_seid")), enchanted = groups(jsonText(row, "en_seid"));
        if (level && strengthened.count(slot)) {
            item.setStrengLv(level);
            item.setStrSeidArr(effectsByLevel(strengthened[slot], kCastingLevels));
        }
        if (level && enchanted.count(slot)) item.setEnchantSeidArr(effectsByLevel(enchanted[slot], kEnchantLevels));
    }

    void chooseOutfitPictures() const {
        if (boss && boss->copy_id)
            general->copyId = static_cast<short>(boss->copy_id - 1);
        else if (jsonMember(row, "copy_id").isInt())
            general->copyId = static_cast<short>(jsonCount(row, "copy_id") - 1);
    }
};

void show(HistoryActor& general) {
    constexpr int kLastJobImage = 399;
    // Pictures up to 399 follow the job, which grow may just have changed, so this must come after
    // it; a higher number is left alone.
    if (general.getHistoryImageFight(false) <= kLastJobImage)
        general.setHistoryImageFight(vxData->m_pJobImgIds[general.getJobId()]);
    history->LoadBattleActorImage(static_cast<short>(general.actorId));
}

// The guild's boss keeps the wounds of earlier battles.
void takeOverWounds(HistoryActor& general, const NetWarInfo& war) {
    const Json::Value& states = jsonMember(history->guildBossData, "bosses");
    const auto state = std::find_if(states.begin(), states.end(),
                                    [](const Json::Value& one) { return jsonInt(one, "warID") == history->curWarId; });
    if (state == states.end()) return;
    for (const auto& [place, hp] : jsonIds(jsonMember(*state, "cur_boss_hp")))
        if (war.bossid[place][0] == general.actorId + 1) general.SetCurHp(hp, 0);
}

void addTowerBonus(HistoryActor& general) {
    const Json::Value& additions = jsonMember(history->netBattleData, "defenderAdd");
    if (!additions.isObject()) return;
    std::map<int, int> bonus;
    // Keys start at 1 and abilities at 0: key 3 becomes ability 2, and key 0 is dropped.
    for (const auto& [ability, value] : jsonIds(additions))
        if (ability > 0) bonus[ability - 1] = value;
    general.scriptAddAbility(bonus, kPercentBonus, true);
}

void addExtrasOfMode(HistoryActor& general) {
    if (history->battleType == kTrialTowerBattle) return addTowerBonus(general);
    const NetWarInfo* const war = vxData->m_mNetWarInfo[history->curWarId];
    if (!war) return;
    if (kBattlesWithBonus.count(history->battleType)) general.scriptAddAbility(war->shuxing, kPercentBonus, true);
    if (history->battleType == kGuildBossBattle) takeOverWounds(general, *war);
}

} // namespace

void ScriptMsgTransmit::DispatchEnemyAddFriend(int fileNumber) {
    // Replaced before findBoss copies it, so that bosses and rows are looked up by the same
    // number.
    fileNumber = fieldedArmy(fileNumber);
    const auto findBoss = [fileNumber](int bossNumber) {
        if (history->battleType != kDestinyBattle) return journeyBoss(fileNumber, bossNumber);
        return YellowSkyDataModel::getInstance()->destinyBossOf(fileNumber);
    };

    int enemies = 0;
    for (const Json::Value& row : readArmy(fileNumber)) {
        const Soldier soldier(row, findBoss);
        const bool joins = soldier.fights() && !placesLineUp();
        if (!soldier.general || (joins && !enlist(*soldier.general, soldier.camp))) continue;
        // A line-up counts as five however many rows it has; otherwise each enemy who got this far
        // adds one, and those skipped above do not count.
        enemies = placesLineUp() ? kLineUpSize : enemies + (soldier.camp == kEnemyCamp);
        soldier.addBossBonus(2);
        soldier.takePlace();
        if (joins) soldier.growAndEquip();
        soldier.general->UpdateSkills(0);
        show(*soldier.general);
        history->setDispatchPlasticVariable(soldier.general, jsonInt(row, "sequence"));
        addExtrasOfMode(*soldier.general);
    }
    if (enemies) WinConditionTool::getInstance()->SetListOfSoldiersEnemyNum(enemies);
}

void ScriptMsgTransmit::ResurrectionActorByDisoatchDic(const std::set<int>& heroIds, int fileNumber,
                                                       const std::vector<Cell>& cells, int keepState) {
    // Without cells, size() - 1 below would wrap round to a huge index.
    if (cells.empty()) return;
    size_t revived = 0;
    for (const Json::Value& row : readArmy(fileNumber)) {
        // The hero id in the row decides, also where a boss stands in for him.
        if (!heroIds.count(jsonInt(row, "hero_id"))) continue;
        const Soldier soldier(row, std::bind_front(journeyBoss, fileNumber));
        if (!soldier.general) continue;
        soldier.addBossBonus(1);
        if (keepState >= 0) soldier.general->recoverState();
        // Heroes take the cells in the order of the rows, and the last cell serves all who are
        // left: with two cells, four heroes get 0, 1, 1 and 1. returnNear then looks for a place
        // around it.
        soldier.returnNear(cells[std::min(revived++, cells.size() - 1)]);
        if (soldier.fights()) soldier.growAndEquip();
        soldier.general->UpdateSkills(0);
        history->LoadBattleActorImage(static_cast<short>(soldier.general->actorId));
    }
}
