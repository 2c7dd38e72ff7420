/*
 * Holds the vocabulary of scene scripts: the commands with their codes and fields, and the words
 * that stand for numbers. Commands are kept as rows of compact text, which the first call of
 * sceneCommands() parses into one shared list. The assembler writes the fields in the order of the
 * row, and the kind decides how many bytes each takes, so reordering a row or changing a kind
 * changes the file that comes out. Words are looked up apart from that, within one kind at a time,
 * and an empty answer lets the caller try the word as a number.
 */
#include "SceneCommands.h"

#include <map>
#include <sstream>

namespace {

// A parameter is written name:kind=standard; without a kind it is a 16-bit number.
// Several rows may share a code, each with other parameters fixed.
struct Row {
    // Codes 1 and 2 are also known to the assembler, which treats blocks and notes in its own way.
    // Code 0, the block end, has no row because the assembler writes it itself.
    int code;
    const char* name;
    std::string parameters;
    int units = 0;
};

// The pieces here are joined into the rows below. Blanks at their ends keep neighbours apart, and
// doubled blanks do no harm, since rows are split at white space.
const std::string kCell = " x:long y:long ";
// A field called "_" is written but cannot be set from a script; it holds its standard, or 0 when
// the row gives none. This piece takes as many bytes as kCell, so a form of a command without a
// place keeps the layout of the form with one.
const std::string kNoCell = " _:long _:long ";
const std::string kArea = " x1:long y1:long x2:long y2:long ";
const std::string kNoArea = kNoCell + kNoCell;
// A standard is written as a script would write it and goes through the same conversion:
// target:general=none reaches the file as -1, and ai=1 as the short 1.
const std::string kOrders = " ai=1 target:general=none target_x:long=0 target_y:long=0 ";
// There is no blank at the end, so this piece has to close its row. The "_=-1" fields are plain
// shorts, so -1 is written without the step from 1 to 0 that numbers of generals go through.
const std::string kLosses = " _=-1 _=-1 _=-1 hp:long=0 mp:long=0";
const std::string kOffset = " beside:general dx:long dy:long facing:facing=down ";
// Without blanks at either end, so a row that joins it to something has to bring the blank itself.
const std::string kSixUnused = "_ _ _ _ _ _";

// fiveGenerals("needs") gives needs1:general=none up to needs5:general=none. Each starts with a
// blank, so two calls can follow each other directly. Having standards, they may be left out of a
// script.
std::string fiveGenerals(const std::string& name) {
    std::string five;
    for (const char digit : std::string("12345")) five += ' ' + name + digit + ":general=none";
    return five;
}

// Names must differ, as the search stops at the first match. Rows that share a code list fields of
// the same widths in the same order and differ in what is fixed: "vanish" and "vanish_area" both
// have two shorts, four longs and a short. The order of a row is that of the file, not that of
// unnamed words: "force_limit 5" sets most, which has no standard, although by_army stands before
// it. A number after the parameters makes the command take units, 20 for "allies" and 80 for
// "enemies".
const Row kRows[] = {
    // Steering and variables.
    {1, "block", ""},
    {2, "note", "text:text"},
    {3, "else", ""},
    {4, "if_answer", "answer=yes"},
    {5, "if_flags", "on:list= off:list="},
    {7, "if_start_pressed", ""},
    {9, "wait", "frames:long"},
    {10, "clear_flags", ""},
    {11, "set_flag", "flag:long value=yes"},
    {12, "nothing", ""},
    {13, "end", ""},
    {14, "lose", ""},
    {15, "game_ending", "_"},
    {17, "change_scene", "value"},
    {18, "choice", "options:text speaker:general=none"},
    {19, "case", "option:long"},
    {63, "if_round", "round:long is:comparison=at_least"},
    {64, "if_turn", "side:group"},
    {110, "if_chance", "percent:long"},
    {113, "ask_effects", "_:long"},
    {116, "switch_savefile", "_"},
    {118, "jump", "label:label"},
    {119, "variable", "_=2 variable:long operation:operation value:operand"},
    {120, "read_property", "variable:long _=0 general:general property"},
    {120, "write_property", "variable:long _=1 general:general property"},
    {121, "if_value", "left:operand is:relation right:operand"},

    // Speech, banners, sound, and the story's stage.
    {6, "force_limit", "by_army=no most:long" + fiveGenerals("needs") + fiveGenerals("bars")},
    {8, "menu", "visible"},
    {20, "talk", "text:text"},
    {21, "say", "general:general or:general=none text:text"},
    {22, "banner", "text:text"},
    {23, "title", "text:text"},
    {24, "subtitle", "text:text"},
    {25, "synopsis", "text:text"},
    {26, "objectives", "text:text"},
    {27, "retreat_lines", "_ _"},
    {28, "begin_battle", ""},
    {29, "palette", ""},
    {31, "look_at", kCell},
    {32, "head_state", "state"},
    {33, "add_mark", kCell + "_=0 delay=0 hold=0"},
    {33, "remove_mark", kCell + "_=1 delay=0 hold=0"},
    {34, "movie", "_"},
    {35, "sound", "sound repeat:long=1"},
    {36, "music", "number"},
    {39, "background", "kind=0 picture=0 _ indoor=0 map=0"},
    {40, "free_move", "mode"},
    {41, "face_appear", "general:general" + kCell},
    {42, "face_move", "general:general" + kCell},
    {43, "face_vanish", "general:general"},
    {44, "tell", "text:text keep=no new_line=yes duration=1"},
    {103, "chapter", "number:long text:text"},
    {105, "aside", "text:text"},
    {115, "actor_property", "_ _:long " + kSixUnused},
    {117, "unit_image", "general:general image"},

    // Generals on the map and on the stage.
    {37, "if_at", "general:general" + kCell},
    {38, "if_in", "general:general" + kArea},
    {45, "if_clicked", "general:general"},
    {46, "if_adjacent", "general:general other:general ignore_range=yes"},
    {47, "clear_stage", ""},
    {48, "appear", "general:general" + kCell + "facing:facing=down pose=0"},
    {49, "vanish", "_=0 general:general" + kNoArea + "_"},
    {49, "vanish_area", "_=1 _=-1" + kArea + "group:group=all"},
    {50, "move", "_=0 general:general _:long" + kCell + "facing:facing=keep"},
    {50, "move_own", "_=1 _=-1 index:long" + kCell + "facing:facing=keep"},
    {51, "turn", "general:general pose=0 facing:facing"},
    {52, "act", "general:general action"},
    {53, "change_image", "general:general image"},

    // The forces.
    {70, "allies", "general:general hidden=no" + kCell + "facing:facing=down level=0 _" + kOrders, 20},
    {71, "enemies", "general:general assist=no hidden=no" + kCell + "facing:facing=down level=0 _" + kOrders, 80},
    {72, "enemy_goods", kSixUnused},
    {74, "own_force", "most:long" + fiveGenerals("leads") + fiveGenerals("bars")},
    {75, "place_own", "index:long" + kCell + "facing:facing=down hidden=no"},

    // The battle's terms and outcome.
    {55, "if_counter", "counter:counter value:long is:comparison=at_least"},
    {58, "change_counter", "counter:counter change:change amount:long"},
    {59, "change_side", "general:general side:side value=0"},
    {60, "army_come", ""},
    {61, "show_item", "item _ _ general:general"},
    {62, "set_goods", kSixUnused},
    {65, "if_count", "group:group count:long is:comparison=at_least _=0" + kNoArea},
    {65, "if_count_in", "group:group count:long is:comparison=at_least _=1" + kArea},
    {66, "if_victory", ""},
    {67, "if_defeat", ""},
    {69, "terms", "_ _ rounds:long level_bonus=0 _ key_enemy:general=none _ key_own:general=none climate=0 _"},
    {86, "climate", "climate"},
    {87, "weather", "index"},
    {88, "add_barrier", "type _=0 terrain" + kCell + "delay=0 hold=0"},
    {88, "remove_barrier", "_ _=1 _" + kCell + "delay=0 _"},
    {89, "bonus", "_:long _ " + kSixUnused},
    {90, "battle_start", ""},
    {91, "highlight_area", kArea + "once=yes"},
    {92, "highlight", "general:general"},
    {93, "round_limit", "change:change rounds:long"},
    {94, "if_different", "first second"},

    // Orders, states and abilities.
    {54, "if_state", "general:general quantity:quantity value:long is:comparison=at_least"},
    {56, "set_ability", "general:general ability change:change value:long"},
    {57, "level_up", "_ _:long"},
    {76, "reveal", "_=0 general:general _:long"},
    {76, "reveal_own", "_=1 _=-1 index:long"},
    {77, "hurt", "_=0 general:general _:long" + kNoArea + "_" + kLosses},
    {77, "hurt_own", "_=1 _=-1 index:long" + kNoArea + "_" + kLosses},
    {77, "hurt_area", "_=2 _=-1 _:long" + kArea + "group:group" + kLosses},
    {78, "order", "_=0 general:general" + kNoArea + "_=-1" + kOrders},
    {78, "order_area", "_=1 _=-1" + kArea + "group:group" + kOrders},
    {79, "face", "general:general toward:general=none facing:facing=keep _ delay=0 hold=0"},
    {80, "pose", "general:general state delay=0 hold=0"},
    {82, "change_job", "general:general job"},
    {83, "retreat", "_=0 general:general" + kNoArea + "_ escape=no"},
    {83, "retreat_area", "_=1 _=-1" + kArea + "group:group _"},
    {84, "confirm_retreat", ""},
    {85, "revive", "_=0 general:general _:long" + kCell + "facing:facing=down"},
    {85, "revive_own", "_=1 _=-1 index:long" + kCell + "facing:facing=down"},
    {107, "call_magic", kNoCell + "_ _"},
    {108, "copy_abilities", "from:general to:general"},
    {109, "move_beside", "_=0 general:general _:long" + kOffset + "revive=no"},
    {109, "move_own_beside", "_=1 _=-1 index:long" + kOffset + "revive=no"},
    {111, "take_item", "item:item"},
    {112, "copy_ability", "from:general to:general what:long"},

    // The duel.
    {104, "duel", "general:general other:general background=0"},
    {96, "duel_enter", "side:duelist text:text state=0"},
    {99, "duel_say", "side:duelist text:text _"},
    {100, "duel_pose", "side:duelist state"},
    {101, "duel_attack", "side:duelist kind heavy=no"},
    {102, "duel_attack2", "side:duelist kind heavy=no"},
    {98, "duel_die", "side:loser"},
    {97, "duel_result", ""},
    {95, "duel_end", ""},

    // Everything that has no code of its own.
    {114, "message", "number:long text:text="},
    {114, "army", "_:long=25 file:text"},
};

using Words = std::map<std::string, int>;

// The same word may have another number in another kind: at_least is 0 in comparison but 1 in
// relation, add is 0 in operation but 1 in change, left is 0 for a duelist but 1 for a loser. A
// new parameter therefore needs the kind whose numbers its command uses. Parameters without a kind
// fall under "short", which is why yes and no work there. The kinds long, list and operand are
// read as numbers without a look at this table, so words added for them would have no effect.
const std::map<std::string, Words> kWords = {
    {"short", {{"no", 0}, {"yes", 1}}},
    {"general", {{"none", -1}, {"anyone", 1024}, {"ours", 1025}, {"enemies", 1026}, {"current", 1027}}},
    {"facing", {{"keep", -1}, {"up", 0}, {"right", 1}, {"down", 2}, {"left", 3}}},
    {"group", {{"own", 0}, {"allies", 1}, {"enemies", 2}, {"assists", 3}, {"ours", 4}, {"theirs", 5}, {"all", 6}}},
    {"side", {{"own", 0}, {"allies", 1}, {"enemies", 255}}},
    {"comparison", {{"at_least", 0}, {"below", 1}, {"equal", 2}}},
    {"relation", {{"equal", 0}, {"at_least", 1}, {"at_most", 2}}},
    {"operation", {{"add", 0}, {"subtract", 1}, {"set", 2}, {"multiply", 3}, {"divide", 4}, {"remainder", 5}}},
    {"change", {{"set", 0}, {"add", 1}, {"subtract", 2}}},
    {"counter", {{"silver", 0}, {"scene", 1}, {"gauge", 2}}},
    {"quantity", {{"hp", 7}, {"mp", 8}, {"level", 9}}},
    {"duelist", {{"left", 0}, {"right", 1}}},
    {"loser", {{"right", 0}, {"left", 1}}},
};

// "x:long" gives the name x, the kind long and no standard, which makes it required. "ai=1" gives
// ai, short and "1".
Parameter parameterOf(const std::string& written) {
    const size_t equals = written.find('=');
    // Cut off before the colon is looked for, so a colon within a standard would not be taken for
    // the start of a kind.
    const std::string head = written.substr(0, equals);
    const size_t colon = head.find(':');
    Parameter parameter{head.substr(0, colon), colon == std::string::npos ? "short" : head.substr(colon + 1), {}};
    // This comes first so that a written standard can replace it: "_" ends with "0", "_=-1" with
    // "-1". Every such field thus has a value, and valuesOf() never reports it as missing.
    if (parameter.name == "_") parameter.standard = "0";
    // An "=" with nothing behind it still sets a standard, the empty text. So "on:list=" may be
    // left out and then gives a list of no numbers.
    if (equals != std::string::npos) parameter.standard = written.substr(equals + 1);
    return parameter;
}

} // namespace

