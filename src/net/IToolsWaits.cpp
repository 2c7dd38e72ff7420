// The layers that keep the player's hands off, and whose they are.
#include "net/ITools.h"

#include "ui/TouchSetLayer.h"
#include "ui/WaitingLayer.h"

namespace {

enum { kTouchZ = 98, kWaitZ = 994 };

template <class T>
T* addToScene(T* layer, int z) {
    Scene* scene = Director::getInstance()->getRunningScene();
    if (layer && scene) scene->addChild(layer, z);
    return layer;
}

void removeFromScene(Weak<Node>& layer) {
    if (layer.get()) layer->removeFromParent();
    layer = nullptr;
}

} // namespace

// A scene's waits and touch blocks end with it: their counts stood for its layers.
void ITools::forgetFormerScene() {
    Scene* scene = Director::getInstance()->getRunningScene();
    if (m_waitScene.get() == scene) return;
    m_waitScene = scene;
    ms_iWaitCount = m_claimedWaits = m_freshWaits = ms_iTouchCount = 0;
    for (auto& [key, data] : m_httpDataMap) data.waits = false;
    removeFromScene(m_pWaitLayer);
    removeFromScene(m_pTouchLayer);
}

void ITools::addWaitLayer(bool delayed) {
    forgetFormerScene();
    if (!m_pWaitLayer.get()) m_pWaitLayer = addToScene(WaitingLayer::create(delayed), kWaitZ);
    ++ms_iWaitCount;
    const unsigned frame = Director::getInstance()->getTotalFrames();
    const auto resent = m_httpDataMap.find(std::exchange(m_resentKey, ""));
    const bool isNewFrame = std::exchange(m_waitFrame, frame) != frame;
    if (isNewFrame) m_freshWaits = 0;
    if (!isNewFrame && resent != m_httpDataMap.end() && !resent->second.waits) claimWait(resent->second);
    else ++m_freshWaits;
}

void ITools::removeWaitLayer() {
    forgetFormerScene();
    if (ms_iWaitCount > m_claimedWaits) endWait();
}

void ITools::claimWait(HttpData& data) {
    data.waits = true;
    ++m_claimedWaits;
}

void ITools::releaseWait(HttpData& data) {
    forgetFormerScene();
    if (!std::exchange(data.waits, false)) return;
    --m_claimedWaits;
    endWait();
}

void ITools::endWait() {
    --ms_iWaitCount;
    m_freshWaits = std::min(m_freshWaits, ms_iWaitCount - m_claimedWaits);
    if (ms_iWaitCount == 0) removeFromScene(m_pWaitLayer);
}

void ITools::removeLoading() {
    if (ms_iLoading > 0 && --ms_iLoading == 0) removeFromScene(m_pLoading);
}

void ITools::setTouchEnabled(bool enabled) {
    forgetFormerScene();
    if (!enabled) {
        if (!m_pTouchLayer.get()) m_pTouchLayer = addToScene(TouchSetLayer::create(), kTouchZ);
        ++ms_iTouchCount;
    } else if (ms_iTouchCount > 0 && --ms_iTouchCount == 0) {
        removeFromScene(m_pTouchLayer);
    }
}
