/*
 * Fills its layout with the text from the player's record and fades in once it is on stage; the
 * close button fades it out. A missing layout part makes init fail.
 */
#include "screens/limited_events/StrengthDayLayer.h"

#include "model/PlayerInfo.h"

namespace {

constexpr Color4B kOutline{94, 68, 48, 255}, kShadow{55, 39, 26, 255};

} // namespace

bool StrengthDayLayer::init() { return YxLayer::init() && initElemShow(); }

void StrengthDayLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

bool StrengthDayLayer::initElemShow() {
    addBlackBackground();
    initCsbNodeAndAction("StrengthDayNode.csb");
    Text* content = nullptr;
    Widget* closeButton = nullptr;
    if (!assignUINode(content, "text_content") || !assignUINode(closeButton, "btn_close")) return false;
    // The text takes its size from the words instead of the box drawn in the layout.
    content->ignoreContentAdaptWithSize(true);
    content->setString(history->playerInfo->strengthDayText);
    content->enableOutline(kOutline, 1);
    content->enableShadow(kShadow, {2, -2});
    addBtnEvent(closeButton, [this] { runFadeOutAction(this, true); });
    return true;
}
