/*
 * Builds the icon once, with its possible marks mostly hidden, and afterwards just switches
 * pictures, texts and visibility. byId decides which updates get through: the ones for owned items
 * return at once on an icon by id, and the one for an id with a count returns on an owned one. The
 * overload that takes both an item and an id flips byId first and then passes on to the matching
 * update. Touches set pressed, and a touch that ends with it still set runs the callback or
 * onTapped().
 */
#include "ui/goods/GoodsElemSprite.h"

#include "core/ChessSound.h"
#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/HistoryGoods.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kCountFont = "fonts/simhei.ttf";
constexpr int kSpecialFrame = 12;
constexpr int kSpecialMiddleFrame = 5;
constexpr int kTenThousand = 10000;
const Color4B kDark(17, 17, 17, 255);
const Color4B kGreen(0, 255, 0, 255);
const Color4B kPale(240, 240, 240, 255);

} // namespace

GoodsElemSprite* GoodsElemSprite::create(int goodsId, int count, float scale, bool warItem) {
    return createRef<GoodsElemSprite>(goodsId, count, scale, warItem);
}

GoodsElemSprite* GoodsElemSprite::create(HistoryGoods* goods, float scale) {
    return createRef<GoodsElemSprite>(goods, scale);
}

// --- building -------------------------------------------------------------

bool GoodsElemSprite::init(int id, int count, float scale, bool warItem) {
    // These fields must be set before start(), because build() reads the count and the frame
    // choice.
    goodsId = id;
    goodsCount = count;
    warItemFrame = warItem;
    return start(scale);
}

bool GoodsElemSprite::init(int id, int value, int flag, float scale) {
    goodsId = id;
    plusValue = value;
    plusFlag = flag;
    return start(scale);
}

bool GoodsElemSprite::init(HistoryGoods* item, float scale) {
    // Must come before start() and updateSprite(): the first would treat the icon as one by id,
    // the second would ignore the item.
    byId = false;
    goodsCount = 1;
    if (!start(scale)) return false;
    updateSprite(item);
    return true;
}

bool GoodsElemSprite::start(float scale) {
    if (!Sprite::init()) return false;
    iconScale = scale;
    setCascadeOpacityEnabled(true);
    build();
    if (byId) {
        showNode(expBarBg, false);
        showNode(starSprite, false);
        showNode(itemImage, true);
    }
    return true;
}

void GoodsElemSprite::build() {
    const IconSize kind = iconSize(iconScale);
    IconFrame frame = setIconFrame(kind, 1);
    // Only the large size has this frame. The update by id and count leaves the frame alone, so it
    // stays until something calls setFrame().
    if (warItemFrame && kind == IconSize::LARGE)
        frame = {"img_ui/bg_frame/war_item60.png", "img_ui/bg_frame/war_item60w.png"};
    frameSprite = uiPicture(frame.ground);
    const Size size = frameSprite->getContentSize();
    const Vec2 middle(size.width / 2, size.height / 2);
    setContentSize(size);
    addPart(this, frameSprite, middle);

    itemImage = addPart(frameSprite, itemSprite(0), middle, false);
    itemImage->setScale(iconScale);
    frameOverlay = addPart(frameSprite, uiPicture(frame.rim), middle);
    fragmentMark = addPart(frameSprite, uiPicture(brokenMark(kind)), middle, false);

    expBarBg = addPart(frameSprite, uiPicture("img_ui/actor_info/0_0036_icon4.png"), Vec2(middle.x, 6));
    expBarBg->setAnchorPoint(0.5f, 0);
    expBarFill = uiPicture("img_ui/actor_info/0_0035_icon3.png");
    expBarFill->setTag(1);
    // Anchored at its left end, so that setScaleX() in showGrowth() fills the bar from left to
    // right.
    expBarFill->setAnchorPoint(0, 0.5f);
    addPart(expBarBg, expBarFill, Vec2(1, expBarBg->getContentSize().height / 2));

    starSprite = addPart(frameSprite, uiPicture(starPicture(1)), Vec2(middle.x, middle.y - 21), true, 4);
    starSprite->setScale(iconScale);
    equippedMark = addPart(this, uiPicture("img_ui/actor_info/icon14.png"), middle, false);
    equippedMark->setScale(0.9f);
    // Needs starSprite placed and scaled, since the level stands on the upper edge of the stars.
    buildLabels(size);
    strengthenLight = addPart(frameSprite, makeStrengthenLight(iconScale), middle, false);
    selectedFrame = addPart(frameSprite, uiPicture("img_ui/bg_frame/selected.png"), middle, false);
    selectedFrame->setScale(iconScale);
}

