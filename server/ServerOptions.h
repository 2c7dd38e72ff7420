#pragma once

#include "server/Clock.h"
#include "server/RefereeProcess.h"

// Where a local server keeps and finds things, and what it shares with its clients.
struct ServerOptions {
    std::string store;                       // the folder of the accounts, made when it is missing
    std::string tables;                      // the folder of the game's design tables
    std::string salt;                        // goes before every text whose check value is made
    std::map<std::string, std::string> keys; // application id to its key
    std::string patch;                       // the folder of the pictures that an update brings
    int patchMilliseconds = 0;               // how long the update takes at least, for people to see it
    long halfRequestSeconds = 20;            // after which who neither ends his request nor reads loses his line

    // Shared by all copies of the options, so that it goes on when a server is started again.
    std::shared_ptr<ServerClock> clock = std::make_shared<ServerClock>();
    // Decides the fights that nobody plays. Made by ofGame, one for all servers of the program.
    std::shared_ptr<RefereeProcess> referee;
    // Whoever asks is let in as the veteran: only for a store that no player uses.
    bool admitsVeteran = false;
    // For tests of other things: players have the tutorial behind them and have proved their names.
    bool skipsTutorial = false;
    // For tests of where a reply leads: what nobody serves has an empty result.
    bool grantsUnserved = false;
    // Codes that would be sent to a phone are written to the log.
    bool development = false;
    std::function<void(const std::string& line)> log = [](const std::string& line) { engine::log("%s", line.c_str()); };
    // Asks a channel whose login a session proves; empty when it proves none. Without one no
    // channel login holds.
    std::function<std::string(const std::string& channel, const std::string& session)> userOfSession;

    // As the game's settings and server table have it. To be called before the game starts.
    static ServerOptions ofGame(const std::string& store);
};
