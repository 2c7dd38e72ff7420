#pragma once

// The guilds of the seeded players, from the table server_guilds. Some rivals have none: they apply to
// guilds that people lead.

// Empty: he has none.
std::string guildCodeOfRival(int index);
// The veteran's, which a rival leads where there is no veteran.
std::string veteransGuildCode();
// As it was two days ago.
Json::Value sampleGuild(const Json::Value& row, bool hasVeteran, long now);
