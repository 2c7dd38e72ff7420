#pragma once

#include "script/Script.h"
#include "script/ScriptReader.h"

// Tells the decoder which class a code of a scene file stands for. Each family of
// commands keeps one of these in its source file:
//
//     const CommandFamily kFamily{
//         command<ScriptElse>(3),
//         command<ScriptDelaySet>(9),
//     };
class CommandFamily {
public:
    struct Member {
        int code;
        std::unique_ptr<Script> (*make)();
    };

    CommandFamily(std::initializer_list<Member> members);

    // A command with that code; a plain Script when no family has it.
    static std::unique_ptr<Script> make(int code);
};

template <class Command>
CommandFamily::Member command(int code) {
    return {code, []() -> std::unique_ptr<Script> { return std::make_unique<Command>(); }};
}
