/*
 * Asks the server to equip, take off or level up an item, and changes the local data once the
 * answer is there. A request first stores item, node and source general in the icon, then
 * SendNetRequest() picks the form, and the tag sent with it leads the answer to its handler. For
 * equipping and taking off, actorEquipment() finds the stored item again and moves it with putOn()
 * or takeOff(). Quick plans differ: they replace the stored plans and move no item.
 */
#include "ui/goods/GoodsElemSprite.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/AthleticsDataManager.h"
#include "model/Equipment.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/QuickPlans.h"
#include "net/ITools.h"
#include "net/NetData.h"
#include "screens/items/ChangeEquipmentTableView.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "ui/dialogs/DJPopLayer.h"

namespace {

// One handler receives the answers to these requests and tells them apart by these tags.
constexpr const char* kLevelUpTag = "EQUIPMENT_GOODS_UP";
constexpr const char* kLoadTag = "EQUIPMENT_GOODS_LOAD";
constexpr const char* kUnloadTag = "EQUIPMENT_GOODS_UNLOAD";
constexpr const char* kGauntletLoadTag = "EQUIPGAUNT_GOODS_LOAD";
constexpr const char* kGauntletUnloadTag = "EQUIPGAUNT_GOODS_UNLOAD";

// The screens that the icon's rosterMode names.
enum Mode { ARENA = 4, BLOOD = 6, GARRISON = 8, GLORIOUS = 13, HIGH = 20, GAUNTLET = 24 };

const char* functionOf(int mode) {
    switch (mode) {
    case ARENA: return "deployArenaGoods";
    case BLOOD: return "deployBloodGoods";
    case GLORIOUS: return "deployGloriousGoods";
    case HIGH: return "deployHighGoods";
    // Also covers GARRISON. GAUNTLET has a function of its own, which sendChange() sets.
    default: return "equipment";
    }
}

// Ids count from 1 and the map from 0, so id 1 is looked up as 0.
bool isGeneral(int heroId) { return vxData->m_mDicHero.count(heroId - 1) != 0; }

// The server knows a copy by the general for whom he stands.
int serverHeroId(int heroId) {
    const HistoryActor* general = actorOfHero(heroId);
    // A source id that is not in the map, or a general who is not found, leaves the id as it was
    // given.
    return general && isGeneral(general->sourceHeroId) ? general->sourceHeroId : heroId;
}

int slotOf(const HistoryGoods& item) {
    const int kind = item.GetGoodsType();
    // Weapons and other kinds that are not named here fall into slot 0.
    return kind == GoodsItem::armour ? 1 : kind == GoodsItem::accessory ? 2 : 0;
}

void prompt(const std::string& text, bool style) { ITools::getInstance()->createGlobalPrompt(text, style); }

} // namespace

// --- asking ---------------------------------------------------------------

void GoodsElemSprite::remember(HistoryGoods* item, Node* node, int source) {
    pendingGoods = item;
    // Stored beside the pointer, because findPending() later has to recognise the item even if its
    // object was replaced.
    pendingNetId = item ? item->getNetIdS() : "";
    requestNode = node;
    sourceHeroId = source;
}

// Sends nothing; it prepares the item for a later SendNetRequest().
void GoodsElemSprite::addActorGoods(HistoryGoods* item, Node* node, int source) { remember(item, node, source); }

void GoodsElemSprite::equipActorGoods(HistoryGoods* item, Node* node, int source) {
    remember(item, node, source);
    const bool isLineUp =
        rosterMode == GAUNTLET || rosterMode == GLORIOUS || rosterMode == ARENA || rosterMode == BLOOD;
    // A source above 0 is a general who has the item now, so the player is asked before it leaves
    // him: in mode 13, source 7 opens the dialog and source 0 sends at once.
    if (isLineUp && source > 0) return askBeforeEquipping("gaizhuangbeiyijingpeizhi", nullptr);
    // The garrison map holds the general's id as its value, so the search goes by value and not by
    // key.
    const auto isSource = [source](const auto& entry) { return entry.second == source; };
    const History::Ids& garrison = history->usedHero;
    if (rosterMode == GARRISON && std::any_of(garrison.begin(), garrison.end(), isSource))
        return askBeforeEquipping("shouchengwujiangzhuangbeixiexia", "shouchengwujiangzhuangbeixiexia2");
    SendNetRequest(EQUIP);
}

