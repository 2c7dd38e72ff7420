/*
 * Runs the new player's event of quests grouped in tabs by level, with a reward for each tab and
 * hidden treasures tied to a purchase. The tables say what there is, and the server's replies say
 * how far the player has come. init builds the tabs and treasures once; after that each reply
 * passes through showProgress, which replaces the stored state, updates the marks and redraws the
 * chosen tab. A claim's reply carries the new progress itself, while a successful payment posts
 * kComeBack, on which the layer asks for its data again.
 */
#include "screens/paid_events/NewPlayerSevenDayLayer.h"

#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "platform/PaymentTool.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/main_page/ScreenLinks.h"
#include "screens/posts/GameInteriorLayer.h"
#include "screens/shops/MallOffers.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/goods/AnimationGoodElemSprite.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr const char* kComeBack = "UI_NEWPLAYER_SEVENDAY_EVENT";
// Compared directly with the status numbers in the server's reply, so the order matters: 0, 1, 2.
enum Status { kUnfinished, kClaimable, kClaimed };
// Sent to the server as mtype: 1 for the reward of a quest or a tab, 2 for a treasure.
enum ClaimType { kReward = 1, kHiddenTreasure };

constexpr const char *kPlainTab = "img_ui/sevenday/3.png", *kChosenTab = "img_ui/sevenday/13.png",
                     *kLockedTab = "img_ui/sevenday/4.png";
constexpr Color3B kPlainText{193, 193, 193}, kLockedText{97, 97, 97};
constexpr float kGoalIconScale = 0.8f;

// For these kinds addQuest shows the progress out of 1, whatever the quest's Need says.
const std::set<int> kKindsDoneOnce = {3, 17, 26, 27};

// The first row's product stands for the whole event, so one purchase unlocks the treasures of all
// tabs. Empty when the table has no rows.
std::string productId() {
    const auto& rows = vxData->m_mNoviceSevenDayMain;
    return rows.empty() ? "" : rows.begin()->second->Vxid;
}

// A tab's key is also the level it needs: tab 10 opens at level 10.
bool isReached(int tabKey) { return history->getMasterLv() >= tabKey; }

void showPicture(ImageView* view, const char* path) { view->loadTexture(getRespath(path, 0, 1)); }

// goods holds the item's number at 0 and its count at 1. The glow starts hidden, and whoever shows
// the status turns it on when there is something to claim.
AnimationGoodElemSprite* addIcon(Node* place, const IntMap& goods, std::function<void()> onTap) {
    auto* icon = uiAdd(place, AnimationGoodElemSprite::create(0, 1, kGoalIconScale, false), {10, 10});
    icon->updateSprite(goods[0], goods[1], 0);
    icon->addAnimation("yellow");
    icon->setArmVisible(false);
    icon->setCallback([onTap = std::move(onTap)](Ref*) { onTap(); });
    return icon;
}

} // namespace

// --- building ---------------------------------------------------------------

bool NewPlayerSevenDayLayer::init(Json::Value result) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("NewPlayerSevenDayNode.csb");
    // Must come before showProgress, which writes to the tabs, treasures and countdown made here.
    if (!initElemShow()) return false;
    NotificationCenter::getInstance()->addObserver(
        this,
        [this](Ref*) {
            // A layer that is not on the stage at the moment sends nothing.
            if (isRunning()) sendSevenDaysRequest();
        },
        kComeBack);
    showProgress(result);
    return true;
}

NewPlayerSevenDayLayer::~NewPlayerSevenDayLayer() {
    NotificationCenter::getInstance()->removeObserver(this, kComeBack);
}

