/*
 * Turns item ids, scales and grades into picture paths, and builds the nodes and dialogs that the
 * item icons share. An icon first asks iconSize for its size, and the frame and mark functions
 * choose their files by it. Item pictures go through itemPicture, so new sprites and later changes
 * use the same fallback. The open functions create a dialog and hand it to ChessApplication at the
 * z they are given, which icons can take from orderOfScreen.
 */
#include "ui/goods/ItemIconParts.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/HistoryGoods.h"
#include "net/ITools.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "screens/items/GoodsInfoDialogLayer.h"

namespace {

constexpr const char* kLight = "strengthen_light";
constexpr const char* kLightFile = "ui_effect/strengthen_light/strengthen_light.ExportJson";
constexpr const char* kUnknownItem = "img/Items/1.png";
constexpr int kGeneralToLookAt = 2, kOutfitPage = 6;

const IconFrame kSmallFrame = {"img_ui/bg_frame/eq_frame42.png", "img_ui/bg_frame/eq_frame42w.png"};

// For "new_", 60 and 3 the ground is "img_ui/bg_frame/new_60/eq_frame60_3.png", and the rim is the
// same with "60w".
IconFrame numbered(const char* folder, int points, int number) {
    return {Fmt("img_ui/bg_frame/%s%d/eq_frame%d_%d.png", folder, points, points, number),
            Fmt("img_ui/bg_frame/%s%d/eq_frame%dw_%d.png", folder, points, points, number)};
}

IconFrame frameOf(const char* folder, IconSize size, int number) {
    // The small size has no numbered files, so folder and number are ignored.
    if (size == IconSize::SMALL) return kSmallFrame;
    return numbered(folder, size == IconSize::LARGE ? 60 : 48, number);
}

} // namespace

IconSize iconSize(float scale) {
    // Rounding to tenths spares an exact comparison of floats: 0.8f gives 8, and so does 0.84. A
    // scale of 0.9 gives 9 and counts as small, as does 1.2.
    const long tenths = std::lround(scale * 10);
    return tenths == 10 ? IconSize::LARGE : tenths == 8 ? IconSize::MIDDLE : IconSize::SMALL;
}

IconFrame plainIconFrame(IconSize size) {
    if (size == IconSize::LARGE) return {"img_ui/bg_frame/eq_frame60.png", "img_ui/bg_frame/eq_frame60w.png"};
    if (size == IconSize::MIDDLE) return {"img_ui/bg_frame/eq_frame48.png", "img_ui/bg_frame/eq_frame48w.png"};
    return kSmallFrame;
}

IconFrame gradedIconFrame(IconSize size, int number) { return frameOf("new_", size, number); }
IconFrame setIconFrame(IconSize size, int number) { return frameOf("eq_frame", size, number); }

const char* brokenMark(IconSize size) {
    if (size == IconSize::LARGE) return "img_ui/bg_frame/ps_72.png";
    return size == IconSize::MIDDLE ? "img_ui/bg_frame/ps_54.png" : "img_ui/bg_frame/ps_44.png";
}

// Zero and negative numbers give star1.png, so there is a usable name even for stars that stay
// hidden.
std::string starPicture(int stars) { return Fmt("img_ui/star/star%d.png", std::max(stars, 1)); }

std::string itemPicture(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    // The file is named by image_id, not by the goods id, so several items can share a picture.
    return item ? Fmt("img/Items/%d.png", item->image_id) : kUnknownItem;
}

// These lie with the game's own files, not with those of the interface.
Sprite* itemSprite(int goodsId) { return ITools::getInstance()->getSpriteWithPath(itemPicture(goodsId)); }

void showItem(Sprite* sprite, int goodsId) {
    uiSetTexture(sprite, ITools::getInstance()->getTextureWithPath(itemPicture(goodsId)));
}

void showStars(Sprite* sprite, const GoodsItem& item) {
    sprite->setVisible(item.star > 0);
    uiSetPicture(sprite, starPicture(item.GetUIStar()));
}

