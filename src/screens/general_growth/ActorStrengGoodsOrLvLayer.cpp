/*
 * Runs one pop-up for two purchases, a general's levels chosen on a slider or an item's single
 * next level. Each init sets either actor or goods, and the later branches go by whether actor is
 * set. For a general, a LevelOffer turns slider positions into levels and prices, and choose keeps
 * ball, level text and price in step. The buy button opens an ActorPopLayer with this layer as its
 * delegate; its answer comes back through popLayerCallBack and goes on to the opener. After the
 * purchase, updateShow reads everything anew.
 */
#include "screens/general_growth/ActorStrengGoodsOrLvLayer.h"

#include "core/ChessApplication.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/Sliders.h"

namespace {

constexpr float kButtonsY = 58, kSliderY = 122;
constexpr int kLargeFaceFrame = 3;

std::string levelText(int level) { return Fmt("%s%d", LL("dengji"), level); }

} // namespace

bool ActorStrengGoodsOrLvLayer::init(HistoryActor* general, EventDelegate* delegate) {
    // actorId counts from 0 and fits the design table as it is, while the portrait below wants the
    // hero id, which is one higher.
    ActorAttr* design = general ? vxData->m_mDicHero[general->actorId] : nullptr;
    if (!YxLayer::init() || !design) return false;
    actor = general;
    opener = delegate;
    addFrame("img_ui/text/text39.png", LL("shengji"));
    const Vec2 place(176, 186);
    uiAdd(panel, SmallFaceSprite::create(actor->actorId + 1, kLargeFaceFrame, false), place);
    addSummary(design->getActorName(), place);
    addSlider();
    // Last, because it writes into the labels, the bar and the slider made above.
    updateShow();
    return true;
}

bool ActorStrengGoodsOrLvLayer::init(HistoryGoods* item, EventDelegate* delegate) {
    if (!YxLayer::init() || !item) return false;
    goods = item;
    opener = delegate;
    addFrame("img_ui/text/text34.png", LL("qianghua"));
    textLab = addLabel(panel, "", {.size = 20}, {middleOf(panel).x, 210});
    Sprite* frame = addPicture(panel, "img_ui/bg_frame/eq_frame60.png", {176, 148});
    addCentred(frame, ITools::getInstance()->getSpriteWithPath(Fmt("img/Items/%d.png", goods->getImageId())));
    addCentred(frame, uiPicture("img_ui/bg_frame/eq_frame60w.png"));
    addSummary(goods->GetGoodsName(0), frame->getPosition());
    updateShow();
    return true;
}

void ActorStrengGoodsOrLvLayer::addFrame(const char* title, const std::string& action) {
    addChild(LayerColor::create(kDialogVeil));
    panel = addPicture(this, "img_ui/actor_info/bg51.png", uiScreenCentre());
    const float middle = middleOf(panel).x;
    addPicture(panel, title, {middle, panel->getContentSize().height - 42});

    const auto close = [this] { removeFromParent(); };
    closeOnTapOutside(this, panel, close);
    // This look serves two buttons that both just close: a single one in the middle for the
    // highest level, and the left one of the pair. showCapped decides which are seen.
    ButtonLook look{.picture = kBrownButton, .captionPicture = "img_ui/text/text32.png", .press = Press::tint};
    sureMenuItem = addButton(panel, "sureMenuItem", look, {middle, kButtonsY}, close);
    look.picture = kBronzeButton;
    look.captionPicture = "img_ui/text/text35.png";
    // Anchored right at 30 left of the middle, while the buy button is anchored left at 30 right
    // of it, so a gap of 60 stays between them whatever their widths.
    look.anchor = kAtRight;
    menuCancleItem = addButton(panel, "menuCancleItem", look, {middle - 30, kButtonsY}, close);

    menuSureItem = addButton(panel, "menuSureItem",
                             {.picture = "img_ui/actor_info/menu_btn26.png", .press = Press::tint, .anchor = kAtLeft},
                             {middle + 30, kButtonsY}, [this] { clickSureMenu(); });
    const float y = middleOf(menuSureItem).y;
    addLabel(menuSureItem, action, {.size = 16}, {36, y});
    addPicture(menuSureItem, "img_ui/actor_info/price_seal.png", {66, y});
    // Empty until choose or showItem writes the price.
    priceLab = addLabel(menuSureItem, "", {.size = 16}, {100, y});
}

void ActorStrengGoodsOrLvLayer::addSummary(const std::string& name, const Vec2& portrait) {
    const Vec2 place = portrait + Vec2(48, 20);
    addLabel(panel, name, {.size = 16, .anchor = kAtLeft}, place);
    goodsLvLab = addLabel(panel, "", {.size = 14}, place + Vec2(168, 0));
    addPicture(panel, "img_ui/actor_info/cont8.png", place - Vec2(0, 28), kAtLeft);
    Sprite* trough = addPicture(panel, "img_ui/actor_info/bar_cont22.png", place + Vec2(24, -28), kAtLeft);
    // Anchored at its left edge, so that setScaleX lets it grow to the right from the start of the
    // trough.
    expBarSp = addPicture(trough, "img_ui/actor_info/bar_cont21.png", {2, middleOf(trough).y}, kAtLeft);
}