// Fails if one of the listed nodes is missing from the layout, or if no tab could be made, so the
// later methods need not check these pointers.
bool NewPlayerSevenDayLayer::initElemShow() {
    Node *schedule = nullptr, *iconNode = nullptr;
    Text* timeText = nullptr;
    Widget *closeButton = nullptr, *infoButton = nullptr, *tabCell = nullptr, *treasureCell = nullptr;
    ListView* treasureList = nullptr;
    if (!assignUINode(iconNode, "iconNode") || !assignUINode(rewardMask, "img_mask") ||
        !assignUINode(schedule, "mainQuestSchedule") || !assignUINode(timeText, "text_time") ||
        !assignUINode(titleText, "text_title") || !assignUINode(rewardText, "text_mibao") ||
        !assignUINode(closeButton, "btn_close") || !assignUINode(infoButton, "btn_info") ||
        !assignUINode(buyButton, "btn_buy") || !assignUINode(tabCell, "mainQuestCell") ||
        !assignUINode(childQuestList, "childQuestList") || !assignUINode(childQuestCell, "childQuestCell") ||
        !assignUINode(treasureList, "mizangList") || !assignUINode(treasureCell, "mizangCell"))
        return false;
    scheduleText = cellPart<Text>(schedule, "text_schedule");
    countdown = Countdown::on(timeText, [](int seconds) { return titledDaysText("shengyushijian1", seconds); });
    closeButton->addClickEventListener([this](Ref*) { removeFromParent(); });
    listenSilently(infoButton, [] { openScreen(HelpLayer::createImg("novice_seven_help", "")); });
    listenSilently(buyButton, [this] { buyClickCallback(); });
    // One icon serves all tabs. It starts without goods, which refreshQuestShow fills in, and its
    // callback reads selectedTab at the moment of the tap.
    rewardIcon = addIcon(iconNode, {}, [this] {
        const NoviceSevenDayMainData* tab = vxData->m_mNoviceSevenDayMain[selectedTab];
        claimOrTell(tabStatus(selectedTab), tab->reward[0], selectedTab, kReward);
    });
    rewardMask->setLocalZOrder(100);
    addTabs(tabCell);
    addTreasures(treasureList, treasureCell);
    return !tabs.empty();
}

void NewPlayerSevenDayLayer::addTabs(const Widget* model) {
    ListView* list = nullptr;
    // Leaves tabs empty, which makes initElemShow fail and with it init.
    if (!assignUINode(list, "mainQuestList")) return;
    for (const auto& [level, row] : vxData->m_mNoviceSevenDayMain) {
        // The model has to be an ImageView, because showTab swaps its picture.
        auto* tab = static_cast<ImageView*>(appendCopy(list, model));
        tab->setName(Fmt("tab%d", level));
        cellPart<Text>(tab, "text_cell")->setString(LF("tzrw", level));
        const bool isOpen = isReached(level);
        cellPart(tab, "img_lock")->setVisible(!isOpen);
        tab->setTouchEnabled(isOpen);
        tab->addClickEventListener([this, key = level](Ref*) { switchMainQuest(key); });
        const Size size = tab->getContentSize();
        // loadDataToShow finds the point again by this name.
        uiAdd(tab, redPoints.play(), {size.width - 5, size.height - 5})->setName("red_point");
        tabs[level] = tab;
    }
}

void NewPlayerSevenDayLayer::addTreasures(ListView* list, const Widget* model) {
    for (const auto& [level, row] : vxData->m_mNoviceSevenDayMain) {
        Widget* cell = appendCopy(list, model);
        cell->setName(Fmt("treasure%d", level));
        // The goods are fixed when the cell is made, but the status is read at the tap, so that
        // the latest reply counts.
        const auto tap = [this, key = level, goodsId = row->spreward[0]] {
            claimOrTell(mainStatus[key].statusTrid, goodsId, key, kHiddenTreasure);
        };
        treasures[level] = {cell, addIcon(cellPart(cell, "iconNode"), row->spreward, tap)};
        cellPart<Text>(cellPart(cell, "img_condition"), "text_condition")->setString(LF("tzkl", level));
    }
}

// --- the player's progress ----------------------------------------------------

