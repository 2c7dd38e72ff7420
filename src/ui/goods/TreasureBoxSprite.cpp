/*
 * Draws a slot that holds a treasure, a counted item or nothing but a mark, and can change between
 * these later. initControl turns the members set by init into a Look, from which the child nodes
 * are built once and stored by name in namedNodes. Afterwards the update methods only swap
 * pictures and texts and switch visibility by those names. goods, goodsId and style also decide
 * whether a tap counts and what it opens, so the members and the visible nodes must change
 * together.
 */
#include "ui/goods/TreasureBoxSprite.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr const char* kLargeFrame = "img_ui/treasure/new/1/cont_1.png";
constexpr const char* kSmallFrame = "img_ui/treasure/new/1/cont_1_1.png";
constexpr const char* kTargetMark = "img_ui/treasure/icon1.png";
// The one style whose empty slot takes taps, and also the last for which setIsNULL brings the mark
// back.
constexpr int kMaterialStyle = 3;
const Color4B kDark(17, 17, 17, 255);
const Color4B kPale(240, 240, 240, 255);
const Color4B kGreen(0, 255, 0, 255);

// What stands in an empty slot.
const char* emptyMark(int style) {
    // Any style other than 1 and 2 gets the last picture, including those above 3.
    if (style == 1) return "img_ui/treasure/icon2.png";
    return style == 2 ? kTargetMark : "img_ui/treasure/new/2/icon_1.png";
}

// Type 0 still needs a picture, because the node is built hidden and shown later. It borrows that
// of type 1.
std::string typePicture(int typeId) { return Fmt("img_ui/treasure/compose/%d.png", std::max(typeId, 1)); }

} // namespace

// How a slot begins.
struct TreasureBoxSprite::Look {
    int goodsId = 0;
    int star = 0;
    int strength = 0;
    int type = 0;
    int style = 0;
    bool isLarge = false;
    float scale = 0.8f;
    Vec2 middle;
};

// The number of arguments decides their meaning: create(5, 2) is two of goods 5, create(5, 2, 0)
// is an empty slot of style 5 with star 2.
TreasureBoxSprite* TreasureBoxSprite::create(int style, int star, int largeFrame) {
    return createRef<TreasureBoxSprite>(style, star, 0, largeFrame);
}

TreasureBoxSprite* TreasureBoxSprite::create(int style, int star, int typeId, int largeFrame) {
    return createRef<TreasureBoxSprite>(style, star, typeId, largeFrame);
}

TreasureBoxSprite* TreasureBoxSprite::create(int goodsId, int count) {
    return createRef<TreasureBoxSprite>(goodsId, count);
}

TreasureBoxSprite* TreasureBoxSprite::create(HistoryGoods* goods) { return createRef<TreasureBoxSprite>(goods); }

bool TreasureBoxSprite::init(int newStyle, int star, int type, int large) {
    style = newStyle;
    slotStar = star;
    typeId = type;
    largeFrame = large;
    return initControl();
}

bool TreasureBoxSprite::init(int id, int number) {
    goodsId = id;
    count = number;
    return initControl();
}

bool TreasureBoxSprite::init(HistoryGoods* treasure) {
    goods = treasure;
    return initControl();
}

// --- building -------------------------------------------------------------

bool TreasureBoxSprite::initControl() {
    if (!Sprite::init()) return false;
    Look look;
    // A treasure goes before a goods id, and both go before the empty slot. Only the empty slot
    // looks at largeFrame, so the other two begin with the small frame.
    if (goods) {
        look.goodsId = goods->getGoodsId();
        look.star = goods->GetUIStar();
        look.strength = goods->getStrengLv();
    } else if (goodsId > 0) {
        look.goodsId = goodsId;
    } else {
        look.star = slotStar;
        look.type = typeId;
        // A negative style counts as 0, which gets no mark in addPictures.
        look.style = std::max(style, 0);
        look.isLarge = largeFrame > 0;
        look.scale = look.isLarge ? 0.9f : 0.8f;
    }
    addPictures(look);
    addLabels(look);
    return true;
}

