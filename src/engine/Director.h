// The window, the running scene and the frame.
#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include "engine/Ref.h"
#include "engine/Types.h"

namespace engine {

class ActionManager;
class EventDispatcher;
class Renderer;
class Scene;
class Scheduler;
class Texture2D;
class TextureCache;

struct GLContextAttrs {
    int redBits = 8, greenBits = 8, blueBits = 8, alphaBits = 8, depthBits = 24, stencilBits = 8;
};

// Order in a frame: queued main-thread functions; input; timers and actions; the
// tree in drawing order; release of the auto-released objects.
class Director {
public:
    static Director* getInstance();

    // --- window -----------------------------------------------------------
    // False, with a log line, when there is no way to draw. A frame size of 0 takes
    // the setting of the host (1280 x 720 unless told otherwise).
    bool openWindow(const std::string& title, Size frameSize = {});
    bool hasWindow() const { return window != nullptr; }
    void closeWindow();
    static void setGLContextAttrs(const GLContextAttrs& attrs);
    static void setHostFrameSize(const Size& pixels);
    // Pixels.
    Size getFrameSize() const { return frameSize; }
    // Set once, at launch, to the window's shape. A window that changes its shape
    // later shows borders.
    void setDesignSize(const Size& size);
    Size getWinSize() const { return designSize; }
    Size getVisibleSize() const { return designSize; }
    Vec2 getVisibleOrigin() const { return {}; }
    // Between design points from the lower left and from the top left.
    Vec2 convertToGL(const Vec2& view) const { return {view.x, designSize.height - view.y}; }
    Vec2 convertToUI(const Vec2& gl) const { return {gl.x, designSize.height - gl.y}; }
    void setDisplayStats(bool on) { statsShown = on; }
    bool isDisplayStats() const { return statsShown; }

    // --- scene and frames -------------------------------------------------
    // The scene is set and entered before this returns.
    void runWithScene(Scene* scene);
    Scene* getRunningScene() const { return scene; }
    void stopAnimation() { animating = false; }
    void startAnimation() { animating = true; }
    bool isAnimating() const { return animating; }
    // Finishes the current callback; the main loop returns after the frame.
    void end() { ended = true; }
    bool isEnded() const { return ended; }
    // Leaves the scene and forgets every timer, so that a test can start anew.
    void reset();
    // One frame: an update by `delta` seconds and a draw.
    void step(float delta);
    // Reads what the window has to say; the main loop calls it before each frame.
    void pollWindow();
    unsigned getTotalFrames() const { return frames; }
    float getFrameRate() const { return frameRate; }
    // Time of the last frame's update and draw, in milliseconds.
    float getFrameMilliseconds() const { return frameMilliseconds; }

    // From any thread; always in the next frame, in the order of the calls.
    void runOnMainThread(std::function<void()> function);

    // --- pictures of the screen -------------------------------------------
    // The last finished frame; saves a PNG, false when it could not be written.
    bool saveFrame(const std::string& path);
    // The last finished frame, row 0 at the top, RGBA.
    std::string readFrame(int* width, int* height);
    // The last finished frame, blurred, at half size.
    Texture2D* createBlurredFrame();

    Scheduler* getScheduler() const { return scheduler; }
    ActionManager* getActionManager() const { return actionManager; }
    EventDispatcher* getEventDispatcher() const { return eventDispatcher; }
    TextureCache* getTextureCache() const { return textureCache; }
    Renderer* getRenderer() const { return renderer; }

private:
    Director();
    void createWindow(const std::string& title);
    void readFrameSize();
    void leaveScene();
    void runQueued();
    void handleInput();
    void drawScene();
    void drawStats();
    void countFrame();
    void followTyping();
    void handleWindowEvent(int event);
    void handleKey(int key, bool pressed, bool commanding);
    Vec2 windowToDesign(float x, float y) const;

    void* window = nullptr;
    void* context = nullptr;
    Size frameSize;
    Size designSize{960, 540};
    RefPtr<Ref> sceneHolder;
    Scene* scene = nullptr;
    bool animating = true;
    bool ended = false;
    bool statsShown = false;
    RefPtr<Ref> statsLabel;
    unsigned frames = 0;
    float frameRate = 0;
    float frameMilliseconds = 0;
    double rateSince = 0; // the clock at the last count, in seconds
    unsigned framesCounted = 0;

    std::mutex queueLock;
    std::vector<std::function<void()>> queue;
    std::vector<std::function<void()>> input; // what the window reported for the next frame

    Scheduler* scheduler;
    ActionManager* actionManager;
    EventDispatcher* eventDispatcher;
    TextureCache* textureCache;
    Renderer* renderer;
};

} // namespace engine
