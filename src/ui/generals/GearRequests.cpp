#include "ui/generals/GearRequests.h"

#include "core/ChessSound.h"
#include "data/GameIds.h"
#include "model/AthleticsDataManager.h"
#include "model/Equipment.h"
#include "model/Loans.h"
#include "model/QuickPlans.h"
#include "net/NetData.h"
#include "screens/roster/RosterMode.h"
#include "ui/kit/Prompts.h"

namespace {

// What the reply tells besides the change itself.
enum class Tells { nothing, lineUps, towerGear };

struct GearFunction {
    int mode;
    const char* name;
    Tells tells = Tells::nothing;
};

constexpr GearFunction kUsual{0, "equipment"};
constexpr GearFunction kFunctions[] = {
    {kArenaDefenceRoster, "deployArenaGoods", Tells::lineUps},
    {kAthleticsDefenceRoster, "deployBloodGoods", Tells::lineUps},
    {kGloriousDefenceRoster, "deployGloriousGoods", Tells::lineUps},
    {kCrossServerDefenceRoster, "deployHighGoods"},
    {kTrialTowerRoster, "equipGauntletGoods", Tells::towerGear},
};

const GearFunction& functionOf(int mode) {
    const auto* found = std::ranges::find(kFunctions, mode, &GearFunction::mode);
    return found == std::end(kFunctions) ? kUsual : *found;
}

int slotOf(const HistoryGoods& item) {
    const int kind = item.GetGoodsType();
    return kind == GoodsItem::armour ? 1 : kind == GoodsItem::accessory ? 2 : 0;
}

void post(const char* event, void* data = nullptr) {
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event, data);
}

// --- what changes here ----------------------------------------------------

void raiseGear(int heroId, int position) {
    HistoryActor* general = actorOfHero(heroId);
    if (!general || !general->equipSlots.count(position) || !general->equipSlots.at(position)->isGoods()) return;
    HistoryGoods* gear = general->equipSlots.at(position);
    gear->setLevel(gear->getLevel() + 1);
    gear->setGoodsExp(0);
    general->UpdataGoodEffect(1);
}

// The bag may have been read anew since the request: only an item that is still there
// under the same name counts. Copies of a general wear items of the same names.
HistoryGoods* findItem(const HistoryGoods* asked, const std::string& netId) {
    HistoryGoods* namesake = nullptr;
    const auto isIt = [&](HistoryGoods* item) {
        if (!item->isGoods() || item->getNetIdS() != netId) return false;
        namesake = item;
        return item == asked;
    };
    for (int i = 0; i < history->bagGoods.size(); ++i)
        if (isIt(history->bagGoods.elementAt(i))) return namesake;
    for (const auto& [id, general] : history->actorMap)
        for (const auto& [slot, item] : general->equipSlots)
            if (isIt(item)) return item;
    return namesake;
}

void apply(const GearChange& change) {
    const int wearer = !change.equips && change.holderId > 0 ? change.holderId : change.slot.heroId;
    HistoryActor* general = actorOfHero(wearer);
    if (!general || !change.item) return;
    const std::string name = change.item->GetGoodsName(0); // the item itself may go
    const bool isDone = change.equips ? equip(*general, change.item) : unequip(*general, slotOf(*change.item));
    if (isDone) toast(LF(change.equips ? "zbzb" : "xxzb", name), News::good);
}

void book(GearChange change, const Json::Value& result) {
    change.item = findItem(change.item, change.netId);
    apply(change);
    const int mode = change.slot.mode;
    tellOfOwnGear(mode);
    const Tells tells = functionOf(mode).tells;
    if (tells == Tells::towerGear)
        AthleticsDataManager::getInstance()->loadNetActorEquipArrey(jsonMember(result, "goods"));
    if (tells != Tells::lineUps) return;
    AthleticsDataManager::getInstance()->loadNetActorEquip(jsonMember(result, "goodObj"));
    NetData data;
    data.payload = result;
    post("AthleticsMainLayer_freshBattleNumber", &data);
}

// --- requests -------------------------------------------------------------

// The handler belongs to no screen.
void call(const char* function, const NetForm& form, std::function<void(const Json::Value& result)> granted) {
    const auto onReply = [granted = std::move(granted)](Node*, void* response) {
        const NetReply reply(response);
        if (!reply || !reply.result.isObject()) return;
        if (!jsonMember(reply.result, "adminInfo").isNull()) history->setGeneralSeid(reply.result);
        granted(reply.result);
    };
    ITools::getInstance()->connectingNetwork(function, HttpRequest::Type::POST, onReply, form.body(), {});
}

