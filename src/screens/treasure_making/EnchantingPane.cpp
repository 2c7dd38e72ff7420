/*
 * Takes an enchantment from the picked ticket to the attached effect. openTicketPicker notes the
 * treasure and slot in enchanted, and both requests are built from that note. A roll for an empty
 * slot is attached at once; otherwise EnchantChooseLayer is opened with the old and new effects,
 * and updateShow takes the seid to attach. enchantEncrypted comes with the roll and has to go back
 * with the attach request.
 */
#include "screens/treasure_making/EnchantingPane.h"

#include "core/ChessApplication.h"
#include "data/EnchantRules.h"
#include "model/Balances.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/ServerRecords.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/EnchantAnimature.h"
#include "screens/treasure_strengthening/EnchantChooseLayer.h"
#include "screens/treasure_strengthening/EnchantChooseTicketLayer.h"
#include "screens/treasure_strengthening/EnchantParts.h"

void EnchantingPane::openTicketPicker(int slot) {
    const HistoryGoods* treasure = chosenTreasure();
    // Stands before the treasure is dereferenced, so it must answer false when there is none.
    if (!isEnchantSlotOpen(treasure, slot)) return;
    enchanted = {treasure->netId, slot};
    // Slots count from 0 here and from 1 in the picker.
    openScreen(EnchantChooseTicketLayer::create(this, slot + 1));
}

NetForm EnchantingPane::formOf(const Target& target) const {
    // pos is the strengthen level of the slot, not its index.
    return NetForm::ofPlayer().add("id", target.netId).add("pos", enchantSlotLevels[target.slot]);
}

// --- rolling --------------------------------------------------------------------

void EnchantingPane::updateRTDate(int seid, int kind, int ticketId) {
    if (kind == EnchantChooseTicketLayer::kRolled) requestRoll(ticketId, 0);
    // A named roll without an effect sends nothing.
    if (kind == EnchantChooseTicketLayer::kNamed && seid > 0) requestRoll(ticketId, seid);
}

void EnchantingPane::requestRoll(int ticketId, int wantedSeid) {
    NetForm form = formOf(enchanted).add("goodID", ticketId);
    if (wantedSeid > 0) form.add("seid", wantedSeid);
    // The older page's request has no such field, but the picker promises the lower price there too.
    const int silverTicket = usedTicket(DataSetType::TREASURE_ENCHANT);
    // The transform page sends the field even when no ticket is used.
    if (isOnTransformPage() || silverTicket > 0) form.add("ticketID", silverTicket);
    ITools::getInstance()->call("openGoodsAttachSeid", form, this,
                                [this](const Json::Value& result) { takeRoll(result); },
                                {.tag = wantedSeid > 0 ? "Treasure_OtherEnchanting" : "Treasure_Enchanting"});
}

void EnchantingPane::takeRoll(const Json::Value& result) {
    history->onHttpGoodsAdd(result, true, false, false);
    const Json::Value& ticketsLeft = jsonMember(result, "specialGoods");
    const int ticketId = jsonInt(ticketsLeft, "goodID");
    if (ticketId > 0 && isKeptGoods(ticketId)) history->consumableCounts[ticketId] = jsonCount(ticketsLeft, "count");
    // Must be stored before requestAttach below, which sends it.
    enchantEncrypted = jsonText(result, "encrypted");

    // Found by the noted id, as another treasure may have been chosen since.
    HistoryGoods* treasure = findOwnedTreasure(enchanted.netId).goods;
    const int held = enchantmentIn(treasure, enchanted.slot), rolled = jsonInt(result, "seid");
    if (held == 0) return requestAttach(rolled);
    openScreen(EnchantChooseLayer::create(
        this, treasure, {{EnchantChooseLayer::kOld, held}, {EnchantChooseLayer::kNew, rolled}}, enchanted.slot));
}

// --- attaching ------------------------------------------------------------------

void EnchantingPane::updateShow(int seid) {
    if (seid > 0) return requestAttach(seid);
    // With no effect to attach, the roll is dropped without a request.
    enchantEncrypted.clear();
    refreshShow();
}

void EnchantingPane::requestAttach(int seid) {
    // The id is copied, so that a later change of enchanted does not redirect the reply.
    const auto onReply = [this, netId = enchanted.netId](const Json::Value& result) { takeAttached(netId, result); };
    ITools::getInstance()->call("addGoodsAttachSeid",
                                formOf(enchanted).add("seid", seid).add("encrypted", enchantEncrypted), this, onReply,
                                {.tag = "Treasure_EnchantingOpenSeid"});
}

void EnchantingPane::takeAttached(const std::string& netId, const Json::Value& result) {
    enchantEncrypted.clear();
    if (HistoryGoods* treasure = findOwnedTreasure(netId).goods) {
        treasure->setEnchantSeidArr(enchantmentsOf(jsonMember(result, "attach")));
        // A reply without a whole number here leaves the old value.
        if (jsonMember(result, "CE").isInt()) treasure->setGoodCE(jsonInt(result, "CE"));
        refreshWearer(netId);
    }
    openScreen(EnchantAnimature::create());
    refreshShow();
}
