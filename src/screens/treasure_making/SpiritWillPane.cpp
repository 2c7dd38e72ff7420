/*
 * Shows a recipe that merges five generals and up to two kinds of goods into another general, and
 * sends the merge to the server. The slots are built once in initElemShow; after that chooseChild
 * stores the index of a recipe and refreshShow fills the same slots anew. A press takes the ids
 * from the recipe itself, not from the slots. The reply is booked into history first, and the pane
 * is then redrawn from it.
 */
#include "screens/treasure_making/SpiritWillPane.h"

#include "core/ChessApplication.h"
#include "core/SpriteGray.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "screens/general_growth/ActorRecruitOrJobUpLayer.h"
#include "screens/treasure_making/RuleLayers.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/goods/ItemIconParts.h"

namespace {

// The index here is the key in a recipe's target_hero, which refreshShow reads from 0 to 4, so a
// change of order moves the generals on the screen.
constexpr Vec2 kMaterialPlaces[] = {{283, 343}, {152, 266}, {414, 266}, {181, 150}, {385, 150}};
constexpr Vec2 kTargetPlace{283, 235};
constexpr Vec2 kItemPlaces[] = {{141, 70}, {345, 70}}; // their lower left corners
constexpr Vec2 kRulePlace{536, 424}, kTitlePlace{283, 430}, kComposePlace{283, 45};
// The cut starts 80 from the left and 28 from the top of the face picture; at a scale of 0.6 its
// 124 by 124 become 74.4 by 74.4.
constexpr Rect kFaceCut{80, 28, 124, 124};
constexpr float kFaceScale = 0.6f, kItemScale = 0.4f;
constexpr Color3B kTargetTint{120, 170, 255};

// Face and hat have the colours of the words over them.
void addWordGround(Node* pane, const Vec2& middle) {
    constexpr float kWidth = 92, kHeight = 22;
    LayerColor* ground = LayerColor::create(Color4B(0, 0, 0, 170), kWidth, kHeight);
    // A LayerColor is placed by its lower left corner whatever its anchor, so half its size, 46 by
    // 11, is taken off to centre it.
    ground->setPosition(middle - Vec2(kWidth, kHeight) / 2);
    pane->addChild(ground);
}

void setGrey(Node* node, bool grey) { grey ? addSpriteGray(node) : removeSpriteGray(node); }

} // namespace

// --- layout ---------------------------------------------------------------------

void SpiritWillPane::initElemShow() {
    addPicture(this, "img_ui/treasure/new/1/frame_2.png", kBannerPlace, kAtTop);
    for (const char* picture : {"new/1/cont_6", "Strengthen/cont_2", "new/1/pic_2"})
        addPicture(this, Fmt("img_ui/treasure/%s.png", picture), kTargetPlace);

    // The number is taken before the new slot is pushed, so the materials get 0 to 4 and the
    // target, made next, gets 5.
    for (const Vec2& place : kMaterialPlaces) materials.push_back(addGeneralSlot(std::ssize(materials), place));
    target = addGeneralSlot(std::ssize(materials), kTargetPlace);
    // Tint and level text of the target are set only here, because showGeneral changes nothing but
    // face and name.
    target.frame->setColor(kTargetTint);
    target.level->setString("100");
    for (const Vec2& place : kItemPlaces) items.push_back(addItemSlot(std::ssize(items), place));

    addLabel(this, LL("xuanzehechengwujiang"), {.color = kHintColour, .anchor = kAtTop}, kTitlePlace);
    addButton(this, "willRule", {.picture = "img_ui/treasure/new/1/icon_3.png"}, kRulePlace,
              [] { openScreen(createRef<WillRuleInfoLayer>()); });
    composeButton =
        addButton(this, "WillFaceItemMenu", {.picture = kRedButton}, kComposePlace, [this] { clickCompound(); });
    composeCaption = addCentred(composeButton, Sprite::create());
}

SpiritWillPane::GeneralSlot SpiritWillPane::addGeneralSlot(int position, const Vec2& place) {
    GeneralSlot slot{};
    slot.frame = addPicture(this, "img_ui/treasure/frame_item1.png", place);
    slot.face = uiAdd(this, Sprite::create(), place);
    slot.face->setScale(kFaceScale);
    const Vec2 halfHeight(0, middleOf(slot.frame).y);
    // One band lies at the top and one at the bottom, each with its middle 14 inside the edge. In
    // a frame 100 high they stand 36 above and below the centre; being 22 high, they leave 3 free
    // at the edge.
    for (const float side : {1, -1}) addWordGround(this, place + Vec2(0, side * (halfHeight.y - 14)));
    slot.level = addLabel(this, "", {.outline = Color4B::BLACK, .outlineWidth = 2, .anchor = kAtBottom},
                          place - halfHeight + Vec2(0, 2));
    slot.name = addLabel(
        this, "", {.size = 16, .color = {220, 155, 94}, .outline = Color4B::BLACK, .outlineWidth = 2, .anchor = kAtTop},
        place + halfHeight);
    slot.face->setName(Fmt("WillFaceSpr_%d", position));
    slot.level->setName(Fmt("WillFacenlv_%d", position));
    slot.name->setName(Fmt("WillFacenName_%d", position));
    return slot;
}

