/*
 * Takes a gift code from the player, turns away what cannot be one, and passes the rest to the
 * host. The text stays in the box after a refusal, so a typing error can be mended; redeemed()
 * empties it.
 */
#include "screens/activity_hub/OperateActiveRedeemCodeLayer.h"

#include "screens/activity_hub/PanelBanner.h"
#include "ui/kit/Kit.h"

namespace {

constexpr size_t kShortestCode = 6; // in bytes

// No request goes out beforehand, as refresh() has nothing to show.
const SignsInPanel<OperateActiveRedeemCodeLayer> kPanel("RedeemCode",
                                                        {{kBothHubs, ActivityType::giftCode, kNoRequest}});

} // namespace

bool OperateActiveRedeemCodeLayer::init() {
    if (!YxLayer::init()) return false;
    Sprite* ground = addPicture(this, "img_ui/recharge/bg_2.png", {}, kAtBottomLeft);
    codeBox = addPanelField(ground, "code", LL("inputcode"), {138, 122});
    addButton(ground, "redeem",
              {.picture = "img_ui/recharge/btn_2.png", .captionPicture = "img_ui/recharge/text_5.png"}, {325, 122},
              [this] { clickRedeemMenu(); });
    return true;
}

void OperateActiveRedeemCodeLayer::clickRedeemMenu() {
    const std::string code = codeBox->getText();
    // The length is in bytes: in UTF-8 two Chinese characters already make six. A space anywhere,
    // even at the end, is refused here and never reaches the host.
    if (code.size() < kShortestCode || code.find(' ') != std::string::npos) return toast(LL("errorcode"));
    host->redeem(code);
}
