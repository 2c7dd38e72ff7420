/*
 * Runs a hub: a list of entries, one visible panel, and the requests between them and the server.
 * A tap asks for the entry's state if it has a request, and show() then selects the entry and
 * refreshes its panel; without a request this happens at once. Panels call back through PanelHost,
 * and their claims pass from claim() through an optional choice of chests to sendClaim() and
 * book(), which records the result before the panel learns of it. Payments and mall purchases ask
 * the shown entry's state anew. Entries are addressed by index throughout, so the list has to stay
 * unchanged after init().
 */
#include "screens/activity_hub/HubLayer.h"

#include "model/IdLists.h"
#include "net/GetNetDateTool.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "platform/PaymentTool.h"
#include "screens/items/SelectAllTreasureLayer.h"
#include "screens/shops/MallOffers.h"
#include "screens/shops/ShoppingMallData.h"
#include "ui/kit/EntryList.h"
#include "ui/kit/NewDay.h"
#include "ui/kit/TouchVeil.h"

namespace {

// Null when the player has no such red point; reading adds none.
int* redPointOf(const ActiveElemData& entry) {
    const auto kind = history->redPointMap.find(entry.redPointKind);
    if (kind == history->redPointMap.end()) return nullptr;
    const auto flag = kind->second.find(entry.redPointId);
    return flag == kind->second.end() ? nullptr : &flag->second;
}

// The discount shop has a name of its own for what it has taken.
void takePriceOfShop(const Json::Value& result) {
    // Puts the shop's price under "consume", so that the usual booking call can take it off as
    // well.
    Json::Value price;
    price["consume"] = jsonMember(result, "consumeGoodsArr");
    history->onHttpConsumeReduce(price);
}

class HubCell : public EntryCell {
public:
    using EntryCell::init;
    bool init(const HubLayer* owner) {
        hub = owner;
        return EntryCell::init();
    }
    void show(int index) override {
        const ActiveElemData& entry = hub->getEntry(index);
        setName(Fmt("entry%d", entry.type));
        setCaption(entry.titleStr);
        const int* flag = redPointOf(entry);
        setRedPoint(flag && *flag > 0);
    }

private:
    const HubLayer* hub = nullptr;
};

} // namespace

bool HubLayer::init(const HubLook& wanted, std::vector<ActiveElemData> listed) {
    if (!ListLayer::init()) return false;
    // Set before the filter below, which looks up panels by look.kind.
    look = wanted;
    entries = std::move(listed);
    // Done before any panel or observer exists: later both hold pointers or indexes into entries,
    // which removing one would shift.
    std::erase_if(entries, [this](const auto& entry) { return !panelOfType(look.kind, entry.type).panel; });

    addChild(LayerColor::create(kDialogVeil));
    frame = addPicture(this, look.frame, uiScreenCentre());
    addList(frame, kEntryList, look.listPlace);
    const Size size = frame->getContentSize();
    addButton(frame, "close", {.picture = "img_ui/shop/new/btn_close.png", .sound = kSilent},
              Vec2(size.width, size.height) - look.closePlace, [this] { clickClose(); });
    addLanterns(frame);
    for (int index = 0; index < itemCount(); ++index) showWhenLoaded(index);
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { askAnew(); }, kPaymentBooked);
    return true;
}

// The observers capture this, so they must not outlast the hub.
HubLayer::~HubLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

// For requests made through GetNetDateTool, whose answer arrives as a notice and not in a
// callback. The panel gets an empty HubState and has to find its data elsewhere.
void HubLayer::showWhenLoaded(int index) {
    const StateRequest request = panelOfType(look.kind, entries[index].type).request;
    if (!request.load) return;
    NotificationCenter::getInstance()->addObserver(
        this, [this, index](Ref*) { show(index, {}); }, request.loadedNotice);
}

// Not before: a panel may open a dialog at once, which has to lie above the hub.
void HubLayer::onEnter() {
    ListLayer::onEnter();
    // onEnter() can run again when the hub returns to the stage; an entry already selected then
    // stays as it is.
    if (selectedIndex() != kNoItem) return;
    askRedPoints();
    setClickElemByIndex(0, false);
}

// Of what he has earned since the last poll. It goes before the entry's request: one that he has seen loses its red
// point.
void HubLayer::askRedPoints() {
    NetPromptTool::getInstance()->pollNow(this, [this] {
        for (int index = 0; index < itemCount(); ++index) refreshItem(index);
    });
}

ListCell* HubLayer::makeCell() { return createRef<HubCell>(this); }

// --- the selected entry ---------------------------------------------------------

ActiveElemData* HubLayer::shownEntry() {
    const int index = selectedIndex();
    return index == kNoItem ? nullptr : &entries[index];
}