void GoodsElemSprite::buildLabels(const Size& size) {
    const bool large = iconSize(iconScale) == IconSize::LARGE;
    // Half the drawn height above the centre of the stars: a picture 20 high at scale 0.5 adds 5.
    const float overStars = starSprite->getPositionY() + starSprite->getContentSize().height * iconScale / 2;
    levelBg = addPart(frameSprite, uiPicture("img_ui/treasure/levelbg.png"), Vec2(size.width - 5, overStars), false, 5);
    levelBg->setAnchorPoint(1, 0);
    levelLabel = iconLabel("", large ? 12 : 10, kGreen, kDark);
    levelLabel->setAnchorPoint(1, 0);
    addPart(levelBg, levelLabel, Vec2(levelBg->getContentSize().width, 0));

    // Without a plus or a count above 1 no label is made here; showCount() makes it when one is
    // needed.
    if (goodsCount > 1 || plusFlag) {
        const std::string text = plusFlag ? Fmt("%s+", IntToStringEx(plusValue)) : IntToStringEx(goodsCount);
        countLabel = iconLabel(text, large ? 14 : 12, Color4B::WHITE, Color4B::BLACK);
        countLabel->setAnchorPoint(1, 1);
        addPart(frameSprite, countLabel, Vec2(size.width - 12, size.height - 6));
    }
    strengthenLabel = iconLabel("", 14, kPale, kDark);
    strengthenLabel->setAnchorPoint(1, 1);
    addPart(frameSprite, strengthenLabel, Vec2(size.width - 7, size.height - 5), false);
}

// --- what it shows --------------------------------------------------------

bool GoodsElemSprite::hasItem() const { return goods && goods->getGoodsId() > 0; }

void GoodsElemSprite::setFrame(const IconFrame& frame) {
    uiSetPicture(frameSprite, frame.ground);
    uiSetPicture(frameOverlay, frame.rim);
}

// Updates call this first and then turn on what the new item has, so no mark is left from the one
// before.
void GoodsElemSprite::hideMarks() {
    for (Node* mark : std::initializer_list<Node*>{strengthenLabel, levelBg, equippedMark, strengthenLight})
        mark->setVisible(false);
}

void GoodsElemSprite::updateSprite(HistoryGoods* item) {
    if (byId) return;
    // Set before the rest because hasItem() reads it. A null item, or one whose id is not above 0,
    // leaves an empty frame with goodsId 0.
    goods = item;
    fragmentMark->setVisible(goods && goods->getTatter() == 1);
    setFrame(gradedIconFrame(iconSize(iconScale), goods ? goods->GetUIBgFrame() : 0));
    hideMarks();
    itemImage->setVisible(hasItem());
    goodsId = hasItem() ? goods->getGoodsId() : 0;
    if (hasItem()) {
        showItem(itemImage, goodsId);
        showGrowth();
    } else {
        expBarBg->setVisible(false);
        starSprite->setVisible(false);
    }
    updateSelected();
}

// Expects hasItem() to hold, as it reads goods without a test. Stars and experience bar exclude
// each other: treasures and outfits may have stars, other kinds have the bar, and an accessory
// that is no treasure has neither.
void GoodsElemSprite::showGrowth() {
    const int kind = goods->GetGoodsType();
    const bool hasStars = goods->isTreasure() || kind == GoodsItem::outfit;
    starSprite->setVisible(hasStars && goods->GetGoodsStar() != 0);
    if (starSprite->isVisible()) uiSetPicture(starSprite, starPicture(goods->GetUIStar()));
    expBarBg->setVisible(!hasStars && kind != GoodsItem::accessory);
    // Experience counts in hundredths of the bar: 45 fills 0.45 of it, 130 is cut to 1. At the
    // highest level the bar is full whatever the experience.
    const float filled = static_cast<float>(goods->getGoodsExp()) / 100;
    expBarFill->setScaleX(goods->GetLvIsMax() ? 1 : std::clamp(filled, 0.0f, 1.0f));
    showStrength(strengthenLabel, strengthenLight, goods->getStrengLv());
    equippedMark->setVisible(goods->wearer > 0);
    // The label is a child of this plate and hides with it, so "Lv0" may be written below without
    // being seen.
    levelBg->setVisible(goods->getTreasureLv() > 0);
    levelLabel->setString(Fmt("Lv%d", goods->getTreasureLv()));
}

void GoodsElemSprite::updateSprite(HistoryGoods* item, bool showMark) {
    updateSprite(item);
    // Has to follow the update, which turns the mark on for an item with a wearer.
    if (!showMark) equippedMark->setVisible(false);
}

// Does not change byId, so the icon still accepts an owned item afterwards.
void GoodsElemSprite::updateSprite(int id, bool) {
    if (byId) return;
    const IconSize size = iconSize(iconScale);
    plusValue = plusFlag = goodsCount = 1;
    goodsId = id;
    setFrame(setIconFrame(size, size == IconSize::MIDDLE ? 5 : 1));
    showItem(itemImage, id);
    itemImage->setVisible(true);
    hideMarks();
    starSprite->setVisible(false);
    showNode(countLabel, false);
    updateSelected();
}

