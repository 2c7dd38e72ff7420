/*
 * Shows the help picture named by the caller over a blurred background, fading in on entry and out
 * on closing. A node missing from the layout makes init fail.
 */
#include "screens/challenges/YellowSkyHelpLayer.h"

#include "core/ChessFile.h"

bool YellowSkyHelpLayer::init(const std::string& helpName) {
    if (!YxLayer::init()) return false;
    addBlurBackground();
    initCsbNodeAndAction("YellowSkyHelpNode.csb");
    Widget* closeBtn = nullptr;
    ImageView* helpImg = nullptr;
    if (!assignUINode(bg, "bg") || !assignUINode(closeBtn, "closeBtn") || !assignUINode(helpImg, "helpImg"))
        return false;
    // Lets the image take the size of its picture instead of the layout's.
    helpImg->ignoreContentAdaptWithSize(true);
    helpImg->loadTexture(getRespath(Fmt("img_ui/help/%s.png", helpName).c_str(), 0, 1));
    addBtnEvent(closeBtn, [this] { runFadeOutAction(bg, true); });
    return true;
}

void YellowSkyHelpLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(bg);
}
