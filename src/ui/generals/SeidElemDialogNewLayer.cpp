/*
 * Shows an effect's picture in a frame, with name and description, over a darkened screen. The
 * frame is built in layers around the picture, and a tap removes the dialog.
 */
#include "ui/generals/SeidElemDialogNewLayer.h"

#include "data/ChessData.h"
#include "data/Seid.h"
#include "net/ITools.h"
#include "ui/generals/SeidDescription.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr float kTextSize = 16;

} // namespace

SeidElemDialogNewLayer* SeidElemDialogNewLayer::create(int seidId) { return createRef<SeidElemDialogNewLayer>(seidId); }

bool SeidElemDialogNewLayer::init(int seidId) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kVeil));
    Sprite* panel = addPicture(this, "img_ui/war_ui/frame_2.png", uiScreenCentre());
    Sprite* frame = addPicture(panel, "img_ui/bg_frame/eq_frame60.png", Vec2(13, 235), kAtTopLeft);
    const Vec2 middle(frame->getContentSize().width / 2, frame->getContentSize().height / 2);

    const Seid* seid = vxData->m_mSeid[seidId];
    // Added between the ground and the overlay, as children of equal order are drawn in the order
    // they were added. An unknown effect leaves the frame empty and the panel without text.
    if (seid) uiAdd(frame, ITools::getInstance()->getSpriteWithPath(Fmt("img/Seid/%d.png", seid->img)), middle);
    addPicture(frame, "img_ui/bg_frame/eq_frame60w.png", middle);
    if (seid) addSeidDescription(panel, seid->sename, seid->Info, kTextSize);
    return true;
}

void SeidElemDialogNewLayer::onTouchEnded(Touch*, Event*) { removeFromParent(); }
