#include "ui/kit/RoundFace.h"

#include "ui/kit/Pictures.h"

std::string faceFramePicture(int frameId) { return Fmt("img_ui/face/faceBg_%d.png", frameId); }

Sprite* addRoundFace(Node* frame, const RoundFaceLook& look) {
    constexpr int kSegments = 50;
    DrawNode* circle = DrawNode::create();
    circle->drawSolidCircle({}, look.radius, kSegments, Color4B::WHITE);
    ClippingNode* clip = ClippingNode::create(circle);
    clip->setPosition(look.middle);
    frame->addChild(clip);
    Sprite* face = uiAdd(clip, Sprite::create(), {0, look.top}, kAtTop);
    face->setScale(look.scale);
    return face;
}

void showRoundFace(Sprite* face, int faceId) {
    uiSetTexture(face, ITools::getInstance()->getTextureWithPath(Fmt("img/Face/%d.png", faceId)));
}
