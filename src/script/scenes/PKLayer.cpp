/*
 * Builds the nodes of a duel in a box of 808 by 408 at the middle of the screen, the right general
 * at its bottom right and the left one at its top left. init makes everything once, including two
 * hidden, empty bubbles. Later calls only animate the emblem or refill a bubble, so they rely on a
 * successful init.
 */
#include "script/scenes/PKLayer.h"

#include "script/Forces.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kBox{808, 408};
constexpr float kFaceScale = 0.8f;
constexpr float kBubbleCorner = 14;
constexpr Size kBubbleMargins{48, 18};

} // namespace

bool PKLayer::init(int rightActorId, int leftActorId) {
    HistoryActor *const right = scriptGeneral(rightActorId), *const left = scriptGeneral(leftActorId);
    if (!right || !left || !YxLayer::init()) return false;
    const Vec2 centre = uiScreenCentre();
    const float leftEdge = centre.x - kBox.width / 2, rightEdge = leftEdge + kBox.width;
    const float bottom = centre.y - kBox.height / 2, top = bottom + kBox.height;
    vsSprite = addPicture(this, "new_ui/img_global/pk_vs.png", {centre.x, top - 50});

    Sprite* const rightFace = addFace(*right, {rightEdge, bottom + 20}, kAtBottomRight);
    // Flipping mirrors only this sprite's own picture, not its children, so the name on the plate
    // stays readable.
    rightFace->setFlippedX(true);
    // The content size ignores the scale of 0.8. A face 200 high is drawn 160 high, yet the
    // bubble's top lies 0.75 * 200 = 150 above the bottom of the box.
    const Size rightSize = rightFace->getContentSize();
    rightBubble =
        addBubble("img_ui/war_ui/frame_2.png", {rightEdge - rightSize.width / 2, bottom + 0.75f * rightSize.height},
                  kAtTopRight, TextHAlignment::RIGHT);

    const Size leftSize = addFace(*left, {leftEdge, top}, kAtTopLeft)->getContentSize();
    leftBubble = addBubble("img_ui/war_ui/frame_1.png", {leftEdge + leftSize.width / 2, top - 50}, kAtTopLeft,
                           TextHAlignment::LEFT);
    addPicture(this, "img/Pkbg/frame_1.png", centre);
    return true;
}

Sprite* PKLayer::addFace(HistoryActor& general, const Vec2& place, const Vec2& anchor) {
    Sprite* const face = uiAdd(this, ITools::getInstance()->getSpriteWithPath(general.getBigFacePath()), place, anchor);
    face->setScale(kFaceScale);
    Sprite* const plate = addPicture(face, "new_ui/img_global/pk_boxbg1.png", {middleOf(face).x, -10}, kAtBottom);
    addLabel(plate, vxData->m_mDicHero[general.actorId]->getActorName(), {.size = 20, .color = Color3B::BLUE},
             middleOf(plate));
    return face;
}

PKLayer::Bubble PKLayer::addBubble(const char* picture, const Vec2& place, const Vec2& anchor,
                                   TextHAlignment alignment) {
    Scale9Sprite* const frame = uiAdd(this, Scale9Sprite::create(getRespath(picture, 0, 1)), place, anchor);
    const Size whole = frame->getOriginalSize();
    // Only the middle of the picture stretches with the text; the corners of 14 keep their shape.
    frame->setCapInsets(
        {kBubbleCorner, kBubbleCorner, whole.width - 2 * kBubbleCorner, whole.height - 2 * kBubbleCorner});
    frame->setVisible(false);
    const TextLook look{.color = {255, 254, 249}, .outline = Color4B{40, 33, 1, 255}, .align = alignment};
    return {frame, addLabel(frame, "", look, {})};
}

void PKLayer::RunSpriteAction() {
    constexpr int kShakes = 12;
    vsSprite->setScale(3);
    vsSprite->runAction(Sequence::create({ScaleTo::create(0.2f, 0.8f), ScaleTo::create(0.05f, 1)}));
    // The three moves add up to 2 - 4 + 2 = 0, so each round ends where it began and the emblem
    // does not drift over the 12 rounds.
    Action* const shake = Sequence::create(
        {MoveBy::create(0.016f, {2, 0}), MoveBy::create(0.032f, {-4, 0}), MoveBy::create(0.016f, {2, 0})});
    vsSprite->runAction(Repeat::create(shake, kShakes));
}

void PKLayer::updateActorTalkInfo(int side, const std::string& text) {
    const Bubble& bubble = side == 1 ? rightBubble : leftBubble;
    bubble.label->setString(text);
    // The order matters: the text gives the label its size, that sizes the frame, and only then is
    // the frame's middle known. Words of 100 by 20 get a frame of 148 by 38.
    const Size words = bubble.label->getContentSize();
    bubble.frame->setContentSize({words.width + kBubbleMargins.width, words.height + kBubbleMargins.height});
    bubble.label->setPosition(middleOf(bubble.frame));
    bubble.frame->setVisible(!text.empty());
}
