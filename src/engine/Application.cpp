/*
 * Carries the program from launch to exit and wraps a few SDL services for links and the
 * clipboard. The constructor registers the object in a file-wide pointer, through which getCurrent
 * finds it. The main loop launches the game, then polls the window and steps the Director at a
 * steady pace until it has ended. The background flag, switched by the enter functions, suspends
 * the stepping while the polling goes on.
 */
#include "engine/Application.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cstring>
#include <thread>

#include "engine/AudioEngine.h"
#include "engine/Director.h"
#include "engine/Renderer.h"

namespace engine {

namespace {

Application* current = nullptr;

using Clock = std::chrono::steady_clock;
constexpr auto kFrameTime = std::chrono::nanoseconds(1'000'000'000 / 60);
// What a stall or the return from the background counts at most.
constexpr float kLongestDelta = 0.1f;

} // namespace

Application::Application() { current = this; }

Application::~Application() {
    // An application constructed later has taken the pointer over and must stay registered.
    if (current == this) current = nullptr;
}

Application* Application::getCurrent() { return current; }

bool Application::launch() {
    initGLContextAttrs();
    return applicationDidFinishLaunching();
}

int Application::run() {
    if (!launch()) return 1;
    Director* director = Director::getInstance();
    Clock::time_point last = Clock::now(), due = last;
    while (!director->isEnded()) {
        director->pollWindow();
        if (inBackground) {
            // Given null, SDL leaves the event in the queue for the next pollWindow. The timeout
            // bounds each wait to 100 ms.
            SDL_WaitEventTimeout(nullptr, 100);
            continue;
        }
        // Frames are never made up for: after a late one the next is due a whole one later.
        std::this_thread::sleep_until(due);
        const Clock::time_point now = Clock::now();
        // Waking 40 ms late moves due to now rather than some 23 ms into the past, so missed
        // frames cannot pile up.
        due = std::max(due + kFrameTime, now);
        director->step(std::min(std::chrono::duration<float>(now - last).count(), kLongestDelta));
        last = now;
    }
    director->reset();
    director->closeWindow();
    return 0;
}

void Application::enterBackground() {
    // A repeated notice must not reach the game's callback twice.
    if (inBackground) return;
    inBackground = true;
    applicationDidEnterBackground();
    Director::getInstance()->getRenderer()->saveTargets();
}

void Application::enterForeground() {
    if (!inBackground) return;
    inBackground = false;
    applicationWillEnterForeground();
}

std::string Application::getVersion() { return "1.0.0"; }

bool Application::openURL(const std::string& address) {
    // Addresses come from the network: nothing but pages may be opened by them.
    if (address.rfind("http://", 0) != 0 && address.rfind("https://", 0) != 0) return false;
    const char* driver = SDL_GetCurrentVideoDriver();
    // Without a visible video driver nothing is opened, yet the call reports success.
    if (!driver || std::strcmp(driver, "offscreen") == 0) return true;
    return SDL_OpenURL(address.c_str()) == 0;
}

void Application::setClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

std::string Application::getClipboard() {
    char* text = SDL_GetClipboardText();
    const std::string result = text ? text : "";
    // SDL hands over ownership of the text, so it is freed once the copy is made.
    SDL_free(text);
    return result;
}

} // namespace engine
