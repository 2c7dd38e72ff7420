// What a layout file says.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Types.h"

namespace engine {

struct LayoutKey;

// A parsed layout: checked whole, so that building nodes from it cannot fail.
struct LayoutFile {
    struct Setting {
        const LayoutKey* key;
        std::vector<std::string> words;
        std::vector<float> numbers;
        Color3B color;
    };
    struct Item {
        int kind;
        std::string name;
        std::vector<Setting> settings; // in the order in which they are applied
        std::vector<Item> children;
    };
    struct Track {
        std::string node;
        int property;
        std::vector<std::pair<float, std::vector<float>>> keys; // by frame
    };
    struct Part {
        std::string name;
        int first, last;
    };

    Size size;
    std::vector<Item> items;
    int frames = 0;
    bool loop = false;
    std::vector<Track> tracks;
    std::vector<Part> parts;

    // From the cache, or read; null, with one log line, when missing or damaged.
    static std::shared_ptr<const LayoutFile> load(const std::string& name);
    static void purge();
    // Null, and what is wrong with which line.
    static std::shared_ptr<const LayoutFile> parse(const std::string& text, std::string* fault);
};

// What a node of a layout can be told: how many values of which sort, and how they
// reach the node.
struct LayoutKey {
    const char* name;
    const char* kinds; // "*": all
    char sort;         // n numbers, w words, c a colour, f a flag with an optional yes or no
    size_t fewest, most;
    void (*apply)(class Node* node, const LayoutFile::Setting& setting);
};

// In LayoutLoader.cpp, which knows the classes behind the names. A kind is its place
// in the list, -1 when there is none.
int layoutKind(const std::string& name);
const char* layoutKindName(int kind);
const LayoutKey* layoutKey(int kind, const std::string& name);
int layoutProperty(const std::string& name);
size_t layoutPropertyValues(int property);

} // namespace engine