void GoodsElemSprite::askBeforeEquipping(const char* text, const char* note) {
    DJPopLayer* dialog = DJPopLayer::create();
    if (!dialog) return;
    if (note)
        dialog->setTitle(LL(text), LL(note));
    else
        dialog->setTitle(LL(text));
    dialog->setCancelCallBack([dialog](Ref*) { dialog->removeFromParent(); });
    // The dialog may outlive the icon, so the icon is held weakly and the request is dropped if it
    // is gone.
    dialog->setConfirmCallBack([dialog, icon = Weak<GoodsElemSprite>(this)](Ref*) {
        dialog->removeFromParent();
        if (GoodsElemSprite* alive = icon) alive->SendNetRequest(EQUIP);
    });
    ChessApplication::getInstance()->AddFunctionLayer(dialog);
}

// Source 0 means the item comes off the icon's own general.
void GoodsElemSprite::unloadActorGoods(HistoryGoods* item) { unloadActorGoods(item, nullptr, 0); }

void GoodsElemSprite::unloadActorGoods(HistoryGoods* item, Node* node, int source) {
    remember(item, node, source);
    SendNetRequest(UNLOAD);
}

void GoodsElemSprite::SendNetRequest(int kind) {
    // Levelling up goes by general and slot, so unlike the other kinds it needs no pending item.
    if (kind == LEVEL_UP)
        sendLevelUp();
    else if (pendingGoods)
        sendChange(kind == EQUIP);
}

void GoodsElemSprite::sendLevelUp() {
    constexpr const char* kPlaces[] = {"", "", "", "one", "two", "three"};
    // Slots 3, 4 and 5 are sent as "one", "two" and "three"; any other position sends an empty
    // type.
    const char* place = slotPosition >= 0 && slotPosition < 6 ? kPlaces[slotPosition] : "";
    const NetForm form = NetForm::ofPlayer().add("heroID", serverHeroId(heroId)).add("type", place);
    ITools::getInstance()->call("goodUp", form, this, &GoodsElemSprite::onHttpRequestCompleted, {.tag = kLevelUpTag});
}

void GoodsElemSprite::sendChange(bool equips) {
    const int own = serverHeroId(heroId);
    // Equipping names the general who receives the item, taking off the one who wears it: with own
    // id 5 and source 9, equipping sends 5 and taking off sends 9.
    const int wearer = !equips && sourceHeroId > 0 ? sourceHeroId : own;
    if (!isGeneral(wearer)) return prompt(LL("wjbcz"), false);
    if (rosterMode == kQuickPlanMode) return sendQuickChange(own, equips);

    NetForm form = NetForm::ofPlayer();
    const char* function = functionOf(rosterMode);
    const char* tag = equips ? kLoadTag : kUnloadTag;
    if (rosterMode == GAUNTLET) {
        function = "equipGauntletGoods";
        tag = equips ? kGauntletLoadTag : kGauntletUnloadTag;
        // This function counts differently: "type" is 0 for on and 1 for off, where the others
        // take "s" as 1 and 2. It also gets the own general in both cases.
        form.add("type", equips ? 0 : 1).add("heroID", own).add("id", pendingNetId);
    } else {
        form.add("heroID", wearer).add("id", pendingNetId).add("s", equips ? 1 : 2);
    }
    ITools::getInstance()->call(function, form, this, &GoodsElemSprite::onHttpRequestCompleted, {.tag = tag});
}

