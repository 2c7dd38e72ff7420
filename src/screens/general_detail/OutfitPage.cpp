/*
 * Shows one outfit from a general's list beside his own look, with the bonuses that outfits open,
 * and sends the requests to wear, hide or show it. init builds the nodes once; refresh rebuilds
 * fashionList and fills them for the entry at fashionIndex, which turn and showOutfit move. The
 * model changes only when a reply arrives, through putOn or the handler in sendFashionState.
 * Requests keep their own copy of the general they were sent for, since the page may show another
 * by then.
 */
#include "screens/general_detail/OutfitPage.h"

#include "core/ChessApplication.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LoopingFigure.h"

namespace {

constexpr int kOutfitShown = 0, kOutfitHidden = 1;
constexpr int kPutOn = 1;
constexpr float kAttackSeconds = 2;
constexpr float kFigureReach = 50; // above its stand, where a tap counts
constexpr float kCaptionGap = 66;
constexpr Color3B kHintColor{123, 137, 167}, kAccentColor{208, 173, 97};
const Size kBonusView(404, 111);

// isOnlyOne is both a flag and a number: 0 marks a regular outfit, another value names the bonus
// group that isGroupOpen compares. An id without an item counts as regular.
bool isUnique(int itemId) {
    const GoodsItem* item = vxData->m_mGoodsItem[itemId];
    return item && item->isOnlyOne != 0;
}

// The regular ones first.
std::vector<int> listedOutfits(int heroId) {
    std::vector<int> itemIds;
    for (const auto& [itemId, view] : vxData->m_mShiZhuangView[heroId])
        if (view == 1) itemIds.push_back(itemId);
    // Stable, so that both halves keep the table's order: 3, 5, 8 with 3 unique becomes 5, 8, 3.
    std::stable_partition(itemIds.begin(), itemIds.end(), std::not_fn(isUnique));
    return itemIds;
}

// From the bag, or else as one of the player's generals wears it; null when he has none.
HistoryGoods* ownedOutfit(int itemId) {
    // The bag is searched first, so a spare copy is preferred to one that somebody wears. The
    // result points into the player's data and is not the caller's to delete.
    for (int i = 0; i < history->bagGoods.size(); ++i)
        if (history->bagGoods.elementAt(i)->getGoodsId() == itemId) return history->bagGoods.elementAt(i);
    for (const auto& [position, actorId] : history->ownHeroIndexList) {
        HistoryGoods* worn = history->actorMap.at(actorId)->equipSlots.at(HistoryActor::kOutfitSlot);
        if (worn->getGoodsId() == itemId) return worn;
    }
    return nullptr;
}

// Each regular outfit opens one more group of bonuses, a unique one the group that it names.
bool isGroupOpen(const HistoryActor& general, int group, bool ofUniqueOutfits) {
    int regular = 0;
    for (const auto& [itemId, power] : general.outfitItems) {
        if (!isUnique(itemId))
            ++regular;
        else if (ofUniqueOutfits && vxData->m_mGoodsItem[itemId]->isOnlyOne == group)
            return true;
    }
    // Groups count from 0: with two regular outfits, groups 0 and 1 are open and group 2 is not.
    // Unique outfits do not add to this count.
    return !ofUniqueOutfits && regular > group;
}

// It hangs from its origin, and is as high as it needs with the gap below it. outfitsNeeded: 0 says nothing.
Node* bonusRow(const Seid& effect, bool isOpen, int outfitsNeeded) {
    Node* row = Node::create();
    SeidElemSprite* icon = uiAdd(row, SeidElemSprite::create(1, 0.7f, 0), {1, 0}, kAtTopLeft);
    icon->updateShowById(effect.seid, 0, false);
    if (!isOpen) icon->setIconGray(true);
    const Size iconSize = icon->getContentSize();
    Label* name = addLabel(row, effect.sename,
                           {.size = 16, .color = isOpen ? kAccentColor : Color3B(200, 200, 200), .anchor = kAtLeft},
                           {iconSize.width + 9, -iconSize.height / 2});
    if (outfitsNeeded > 0)
        addLabel(name, LF("xuyaoshizhuang", outfitsNeeded), {.size = 14, .color = {242, 121, 42}, .anchor = kAtLeft},
                 {name->getContentSize().width + 10, middleOf(name).y});
    const Color3B textColor = isOpen ? Color3B(240, 240, 240) : Color3B(150, 150, 150);
    const Label* text = addLabel(row, effect.Info, {.size = 16, .color = textColor, .anchor = kAtTopLeft, .width = 388},
                                 {1, -6 - iconSize.height});
    // The text begins 6 below the icon, so 14 leaves a gap of 8 under it: an icon 40 high and a
    // text 20 high end at 66 in a row of 74. showBonuses stacks the rows by this height.
    row->setContentSize({kBonusView.width, std::floor(iconSize.height + text->getContentSize().height + 14)});
    return row;
}

// Answers the height of its lower edge.
float addHint(Node* page, const char* key, int firstAccent, int lastAccent, const Vec2& top) {
    Label* hint = addLabel(page, LL(key), {.size = 14, .anchor = kAtTop}, top);
    // Letters count from 0 and both accent ends are included, so 10 and 11 colour the eleventh and
    // twelfth. The positions belong to the wording of the text, which cannot change without them.
    // A null letter ends the loop.
    for (int i = 0; Sprite* letter = hint->getLetter(i); ++i)
        letter->setColor(i >= firstAccent && i <= lastAccent ? kAccentColor : kHintColor);
    return top.y - hint->getContentSize().height;
}

// The bag knows only the player's own general; a copy of him just looks the same.
void putOn(const ShownGeneral& who, HistoryGoods outfit) {
    // This points at the slot itself, which setGoods overwrites below. The old outfit therefore
    // has to be copied into the bag before the loop.
    HistoryGoods* former = (who.source() ? *who.source() : who.general()).equipSlots.at(HistoryActor::kOutfitSlot);
    history->packGoodsReduce(outfit.getGoodsId(), outfit.getNetIdS(), 1);
    if (former->isGoods()) history->bagGoods.addElement(new HistoryGoods(former));
    for (HistoryActor* general : who.withSource()) {
        HistoryGoods* slot = general->equipSlots.at(HistoryActor::kOutfitSlot);
        // Keeps the value already noted when the outfit was collected earlier.
        general->outfitItems.try_emplace(outfit.getGoodsId(), outfit.getGoodCE());
        slot->setGoods(&outfit);
        // Stored one higher than the actor's id.
        slot->wearer = general->actorId + 1;
        general->setFashionState(kOutfitShown);
        general->UpdataGoodEffect(1);
        history->LoadBattleActorImage(static_cast<short>(general->actorId));
    }
}

} // namespace

