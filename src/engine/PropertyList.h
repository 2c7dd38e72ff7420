// XML property lists.
#pragma once

#include <string>

#include <json/json.h>

namespace engine {

// An XML property list: dictionaries, arrays, strings, numbers, booleans, data.
class PropertyList {
public:
    // Null value when missing or damaged, with a log line for a damaged one.
    static Json::Value readFile(const std::string& name);
    static Json::Value parse(const std::string& xml, bool* valid = nullptr);
};

} // namespace engine