void HubLayer::itemTapped(int index) {
    PlayEffect(kClickSound);
    setClickElemByIndex(index, false);
}

// The list and the panel change when the reply has come, so what a panel asks for is always
// about the selected entry.
void HubLayer::setClickElemByIndex(int index, bool keepsPlace) {
    if (index < 0 || index >= itemCount()) return;
    const ActiveElemData& entry = entries[index];
    const StateRequest request = panelOfType(look.kind, entry.type).request;
    // Nothing to ask for, so the entry is shown at once with an empty state.
    if (!request.function && !request.load) return show(index, {.keepsPlace = keepsPlace});
    // Only the state of an activity is asked again while its panel is open.
    if (index == selectedIndex() && !request.namesActivity) return;
    // The answer comes through the observer that showWhenLoaded() has set up, so keepsPlace is not
    // carried along.
    if (request.load) return (GetNetDateTool::getInstance()->*request.load)();
    NetForm form = NetForm::ofPlayer();
    if (request.namesActivity) form.add("aid", entry.activeId);
    // bringsGoods is copied because request is gone when the reply comes.
    const auto answered = [this, index, keepsPlace, bringsGoods = request.bringsGoods](const Json::Value& result) {
        if (bringsGoods) showRewards(result);
        show(index, {result, readActiveProgress(entries[index].type, result, isWelfareHub()), keepsPlace});
    };
    ITools::getInstance()->call(request.function, form, this, answered);
}

// Makes a panel at its first use and keeps it for the life of the hub. The key is the address of
// the PanelClass, so entries of the same class share one panel, and refresh() has to replace all
// that the previous entry left. The host is set here, before the first refresh can call it.
const PanelClass::Made& HubLayer::panelOf(const PanelClass& wanted) {
    PanelClass::Made& made = panels[&wanted];
    if (!made.node) {
        made = wanted.make();
        made.node->setName(wanted.name);
        made.node->setPosition(look.panelPlace);
        made.panel->setHost(this);
        frame->addChild(made.node);
    }
    return made;
}

// The order matters: shownPanel and the selection are in place before beforeShow() and refresh(),
// because a panel may call its host at once, and setClaimable() or claim() then work on the
// selected entry.
void HubLayer::show(int index, const HubState& state) {
    ActiveElemData& entry = entries[index];
    const PanelPlan plan = panelOfType(look.kind, entry.type);
    const PanelClass::Made& shown = panelOf(*plan.panel);
    // Hides the other panels instead of removing them, so they can be shown again without being
    // rebuilt.
    for (const auto& [panel, made] : panels) made.node->setVisible(made.node == shown.node);
    shownPanel = shown.panel;
    select(index);
    beforeShow(entry, plan.request);
    shownPanel->refresh(entry, state);
}

void HubLayer::askState() { setClickElemByIndex(selectedIndex(), true); }

void HubLayer::askAnew() {
    askRedPoints();
    askState();
}

bool HubLayer::showEntry(int type) {
    // Takes the first entry of this type if there are several.
    const auto entry = std::ranges::find(entries, type, &ActiveElemData::type);
    if (entry == entries.end()) return false;
    showEntryAt(static_cast<int>(entry - entries.begin()));
    return true;
}

void HubLayer::showEntryAt(int index) {
    scrollToItem(index);
    setClickElemByIndex(index, false);
}

void HubLayer::reopenWith(void (GetNetDateTool::*request)()) {
    const auto follow = [this](Node* next) {
        const ActiveElemData* shown = shownEntry();
        if (!shown || panelOfType(look.kind, shown->type).request.bringsGoods) return; // he opens gifts himself
        // Unchecked, so the request given to reopenWith() has to lead to a HubLayer again.
        auto* hub = static_cast<HubLayer*>(next);
        // Type and title are compared together, since entries can share a type. Without a match
        // the new hub stays at its own choice.
        const auto same = std::ranges::find_if(hub->entries, [shown](const ActiveElemData& entry) {
            return entry.type == shown->type && entry.titleStr == shown->titleStr;
        });
        if (same != hub->entries.end()) hub->showEntryAt(static_cast<int>(same - hub->entries.begin()));
    };
    reopenOnNewDay(
        this, [request] { (GetNetDateTool::getInstance()->*request)(); }, follow);
}

void HubLayer::closeHub() { closeBehindNext(this); }

void HubLayer::setClaimable(bool claimable) {
    const ActiveElemData* entry = shownEntry();
    if (!entry) return;
    // Writes into the player's red points, from which HubCell::show() reads when the item is
    // refreshed. An entry without a red point gets none.
    if (int* flag = redPointOf(*entry)) *flag = claimable;
    refreshItem(selectedIndex());
}

// --- claims -----------------------------------------------------------------------

