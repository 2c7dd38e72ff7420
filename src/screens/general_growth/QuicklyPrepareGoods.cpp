/*
 * Shows a general's gear presets, one row each, and lets the player open a closed preset or put on
 * an open one. initBaseShow() builds the rows once; updateShow() fills them from the player's data
 * and runs again after each change. Presets hold the net ids of items, which are matched with the
 * items in the bag and on the generals. Both actions ask first where something is at stake, then
 * call the server, and local data changes only with the reply. Wearing takes one of two paths:
 * real gear is moved item by item, while a defence line-up is loaded anew from the reply.
 */
#include "screens/general_growth/QuicklyPrepareGoods.h"

#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/AthleticsDataManager.h"
#include "model/Equipment.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "net/NetData.h"
#include "screens/roster/RosterMode.h"
#include "ui/dialogs/Question.h"
#include "ui/generals/GearRequests.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr TextLook kJobName{
    .size = 20, .color = {227, 213, 165}, .outline = Color4B(26, 19, 5, 255), .anchor = kAtTopLeft};
constexpr Color3B kButtonText{255, 254, 254};
constexpr float kFirstRowDrop = 50, kRowStep = 72;
constexpr float kFirstIconX = 158, kIconStep = 58;
constexpr int kSlotsInName = 6; // the icons' names leave room for so many a row
// Handed to each gear icon as its battle state.
constexpr int kOutsideBattle = 2;
// Sent as "s" when the general's real gear is changed; a line-up sends its roster mode instead.
constexpr int kWearWholePlan = 3;

// Looked up anew for every use: putting something on moves items and frees them.
std::map<std::string, HistoryGoods*> goodsByNetId() {
    std::map<std::string, HistoryGoods*> owned;
    for (int index = 0; index < history->bagGoods.size(); ++index) {
        HistoryGoods* item = history->bagGoods.elementAt(index);
        owned[item->getNetIdS()] = item;
    }
    // Goes through the gear of every general the player owns, so a preset also finds items that
    // another general wears.
    for (const auto& [position, actorId] : history->ownHeroIndexList)
        for (const auto& [slot, item] : history->actorMap.at(actorId)->equipSlots)
            if (item->isGoods()) owned[item->getNetIdS()] = item;
    // An empty slot of a preset has the id "", and must find no item even if some item has no id.
    owned.erase("");
    return owned;
}

// Compares pointers, so it is true only for this very item and not for another of the same kind.
bool wears(const HistoryActor& general, const HistoryGoods* item) {
    return std::any_of(general.equipSlots.begin(), general.equipSlots.end(),
                       [item](const auto& slot) { return slot.second == item; });
}

// In these modes the gear belongs to a stored defence line-up, and wearPlan() takes the other
// server call.
bool editsLineUp(int mode) {
    return mode == kArenaDefenceRoster || mode == kAthleticsDefenceRoster || mode == kGloriousDefenceRoster ||
           mode == kCrossServerDefenceRoster;
}

} // namespace

QuicklyPrepareGoods* QuicklyPrepareGoods::create(HistoryActor* actor, EventDelegate* opener, int rosterMode) {
    return createRef<QuicklyPrepareGoods>(actor, opener, rosterMode);
}

bool QuicklyPrepareGoods::init(HistoryActor* general, EventDelegate* roster, int mode) {
    if (!general || !YxLayer::init()) return false;
    // The fields are set before anything is built, since the rows and icons read the general
    // through them.
    rosterMode = mode;
    actor = general;
    opener = roster;
    initBaseShow();
    updateShow();
    return true;
}

// Hero ids start at 1 and actorId at 0: actorId 17 is hero 18.
int QuicklyPrepareGoods::generalId() const { return actor->actorId + 1; }

// --- showing --------------------------------------------------------------

