/*
 * Checks that each text key named in the sources is written in some dictionary. It gathers the
 * keys from the string files below resources, then searches the sources line by line for calls
 * with a literal key. Keys that are put together at run time, or that stand on the line after the
 * call, are not found.
 */
#include <filesystem>
#include <fstream>

#include "tests/Paths.h"

namespace {

namespace fs = std::filesystem;

std::set<std::string> writtenKeys() {
    std::set<std::string> keys;
    for (const auto& feature : fs::directory_iterator(sourceFolder() + "/resources")) {
        for (const char* name : {"strings.txt", "strings1.txt"}) {
            std::ifstream in(feature.path() / name);
            // The key ends at the first " = ", so a text may contain that mark itself.
            for (std::string line; std::getline(in, line);) keys.insert(line.substr(0, line.find(" = ")));
        }
    }
    return keys;
}

// What a source asks for by name: LL("key"), LF("key", ...), or what a list says while it is empty.
std::set<std::string> askedKeys(const fs::path& source) {
    std::set<std::string> keys;
    std::ifstream in(source);
    for (std::string line; std::getline(in, line);) {
        for (const std::string call : {"LL(\"", "LF(\"", "emptyText = \""}) {
            // Each find moves on past the opening, so several calls on one line are all seen and
            // the loop ends.
            for (size_t at = line.find(call); at != std::string::npos; at = line.find(call, at)) {
                at += call.size();
                keys.insert(line.substr(at, line.find('"', at) - at));
            }
        }
    }
    // LL("") names no text, so it needs no entry.
    keys.erase("");
    return keys;
}

} // namespace

// A missing text shows as an empty label.
TEST(TextKeys, StandInADictionary) {
    const std::set<std::string> written = writtenKeys();
    int asked = 0;
    for (const auto& entry : fs::recursive_directory_iterator(sourceFolder() + "/src")) {
        if (!entry.is_regular_file()) continue;
        for (const std::string& key : askedKeys(entry.path())) {
            EXPECT_TRUE(written.count(key)) << key << " in " << entry.path().filename();
            ++asked;
        }
    }
    // Without this the test would pass if the search found no key at all.
    EXPECT_GT(asked, 0);
}
