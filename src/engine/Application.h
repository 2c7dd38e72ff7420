// The life of the program.
#pragma once

#include <string>

namespace engine {

// What the engine tells the game of its life. One object for the process; the
// engine finds it through the constructor.
class Application {
public:
    Application();
    virtual ~Application();
    static Application* getCurrent();

    virtual void initGLContextAttrs() {}
    virtual bool applicationDidFinishLaunching() = 0;
    virtual void applicationDidEnterBackground() {}
    virtual void applicationWillEnterForeground() {}

    // The main loop of a host that has none: launches, then 60 frames a second until
    // the Director ends. Returns the process's exit code.
    int run();
    // The single steps of it, for hosts that own the loop and for tests.
    bool launch();
    void enterBackground();
    void enterForeground();

    static std::string getVersion();
    static bool openURL(const std::string& address);
    static void setClipboard(const std::string& text);
    static std::string getClipboard();

private:
    bool inBackground = false;
};

} // namespace engine