void QuicklyPrepareGoods::initBaseShow() {
    addChild(LayerColor::create(kVeil));
    Sprite* bg = addPicture(this, "img_ui/city_battle/quickBG.png", uiScreenCentre());
    const Size size = bg->getContentSize();
    if (const OccupationAttr* job = vxData->m_mOccupationAttr[actor->getJobId()])
        addLabel(bg, job->name, kJobName, {12, size.height - 16});
    addPicture(bg, "img_ui/city_battle/quickTitle.png", {size.width / 2, size.height - 14}, kAtTop)->setName("TitleSp");
    addButton(bg, "close", {.picture = "img_ui/sign/btn1.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 5, size.height - 5}, [this] { removeFromParent(); });
    for (int plan = 0; plan < kQuickPlanCount; ++plan) {
        // Each row hangs 72 lower than the one before: plan 0 lies 50 below the top edge, plan 1
        // lies 122 below it.
        const Vec2 place(size.width / 2, size.height - kFirstRowDrop - kRowStep * plan);
        addRow(addPicture(bg, "img_ui/city_battle/quickPanelBG.png", place, kAtTop), plan);
    }
}

void QuicklyPrepareGoods::addRow(Node* panel, int plan) {
    const float y = middleOf(panel).y;
    addPicture(panel, Fmt("img_ui/city_battle/quickText%d.png", plan + 1), {8, y}, kAtLeft);
    Node* sign = uiAdd(panel, Node::create(), {}, kAtBottomLeft);
    sign->setName(Fmt("oneSign%d", plan));
    Row& row = rows[plan];
    // Icons stand 58 apart from 158 on, so slot 3 is at 332.
    for (int slot = 0; slot < kQuickPlanSlots; ++slot)
        row.slots[slot] = addSlot(sign, plan, slot, {kFirstIconX + kIconStep * slot, y});

    const Vec2 place(panel->getContentSize().width - 20, y);
    const ButtonLook wear{.picture = "img_ui/city_battle/btn_4_1.png",
                          .caption = LL("zhuangbei"),
                          .text = {.size = 16, .color = kButtonText},
                          .anchor = kAtRight};
    // Both buttons share one place; updateShow() shows exactly one of them, depending on whether
    // the plan is open.
    row.wearButton = addButton(sign, Fmt("buttonBlue%d", plan), wear, place, [this, plan] { askToWear(plan); });
    row.openButton =
        addButton(sign, Fmt("buttonYellow%d", plan), {.picture = "img_ui/city_battle/btn_4_2.png", .anchor = kAtRight},
                  place, [this, plan] { askToOpen(plan); });
    const Vec2 middle = middleOf(row.openButton);
    addPicture(row.openButton, "img_ui/city_battle/icon_gold.png", middle - Vec2(13, 0), kAtRight);
    addLabel(row.openButton, std::to_string(kQuickPlanPrices[plan]),
             {.size = 16, .color = kButtonText, .anchor = kAtLeft}, middle - Vec2(10, 0));
}

QuicklyPrepareGoods::Slot QuicklyPrepareGoods::addSlot(Node* sign, int plan, int slot, const Vec2& place) {
    GearSlotSprite* icon = uiAdd(sign, GearSlotSprite::create(nullptr, 0.8f), place);
    // The number is unique across rows as long as a row has no more than kSlotsInName slots: plan
    // 1, slot 2 gives 8.
    icon->setName(Fmt("GoodsElem%d", plan * kSlotsInName + slot));
    icon->rosterMode = kQuickPlanMode;
    icon->setDelegate(this);
    icon->setIsBattle(kOutsideBattle);
    icon->setAttribute(generalId(), slot);
    // A child of the icon that marks what this general wears at present; updateShow() switches it.
    Sprite* mark = addPicture(icon, "img_ui/actor_info/icon13.png", {25, 30});
    mark->setName(Fmt("equipStateSp%d", plan * kSlotsInName + slot));
    mark->setScale(0.7f);
    return {icon, mark};
}

void QuicklyPrepareGoods::updateShow() {
    auto owned = goodsByNetId();
    // A working copy: reading a closed plan with [] below adds an empty one to it, which must not
    // reach the stored plans.
    QuickPlans plans = quickPlansOf(generalId());
    for (int plan = 0; plan < kQuickPlanCount; ++plan) {
        // Has to be read before plans[plan] is used in the inner loop, as that would create the
        // entry and make the plan look open.
        const bool isOpen = plans.count(plan) != 0;
        rows[plan].wearButton->setVisible(isOpen);
        rows[plan].openButton->setVisible(!isOpen);
        for (int slot = 0; slot < kQuickPlanSlots; ++slot) {
            const Slot& shown = rows[plan].slots[slot];
            // An id that no owned item has, such as that of an item since used up, gives null.
            HistoryGoods* item = owned[plans[plan][slot]];
            shown.icon->updateSprite(item, false);
            shown.icon->quickPlanIndex = plan;
            shown.icon->quickSlotIndex = slot;
            // Stays hidden for an item that some other general wears.
            shown.wornMark->setVisible(wears(*actor, item));
        }
    }
}

// --- opening a preset -----------------------------------------------------

void QuicklyPrepareGoods::askToOpen(int plan) {
    const int price = kQuickPlanPrices[plan];
    // A free plan opens without a question. The code below reads the price of plan - 1, so plan 0
    // has to be free and leave here.
    if (price == 0) return openPlan(plan);
    // They open in their order; what costs nothing opens along.
    if (kQuickPlanPrices[plan - 1] > 0 && !quickPlansOf(generalId()).contains(plan - 1)) return toast(LL("qxkqqmdfa"));
    // Checked before the question is asked, so the player is not asked to pay what he lacks.
    if (history->getGold() < price) return toast(Fmt("%s%s", LL("jinbi"), LL("buzu")));
    askQuestion(this, LF("kaiqikuaisuzhuengbei", price), [this, plan] { openPlan(plan); });
}

void QuicklyPrepareGoods::openPlan(int plan) {
    // Plans are kept by job class and not by general, so opening one here opens it for the others
    // of his class. The field "actorID" carries that class.
    const int jobClass = jobClassOfHero(generalId());
    const NetForm form = NetForm::ofPlayer().add("actorID", jobClass).add("pos", plan);
    const auto opened = [this, jobClass](const Json::Value& result) {
        // If the reply has no list, the stored plans stay as they are.
        if (const Json::Value& plans = jsonMember(result, "quickGoods"); plans.isArray())
            history->quickEquipPlans[jobClass] = readQuickPlans(plans);
        updateShow();
        // The new gold comes from the reply; without it the present amount is kept.
        history->setGold(jsonCount(result, "gold", history->getGold()));
    };
    ITools::getInstance()->call("openHeroQuickGoodsPos", form, this, opened);
}

// --- putting one on -------------------------------------------------------

void QuicklyPrepareGoods::askToWear(int plan) {
    const auto slots = quickPlansOf(generalId())[plan];
    // A plan with no items in it is passed over silently. This also covers a plan with no slots at
    // all, for which all_of is true.
    if (std::all_of(slots.begin(), slots.end(), [](const auto& slot) { return slot.second.empty(); })) return;
    askQuestion(this, LL("niquedingyaoqiehuanzhuangbei"), [this, plan] { wearPlan(plan); });
}

void QuicklyPrepareGoods::wearPlan(int plan) {
    // Decides three things together: the value of "s", the server call and the way its reply is
    // taken in.
    const bool inLineUp = editsLineUp(rosterMode);
    const NetForm form = NetForm::ofPlayer()
                             .add("pos", plan)
                             .add("s", inLineUp ? rosterMode : kWearWholePlan)
                             .add("heroID", generalId());
    if (inLineUp)
        ITools::getInstance()->call("replacePvpHeroQuickGoods", form, this,
                                    [this](const Json::Value& result) { takeLineUp(result); });
    else
        ITools::getInstance()->call("replaceHeroQuickGoods", form, this,
                                    [this](const Json::Value& result) { takeWorn(result); },
                                    {.tag = "REPLACEHEROQUICKGOODS"});
}

// Each item comes from wherever it is here, which need not be where the server had it.
void QuicklyPrepareGoods::takeWorn(const Json::Value& result) {
    // Any other answer leaves gear and display unchanged.
    if (jsonText(result, "isTrue") != "ok") return;
    // The items are looked up again for each move, since equip() may free the ones found before.
    // An id that is not found is skipped.
    for (const Json::Value& moved : jsonMember(result, "replaceGoods"))
        if (HistoryGoods* item = goodsByNetId()[jsonText(moved, "id")]) equip(*actor, item);
    // After the last move, so that what is reported is the finished set.
    tellOfOwnGear(rosterMode);
    showChange();
}

void QuicklyPrepareGoods::takeLineUp(const Json::Value& result) {
    AthleticsDataManager* lineUps = AthleticsDataManager::getInstance();
    // The gear in the reply is loaded first; the event and the two loads below build on it.
    lineUps->loadNetActorEquip(jsonMember(result, "goodObj"));
    NetData data;
    data.payload = result;
    // The dispatcher calls its listeners before it returns, so the address of a local is valid for
    // them. They must not keep it.
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("AthleticsMainLayer_freshBattleNumber", &data);
    lineUps->loadMirrorGoods();
    // Loads the gear for the line-up of this roster mode, before showChange() draws it.
    lineUps->loadActorEquips(rosterMode);
    showChange();
}

// Common end of both ways of wearing: the rows are redrawn first, then the roster behind, if there
// is one.
void QuicklyPrepareGoods::showChange() {
    updateShow();
    if (EventDelegate* roster = opener) roster->updateShow(0);
}
