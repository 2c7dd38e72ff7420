/*
 * Stacks a picture, a lock mask, a plus sign and a frame into one icon, and turns a tap into a
 * dialog or a callback. The update methods swap the picture and hide signs, and they store the id
 * and level, or the special data, that the tap later uses. A touch is judged when it begins,
 * cancelled by dragging and acted on when it ends.
 */
#include "ui/generals/SeidElemSprite.h"

#include "core/ChessApplication.h"
#include "core/SpriteGray.h"
#include "data/ChessData.h"
#include "data/Seid.h"
#include "net/ITools.h"
#include "screens/general_detail/GeneralSeidDialogLayer.h"
#include "ui/generals/SeidElemDialogLayer.h"
#include "ui/kit/Kit.h"

namespace {

// Stands in until an update method sets a picture, and for ids without a record.
constexpr int kPlaceholderImage = 1;
constexpr int kNoEffectImage = 8359;
constexpr const char* kLockPicture = "img_ui/bg_frame/lock_frame48.png";

// Compared exactly, so 0.7f gives 42 but 0.75f falls through to 48.
int frameSize(float scale) {
    if (scale == 1.0f) return 60;
    return scale == 0.7f ? 42 : 48;
}

int imageOf(int seidId) {
    const Seid* seid = vxData->m_mSeid[seidId];
    return seid ? seid->img : kPlaceholderImage;
}

} // namespace

SeidElemSprite* SeidElemSprite::create(int seidId, float scale, int level) {
    return createRef<SeidElemSprite>(seidId, scale, level);
}

bool SeidElemSprite::init(int seid, float iconScale, int iconLevel) {
    if (!YxSprite::init()) return false;
    seidId = seid;
    scale = iconScale;
    level = iconLevel;
    setCascadeOpacityEnabled(true);
    addParts();
    return true;
}

void SeidElemSprite::addParts() {
    // The frame gets its picture first because its size gives the middle for the other parts.
    // showFrame reads scale, so init must have stored it before.
    frame = Sprite::create();
    showFrame(level > 0);
    const Vec2 middle = middleOf(frame);
    frame->setPosition(middle);
    // Order 1 lifts the frame above siblings of the default order, although it is added before
    // them.
    addChild(frame, 1);

    icon = uiAdd(this, ITools::getInstance()->getSpriteWithPath(Fmt("img/Seid/%d.png", kPlaceholderImage)), middle);
    icon->setScale(scale);
    mask = addPicture(this, "img_ui/bg_frame/se_mask48.png", middle);
    addCentred(mask, uiPicture("img_ui/actor_info/0_0008_icon11.png"));
    addSign = addPicture(this, "img_ui/treasure/icon3.png", middle);
    addSign->setScale(scale);
    setContentSize(frame->getContentSize());
}

void SeidElemSprite::showPicture(int imageId) {
    uiSetTexture(icon, ITools::getInstance()->getTextureWithPath(Fmt("img/Seid/%d.png", imageId)));
}

void SeidElemSprite::showFrame(bool highlighted) {
    uiSetPicture(frame, Fmt(highlighted ? "img_ui/bg_frame/se_frame%d_2.png" : "img_ui/bg_frame/se_frame%d.png",
                            frameSize(scale)));
}

void SeidElemSprite::updateShowById(int seid, int newLevel, bool maskVisible) {
    seidId = seid;
    level = newLevel;
    showPicture(imageOf(seid));
    mask->setVisible(maskVisible);
    addSign->setVisible(false);
    showFrame(level != 0);
}

// Storing special makes later taps open the overview instead of the plain description. Mask and
// frame stay as they are, unlike in updateShowById.
void SeidElemSprite::updateSpecialShowById(int seid, int source, int kind, int viceLevel, int value) {
    seidId = seid;
    special = Special{source, kind, viceLevel, value};
    showPicture(seid == 0 ? kNoEffectImage : imageOf(seid));
    addSign->setVisible(false);
}

void SeidElemSprite::updateShowByImgId(int imageId) {
    showPicture(imageId);
    mask->setVisible(false);
    addSign->setVisible(false);
}

void SeidElemSprite::setIconTrue(int imageId) {
    if (imageId >= 1) return updateShowByImgId(imageId);
    // The lock replaces the icon's own picture here; the mask, which carries another sign, is
    // hidden.
    uiSetPicture(icon, kLockPicture);
    mask->setVisible(false);
    addSign->setVisible(false);
}

void SeidElemSprite::setIconVisible(bool on) {
    icon->setVisible(on);
    // Hiding takes the mask and the plus sign along. Showing the icon again does not bring them
    // back: the screen has to ask for them.
    if (!on) {
        mask->setVisible(false);
        addSign->setVisible(false);
    }
    if (level != 0) showFrame(false);
}

void SeidElemSprite::setAddVisible(bool on) {
    addSign->setVisible(on);
    icon->setVisible(!on);
}

void SeidElemSprite::setIconGray(bool on) {
    if (on)
        addSpriteGray(icon);
    else
        removeSpriteGray(icon);
}

bool SeidElemSprite::onTouchBegan(Touch* touch, Event*) {
    // With the picture hidden, as setAddVisible(true) leaves it, the touch is refused.
    if (!icon->isVisibleInTree()) return false;
    // The point is converted to the frame's own space, so the rectangle starts at zero whatever
    // the icon's position or scale. A miss still returns true, and pressed alone decides whether
    // the end counts.
    pressed =
        touchEnabled && Rect(Vec2(), frame->getContentSize()).containsPoint(frame->convertTouchToNodeSpace(touch));
    return true;
}

void SeidElemSprite::onTouchMoved(Touch* touch, Event*) {
    // Dragging back does not restore the press; it takes a new touch.
    if (isDragged(touch)) pressed = false;
}

void SeidElemSprite::onTouchEnded(Touch*, Event*) {
    // Cleared before anything is opened, so one press has one effect.
    if (!std::exchange(pressed, false)) return;
    if (callback) return callback(this);
    // The plain dialog gets target type 0, which leaves the side unsaid.
    Layer* dialog = nullptr;
    if (special)
        dialog = GeneralSeidDialogLayer::create(seidId, special->source, special->kind, special->level, special->value);
    else
        dialog = SeidElemDialogLayer::create(seidId, level, 0, parameter);
    ChessApplication::getInstance()->AddFunctionLayer(dialog);
}
