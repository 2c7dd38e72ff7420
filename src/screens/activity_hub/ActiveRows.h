// How far the player is with an activity and its rows: the same on every panel.
#pragma once

#include "screens/activity_hub/ActiveElemData.h"

using ActiveProgress = std::map<int, int>;

// What the reply of "getActivitiesStatu" says of the player's progress. Key 1 holds the one
// number of most types; where each row has its own, the key is the row's gid.
ActiveProgress readActiveProgress(int type, const Json::Value& result, bool inWholeUnits);

// How often the player has claimed or bought the row, by what the server has granted.
int timesClaimed(const ActiveElemData& entry, int gid);

// The server's own counts, by gid, hold where a reply tells them.
void takeTimesClaimed(const ActiveElemData& entry, const std::map<int, int>& times);

enum class RowState { outOfReach = 1, claimable, taken, exchange };
// A row for money stays out of reach until it is sold out.
RowState stateOfRow(const ActiveElemData& entry, const ActiveElemGoodsData& row, const ActiveProgress& progress);

// The chests among its goods whose content the player chooses before he claims it: an entry for
// every single one, with its goods id.
std::map<int, int> choiceChestsOf(const ActiveElemGoodsData& row);

inline constexpr int kClaimSeconds = 2 * 86400; // after the end

// Counts down to the entry's end in the label, which is hidden when none is known. With claim
// days it goes on to their end, and says so; onClaimDays hears when they begin, at once when
// they have begun. Each call replaces what the label counted before.
void countToEnd(Label* label, const ActiveElemData& entry, std::function<void()> onEnd = nullptr);
void countToClaimEnd(Label* label, const ActiveElemData& entry, std::function<void()> onClaimDays = nullptr);
