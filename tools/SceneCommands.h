// The vocabulary of scene scripts: what each command is called, and which parameters
// the game reads after its code.
#pragma once

#include <optional>
#include <string>
#include <vector>

struct Parameter {
    std::string name; // "_" for one that writers leave alone
    std::string kind;
    std::optional<std::string> standard; // none: it must be given
};

struct SceneCommand {
    int code = 0;
    std::string name;
    std::vector<Parameter> parameters; // in the order of the file
    // Of a command that lists units: how many the file holds. The parameters are each unit's.
    int units = 0;

    // As a writer would use it, for lists and messages.
    std::string usage() const;
};

const std::vector<SceneCommand>& sceneCommands();

// The number that a word stands for in a parameter of that kind.
std::optional<int> valueOfWord(const std::string& kind, const std::string& word);
