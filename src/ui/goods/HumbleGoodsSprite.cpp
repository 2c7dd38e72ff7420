/*
 * Draws an item as a stack of parts on one frame sprite and answers taps on it. build makes the
 * parts once; updataShow and updataRewardShow then only swap pictures, texts and visibility, so
 * one icon can be given new items again and again. Both begin with takeItem, which stores the item
 * and hides what may not fit it. The touch methods share the pressed flag, which lives from a
 * touch on the frame until it is lifted, dragged away or cancelled.
 */
#include "ui/goods/HumbleGoodsSprite.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/GoodsItem.h"
#include "model/ItemDataCount.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kOverlayTag = 10;
constexpr int kTenThousand = 10000;
constexpr int kLongestCount = 10000000;
constexpr int kPeakStars = 9;
const Color4B kShade(0, 0, 0, 120);
const Color4B kSoftDark(0, 0, 0, 200);

const char* chestRim(IconSize size) {
    if (size == IconSize::LARGE) return "img_ui/bg_frame/se_frame60_2.png";
    return size == IconSize::MIDDLE ? "img_ui/bg_frame/se_frame48_2.png" : "img_ui/bg_frame/se_frame42_2.png";
}

} // namespace

HumbleGoodsSprite* HumbleGoodsSprite::create(int id, int count, float scale, bool onRight, bool graded) {
    return createRef<HumbleGoodsSprite>(id, count, scale, onRight, graded);
}

HumbleGoodsSprite* HumbleGoodsSprite::create(ItemDataCount* item, float scale, bool onRight, bool graded) {
    // Only the id and the count are read, so the item need not outlive the call, but it must not
    // be null.
    return create(item->goodID, item->count, scale, onRight, graded);
}

bool HumbleGoodsSprite::init(int id, int count, float scale, bool onRight, bool graded) {
    if (!Sprite::init()) return false;
    // These are set before build, which reads the scale and the side of the count.
    iconScale = scale;
    countOnRight = onRight;
    qualityFrame = graded;
    setCascadeOpacityEnabled(true);
    build();
    updataShow(id, count);
    return true;
}

// Parts with the same z are drawn in the order in which they are added: picture, mark, strip, rim,
// count. The stars come early but have z 5, so they lie over the rest.
void HumbleGoodsSprite::build() {
    const IconSize kind = iconSize(iconScale);
    const IconFrame frame = plainIconFrame(kind);
    frameSprite = uiPicture(frame.ground);
    const Size size = frameSprite->getContentSize();
    const Vec2 middle(size.width / 2, size.height / 2);
    const Vec2 foot(middle.x, 4);
    setContentSize(size);
    addPart(this, frameSprite, middle);
    itemImage = addPart(frameSprite, itemSprite(0), middle);
    itemImage->setScale(iconScale);
    fragmentMark = addPart(frameSprite, uiPicture(brokenMark(kind)), middle, false);
    starSprite = addPart(frameSprite, uiPicture(starPicture(1)), foot, true, 5);
    starSprite->setAnchorPoint(0.5f, 0);
    starSprite->setScale(iconScale);

    const Size picture = itemImage->getContentSize();
    countStrip = LayerColor::create(kShade, picture.width, picture.height / 4);
    countStrip->setScale(iconScale);
    addPart(frameSprite, countStrip, Vec2(middle.x - picture.width * iconScale / 2, foot.y));
    // setFrame finds the rim again by this tag.
    addPart(frameSprite, uiPicture(frame.rim), middle)->setTag(kOverlayTag);

    countLabel = iconLabel("10", 12, Color4B::WHITE, kSoftDark);
    addPart(frameSprite, countLabel, foot);
    countLabel->setAnchorPoint(0.5f, 0);
    if (countOnRight) setNumLabOnTheRight();
}

void HumbleGoodsSprite::setFrame(const IconFrame& frame) {
    uiSetPicture(frameSprite, frame.ground);
    uiSetPicture(static_cast<Sprite*>(frameSprite->getChildByTag(kOverlayTag)), frame.rim);
}

void HumbleGoodsSprite::takeItem(int id, int count) {
    goodsCount = count;
    goods.setGoods(id);
    // Hidden first, so that nothing of the former item stays; the caller shows again what the new
    // one needs.
    for (Node* node : std::initializer_list<Node*>{starSprite, countLabel, countStrip}) node->setVisible(false);
}

void HumbleGoodsSprite::updataShow(int id, int count) {
    takeItem(id, count);
    const IconSize size = iconSize(iconScale);
    // Consumables get the plain frame instead of a graded one. Without qualityFrame the frame
    // stays as it was last set.
    if (qualityFrame) setFrame(goods.isConsume() ? plainIconFrame(size) : gradedIconFrame(size, goods.GetUIBgFrame()));
    itemImage->setVisible(goods.isGoods());
    // For an id that is no goods the icon ends here as an empty frame, with picture, stars and
    // count hidden.
    if (!goods.isGoods()) return;
    showItem(itemImage, id);
    if (goods.isConsume()) return showCount();
    starSprite->setVisible(goods.GetGoodsStar() > 0);
    if (starSprite->isVisible()) uiSetPicture(starSprite, starPicture(goods.GetUIStar()));
}