Label* iconLabel(const std::string& text, float size, const Color4B& color, const Color4B& outline) {
    Label* label = makeLabel(text, {.size = size});
    label->setTextColor(color);
    label->enableOutline(outline, 1);
    return label;
}

// Accepts null, for parts that an icon may not have.
void showNode(Node* node, bool shown) {
    if (node) node->setVisible(shown);
}

std::string strengthenLightFile() { return getRespath(kLightFile, 0, 1); }

Armature* makeStrengthenLight(float scale) {
    // The file must be loaded before create, which finds the armature by its name.
    ArmatureDataManager::getInstance()->addArmatureFileInfo(strengthenLightFile());
    Armature* light = Armature::create(kLight);
    light->setScale(scale);
    light->getAnimation()->play(strengthenMovement(0));
    return light;
}

const char* strengthenMovement(int level) {
    constexpr const char* kMovements[] = {"white", "green", "blue", "yellow", "purple"};
    // Each ten levels are one colour: 0 to 9 white, 10 to 19 green, 37 yellow (37 / 10 = 3), and
    // 40 or more purple. The clamp also keeps negative levels inside the table.
    return kMovements[std::clamp(level / 10, 0, 4)];
}

void showStrength(Label* label, Armature* light, int level) {
    label->setVisible(level > 0);
    light->setVisible(level > 0);
    // The hidden light keeps its old movement; the next level above 0 sets the right one.
    if (level < 1) return;
    label->setString(Fmt("+%d", level));
    light->getAnimation()->play(strengthenMovement(level));
}

// isVisible tells only about the node's own flag, so a hidden parent must be looked for all the
// way up.
bool isShownWhole(const Node* node) {
    for (; node; node = node->getParent())
        if (!node->isVisible()) return false;
    return true;
}

int orderOfScreen(const Node* node) {
    const Node* scene = Director::getInstance()->getRunningScene();
    for (; node && node->getParent(); node = node->getParent())
        if (node->getParent()->getParent() == scene) return node->getLocalZOrder();
    return 0;
}

void openConsumeInfo(int goodsId, int z) {
    ConsumeInfoLayer* dialog = ConsumeInfoLayer::create(goodsId, false);
    if (!dialog) return;
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    // The dialog offers use only if the item's own data allow it and the id is also in
    // m_mBagUseList.
    if (item && item->canUse == 1 && vxData->m_mBagUseList.count(goodsId)) dialog->setIsCanUse(1, nullptr, true);
    ChessApplication::getInstance()->AddFunctionLayer(dialog, z);
}

void openItemInfo(const HistoryGoods& goods, int z) {
    HistoryGoods shown = goods;
    Layer* dialog = GoodsInfoDialogLayer::create(&shown, GoodsInfoDialogLayer::kViewOnly);
    if (dialog) ChessApplication::getInstance()->AddFunctionLayer(dialog, z);
}

void openGoodsInfo(int goodsId, int z) {
    const HistoryGoods goods(goodsId);
    goods.isConsume() ? openConsumeInfo(goodsId, z) : openItemInfo(goods, z);
}

bool openGeneralOf(const HistoryGoods& goods, int z) {
    const bool isToken = goods.GetHeroId() > 0;
    // A token names its general through GetHeroId and an outfit through shizhuang; the token is
    // asked first. Anything else ends up below 1 and gives false.
    const int heroId = isToken ? goods.GetHeroId() : goods.isGoods() ? goods.getGoodAttr()->shizhuang : 0;
    if (heroId < 1) return false;
    ActorDetailsLayer* details = ActorDetailsLayer::create(heroId, nullptr, {}, true, kGeneralToLookAt);
    // True even without a dialog: the goods do belong to a general, so the caller must not open
    // the item's dialog instead.
    if (!details) return true;
    // A token opens page 0 with no outfit, an outfit opens kOutfitPage with its own goods id.
    details->isOnlyCheck(isToken ? 0 : kOutfitPage, isToken ? 0 : goods.getGoodsId());
    ChessApplication::getInstance()->AddFunctionLayer(details, z);
    return true;
}
