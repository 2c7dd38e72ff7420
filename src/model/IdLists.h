#pragma once

// The values in the order of their keys, as a request's array: "[103,118]".
inline std::string getGoodIdList(const std::map<int, int>& ids) {
    std::string list;
    for (const auto& [position, id] : ids) list += (list.empty() ? "" : ",") + std::to_string(id);
    return "[" + list + "]";
}
