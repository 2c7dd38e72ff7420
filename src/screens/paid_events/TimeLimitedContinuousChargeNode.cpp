/*
 * Shows the daily top-up rewards in the hub by filling the hooks of DayRewardsNode from the
 * activity data held in PayActivityDataModel. data() is fetched anew at each use and can be null,
 * in which case the lists come out empty and the shown tab is null. The shown tab and the row
 * being claimed are stored in that shared data, not in the node.
 */
#include "screens/paid_events/TimeLimitedContinuousChargeNode.h"

#include "model/PayActivityDataModel.h"
#include "model/TimeLimitedContinuousChargeData.h"
#include "net/GetNetDateTool.h"
#include "screens/shops/ShoppingMallData.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr const char* kName = "TimeLimitedContinuousChargeNode";
const SignsInPanel<TimeLimitedContinuousChargeNode>
    kPanel(kName, {{kActivityHub,
                    ActivityType::topUpDays,
                    {.load = &GetNetDateTool::sendTimeLimitedContinuousRechargeRequest,
                     .loadedNotice = "ACTIVITY_TIMELIMITEDCONTINUOUSRECHARGE_UPDATE"}}});

constexpr Size kInfoArea{400, 55};
constexpr Color4B kInfoShadow{0, 40, 55, 255};

} // namespace

bool TimeLimitedContinuousChargeNode::init() {
    Text* timeText = nullptr;
    if (!init({.layout = "TimeLimitedContinuousChargeNode.csb",
               .button = "img_buy",
               .caption = "text_buy",
               .load = &GetNetDateTool::sendTimeLimitedContinuousRechargeRequest}) ||
        !assignUINode(infoText, "text_info") || !assignUINode(timeText, "text_time"))
        return false;
    addTextShadow(infoText, kInfoShadow);
    // With content sizing off, the text keeps its area of 400 by 55 and wraps inside it instead of
    // growing with the string.
    infoText->ignoreContentAdaptWithSize(false);
    infoText->setTextAreaSize(kInfoArea);
    addTextShadow(timeText);
    countdown = Countdown::on(timeText, timeLeftText);
    return true;
}

// Null when the model has no such data or holds another type, because dynamic_cast gives null in
// both cases.
TimeLimitedContinuousChargeData* TimeLimitedContinuousChargeNode::data() {
    return dynamic_cast<TimeLimitedContinuousChargeData*>(
        PayActivityDataModel::getInstance()->getAcSpDataByType(ActivityType::topUpDays));
}

void TimeLimitedContinuousChargeNode::refresh(ActiveElemData& entry, const HubState& state) {
    if (const TimeLimitedContinuousChargeData* loaded = data()) {
        infoText->setString(loaded->contentSTR);
        countdown->runUntil(loaded->endTime);
    }
    DayRewardsNode::refresh(entry, state);
}

std::vector<std::string> TimeLimitedContinuousChargeNode::tabTitles() const {
    std::vector<std::string> titles;
    if (const TimeLimitedContinuousChargeData* loaded = data())
        for (const auto& [_, tier] : loaded->priceItems) titles.push_back(tier.text);
    return titles;
}

std::vector<DayRewardsNode::Reward> TimeLimitedContinuousChargeNode::rewardsOf(int tab) const {
    std::vector<Reward> rewards;
    // The tab serves as the key in priceItems. contains() comes first because the subscript would
    // add an empty tier for a missing key. The rewards point at goods and status inside the model,
    // so they hold only as long as those items do.
    if (TimeLimitedContinuousChargeData* loaded = data(); loaded && loaded->priceItems.contains(tab))
        for (auto& [_, item] : loaded->priceItems[tab].items) rewards.push_back({item.text, &item.goods, &item.status});
    return rewards;
}

int* TimeLimitedContinuousChargeNode::shownTab() const {
    TimeLimitedContinuousChargeData* loaded = data();
    return loaded ? &loaded->curTab : nullptr;
}

void TimeLimitedContinuousChargeNode::topUp() {
    GetNetDateTool::getInstance()->sendShoppingMallRequest(kTopUpTab, nullptr);
}

void TimeLimitedContinuousChargeNode::claim(int row) {
    const PayAcData* activity = PayActivityDataModel::getInstance()->getAcDataByType(ActivityType::topUpDays);
    if (!activity) return;
    data()->curGift = row;
    // The request counts from one: tab 1 and row 2 here go out as tab 2 and gid 3.
    sendClaim("getActivitiesItem",
              NetForm::ofPlayer().add("aid", activity->aid).add("tab", data()->curTab + 1).add("gid", row + 1), row);
}

void TimeLimitedContinuousChargeNode::showRowText(Text* text, const std::string& content) const {
    text->setString(content);
    addTextShadow(text);
}
