/*
 * Shows a general's name, level, HP and MP in a panel beside him and lets both figures run to
 * their coming values. A call of updateSprite fills the panel and starts a callback for each
 * frame, which redraws the rows for ten frames, leaves the result standing and then hides the
 * panel and stops itself. The general's pointer is kept for that time, so he has to live until
 * then.
 */
#include "battle/view/ActionGainSprite.h"

#include "battle/view/MapView.h"
#include "data/GameIds.h"
#include "ui/kit/Labels.h"

namespace {

constexpr int kRunningFrames = 10, kLastFrame = 20;
constexpr float kBarMiddle = 112;
constexpr Color4B kCampColors[] = {{132, 243, 132, 255}, {255, 102, 0, 255}, {0, 211, 247, 255}};

} // namespace

bool ActionGainSprite::init() {
    if (!Sprite::init()) return false;
    background = addPicture(this, "new_ui/battle/war_infobg4.png", {}, kAtBottomLeft);
    nameLabel = addLabel(this, "", {.size = 16, .anchor = kAtLeft}, {5, 81});
    levelLabel = addLabel(this, "", {.size = 16, .anchor = kAtRight}, {192, 81});
    hp = addRow("new_ui/battle/use_hp.png", "new_ui/battle/use_box_hp.png", 52);
    mp = addRow("new_ui/battle/use_mp.png", "new_ui/battle/use_box_mp.png", 27);
    return true;
}

ActionGainSprite::Row ActionGainSprite::addRow(const char* icon, const char* bar, float y) {
    addPicture(this, icon, {24, y + 1});
    addPicture(this, "new_ui/battle/use_box.png", {kBarMiddle, y});
    Row row;
    row.bar = addPicture(this, bar, {0, y}, kAtLeft);
    // The bar hangs by its left edge so that scaling shortens it from the right. Its place follows
    // from the picture's width: one of 120 would start at 112 - 60 = 52.
    row.bar->setPositionX(kBarMiddle - row.bar->getContentSize().width / 2);
    row.text = addLabel(this, "100/100", {.size = 16}, {kBarMiddle, y});
    return row;
}

void ActionGainSprite::updateSprite(HistoryActor* general, int hpChange, int mpChange) {
    shown = general;
    const DPoint corner = generalCorner(*general);
    const Size size = background->getContentSize();
    const DRect view = viewRect();
    // In the right half of the view the panel goes to the general's left by its own width,
    // otherwise one cell to his right, which keeps it inside.
    setPosition(nodePoint(corner, corner.x > view.width / 2 ? -static_cast<int>(size.width) : kCellPixels,
                          corner.y > view.height / 2 ? 0 : kCellPixels + static_cast<int>(size.height)));

    ActorAttr* design = vxData->m_mDicHero[general->actorId];
    nameLabel->setString(design ? design->getActorName() : "");
    // The clamp keeps the camp within the three colours.
    nameLabel->setTextColor(kCampColors[std::clamp<int>(general->camp, kOwnCamp, kEnemyCamp)]);
    levelLabel->setString(Fmt("%d%s", general->GetActorLv(), LL("ji")));

    counter = 0;
    hp.change = hpChange;
    mp.change = mpChange;
    showRows(); // or the former general's figures would be seen for a frame
    schedule(&ActionGainSprite::updateSpriteBar);
    setVisible(true);
}

void ActionGainSprite::updateSpriteBar(float) {
    // The counter rises on 21 calls, and the one after them hides the panel.
    if (counter > kLastFrame) {
        unschedule(&ActionGainSprite::updateSpriteBar);
        return setVisible(false);
    }
    if (++counter <= kRunningFrames) showRows();
}

void ActionGainSprite::showRows() const {
    // Current HP is read afresh for each frame and the change added to it, so the change must not
    // reach the general before the figures stop running, or it would count twice.
    showRow(hp, shown->GetCurHp(), shown->getTotalAbility(kTotalHp));
    showRow(mp, shown->GetCurMp(), shown->getTotalAbility(kTotalMp));
}

void ActionGainSprite::showRow(const Row& row, int current, int maximum) const {
    // With 200 HP, a change of -50 and the counter at 4, this is (2000 - 200) / 10 = 180. The
    // products are 64 bits wide so that large HP cannot overflow.
    const int64_t value = (int64_t{current} * kRunningFrames + int64_t{row.change} * counter) / kRunningFrames;
    const float share = maximum > 0 ? static_cast<float>(value) / static_cast<float>(maximum) : 0;
    row.bar->setScaleX(std::clamp(share, 0.0f, 1.0f));
    row.text->setString(Fmt("%d/%d", static_cast<int>(value), maximum));
}