void ActorStrengGoodsOrLvLayer::addSlider() {
    // The leading colons pick the kit's function; without them the member of the same name would
    // hide it.
    slider = ::addSlider(panel, "slider", {"img_ui/actor_info/slide_bgbar.png", "img_ui/actor_info/slide_bar.png"},
                         {middleOf(panel).x, kSliderY}, [this](int position) { choose(position); });
    // The level text is a child of the ball and so travels with it.
    Node* ball = slider->getSlidBallRenderer();
    slideLab = addLabel(ball, "", {.size = 14, .outline = Color4B(0, 0, 0, 255)}, middleOf(ball) + Vec2(0, 20));

    // Puts the two buttons 44 beyond the ends of the slider. Both go through choose, which stops
    // them at the limits of the offer.
    const Vec2 reach(middleOf(slider).x + 44, 0);
    addButton(panel, "minus", {.picture = "img_ui/actor_info/menu_btn30.png", .press = Press::tint},
              slider->getPosition() - reach, [this] { choose(slider->getPercent() - 1); });
    addButton(panel, "plus", {.picture = "img_ui/actor_info/menu_btn31.png", .press = Press::tint},
              slider->getPosition() + reach, [this] { choose(slider->getPercent() + 1); });
}

void ActorStrengGoodsOrLvLayer::updateShow() { actor ? showGeneral() : showItem(); }

void ActorStrengGoodsOrLvLayer::showGeneral() {
    // Must come before choose, which reads the offer. Built afresh on every call, so levels just
    // bought count, and the slider returns to its lowest position.
    offer.emplace(*actor);
    goodsLvLab->setString(levelText(offer->level));
    expBarSp->setScaleX(offer->progress);
    // The range is set before the position, since the slider holds any position to its maximum.
    slider->setMaxPercent(offer->maxPosition);
    choose(offer->minPosition);
    showCapped(offer->capped);
}

void ActorStrengGoodsOrLvLayer::showItem() {
    const bool capped = goods->GetLvIsMax();
    textLab->setString(capped ? std::string(LL("yjqhzzgdj")) : LF("qwyjzbqhwdjdm", goods->getLevel() + 1));
    goodsLvLab->setString(Fmt("%s/%d", levelText(goods->getLevel()), goods->GetMaxLv()));
    // Experience is counted in hundredths of a level, so 45 fills 0.45 of the bar; the cast avoids
    // a whole-number division that would give 0. At the highest level the bar is simply full.
    expBarSp->setScaleX(capped ? 1 : static_cast<float>(goods->getGoodsExp()) / 100);
    priceLab->setString(std::to_string(itemLevelPrice(*goods)));
    showCapped(capped);
}

void ActorStrengGoodsOrLvLayer::showCapped(bool capped) {
    menuCancleItem->setVisible(!capped);
    menuSureItem->setVisible(!capped);
    sureMenuItem->setVisible(capped);
}

void ActorStrengGoodsOrLvLayer::choose(int position) {
    // Drags and both buttons end here. With a range of 1 to 10, minus at 1 asks for 0 and stays at
    // 1. The offer's minimum must not exceed its maximum, as std::clamp requires.
    position = std::clamp(position, offer->minPosition, offer->maxPosition);
    slider->setPercent(position);
    slideLab->setString(levelText(offer->targetAt(position)));
    priceLab->setString(std::to_string(offer->costAt(position)));
}

void ActorStrengGoodsOrLvLayer::clickSureMenu() {
    // The price is worked out at the click and handed over as a fixed amount. This layer stays
    // open under the question.
    if (actor)
        openScreen(ActorPopLayer::create(kLevelUpPop, this, offer->heroId, ActorPopLayer::kJadeSealPrice,
                                         offer->costAt(slider->getPercent())));
    else
        openScreen(
            ActorPopLayer::create(kItemLevelUpPop, this, {{ActorPopLayer::kJadeSealPrice, itemLevelPrice(*goods)}}));
}

void ActorStrengGoodsOrLvLayer::popLayerCallBack(int kind, int) {
    EventDelegate* listener = opener.get();
    // The opener is held weakly and may be gone by now. Without a general there is no offer to
    // read levels from, so that kind is dropped.
    if (!listener || (kind == kLevelUpPop && !actor)) return;
    // The levels come from the slider's position at this moment; the question carries only the
    // hero id.
    listener->popLayerCallBackAndChildNode(0, kind == kLevelUpPop ? offer->levelsAt(slider->getPercent()) : 0, this);
}
