// The lists that play the use of items, chosen or automatic.
#include "battle/records/WinConditionTool.h"
#include "battle/rules/ActionGain.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Params.h"
#include "data/EffectTypes.h"
#include "model/BattleTypes.h"
#include "script/Staging.h"
#include "script/commands/FlowCommands.h"

namespace {

// The effect's first value is the id of the item, and a second value of 0 means that drinking it
// costs nothing.
constexpr int kCarriesRestorative = 706;

struct Restoration {
    int hp = 0;
    int mp = 0;
};

// The use is recorded even when the stock is already 0, since only the count is held at 0.
void consume(const GoodsItem& item) {
    history->consumableCounts[item.good_id] = std::max(history->getConsumeNum(item.good_id) - 1, 0);
    WinConditionTool::getInstance()->AddBattleConsumes(item.good_id, 1);
}

bool allowsRestoratives() { return isBattleOf({kJourneyBattle}) || (givesExperience() && !isBattleOf({kTrialBattle})); }

// Plain amounts are taken as they stand, while percentages are reckoned from the general's maxima.
// Any other ueid restores nothing. Only HP pass through lessenedHeal; MP come back in full.
Restoration restorationOf(const GoodsItem& item, HistoryActor& general) {
    enum { kAmounts = 1, kPercents = 2 };
    Restoration amounts;
    if (item.ueid == kAmounts) amounts = {item.seid[0], item.seid[1]};
    if (item.ueid == kPercents)
        amounts = {percentOf(maxHpOf(general), item.seid[0]), percentOf(maxMpOf(general), item.seid[1])};
    if (amounts.hp > 0) amounts.hp = lessenedHeal(general, amounts.hp);
    return amounts;
}

void addRestorative(ScriptHandler& list, const ActionSingleGain& entry) {
    HistoryActor& general = bearerOf(entry);
    const Params p(general, kCarriesRestorative);
    const GoodsItem* const item = p && !general.isHadSpecial(kBarsItems) ? vxData->m_mGoodsItem[p[0]] : nullptr;
    if (!item) return;

    // What comes out of the player's stock is only taken when none of it is wasted.
    const bool isFree = p[1] == 0;
    // The blow has not reached the general yet, because HP and MP change only as the list runs.
    // With 100 HP, a gain of -30 and an item worth 50, he is reckoned at 70 and would reach 120.
    // If 120 is his maximum, an item from stock stays unused but a free one is drunk.
    const int hp = general.GetCurHp() + entry.gain_hp, mp = general.GetCurMp() + entry.gain_mp;
    const Restoration amounts = restorationOf(*item, general);
    const bool helpsHp = amounts.hp && (isFree || hp + amounts.hp < maxHpOf(general));
    const bool helpsMp = amounts.mp && (isFree || mp + amounts.mp < maxMpOf(general));
    if (hp <= 0 || !(helpsHp || helpsMp)) return;
    // The stock falls while the list is built, so when two generals want the last item, the second
    // finds none.
    if (!isFree && general.camp == kOwnCamp) {
        if (history->getConsumeNum(item->good_id) < 1) return;
        consume(*item);
    }
    // Set as the list runs, so that each of several who drink shows his own item.
    list.add<ScriptRunFun>([](int imageId, int) { BattleActor::SetGoodImage(imageId); }, item->image_id);
    addPose(list, general, BattleActor::kDrinking);
    addChange(list, general, -amounts.hp, -amounts.mp);
}

} // namespace

void ScriptHandler::GenerateScriptGood(ActionGain* gain, HistoryActor* user) {
    BattleActor::SetGoodImage(gain->good->image_id);
    consume(*gain->good);
    addPose(*this, *user, BattleActor::kUsingItem);
    if (const HistoryActor* target = gain->firstTarget()) addPose(*this, *target, BattleActor::kReceivingItem);
    GenerateScriptState(gain, user, true);
}

// Must come after GenerateScriptState, which adds side damage to the gains that are read here.
void ScriptHandler::GenerateScriptUseGood(ActionGain* gain) {
    if (!allowsRestoratives()) return;
    for (const auto& entry : gain->singleGains)
        if (entry->hitActor && entry->gain_hp < 0 && entry->probability >= 1) addRestorative(*this, *entry);
}
