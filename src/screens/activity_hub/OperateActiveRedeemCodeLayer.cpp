#include "screens/activity_hub/OperateActiveRedeemCodeLayer.h"

#include "ui/kit/Kit.h"

namespace {

constexpr size_t kShortestCode = 6; // in bytes
constexpr int kLongestCode = 20;

const SignsInPanel<OperateActiveRedeemCodeLayer> kPanel("RedeemCode", {{kBothHubs, kCodeActive, kNoRequest}});

} // namespace

bool OperateActiveRedeemCodeLayer::init() {
    if (!YxLayer::init()) return false;
    Sprite* ground = addPicture(this, "img_ui/recharge/bg_2.png", {}, kAtBottomLeft);
    Scale9Sprite* field = Scale9Sprite::create(getRespath("img_ui/recharge/cont_3.png", 0, 1));
    codeBox = uiAdd(ground, EditBox::create(field->getOriginalSize(), field), {138, 122});
    codeBox->setName("code");
    codeBox->setFontSize(18);
    codeBox->setFontColor({51, 51, 51, 255});
    codeBox->setPlaceholderFont(uiFont(), 16);
    codeBox->setPlaceholderFontColor({91, 91, 91, 255});
    codeBox->setPlaceHolder(LL("inputcode"));
    codeBox->setMaxLength(kLongestCode);
    addButton(ground, "redeem",
              {.picture = "img_ui/recharge/btn_2.png", .captionPicture = "img_ui/recharge/text_5.png"}, {325, 122},
              [this] { clickRedeemMenu(); });
    return true;
}

void OperateActiveRedeemCodeLayer::clickRedeemMenu() {
    const std::string code = codeBox->getText();
    if (code.size() < kShortestCode || code.find(' ') != std::string::npos) return toast(LL("errorcode"));
    host->redeem(code);
}
