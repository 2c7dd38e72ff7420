/*
 * Draws prizes on a wheel and gives out chests for the number of draws made. A tap sends a
 * request; its reply goes into the shared LuckyTurntableData, and only then does the light run, so
 * the animation plays a result that is already known. WheelSpin works out the steps, lightNextSlot
 * performs them one by one, and finishDraw shows all prizes and brings the numbers up to date.
 * isDrawing blocks further draws and closing from the start of the run to finishDraw. Chests take
 * a path of their own, from the tap through a request to updateExtraBoxes.
 */
#include "screens/limited_events/LuckyTurntableLayer.h"

#include "engine/ShowDice.h"
#include "model/LuckyTurntableData.h"
#include "model/PayActivityDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kSlots = LuckyTurntableData::kSlots;
constexpr int kTenDraws = 10;
// The chest states this screen tells apart. A status outside them shows a closed chest without
// light, and a tap on it does nothing.
enum ChestStatus { kLocked = 0, kClaimable = 2, kClaimed = 3 };

// How long the light rests after a step. A run of 40 fast, 10 medium and 9 slow steps takes 0.8 +
// 1.0 + 2.7 = 4.5 seconds.
constexpr float kFastSeconds = 0.02f, kMediumSeconds = 0.1f, kSlowSeconds = 0.3f;
constexpr int kFewestFastSteps = 30, kFastScatter = 50, kFewestMediumSteps = 8;

constexpr const char *kMask = "img_mask", *kHits = "lab_drawNum";
constexpr Vec2 kHitsPlace{144, 69};
constexpr float kItemScale = 1.5f;
constexpr int kLightTag = 99, kBehind = -1;
constexpr const char *kClosedChest = "img_ui/shop/icon_3_1.png", *kOpenChest = "img_ui/shop/icon_3_2.png";
constexpr Color4B kLuckShadow{60, 21, 0, 255};

// A new reply replaces the record, so nobody keeps it.
LuckyTurntableData* wheel() {
    // The cast gives null for a record of another class, and init checks for null before it shows
    // anything.
    return dynamic_cast<LuckyTurntableData*>(
        PayActivityDataModel::getInstance()->getAcSpDataByType(ActivityType::luckyWheel));
}

void showItem(Node* owner, int goodsId) {
    cellPart<ImageView>(owner, "img_icon")->loadTexture(vxData->getItemImgTexture(goodsId));
}

} // namespace

// Rolls the start and the two quicker stretches, then chooses the slow steps so that the last step
// of the run lights target. Step n, counted from zero, lights (position + n) % kSlots, so position
// plus the number of all steps must be target + 1, give or take whole rounds.
WheelSpin WheelSpin::to(int target) {
    WheelSpin spin{showRoll(kSlots), kFewestFastSteps + showRoll(kFastScatter), kFewestMediumSteps + showRoll(kSlots)};
    // Start 3, 40 fast and 10 medium steps make 53, which is 11 in a round of 14. For target 5
    // that gives 5 - 11 + 1 = -5, raised to 9 below; the run then has 59 steps, and the last
    // lights (3 + 58) % 14 = 5.
    spin.slow = target - (spin.position + spin.fast + spin.medium) % kSlots + 1;
    // Zero is left alone: the last medium step has lit the target already.
    if (spin.slow < 0) spin.slow += kSlots;
    return spin;
}

bool LuckyTurntableLayer::init() {
    // The record is checked first because loadDataToShow uses wheel() without asking.
    if (!wheel() || !YxLayer::init() || !initElemShow()) return false;
    loadDataToShow();
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendLuckyTurntableRequest(); });
    return true;
}

void LuckyTurntableLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

bool LuckyTurntableLayer::initElemShow() {
    addBlurBackground();
    initCsbNodeAndAction("LuckyTurntableNode.csb");
    Widget* closeButton = nullptr;
    if (!assignUINode(timeText, "text_time") || !assignUINode(closeButton, "btn_close") || !initExtraReward() ||
        !initItemCells() || !initInfo())
        return false;
    addBtnEvent(closeButton, [this] {
        if (!isDrawing) runFadeOutAction(this, true);
    });
    return true;
}

bool LuckyTurntableLayer::initExtraReward() {
    if (!assignUINode(extraNumText, "text_extraNum") || !assignUINode(extraRewardBoxes, "extraRewardBoxes") ||
        !assignUINode(extraBar, "LoadingBar") || !assignUINode(boxBg, "boxBg"))
        return false;
    boxBg->setVisible(false);
    return true;
}