// Lists the parameters in the order in which unnamed words fill them, first the required ones,
// then those with a standard in brackets. For "if_round" that is: if_round round [is=at_least].
// Fields called "_" are left out, as a script cannot set them.
std::string SceneCommand::usage() const {
    std::string line = units ? name + ", below it lines of: unit" : name;
    for (const Parameter& parameter : parameters)
        if (!parameter.standard) line += ' ' + parameter.name;
    for (const Parameter& parameter : parameters)
        if (parameter.standard && parameter.name != "_")
            line += " [" + parameter.name + '=' + *parameter.standard + ']';
    return line;
}

// The list is built once and not changed afterwards, so references to its commands stay valid, as
// commandOf() needs. It reads kRows, which is filled when the program starts, so it must not be
// called from the start-up code of another source file.
const std::vector<SceneCommand>& sceneCommands() {
    static const std::vector<SceneCommand> commands = [] {
        std::vector<SceneCommand> all;
        for (const Row& row : kRows) {
            // The reference holds only until the next emplace_back, which may move the commands;
            // each one is completed before that.
            SceneCommand& command = all.emplace_back(SceneCommand{row.code, row.name, {}, row.units});
            std::istringstream words(row.parameters);
            for (std::string word; words >> word;) command.parameters.push_back(parameterOf(word));
        }
        return all;
    }();
    return commands;
}

// An unknown kind and an unknown word both give an empty answer, not a fault. For "item", which
// has no words, shortOf() therefore goes on to read a number, and only a failure there is
// reported.
std::optional<int> valueOfWord(const std::string& kind, const std::string& word) {
    const auto words = kWords.find(kind);
    if (words == kWords.end() || !words->second.count(word)) return {};
    return words->second.at(word);
}