// --- building -------------------------------------------------------------------

bool OutfitPage::init() {
    // The order matters, as each part is placed from an earlier one: the first caption's right
    // edge sets the name plate, and the plate's right edge sets the second caption. The arrows
    // need the second stand, and the bonus list needs the height that addHintsAndButtons answers.
    const Label* caption = addStand(kOwnLook, "yuanshixinxiang", 326);
    const Vec2 corner(caption->getBoundingBox().getMaxX() + kCaptionGap, getContentSize().height - 84);
    Sprite* namePlate = addPicture(this, "img_ui/actor_info/cont_1.png", corner, kAtTopLeft);
    // The icon's ground is added later and begins 22 higher, so at equal order it would be drawn
    // over the plate.
    namePlate->setLocalZOrder(1);
    imgNameLab = addLabel(namePlate, "", {.size = 14, .color = {255, 241, 129}}, middleOf(namePlate));
    addStand(kOutfitLook, "juexingxinxiang", namePlate->getBoundingBox().getMaxX() + kCaptionGap);
    addIcon(namePlate);
    addArrows();
    addBonusList(addHintsAndButtons(namePlate));
    listenToTaps(this, [this](Touch* touch) { attackIfTapped(touch); });
    return true;
}

Label* OutfitPage::addStand(Look look, const char* caption, float x) {
    Label* label = addLabel(this, LL(caption), {.size = 16, .color = {233, 247, 255}, .anchor = kAtTopLeft},
                            {x, getContentSize().height - 90});
    // Everything hangs from the caption's measured box, so a longer translation moves the line and
    // the stand along with it.
    const Vec2 below(label->getBoundingBox().getMidX(), label->getBoundingBox().getMinY() - 2);
    addPicture(this, "img_ui/actor_info/line_1.png", below, kAtTop);
    stands[look] = addPicture(this, "img_ui/actor_info/icon_2.png", below - Vec2(0, 80), kAtTop);
    stands[look]->setName(look == kOwnLook ? "sImgSp" : "sImg1Sp");
    return label;
}