bool LuckyTurntableLayer::initItemCells() {
    for (int i = 0; i < kSlots; ++i) {
        Widget* slot = nullptr;
        if (!assignUINode(slot, Fmt("itemCell_%d", i))) return false;
        cellPart(slot, kMask)->setVisible(false);
        // The label for the number of hits is added in code, under a name by which cellPart finds
        // it later.
        Label* hits = addLabel(slot, "", {.size = 16, .anchor = kAtRight}, kHitsPlace);
        hits->setName(kHits);
        hits->setVisible(false);
        slots.push_back(slot);
    }
    return true;
}

bool LuckyTurntableLayer::initInfo() {
    Widget *luckyBg = nullptr, *helpButton = nullptr;
    if (!assignUINode(luckyBg, "img_luckyBg") || !assignUINode(luckyNumText, "text_luckyNum") ||
        !assignUINode(buyOneButton, "btn_buyOne") || !assignUINode(buyTenButton, "btn_buyTen") ||
        !assignUINode(coinNum, "img_coinNum") || !assignUINode(helpButton, "img_help"))
        return false;
    luckGauge = addCentred(luckyBg, ProgressTimer::create(uiPicture("img_ui/shop/round_4.png")));
    luckyNumText->setLocalZOrder(1);
    addBtnEvent(helpButton, [] { openScreen(HelpLayer::createImg("lucky_help", "")); });
    addBtnEvent(buyOneButton, [this] { onClickBuy(1); });
    addBtnEvent(buyTenButton, [this] { onClickBuy(kTenDraws); });
    return true;
}

void LuckyTurntableLayer::loadDataToShow() {
    // Makes the chest widgets that updateExtraBoxes looks up in chests, so it has to come first.
    generateExtraBoxes();
    updateExtraBoxes();
    updateInfoShow();
    Countdown::on(timeText, timeLeftText)->runUntil(wheel()->endTime);
    updateItemsShow();
}

void LuckyTurntableLayer::updateItemsShow() {
    for (const auto& [place, prize] : wheel()->turntableGoods) {
        Widget* slot = slots[static_cast<size_t>(place)];
        showItem(slot, prize.goodID);
        cellPart(slot, "img_icon")->setScale(kItemScale);
        const GoodsItem* item = vxData->m_mGoodsItem[prize.goodID];
        auto* text = cellPart<Text>(slot, "text_num");
        text->setString(Fmt("%sx%d", item ? item->name : "", prize.count));
        text->setFontSize(14);
        addTextShadow(text);
        addBtnEvent(slot, ButtonClickEffect::NONE,
                    [goodsId = prize.goodID] { openScreen(ConsumeInfoLayer::create(goodsId, true)); });
    }
}

// Whether he has enough is for the server to say.
void LuckyTurntableLayer::updateInfoShow() {
    const LuckyTurntableData& data = *wheel();
    luckGauge->setPercentage(data.getLuckyPercent());
    luckyNumText->setString(std::to_string(data.luckyValue));
    addTextShadow(luckyNumText, kLuckShadow);
    for (Widget* owner : {coinNum, buyOneButton, buyTenButton}) showItem(owner, data.consumeGoodId);
    cellPart<Text>(coinNum, "text_num")->setString(std::to_string(history->getConsumeNum(data.consumeGoodId)));
    for (const auto& [button, price] :
         {std::pair(buyOneButton, data.buyOneConsume), std::pair(buyTenButton, data.buyTenConsume)}) {
        auto* text = cellPart<Text>(button, "text_num");
        text->setString(std::to_string(price));
        text->enableShadow(Color4B::BLACK, {2, -2});
    }
}

// --- draws ------------------------------------------------------------------

void LuckyTurntableLayer::onClickBuy(int times) {
    if (!isDrawing) sendDrawRequest(times);
}

void LuckyTurntableLayer::sendDrawRequest(int times) {
    ITools::getInstance()->call("turnable", NetForm::ofPlayer().add("times", times), this,
                                [this](const Json::Value& result) { onHttpRequestDrawRequest(result); });
}

void LuckyTurntableLayer::onHttpRequestDrawRequest(const Json::Value& result) {
    wheel()->loadDrawData(result);
    playDrawAnimate();
}

void LuckyTurntableLayer::playDrawAnimate() {
    const std::map<int, int>& hits = wheel()->drawIds;
    // A reply without draws leaves the wheel as it stands and the buttons free.
    if (hits.empty()) return;
    // finishDraw leaves the prize slots of the last draw lit, and lightNextSlot darkens only the
    // slot behind the light, so all marks are cleared before a new run.
    for (Widget* slot : slots)
        for (const char* part : {kMask, kHits}) cellPart(slot, part)->setVisible(false);
    isDrawing = true;
    // Of several draws the light aims at the first in key order; the others appear in finishDraw.
    const WheelSpin spin = WheelSpin::to(hits.begin()->second);
    position = spin.position;
    std::vector<Action*> steps;
    // One sequence holds the whole run: each step lights a slot and then waits, and finishDraw
    // follows the last wait.
    for (const auto& [count, seconds] : {std::pair(spin.fast, kFastSeconds), std::pair(spin.medium, kMediumSeconds),
                                         std::pair(spin.slow, kSlowSeconds)}) {
        for (int step = 0; step < count; ++step) {
            steps.push_back(CallFunc::create([this] { lightNextSlot(); }));
            steps.push_back(DelayTime::create(seconds));
        }
    }
    steps.push_back(CallFunc::create([this] { finishDraw(); }));
    runAction(Sequence::create(steps));
}

