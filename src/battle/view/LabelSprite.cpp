/*
 * Builds the frames and labels of three tip styles once, then shows one style at a time with new
 * text. Each update cancels the pending hide, fits the ribbon to its text and decides whether a
 * timer will close the box.
 */
#include "battle/view/LabelSprite.h"

#include "battle/flow/BattleControler.h"
#include "ui/kit/Labels.h"

namespace {

constexpr Color3B kBrown{102, 51, 0};
constexpr float kNoDelay = 0.01f, kSecondsOnAuto = 1;

} // namespace

bool LabelSprite::init() {
    if (!Sprite::init()) return false;
    setPosition(uiScreenCentre());
    frames[kPlate] = addPicture(this, "new_ui/battle/battle_tsbox2.png", {});
    frames[kRibbon] = addPicture(this, "new_ui/battle/battle_tsbox1_2.png", {});
    frames[kPage] = addPicture(this, "new_ui/battle/battle_sbg2_1.png", {});
    leftCap = addPicture(this, "new_ui/battle/battle_tsbox1_1.png", {}, kAtRight);
    rightCap = addPicture(this, "new_ui/battle/battle_tsbox1_3.png", {}, kAtLeft);
    labels[kPlate] = addLabel(this, "", {.size = 16}, {});
    labels[kRibbon] = addLabel(this, "", {.size = 16, .color = kBrown}, {});
    labels[kPage] = addLabel(this, "", {.size = 16, .color = kBrown, .width = 320}, {});
    return true;
}

void LabelSprite::updateSprite(std::string text, int style, float delay) {
    // A hide still pending from the previous text would otherwise close the new one too early.
    unschedule(&LabelSprite::hideSprite);
    for (int each = 0; each < kStyles; ++each) {
        frames[each]->setVisible(each == style);
        labels[each]->setVisible(each == style);
        if (each == style) labels[each]->setString(text);
    }
    // The ribbon's middle is two points wide.
    const float halfWidth = labels[kRibbon]->getContentSize().width / 2;
    // A text 120 wide gives a scale of 60, so the middle spans 120 and the caps meet its ends at
    // -60 and 60.
    frames[kRibbon]->setScaleX(halfWidth);
    leftCap->setPositionX(-halfWidth);
    rightCap->setPositionX(halfWidth);
    for (Sprite* cap : {leftCap, rightCap}) cap->setVisible(style == kRibbon);

    // Every update restores this, so setClickHide(false) has to come after updateSprite.
    hideOnTap = true;
    if (delay < kNoDelay && (BattleControler::auto_run || history->autoBattle)) delay = kSecondsOnAuto;
    if (delay > kNoDelay) scheduleOnce(&LabelSprite::hideSprite, delay);
    setVisible(true);
}
