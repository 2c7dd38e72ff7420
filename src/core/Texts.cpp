/*
 * Looks up texts in two dictionaries that are read on the first call and kept until a reload. The
 * returned pointers lead into them, so a reload ends their validity.
 */
#include "core/Texts.h"

#include "core/ChessFile.h"

namespace {

using Dictionary = std::unordered_map<std::string, std::string>;

// A file that does not hold an object gives an empty dictionary, and entries that are not strings
// are left out.
Dictionary readDictionary(const char* name) {
    Dictionary result;
    const Json::Value list = PropertyList::readFile(getRespath(name, 0, 1));
    if (!list.isObject()) return result;
    for (auto entry = list.begin(); entry != list.end(); ++entry)
        if (entry->isString()) result.emplace(entry.name(), entry->asString());
    return result;
}

// The first has the last word on a key that stands in both.
std::array<Dictionary, 2> readDictionaries() { return {readDictionary("strings.xml"), readDictionary("strings1.xml")}; }

} // namespace

const char* LL(const char* key, bool reload, bool) {
    static std::array<Dictionary, 2> dictionaries = readDictionaries();
    if (reload) {
        dictionaries = readDictionaries();
        return nullptr;
    }
    for (const Dictionary& dictionary : dictionaries) {
        const auto found = dictionary.find(key);
        if (found != dictionary.end()) return found->second.c_str();
    }
    // Each missing key is logged once, however often it is asked for; an empty key is not logged.
    static std::set<std::string> reported;
    if (*key && reported.insert(key).second) log("The text \"%s\" is missing", key);
    return "";
}