SpiritWillPane::ItemSlot SpiritWillPane::addItemSlot(int position, const Vec2& place) {
    ItemSlot slot{};
    // Icon and amount hang under one node, so that showGoods can hide both with a single call.
    slot.whole = uiAdd(this, Node::create(), place, kAtBottomLeft);
    slot.whole->setName(Fmt("WillItemMenu_%d", position));
    slot.icon = uiAdd(slot.whole, itemSprite(1), {}, kAtBottomLeft);
    slot.icon->setScale(kItemScale);
    // The content size leaves out the node's own scale, so it is multiplied by hand to put the
    // amount 5 to the right of the visible icon.
    const Size size = slot.icon->getContentSize() * kItemScale;
    slot.amount = addLabel(slot.whole, "0/0", {.anchor = kAtLeft}, {size.width + 5, size.height / 2});
    slot.amount->setName(Fmt("WillItemCnt_%d", position));
    return slot;
}

// --- showing --------------------------------------------------------------------

void SpiritWillPane::chooseChild(int child) {
    curChildIndex = child;
    refreshShow();
}

void SpiritWillPane::refreshShow() {
    // An index without a recipe falls back on a default one, so the slots are filled anew all the
    // same.
    const SpiritWill* listed = vxData->m_mSpiritWill[curChildIndex];
    const SpiritWill recipe = listed ? *listed : SpiritWill();
    for (int i = 0; i < std::ssize(materials); ++i) showMaterialGeneral(materials[i], recipe.target_hero[i]);
    showGeneral(target, recipe.heroid);
    showGoods(items[0], recipe.target_item_id_1, recipe.target_item_count_1);
    showGoods(items[1], recipe.target_item_id_2, recipe.target_item_count_2);

    // Once the target is owned, the caption changes and the button goes dead.
    const bool isToBeHad = !history->isOwnActor(recipe.heroid);
    uiSetPicture(composeCaption,
                 isToBeHad ? "img_ui/treasure/Strengthen/text_2_1.png" : "img_ui/treasure/Strengthen/text_13.png");
    composeButton->setEnabled(isToBeHad);
}

void SpiritWillPane::showGeneral(const GeneralSlot& slot, int heroId) {
    // Hero ids count from 1 and this table from 0, so hero 12 is entry 11. Face pictures also
    // count from 1: a face of 0 loads 1.png.
    ActorAttr* design = vxData->m_mDicHero[heroId - 1];
    uiSetPicture(slot.face, design ? Fmt("img/Face/%d.png", design->face + 1) : "img/Face/000000.png");
    // The slot's sprite is reused for each general, so the cut is given again after every change
    // of picture.
    slot.face->setTextureRect(kFaceCut);
    slot.name->setString(design ? design->getActorName() : "");
}

void SpiritWillPane::showMaterialGeneral(const GeneralSlot& slot, int heroId) {
    showGeneral(slot, heroId);
    // at() demands an existing entry, so the level is read only for an owned general; the others
    // show 0/99.
    const bool isOwned = history->isOwnActor(heroId);
    // Both states are set each time, or a slot greyed for one recipe would stay grey for the next.
    setGrey(slot.frame, !isOwned);
    setGrey(slot.face, !isOwned);
    slot.level->setString(Fmt("%d/99", isOwned ? history->actorMap.at(heroId - 1)->GetActorLv() : 0));
}

void SpiritWillPane::showGoods(const ItemSlot& slot, int goodsId, int needed) {
    // A recipe may need fewer than two kinds of goods: a need of 0, or goods that the table
    // doesn't know, hides the whole slot.
    slot.whole->setVisible(needed > 0 && vxData->m_mGoodsItem[goodsId]);
    if (!slot.whole->isVisible()) return;
    showItem(slot.icon, goodsId);
    slot.amount->setString(Fmt("%d/%d", history->getConsumeNum(goodsId), needed));
}

// --- merging --------------------------------------------------------------------

void SpiritWillPane::clickCompound() {
    const SpiritWill* recipe = vxData->m_mSpiritWill[curChildIndex];
    if (!recipe) return;
    std::string heroIds;
    // The comma goes before each id but the first: 3, 8 and 20 become 3,8,20, and the brackets are
    // added below.
    for (const auto& [position, heroId] : recipe->target_hero)
        heroIds += Fmt("%s%d", heroIds.empty() ? "" : ",", heroId);
    SendNetHcwjRequest(recipe->heroid, "[" + heroIds + "]");
}

// The hero id travels with the callback, so merged announces the general that was asked for even
// if another recipe has been chosen by then.
void SpiritWillPane::SendNetHcwjRequest(int heroId, const std::string& heroObj) {
    ITools::getInstance()->call("heroMerge", NetForm::ofPlayer().add("heroObj", heroObj).add("heroID", heroId, kQuoted),
                                this, [this, heroId](const Json::Value& result) { merged(heroId, result); },
                                {.tag = "Treasure_HCWJ"});
}

// Here "goods" tells what is left, not what was gained.
void SpiritWillPane::merged(int heroId, const Json::Value& result) {
    // The count is overwritten, not reduced: with 30 held and 20 spent the reply says 10, and 10
    // is stored. Entries without whole numbers for both fields are passed over.
    for (const Json::Value& left : jsonMember(result, "goods"))
        if (jsonMember(left, "goodID").isInt() && jsonMember(left, "count").isInt())
            history->consumableCounts[jsonInt(left, "goodID")] = jsonCount(left, "count");
    // A general that the hero table doesn't know is left out, since nothing could describe it.
    for (const Json::Value& general : jsonMember(result, "hero"))
        if (vxData->m_mDicHero[jsonCount(general, "heroID") - 1])
            history->initNetHeroElem(history->playerInfo->addHero(general), true, -1, nullptr, false);
    openScreen(ActorRecruitOrJobUpLayer::create(heroId));
    // Comes after the booking, so that levels, amounts and the button follow the new holdings.
    refreshShow();
}
