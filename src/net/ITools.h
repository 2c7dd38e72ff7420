#pragma once

#include "core/ComplexTipNodeData.h"
#include "core/HmRandGen.h"
#include "net/NetForm.h"
#include "net/NetReply.h"

class EventDelegate;

// How a call differs from the usual.
struct CallOptions {
    const char* tag = nullptr; // the function's name unless told otherwise
    bool waits = true;         // the player waits for it under the wait layer
    int serverId = 0;          // the server that the player is on
    // Where replies are read the old way: one of any status is heard.
    bool handleAnyStatus = false;
    // For who must go on without a reply: the call failed, and is not offered again.
    std::function<void()> onFailure = nullptr;
};

// What many screens ask for: calls of the server's functions, prompts and dialogs on
// the running scene, pictures, clocks, the dice of the battle rules.
//
// Every call has a record of its own, under whose key the dialog after a lost connection
// sends it again.
class ITools {
public:
    using ReplyHandler = std::function<void(Node*, void*)>;
    using ResultHandler = std::function<void(const Json::Value& result)>;

    static ITools* getInstance();

    // The server table: which functions are called where.
    void initData(const Json::Value& table);

    // --- cloud functions --------------------------------------------------
    // Signs and sends, and keeps the player waiting until the reply has been handled. The
    // handler hears only of a checked reply, and a target that is gone by then of none.
    template <class Target>
    void call(const char* function, const NetForm& form, Target* target, void (Target::*handler)(Node*, void*),
              CallOptions options = {}) {
        connectingNetwork(function, HttpRequest::Type::POST, bind(target, handler), form.body(), std::move(options));
    }
    // The same with a function of the reply's "result", which is called only while the screen lives:
    //     call("buyGoods", form, this, [this, price](const Json::Value& result) { … });
    // So is the options' onFailure.
    void call(const char* function, const NetForm& form, Ref* screen, ResultHandler handler, CallOptions options = {});
    void connectingNetwork(const char* function, HttpRequest::Type type, ReplyHandler handler, const std::string& body,
                           CallOptions options);
    std::vector<std::string> getConnectingNetHead(int serverId);
    int getAccountServer() const;
    // Whether nobody can read on the way what a call to that server says. Stored passwords
    // go nowhere else.
    bool isSafeForPasswords(int serverId) const;
    // By the key of one call, or by a tag: its latest call. The player waits for it. Does
    // nothing where there is no such call, or it is on its way already.
    void connectingAgain(const std::string& keyOrTag);
    bool VerificationNetData(const std::string& reply);

    // Counted, for what is no call: calls have waits of their own, which these don't touch.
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
    std::string formatTime(int64_t seconds, const char* format, bool local) const;
    long getcurrTimeSec() const;
    int64_t getcurrTimemSec() const;
    int getWeekNum() const; // 1 for Monday, in China's time
    int getHmRand();        // 0 to 99
    void resetHmRand();     // by the clock
    void resetHmRand(unsigned seed);

    // --- files and texts --------------------------------------------------
    Json::Value readFileWithPath(std::string path);
    // Nothing for a file that is missing or no JSON.
    std::optional<Json::Value> readFileWithFilePath(std::string path);
    void writeJsonToFile(Json::Value value, std::string name);
    std::string& replace_all(std::string& text, const std::string& from, const std::string& to);

    // A message of the Java side, as JSON.
    void javaCallCppBridge(const char* json);

private:
    // One call, for its reply and for sending it again.
    struct HttpData {
        enum State {
            unawaited, // on its way, while the player goes on
            awaited,   // on its way, and the player waits
            failed,    // he is asked to send it again
            done,      // there as long as it is the latest of its tag
        };

        std::string url;
        HttpRequest::Type type = HttpRequest::Type::POST;
        ReplyHandler handler;
        std::function<void()> onFailure;
        std::string body;
        std::string tag;
        bool handleAnyStatus = false;
        int serverId = 0;
        bool isPoll = false; // nobody waited for it at first
        State state = unawaited;
        Weak<Node> retryDialog;
    };
    using Calls = std::map<std::string, HttpData>; // by key, in the order in which they were made

    ITools();

    // Binds a handler to its target for as long as that lives.
    template <class Target>
    static ReplyHandler bind(Target* target, void (Target::*handler)(Node*, void*)) {
        if (!target || !handler) return nullptr;
        return [weak = Weak<Target>(target), handler](Node* sender, void* response) {
            if (Target* const alive = weak.get()) (alive->*handler)(sender, response);
        };
    }
    std::string addHttpData(HttpData data);
    Calls::iterator findCall(const std::string& keyOrTag);
    void post(const std::string& key);
    std::string baseUrl(int serverId) const;

    void onHttpRequestCompleted(const std::string& key, HttpResponse* response);
    void reportError(const std::string& key, const Json::Value& reply, bool mayRetry);
    void offerRetry(const std::string& key);
    bool isRetryOpen(const std::string& tag) const;
    void finish(const std::string& key);
    void giveUp(const std::string& key);

    void setState(HttpData& data, HttpData::State state); // the wait follows
    void forgetFormerScene();
    void showWaitLayer(bool delayed);
    void hideWaitLayer(); // unless somebody still waits

    Calls m_httpDataMap;
    std::map<int, std::string> m_apiUrlMap;
    std::string m_keyPrefix; // of this run of the game
    long m_callCount = 0;

    int ms_iWaitCount = 0; // those of calls aside
    Weak<Node> m_pWaitLayer;
    Weak<Node> m_waitScene;
    int ms_iLoading = 0;
    Weak<Node> m_pLoading;
    int ms_iTouchCount = 0;
    Weak<Node> m_pTouchLayer;

    HmRandGen m_randGen;
};