void HubLayer::claim(int row, const ClaimChoice& choice) {
    // A choice already made goes straight out. Otherwise askForChests() may open a dialog and
    // return true, and the claim waits for connectingCallBack().
    if (shownEntry() && (choice.isMade() || !askForChests(row))) sendClaim(row, choice);
}

bool HubLayer::askForChests(int row) {
    const ActiveElemGoodsData* claimed = shownEntry()->findRow(row);
    if (!claimed) return false;
    const std::map<int, int> chests = choiceChestsOf(*claimed);
    if (chests.empty()) return false;
    // Remembered because the answer brings the chosen goods but not the row they belong to.
    rowOfChests = row;
    openScreen(SelectAllTreasureLayer::create(chests, this));
    return true;
}

// The map is ordered by place, so {1: 305, 2: 118} is sent as 305, 118. An empty choice sends
// nothing. It goes to sendClaim() directly, as claim() is for the question before it.
void HubLayer::connectingCallBack(std::map<int, int> chosen) {
    std::vector<int> ids;
    for (const auto& [place, goodsId] : chosen) ids.push_back(goodsId);
    if (!ids.empty()) sendClaim(rowOfChests, {.idArr = std::move(ids)});
}

void HubLayer::sendClaim(int row, const ClaimChoice& choice) {
    // Fixed when the claim is sent, so that the reply is counted for the entry it was made for.
    const int index = selectedIndex();
    NetForm form = NetForm::ofPlayer().add("aid", entries[index].activeId).add("gid", row);
    // Each part of the choice is sent if it is set; the discount shop, for example, fills in time
    // alone.
    if (choice.idArr) form.add("idArr", idListText(*choice.idArr), kRawJson);
    if (choice.goodID) form.add("goodID", *choice.goodID);
    if (choice.time) form.add("time", *choice.time, kBodyOnly);
    ITools::getInstance()->call("activitiesItem", form, this,
                                [this, index, row](const Json::Value& result) { book(index, row, result); });
}

// Books the price and the goods, then the count, and tells the panel last, so that it finds the
// player's data up to date.
void HubLayer::book(int index, int row, const Json::Value& result) {
    // Such a panel presents what was won itself, so the goods are booked without the hub's own
    // display.
    const bool isDraw = shownPanel->showsOwnGoods();
    if (isDraw) {
        bookQuietly(result, true);
    } else {
        history->onHttpConsumeReduce(result);
        if (entries[index].type == ActivityType::discountShop) takePriceOfShop(result);
        history->onHttpGoodsAdd(result, true, false, true);
        showGoodsOf(result);
    }
    // A reply with a "time" of 5 adds 5; one where it reads as 0 still counts as one claim.
    history->playerInfo->activityCounters[entries[index].activeId][row] += std::max(jsonCount(result, "time"), 1);
    shownPanel->claimed(row, result);
}

// --- payments and other requests ----------------------------------------------------

void HubLayer::buy(int row) {
    ActiveElemData* entry = shownEntry();
    if (!entry || !mayOpenOffer(entry->isRmb, nullptr)) return;
    // An offer that is not paid with money leads to the top-up tab of the mall; when the mall
    // closes after a purchase, updateShow() asks anew.
    if (!entry->isRmb) return GetNetDateTool::getInstance()->sendShoppingMallRequest(kTopUpTab, this);
    // An endTime of 0 or less means no end. The server's clock decides, not the device's.
    if (entry->endTime > 0 && entry->endTime <= ServerTool::getInstance()->getServerTime()) return toast(LL("hdwkq"));
    const ActiveElemGoodsData* offer = entry->findRow(row);
    // Both the row and its payment data have to exist before a payment starts.
    if (!offer || !vxData->m_mVxPayData[offer->payName]) return toast(LL("jfxxyw"));
    PaymentTool::getInstance()->startPay(offer->payName, offer->title, this, 0);
}

// Announces the outcome and no more; the entries are asked anew when kPaymentBooked arrives.
void HubLayer::RunFunction(int payOutcome) { announcePayment(payOutcome); }

void HubLayer::redeem(const std::string& code) {
    const auto redeemed = [this](const Json::Value& result) {
        showRewards(result);
        shownPanel->redeemed();
    };
    ITools::getInstance()->call("duihuan", NetForm::ofPlayer().add("code", code), this, redeemed);
}

void HubLayer::ask(const char* function, const NetForm& form) {
    // The name is copied into a string, as the caller's pointer need not be valid by the time the
    // reply comes. The panel gets it back to tell its requests apart.
    ITools::getInstance()->call(function, form, this, [this, name = std::string(function)](const Json::Value& result) {
        showRewards(result, true);
        shownPanel->answered(name, result);
    });
}