void NewPlayerSevenDayLayer::initElemData(const Json::Value& result) {
    // Cleared first, so that an entry the new reply leaves out does not keep its old status.
    mainStatus.clear();
    questStatuses.clear();
    const Json::Value& week = jsonMember(result, "weekLimitActivity");
    for (const Json::Value& tab : jsonMember(week, "dataMain"))
        mainStatus[jsonInt(tab, "Lv")] = {jsonInt(tab, "Lv"), jsonInt(tab, "status"), jsonInt(tab, "statusTrid")};
    for (const Json::Value& quest : jsonMember(week, "data"))
        questStatuses[jsonInt(quest, "id")] = {jsonInt(quest, "id"), jsonCount(quest, "curNum"),
                                               jsonInt(quest, "status")};
    const auto& purchases = history->playerInfo->purchaseRecord;
    const auto bought = purchases.find(productId());
    // Counts as bought when the record holds exactly 1 for the product.
    isBought = bought != purchases.end() && bought->second == 1;
}

void NewPlayerSevenDayLayer::showProgress(const Json::Value& result) {
    initElemData(result);
    // A reply without a time leaves the countdown running as it was.
    if (!jsonMember(result, "time").isNull()) countdown->runFor(jsonInt(result, "time"));
    loadDataToShow();
    // Chooses the same tab again, which redraws it with the new state without jumping to the top
    // of the list.
    switchMainQuest(selectedTab);
}

// A quest the server has not mentioned counts as unfinished; tabStatus does the same for tabs.
int NewPlayerSevenDayLayer::questStatus(int id) const {
    const auto quest = questStatuses.find(id);
    return quest == questStatuses.end() ? kUnfinished : quest->second.status;
}

int NewPlayerSevenDayLayer::tabStatus(int tabKey) const {
    const auto tab = mainStatus.find(tabKey);
    return tab == mainStatus.end() ? kUnfinished : tab->second.status;
}

// A tab gets its red point if its level is reached and its own reward or at least one of its
// quests can be claimed. At level 8, a claimable quest in tab 10 shows nothing yet. Treasures do
// not count here.
bool NewPlayerSevenDayLayer::hasNews(const NoviceSevenDayMainData& tab) const {
    return isReached(tab.Lv) &&
           (tabStatus(tab.Lv) == kClaimable || std::any_of(tab.id.begin(), tab.id.end(), [this](const auto& quest) {
                return questStatus(quest.second) == kClaimable;
            }));
}

void NewPlayerSevenDayLayer::loadDataToShow() {
    for (const auto& [level, row] : vxData->m_mNoviceSevenDayMain) {
        cellPart(tabs[level], "red_point")->setVisible(hasNews(*row));
        showTreasure(level);
    }
    if (isBought) cellPart<Text>(buyButton, "text")->setString(LL("rmbgiftfinish"));
}

// The lock depends on the purchase alone, the other marks on the server's status, so a cell can be
// locked whatever its status is.
void NewPlayerSevenDayLayer::showTreasure(int tabKey) {
    const auto& [cell, icon] = treasures[tabKey];
    const int status = mainStatus[tabKey].statusTrid;
    cellPart(cell, "text_receive")->setVisible(status == kClaimable);
    cellPart(cell, "img_mask")->setVisible(status == kClaimed);
    cellPart(cell, "lock")->setVisible(!isBought);
    icon->setArmVisible(status == kClaimable);
}

// --- the selected tab -----------------------------------------------------------

void NewPlayerSevenDayLayer::switchMainQuest(int tabKey) {
    // exchange stores the new key and returns the old one. Going from tab 5 to 10 gives true and
    // sends the list to its top; 5 to 5, as after a reply, gives false.
    const bool isOther = tabKey != std::exchange(selectedTab, tabKey);
    // All tabs are repainted, since the one chosen before must lose its highlight too.
    for (const auto& [level, tab] : tabs) showTab(level);
    refreshQuestShow();
    if (isOther) childQuestList->jumpToItem(0);
}

