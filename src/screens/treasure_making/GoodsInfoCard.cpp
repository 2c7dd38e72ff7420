/*
 * Builds a fixed set of rows once, for attributes and effects, and later only fills or hides them
 * for the treasure at hand. An update first decides whether the card is visible at all, then
 * passes the design's attributes and the treasure's effects on to the two groups of rows. The
 * effect rows also remember their effect's id, which their button needs.
 */
#include "screens/treasure_making/GoodsInfoCard.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "net/ITools.h"
#include "ui/generals/SeidElemDialogLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kAttackIcon = "img_ui/treasure/lianhua/icon_atk.png";
constexpr float kLeft = 12, kAttributesFromTop = 30, kEffectsFromTop = 114, kRowGap = 2;
constexpr float kEffectScale = 0.5f, kEffectNameWidth = 115;
constexpr Color3B kTextColour{255, 254, 254};

} // namespace

bool GoodsInfoCard::init() {
    if (!Node::init()) return false;
    setContentSize(addPicture(this, "img_ui/treasure/lianhua/frame_2.png", {}, kAtBottomLeft)->getContentSize());
    for (int row = 0; row < std::ssize(attributes); ++row) addAttributeRow(row);
    for (int row = 0; row < std::ssize(effects); ++row) addEffectRow(row);
    return true;
}

void GoodsInfoCard::addAttributeRow(int row) {
    Sprite* icon = uiPicture(kAttackIcon);
    // Rows go down from the top edge. On a card 200 high with icons 24 high, they begin at 170,
    // 144 and 118.
    const float top = getContentSize().height - kAttributesFromTop - row * (icon->getContentSize().height + kRowGap);
    uiAdd(this, icon, {kLeft, top}, kAtTopLeft)->setName(Fmt("BaseAttrIcon_%d", row));
    Label* value = addLabel(this, "", {.size = 14, .color = kTextColour, .anchor = kAtRight},
                            {getContentSize().width - 14, top - middleOf(icon).y});
    value->setName(Fmt("BaseAttrValue_%d", row));
    attributes[row] = {icon, value};
}

void GoodsInfoCard::addEffectRow(int row) {
    const ButtonLook look{.picture = "img_ui/treasure/lianhua/frame_3.png", .press = Press::none, .anchor = kAtTopLeft};
    // The id is read from the row at the moment of the tap, not when the button is made, so the
    // same button serves each treasure shown later.
    PictureButton* frame = addButton(this, Fmt("SeidSpBg_%d", row), look, {}, [this, row] {
        openScreen(SeidElemDialogLayer::create(effects[row].effectId, 0, 0, 0));
    });
    const Size size = frame->getContentSize();
    // The place depends on the height of the frame's picture, which is known only once the button
    // exists.
    frame->setPosition(kLeft, getContentSize().height - kEffectsFromTop - row * (size.height + kRowGap));
    Sprite* icon = addCentred(frame, Sprite::create());
    icon->setScale(kEffectScale);
    Label* name = addLabel(frame, "", {.size = 14, .color = kTextColour, .anchor = kAtLeft, .width = kEffectNameWidth},
                           {size.width + 8, size.height / 2});
    name->setName(Fmt("SeidInfo_%d", row));
    effects[row] = {frame, icon, name};
}

void GoodsInfoCard::updateGoodInfo(const HistoryGoods* treasure) {
    setVisible(treasure && treasure->isGoods());
    // Has to stay ahead of the two calls below, which dereference the treasure.
    if (!isVisible()) return;
    showAttributes(*treasure->getGoodAttr());
    showEffects(treasure->getSeid());
}

void GoodsInfoCard::showAttributes(const GoodsItem& design) {
    // The order is the priority, since only as many fit as there are rows. Attack 50, burst 0,
    // ints 20, fortune 5 and defence 8 become 50, 20 and 5: the zero drops out, the others move
    // up, and defence finds no row.
    std::vector<std::pair<int, const char*>> shown = {{design.GetBaseAtk(), kAttackIcon},
                                                      {design.GetBaseBurst(), "img_ui/treasure/lianhua/icon_agi.png"},
                                                      {design.GetBaseInts(), "img_ui/treasure/lianhua/icon_int.png"},
                                                      {design.GetBaseFortune(), "img_ui/treasure/lianhua/icon_cri.png"},
                                                      {design.GetBaseDef(), "img_ui/treasure/lianhua/icon_def.png"}};
    std::erase_if(shown, [](const auto& attribute) { return attribute.first <= 0; });
    for (size_t row = 0; row < attributes.size(); ++row) {
        const auto [icon, value] = attributes[row];
        icon->setVisible(row < shown.size());
        value->setVisible(row < shown.size());
        // A row without an attribute is already hidden, and reading on would go past the end of
        // the list.
        if (row >= shown.size()) continue;
        value->setString(std::to_string(shown[row].first));
        // The icon has to change with the value, because a row has no fixed attribute once zeros
        // have been dropped.
        uiSetPicture(icon, shown[row].second);
    }
}

// An effect stays in the row of its position, also when the one before it is unknown.
void GoodsInfoCard::showEffects(std::map<int, int> effectIds) {
    for (int position = 0; position < std::ssize(effects); ++position) {
        EffectRow& row = effects[position];
        row.effectId = effectIds[position];
        const Seid* effect = row.effectId > 0 ? vxData->m_mSeid[row.effectId] : nullptr;
        // Icon and name are children of the frame, so they disappear with it and may keep their
        // old content.
        row.frame->setVisible(effect != nullptr);
        if (!effect) continue;
        // The picture goes by the effect's img number, which is not its id.
        uiSetTexture(row.icon, ITools::getInstance()->getTextureWithPath(Fmt("img/Seid/%d.png", effect->img)));
        row.name->setString(effect->sename);
    }
}
