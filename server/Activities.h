#pragma once

#include "data/ActivityTypes.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"

// The activities of both hubs. server_activities lists them; what a type does stands in a file
// of its own. Most run in rounds, and each round has an id of its own, by which the client
// counts what was claimed.
//
// An activity's columns:
//   id       201 to 299 in the activity hub, 301 to 399 in the welfare hub, in the order of the lists, where those
//            that have nothing left come last. The client knows two by their ids: 1, the first top-ups, and 11481,
//            the daily wish
//   hub      "activities" or "welfare"; without it, it is served but never listed
//   type, title, text, msg, specialType   what the client reads
//   level, since   of the lord, and the days played, from which on it is listed: a newcomer is to see eight at
//            most in each hub
//   days     a round a week, from Monday on: open for so many days, and for claims until Sunday. Without it, it is
//            had once
//   isOwn    the round begins when the player first signs in, and leaves two days for claims
//   deed, of what `earned` may count (Deeds.h); a row can have its own
//   rows     as the client reads them, from "gid" 1 on
// And those of a row:
//   goods, consume   "id,count|…", or as the client reads them
//   selectOne        the player chooses one of them; a general whom he has can't be chosen
//   time             how often it can be taken
//   fen              its worth in money
//   name             of its product, when it is sold for money (PaidRows.cpp)
//   product          the same, when the type's own file sells it

enum class Hub { none, activities, welfare };
inline constexpr int kTopUpRewards = 1;   // of the first top-ups; the city has a button for them
inline constexpr long kDaysForClaims = 2; // after a round that the player began himself

// An activity as it runs for one player now.
struct Activity {
    const Json::Value* design = nullptr; // its row of the table; null: it does not run for him
    int id = 0;                          // "aid", of this round alone
    // Without an end for what is had once. Where it is shorter than the list's round, the rest is for claims.
    Round round;

    explicit operator bool() const { return design != nullptr; }
    Hub hub() const;
    // In the unit of that hub's lists.
    int money(int fen) const;
};

// One of the "rows" of its design.
struct ActivityRow {
    const Activity& activity;
    const Json::Value& design; // null beyond the last
    int id;                    // "gid", from 1
};

// For a type that stands in the hub's reply beside the list.
struct OwnEntry {
    int id = 0; // by which the client knows it, also for its red point
    const char* member = nullptr;
    std::function<Json::Value(const ServerCall&, const Activity&)> tell = nullptr;
};

// What a type adds, from its own file; each has a plain rule that serves without it:
//     const ServesActivity topUps(ActivityType::topUps, {.earned = whetherPaid, .state = tellPaid});
struct ActivityRules {
    // How often the player may take the row in this round, all in all: "time" or 1. The claim asks
    // it, and for rows without a price the red point does.
    std::function<int(const ServerCall&, const ActivityRow&)> earned = nullptr;
    // What one claim costs: the row's "consume".
    std::function<std::map<int, int>(const ServerCall&, const ActivityRow&)> price = nullptr;
    // Gives so many times what the row holds: its "goods", and of its "selectOne" what the call
    // names. It may refuse.
    std::function<void(ServerCall&, const ActivityRow&, int times, Json::Value& result)> give = nullptr;
    // What the panel is told when the player opens it, for types that ask then: nothing.
    std::function<void(ServerCall&, const Activity&, Json::Value& result)> state = nullptr;
    // The member of the state and of a claim's reply that tells how often each row was claimed: none.
    const char* claimsName = nullptr;
    // Changes what the lists say of a row.
    std::function<void(Json::Value& told)> describe = nullptr;
    // Answers the claim itself, in place of `earned`, `price` and `give`; it is counted all the same.
    std::function<Json::Value(ServerCall&, const ActivityRow&)> claim = nullptr;
    // Whether it runs for the player at all: it does.
    std::function<bool(const ServerCall&, const Activity&)> isOpen = nullptr;
    // Its panel asks for its rows and claims them by functions of its own. `earned` then tells what is left to take.
    bool hasOwnFunctions = false;
    OwnEntry ownEntry;
};
// A type that has none is listed, and nothing of it can be claimed.
struct ServesActivity {
    ServesActivity(int type, ActivityRules rules);
};

// Those of both hubs that run for the player now, in the order of their rows' ids.
std::vector<Activity> runningActivities(const ServerCall& call);
// The only one of its type; none while it doesn't run for the player.
Activity runningOfType(const ServerCall& call, int type);
// Whether the player has come so far that a row of the table is listed for him.
bool isOpenTo(const Json::Value& player, const Json::Value& design);
// By the id of its row.
Activity activityOf(const Json::Value& player, int tableId, long now);
// They last as long as the activity.
std::vector<ActivityRow> rowsOf(const Activity& activity);
int timesClaimed(const Json::Value& player, const ActivityRow& row);
// What a type keeps of the player, until the round is over.
Json::Value& progressOf(ServerCall& call, const Activity& activity);
const Json::Value& progressOf(const ServerCall& call, const Activity& activity);
const Json::Value& progressOf(const Json::Value& player, const Activity& activity);

// What "activitiesItem" does, for a type that has a function of its own.
Json::Value claimActivity(ServerCall& call, int activityId, int rowId, int times = 1);

// For a type whose rewards are paid for, when its round is over: mails everybody what `dueOf` finds unclaimed in each
// row, as tables write goods.
using FindsDueOfRow = std::function<std::string(const Json::Value& player, const ActivityRow& row)>;
void mailUnclaimed(World& world, const Round& over, int type, const FindsDueOfRow& dueOf, long now);

// What he did in rounds that are over, also for the client, which counts by their ids.
void forgetEndedRounds(Json::Value& player, long now);

// Ids of what can be taken now, as the poll names them.
Json::Value claimableActivities(const ServerCall& call, Hub hub);
// The same for one that no hub lists, by the id of its row.
bool isClaimable(const ServerCall& call, int tableId);
// Counts a day on which the player signs in, for the activities that ask for such days.
void countSignIn(Json::Value& player, long now);
