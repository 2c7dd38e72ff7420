/*
 * Takes items away from the player by a count that the script left in a variable. Consumables are
 * kept as plain counts and are reduced in one step, while other items are single objects that are
 * removed one by one, the bag before the equipment of the team.
 */
#include "script/commands/ItemCommands.h"

#include "model/GeneralLimits.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"

namespace {

constexpr int kCountVariable = 5000;
constexpr int kLargestCount = 9999;

const CommandFamily kFamily{
    command<ScriptCallMagic>(ScriptCallMagic::kCode),
    command<ScriptGoodThrow>(ScriptGoodThrow::kCode),
};

} // namespace

void ScriptCallMagic::initPara(ScriptReader& in) {
    x = in.lowHalf();
    y = in.lowHalf();
    animation = in.shortValue();
    // Read only to move the reader past a value that is not used.
    in.shortValue();
}

void ScriptGoodThrow::initPara(ScriptReader& in) { goodsId = in.shortValue() + 1; }

int ScriptGoodThrow::HandleScript() {
    const int asked = scriptVariable(kCountVariable);
    // A count outside 1 to 9999 is ignored, and the loop below then takes a single item.
    const bool isCounted = asked >= 1 && asked <= kLargestCount;
    if (isCounted && HistoryGoods(goodsId).GetGoodsType() == GoodsItem::consumed) {
        // Asking for more than there is leaves 0: 5 held and 8 asked gives max(-3, 0).
        history->consumableCounts[goodsId] = std::max(history->getConsumeNum(goodsId) - asked, 0);
        return kDone;
    }
    // Stops early once neither the bag nor the team has the item.
    int left = isCounted ? asked : 1;
    while (left > 0 && (takeFromBag() || takeFromTeam())) --left;
    return kDone;
}

bool ScriptGoodThrow::takeFromBag() const {
    DList<HistoryGoods>& bag = history->bagGoods;
    for (int i = 0; i < bag.size(); ++i)
        if (bag.elementAt(i)->isGoods() && bag.elementAt(i)->getGoodsId() == goodsId) {
            bag.removeElementAt(i);
            return true;
        }
    return false;
}

bool ScriptGoodThrow::takeFromTeam() const {
    for (const auto& [_, actorId] : history->teamSlots) {
        HistoryActor* const general = scriptGeneral(actorId);
        for (int slot = 0; general && slot < kTreasureSlots; ++slot) {
            HistoryGoods& item = *general->equipSlots[slot];
            if (!item.isGoods() || item.getGoodsId() != goodsId) continue;
            item.setNull();
            // The general's effects must be worked out again without the emptied slot.
            rebuildEffects(*general);
            return true;
        }
    }
    return false;
}
