#pragma once

#include "server/GameServer.h"
#include "tests/Paths.h"
#include "tests/engine/TestFolder.h"
#include "tests/server/CloudClient.h"
#include "tests/server/TestDay.h"

// A server on a store of the test's own, without the game.
class LocalServer : public testing::Test {
protected:
    LocalServer() {
        FileUtils::getInstance()->setResourceRoot(sourceFolder() + "/build/game/");
        options = ServerOptions::ofGame(folder / "accounts");
        options.salt = "fixture";
        beginOnTestDay(*options.clock);
        options.keys = {{"test-id", "test-key"}};
        options.log = [this](const std::string& line) {
            std::lock_guard guard(lock);
            lines.push_back(line);
        };
        restart();
    }

    void restart() {
        server.reset();
        server = std::make_unique<GameServer>(options);
    }
    CloudClient client() const { return CloudClient(server->getPort(), options); }
    std::string lastLine() {
        std::lock_guard guard(lock);
        return lines.empty() ? "" : lines.back();
    }

    TestFolder folder;
    ServerOptions options;
    std::unique_ptr<GameServer> server;

private:
    std::mutex lock;
    std::vector<std::string> lines;
};