void NewPlayerSevenDayLayer::showTab(int tabKey) {
    ImageView* tab = tabs[tabKey];
    auto* text = cellPart<Text>(tab, "text_cell");
    if (tabKey == selectedTab) {
        showPicture(tab, kChosenTab);
        text->setTextColor(Color4B::WHITE);
    } else {
        showPicture(tab, isReached(tabKey) ? kPlainTab : kLockedTab);
        text->setTextColor(Color4B(isReached(tabKey) ? kPlainText : kLockedText));
    }
}

void NewPlayerSevenDayLayer::refreshQuestShow() {
    const NoviceSevenDayMainData* tab = vxData->m_mNoviceSevenDayMain[selectedTab];
    if (!tab) return;
    childQuestList->removeAllItems();
    int done = 0;
    // Three passes over the tab's quests sort them by status, and within a status they keep the
    // table's order. Quests A claimed, B unfinished and C claimable are listed as C, B, A, and
    // done becomes 2, as claimable and claimed ones are both complete.
    for (const int shown : {kClaimable, kUnfinished, kClaimed})
        for (const auto& [place, id] : tab->id) {
            const NoviceSevenDayData* quest = vxData->m_mNoviceSevenDay[id];
            // A quest without a row in the table is neither shown nor counted.
            if (!quest || questStatus(id) != shown) continue;
            addQuest(*quest);
            if (shown != kUnfinished) ++done;
        }
    titleText->setString(LF("tzwcjd", tab->Lv));
    rewardText->setString(LF("tzmb", tab->Lv));
    // Capped at what the tab asks for: 6 done where 5 are needed shows 5/5.
    scheduleText->setString(Fmt("%d/%d", std::min(tab->num, done), tab->num));
    rewardIcon->updateSprite(tab->reward[0], tab->reward[1], 0);
    rewardIcon->setArmVisible(tabStatus(tab->Lv) == kClaimable);
    rewardMask->setVisible(tabStatus(tab->Lv) == kClaimed);
}

void NewPlayerSevenDayLayer::addQuest(const NoviceSevenDayData& quest) {
    Widget* row = appendCopy(childQuestList, childQuestCell);
    row->setName(Fmt("quest%d", quest.id));
    uiAdd(cellPart(row, "iconNode"), HumbleGoodsSprite::create(quest.Goods[0], quest.Goods[1], 0.7f, false, false),
          {10, 10});
    cellPart<Text>(row, "text_des")->setString(quest.Info);
    // Progress is capped as well: 12 of 10 reads 10/10, while a kind done once reads 0/1 or 1/1.
    const int status = questStatus(quest.id), wanted = kKindsDoneOnce.contains(quest.Type) ? 1 : quest.Need[0];
    auto* progress = cellPart<Text>(row, "schedule");
    progress->setString(Fmt("%d/%d", std::min(questStatuses[quest.id].curNum, wanted), wanted));
    auto* button = cellPart<ImageView>(row, "btn");
    // A claimed quest gets a sign in the button's place, and the early return leaves the hidden
    // button without a listener.
    if (status == kClaimed) {
        button->setVisible(false);
        progress->setVisible(false);
        addPicture(row, "img_ui/sevenday/sign_1.png", {button->getPositionX(), row->getContentSize().height / 2});
        return;
    }
    showPicture(button, status == kClaimable ? "img_ui/button/button10.png" : "img_ui/button/button11.png");
    cellPart<Text>(button, "text")->setString(LL(status == kClaimable ? "lingqu" : "weidacheng"));
    // Unfinished quests get the listener too, as their button leads to where the goal can be met.
    listenSilently(button, [this, id = quest.id] { childCellClickCallback(id); });
}

// --- what the player taps -------------------------------------------------------

void NewPlayerSevenDayLayer::childCellClickCallback(int questId) {
    // The status is looked up at the tap rather than taken from when the row was drawn. If there
    // is nothing to claim, the quest's kind decides which screen opens.
    if (questStatus(questId) == kClaimable) return sendRequest(questId, -1, kReward);
    goToGoal(vxData->m_mNoviceSevenDay[questId]->Type);
}