void GoodsElemSprite::updateSprite(int id, int count, int flag) {
    if (!byId) return;
    goodsId = id;
    goodsCount = plusValue = count;
    plusFlag = flag;
    itemImage->setVisible(id > 0);
    if (id > 0) showItem(itemImage, id);
    showCount();
    // An id without an entry simply shows no stars.
    const GoodsItem* item = vxData->m_mGoodsItem[id];
    const int stars = item ? item->GetUIStar() : 0;
    starSprite->setVisible(stars != 0);
    if (stars) uiSetPicture(starSprite, starPicture(stars));
    hideMarks();
    updateSelected();
}

void GoodsElemSprite::showCount() {
    showNode(countLabel, goodsCount > 1);
    // A count of 0 or 1 shows nothing, even with plusFlag set.
    if (goodsCount < 2) return;
    // "At least so much" may be rounded down, and five digits with a plus are wider than the icon.
    const std::string number = plusFlag && goodsCount >= kTenThousand
                                   ? Fmt("%d%s", goodsCount / kTenThousand, LL("cnwan"))
                                   : IntToStringEx(goodsCount);
    // With the flag, 25999 becomes 25999 / 10000 = 2, the unit and a "+"; 9999 keeps its digits
    // and gets the "+". Without the flag IntToStringEx() receives the whole 25999.
    const std::string text = plusFlag ? number + "+" : number;
    // An existing label keeps its font size and place, also when buildLabels() made it; those
    // below apply to a label made here.
    if (countLabel) {
        countLabel->enableOutline(Color4B::BLACK, 1);
        return countLabel->setString(text);
    }
    const Size size = frameSprite->getContentSize();
    countLabel = iconLabel(text, iconSize(iconScale) == IconSize::LARGE ? 16 : 14, Color4B::WHITE, Color4B::BLACK);
    countLabel->setFont(getRespath(kCountFont, 0, 1));
    if (!plusFlag) countLabel->enableShadow(Color4B::BLACK, Vec2(1, -1));
    countLabel->setAnchorPoint(1, 1);
    addPart(frameSprite, countLabel, Vec2(size.width - 4, size.height - 6));
}

void GoodsElemSprite::updateSprite(HistoryGoods* item, int id, int count) {
    if (item) {
        if (byId) showNode(countLabel, false);
        // Cleared before the call, since updateSprite(item) returns at once while it is set.
        byId = false;
        return updateSprite(item);
    }
    if (!byId) {
        // The update by id does not touch the bar, the fragment mark or the frame, so what the
        // owned item left there is cleared here.
        expBarBg->setVisible(false);
        fragmentMark->setVisible(false);
        setFrame(setIconFrame(iconSize(iconScale), 1));
        goods = nullptr;
        byId = true;
    }
    updateSprite(id, count, 0);
}

void GoodsElemSprite::setSpecialShow(bool special) {
    const IconSize size = iconSize(iconScale);
    const int number = size == IconSize::MIDDLE ? kSpecialMiddleFrame : kSpecialFrame;
    // Switching it off gives frame 1, not the grade of an owned item; the next updateSprite() with
    // the item brings that back.
    setFrame(setIconFrame(size, special ? number : 1));
}

void GoodsElemSprite::hideStars() { starSprite->setVisible(false); }

void GoodsElemSprite::setSelected(bool on) {
    // Kept apart from the picture so that updates can apply it again.
    selected = on;
    updateSelected();
}

void GoodsElemSprite::updateSelected() { selectedFrame->setVisible(selected); }

// --- taps -----------------------------------------------------------------

bool GoodsElemSprite::onTouchBegan(Touch* touch, Event*) {
    pressed = false;
    if (!touchEnabled || !isShownWhole(getParent())) return false;
    // The touch is claimed even if it misses the icon; pressed alone decides whether its end
    // counts as a tap.
    pressed = isVisible() && isTouched(frameSprite, touch);
    return true;
}

void GoodsElemSprite::onTouchMoved(Touch* touch, Event*) {
    // Once lost, pressed does not return during the same touch, even if the finger slides back.
    if (supDrag && isDragged(touch)) pressed = false;
    if (pressed && !isTouched(frameSprite, touch)) pressed = false;
}

void GoodsElemSprite::onTouchEnded(Touch*, Event*) {
    if (!std::exchange(pressed, false)) return;
    // Runs a copy, so a callback that calls setCallback() does not destroy the function it is
    // running in.
    if (const auto tapped = callback) return tapped(this);
    onTapped();
}

void GoodsElemSprite::onTapped() {
    // An owned item's icon without a callback does nothing here; addGoodsInfoLayer() can still be
    // called for it directly.
    if (byId) addGoodsInfoLayer();
}

void GoodsElemSprite::onTouchCancelled(Touch*, Event*) { pressed = false; }

void GoodsElemSprite::addGoodsInfoLayer() {
    PlayEffect(0);
    if (byId && goodsId > 0) openConsumeInfo(goodsId, orderOfScreen(this));
    if (!byId && hasItem()) openItemInfo(*goods, orderOfScreen(this));
}
