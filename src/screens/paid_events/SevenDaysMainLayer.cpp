/*
 * Builds the seven days' screen once from a reply and then redraws it from data, which holds the
 * state of all goals. selectDay and selectType decide what is shown. A new day redraws the day
 * buttons, the tabs and the right side through updateShow; a new tab redraws only the last two.
 * Claims, gold purchases and payments end in finish, which marks the goal as claimed in data and
 * redraws everything, so no new reply is needed.
 */
#include "screens/paid_events/SevenDaysMainLayer.h"

#include "core/SpriteGray.h"
#include "model/Balances.h"
#include "model/JsonFields.h"
#include "platform/PaymentTool.h"
#include "screens/paid_events/SevenDaysRuleLayer.h"
#include "screens/shops/MallOffers.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr int kPackTab = SevenDaysData::kPackTab;
constexpr int kSeenPacks = 4; // the kind of red points that remembers the days whose pack he has looked at

constexpr float kBelowCentre = 20;
constexpr const char *kRedPoint = "img_ui/sevenday/frame_1.png", *kPlainDay = "img_ui/sevenday/frame_3_2.png",
                     *kChosenDay = "img_ui/sevenday/frame_3_1.png", *kGoldIcon = "img_ui/city_battle/icon_gold.png";
constexpr Size kGoalView{562, 262};
constexpr float kGoalHeight = 74, kGoalIcon = 56, kPackIcon = 74;
constexpr Color3B kTextColor{240, 240, 240}, kProgressColor{112, 172, 25}, kNoProgressColor{200, 44, 31},
    kPriceColor{223, 210, 139};
constexpr Color4B kEdge{17, 17, 17, 255};

std::string timeText(int seconds) {
    // 93784 seconds give 1 day, 2 hours and 3 minutes; the 4 seconds left over are dropped.
    constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
    return LF("sevendayactivitytime", seconds / kDay, seconds % kDay / kHour, seconds % kHour / kMinute);
}

// From the left edge on, or around the middle.
void addGoods(Node* owner, const std::map<int, int>& goods, float scale, float step, const Vec2& middle,
              const Vec2& anchor) {
    // Three goods with a step of 56 around 302 take 3 * 56 - 2 = 166, so the icons start at 219,
    // 275 and 331. Each icon hangs by its left edge, which is why only the height of the anchor is
    // used.
    float x = middle.x - (step * static_cast<float>(goods.size()) - 2) / 2;
    for (const auto& [goodsId, count] : goods) {
        HumbleGoodsSprite* icon = HumbleGoodsSprite::create(goodsId, count, scale, false, true);
        icon->setNumIsFold();
        uiAdd(owner, icon, {x, middle.y}, {0, anchor.y});
        x += step;
    }
}

void takeReward(const Json::Value& result) {
    showRewards(result);
    // The reply tells the amount he has left, so the count is replaced and not added to.
    for (const auto& [goodsId, left] : jsonIds(jsonMember(result, "specialGoods")))
        if (goodsId != 0 && isKeptGoods(goodsId)) history->consumableCounts[goodsId] = left;
}

} // namespace

bool SevenDaysMainLayer::init(Json::Value reply) {
    if (!YxLayer::init()) return false;
    // Comes before the building, which reads the days and the time from it.
    data.emplace(reply);
    initBaseShow();
    initOtherShow();
    // Selecting redraws the day buttons, the tabs and the right side, so all their nodes have to
    // exist by now.
    tabBar->choose(0);
    // Day 1 is already the stored selection; the call is here for its first full redraw.
    selectDayTo(1);
    return true;
}

// --- building ---------------------------------------------------------------

