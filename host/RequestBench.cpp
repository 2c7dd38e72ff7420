// How much the network client adds to what the requests take anyway.
#include <curl/curl.h>

#include "Bench.h"
#include "BenchServer.h"
#include "core/GameSettings.h"
#include "data/FunctionConst.h"
#include "net/ITools.h"

namespace {

constexpr int kCalls = 1000;
constexpr int kAtOnce = 50;
constexpr const char* kFunction = "getNoticeAndConfig";

NetForm form() { return NetForm().add("key", "child").add("ver", "1.0"); }

// Sends all calls as a screen does, the next one from the reply to the last.
class GameCalls : public Ref {
public:
    void run() {
        sent = answered = 0;
        while (sent < kAtOnce) ask();
        while (answered < kCalls) Director::getInstance()->step(0);
    }
    void onReply(Node*, void* response) {
        if (!NetReply(response)) log("requests_ratio: a call got no answer");
        ++answered;
        if (sent < kCalls) ask();
    }

private:
    void ask() {
        ++sent;
        ITools* tools = ITools::getInstance();
        tools->call(kFunction, form(), this, &GameCalls::onReply, {.serverId = tools->getAccountServer()});
    }
    int sent = 0;
    int answered = 0;
};

// The same calls by the library alone, answers thrown away.
class BareCalls {
public:
    BareCalls()
        : url(GameSettings::getInstance().getText("cloudHost") + "/1.1/functions/" + kFunction), body(form().body()) {
        ITools* tools = ITools::getInstance();
        for (const std::string& header : tools->getConnectingNetHead(tools->getAccountServer()))
            headers = curl_slist_append(headers, header.c_str());
        for (int i = 0; i < kAtOnce; ++i) calls.push_back(prepare());
    }
    ~BareCalls() {
        for (CURL* call : calls) curl_easy_cleanup(call);
        curl_multi_cleanup(multi);
        curl_slist_free_all(headers);
    }
    void run() {
        int sent = 0, answered = 0;
        for (CURL* call : calls) ++sent, curl_multi_add_handle(multi, call);
        while (answered < kCalls) {
            int running = 0, left = 0;
            curl_multi_perform(multi, &running);
            while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
                CURL* call = message->easy_handle;
                ++answered;
                curl_multi_remove_handle(multi, call);
                if (sent < kCalls) ++sent, curl_multi_add_handle(multi, call);
            }
            if (answered < kCalls) curl_multi_poll(multi, nullptr, 0, 10, nullptr);
        }
    }

private:
    static size_t ignore(char*, size_t size, size_t count, void*) { return size * count; }
    CURL* prepare() const {
        CURL* call = curl_easy_init();
        curl_easy_setopt(call, CURLOPT_URL, url.c_str());
        curl_easy_setopt(call, CURLOPT_POSTFIELDS, body.c_str());
        curl_easy_setopt(call, CURLOPT_HTTPHEADER, headers);
        curl_easy_setopt(call, CURLOPT_WRITEFUNCTION, ignore);
        return call;
    }

    std::string url, body;
    curl_slist* headers = nullptr;
    CURLM* multi = curl_multi_init();
    std::vector<CURL*> calls;
};

// 1,000 calls with 50 open at a time, through the game and through the library.
const Bench requests("requests_ratio", "times", [] {
    if (!funConst) FunctionConst::initInstance();
    Director* director = Director::getInstance();
    // Where there is no graphics card, drawing would take the cores that the server needs.
    director->closeWindow();
    director->runWithScene(Scene::create());
    const BenchServer server;
    GameCalls game;
    BareCalls bare;
    const double ratio = Bench::ratio([&] { game.run(); }, [&] { bare.run(); }, 1, 25);
    director->openWindow("bench"); // for the figures after it
    return ratio;
});

} // namespace