// Shared by the tab rewards and the treasures: a claimable one is requested, any other just shows
// what the item is. mtype tells the server which of the two is meant.
void NewPlayerSevenDayLayer::claimOrTell(int status, int goodsId, int tabKey, int mtype) {
    if (status == kClaimable) return sendRequest(-1, tabKey, mtype);
    openGoodsInfo(goodsId);
}

void NewPlayerSevenDayLayer::buyClickCallback() {
    // Checked first, so that a pack already owned does not start another payment.
    if (isBought) return toast(LL("rmbgiftfinish"), News::good);
    const PurchaseData* product = vxData->m_mVxPayData[productId()];
    if (!product) return toast(LL("jfxxyw"));
    PaymentTool::getInstance()->startPay(productId(), product->subject, this, 0);
}

void NewPlayerSevenDayLayer::RunFunction(int outcome) {
    // Goes through the notification instead of a direct request, and so obeys the same isRunning
    // check in the observer.
    if (announcePayment(outcome)) NotificationCenter::getInstance()->postNotification(kComeBack);
}

// One of id and mid is set and the other is -1: quest 12 goes out as id 12, mid -1, mtype 1, and
// the treasure of tab 5 as id -1, mid 5, mtype 2.
void NewPlayerSevenDayLayer::sendRequest(int id, int mid, int mtype) {
    ITools::getInstance()->call("newPlayerWeekActivityGet",
                                NetForm::ofPlayer().add("id", id).add("mid", mid).add("mtype", mtype), this,
                                [this](const Json::Value& result) {
                                    showRewards(result);
                                    showProgress(result);
                                });
}

void NewPlayerSevenDayLayer::sendSevenDaysRequest() {
    ITools::getInstance()->call("newPlayerWeekActivityData", NetForm::ofPlayer(), this,
                                [this](const Json::Value& result) { showProgress(result); });
}

// Opens the screen where a quest of this kind is done, provided the player's level allows it. The
// table pairs each kind with the function that must be open, the message shown while it is locked,
// and the way in. A kind that is not listed does nothing.
void goToGoal(int kind) {
    struct Place {
        int function; // whose level opens it
        const char* lockedKey;
        std::function<void()> open;
    };
    GetNetDateTool* net = GetNetDateTool::getInstance();
    const auto stages = [] { openScreen(WarSelectLayer::create(-1)); };
    const auto roster = [] { openRoster(); };
    // Passed to openWorkshop as its function, so the values 0 and 1 matter.
    enum WorkshopFunction { kLevelling, kStrengthening };
    constexpr int kNoFunction = -1;
    const std::map<int, Place> places{
        {2, {kNoFunction, "", stages}},
        {3, {kNoFunction, "", stages}},
        {7, {kNoFunction, "", roster}},
        {8, {kNoFunction, "", roster}},
        {9, {CityFunction::guild, "jtwkq", [net] { net->sendUnionRequest(false, false); }}},
        {17, {CityFunction::journey, "yzwkq", [net] { net->sendExpeditionRequestByTag(1); }}},
        {23, {CityFunction::interior, "nzwkq", [] { openScreen(createRef<GameInteriorLayer>()); }}},
        {25, {CityFunction::arena, "jjcwkq", askForArena}},
        {26, {CityFunction::workshop, "gfwkq", [] { openWorkshop({.function = kLevelling}); }}},
        {27, {CityFunction::workshop, "gfwkq", [] { openWorkshop({.function = kStrengthening}); }}},
    };
    const auto place = places.find(kind);
    if (place == places.end()) return;
    const auto& [function, lockedKey, open] = place->second;
    // The index turns the function into the key of its row in the level list. Places with
    // kNoFunction skip the lookup, and without a row there is no level to check.
    const OpenLevelListData* level =
        function == kNoFunction ? nullptr : vxData->m_mOpenLevelList[vxData->m_mOpenLevelIndex[function]];
    // With an openlevel of 20, level 19 gets the message and level 20 goes in.
    if (level && history->getMasterLv() < level->openlevel) return toast(LL(lockedKey));
    open();
}
