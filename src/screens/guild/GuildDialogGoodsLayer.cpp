/*
 * Shows one kind of goods with its icon, type, amount, special effect and description, and offers
 * two ways on. The head and the optional effect block are drawn from the static tables, and the
 * description moves down when there is an effect. Both buttons go through report, which names the
 * choice and the goods to the storehouse.
 */
#include "screens/guild/GuildDialogGoodsLayer.h"

#include "core/NumberText.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kMargin = 14, kButtonHeight = 34, kButtonGap = 16;
constexpr Color4B kSoftEdge{0, 0, 0, 100};

} // namespace

bool GuildDialogGoodsLayer::init(int id, unsigned count, EventDelegate* storehouse) {
    const GoodsItem* item = vxData->m_mGoodsItem[id];
    // An unknown ID makes init fail before anything is built, as all that follows reads the item.
    if (!item || !YxLayer::init()) return false;
    // Set before addHead, which makes its icon from this field and not from an argument.
    goodsId = id;
    delegate = storehouse;
    addChild(LayerColor::create({0, 0, 0, 180}));
    Sprite* panel = addPicture(this, "img_ui/guild/supplies/supply_goods_bg.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    addHead(panel, *item, count);
    // addEffect draws the block as well as telling whether there is one. On a panel 400 high the
    // description starts at 218 below an effect, otherwise at 294.
    const float textTop = size.height - (addEffect(panel, item->seid[0]) ? 182 : 106);
    addLabel(panel, item->info, {.size = 14, .anchor = kAtTopLeft, .width = size.width - 2 * kMargin},
             {kMargin, textTop});

    // The two buttons face each other across the gap: on a panel 300 wide this one ends at 142 and
    // the other begins at 158.
    addButton(panel, "receive",
              {.picture = "img_ui/recharge/btn_2.png",
               .captionPicture = "img_ui/guild/supplies/sub_interface/text_1.png",
               .anchor = kAtRight},
              {(size.width - kButtonGap) / 2, kButtonHeight}, [this] { report("receive"); });
    addButton(panel, "reward",
              {.picture = "img_ui/guild/supplies/sub_interface/btn_1.png",
               .captionPicture = "img_ui/guild/supplies/sub_interface/text_2.png",
               .anchor = kAtLeft},
              {(size.width + kButtonGap) / 2, kButtonHeight}, [this] { report("reward"); });
    closeOnTapOutside(this, panel, [this] { removeFromParent(); });
    return true;
}

void GuildDialogGoodsLayer::addHead(Sprite* panel, const GoodsItem& item, unsigned count) {
    const float top = panel->getContentSize().height - 11;
    HumbleGoodsSprite* icon =
        uiAdd(panel, HumbleGoodsSprite::create(goodsId, 1, 1.0f, false, false), {11, top}, kAtTopLeft);
    icon->closeTouchFun();
    const float x = 11 + icon->getContentSize().width + 9;
    const TextLook line{.size = 14, .anchor = kAtTopLeft};
    addLabel(panel, item.name,
             {.size = 16, .color = {150, 255, 40}, .outline = Color4B(13, 25, 0, 255), .anchor = kAtTopLeft},
             {x, top - 10});
    addLabel(panel, Fmt("%s: %s", LL("zhonglei"), item.GetAttributeInfo()), line, {x, top - 32});
    // The amount stands here in words; the icon itself is created with a count of 1.
    addLabel(panel, Fmt("%s: %s", LL("shuliang"), UIntToStringEx(count)), line, {x, top - 50});
}

bool GuildDialogGoodsLayer::addEffect(Sprite* panel, int seidId) {
    // An ID of 0 means no effect and is not looked up. An ID without a record counts as none too,
    // and nothing is drawn.
    const Seid* effect = seidId ? vxData->m_mSeid[seidId] : nullptr;
    if (!effect) return false;
    const float height = panel->getContentSize().height;
    addLabel(panel, LL("teshuxiaoguo"),
             {.size = 16, .color = {255, 255, 166}, .outline = kSoftEdge, .anchor = kAtTopLeft},
             {kMargin, height - 106});
    SeidElemSprite* icon = uiAdd(panel, SeidElemSprite::create(seidId, 0.7f, 0), {kMargin, height - 154}, kAtLeft);
    icon->updateShowById(seidId, 0, false);
    addLabel(panel, effect->sename, {.size = 16, .color = {203, 103, 35}, .outline = kSoftEdge, .anchor = kAtLeft},
             {kMargin + 52, height - 154});
    return true;
}

void GuildDialogGoodsLayer::report(const char* type) {
    EventDelegate* const storehouse = delegate;
    if (!storehouse) return;
    Json::Value message;
    message["type"] = type;
    message["iGoodsId"] = goodsId;
    // The layer does not remove itself here, but passes itself along with the message. If the
    // storehouse is gone, the tap has no effect.
    storehouse->childCallBack(message, this);
}
