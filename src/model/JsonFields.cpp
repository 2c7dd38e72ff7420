/*
 * Turns JSON text into values and reads them by checking the type before each conversion, so that
 * the library has no cause to throw. The readers of a single member go through jsonMember, and the
 * bounded ones pass what jsonInt answers through a limit. jsonIds, jsonIdGroups and jsonNumbered
 * share forEachNumbered, which makes numbers of names, and drop the elements that don't suit them.
 */
#include "model/JsonFields.h"

#include "data/Bounds.h"

namespace {

// More members than any reply has: a number beyond is a fault.
constexpr int kMostNumbered = 1000;

// Calls with the number and the value of each member or element.
template <class Function>
void forEachNumbered(const Json::Value& value, Function function) {
    if (value.isArray())
        for (Json::ArrayIndex i = 0; i < value.size(); ++i) function(static_cast<int>(i), value[i]);
    // A name that doesn't start with a number counts as 0, and names such as "7" and "07" meet at
    // the same number.
    if (value.isObject())
        for (auto member = value.begin(); member != value.end(); ++member)
            function(std::atoi(member.name().c_str()), *member);
}

} // namespace

// Making a reader takes as long as reading a usual reply, so each thread keeps its own.
Json::Value parseJson(std::string_view text) {
    thread_local const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    Json::Value value;
    try { // the reader throws at lists that are nested too deeply
        if (reader->parse(text.data(), text.data() + text.size(), &value, nullptr)) return value;
    } catch (const Json::Exception&) {
    }
    // A failed parse may have filled the value in part, so a fresh null is returned instead.
    return {};
}

// The reference points into the value, so it must not outlive it.
const Json::Value& jsonMember(const Json::Value& value, const char* name) {
    return value.isObject() ? value[name] : Json::Value::nullSingleton();
}

int jsonInt(const Json::Value& value, const char* name, int fallback) {
    const Json::Value& member = jsonMember(value, name);
    // isInt also takes 5.0 and refuses numbers beyond an int, so asInt can't fail here.
    return member.isInt() ? member.asInt() : fallback;
}

int jsonLevel(const Json::Value& value, const char* name, int fallback) {
    return boundedLevel(jsonInt(value, name, fallback));
}

int jsonCount(const Json::Value& value, const char* name, int fallback) {
    return boundedCount(jsonInt(value, name, fallback));
}

int jsonFigure(const Json::Value& value, const char* name) { return boundedFigure(jsonInt(value, name)); }

bool jsonBool(const Json::Value& value, const char* name) {
    const Json::Value& member = jsonMember(value, name);
    return member.isBool() && member.asBool();
}

std::string jsonText(const Json::Value& value, const char* name) {
    const Json::Value& member = jsonMember(value, name);
    return member.isString() ? member.asString() : "";
}

int64_t jsonLong(const Json::Value& value, const char* name) {
    const Json::Value& member = jsonMember(value, name);
    const double number = member.isNumeric() ? member.asDouble() : 0;
    // Converting a double beyond the range of int64_t is undefined; the limit of 1e18 stays well
    // below its end at about 9.2e18.
    return std::abs(number) < 1e18 ? static_cast<int64_t>(number) : 0;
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

std::vector<Json::Value> jsonNumbered(const Json::Value& object) {
    std::vector<Json::Value> members;
    if (!object.isObject()) return members;
    forEachNumbered(object, [&](int number, const Json::Value& member) {
        // The number decides how far the list grows, so a huge one must not reach resize.
        if (number < 1 || number > kMostNumbered) return;
        // Names come in text order, "10" before "2", so a member is placed by its number. A lone
        // "3" gives two nulls and then the member.
        if (members.size() < static_cast<size_t>(number)) members.resize(number);
        members[number - 1] = member;
    });
    return members;
}
