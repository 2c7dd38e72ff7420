// The activities that are a list of rewards for what a player has reached, exchanges, and the
// discount shop.
#include "model/JsonFields.h"
#include "server/Accounts.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/Products.h"
#include "server/Settlements.h"

namespace {

// --- money ----------------------------------------------------------------------

int paidIn(const Json::Value& player, const Round& round) {
    // A round with an end of 0 has no limits, so all payments count. Otherwise the day on which
    // the end falls is left out: with a start on day 101 and an end on day 108, the days passed
    // are 101 and 107.
    return round.end > 0 ? fenPaidOn(player, dayOf(round.start), dayOf(round.end) - 1) : fenPaid(player);
}

// The sum is compared with each row by itself and not used up: 3000 fen reach the rows at 600 and
// at 3000, but not one at 6800.
bool isPaid(const Json::Value& player, const ActivityRow& row) {
    return paidIn(player, row.activity.round) >= jsonInt(row.design, "fen");
}

// The state shows the same sum that earned compares, so the two can't disagree about the round.
const ServesActivity topUps(
    ActivityType::topUps,
    {.earned = [](const ServerCall& call, const ActivityRow& row) -> int { return isPaid(call.player, row); },
     .state = [](ServerCall& call, const Activity& activity,
                 Json::Value& result) { result["money"] = activity.money(paidIn(call.player, activity.round)); }});

// Whoever has not chosen gets the first that he could have.
const SettlesRounds weeksOfTopUps("topUps", kWeek, [](World& world, const Round& over, long now) {
    // Gives the goods of a row that was reached but never claimed, and an empty text for the
    // others. isPaid takes the round from the row's activity and not from `over`, so the rows
    // handed in must carry the round that has ended.
    const auto unclaimed = [](const Json::Value& player, const ActivityRow& row) -> std::string {
        if (!isPaid(player, row) || timesClaimed(player, row) > 0) return "";
        const std::string choice = jsonText(row.design, "selectOne");
        // With goods A and a selectOne of B|C this gives A|B. Without a '|' find returns npos, and
        // substr then takes the whole choice.
        return jsonText(row.design, "goods") + "|" + choice.substr(0, choice.find('|'));
    };
    mailUnclaimed(world, over, ActivityType::topUps, unclaimed, now);
});

const ServesActivity firstPurchase(ActivityType::firstTopUp, {.earned = [](const ServerCall& call, const ActivityRow&) {
                                       // One entry in the record is enough; neither its amount nor
                                       // the activity's round is looked at.
                                       return !jsonMember(call.player, "record").empty();
                                   }});

// --- deeds: of the activity, or of each row ---------------------------------------

int deedsIn(const ServerCall& call, const Activity& activity, const Json::Value& wanted) {
    // As with payments, a round without an end counts the deeds of all time.
    return activity.round.end > 0 ? deedsDone(call.player, wanted, activity.round) : deedsDone(call.player, wanted);
}

bool hasDone(const ServerCall& call, const ActivityRow& row) {
    // A row that names its own deed is counted by that, otherwise by the activity's. The target
    // comes from the row either way, so rows priced 3 and 10 can share one deed: 5 done earn the
    // first only.
    const Json::Value& wanted = row.design.isMember("deed") ? row.design : *row.activity.design;
    return deedsIn(call, row.activity, wanted) >= jsonInt(row.design, "price");
}

const ServesActivity oneDeed(ActivityType::oneDeed,
                             {.earned = hasDone,
                              .state = [](ServerCall& call, const Activity& activity, Json::Value& result) {
                                  // This is the count for the activity's own deed; rows with a
                                  // deed of their own are not reflected in it.
                                  result["num"] = deedsIn(call, activity, *activity.design);
                              }});

const ServesActivity severalDeeds(ActivityType::severalDeeds,
                                  {.earned = hasDone,
                                   .state = [](ServerCall& call, const Activity& activity, Json::Value& result) {
                                       // Rows may each want a different deed, so no single number
                                       // would do: every row id gets 1 when its target is reached
                                       // and 0 when not.
                                       for (const ActivityRow& row : rowsOf(activity))
                                           result["obj"][std::to_string(row.id)] = hasDone(call, row) ? 1 : 0;
                                   }});

// A task's "time" is its target.
bool isTaskDone(const ServerCall& call, const ActivityRow& row) {
    // Unlike hasDone, this takes the deed from the row alone, without falling back on the
    // activity's design.
    return deedsIn(call, row.activity, row.design) >= jsonInt(row.design, "time");
}

const ServesActivity tasks(ActivityType::tasks,
                           {.earned = isTaskDone,
                            .state =
                                [](ServerCall& call, const Activity& activity, Json::Value& result) {
                                    // Sends the plain count for each row and not whether it is
                                    // done. It is asked with the same row design as isTaskDone, so
                                    // the number shown is the one compared with "time".
                                    for (const ActivityRow& row : rowsOf(activity))
                                        result["task"][std::to_string(row.id)]["count"] =
                                            deedsIn(call, activity, row.design);
                                },
                            .claimsName = "activitiesJson"});

// --- what the record shows ----------------------------------------------------------

const ServesActivity loginDays(ActivityType::loginDays, {.earned = [](const ServerCall& call, const ActivityRow& row) {
                                   // signNum belongs to the player and not to an activity, so days
                                   // reached before this activity opened count too.
                                   return jsonInt(call.player, "signNum") >= jsonInt(row.design, "price");
                               }});

const ServesActivity generalLevels(ActivityType::generalLevel,
                                   {.earned = [](const ServerCall& call, const ActivityRow& row) {
                                       // A general whom the player doesn't have is a null pointer,
                                       // which has to be tested before his level is read; such a
                                       // row is simply not earned.
                                       const Json::Value* general =
                                           findGeneral(call.player, jsonInt(row.design, "hid"));
                                       return general && jsonInt(*general, "lv") >= jsonInt(row.design, "lv");
                                   }});

const ServesActivity
    signInDays(ActivityType::signInDays, {.earned = [](const ServerCall& call, const ActivityRow& row) {
                   // The days are kept under the activity's id as text, so two sign-in activities
                   // count separately, unlike the login days above.
                   const Json::Value& days = jsonMember(call.player, "activitySignObj");
                   return jsonInt(days, std::to_string(row.activity.id).c_str()) >= jsonInt(row.design, "price");
               }});

const ServesActivity realName(ActivityType::realName, {.earned = [](const ServerCall& call, const ActivityRow&) {
                                  // Read from the account and not from the player, and the same
                                  // for every row, since the row is ignored.
                                  return jsonBool(call.account.record, "isVerified");
                              }});

// --- for goods --------------------------------------------------------------------

const ServesActivity exchanges(ActivityType::exchange, {});

// Like the exchanges, this has no condition here; it differs only in the name given for its
// claims.
const ServesActivity discountShop(ActivityType::discountShop, {.claimsName = "obj"});

} // namespace
