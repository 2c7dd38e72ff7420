/*
 * Cuts a small square out of a general's big face and sets it into a frame, or leaves it bare.
 * Both init methods store the id and type and set the content size before addFace, which reads
 * them. updateShowByid later swaps only the texture and keeps the frame.
 */
#include "ui/generals/SmallFaceSprite.h"

#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "net/ITools.h"
#include "ui/kit/Kit.h"

namespace {

struct FaceFrame {
    const char* ground;
    const char* overlay;
    Rect crop; // of the big face
    float scale;
};

enum { kFramelessType = 2 };

// Crop side times scale gives the frame's size: 120 x 0.35 is 42, 96 x 0.5 is 48 and 120 x 0.5 is
// 60. Change them together.
const FaceFrame& frameOf(int type) {
    static const FaceFrame kFrames[] = {
        {"img_ui/bg_frame/fc_frame42.png", "img_ui/bg_frame/fc_frame42w.png", {82, 30, 120, 120}, 0.35f},
        {"img_ui/bg_frame/fc_frame48.png", "img_ui/bg_frame/fc_frame48w.png", {94, 36, 96, 96}, 0.5f},
        {"img_ui/bg_frame/fc_frame60.png", "img_ui/bg_frame/fc_frame60w.png", {82, 30, 120, 120}, 0.5f},
    };
    // Types out of range take the nearest frame: 0 counts as 1, 7 as 3.
    return kFrames[std::clamp(type, 1, 3) - 1];
}

std::string facePicture(int generalId) {
    // The map counts from 0, so general 1 is found under key 0. An unknown general gives an empty
    // path.
    const auto general = history->actorMap.find(generalId - 1);
    return general == history->actorMap.end() ? "" : general->second->getBigFacePath();
}

} // namespace

SmallFaceSprite* SmallFaceSprite::create(int generalId, int frameType, bool placeholder) {
    return createRef<SmallFaceSprite>(generalId, frameType, placeholder);
}

// The bool is not read; it only tells this overload apart.
SmallFaceSprite* SmallFaceSprite::create(int generalId, bool) { return createRef<SmallFaceSprite>(generalId); }

bool SmallFaceSprite::init(int id, int type, bool placeholder) {
    if (!Sprite::init()) return false;
    generalId = id;
    frameType = type;
    Sprite* frame = addPicture(this, frameOf(type).ground, {}, kAtBottomLeft);
    const Vec2 middle(frame->getContentSize().width / 2, frame->getContentSize().height / 2);
    // The adding order is the drawing order: the sign lies under the face, so the face covers it,
    // and the overlay comes last, on top of both.
    if (placeholder) addPicture(frame, "img_ui/event/paiqian/icon_4.png", middle);
    setContentSize(frame->getContentSize());
    addFace(frame);
    addPicture(frame, frameOf(type).overlay, middle);
    return true;
}

bool SmallFaceSprite::init(int id) {
    if (!Sprite::init()) return false;
    generalId = id;
    frameType = kFramelessType;
    // The frame is loaded only to take over its size and is not added.
    setContentSize(uiPicture(frameOf(frameType).ground)->getContentSize());
    addFace(this);
    return true;
}

void SmallFaceSprite::addFace(Node* parent) {
    const Size size = getContentSize();
    face = uiAdd(parent, ITools::getInstance()->getSpriteWithPath(facePicture(generalId)),
                 {size.width / 2, size.height / 2});
    face->setTextureRect(frameOf(frameType).crop);
    face->setScale(frameOf(frameType).scale);
}

void SmallFaceSprite::updateShowByid(int id) {
    generalId = id;
    // An id missing from the table keeps the old face on show.
    if (!vxData->m_mDicHero.count(id - 1)) return;
    face->setTexture(ITools::getInstance()->getTextureWithPath(facePicture(id)));
    // The crop is set again for the new texture; the scale from addFace still holds.
    face->setTextureRect(frameOf(frameType).crop);
}
