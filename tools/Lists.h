#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

// The options at the end of a list's line. They are noted as they are read;
// one that nobody reads is a slip.
class Options {
public:
    std::string text(const std::string& option, const std::string& standard = "") const;
    float value(const std::string& option, float standard) const;
    bool has(const std::string& option) const;
    // The place of the option's word among the words, or a failure that lists them.
    int choice(const std::string& option, const std::vector<std::string>& words, int standard = 0) const;

    std::string unreadOption() const;

    int number = 0; // the last number in the path's braces, 0 without any
    std::map<std::string, std::string> given;

private:
    mutable std::set<std::string> read;
};

struct Entry {
    std::string path;
    Options options;

    uint64_t ingredients() const; // differs when anything in it does
};

// Words are parted by blanks; quotes hold a text with blanks together.
std::vector<std::string> wordsOf(const std::string& line, const std::string& where);

// Every file that the first word names, with the options from there on:
// braces in the path make several, braces in an option go along with them.
std::vector<Entry> entriesOf(const std::vector<std::string>& words, size_t firstOption, const std::string& where);

// Makes a file; whatever that objects to, an unknown option too, is laid to the line.
template <typename Work>
std::string madeFor(const Options& options, const std::string& where, const Work& work) {
    try {
        std::string file = work();
        const std::string unread = options.unreadOption();
        if (!unread.empty()) throw std::runtime_error("this kind has no option \"" + unread + "\"");
        return file;
    } catch (const std::exception& error) {
        throw std::runtime_error(where + ": " + error.what());
    }
}
