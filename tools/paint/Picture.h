#pragma once

#include <map>
#include <string>

#include "Lists.h"
#include "paint/Canvas.h"

// One line of a list of pictures, for one of the files that it names.
class Picture : public Options {
public:
    Color color(const std::string& option, const Color& standard) const;

    int width = 0, height = 0;
};

// A colour by its name or as #rrggbb.
Color colorNamed(const std::string& name);

using Painter = void (*)(Canvas&, const Picture&);

struct Kind {
    std::string name;
    Painter paint;
};

// A file of painters announces its kinds: static AddKinds icons{{"icon", paintIcon}};
struct AddKinds {
    AddKinds(std::initializer_list<Kind> kinds) {
        for (const Kind& kind : kinds) all()[kind.name] = kind.paint;
    }
    static std::map<std::string, Painter>& all();
};

// The colours of the game's one style.
namespace dye {
constexpr Color ink = hex(0x1c1713), smoke = hex(0x3a3129), wood = hex(0x4a3222), paper = hex(0xe8d9b8),
                straw = hex(0xc9b184);
constexpr Color lacquer = hex(0x8f2a20), wine = hex(0x571813), jade = hex(0x3f7d68), pine = hex(0x23443b),
                sky = hex(0x3f6687);
constexpr Color gold = hex(0xd2a64c), shine = hex(0xfbe6a6), bronze = hex(0x80592a), plum = hex(0x6d3f78),
                white = hex(0xffffff);
} // namespace dye
