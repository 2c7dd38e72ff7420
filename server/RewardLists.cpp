// The activities that are a list of rewards for what a player has reached, and exchanges.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"

namespace {

enum Type { kLoginDays = 6, kExchange = 8, kGeneralLevel = 12, kSignInDays = 15, kRealName = 16 };

int once(bool isReached) { return isReached ? 1 : 0; }

const ServesActivity loginDays(kLoginDays, {.earned = [](const ServerCall& call, const ActivityRow& row) {
                                   return once(jsonInt(call.player, "signNum") >= jsonInt(row.design, "price"));
                               }});

const ServesActivity exchanges(kExchange, {});

const ServesActivity generalLevels(kGeneralLevel, {.earned = [](const ServerCall& call, const ActivityRow& row) {
                                       const Json::Value* general =
                                           findGeneral(call.player, jsonInt(row.design, "hid"));
                                       return once(general && jsonInt(*general, "lv") >= jsonInt(row.design, "lv"));
                                   }});

const ServesActivity signInDays(kSignInDays, {.earned = [](const ServerCall& call, const ActivityRow& row) {
                                    const Json::Value& days = jsonMember(call.player, "activitySignObj");
                                    return once(jsonInt(days, std::to_string(row.activity.id).c_str()) >=
                                                jsonInt(row.design, "price"));
                                }});

const ServesActivity
    realName(kRealName, {.earned = [](const ServerCall& call, const ActivityRow&) { return once(call.isVerified); }});

} // namespace
