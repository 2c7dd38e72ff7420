/*
 * Animates one card and reports its turns to the game model. Requests to turn wait in flipQueue;
 * update takes one when the card is at rest, flipTheCard plays it, and endTurn records the new
 * side and tells the game about a card turned up. reomeOut plays the leaving of a found card and
 * reports its end as well.
 */
#include "screens/limited_events/FlipCardCell.h"

#include "model/AcFlipCardData.h"
#include "model/LimitedLoopDataModel.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kLift = 10, kLeap = 20;
constexpr float kLookSeconds = 0.3f; // before a card is turned back
constexpr float kMoveSeconds = 0.1f, kTurnSeconds = 0.2f, kSpinSeconds = 0.3f;

} // namespace

bool FlipCardCell::init(int goodsId) {
    if (!Widget::init() || !initElemShow()) return false;
    updateShow(goodsId);
    // Without this update is not called each frame, and queued turns would never start.
    scheduleUpdate();
    return true;
}

bool FlipCardCell::initElemShow() {
    initCsbNodeAndAction("FlipCard.csb");
    Node* iconNode = nullptr;
    if (!assignUINode(card, "cardCell") || !assignUINode(back, "img_back") || !assignUINode(front, "img_front") ||
        !assignUINode(iconNode, "iconNode") || !assignUINode(nameText, "text_name"))
        return false;
    ignoreContentAdaptWithSize(false);
    setContentSize(card->getContentSize());
    icon = addCentred(iconNode, GoodsElemSprite::create(0, 0, 0.8f, false));
    icon->setScale(0.9f);
    icon->touchEnabled = false;
    addBtnEvent(card, ButtonClickEffect::NONE, [this] {
        if (!faceUp) addFlipCardToQueue(true);
    });
    return true;
}

// Side and opacity are reset here. Position and angle need no reset, since the animations undo
// their own moves: 20 up and 20 down, and one full circle.
void FlipCardCell::updateShow(int goodsId) {
    icon->updateSprite(goodsId, 1, 0);
    icon->hideStars();
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    nameText->setString(item ? item->name : "");
    front->setVisible(false);
    back->setVisible(true);
    faceUp = removed = false;
    card->setOpacity(255);
    card->setTouchEnabled(true);
}

void FlipCardCell::update(float) {
    if (flipQueue.empty() || card->getNumberOfRunningActions() > 0) return;
    const bool toFront = flipQueue.front();
    flipQueue.pop_front();
    // A request for the side already shown is dropped. Two quick taps queue true twice: the first
    // turns the card, the second then finds it face up.
    if (toFront != faceUp) flipTheCard(toFront);
}

void FlipCardCell::flipTheCard(bool toFront) {
    std::vector<Action*> steps;
    if (!toFront) steps.push_back(DelayTime::create(kLookSeconds));
    steps.push_back(
        Spawn::create(MoveBy::create(kMoveSeconds, Vec2(0, kLift)), ScaleTo::create(kTurnSeconds, 0.0f, 1.0f)));
    steps.push_back(CallFunc::create([this, toFront] {
        back->setVisible(!toFront);
        front->setVisible(toFront);
    }));
    steps.push_back(ScaleTo::create(kTurnSeconds, 1.0f, 1.0f));
    steps.push_back(MoveBy::create(kMoveSeconds, Vec2(0, -kLift)));
    steps.push_back(CallFunc::create([this, toFront] { endTurn(toFront); }));
    card->runAction(Sequence::create(steps));
}

void FlipCardCell::endTurn(bool toFront) {
    // Set before the game is told, so that whatever the call sets off already finds this card face
    // up.
    faceUp = toFront;
    auto* game = LimitedLoopDataModel::getInstance()->getData<AcFlipCardData>(AC_FLIP_CARD);
    if (faceUp && game) game->flipCard(getTag());
}

void FlipCardCell::reomeOut() {
    // The layer calls this again for pairs found earlier; the flag lets the animation and its
    // report to the game happen once.
    if (std::exchange(removed, true)) return;
    card->runAction(Sequence::create(
        Spawn::create(MoveBy::create(kMoveSeconds, Vec2(0, kLeap)), RotateBy::create(kSpinSeconds, 360.0f)),
        Spawn::create(MoveBy::create(kTurnSeconds, Vec2(0, -kLeap)), FadeOut::create(kSpinSeconds)),
        CallFunc::create([] {
            if (auto* game = LimitedLoopDataModel::getInstance()->getData<AcFlipCardData>(AC_FLIP_CARD))
                game->cardActionCompleted();
        })));
}
