/*
 * Fills seven day cells with rewards and claims whatever is due with one request. refresh first
 * draws the rewards from the entry's front row, then the marks from the state's reply. A granted
 * claim goes through setStatusShow as well, so the marks, the button and the clock follow from a
 * reply in both cases.
 */
#include "screens/paid_events/SevenDayLoginNode.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

const SignsInPanel<SevenDayLoginNode> kPanel("SevenDayLoginNode",
                                             {{kWelfareHub, ActivityType::sevenLogins, {"getSevenLoginStatu"}}});

constexpr int kDays = 7;
constexpr Vec2 kIconPlace{10, 10};
constexpr float kIconScale = 0.8f;

} // namespace

bool SevenDayLoginNode::init() {
    if (!YxNode::init()) return false;
    initCsbNodeAndAction("SevenDayLoginNode.csb");
    Node* timeGround = nullptr;
    ListView* dayList = nullptr;
    if (!assignUINode(timeGround, "lastTime") || !assignUINode(claimButton, "btn") || !assignUINode(dayList, "dayList"))
        return false;
    dayList->setScrollBarEnabled(false);
    for (int day = 0; day < kDays; ++day) days.push_back(cellPart(dayList, Fmt("day%d", day).c_str()));
    // The text has the name of its ground.
    countdown = Countdown::on(static_cast<Text*>(timeGround->getChildByName("lastTime")), evenDaysText);
    listenSilently(claimButton, [this] { SendNetRequest(); });
    return true;
}

void SevenDayLoginNode::refresh(ActiveElemData& entry, const HubState& state) {
    showRewardsOfDays(entry);
    setStatusShow(state.result);
}

void SevenDayLoginNode::showRewardsOfDays(const ActiveElemData& entry) {
    // Without rows the icons drawn before stay as they are.
    if (entry.rows.empty()) return;
    for (const ActiveGoods& reward : entry.rows.front().goods) {
        // An id is a day from 1 to 7 and lands in the cell one below it; others would index past
        // the cells.
        if (reward.id < 1 || reward.id > kDays) continue;
        Node* place = cellPart(days[static_cast<size_t>(reward.id - 1)], "itemNode");
        // refresh can come again, and icons would pile up without this.
        place->removeAllChildren();
        uiAdd(place, HumbleGoodsSprite::create(reward.goodID, reward.count, 1, false, false), kIconPlace)
            ->setScale(kIconScale);
    }
}

// The state's reply and the claim's have the same form.
void SevenDayLoginNode::setStatusShow(const Json::Value& result) {
    const std::map<int, int> received = jsonIdSet(jsonMember(result, "received"));
    // Capped at the seven days, or a tenth login would keep the button usable after all seven
    // rewards are received.
    const int reached = std::min(jsonCount(result, "loginNum"), kDays);
    for (int day = 1; day <= kDays; ++day) {
        const bool isReceived = received.contains(day);
        cellPart(days[static_cast<size_t>(day - 1)], "img_mask")->setVisible(isReceived);
        // With three logins and days 1 and 2 received, only day 3 is marked, and the button is
        // usable since 2 < 3.
        cellPart(days[static_cast<size_t>(day - 1)], "img_red")->setVisible(!isReceived && day <= reached);
    }
    setUsable(claimButton, static_cast<int>(received.size()) < reached);
    countdown->runUntil(jsonLong(result, "endDate") / 1000);
}

void SevenDayLoginNode::SendNetRequest() {
    const auto granted = [this](const Json::Value& result) {
        showRewards(result);
        setStatusShow(result);
        // One claim takes all that is due, so nothing is left to announce.
        host->setClaimable(false);
    };
    ITools::getInstance()->call("batchSevenLogin", NetForm::ofPlayer(), this, granted);
}
