/*
 * Holds two panels in one place, the chapters and the wars, and shows one at a time. Notifications
 * bring up the wars, and the close button leads back to the chapters before it closes the screen.
 * The switch fades one panel out, then the other in, and shown names the visible one.
 */
#include "screens/challenges/YellowSkyMainLayer.h"

#include "model/YellowSkyDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/challenges/YellowSkySelectChapterNode.h"
#include "screens/challenges/YellowSkyWarNode.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr float kSwitchSeconds = 0.2f;

} // namespace

YellowSkyMainLayer::YellowSkyMainLayer() {
    // Both messages lead to the wars panel, the second also when that panel is already on show.
    for (const char* name : {kChapterSelected, "YELLOWSKY_UPDATE_BOSS_INFO"})
        NotificationCenter::getInstance()->addObserver(
            this, [this](Ref* sender) { onCallSelectChapter(sender); }, name);
}

// The observers capture this, so they must not outlive the layer.
YellowSkyMainLayer::~YellowSkyMainLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool YellowSkyMainLayer::init() {
    if (!YxLayer::init() || !initElemShow()) return false;
    loadDataToShow();
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendYellowSkyRequest(); });
    return true;
}

bool YellowSkyMainLayer::initElemShow() {
    initCsbNodeAndAction("YellowSkyMainNode.csb");
    Widget* closeBtn = nullptr;
    Node* childNode = nullptr;
    if (!assignUINode(bg, "bg") || !assignUINode(closeBtn, "closeBtn") || !assignUINode(childNode, "childNode") ||
        !assignUINode(weekReceiveImg, "weekReceiveImg") || !assignUINode(nowNumText, "nowNumText"))
        return false;

    panels = {{YellowSkyShow::chapters, YellowSkySelectChapterNode::create()},
              {YellowSkyShow::wars, YellowSkyWarNode::create()}};
    for (const auto& [which, panel] : panels) {
        if (!panel) return false;
        childNode->addChild(panel);
        enableNodeAndChildrenOpacity(panel);
    }
    // Matches the initial value of shown; the wars start transparent for their first fade-in.
    panels[YellowSkyShow::wars]->setOpacity(0);
    panels[YellowSkyShow::wars]->setVisible(false);

    addBtnEvent(closeBtn, [this] {
        if (shown == YellowSkyShow::wars) return switchShowNode(YellowSkyShow::chapters);
        runFadeOutAction(bg, true);
    });
    return true;
}

void YellowSkyMainLayer::loadDataToShow() {
    weekReceiveImg->setVisible(false);
    nowNumText->setString(std::to_string(YellowSkyDataModel::getInstance()->weekCount));
}

void YellowSkyMainLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(bg);
}

void YellowSkyMainLayer::switchShowNode(YellowSkyShow target) {
    // Runs after the fade-out, so shown names the old panel until then. Hiding before showing lets
    // a switch to the panel already on show end with it visible.
    const auto showTarget = [this, target] {
        panels[shown]->setVisible(false);
        shown = target;
        Node* next = panels[target];
        next->setVisible(true);
        enableNodeAndChildrenOpacity(next);
        next->stopAllActions();
        next->runAction(FadeIn::create(kSwitchSeconds));
    };
    // Also drops a switch still fading out, together with its callback, so the latest request
    // wins.
    panels[shown]->stopAllActions();
    panels[shown]->runAction(Sequence::create(FadeOut::create(kSwitchSeconds), CallFunc::create(showTarget)));
}
