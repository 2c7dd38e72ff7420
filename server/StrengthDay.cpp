#include "server/StrengthDay.h"

#include "server/Clock.h"

namespace {

constexpr int kNoLimit = 999;
constexpr long kTimeToHear = 300; // a game polls once a minute

// By the level that a treasure has already.
constexpr struct {
    int from, to;
    int bonus; // percent
} kBonuses[] = {{0, 9, 10}, {10, 19, 8}, {20, kNoLimit, 5}};

} // namespace

void noteStrengthDay(Json::Value& player, long now) {
    player.removeMember("strengthDay");
    if (weekdayOf(now) != kStrengthDay) return;
    Json::Value& day = player["strengthDay"];
    std::string text = "今日强化宝物，成功率提高：";
    for (const auto& [from, to, bonus] : kBonuses) {
        Json::Value step;
        for (const int level : {from, to}) step["range"].append(level);
        step["number"] = bonus;
        day["strengthUP"].append(step);
        text += to == kNoLimit ? Fmt("\n%d级起，提高%d%%", from, bonus) : Fmt("\n%d至%d级，提高%d%%", from, to, bonus);
    }
    day["content"] = text;
    day["end"] = Json::Int64(startOfDay(now) + kDay + kTimeToHear);
    Json::Value& isTold = player["today"]["strengthDayTold"];
    day["isPop"] = isTold.isNull() ? 1 : 0;
    isTold = true;
}
