#pragma once

#include <future>

#include "server/RefereeProcess.h"

// The battle of a real-time room. A referee's process of its own (190 MB) fights it; here it is known whose turn
// it is, how long that lasts, and what both players and those who watch are told. The referee is told each command of
// whoever's turn it is, and answers with what he may do next, the steps since, and where everybody stands
// (host/referee/LedBattle.h). The computer leads rivals, players on auto, and one general of whoever lets his time
// pass.
class RoomBattle {
public:
    enum Side { kFirst, kSecond, kSides };
    static constexpr int kTurnSeconds = 30;

    // To all in the room, as the client hears it.
    using Tell = std::function<void(const std::string& funcname, const Json::Value& message)>;
    struct Leader {
        std::string code;
        bool isRival = false;
        bool isOnAuto = false;
        int openVideos = 0; // that a person still has to see to the end

        bool isComputer() const { return isRival || isOnAuto; }
    };

    RoomBattle(const RefereeProcess::Settings& settings, Json::Value sides, std::array<Leader, kSides> leaders,
               Tell tell);

    // The referee takes a second to start, during which the server goes on.
    void begin();
    bool isStarting() const;
    bool hasBegun() const { return state.isObject(); }
    // Once a second.
    void pass(long now);
    // Passed over unless it is his turn.
    void tap(const std::string& code, const std::string& data);
    void videoEnded(const std::string& code);
    void setAuto(const std::string& code, bool on);
    bool isOnAuto(const std::string& code) const;

    // What begins it on a client, and what brings one up to date.
    Json::Value describeStart(int roomType) const;
    Json::Value describeNow(const std::string& code, int roomType, long now) const;
    // What whoever's turn it is has begun, as all have heard it; null when that is nothing.
    Json::Value describeChoice() const;

    bool isOver() const { return hasFailed || won.has_value(); }
    // Of the first side; nothing when the referee has failed.
    std::optional<bool> firstHasWon() const { return won; }

private:
    Leader* leaderOf(const std::string& code);
    std::string question(const char* command, const Json::Value& value) const;
    bool ask(const char* command, const Json::Value& value);
    bool takeAnswer(const std::optional<std::string>& answer);
    void open(long now);
    void tellSteps(const Json::Value& steps);
    Json::Value describeClick(Json::Value click) const;
    void tellClick(Json::Value click) { tell("battleClick", describeClick(std::move(click))); }
    void awaitVideos(int count);
    bool areVideosOver(long now) const;
    void beginTurn(long now);
    int secondsLeft(long now) const;

    RefereeProcess referee;
    const Json::Value sides;
    std::array<Leader, kSides> leaders;
    Tell tell;
    Json::Value state; // the referee's last answer
    Json::Value firstSteps;
    long videosSince = 0; // 0 while a turn runs
    long turnSince = 0;
    long clock = 0;
    bool hasFailed = false;
    std::optional<bool> won;
    std::future<std::optional<std::string>> opening; // last, since it uses the referee until it ends
};