// The name is the only way back to the node for show and picture. The same name used again
// replaces the entry, but does not remove the old node.
Node* TreasureBoxSprite::keep(const char* name, Node* parent, Node* node, const Vec2& place, bool shown, int z) {
    return namedNodes[name] = addPart(parent, node, place, shown, z);
}

void TreasureBoxSprite::addPictures(const Look& look) {
    frameNode = keep("bgSp", this, uiPicture(look.isLarge ? kLargeFrame : kSmallFrame), Vec2(), true, 0);
    frameNode->setAnchorPoint(0, 0);
    // Must come before any place is computed, here and in addLabels. This size stays that of the
    // slot, whatever frame is shown later.
    setContentSize(frameNode->getContentSize());
    const Vec2 middle(getContentSize().width / 2, getContentSize().height / 2);
    // Without a style the node does not exist at all, so later code has to check for it or go
    // through show and picture.
    if (look.style) keep("questionMarkSp", frameNode, uiPicture(emptyMark(look.style)), middle, true, 3);
    keep("MaxSp", this, uiPicture("img_ui/treasure/lianhua/sign_1.png"), middle, false, 1);
    const bool hasGoods = look.goodsId > 0;
    // Built even when there are no goods, since updateTBoxShow fetches this node and uses it
    // without a check.
    keep("goodsImgSp", frameNode, itemSprite(look.goodsId), middle, hasGoods, 0)->setScale(look.scale);
    keep("psSp", frameNode, uiPicture(brokenMark(look.isLarge ? IconSize::LARGE : IconSize::MIDDLE)), middle, false, 0);
    keep("starSp", frameNode, uiPicture(starPicture(look.star)), middle - Vec2(0, 22), look.star > 0, 2);
    keep("typeImgSp", frameNode, uiPicture(typePicture(look.type)), middle, look.type > 0, 1)->setScale(look.scale);
}

void TreasureBoxSprite::addLabels(const Look& look) {
    const Size size = getContentSize();
    const Vec2 middle(size.width / 2, size.height / 2);
    const Vec2 corner(size.width, size.height);
    Node* number =
        keep("numLab", frameNode, makeLabel(Fmt("%d", count), {.size = 14}), corner - Vec2(3, 3), count > 1, 0);
    number->setAnchorPoint(1, 1);
    // Shares the upper right corner with the amount. The two forms of updateTBoxShow each hide the
    // other's label, so the two do not overlap there.
    Label* strength = iconLabel(Fmt("+%d", look.strength), 14, kPale, kDark);
    keep("strLvLab", frameNode, strength, corner - Vec2(5, 5), look.strength > 0, 0)->setAnchorPoint(1, 1);

    // The stars take the whole lower edge.
    Node* badge =
        keep("labLevel", frameNode, uiPicture("img_ui/treasure/levelbg.png"), Vec2(4, size.height - 5), false, 5);
    badge->setAnchorPoint(0, 1);
    // A child of the badge, so that it appears and vanishes with it and needs no entry in
    // namedNodes.
    Label* level =
        addPart(badge, iconLabel("", look.isLarge ? 12 : 10, kGreen, kDark), Vec2(badge->getContentSize().width, 0));
    level->setAnchorPoint(1, 0);
    // updateTBoxShow finds the label by this name.
    level->setName("lab");

    keep("strArmElem", frameNode, makeStrengthenLight(look.scale), middle, false, 0);
    keep("maskSp", frameNode, uiPicture("img_ui/treasure/new/1/mask_1.png"), middle, false, 0)->setScale(look.scale);
}

// --- what it shows --------------------------------------------------------

void TreasureBoxSprite::show(std::initializer_list<const char*> names, bool shown) {
    // Names without a node are passed over, so callers may list parts that this slot was built
    // without.
    for (const char* name : names)
        if (const auto node = namedNodes.find(name); node != namedNodes.end()) node->second->setVisible(shown);
}

