/*
 * Lays cards out in a row, keeps at most one of them marked and hands its number to the subclass
 * in take(). The subclass calls init() first, as the cards hang on the panel made there, then
 * addCard() for each card, with barCard() directly after a card that it bars.
 */
#include "ui/dialogs/ThreeCardsLayer.h"

#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kTextColor{242, 242, 242};
constexpr Vec2 kFirstCard{114, 105};
constexpr float kCardStep = 176;

} // namespace

bool ThreeCardsLayer::init(const std::string& title, const std::string& reminder) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create({0, 0, 0, 175}));
    panel = addPicture(this, "img_ui/recharge/bottom_frame_1.png", uiScreenCentre());
    addLabel(panel, title, {.size = 16, .color = kTextColor, .anchor = kAtTopLeft},
             {89, panel->getContentSize().height - 37});
    addButton(panel, "take", {.picture = kRedButton, .captionPicture = "img_ui/recharge/text_6.png"},
              {middleOf(panel).x, 54}, [this, reminder] {
                  // Card numbers start at 1, so 0 means that nothing is marked yet.
                  if (marked == 0) return toast(reminder);
                  take(marked);
              });
    return true;
}

void ThreeCardsLayer::addCard(Node* icon, const std::string& name) {
    // Taken before the new card is stored: the first card lies at x 114, the second at 114 + 176 =
    // 290, the third at 466.
    const float place = kCardStep * static_cast<float>(cards.size());
    Card& card = cards.emplace_back();
    card.ground = addPicture(panel, "img_ui/recharge/cont_4.png", kFirstCard + Vec2(place, 0), kAtBottomLeft);
    // A blank card still fills its place and uses up a number, but its box and tick stay null.
    if (!icon) return;
    const Vec2 top(middleOf(card.ground).x, card.ground->getContentSize().height);
    uiAdd(card.ground, icon, top - Vec2(0, 34), kAtTop);
    addLabel(card.ground, name, {.size = 16, .color = kTextColor, .outline = Color4B(40, 29, 1, 255), .anchor = kAtTop},
             top - Vec2(0, 120));
    const int number = static_cast<int>(cards.size());
    card.box =
        addButton(card.ground, Fmt("choice%d", number), {.picture = "img_ui/recharge/cont_5.png", .press = Press::none},
                  top - Vec2(0, 186), [this, number] { mark(number); });
    card.tick = addCentred(card.box, uiPicture("img_ui/recharge/icon_1.png"));
    card.tick->setVisible(false);
}

// Needs a card added before it, and one with an icon, since a blank card has no box to hide.
void ThreeCardsLayer::barCard(const std::string& stamp) {
    const Card& card = cards.back();
    card.box->setVisible(false);
    addPicture(card.ground, stamp, {card.ground->getContentSize().width, 0}, kAtBottomRight);
}

void ThreeCardsLayer::mark(int card) {
    marked = card;
    for (int number = 1; const Card& each : cards) {
        // Blank cards have no tick but are still counted, so the numbers stay in step with those
        // given out in addCard().
        if (each.tick) each.tick->setVisible(number == card);
        ++number;
    }
}

bool ThreeCardsLayer::onTouchBegan(Touch* touch, Event*) {
    // Only the start of the touch decides: one that begins on the panel and is dragged off leaves
    // the layer open, one that begins outside closes it wherever it ends.
    isOutside = !isTouched(panel, touch);
    return true;
}

void ThreeCardsLayer::onTouchEnded(Touch*, Event*) {
    if (isOutside) removeFromParent();
}