// A single piece shows no number. On the right the count needs no strip behind it.
void HumbleGoodsSprite::showCount() {
    countLabel->setVisible(goodsCount > 1);
    countStrip->setVisible(goodsCount > 1 && !countOnRight);
    if (countOnRight) {
        countLabel->setString(numIsFold ? Fmt("x%s", IntToStringEx(goodsCount)) : Fmt("x%d", goodsCount));
        return;
    }
    // Folded, 10000 is still written out and 10001 becomes 1 with the unit text. Unfolded, that
    // starts above 10,000,000. The division drops the rest, so 25999 folds to 2.
    const bool isLong = goodsCount > (numIsFold ? kTenThousand : kLongestCount);
    countLabel->setString(isLong ? Fmt("%d%s", goodsCount / kTenThousand, LL("cnwan")) : IntToString(goodsCount));
}

// Differs from updataShow in three ways: an unknown item keeps its fallback picture instead of an
// empty frame, consumables and small icons get the rim of chestRim, and the count goes through
// IntToStringEx whatever countOnRight and numIsFold say.
void HumbleGoodsSprite::updataRewardShow(int id, int count) {
    takeItem(id, count);
    const IconSize size = iconSize(iconScale);
    if (qualityFrame) {
        const bool isPlain = goods.isConsume();
        IconFrame frame = isPlain ? plainIconFrame(size) : gradedIconFrame(size, goods.GetUIBgFrame());
        if (isPlain || size == IconSize::SMALL) frame.rim = chestRim(size);
        setFrame(frame);
    }
    itemImage->setVisible(true);
    showItem(itemImage, id);
    if (goods.isConsume()) {
        countLabel->setVisible(count > 1);
        countStrip->setVisible(count > 1);
        return countLabel->setString(IntToStringEx(count));
    }
    starSprite->setVisible(goods.GetGoodsStar() > 0);
    if (!starSprite->isVisible()) return;
    // Items with dianfeng set show nine stars here, whatever their own number is.
    uiSetPicture(starSprite, starPicture(goods.getGoodAttr()->dianfeng ? kPeakStars : goods.GetGoodsStar()));
}

// At the small size both numbers give the same frame. With qualityFrame on, the next update
// replaces this look.
void HumbleGoodsSprite::setSpecialShow(bool special) { setFrame(setIconFrame(iconSize(iconScale), special ? 12 : 1)); }

// Called from build or later on. It moves the label only; the "x" and the hidden strip follow with
// the next updataShow.
void HumbleGoodsSprite::setNumLabOnTheRight() {
    countOnRight = true;
    const Size size = getContentSize();
    const float drop = iconSize(iconScale) == IconSize::LARGE ? 4 : 0;
    // The top right corner is the anchor, so longer numbers grow to the left. It lies 3 below the
    // frame's top edge, or 7 on a large icon.
    countLabel->setAnchorPoint(1, 1);
    countLabel->setPosition(size.width - 6, size.height - 3 - drop);
}

void HumbleGoodsSprite::setNumIsFold() {
    numIsFold = true;
    // Rewrites the present text at once; whether it is visible stays as the last update left it.
    countLabel->setString(IntToStringEx(goodsCount));
}

void HumbleGoodsSprite::setThisSwallow(bool on) {
    swallowTouches = on;
    setSwallow(on);
}

void HumbleGoodsSprite::setShowGoods(bool shown) {
    // Frame and stars are left alone, and the next update decides anew about these three.
    for (Node* node : std::initializer_list<Node*>{itemImage, countLabel, countStrip}) node->setVisible(shown);
}

int HumbleGoodsSprite::isGoodHero() { return std::max(goods.GetHeroId(), 0); }

int HumbleGoodsSprite::isGoodFashion() {
    // isGoods is asked first, so the attributes are read only for an id that has them.
    return goods.isGoods() && goods.getGoodAttr()->shizhuang > 0 ? goods.getGoodsId() : 0;
}

// --- taps -----------------------------------------------------------------

bool HumbleGoodsSprite::onTouchBegan(Touch* touch, Event*) {
    pressed = false;
    if (!touchEnabled || !isShownWhole(this)) return false;
    pressed = isTouched(frameSprite, touch);
    // A swallowing listener that claims a touch keeps it from those behind it, so with
    // swallowTouches on a miss must be refused. Otherwise a miss is claimed too, but pressed stays
    // false and the later steps ignore it.
    return pressed || !swallowTouches;
}

void HumbleGoodsSprite::onTouchMoved(Touch* touch, Event*) {
    // Once dropped, the press does not come back when the finger returns to the icon.
    if (isDragged(touch) || !isTouched(frameSprite, touch)) pressed = false;
}

void HumbleGoodsSprite::onTouchEnded(Touch*, Event*) {
    if (!std::exchange(pressed, false)) return;
    PlayEffect(0);
    // A callback goes before everything else. Without one the general is tried first, and the
    // item's dialog opens only if there is none.
    if (callback || !openGeneralOf(goods, orderOfScreen(this))) addGoodsInfoLayer();
}

void HumbleGoodsSprite::onTouchCancelled(Touch*, Event*) { pressed = false; }

void HumbleGoodsSprite::addGoodsInfoLayer() {
    // The copy keeps the function alive while it runs, even if it sets another callback.
    if (const auto tapped = callback) return tapped(this);
    if (goods.isConsume())
        openConsumeInfo(goods.getGoodsId(), orderOfScreen(this));
    else if (goods.isGoods())
        openItemInfo(goods, orderOfScreen(this));
}