void TreasureBoxSprite::picture(const char* name, const std::string& path) {
    const auto node = namedNodes.find(name);
    // The cast is unchecked: only names that were stored with a sprite may come here, not the
    // labels or the light.
    if (node != namedNodes.end()) uiSetPicture(static_cast<Sprite*>(node->second), path);
}

// The frames' pictures differ in size; all that is in the frame stands by the slot's.
void TreasureBoxSprite::showFrame(const std::string& path) {
    picture("bgSp", path);
    // Must follow the change of picture, which brings the new picture's own size along.
    frameNode->setContentSize(getContentSize());
}

const char* TreasureBoxSprite::standardFrame() const { return largeFrame > 0 ? kLargeFrame : kSmallFrame; }

// The common first step of the empty states. It clears what a tap would open and takes back a
// frame set by an update. The question mark, mask, level and broken mark are left alone, so each
// caller decides about those it cares for.
void TreasureBoxSprite::forget() {
    goodsTag = -1;
    goodsId = typeId = 0;
    count = 1;
    goods = nullptr;
    showFrame(standardFrame());
    show({"MaxSp", "starSp", "goodsImgSp", "numLab", "strLvLab", "strArmElem", "typeImgSp"}, false);
}

void TreasureBoxSprite::setIsNULL() {
    forget();
    // Styles 1 to 3 get their mark back; a slot of style 0 or 4 stays bare.
    show({"questionMarkSp"}, style >= 1 && style <= kMaterialStyle);
    show({"maskSp", "labLevel", "psSp"}, false);
}

void TreasureBoxSprite::setIsMAX() {
    forget();
    show({"questionMarkSp"}, false);
    show({"MaxSp"}, true);
}

void TreasureBoxSprite::ArtificeRightNull() {
    forget();
    // Has no effect on a slot built with style 0, which has no such mark.
    show({"questionMarkSp"}, true);
}

void TreasureBoxSprite::resetAndUpdateStar(int star) {
    // Comes first, because it hides the stars that updateStarShow shows at the end.
    setIsNULL();
    // A slot built without a style gets its mark now. An existing one only has its picture changed
    // below, so repeated calls add no second node.
    if (!namedNodes.count("questionMarkSp")) {
        const Size size = frameNode->getContentSize();
        keep("questionMarkSp", frameNode, uiPicture(kTargetMark), Vec2(size.width / 2, size.height / 2), true, 1);
    }
    picture("questionMarkSp", kTargetMark);
    show({"questionMarkSp"}, true);
    updateStarShow(star);
}

void TreasureBoxSprite::updateStarShow(int star) {
    picture("starSp", starPicture(star));
    show({"starSp"}, true);
}

void TreasureBoxSprite::updateTypeShow(int type) {
    typeId = type;
    // For type 0 the old picture may stay, since the node is hidden anyway.
    if (typeId > 0) picture("typeImgSp", typePicture(typeId));
    show({"typeImgSp"}, typeId > 0);
}

void TreasureBoxSprite::updateTBoxShow(HistoryGoods* treasure) {
    // Null empties the slot, so a caller can pass on the result of a search that found nothing.
    if (!treasure) return setIsNULL();
    goods = treasure;
    goodsId = typeId = 0;
    count = 1;
    // Also used in a slot with a large frame. The slot's size does not change, and forget later
    // returns to the standard frame.
    showFrame(kSmallFrame);
    showItem(static_cast<Sprite*>(namedNodes["goodsImgSp"]), goods->getGoodsId());
    picture("starSp", starPicture(goods->GetUIStar()));
    show({"numLab", "typeImgSp", "questionMarkSp", "MaxSp"}, false);
    show({"goodsImgSp"}, true);
    show({"psSp"}, goods->getTatter() == 1);
    show({"starSp"}, goods->GetGoodsStar() > 0);
    // Relies on the types with which addLabels stored these two nodes.
    showStrength(static_cast<Label*>(namedNodes["strLvLab"]), static_cast<Armature*>(namedNodes["strArmElem"]),
                 goods->getStrengLv());
    show({"labLevel"}, goods->getTreasureLv() > 0);
    // Written even for level 0, where the badge around it is hidden.
    static_cast<Label*>(namedNodes["labLevel"]->getChildByName("lab"))->setString(Fmt("Lv%d", goods->getTreasureLv()));
}

