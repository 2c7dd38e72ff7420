#pragma once

#include "server/ServerFunctions.h"

// The wars of a guild against bosses whom all its members wound together, as "wars" of its record:
// by war id the "week" of the opening, what each boss has left ("hp"), who has hurt him how much
// ("hurt", by player), for whom that has been "paid", and who fights now ("fights", by player the time of the start).
// Wounds last until Monday. Whoever has struck a boss is paid once, when he falls or the week ends.
//
// A new boss needs the same HP in dic_hero, for the list, and in net_war_jtfb, for the battle.

constexpr int kFirstGuildWar = 200201;

// Opens it for the guild, unhurt. Nothing is spent.
void openGuildWar(Json::Value& guild, int warId, long now);
// For a guild that ends: its wars are closed, and pay whoever has struck a boss.
void closeGuildWars(World& world, Json::Value& guild, long now);
// What a player has earned in the wars waits until he looks at them. One who leaves the guild gets it
// by mail.
void mailBossGoods(Json::Value& player, long now);