void SevenDaysMainLayer::initBaseShow() {
    addChild(LayerColor::create({0, 0, 0, 200}));
    panel = addPicture(this, "img_ui/sevenday/pannel_1.png", uiScreenCentre() - Vec2(0, kBelowCentre));
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, "img_ui/sevenday/text_1.png", {-100, height + 59}, kAtTopLeft);
    addLabel(panel, timeText(data->lastTime), {.size = 16, .outline = kEdge, .anchor = kAtTopLeft}, {18, height - 128});
    for (const auto& [day, _] : data->dayMap) addDay(day);
    addButton(panel, "close", {.picture = "img_ui/button/button6.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {width + 88, height + 48}, [this] { removeFromParent(); });
    addButton(panel, "rules", {.picture = "img_ui/sevenday/icon_1.png", .anchor = kAtTopRight},
              {width - 18, height - 122}, [] { openScreen(SevenDaysRuleLayer::create()); });
}

void SevenDaysMainLayer::addDay(int day) {
    // The size is read before the next line adds this day to the map, so the first button stands
    // at 60 and the second at 164.
    const float x = 60 + 104 * static_cast<float>(dayNodes.size()), top = panel->getContentSize().height;
    Day& nodes = dayNodes[day];
    nodes.light = addPicture(panel, "img_ui/sevenday/frame_4.png", {x, top - 11}, kAtTop);
    const OneDayData& shown = data->dayMap[day];
    PictureButton* button = addButton(panel, Fmt("day%d", day), {.picture = Fmt("img/Items/%d.png", shown.imgId)},
                                      {x, top - 57}, [this, day] { selectDayTo(day); });
    // A closed day is only greyed. It can still be selected and looked at, while its claim and buy
    // buttons stay disabled through isOpenDay.
    if (!shown.isOpen) addSpriteGray(button->getFace());
    nodes.labelBg = addPicture(panel, kPlainDay, {x, top - 84}, kAtTop);
    addLabel(nodes.labelBg, LF("didtian", day), {.size = 14}, middleOf(nodes.labelBg));
    const Size light = nodes.light->getContentSize();
    nodes.redPoint = addPicture(panel, kRedPoint, {x + light.width / 2 - 10, top - 22});
    nodes.redNum = addLabel(nodes.redPoint, "", {.size = 14}, middleOf(nodes.redPoint));
}

void SevenDaysMainLayer::initOtherShow() {
    const float top = panel->getContentSize().height;
    const TabLook look{
        .picture = "img_ui/sevenday/tab1.png", .chosenPicture = "img_ui/sevenday/tab1_checkbox.png", .step = {0, -56}};
    // The bar counts from 0 and the tabs from 1, so the buttons match their tabs only while these
    // are numbered without a gap.
    tabBar = TabBar::create(look, [this](int index) { selectTypeTo(index + 1); });
    tabBar->setPosition(85, top - 193);
    panel->addChild(tabBar);
    // The tabs of the first selected day serve for all days; updateTabs later changes just their
    // captions and red points.
    for (const auto& [tab, _] : data->dayMap[selectDay].typeKinds) {
        Tab& nodes = typeNodes[tab];
        nodes.button = tabBar->addTab(Fmt("type%d", tab), "");
        // Follows the bar's step of 56: the point of tab 1 lies 174 below the top, that of tab 2
        // lies 230 below.
        nodes.redPoint = addPicture(panel, kRedPoint, {152, top - 174 - 56 * static_cast<float>(tab - 1)});
        nodes.redNum = addLabel(nodes.redPoint, "", {.size = 14}, middleOf(nodes.redPoint));
    }
    rightBg = addPicture(panel, "img_ui/sevenday/frame_5.png", {168, top - 164}, kAtTopLeft);
    goals = ScrollView::create(kGoalView);
    goals->setDirection(ScrollView::Direction::VERTICAL);
    uiAdd(rightBg, goals, middleOf(rightBg) - Vec2(kGoalView.width / 2, kGoalView.height / 2), kAtBottomLeft);
    // Lies in the same place as the ground of the goals; updateOtherShow makes one of the two
    // visible.
    payLayer = addPicture(panel, "img_ui/sevenday/frame_6.png", {168, top - 164}, kAtTopLeft);
}

// --- what is selected -----------------------------------------------------------

void SevenDaysMainLayer::selectDayTo(int day) {
    // exchange stores the new day and hands back the old one. The old label turns plain before the
    // new one is marked, so choosing the same day again leaves it marked.
    uiSetPicture(dayNodes[std::exchange(selectDay, day)].labelBg, kPlainDay);
    uiSetPicture(dayNodes[day].labelBg, kChosenDay);
    updateShow();
}

void SevenDaysMainLayer::selectTypeTo(int tab) {
    selectType = tab;
    // Noted before updateTabs runs, so that the pack's red point goes out with this very tap.
    if (tab == kPackTab) history->redPointMap[kSeenPacks][selectDay] = 1;
    updateTabs();
    updateOtherShow();
}

void SevenDaysMainLayer::updateShow() {
    for (const auto& [day, nodes] : dayNodes) {
        const OneDayData& shown = data->dayMap[day];
        nodes.light->setVisible(day == selectDay);
        nodes.redPoint->setVisible(shown.isOpen && shown.redNum() > 0);
        nodes.redNum->setString(std::to_string(shown.redNum()));
    }
    updateTabs();
    updateOtherShow();
}

void SevenDaysMainLayer::updateTabs() {
    const OneDayData& day = data->dayMap[selectDay];
    for (const auto& [tab, nodes] : typeNodes) {
        nodes.button->setCaption(day.typeName(tab));
        const int count = day.redNum(tab);
        nodes.redPoint->setVisible(day.isOpen && count > 0);
        nodes.redNum->setString(std::to_string(count));
    }
    // From here on the pack's tab overrides what the loop has set. Its point shows an exclamation
    // mark instead of a count, and only while the day is open and the pack is neither looked at
    // nor bought.
    const OneKindData* pack = data->packOf(selectDay);
    const auto offer = typeNodes.find(kPackTab);
    if (!pack || offer == typeNodes.end()) return;
    const bool isSeen = history->redPointMap[kSeenPacks][selectDay] != 0;
    offer->second.redPoint->setVisible(day.isOpen && !isSeen && pack->status != OneKindData::kClaimed);
    offer->second.redNum->setString("!");
}

void SevenDaysMainLayer::updateOtherShow() {
    rightBg->setVisible(selectType != kPackTab);
    payLayer->setVisible(selectType == kPackTab);
    selectType == kPackTab ? showPack() : showGoals();
}

// --- the goals ------------------------------------------------------------------

void SevenDaysMainLayer::showGoals() {
    const std::vector<OneKindData>& listed = data->dayMap[selectDay].typeKinds[selectType];
    const float height = kGoalHeight * static_cast<float>(listed.size());
    goals->getContainer()->removeAllChildren();
    goals->setContentSize({kGoalView.width, height});
    // The offset places the content's lower edge, and this value brings its top to the top of the
    // view: five goals are 370 high and get 262 - 370 = -108, three are 222 high and get 40.
    goals->setContentOffset({0, kGoalView.height - height});
    float top = height;
    // One pass for each status puts the claimable goals first and the claimed ones last, and keeps
    // the table's order within each group.
    for (const int status : {OneKindData::kClaimable, OneKindData::kUnfinished, OneKindData::kClaimed})
        for (const OneKindData& goal : listed) {
            if (goal.status != status) continue;
            addGoal(goal, top);
            top -= kGoalHeight;
        }
}

void SevenDaysMainLayer::addGoal(const OneKindData& goal, float top) {
    Sprite* row = addPicture(goals, "img_ui/sevenday/frame_2.png", {kGoalView.width / 2, top}, kAtTop);
    const auto [width, height] = row->getContentSize();
    addLabel(row, goal.info, {.size = 16, .color = kTextColor, .anchor = kAtTopLeft}, {14, height - 12});
    // Progress beyond the target is cut off, so 12 of 10 shows as 10/10.
    const int reached = std::min(goal.curNum, goal.maxNum);
    addLabel(row, Fmt("%d/%d", reached, goal.maxNum),
             {.size = 16, .color = reached > 0 ? kProgressColor : kNoProgressColor, .anchor = kAtBottomLeft}, {14, 10});
    addGoods(row, goal.goods, 0.8f, kGoalIcon, {302, height / 2}, kAtLeft);

    const Vec2 right(width - 70, height / 2);
    if (goal.status == OneKindData::kClaimed) {
        addPicture(row, "img_ui/text/text70.png", right);
        return;
    }
    addButton(row, Fmt("claim%d", goal.id), {.picture = "img_ui/sevenday/btn_1.png", .caption = LL("lingqu")}, right,
              [this, goal] { claim(goal); })
        ->setEnabled(goal.status == OneKindData::kClaimable && isOpenDay());
}

void SevenDaysMainLayer::claim(const OneKindData& goal) {
    // The day is captured when the request goes out, because he may select another one before the
    // reply comes.
    ITools::getInstance()->call("newPlayerWeekActivityGet", NetForm::ofPlayer().add("id", goal.id), this,
                                [this, day = selectDay, id = goal.id](const Json::Value& result) {
                                    static const std::set<int> kWithGeneral = {2, 23, 45, 60, 82, 99, 121};
                                    PlayerInfo* player = history->playerInfo;
                                    if (player->getSevenDaysActivityOld() == 0 && kWithGeneral.contains(id)) {
                                        // Set ahead of the event, so that a listener that reads it
                                        // finds the new value.
                                        player->setSevenDaysActivityDayStatu(1);
                                        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(
                                            "GameMainPage_updataMenuState");
                                    }
                                    takeReward(result);
                                    finish(day, id);
                                });
}

// Packs lie among the tabs like the goals do, so one search by id serves claims and purchases
// alike.
void SevenDaysMainLayer::finish(int day, int goalId) {
    for (auto& [tab, listed] : data->dayMap[day].typeKinds)
        for (OneKindData& goal : listed)
            if (goal.id == goalId) goal.status = OneKindData::kClaimed;
    updateShow();
}

// --- the pack -------------------------------------------------------------------

void SevenDaysMainLayer::showPack() {
    // The layer is filled afresh each time, since the pack, its price and its button depend on the
    // selected day.
    payLayer->removeAllChildren();
    const OneKindData* pack = data->packOf(selectDay);
    if (!pack) return;
    const auto [width, height] = payLayer->getContentSize();
    const float middle = width / 2;
    addLabel(payLayer, LL("libaoxiangou"), {.size = 22, .color = kPriceColor, .outline = kEdge}, {middle, height - 34});
    addGoods(payLayer, pack->goods, 1, kPackIcon, {middle, height - 66}, kAtTop);
    // A pack with a product name is paid with money, so it shows no prices in gold.
    if (pack->payName.empty()) showPrices(pack->price);
    const Vec2 button(middle, 38);
    if (pack->status == OneKindData::kClaimed) {
        addPicture(payLayer, "img_ui/sevenday/sign_2.png", button);
        return;
    }
    addButton(payLayer, "buy", {.picture = "img_ui/sevenday/btn_2.png", .caption = pack->name}, button, [this] {
        buyPack();
    })->setEnabled(isOpenDay());
}

// What it is said to have cost, and what it costs.
void SevenDaysMainLayer::showPrices(int price) {
    const float middle = middleOf(payLayer).x, y = 92;
    const auto add = [&](const char* key, int gold, float x) {
        Label* label = addLabel(payLayer, Fmt("%s:%d", LL(key), gold), {.color = kTextColor}, {x, y});
        addPicture(payLayer, kGoldIcon, {x + label->getContentSize().width / 2 + 18, y});
    };
    // A price of 50 shows 100 on the left, with the line drawn across it, and 50 on the right.
    add("yuanjia", 2 * price, middle - 100);
    add("tejia", price, middle + 80);
    addPicture(payLayer, "img_ui/sevenday/line_1.png", {middle - 88, y});
}

void SevenDaysMainLayer::buyPack() {
    // Needs a pack on the selected day. The button that leads here is made by showPack, which
    // stops earlier when there is none.
    const OneKindData& pack = *data->packOf(selectDay);
    if (pack.payName.empty()) return askToBuy(pack);
    const PurchaseData* product = vxData->m_mVxPayData[pack.payName];
    if (!product) return toast(LL("jfxxyw"));
    if (!mayOpenOffer(true, nullptr)) return;
    // The payment flow hands back only an outcome, so the day is kept here; by then another one
    // may be selected.
    paidDay = selectDay;
    PaymentTool::getInstance()->startPay(pack.payName, pack.name, this, 0);
}

void SevenDaysMainLayer::askToBuy(const OneKindData& pack) {
    if (history->getGold() < pack.price) return toast(Fmt("%s%s", LL("jinbi"), LL("buzu")));
    // Day and id are captured by value, because the answer to the question and the reply both come
    // after this method has returned.
    const auto buy = [this, day = selectDay, id = pack.id] {
        ITools::getInstance()->call("newPlayerWeekActivityBuy", NetForm::ofPlayer().add("id", id), this,
                                    [this, day, id](const Json::Value& result) {
                                        takeReward(result);
                                        finish(day, id);
                                    });
    };
    askQuestion(this, "", buy)
        ->setRichTxt({LL("shifougoumai1"), std::to_string(pack.price), LL("shifougoumai2")},
                     {kTextColor, kPriceColor, kTextColor}, {20, 20, 20}, 250);
}

void SevenDaysMainLayer::RunFunction(int outcome) {
    if (!announcePayment(outcome)) return;
    // Only the status changes here; unlike a purchase with gold, this path has no reply whose
    // rewards could be shown.
    if (const OneKindData* pack = data->packOf(paidDay)) finish(paidDay, pack->id);
}
