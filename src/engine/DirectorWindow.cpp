// The window: opening it, drawing into it, what it reports.
#include <GLES2/gl2.h>
#include <SDL.h>

#include <algorithm>
#include <set>

#include "engine/Application.h"
#include "engine/Director.h"
#include "engine/EditBox.h"
#include "engine/EventDispatcher.h"
#include "engine/Log.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"

namespace engine {

namespace {

GLContextAttrs contextAttrs;
Size hostFrameSize{1280, 720};
// The mouse counts as this finger.
constexpr int kMouseFinger = 0;
// Keys that went down while something was typed and are still held.
std::set<int> typingKeys;

// Whoever hears of it can ask the player first, and ends the game himself.
bool asksBeforeClosing(EventDispatcher* dispatcher) {
    bool asks = false;
    dispatcher->dispatchCustomEvent("window_closing", &asks);
    return asks;
}

bool isSeen(const Node* node) {
    for (; node; node = node->getParent())
        if (!node->isVisible()) return false;
    return true;
}

void collectBoxes(Node* node, std::vector<EditBox*>& boxes) {
    if (auto* box = dynamic_cast<EditBox*>(node); box && isSeen(box) && box->isEnabled()) boxes.push_back(box);
    for (Node* child : node->getChildren()) collectBoxes(child, boxes);
}

// The tab key leads through the boxes of the same form, from its top to its foot.
void typeIntoNextBox() {
    EditBox* const current = EditBox::getFocused();
    std::vector<EditBox*> boxes;
    for (Node* form = current; form && boxes.size() < 2; form = form->getParent()) {
        boxes.clear();
        collectBoxes(form, boxes);
    }
    const auto heightOf = [](EditBox* box) { return box->getNodeToWorldTransform().apply(Rect({}, {1, 1})).getMinY(); };
    std::stable_sort(boxes.begin(), boxes.end(),
                     [&](EditBox* one, EditBox* other) { return heightOf(one) > heightOf(other); });
    const auto found = std::find(boxes.begin(), boxes.end(), current);
    if (found == boxes.end() || boxes.size() < 2) return;
    EditBox* const next = found + 1 == boxes.end() ? boxes.front() : *(found + 1);
    current->closeKeyboard();
    next->openKeyboard();
}

SDL_Window* asWindow(void* pointer) { return static_cast<SDL_Window*>(pointer); }

void askForContext() {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_RED_SIZE, contextAttrs.redBits);
    SDL_GL_SetAttribute(SDL_GL_GREEN_SIZE, contextAttrs.greenBits);
    SDL_GL_SetAttribute(SDL_GL_BLUE_SIZE, contextAttrs.blueBits);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, contextAttrs.alphaBits);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, contextAttrs.depthBits);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, contextAttrs.stencilBits);
}

bool startVideo() {
    // Desktop drivers offer OpenGL ES through EGL only.
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    return SDL_WasInit(SDL_INIT_VIDEO) || SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

bool isWithoutDisplay() { return std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen"; }

} // namespace

void Director::setGLContextAttrs(const GLContextAttrs& attrs) { contextAttrs = attrs; }

void Director::setHostFrameSize(const Size& pixels) { hostFrameSize = pixels; }

bool Director::openWindow(const std::string& title, Size size) {
    if (window) return true;
    frameSize = size.width > 0 && size.height > 0 ? size : hostFrameSize;
    if (startVideo()) createWindow(title);
    if (!context) {
        log("No window that can be drawn in: %s", SDL_GetError());
        closeWindow();
        return false;
    }
    SDL_StopTextInput();
    SDL_GL_SetSwapInterval(1);
    readFrameSize();
    renderer->createContextObjects();
    return true;
}

void Director::createWindow(const std::string& title) {
    askForContext();
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              static_cast<int>(frameSize.width), static_cast<int>(frameSize.height),
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (window) context = SDL_GL_CreateContext(asWindow(window));
}

void Director::closeWindow() {
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(asWindow(window));
    context = window = nullptr;
}

void Director::readFrameSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(asWindow(window), &width, &height);
    if (width > 0 && height > 0) frameSize = {static_cast<float>(width), static_cast<float>(height)};
}

void Director::drawScene() {
    renderer->beginFrame(designSize, frameSize);
    if (const RefPtr<Scene> shown = scene) shown->visit(renderer, {}, 0);
    if (statsShown) drawStats();
    renderer->endFrame();
    if (isWithoutDisplay()) glFlush(); // its swap doesn't, and all that is drawn would pile up in the driver
    SDL_GL_SwapWindow(asWindow(window));
}

// --- input --------------------------------------------------------------------

Vec2 Director::windowToDesign(float x, float y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(asWindow(window), &width, &height);
    const float scale =
        std::min(static_cast<float>(width) / designSize.width, static_cast<float>(height) / designSize.height);
    return {(x - static_cast<float>(width) / 2) / scale + designSize.width / 2,
            (static_cast<float>(height) / 2 - y) / scale + designSize.height / 2};
}

