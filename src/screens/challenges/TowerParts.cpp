/*
 * Builds the pieces that tower screens are put together from, and places each by the size of the
 * picture it lies on, so that another picture moves its parts along. The builders hand back the
 * nodes that a caller still has to fill or alter: an empty title, or a card whose parts markClosed
 * can grey later. For the enemies of a floor there is an order to keep: takeEnemyOutfits writes
 * the outfits into the shared history, and TowerEnemies::show draws the figures afterwards with
 * the map it answered.
 */
#include "screens/challenges/TowerParts.h"

#include "core/SpriteGray.h"
#include "model/Equipment.h"
#include "model/HistoryGoods.h"
#include "model/ServerRecords.h"
#include "ui/kit/LoopingFigure.h"

namespace {

// Indexed by the place in the line-up, so the length of this table is also the limit on places.
// Each point is the top of a name, and the figure stands 5 below that point.
constexpr Vec2 kEnemyPlaces[] = {{234, 206}, {320, 112}, {406, 216}, {492, 112}, {578, 206}};
constexpr int kFirstGuardFrame = 6, kLastGuardFrame = 7;
constexpr int kEnemyColours = 2;

// The middle is half the size, so doubling it gives the far corner: a panel of 600 by 400 has its
// middle at (300, 200) and this corner at (600, 400).
Vec2 topRightOf(const Node* panel) { return middleOf(panel) * 2; }

} // namespace

std::string towerBackdrop(int tier) { return Fmt("img_ui/qianlixing/zhumota/pic_4_%d.png", tier); }

// The bar hangs from the top edge of the backdrop and the title from a point 14 below the top of
// the bar. The label's name lets it be found again among the children.
Label* frameTower(Sprite* backdrop) {
    const Vec2 middle = middleOf(backdrop);
    Sprite* bar = addPicture(backdrop, "img_ui/shilian/cont_2.png", {middle.x, 2 * middle.y}, kAtTop);
    addCentred(backdrop, uiPicture("img_ui/shilian/frame_1_up.png"));
    Label* title = addLabel(bar, "", kTowerTitle, {middleOf(bar).x, bar->getContentSize().height - 14});
    title->setName("title");
    return title;
}

// The button's own upper right corner is the anchor, so the inset is the gap to both edges of the
// panel.
PictureButton* addCornerClose(Node* panel, float inset, std::function<void()> close) {
    return addButton(panel, "close",
                     {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
                     topRightOf(panel) - Vec2(inset, inset), std::move(close));
}

PictureButton* addRulesButton(Node* panel, std::function<void()> explain) {
    return addButton(panel, "help", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopRight},
                     topRightOf(panel) - Vec2(10, 60), std::move(explain));
}

// Answers a plain value, so a caller can still change a field before the button is built, as the
// sweep question does with the sound of its cancel button.
ButtonLook towerButton(const char* picture, const char* captionKey, const Vec2& anchor) {
    return {.picture = picture,
            .caption = LL(captionKey),
            .text = {.size = 20, .spacing = 10},
            .captionShift = {5, 0},
            .anchor = anchor};
}

// Places count from 0 and give the left edge of the card: place 2 begins at 118 + 2 * 216 = 550.
// Shade and plate are children of the button and so move and hide with it.
TowerCard addTowerCard(Node* panel, const std::string& name, const std::string& picture, int place,
                       const std::string& caption, const Color3B& color, std::function<void()> onTap) {
    constexpr float kFirst = 118, kStep = 216, kMiddle = 176;
    PictureButton* button = addButton(panel, name, {.picture = picture, .anchor = kAtLeft},
                                      {kFirst + kStep * static_cast<float>(place), kMiddle}, std::move(onTap));
    const Vec2 top(middleOf(button).x, button->getContentSize().height);
    Sprite* shade = addPicture(button, "img_ui/guild/duplicate/cont_2.png", {top.x, 0}, kAtBottom);
    Sprite* plate = addPicture(button, "img_ui/guild/duplicate/cont_1.png", top - Vec2(0, 38), kAtTop);
    addLabel(plate, caption, {.size = 24, .color = color}, middleOf(plate));
    return {button, shade, plate};
}

// The strip and the red words are added after the greying and keep their colours. The tap handler
// is left as it is, so what a tap on a closed card does is up to the caller. Call it once for a
// card, as each call lays another strip and label on it.
void markClosed(const TowerCard& card) {
    for (Sprite* part : {card.button->getFace(), card.shade, card.plate}) addSpriteGray(part);
    const Vec2 place(middleOf(card.button).x, card.button->getContentSize().height - 150);
    addPicture(card.button, "img_ui/bg/text_ground.png", place + Vec2(0, 10))->setScaleX(0.6f);
    addLabel(card.button, LL("openexpedition"),
             {.size = 14, .color = {255, 23, 0}, .outline = Color4B(0, 0, 0, 200), .anchor = kAtBottom}, place);
}

std::map<int, int> takeEnemyOutfits(const Json::Value& goods, const std::map<int, int>& generals) {
    std::map<int, int> dressed;
    // Goods that are not a list count as no outfits at all.
    if (!goods.isArray()) return dressed;
    for (const Json::Value& value : goods) {
        GoodsElem record;
        record.loadJson(value);
        // Null both for a hero who is not among the generals and for one without an actor, so
        // goods of others are passed over.
        const HistoryActor* wearer = generals.count(record.heroID) ? actorOfHero(record.heroID) : nullptr;
        const HistoryGoods item(&record);
        // The wearer is tested first, because the comparison reads through it. Goods of another
        // type than the outfit slot takes are skipped.
        if (!wearer || item.GetGoodsType() != wearer->slotGoodsTypes.at(HistoryActor::kOutfitSlot)) continue;
        // The key is what counts, since show only asks whether it is there. If a hero has two
        // outfits in the list, the later one stays in the history.
        dressed[record.heroID] = 1;
        history->outfitGoodsMap[record.heroID] = item.getGoodsId();
    }
    return dressed;
}

void TowerEnemies::show(const std::map<int, int>& lineUp, const std::map<int, int>& dressed) {
    // Clears the last floor's names and figures, so that show can be called again for another one.
    removeAllChildren();
    for (const auto& [place, heroId] : lineUp) {
        HistoryActor* general = actorOfHero(heroId);
        ActorAttr* design = general ? vxData->m_mDicHero[general->actorId] : nullptr;
        // An unknown hero, one without a design, or a place outside 0 to 4 leaves its spot empty,
        // and the others are still drawn.
        if (!design || place < 0 || place >= std::ssize(kEnemyPlaces)) continue;
        const TextLook look{.color = kTowerGreen, .outline = Color4B::BLACK, .anchor = kAtTop};
        addLabel(this, design->getActorName(), look, kEnemyPlaces[place])->setName(Fmt("namelab%d", place));
        const std::string sheet = general->getTowerActorSImgPath("spc", kEnemyColours, dressed.count(heroId));
        Sprite* figure = loopingFigure(sheet, kFirstGuardFrame, kLastGuardFrame);
        uiAdd(this, figure, kEnemyPlaces[place] - Vec2(0, 5), kAtBottom)->setName(Fmt("sp%d", place));
    }
}
