// The requests that raise a general's level and his gear. The others are their pages'.
#include "model/GeneralLimits.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_growth/ActorStrengGoodsOrLvLayer.h"
#include "screens/general_growth/GrowthPrices.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kAdvanceSound = 143;

bool isGearSlot(int slot) { return slot >= kWeaponSlot && slot <= kAccessorySlot; }

NetForm gearForm(const ShownGeneral& who, int slot) {
    constexpr const char* kNames[] = {"one", "two", "three"};
    return who.form().add("type", isGearSlot(slot) ? kNames[slot - kWeaponSlot] : "");
}

void raiseGear(const ShownGeneral& who, int slot, const Json::Value& result) {
    for (HistoryActor* general : who.withSource()) {
        HistoryGoods* item = general->equipSlots.at(slot);
        item->setLevel(item->getLevel() + 1);
        item->setGoodsExp(0);
        general->UpdataGoodEffect(1);
    }
    history->setJadeSeal(jsonInt(result, "jadeSeal", history->getJadeSeal()));
}

void advanceGear(const ShownGeneral& who, int slot, const Json::Value& result) {
    history->setMoney(jsonInt(result, "silver", history->getMoney()));
    for (const auto& [goodsId, count] : gearAdvancePrice(who.actorId, *who.general().equipSlots.at(slot)))
        if (goodsId != kSilver) history->consumableCounts[goodsId] -= count;
    for (HistoryActor* general : who.withSource()) {
        general->setActorStrengLv(jsonInt(result, "STlv", general->getActorStrengLv()));
        HistoryGoods* item = general->equipSlots.at(slot);
        item->setGoods(advancedGear(general->actorId + 1, *item));
        general->UpdataGoodEffect(1);
    }
}

void raiseLevel(const ShownGeneral& who, int levels, const Json::Value& result) {
    history->setJadeSeal(jsonInt(result, "jadeSeal", history->getJadeSeal()));
    for (HistoryActor* general : who.withSource()) {
        general->SetActorLv(general->GetActorLv() + levels, 0);
        general->exp = 0;
        general->InitFiveAllAbility();
        general->UpdataGoodEffect(1); // some grow with the level
        general->InitHPAndMPAbility();
        general->UpdateSkills(0);
    }
}

} // namespace

void ActorDetailsLayer::sendGoodUp() {
    const auto onReply = [this, who = shown, slot = selectedEquipSlot](const Json::Value& result) {
        if (!isGearSlot(slot)) return;
        raiseGear(who, slot, result);
        showSuccess();
    };
    ITools::getInstance()->call("goodUp", gearForm(shown, selectedEquipSlot), this, onReply,
                                {.tag = "EQUIPMENT_GOODS_UP"});
}

void ActorDetailsLayer::sendGoodQualityUp() {
    const auto onReply = [this, who = shown, slot = selectedEquipSlot](const Json::Value& result) {
        if (!isGearSlot(slot)) return;
        PlayEffect(kAdvanceSound);
        advanceGear(who, slot, result);
        showSuccess();
    };
    ITools::getInstance()->call("goodQualityUp", gearForm(shown, selectedEquipSlot), this, onReply,
                                {.tag = "EQUIPMENT_STRENGTHEN_UP"});
}

void ActorDetailsLayer::sendHeroUp(int levels, Node* levelUpLayer) {
    if (levels <= 0) return toast("Level Max!!!");
    const Weak<ActorStrengGoodsOrLvLayer> popUp = dynamic_cast<ActorStrengGoodsOrLvLayer*>(levelUpLayer);
    const auto onReply = [this, who = shown, levels, popUp](const Json::Value& result) {
        raiseLevel(who, levels, result);
        showSuccess();
        if (ActorStrengGoodsOrLvLayer* open = popUp.get()) open->updateShow();
        NotificationCenter::getInstance()->postNotification("COLLECTION_REFRESH_EVENT", this);
    };
    ITools::getInstance()->call("heroUp", shown.form().add("toLV", shown.general().GetActorLv() + levels), this,
                                onReply, {.tag = "REQUEST_HERO_UP"});
}
