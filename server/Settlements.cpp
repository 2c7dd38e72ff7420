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
    Json::Value& rememberedRounds = world.shared("openRounds");
    Json::Value &open = rememberedRounds[rounds.name], &settled = rememberedRounds[rounds.name + "Settled"];
    const long present = roundOf(rounds.span, now, rounds.first).number;
    const long former = open.isNull() ? present : open.asInt64();
    const long end = std::min(present, former + kMostAtOnce);
    // A clock that was set back jumps over rounds that are settled already. One that was ahead has settled
    // rounds that are yet to be played: what passes in the ordinary way always counts.
    const bool jumps = present != former + 1;
    for (long number = jumps ? std::max<long>(former, settled.asInt64()) : former; number < end; ++number) {
        const long start = rounds.first + number * rounds.span;
        rounds.settle(world, {number, start, start + rounds.span}, now);
    }
    settled = Json::Int64(jumps ? std::max<long>(settled.asInt64(), end) : end);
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