void Director::pollWindow() {
    if (!window) return;
    followTyping();
    const auto touch = [this](void (EventDispatcher::*phase)(int, const Vec2&), int id, float x, float y) {
        input.push_back([this, phase, id, point = windowToDesign(x, y)] { (eventDispatcher->*phase)(id, point); });
    };
    const auto finger = [&](auto phase, const SDL_TouchFingerEvent& event) {
        int width = 0, height = 0;
        SDL_GetWindowSize(asWindow(window), &width, &height);
        touch(phase, static_cast<int>(event.fingerId) + 1, event.x * static_cast<float>(width),
              event.y * static_cast<float>(height));
    };
    SDL_Event event;
    while (window && SDL_PollEvent(&event)) {
        switch (event.type) {
        case SDL_QUIT:
            input.push_back([this] {
                if (!asksBeforeClosing(eventDispatcher)) end();
            });
            break;
        // A phone may take the graphics context away in the background.
        case SDL_RENDER_DEVICE_RESET: renderer->recoverLostContext(); break;
        case SDL_WINDOWEVENT: handleWindowEvent(event.window.event); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            touch(event.type == SDL_MOUSEBUTTONDOWN ? &EventDispatcher::touchBegan : &EventDispatcher::touchEnded,
                  kMouseFinger, static_cast<float>(event.button.x), static_cast<float>(event.button.y));
            break;
        case SDL_MOUSEMOTION:
            if (event.motion.state & SDL_BUTTON_LMASK) {
                touch(&EventDispatcher::touchMoved, kMouseFinger, static_cast<float>(event.motion.x),
                      static_cast<float>(event.motion.y));
            }
            break;
        case SDL_FINGERDOWN: finger(&EventDispatcher::touchBegan, event.tfinger); break;
        case SDL_FINGERMOTION: finger(&EventDispatcher::touchMoved, event.tfinger); break;
        case SDL_FINGERUP: finger(&EventDispatcher::touchEnded, event.tfinger); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            handleKey(event.key.keysym.sym, event.type == SDL_KEYDOWN, event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI));
            break;
        case SDL_TEXTINPUT: input.push_back([text = std::string(event.text.text)] { EditBox::typeText(text); }); break;
        case SDL_TEXTEDITING:
            input.push_back([text = std::string(event.edit.text)] { EditBox::composeText(text); });
            break;
        default: break;
        }
    }
}

void Director::handleWindowEvent(int event) {
    Application* application = Application::getCurrent();
    switch (event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: readFrameSize(); break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
        if (application) application->enterBackground();
        break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
        if (application) application->enterForeground();
        break;
    default: break;
    }
}

void Director::handleKey(int key, bool pressed, bool commanding) {
    // While something is typed the keys belong to it, the back key too: it ends the typing.
    // Their release belongs to it as well, although the typing has ended by then.
    if (!pressed && typingKeys.erase(key) > 0) return;
    if (const EditBox* box = EditBox::getFocused()) {
        if (!pressed) return;
        typingKeys.insert(key);
        if (key == SDLK_BACKSPACE) input.push_back([] { EditBox::typeBackspace(); });
        if (key == SDLK_RETURN || key == SDLK_KP_ENTER) input.push_back([] { EditBox::typeReturn(); });
        if (key == SDLK_TAB) input.push_back([] { typeIntoNextBox(); });
        if (key == SDLK_v && commanding) input.push_back([] { EditBox::typeText(Application::getClipboard()); });
        if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) {
            input.push_back([box = Weak<EditBox>(const_cast<EditBox*>(box))] {
                if (box) box->closeKeyboard();
            });
        }
        return;
    }
    if (typingKeys.contains(key)) return;
    int code = 0;
    if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) code = KEY_BACK;
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) code = KEY_RETURN;
    if (code == 0) return;
    input.push_back([this, code, pressed] {
        if (pressed)
            eventDispatcher->keyPressed(code);
        else
            eventDispatcher->keyReleased(code);
    });
}

// The system's keyboard and its input method are on while an edit box has the focus.
void Director::followTyping() {
    const EditBox* box = EditBox::getFocused();
    if (!box) {
        if (SDL_IsTextInputActive()) SDL_StopTextInput();
        return;
    }
    if (SDL_IsTextInputActive()) return;
    int width = 0, height = 0;
    SDL_GetWindowSize(asWindow(window), &width, &height);
    const Rect place = box->getNodeToWorldTransform().apply(Rect({}, box->getContentSize()));
    const float scale =
        std::min(static_cast<float>(width) / designSize.width, static_cast<float>(height) / designSize.height);
    const Vec2 corner = Vec2(place.getMinX() - designSize.width / 2, designSize.height / 2 - place.getMaxY()) * scale;
    const SDL_Rect area{static_cast<int>(corner.x) + width / 2, static_cast<int>(corner.y) + height / 2,
                        static_cast<int>(place.size.width * scale), static_cast<int>(place.size.height * scale)};
    SDL_StartTextInput();
    SDL_SetTextInputRect(&area);
}

} // namespace engine
