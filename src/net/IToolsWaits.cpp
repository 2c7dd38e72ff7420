// The layers that keep the player's hands off, and whose they are.
#include "net/ITools.h"

#include "ui/kit/TouchSetLayer.h"
#include "ui/kit/WaitingLayer.h"

namespace {

enum { kTouchZ = 98, kWaitZ = 994 };

template <class T>
T* addToScene(T* layer, int z) {
    Scene* scene = Director::getInstance()->getRunningScene();
    if (layer && scene) scene->addChild(layer, z);
    return layer;
}

// Clears the caller's own reference, so that the next request makes a new layer even if the old
// one went with its scene.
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
    ms_iWaitCount = ms_iTouchCount = 0;
    // These calls stay on their way and their replies are still handled; they only stop holding up
    // the new scene.
    for (auto& [key, data] : m_httpDataMap)
        if (data.state == HttpData::awaited) data.state = HttpData::unawaited;
    removeFromScene(m_pWaitLayer);
    removeFromScene(m_pTouchLayer);
}

void ITools::addWaitLayer(bool delayed) {
    showWaitLayer(delayed);
    // Counted after showing, since showWaitLayer may find a new scene and set the count to 0.
    // Counted before, this wait would be lost.
    ++ms_iWaitCount;
}

void ITools::removeWaitLayer() {
    forgetFormerScene();
    if (ms_iWaitCount > 0) --ms_iWaitCount;
    hideWaitLayer();
}

void ITools::setState(HttpData& data, HttpData::State state) {
    // Must come before the new state is set: on a change of scene it turns every awaited call into
    // an unawaited one, this one included.
    forgetFormerScene();
    data.state = state;
    if (state == HttpData::awaited)
        showWaitLayer(true);
    else
        hideWaitLayer();
}

void ITools::showWaitLayer(bool delayed) {
    forgetFormerScene();
    // Only the request that makes the layer decides about the delay; later ones share the layer as
    // it is.
    if (!m_pWaitLayer.get()) m_pWaitLayer = addToScene(WaitingLayer::create(delayed), kWaitZ);
}

void ITools::hideWaitLayer() {
    const bool isAwaited = std::any_of(m_httpDataMap.begin(), m_httpDataMap.end(),
                                       [](const auto& call) { return call.second.state == HttpData::awaited; });
    // With two awaited calls the layer outlasts the first reply, and a counted wait holds it even
    // when no call is awaited.
    if (ms_iWaitCount == 0 && !isAwaited) removeFromScene(m_pWaitLayer);
}

void ITools::removeLoading() {
    if (ms_iLoading > 0 && --ms_iLoading == 0) removeFromScene(m_pLoading);
}

void ITools::setTouchEnabled(bool enabled) {
    forgetFormerScene();
    if (!enabled) {
        if (!m_pTouchLayer.get()) m_pTouchLayer = addToScene(TouchSetLayer::create(), kTouchZ);
        // Two blocks need two releases before the layer goes. A release at 0 is ignored, such as
        // one whose block ended with the former scene.
        ++ms_iTouchCount;
    } else if (ms_iTouchCount > 0 && --ms_iTouchCount == 0) {
        removeFromScene(m_pTouchLayer);
    }
}