void GoodsElemSprite::sendQuickChange(int hero, bool equips) {
    // Equipping fills the place that the icon shows; taking off first looks up where the item is.
    if (!equips) findQuickPlace(hero);
    const NetForm form = NetForm::ofPlayer()
                             .add("pos", quickPlanIndex)
                             .add("s", equips ? 1 : 2)
                             .add("heroID", jobClassOfHero(hero))
                             .add("goodPos", quickSlotIndex)
                             .add("id", pendingNetId);
    ITools::getInstance()->call("replaceHeroQuickGoods", form, this, &GoodsElemSprite::onHttpRequestCompleted,
                                {.tag = equips ? kLoadTag : kUnloadTag});
}

// Where the item really stands; the icon may show another place.
void GoodsElemSprite::findQuickPlace(int hero) {
    for (const auto& [plan, slots] : quickPlansOf(hero))
        for (const auto& [slot, netId] : slots) {
            // Without the test for empty, an item without a net id would match the first empty
            // slot. If nothing matches, both indices keep their values.
            if (netId.empty() || netId != pendingNetId) continue;
            quickPlanIndex = plan;
            quickSlotIndex = slot;
            return;
        }
}

// --- the answer -----------------------------------------------------------

void GoodsElemSprite::onHttpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    // A failed answer, or one that is no object, changes nothing here.
    if (!reply || !reply.result.isObject()) return;
    if (reply.tag == kLevelUpTag) showLevelUp(reply.result);
    if (reply.tag == kLoadTag || reply.tag == kUnloadTag) showChange(reply.result, reply.tag);
    if (reply.tag == kGauntletLoadTag || reply.tag == kGauntletUnloadTag) showGauntletChange(reply.result, reply.tag);
}

void GoodsElemSprite::showLevelUp(const Json::Value& result) {
    // An answer without the field keeps the present amount.
    history->setJadeSeal(jsonInt(result, "jadeSeal", history->getJadeSeal()));
    HistoryActor* general = actorOfHero(heroId);
    const auto slot = general ? general->equipSlots.find(slotPosition) : std::map<int, HistoryGoods*>::iterator();
    // general is tested first because without one the iterator belongs to no map and must not be
    // compared.
    if (general && slot != general->equipSlots.end() && slot->second->isGoods()) {
        // The new level is counted here and not read from the answer; experience starts again at
        // 0.
        slot->second->setLevel(slot->second->getLevel() + 1);
        slot->second->setGoodsExp(0);
        general->UpdataGoodEffect(1);
    }
    if (!jsonMember(result, "adminInfo").isNull()) history->setGeneralSeid(result);
    if (auto* dialog = dynamic_cast<GoodsInfoDialogLayer*>(requestNode.get())) dialog->updateShow();
    if (EventDelegate* listener = delegate) listener->updateShow(0);
    prompt(LL("chenggong"), true);
}

void GoodsElemSprite::showChange(const Json::Value& result, const std::string& tag) {
    if (jsonText(result, "isTrue") != "ok") return;
    if (!jsonMember(result, "adminInfo").isNull()) history->setGeneralSeid(result);
    // A quick plan just lists items, so nothing moves between bag and general.
    if (rosterMode != kQuickPlanMode) actorEquipment(tag);
    PlayEffect(kChangeSound);

    EventDispatcher* events = Director::getInstance()->getEventDispatcher();
    if (rosterMode >= GARRISON && rosterMode <= 10) events->dispatchCustomEvent("ActorListLayer_updateOwnActorCE");
    if (rosterMode == ARENA || rosterMode == BLOOD || rosterMode == GLORIOUS) {
        // Loaded before the event goes out, so that its listeners find the new equipment.
        AthleticsDataManager::getInstance()->loadNetActorEquip(jsonMember(result, "goodObj"));
        NetData data;
        data.payload = result;
        // The event is dispatched synchronously, so listeners may use this local data during the
        // call but must not keep its address.
        events->dispatchCustomEvent("AthleticsMainLayer_freshBattleNumber", &data);
    }
    if (rosterMode == kQuickPlanMode) takeQuickPlans(jsonMember(result, "quickGoods"));
}