void OutfitPage::addIcon(const Sprite* namePlate) {
    Sprite* ground = addPicture(this, "img_ui/actor_info/cont_2.png",
                                {namePlate->getBoundingBox().getMidX(), getContentSize().height - 62}, kAtTop);
    const Vec2 place = middleOf(ground) + Vec2(0, 9);
    PictureButton* frame =
        addButton(ground, "outfitIcon", {.picture = "img_ui/actor_info/frame_1.png", .press = Press::none}, place,
                  [this] { describeOutfit(); });
    // Has no picture until refresh sets the texture of the shown item.
    goodsImgSp = addCentred(frame, Sprite::create());
    goodsImgSp->setScale(0.8f);
    // Both movements of the shine share this one node, so showButtons can hide or show them
    // together.
    ownedShine = uiAdd(ground, Node::create(), place);
    for (const int movement : {0, 1}) {
        Armature* figure = uiAdd(ownedShine, shine.play(), {});
        figure->getAnimation()->playWithIndex(movement);
        leaveAtEnd(figure);
    }
}

float OutfitPage::addHintsAndButtons(const Sprite* namePlate) {
    const Rect plate = namePlate->getBoundingBox();
    const float x = plate.getMidX();
    // y runs down the page: each hint answers its lower edge, the second starts 2 below the first,
    // and the buttons 6 below the second.
    float y = addHint(this, "shizhuanginfo", 10, 11, {x, plate.getMinY() - 97});
    y = addHint(this, "shizhuanginfo1", 2, 5, {x, y - 2}) - 6;

    // All three buttons get the same place, because showButtons leaves exactly one of them
    // visible.
    const auto add = [&](const char* name, const char* picture, const char* caption, std::function<void()> onTap) {
        return addButton(this, name, {.picture = picture, .captionPicture = caption, .anchor = kAtTop}, {x, y},
                         std::move(onTap));
    };
    jhMenuItem =
        add("jhMenuItem", "img_ui/actor_info/btn_1.png", "img_ui/actor_info/text_13.png", [this] { sendEquipment(); });
    menuItemHide = add("menuItemHide", "img_ui/actor_info/btn_2.png", "img_ui/actor_info/text_14.png",
                       [this] { sendFashionState(kOutfitHidden); });
    menuItemVis = add("menuItemVis", "img_ui/actor_info/btn_2.png", "img_ui/actor_info/text_15.png",
                      [this] { sendFashionState(kOutfitShown); });
    return y;
}

void OutfitPage::addArrows() {
    const Vec2 place = stands[kOutfitLook]->getPosition() - Vec2(0, 51);
    const ButtonLook look{.picture = "img_ui/actor_info/icon_1.png"};
    arrows[0] = addButton(this, "alMenuItem", look, place - Vec2(32, 0), [this] { turn(-1); });
    // Both arrows use one picture, so the left one is mirrored.
    arrows[0]->getFace()->setFlippedX(true);
    arrows[1] = addButton(this, "arMenuItem", look, place + Vec2(32, 0), [this] { turn(1); });
    for (PictureButton* arrow : arrows) arrow->setScale(1.4f);
    fsNumLab = addLabel(this, "", {.size = 14, .color = kHintColor}, place);
}

void OutfitPage::addBonusList(float buttonsTop) {
    Sprite* header = addPicture(this, "img_ui/actor_info/cont_3.png", {298, buttonsTop - 34}, kAtTopLeft);
    addLabel(header, LL("huodedexiaoguo"), {.size = 18, .color = {227, 245, 255}, .anchor = kAtLeft},
             {12, middleOf(header).y});
    Sprite* frame = addPicture(this, "img_ui/actor_info/frame_2.png", {298, buttonsTop - 74}, kAtTopLeft);
    continerLayer = Layer::create();
    ScrollView* list = ScrollView::create(kBonusView, continerLayer);
    list->setDirection(ScrollView::Direction::VERTICAL);
    list->setPosition({11, 4});
    frame->addChild(list);
}

