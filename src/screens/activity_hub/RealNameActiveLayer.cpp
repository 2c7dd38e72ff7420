#include "screens/activity_hub/RealNameActiveLayer.h"

#include "model/LoginInfo.h"
#include "screens/activity_hub/OneTimeReward.h"
#include "screens/login/RealNameAuthenticationLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kRow = 1;
constexpr float kFirstIcon = 213, kButtonX = 390;

const SignsInPanel<RealNameActiveLayer> kPanel("RealNameLayer", {{kBothHubs, ActivityType::realName, kNoRequest}});

} // namespace

bool RealNameActiveLayer::init() {
    if (!YxLayer::init()) return false;
    Sprite* ground = addPicture(this, "img_ui/recharge/bg_4.png", {}, kAtBottomLeft);
    addPicture(ground, "img_ui/recharge/real_name_head.jpg", {0, ground->getContentSize().height}, kAtTopLeft);
    addPicture(ground, "img_ui/recharge/real_name.png", {}, kAtBottomLeft);
    addLabel(ground, LL("renzhenghuodong"),
             {.size = 30, .color = {227, 213, 165}, .outline = Color4B(26, 19, 5, 255), .anchor = kAtTopLeft},
             {32, ground->getContentSize().height - 78});
    reward = OneTimeReward::create(
        ground, kButtonX, {.picture = "img_ui/actor_info/0_0007_btn6.png", .caption = LL("qianwangrenzheng")},
        [this] { openScreen(RealNameAuthenticationLayer::create(this)); }, [this] { host->claim(kRow); });
    return true;
}

void RealNameActiveLayer::refresh(ActiveElemData& shown, const HubState&) {
    entry = &shown;
    const ActiveElemGoodsData* row = shown.findRow(kRow);
    reward->showGoods(row ? row->goods : std::vector<ActiveGoods>(), kFirstIcon);
    showState();
}

void RealNameActiveLayer::showState() {
    using enum OneTimeReward::State;
    const bool isVerified = history->loginInfo->getVerification();
    const auto state = timesClaimed(*entry, kRow) != 0 ? received : isVerified ? claimable : unearned;
    reward->showState(state);
    host->setClaimable(state == claimable);
}
