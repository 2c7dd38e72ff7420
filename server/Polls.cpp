// What the game asks again and again while somebody plays.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/City.h"
#include "server/CityWar.h"
#include "server/DailyPoints.h"
#include "server/FirstWeek.h"
#include "server/Mail.h"
#include "server/Roles.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/SignIn.h"
#include "server/Wishes.h"

namespace {

constexpr long kRumourSeconds = 180;
constexpr int kSignIn = 1; // no activity of the hubs has this id

// What other players are said to have done: something else every few minutes, and listed as
// long as that.
Json::Value rumours(long now) {
    Json::Value notices(Json::arrayValue);
    const Json::Value& known = serverTable("server_rumour");
    if (known.empty()) return notices;
    const auto turn = static_cast<Json::ArrayIndex>(now / kRumourSeconds);
    notices.append(known[turn % known.size()])["index"] = static_cast<int>(turn);
    return notices;
}

Json::Value waitingWelfare(const ServerCall& call) {
    Json::Value waiting = claimableActivities(call, Hub::welfare);
    if (!hasSignedIn(call.player)) waiting.append(kSignIn);
    return waiting;
}

// A city is named once for each strongpoint that he has lost there.
void tellCityWar(ServerCall& call, Json::Value& result) {
    letRivalsAttack(call);
    result["cityT"] = cityWarLeft(call.player, call.now);
    if (call.player.isMember("cityIncome")) tellCityIncome(call, result["cityInfo"]);
    if (call.player.isMember("lostCities")) call.player.removeMember("lostCities", &result["cityArr"]);
}

const ServesFunction gameTimer("GameTimer", [](ServerCall& call) {
    Json::Value result;
    tellNewDay(call, result);
    tellCityWar(call, result);
    result["stock"] = levyStock(call.player, call.now);
    result["achievement"] = jsonMember(call.player, "achievement");
    result["hasEmail"] = hasUnreadMail(call.player, call.now);
    result["activities"] = claimableActivities(call, Hub::activities);
    result["welfare"] = waitingWelfare(call);
    result["desireGoodsHot"] = isWishWaiting(call);
    result["scoreActivityHot"] = hasDailyBox(call);
    result["weekLimitActivityHot"] = hasFirstWeekReward(call);
    result["firstRechargeActivityHot"] = isClaimable(call, kTopUpRewards);
    result["notices"] = rumours(call.now);
    result["noticeSystem"] = serverTable("server_systemNotice");
    return result;
});

const ServesFunction saveGuideData("saveGuideData", [](ServerCall& call) {
    Json::Value& finished = call.player["guide_complete"];
    const int guideId = jsonInt(call.fields, "guideId");
    const bool isKnown =
        std::any_of(finished.begin(), finished.end(), [=](const Json::Value& id) { return id == guideId; });
    if (!isKnown && !serverRow("net_guide", "guide_id", guideId).isNull()) finished.append(guideId);
    return Json::Value(Json::objectValue);
});

} // namespace