void LuckyTurntableLayer::lightNextSlot() {
    // The slot behind the light, with kSlots added so that position 0 gives 13 and not -1.
    const int before = (position + kSlots - 1) % kSlots;
    cellPart(slots[static_cast<size_t>(before)], kMask)->setVisible(false);
    cellPart(slots[static_cast<size_t>(position)], kMask)->setVisible(true);
    position = (position + 1) % kSlots;
}

// The light has stopped at the first prize; now all are lit, with how often each was won.
void LuckyTurntableLayer::finishDraw() {
    std::map<int, int> counts;
    for (const auto& [draw, place] : wheel()->drawIds) {
        if (place < 0 || place >= kSlots) continue;
        Widget* slot = slots[static_cast<size_t>(place)];
        cellPart(slot, kMask)->setVisible(true);
        auto* hits = cellPart<Label>(slot, kHits);
        hits->setVisible(true);
        // Counts up as the draws go by, so the label ends on the total: places 3, 7 and 3 leave 2
        // on slot 3 and 1 on slot 7.
        hits->setString(std::to_string(++counts[place]));
    }
    openScreen(TakeGoodsLayer::create(this, wheel()->drawGoods, false));
    updateInfoShow();
    updateExtraBoxes();
    isDrawing = false;
}

// --- the chests ---------------------------------------------------------------

void LuckyTurntableLayer::generateExtraBoxes() {
    const LuckyTurntableData& data = *wheel();
    for (const auto& [index, chest] : data.extraBoxes) {
        Widget* box = boxBg->clone();
        Armature* light = lights.play();
        light->setNormalizedPosition({0.5f, 0.5f});
        light->setVisible(false);
        box->addChild(light, kBehind, kLightTag);
        box->setVisible(true);
        box->setName(Fmt("chest%d", index));
        // The chest stands along the bar by its share of the highest number of draws: 50 of 200
        // gives 0.25. The lower bound of 1 avoids a division by zero.
        const float most = static_cast<float>(std::max(data.maxChestTimes, 1));
        box->setNormalizedPosition({static_cast<float>(chest.times) / most, 0.5f});
        cellPart<Text>(cellPart(box, "img_numBg"), "text_num")->setString(std::to_string(chest.times));
        addBtnEvent(box, [this, place = index] { onClickExtraBox(place); });
        extraRewardBoxes->addChild(box);
        chests[index] = box;
    }
}

void LuckyTurntableLayer::updateExtraBoxes() {
    const LuckyTurntableData& data = *wheel();
    extraNumText->setString(std::to_string(data.turntableTimes));
    extraBar->setPercent(data.getExtraTimesPercent());
    for (const auto& [index, chest] : data.extraBoxes) {
        const auto box = chests.find(index);
        if (box == chests.end()) continue;
        box->second->getChildByTag(kLightTag)->setVisible(chest.status == kClaimable);
        auto* picture = cellPart<ImageView>(box->second, "img_box");
        picture->loadTexture(getRespath(chest.status == kClaimed ? kOpenChest : kClosedChest, 0, 1));
        if (chest.status != kClaimed) continue;
        picture->ignoreContentAdaptWithSize(true);
        box->second->setTouchEnabled(false);
    }
}

// A locked chest only shows what it holds, while a claimable one is requested. The request numbers
// chests one higher than the record's keys, so key 0 is sent as 1.
void LuckyTurntableLayer::onClickExtraBox(int index) {
    const ExtraRewardBox& chest = wheel()->extraBoxes[index];
    if (chest.status == kLocked)
        openScreen(TakeGoodsLayer::create(nullptr, {{chest.goodID, chest.count}}, false));
    else if (chest.status == kClaimable)
        sendReceiveExtraRequest(index + 1);
}

void LuckyTurntableLayer::sendReceiveExtraRequest(int chestId) {
    ITools::getInstance()->call("turnableCountChest", NetForm::ofPlayer().add("id", chestId), this,
                                [this](const Json::Value& result) { onHttpRequestReceiveRequest(result); });
}

void LuckyTurntableLayer::onHttpRequestReceiveRequest(const Json::Value& result) {
    // The reply has to be in the record before updateExtraBoxes reads the states from it.
    wheel()->loadExtraBoxes(result);
    showRewards(result);
    updateExtraBoxes();
}
