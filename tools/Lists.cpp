#include "Lists.h"

#include <algorithm>
#include <cstdlib>
#include <sstream>

#include "Plan.h"

namespace {

// What the braces of a word stand for: {1..30}, {a,b,c} or both, {1..3,9}.
std::vector<std::string> alternatives(const std::string& braces, const std::string& where) {
    std::vector<std::string> found;
    std::istringstream parts(braces);
    for (std::string part; std::getline(parts, part, ',');) {
        const size_t dots = part.find("..");
        if (dots == std::string::npos) {
            found.push_back(part);
            continue;
        }
        const int first = std::atoi(part.c_str()), last = std::atoi(part.c_str() + dots + 2);
        if (last < first || last - first > 9999) throw Failure(where, "\"" + part + "\" is no range");
        for (int i = first; i <= last; ++i) found.push_back(std::to_string(i));
    }
    return found;
}

struct Variant {
    std::string text;
    std::vector<size_t> picks; // which alternative of each pair of braces
    int number = 0;
};

// Every file that a path with braces names.
std::vector<Variant> variantsOf(const std::string& pattern, const std::string& where) {
    std::vector<Variant> variants{{}};
    size_t at = 0;
    for (size_t open; (open = pattern.find('{', at)) != std::string::npos;) {
        const size_t close = pattern.find('}', open);
        if (close == std::string::npos) throw Failure(where, "a brace is not closed");
        const std::vector<std::string> parts = alternatives(pattern.substr(open + 1, close - open - 1), where);
        std::vector<Variant> longer;
        for (const Variant& variant : variants)
            for (size_t i = 0; i < parts.size(); ++i) {
                longer.push_back(variant);
                longer.back().text += pattern.substr(at, open - at) + parts[i];
                longer.back().picks.push_back(i);
                if (!parts[i].empty() && parts[i].find_first_not_of("0123456789") == std::string::npos)
                    longer.back().number = std::atoi(parts[i].c_str());
            }
        variants = std::move(longer);
        at = close + 1;
    }
    for (Variant& variant : variants) variant.text += pattern.substr(at);
    return variants;
}

// Braces in an option go along with the path's: the n-th value for the n-th
// file. With several pairs in the path "{2:…}" names the one that is meant.
std::string chosen(const std::string& value, const Variant& variant, const std::string& where) {
    const size_t open = value.find('{'), close = value.find('}');
    if (open == std::string::npos || close == std::string::npos || close < open) return value;
    std::string inner = value.substr(open + 1, close - open - 1);
    size_t pair = 0;
    if (inner.size() > 2 && inner[1] == ':' && inner[0] >= '1' && inner[0] <= '9') {
        pair = size_t(inner[0] - '1');
        inner = inner.substr(2);
    }
    const std::vector<std::string> parts = alternatives(inner, where);
    if (pair >= variant.picks.size() || variant.picks[pair] >= parts.size())
        throw Failure(where, "\"" + value + "\" has too few values for the path");
    return value.substr(0, open) + parts[variant.picks[pair]] + chosen(value.substr(close + 1), variant, where);
}

} // namespace

std::vector<std::string> wordsOf(const std::string& line, const std::string& where) {
    std::vector<std::string> words;
    std::string word;
    bool quoted = false, open = false;
    for (const char c : line + ' ') {
        if (c == '"') {
            quoted = !quoted;
            open = true;
        } else if (!quoted && (c == ' ' || c == '\t')) {
            if (open) words.push_back(word);
            word.clear();
            open = false;
        } else {
            word += c;
            open = true;
        }
    }
    if (quoted) throw Failure(where, "a quote is not closed");
    return words;
}

std::vector<Entry> entriesOf(const std::vector<std::string>& words, size_t firstOption, const std::string& where) {
    std::vector<Entry> entries;
    for (const Variant& variant : variantsOf(words[0], where)) {
        Entry entry{variant.text, {}};
        entry.options.number = variant.number;
        for (size_t i = firstOption; i + 1 < words.size(); i += 2)
            entry.options.given[words[i]] = chosen(words[i + 1], variant, where);
        entries.push_back(std::move(entry));
    }
    return entries;
}

uint64_t Entry::ingredients() const {
    uint64_t sum = hashOf(path);
    for (const auto& [option, value] : options.given) sum = hashOf(value + '\n', hashOf(option + ' ', sum));
    return sum;
}

std::string Options::text(const std::string& option, const std::string& standard) const {
    read.insert(option);
    const auto found = given.find(option);
    return found == given.end() ? standard : found->second;
}

float Options::value(const std::string& option, float standard) const {
    const std::string word = text(option);
    if (word.empty()) return standard;
    char* end = nullptr;
    const float number = std::strtof(word.c_str(), &end);
    if (*end) throw std::runtime_error("\"" + word + "\" is no number for " + option);
    return number;
}

bool Options::has(const std::string& option) const { return !text(option).empty(); }

int Options::choice(const std::string& option, const std::vector<std::string>& words, int standard) const {
    const std::string word = text(option);
    if (word.empty()) return standard;
    const auto found = std::find(words.begin(), words.end(), word);
    if (found != words.end()) return int(found - words.begin());
    std::string known;
    for (const std::string& each : words) known += ' ' + each;
    throw std::runtime_error(option + " \"" + word + "\" is unknown; there are" + known);
}

std::string Options::unreadOption() const {
    for (const auto& [name, value] : given)
        if (!read.count(name)) return name;
    return {};
}