void TreasureBoxSprite::updateTBoxShow(int id, int number) {
    // Must be cleared, because a tap asks for goods before goodsId and would open the former
    // treasure.
    goods = nullptr;
    goodsId = id;
    count = number;
    typeId = 0;
    showItem(static_cast<Sprite*>(namedNodes["goodsImgSp"]), id);
    static_cast<Label*>(namedNodes["numLab"])->setString(Fmt("%d", count));
    show({"questionMarkSp", "starSp", "typeImgSp", "strLvLab", "strArmElem", "labLevel"}, false);
    show({"goodsImgSp"}, true);
    // A single item shows no number, as when the slot was built.
    show({"numLab"}, count > 1);
}

void TreasureBoxSprite::updateDrawingShow(int frameKind, int markKind) {
    // 0 returns to the slot's own frame, 1 and 2 choose a drawing's frame, and other values leave
    // the frame as it is.
    if (frameKind == 0) showFrame(standardFrame());
    if (frameKind == 1 || frameKind == 2) showFrame(Fmt("img_ui/treasure/cont_%d.png", frameKind));

    const bool isDrawing = markKind == 1 || markKind == 2;
    // Marks 1 and 2 go on for any style, 0 only for a slot with a style, and other values stop
    // here with just the frame changed.
    if (!isDrawing && (markKind != 0 || style < 1)) return;
    if (!namedNodes.count("questionMarkSp")) return;
    picture("questionMarkSp", isDrawing ? Fmt("img_ui/treasure/icon_add%d.png", markKind) : emptyMark(style));
    // With mark 0 the picture of the empty slot is put back but stays hidden, and the goods
    // picture is shown. After (1, 2) the frame is cont_1 and the mark icon_add2 is visible.
    show({"questionMarkSp"}, isDrawing);
    show({"goodsImgSp"}, true);
    show({"typeImgSp"}, isDrawing && typeId > 0);
}

void TreasureBoxSprite::setIsMaskSp(bool masked) { show({"maskSp"}, masked); }

// --- taps -----------------------------------------------------------------

bool TreasureBoxSprite::onTouchBegan(Touch* touch, Event*) {
    tapArmed = false;
    if (!isShownWhole(this)) return false;
    // An empty slot reacts only with style 3. The touch is accepted even when it is not armed, so
    // its end still arrives but does nothing.
    tapArmed = (goods || goodsId > 0 || style == kMaterialStyle) && isTouched(frameNode, touch);
    return true;
}

void TreasureBoxSprite::onTouchMoved(Touch* touch, Event*) {
    // A drag, such as scrolling a list, is no tap, and moving back does not arm it again.
    if (isDragged(touch)) tapArmed = false;
}

void TreasureBoxSprite::onTouchEnded(Touch*, Event*) {
    if (!std::exchange(tapArmed, false)) return;
    // Called through a copy, so the function lives on if it replaces tapCallback or removes this
    // sprite. Nothing of this object is used after it.
    if (const auto tapped = tapCallback) return tapped(this);
    addInfoLayer();
}

void TreasureBoxSprite::onTouchCancelled(Touch*, Event*) { tapArmed = false; }

void TreasureBoxSprite::addInfoLayer() {
    if (goods) return openItemInfo(*goods);
    // Reached by an empty slot of style 3 without a callback, which has nothing to describe.
    if (goodsId < 1) return;
    Layer* dialog = ConsumeInfoLayer::create(goodsId, true);
    if (dialog) ChessApplication::getInstance()->AddFunctionLayer(dialog);
}
