// The network client against a server of the test's own.
#pragma once

#include "core/GameSettings.h"
#include "core/MD5Digest.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "tests/core/ScreenTest.h"
#include "tests/engine/TestServer.h"
#include "ui/dialogs/PopLayer.h"
#include "ui/kit/WaitingLayer.h"

// A result with its check value, as the game's servers write it.
inline std::string checkedReply(const std::string& members) {
    return "{\"result\":{" + members + ",\"validate\":\"" + MD5Digest().ToMD5("{" + members + "}") + "\"}}";
}

class NetTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        formerHost = GameSettings::getInstance().getText("cloudHost");
    }
    // Answers each request, which it gets whole, with the bytes to send; "" cuts the
    // connection. Runs on the connection's thread.
    using Answer = std::function<std::string(const std::string& request)>;

    void serve(Answer answer) {
        server = std::make_unique<TestServer>([this, answer](Peer& peer) {
            for (std::string request; !(request = peer.readRequest()).empty();) {
                {
                    std::lock_guard guard(lock);
                    requests.push_back(request);
                }
                const std::string bytes = answer(request);
                if (bytes.empty() || !peer.write(bytes) || bytes.find("Connection: close") != std::string::npos) return;
            }
        });
        GameSettings::getInstance().set("cloudHost", server->url("http", ""));
    }
    std::vector<std::string> received() {
        std::lock_guard guard(lock);
        return requests;
    }
    void TearDown() override {
        HttpClient::getInstance()->cancelAll();
        ScreenTest::TearDown();
        server = nullptr;
        GameSettings::getInstance().set("cloudHost", formerHost);
    }

    bool isWaiting() const { return !open<WaitingLayer>(director->getRunningScene()).empty(); }
    std::vector<PopLayer*> retries() const { return open<PopLayer>(director->getRunningScene()); }

    std::unique_ptr<TestServer> server;

private:
    std::mutex lock;
    std::vector<std::string> requests;
    std::string formerHost;
};

// A screen that asks the server and keeps what it hears.
class Caller : public Node {
public:
    static Caller* create() { return createRef<Caller>(); }

    void onReply(Node*, void* response) {
        const auto* reply = static_cast<HttpResponse*>(response);
        heard.push_back(reply->getHttpRequest()->getTag() + " " + reply->getResponseData());
    }
    void ask(const char* function, const char* tag = nullptr) {
        ITools::getInstance()->call(function, NetForm().add("id", 7), this, &Caller::onReply, {.tag = tag});
    }
    void askQuietly(const char* function) {
        ITools::getInstance()->call(function, NetForm(), this, &Caller::onReply, {.waits = false});
    }

    std::vector<std::string> heard; // tag and body
};
