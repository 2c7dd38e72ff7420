#pragma once

// The ranks that a row of rewards is for: "4-10", or the first alone unless the second is greater.
inline std::string rankRangeText(const IntMap& ranks) {
    return ranks.empty() || ranks[1] > ranks[0] ? Fmt("%d-%d", ranks[0], ranks[1]) : std::to_string(ranks[0]);
}