// Where the item really stands; its icon may show another place.
void findInPlans(GearSlot& place, const std::string& netId) {
    for (const auto& [plan, slots] : quickPlansOf(serverHeroId(place.heroId)))
        for (const auto& [slot, planned] : slots) {
            if (planned.empty() || planned != netId) continue;
            place.plan = plan;
            place.planSlot = slot;
            return;
        }
}

void sendPlanChange(const GearChange& change, Done done) {
    GearSlot place = change.slot;
    if (!change.equips) findInPlans(place, change.netId);
    const int jobClass = jobClassOfHero(serverHeroId(place.heroId));
    const NetForm form = NetForm::ofPlayer()
                             .add("pos", place.plan)
                             .add("s", change.equips ? 1 : 2)
                             .add("heroID", jobClass)
                             .add("goodPos", place.planSlot)
                             .add("id", change.netId);
    call("replaceHeroQuickGoods", form, [jobClass, done = std::move(done)](const Json::Value& result) {
        if (jsonText(result, "isTrue") != "ok") return;
        PlayEffect(kChangeSound);
        history->quickEquipPlans[jobClass] = readQuickPlans(jsonMember(result, "quickGoods"));
        done();
    });
}

} // namespace

GearChange::GearChange(const GearSlot& place, HistoryGoods* moved, int wearer, bool putsOn)
    : slot(place), item(moved), netId(moved ? moved->getNetIdS() : ""), holderId(wearer), equips(putsOn) {}

void tellOfOwnGear(int mode) {
    if (mode == kCityAttackRoster || mode == kBattleTowerRoster || mode == kCityTeamRoster)
        post("ActorListLayer_updateOwnActorCE");
    if (mode == kAthleticsAttackRoster) // the defences wear it, too
        AthleticsDataManager::getInstance()->onHttpRequest(AthleticsDataManager::kUpdateGear, nullptr);
}

bool isLineUpGear(int mode) { return functionOf(mode).tells != Tells::nothing; }

GearQuestion questionBefore(const GearChange& change) {
    if (!change.equips || change.holderId < 1) return {};
    if (isLineUpGear(change.slot.mode)) return {LL("gaizhuangbeiyijingpeizhi"), ""};
    const auto isHolder = [&](const auto& entry) { return entry.second == change.holderId; };
    const bool isStationed = std::any_of(history->usedHero.begin(), history->usedHero.end(), isHolder);
    if (change.slot.mode != kCityAttackRoster || !isStationed) return {};
    return {LL("shouchengwujiangzhuangbeixiexia"), LL("shouchengwujiangzhuangbeixiexia2")};
}

void sendGearChange(const GearChange& change, Done done) {
    if (!change.item) return;
    // Lent items are the client's own business.
    if (history->battleType == kEventBattle) {
        apply(change);
        return done();
    }
    const GearSlot& slot = change.slot;
    const int own = serverHeroId(slot.heroId);
    const int wearer = !change.equips && change.holderId > 0 ? change.holderId : own;
    if (!vxData->m_mDicHero.count(wearer - 1)) return toast(LL("wjbcz"));
    if (slot.mode == kQuickPlanMode) return sendPlanChange(change, std::move(done));

    const bool isTower = slot.mode == kTrialTowerRoster;
    NetForm form = NetForm::ofPlayer();
    if (isTower)
        form.add("type", change.equips ? 0 : 1).add("heroID", own).add("id", change.netId);
    else
        form.add("heroID", wearer).add("id", change.netId).add("s", change.equips ? 1 : 2);
    call(functionOf(slot.mode).name, form, [=, done = std::move(done)](const Json::Value& result) {
        if (!isTower && jsonText(result, "isTrue") != "ok") return;
        PlayEffect(kChangeSound);
        book(change, result);
        done();
    });
}

void sendGearLevelUp(const GearSlot& slot, Done done) {
    constexpr const char* kPlaces[] = {"", "", "", "one", "two", "three"};
    const char* place = slot.position >= 0 && slot.position < 6 ? kPlaces[slot.position] : "";
    const int own = serverHeroId(slot.heroId);
    const NetForm form = NetForm::ofPlayer().add("heroID", own).add("type", place);
    call("goodUp", form, [slot, own, done = std::move(done)](const Json::Value& result) {
        history->setJadeSeal(jsonInt(result, "jadeSeal", history->getJadeSeal()));
        // The server has raised that of the player's own general, whose copy may be lent to him.
        for (const int heroId : std::set{slot.heroId, own}) raiseGear(heroId, slot.position);
        toast(LL("chenggong"), News::good);
        done();
    });
}