// --- showing --------------------------------------------------------------------

void OutfitPage::refresh() {
    // Built anew each time, while fashionIndex stays as it was. It must lie within the new list,
    // because shownItemId throws beyond its end; this is why generalChanged puts it back to 0.
    fashionList = listedOutfits(shown().targetHeroId());
    if (fashionList.empty()) return;
    const GoodsItem* item = vxData->m_mGoodsItem[shownItemId()];
    imgNameLab->setString(item ? item->name : "");
    uiSetTexture(goodsImgSp, history->getGoodsTexture(shownItemId()));
    showButtons();
    // Also ends a running attack pose. Its timer still fires later, and then just draws the idle
    // pose of whatever is shown by that time.
    for (const Look look : {kOwnLook, kOutfitLook}) showPose(look, false);
    for (PictureButton* arrow : arrows) arrow->setEnabled(fashionList.size() > 1);
    fsNumLab->setString(Fmt("%d/%d", fashionIndex + 1, static_cast<int>(fashionList.size())));
    showBonuses(isUnique(shownItemId()));
}

void OutfitPage::showOutfit(int itemId) {
    const auto found = std::find(fashionList.begin(), fashionList.end(), itemId);
    if (found == fashionList.end()) return;
    fashionIndex = static_cast<int>(found - fashionList.begin());
    refresh();
}

void OutfitPage::turn(int step) {
    const int count = static_cast<int>(fashionList.size());
    // Adding count keeps the sum from going below 0, so stepping back from the first of 3 gives (0
    // - 1 + 3) % 3 = 2, the last.
    fashionIndex = (fashionIndex + step + count) % count;
    refresh();
}

void OutfitPage::showButtons() {
    const bool isOwned = ownedOutfit(shownItemId()) != nullptr;
    // Not worn leaves the button for putting it on, worn leaves hide or show by the fashion state.
    // The first one stays visible but disabled while the player does not own the outfit.
    const bool isWorn = isOwned && general().equipSlots.at(HistoryActor::kOutfitSlot)->getGoodsId() == shownItemId();
    ownedShine->setVisible(isOwned);
    jhMenuItem->setVisible(!isWorn);
    jhMenuItem->setEnabled(isOwned && !shown().onlyCheck && !shown().isLocked());
    menuItemHide->setVisible(isWorn && general().getFashionState() == kOutfitShown);
    menuItemVis->setVisible(isWorn && general().getFashionState() != kOutfitShown);
    for (PictureButton* button : {menuItemHide, menuItemVis}) button->setEnabled(!shown().isLocked());
}

void OutfitPage::showBonuses(bool ofUniqueOutfits) {
    // The rows are made afresh on each call, as their colours and notes depend on which groups are
    // open.
    continerLayer->removeAllChildren();
    const FashionSeidListData* bonuses = vxData->m_mFashionSeid[shown().targetHeroId()];
    if (!bonuses) return;
    float height = 0;
    for (const auto& [group, seids] : ofUniqueOutfits ? bonuses->cam_seid : bonuses->seid) {
        const bool isOpen = isGroupOpen(general(), group, ofUniqueOutfits);
        for (const auto& [position, seid] : seids) {
            const Seid* effect = seid != 0 ? vxData->m_mSeid[seid] : nullptr;
            if (!effect) continue;
            // Group 2 opens with the third regular outfit, hence the + 1. Open rows and those of
            // unique outfits pass 0 and carry no note.
            Node* row = bonusRow(*effect, isOpen, isOpen || ofUniqueOutfits ? 0 : group + 1);
            height += uiAdd(continerLayer, row, {0, -height}, kAtBottomLeft)->getContentSize().height;
        }
    }
    // The rows were stacked downwards from 0 and now move up into the layer. Rows of 74 and 60
    // stood at 0 and -74; with a height of 134 they hang from 134 and 60, and the second ends at
    // 0. A shorter list takes the view's full height, so that it starts at the top.
    height = std::max(height, kBonusView.height);
    for (Node* row : continerLayer->getChildren()) row->setPositionY(row->getPositionY() + height);
    continerLayer->setContentSize({kBonusView.width, height});
    // Scrolls to the first row: 111 - 134 puts the layer's lower edge 23 below the view.
    continerLayer->setPositionY(kBonusView.height - height);
}

