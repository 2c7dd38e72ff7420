#pragma once

#include <filesystem>
#include <unistd.h>

#include "server/GameServer.h"

// The local server on an empty store, for as long as a figure is measured. To be made before the game is
// launched.
class BenchServer {
public:
    BenchServer() { server.setGameHosts(); }
    ~BenchServer() { std::filesystem::remove_all(folder); }

private:
    static ServerOptions optionsIn(const std::string& folder) {
        ServerOptions options = ServerOptions::ofGame(folder + "/");
        options.admitsVeteran = true;
        return options;
    }

    const std::string folder =
        (std::filesystem::temp_directory_path() / ("vxbench-" + std::to_string(getpid()))).string();
    const GameServer server{optionsIn(folder)};
};
