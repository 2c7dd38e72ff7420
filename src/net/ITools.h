#pragma once

#include "core/ComplexTipNodeData.h"
#include "core/HmRandGen.h"
#include "net/NetForm.h"
#include "net/NetReply.h"

#include <rapidjson/document.h>

class EventDelegate;

// What many screens ask for: calls of the server's functions, prompts and dialogs on
// the running scene, pictures, clocks, the dice of the battle rules.
class ITools {
public:
    using ReplyHandler = std::function<void(Node*, void*)>;

    // How a call differs from the usual.
    struct CallOptions {
        const char* tag = nullptr; // the function's name unless told otherwise
        bool waits = true;         // the player waits for it under the wait layer
        int serverId = 0;          // the server that the player is on
    };

    static ITools* getInstance();

    // --- cloud functions --------------------------------------------------
    // What screens use: signs, sends, and counts a wait that belongs to this call. The
    // handler hears only of a checked reply, and calls removeWaitLayer() if it waited.
    // A target that is gone by then hears nothing.
    template <class Target>
    void call(const char* function, const NetForm& form, Target* target, void (Target::*handler)(Node*, void*),
              CallOptions options = {}) {
        send(function, HttpRequest::Type::POST, bind(target, handler), form.body(), {}, options.tag, false,
             options.serverId, options.waits);
    }

    // The same by hand: a wait that was counted just before belongs to the call.
    template <class Target>
    void connectingNetwork(const char* function, HttpRequest::Type type, Target* target,
                           void (Target::*handler)(Node*, void*), std::string body, std::vector<std::string> headers,
                           const char* tag, bool handleAnyStatus, int serverId) {
        send(function, type, bind(target, handler), std::move(body), std::move(headers), tag, handleAnyStatus, serverId,
             false);
    }
    std::vector<std::string> getConnectingNetHead(int serverId);
    int getAccountServer() const;
    // By the key of one call, or by a tag: its latest call.
    void connectingAgain(const std::string& keyOrTag);
    bool VerificationNetData(const std::string& reply);

    void addWaitLayer(bool delayed);
    void removeWaitLayer();
    void removeLoading();

    // --- on the running scene ---------------------------------------------
    void createGlobalPrompt(std::string text, bool style);
    void createGlobalGoodList(std::map<int, int> entries, int mode);
    void createConfirmNode(std::string text, int fontSize, EventDelegate* delegate);
    void createComplexTipsNode(std::list<ComplexTipNodeData> rows, EventDelegate* delegate);
    // Counted: every false needs its true.
    void setTouchEnabled(bool enabled);

    // --- pictures and colours ---------------------------------------------
    Sprite* getSpriteWithPath(std::string path);
    Texture2D* getTextureWithPath(std::string path);
    Color3B getPZColor(int grade) const;
    Color3B getActorPzColor(int grade) const;

    // --- clocks and dice --------------------------------------------------
    std::string formatTime(long seconds, const char* format, bool local) const;
    long getcurrTimeSec() const;
    long getcurrTimemSec() const;
    int getWeekNum() const; // 1 for Monday, in China's time
    int getHmRand();        // 0 to 99
    void resetHmRand();

    // --- files and texts --------------------------------------------------
    Json::Value readFileWithPath(std::string path);
    rapidjson::Document readFileWithFilePath(std::string path);
    void writeJsonToFile(Json::Value value, std::string name);
    std::string& replace_all(std::string& text, const std::string& from, const std::string& to);

    // A message of the Java side, as JSON.
    void javaCallCppBridge(const char* json);

private:
    // Binds a handler to its target for as long as that lives.
    template <class Target>
    static ReplyHandler bind(Target* target, void (Target::*handler)(Node*, void*)) {
        if (!target || !handler) return nullptr;
        return [weak = Weak<Target>(target), handler](Node* sender, void* response) {
            if (Target* alive = weak.get()) (alive->*handler)(sender, response);
        };
    }
    void send(const char* function, HttpRequest::Type type, ReplyHandler handler, std::string body,
              std::vector<std::string> headers, const char* tag, bool handleAnyStatus, int serverId, bool waits);
};
