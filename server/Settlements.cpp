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

void settle(const SettlesRounds& rounds, World& world, long now) {
    const auto numberAt = [&rounds](long time) { return roundOf(rounds.span, time, rounds.first).number; };
    Json::Value& record = world.shared("openRounds")[rounds.name];
    if (!record.isObject()) { // never asked before, or by a former version, which kept the open round's number
        const long from = record.isNull() ? now : rounds.first + record.asInt64() * rounds.span;
        record = Json::objectValue;
        record["settledTo"] = Json::Int64(from);
    }
    const long present = numberAt(now);
    if (numberAt(jsonLong(record, "settledTo")) == present) return;
    const long first = numberAt(takeUp(record, "settledTo", now));
    for (long number = first; number < std::min(present, first + kMostAtOnce); ++number) {
        const long start = rounds.first + number * rounds.span;
        rounds.settle(world, {number, start, start + rounds.span}, now);
    }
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
