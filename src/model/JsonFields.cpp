#include "model/JsonFields.h"

namespace {

// Calls with the number and the value of each member or element.
template <class Function>
void forEachNumbered(const Json::Value& value, Function function) {
    if (value.isArray())
        for (Json::ArrayIndex i = 0; i < value.size(); ++i) function(static_cast<int>(i), value[i]);
    if (value.isObject())
        for (auto member = value.begin(); member != value.end(); ++member)
            function(std::atoi(member.name().c_str()), *member);
}

} // namespace

const Json::Value& jsonMember(const Json::Value& value, const char* name) {
    return value.isObject() ? value[name] : Json::Value::nullSingleton();
}

int jsonInt(const Json::Value& value, const char* name, int fallback) {
    const Json::Value& member = jsonMember(value, name);
    return member.isInt() ? member.asInt() : fallback;
}

bool jsonBool(const Json::Value& value, const char* name) {
    const Json::Value& member = jsonMember(value, name);
    return member.isBool() && member.asBool();
}

std::string jsonText(const Json::Value& value, const char* name) {
    const Json::Value& member = jsonMember(value, name);
    return member.isString() ? member.asString() : "";
}

std::map<int, int> jsonIds(const Json::Value& value) {
    std::map<int, int> ids;
    forEachNumbered(value, [&](int key, const Json::Value& id) {
        if (id.isInt()) ids[key] = id.asInt();
    });
    return ids;
}

std::map<int, std::map<int, int>> jsonIdGroups(const Json::Value& value) {
    std::map<int, std::map<int, int>> groups;
    forEachNumbered(value, [&](int key, const Json::Value& group) {
        if (group.isObject() || group.isArray()) groups[key] = jsonIds(group);
    });
    return groups;
}

std::map<int, int> jsonIdSet(const Json::Value& array) {
    std::map<int, int> set;
    if (!array.isArray()) return set;
    for (const Json::Value& id : array)
        if (id.isInt()) set[id.asInt()] = 1;
    return set;
}
