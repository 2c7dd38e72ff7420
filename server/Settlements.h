#pragma once

#include "server/Clock.h"
#include "server/World.h"

// What is settled when a round is over, mostly by mail to those who have earned something in it:
//     const SettlesRounds hunt("destinyBoss", kWeek, payHunters);
// The first call or login after a round's end settles it for everybody, before it changes anything.
// "today" and "thisWeek" are empty by then, so scores stand in a shared record, or in the player's
// with the round that they belong to. Rounds in which nobody called are settled as well.
struct SettlesRounds {
    using Settle = void (*)(World& world, const Round& over, long now);
    // first: as for roundOf, such as kFirstMonday + 21 * kHour for days that end at nine in the evening.
    SettlesRounds(const char* name, long span, Settle settle, long first = kFirstMonday);

    std::string name;
    long span, first;
    Settle settle;
};

// Mails everybody what he has earned and not taken; nobody hears of nothing.
using FindsDue = std::function<std::map<int, int>(const Json::Value& player)>;
void mailWhatIsDue(World& world, const std::string& title, const std::string& text, const FindsDue& dueTo, long now);

// Settles what has ended since this was last asked, before a call or a login.
void settleRounds(World::Records& records, const ServerOptions& options, const std::string& server, long now);