void OutfitPage::showPose(Look look, bool attacks) {
    if (fashionList.empty()) return;
    // The own look follows what the general's model says now, the other stand shows the listed
    // outfit whether or not he wears it.
    const int image = look == kOwnLook ? general().getHistoryImageFight(false)
                                       : vxData->m_mShiZhuangImg[shown().targetHeroId()][shownItemId()];
    Sprite* figure = attacks ? loopingFigure(Fmt("img/UnitS/%d_1_atk.png", image), 0, 3) : standingFigure(image);
    figure->setName(attacks ? "attacking" : "idle");
    stands[look]->removeAllChildren();
    uiAdd(stands[look], figure, {middleOf(stands[look]).x, attacks ? -10.f : 5.f}, kAtBottom);
}

void OutfitPage::attackIfTapped(const Touch* touch) {
    for (const Look look : {kOwnLook, kOutfitLook}) {
        // The box grows upwards only: a stand from 100 to 140 takes taps up to 190. Stands are
        // children of the page, so the touch is converted to the page's space.
        Rect box = stands[look]->getBoundingBox();
        box.size.height += kFigureReach;
        // One flag serves both stands, so a second attack cannot start, nor a second timer under
        // the same key, before the first has ended.
        if (unitActionPlaying || !box.containsPoint(convertToNodeSpace(touch->getStartLocation()))) continue;
        unitActionPlaying = true;
        showPose(look, true);
        const auto standStill = [this, look](float) {
            unitActionPlaying = false;
            showPose(look, false);
        };
        scheduleOnce("ENDATTACK", standStill, kAttackSeconds);
    }
}

void OutfitPage::describeOutfit() {
    // A member and not a local, because the dialog is handed a pointer to it and opens beyond this
    // call.
    fashionInfoGoods.setGoods(shownItemId());
    HistoryGoods* owned = ownedOutfit(shownItemId());
    if (fashionInfoGoods.isGoods())
        openScreen(GoodsInfoDialogLayer::create(owned ? owned : &fashionInfoGoods, GoodsInfoDialogLayer::kViewOnly));
}

// --- requests -------------------------------------------------------------------

void OutfitPage::sendEquipment() {
    const HistoryGoods* owned = ownedOutfit(shownItemId());
    if (!owned) return;
    // The general and the outfit are captured by value: the player may turn the page before the
    // reply, and the pointer into the bag may no longer hold by then.
    const auto onReply = [this, who = shown(), outfit = *owned](const Json::Value& result) {
        if (jsonText(result, "isTrue") != "ok") return;
        putOn(who, outfit);
        for (HistoryActor* wearer : who.withSource()) wearer->setHeroCE(jsonCount(result, "CE", wearer->getHeroCE()));
        toast(LF("zbzb", outfit.GetGoodsName(0)), News::good);
        screen.showSuccess();
    };
    // The request names the single item by its net id, not the kind of outfit.
    ITools::getInstance()->call("equipment", shown().form().add("id", owned->getNetIdS()).add("s", kPutOn), this,
                                onReply, {.tag = "ACTOR_EQUIP_FASHION"});
}

void OutfitPage::sendFashionState(int state) {
    const auto onReply = [this, who = shown(), state](const Json::Value&) {
        for (HistoryActor* general : who.withSource()) {
            general->setFashionState(state);
            history->LoadBattleActorImage(static_cast<short>(general->actorId));
        }
        // By now the page may show a general without outfits, for whom shownItemId would throw.
        if (!fashionList.empty()) showButtons();
        toast(LL(state == kOutfitShown ? "shiyongshizhuang" : "xiexiashizhuang"), News::good);
        screen.markChanged();
    };
    ITools::getInstance()->call("changeFashionStatu", shown().form().add("type", state), this, onReply,
                                {.tag = "ACTOR_EQUIP_FASHION_STATE"});
}
