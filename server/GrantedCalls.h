#pragma once

#include <optional>

// What the latest calls that changed something were answered, by the key that the client gives
// each of them. It stands in the caller's record as "granted", so that it is saved in the same
// write as what they changed. A call whose reply was lost comes again under its key and gets
// that reply, also from a server that was started anew: nothing is paid or given twice.

// Nothing for a call that is new.
std::optional<std::string> formerReply(const Json::Value& player, const std::string& call);
// Forgets the oldest.
void keepReply(Json::Value& player, const std::string& call, const std::string& reply);
