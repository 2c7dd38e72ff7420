// Placeholder
#pragma once

#include "core/DString.h"
#include "platform/JavaCalls.h"

class EventDelegate;

// The bridge to the channels' login services on the Java side.
class AndroidChannelTool {
public:
    static AndroidChannelTool* getInstance() {
        static AndroidChannelTool instance;
        return &instance;
    }

    // Empty until the Java side has named one.
    DString getChannelId() const { return ""; }
    // What the channel's service gave for the last login, for the account server to check.
    std::string getSession() const { return {}; }

    // The delegate hears connectingCallBack(1), or RunFunction(1) when the login failed.
    void startGameLogin(EventDelegate*) {}
    void startGoogleGameLogin(EventDelegate*, int) {} // 0 Google, 1 Facebook

    // Whether the player let the game pay by WeChat; Java tells it.
    bool isWeChatGranted() const { return weChatGranted; }
    void setWeChatGranted(bool granted) { weChatGranted = granted; }

    // Tells the channel's service of the role that now plays.
    void submittingUserInformation(std::string, std::string, std::string, std::string, bool) {}

    // Lets the channel's own dialog ask whether to quit.
    static void yijieExitGame() { androidYijieExitGame(); }

private:
    bool weChatGranted = false;
};
