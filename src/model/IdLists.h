#pragma once

// "[103,118]", as requests list ids.
inline std::string idListText(const std::vector<int>& ids) {
    std::string list;
    for (const int id : ids) list += (list.empty() ? "" : ",") + std::to_string(id);
    return "[" + list + "]";
}

// The values in the order of their keys.
inline std::string getGoodIdList(const std::map<int, int>& ids) {
    std::vector<int> values;
    for (const auto& [position, id] : ids) values.push_back(id);
    return idListText(values);
}
