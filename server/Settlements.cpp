#include "server/Settlements.h"

#include "model/JsonFields.h"
#include "server/Mail.h"
#include "server/ServerOptions.h"

namespace {

constexpr long kMostAtOnce = 30; // after a long silence; mails last no longer anyway

std::vector<SettlesRounds>& known() {
    static std::vector<SettlesRounds> all;
    return all;
}

// A round that a clock passes again, since it was set back, has been settled: `latest` remembers when the newest one
// began here. Before that time, though, the clock may have been ahead instead, and have settled rounds that were yet to
// be played. So there each counts once more, when it has been played to its end.
void settle(const SettlesRounds& rounds, World& world, long now) {
    const auto numberAt = [&rounds](long time) { return roundOf(rounds.span, time, rounds.first).number; };
    Json::Value& remembered = world.shared("openRounds");
    Json::Value &open = remembered[rounds.name], &latest = remembered[rounds.name + "Latest"],
                &again = remembered[rounds.name + "Again"];
    const long present = numberAt(now), former = open.isNull() ? present : open.asInt64();
    const bool isBack = now < latest.asInt64();
    const long first = std::max<long>(former, isBack ? again.asInt64() : numberAt(latest.asInt64()));
    const long end = std::min(present, isBack ? former + 1 : first + kMostAtOnce);
    for (long number = first; number < end; ++number) {
        const long start = rounds.first + number * rounds.span;
        rounds.settle(world, {number, start, start + rounds.span}, now);
    }
    if (isBack && first < end) again = Json::Int64(end);
    if (!isBack && numberAt(latest.asInt64()) < present) latest = Json::Int64(now);
    open = Json::Int64(present);
}

} // namespace

SettlesRounds::SettlesRounds(const char* name, long span, Settle settle, long first)
    : name(name), span(span), first(first), settle(settle) {
    known().push_back(*this);
}

void mailWhatIsDue(World& world, const std::string& title, const std::string& text, const FindsDue& dueTo, long now) {
    for (const Json::Value* player : world.players())
        if (const std::map<int, int> goods = dueTo(*player); !goods.empty())
            sendMail(*world.changePlayer(jsonText(*player, "code")), {title, text, goods}, now);
}

// Each in a write of its own: a refusal takes none of it back, and a fault in one keeps neither the others nor the
// players from going on.
void settleRounds(World::Records& records, const ServerOptions& options, const std::string& server, long now) {
    for (const SettlesRounds& rounds : known()) {
        World world(records, server, now);
        try {
            settle(rounds, world, now);
            if (!world.save()) options.log(rounds.name + " can't be written");
        } catch (const std::exception& fault) {
            options.log(rounds.name + " can't be settled: " + fault.what());
        }
    }
}
