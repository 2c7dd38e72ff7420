#include "engine/Director.h"

#include <chrono>

#include "engine/Action.h"
#include "engine/EventDispatcher.h"
#include "engine/Label.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/Scheduler.h"

namespace engine {

namespace {

double seconds() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

} // namespace

Director* Director::getInstance() {
    static auto* director = new Director();
    return director;
}

Director::Director()
    : scheduler(new Scheduler()), actionManager(new ActionManager()), eventDispatcher(new EventDispatcher()),
      textureCache(new TextureCache()), renderer(new Renderer()) {}

void Director::setDesignSize(const Size& size) { designSize = size; }

// --- scene --------------------------------------------------------------------

void Director::runWithScene(Scene* next) {
    if (!next || next == scene) return;
    const RefPtr<Scene> keep(next);
    leaveScene();
    sceneHolder = next;
    scene = next;
    next->onEnter();
}

void Director::leaveScene() {
    while (scene) {
        const RefPtr<Scene> old(std::exchange(scene, nullptr));
        // Whatever leaves still finds itself in a scene of its own.
        old->onExit();
        old->cleanup();
    }
    sceneHolder = nullptr;
}

void Director::reset() {
    leaveScene();
    scheduler->clear();
    actionManager->clear();
    eventDispatcher->forgetTouch();
    input.clear();
    animating = true;
    ended = false;
    Ref::releasePool();
}

// --- frames -------------------------------------------------------------------

void Director::step(float delta) {
    if (!animating) return;
    const double begun = seconds();
    runQueued();
    handleInput();
    scheduler->update(delta);
    actionManager->update(delta * scheduler->getTimeScale());
    if (window) drawScene();
    Ref::releasePool();
    ++frames;
    frameMilliseconds = static_cast<float>((seconds() - begun) * 1000);
    countFrame();
}

void Director::countFrame() {
    const double now = seconds();
    if (rateSince == 0) rateSince = now;
    const double passed = now - rateSince;
    ++framesCounted;
    if (passed < 0.5) return;
    frameRate = static_cast<float>(framesCounted / passed);
    framesCounted = 0;
    rateSince = now;
}

void Director::runOnMainThread(std::function<void()> function) {
    std::lock_guard guard(queueLock);
    queue.push_back(std::move(function));
}

void Director::runQueued() {
    std::vector<std::function<void()>> due;
    {
        std::lock_guard guard(queueLock);
        due.swap(queue);
    }
    for (const auto& function : due) function();
}

void Director::handleInput() {
    const auto events = std::exchange(input, {});
    for (const auto& event : events) event();
}

void Director::drawStats() {
    auto* label = static_cast<Label*>(statsLabel.get());
    if (!label) {
        label = Label::createWithSystemFont("", "", 14);
        label->setAnchorPoint(0, 0);
        label->setPosition(4, 4);
        label->enableOutline(Color4B::BLACK);
        statsLabel = label;
    }
    if (framesCounted == 0 || label->getString().empty()) {
        char text[64];
        std::snprintf(text, sizeof text, "%.0f fps  %.1f ms  %d draws", frameRate, frameMilliseconds,
                      renderer->getDrawCalls());
        label->setString(text);
    }
    label->visit(renderer, {}, 0);
}

} // namespace engine
