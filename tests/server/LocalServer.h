#pragma once

#include "model/JsonFields.h"
#include "server/GameServer.h"
#include "tests/Paths.h"
#include "tests/Referee.h"
#include "tests/engine/TestFolder.h"
#include "tests/server/CloudClient.h"
#include "tests/server/TestDay.h"

#include <fstream>

// A file that is there and can't be read, while this lives. Whoever runs the tests as root may read any file, so a
// folder takes its place.
class Unreadable {
public:
    explicit Unreadable(std::string file) : path(std::move(file)) {
        std::filesystem::rename(path, path + ".hidden");
        std::filesystem::create_directory(path);
    }
    ~Unreadable() {
        std::filesystem::remove(path);
        std::filesystem::rename(path + ".hidden", path);
    }
    Unreadable(const Unreadable&) = delete;

private:
    std::string path;
};

// A server on a store of the test's own, without the game.
class LocalServer : public testing::Test {
protected:
    LocalServer() {
        FileUtils::getInstance()->setResourceRoot(sourceFolder() + "/build/game/");
        options = ServerOptions::ofGame(folder / "accounts");
        options.salt = "fixture";
        options.referee = patientReferee();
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
    // Lets him go on after a restart.
    void reconnect(CloudClient& player) const {
        const std::string token = player.gameToken;
        player = client();
        player.gameToken = token;
    }
    std::string inStore(const std::string& name) const { return options.store + "/" + name; }
    // The file of an account of that name.
    std::string accountFile(const std::string& name) const {
        for (const auto& entry : std::filesystem::directory_iterator(options.store)) {
            std::ostringstream text;
            if (entry.path().extension() == ".json") text << std::ifstream(entry.path()).rdbuf();
            if (jsonText(parseJson(text.str()), "name") == name) return entry.path();
        }
        return "";
    }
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
