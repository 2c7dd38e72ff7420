// The event wars of the city's list. They run in rounds of a week, from Monday on, and what a player has done
// in one belongs to its round. A battle's start names no event, so its war tells to which it belongs: where several
// modes share a war table, each says by the `holds` of its WarRules which wars are its own.
#pragma once

#include "server/Clock.h"
#include "server/Wars.h"

// "aid"; as the ids of server_activities, and none of those.
enum EventWarId { kStarBoxEvent = 501, kPvpEvent, kRankEvent, kStarTrackEvent };

// What an event says of itself, from the file of its own rules:
//     const ServesEventWar floors({.aid = kRankEvent, .kind = 4, .title = "…", .describe = describeFloors});
struct EventWar {
    int aid = 0;
    int kind = 0; // of its picture in the list and its screen: 2 stars and chests, 3 players' teams, 4 ranked floors
    const char* title = "";
    // Adds what its screen reads to its record in the list.
    void (*describe)(ServerCall&, Json::Value& event) = nullptr;
    // Answers "resetActivitiesWarEnemy"; what comes of it changes the record in the list as well.
    Json::Value (*resetEnemy)(ServerCall&) = nullptr;
};
struct ServesEventWar {
    explicit ServesEventWar(const EventWar& event);
};

Round eventRound(long now);
// What the player has done in the event in this round; an empty object at first.
Json::Value& eventProgress(ServerCall& call, int aid);
// The special effects of a fight, as "seid_war": another choice with each turn.
Json::Value eventEffects(long turn);

// --- stages that are won once a round --------------------------------------------

bool isStageWon(const Json::Value& progress, int warId);
// A stage as the list tells it: its line, the stage before it, and what `bookStage` pays.
Json::Value describeStage(const War& war, int line);
// Pays the table's "reward" for the first victory of the round, and keeps the most stars.
void bookStage(ServerCall& call, Json::Value& progress, const War& war, int stars, Json::Value& result);