void GoodsElemSprite::takeQuickPlans(const Json::Value& plans) {
    // Replaces the plans of the class as a whole, under the same key that sendQuickChange() sent.
    history->quickEquipPlans[jobClassOfHero(serverHeroId(heroId))] = readQuickPlans(plans);
    if (EventDelegate* listener = delegate) listener->updateParentShow();
    if (Node* list = requestNode) list->removeFromParent();
}

void GoodsElemSprite::showGauntletChange(const Json::Value& result, const std::string& tag) {
    if (!jsonMember(result, "adminInfo").isNull()) history->setGeneralSeid(result);
    // The tag tells actorEquipment() whether to put on or take off.
    actorEquipment(tag);
    PlayEffect(kChangeSound);
    AthleticsDataManager::getInstance()->loadNetActorEquipArrey(jsonMember(result, "goods"));
}

// --- what changes here ----------------------------------------------------

// The bag may have been read anew since the request: only an item that is still there
// under the same name counts.
HistoryGoods* GoodsElemSprite::findPending() const {
    // Used if the stored object itself is not found: another object with the same net id then
    // stands for the item.
    HistoryGoods* namesake = nullptr;
    const auto isIt = [&](HistoryGoods* item) {
        // The net id is tested before the address, since a different item may lie at the old
        // address by now. pendingGoods itself is compared but not read.
        if (item->getNetIdS() != pendingNetId) return false;
        if (!pendingNetId.empty() && item->isGoods()) namesake = item;
        return item == pendingGoods;
    };
    for (DList<HistoryGoods>* list : {&history->bagGoods, &history->eventGoods})
        for (int i = 0; i < list->size(); ++i)
            if (isIt(list->elementAt(i))) return pendingGoods;
    // An item to be taken off is worn, so the generals' slots are searched as well as the bags.
    for (const auto& [id, general] : history->actorMap)
        for (const auto& [slot, item] : general->equipSlots)
            if (isIt(item)) return pendingGoods;
    return namesake;
}

void GoodsElemSprite::actorEquipment(std::string eventName) {
    // putOn() clears pendingGoods, so a further answer finds nothing to move until the next
    // request is remembered.
    HistoryGoods* item = pendingGoods ? findPending() : nullptr;
    if (!item) return;
    if (eventName == kLoadTag || eventName == kGauntletLoadTag) putOn(item);
    if (eventName == kUnloadTag || eventName == kGauntletUnloadTag) takeOff(item);
}

void GoodsElemSprite::putOn(HistoryGoods* item) {
    HistoryActor* general = actorOfHero(heroId);
    const std::string name = item->GetGoodsName(0);
    // If equip() refuses, the item stays pending and neither prompt nor refresh follows.
    if (!general || !equip(*general, item)) return;
    pendingGoods = nullptr; // it went out of the bag
    prompt(LF("zbzb", name), true);
    if (auto* list = dynamic_cast<ChangeEquipmentTableView*>(requestNode.get())) list->resetTableview();
    if (EventDelegate* listener = delegate) listener->updateShow(0);
}

void GoodsElemSprite::takeOff(HistoryGoods* item) {
    // The item comes off the source general if there is one, else off the icon's own.
    HistoryActor* general = actorOfHero(sourceHeroId > 0 ? sourceHeroId : heroId);
    if (!general) return;
    const int slot = slotOf(*item);
    const std::string name = general->equipSlots[slot]->GetGoodsName(0);
    if (unequip(*general, slot)) prompt(LF("xxzb", name), true);
    if (auto* list = dynamic_cast<ChangeEquipmentTableView*>(requestNode.get())) list->resetTableview();
    EventDelegate* listener = delegate;
    // Told only when the own general lost the item; with a source, another general's slot was
    // emptied.
    if (listener && sourceHeroId < 1) listener->updateShow(0);
}
