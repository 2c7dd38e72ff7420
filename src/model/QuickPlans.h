// The presets of the quick equipment. They belong to a class of jobs: each names a weapon,
// an armour and an accessory by their net ids.
#pragma once

#include <map>
#include <string>

#include <json/json.h>

// Plan, slot: net id, empty for none. A plan that is there has been opened.
using QuickPlans = std::map<int, std::map<int, std::string>>;

inline constexpr int kQuickPlanPrices[] = {0, 0, 0, 500, 1000, 2000}; // in gold
inline constexpr int kQuickPlanCount = std::size(kQuickPlanPrices);
inline constexpr int kQuickPlanSlots = 3;
// Of the icons and the list that fill a preset instead of dressing the general.
inline constexpr int kQuickPlanMode = 18;

// The server's "quickGoods" of one class.
QuickPlans readQuickPlans(const Json::Value& plans);
// 0 for nobody.
int jobClassOfHero(int heroId);
// Those of his class.
QuickPlans quickPlansOf(int heroId);
