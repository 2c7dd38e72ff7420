#pragma once

#include "core/GameSettings.h"
#include "tests/engine/TestServer.h"
#include "tests/server/CloudClient.h"

#include <atomic>
#include <mutex>

enum class Cut { beforeTheServer, afterTheServer };

// Stands between the game and its server, and hangs up on the calls of one function.
class BreakingLine {
public:
    BreakingLine(int port, const ServerOptions& options) : options(options) { leadTo(port); }
    void leadTo(int port) {
        serverPort = port;
        GameSettings::getInstance().set("cloudHost", Fmt("http://127.0.0.1:%d", relay.port));
    }
    void cut(const std::string& function, Cut where) {
        const std::lock_guard lock(guard);
        cutPath = "/functions/" + function + " ";
        place = where;
        isCut = true;
        firstResult = Json::Value();
    }
    void mend() {
        const std::lock_guard lock(guard);
        isCut = false;
    }
    // Of the first call of that function that reached the server.
    Json::Value grantedResult() {
        const std::lock_guard lock(guard);
        return firstResult;
    }

private:
    void serve(Peer& game) {
        for (std::string request; !(request = game.readRequest()).empty();) {
            const std::lock_guard lock(guard);
            const bool isWatched = request.find(cutPath) != std::string::npos;
            if (isWatched && isCut && place == Cut::beforeTheServer) return;
            const CloudClient::Reply reply = CloudClient(serverPort, options).send(request);
            if (isWatched && firstResult.isNull()) firstResult = reply.result;
            if (isWatched && isCut) return;
            game.write(httpReply(reply.text, reply.status));
        }
    }

    std::atomic<int> serverPort{0};
    const ServerOptions options;
    std::mutex guard;
    std::string cutPath;
    Cut place = Cut::beforeTheServer;
    bool isCut = false;
    Json::Value firstResult;
    TestServer relay{[this](Peer& game) { serve(game); }};
};
