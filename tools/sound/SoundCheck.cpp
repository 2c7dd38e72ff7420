/*
 * Checks the finished sounds and whether the game's wishes for sounds can be met. First each
 * listed sound is decoded and measured, which needs the made files in the output folder. Then the
 * source code, the JSON tables and the scene scripts are searched for numbers and paths of sounds,
 * and each is turned into a file name and looked up among the plan's products. One Checker gathers
 * the faults of all these steps, and a single one makes the check fail.
 */
#include <cstdio>
#include <iostream>
#include <regex>
#include <sstream>

#include <json/json.h>

#include "Check.h"
#include "sound/Loudness.h"
#include "sound/Sounds.h"

namespace {

// What stands where a number of a sound is kept, and the file that it means.
struct Column {
    const char* table;
    const char* name;
    const char* file;
};

// A table may stand here more than once: hero 12 needs both 12-1.mp3 and 12-2.mp3.
const Column kColumns[] = {
    {"dic_job_class", "atk_music", "Sounds/Se%02d.mp3"},
    {"net_buff", "sound", "Sounds/Se_m_%02d.mp3"},
    {"dic_skill", "mp3", "Musics/skill_%d.mp3"},
    {"dic_hero", "sound_click", "Sounds/HERO_sound/%d-1.mp3"},
    {"dic_hero", "sound_fight", "Sounds/HERO_sound/%d-2.mp3"},
};

std::string numbered(const char* file, int number) {
    // The pattern must take exactly one int. A name beyond 79 characters would be cut off.
    char name[80];
    std::snprintf(name, sizeof name, file, number);
    return name;
}

// As the game's playSound reads its numbers.
std::string fileOfSound(int number) {
    // Each range starts counting anew: 99 is Se99, 150 is Se_m_50, 205 is Se_e_05 and 612 is
    // Se_q_12.
    if (number < 100) return numbered("Sounds/Se%02d.mp3", number);
    if (number < 200) return numbered("Sounds/Se_m_%02d.mp3", number - 100);
    if (number < 600) return numbered("Sounds/Se_e_%02d.mp3", number - 200);
    return numbered("Sounds/Se_q_%02d.mp3", number - 600);
}

class Checker {
public:
    explicit Checker(const Plan& plan) : plan(plan) {}

    // Takes the path as the game writes it and adds the folder under which the plan keeps its
    // products. A missing file is told once, for the first place that wants it, however many
    // follow.
    void want(const std::string& file, const std::string& where) {
        if (!plan.products.count("game/" + file) && told.insert(file).second) fault(where + ": no list makes " + file);
    }
    void fault(const std::string& message) {
        std::cerr << message << '\n';
        ++faults;
    }

    int faults = 0;

private:
    const Plan& plan;
    std::set<std::string> told;
};

using Constants = std::map<std::string, int>;

Constants constantsIn(const std::string& code) {
    // Finds decimal numbers with one space on either side of the equals sign. If a name comes
    // twice in the text, the later value stays.
    static const std::regex constant(R"re(\b(k[A-Z]\w*) = (\d+)\b)re");
    Constants found;
    for (std::sregex_iterator at(code.begin(), code.end(), constant), end; at != end; ++at)
        found[(*at)[1]] = std::stoi((*at)[2]);
    return found;
}

// The numbers that an argument can be, as far as the code alone tells: 4, kFire, isWon ? kVictory : 5.
std::vector<int> numbersOf(const std::string& argument, const Constants& own, const Constants& shared) {
    // The whole argument must fit. Of "isWon ? kVictory : 5" the words kVictory and 5 remain; a
    // sum, a call or a nested choice doesn't fit and gives no numbers, so such calls go unchecked.
    static const std::regex choice(R"re((?:[^?]*\?)?\s*(\w+)\s*(?::\s*(\w+)\s*)?)re");
    std::smatch words;
    std::vector<int> numbers;
    if (!std::regex_match(argument, words, choice)) return numbers;
    for (size_t i = 1; i < words.size(); ++i) {
        // Without a colon the second word is empty and adds nothing. A name is sought in the
        // source file itself before the headers, and one found in neither is passed over.
        const std::string word = words[i];
        if (!word.empty() && word.find_first_not_of("0123456789") == std::string::npos)
            numbers.push_back(std::stoi(word));
        else if (const auto known = own.find(word); known != own.end())
            numbers.push_back(known->second);
        else if (const auto common = shared.find(word); common != shared.end())
            numbers.push_back(common->second);
    }
    return numbers;
}

void checkSource(Checker& checker, const fs::path& path, const Constants& shared) {
    // Remarks go first, so that a call inside one wants no file. Lines are counted in what is
    // left, which is right as long as withoutRemarks keeps the line breaks.
    const std::string code = withoutRemarks(readFile(path));
    const auto where = [&](long at) {
        return path.string() + ':' + std::to_string(1 + std::count(code.begin(), code.begin() + at, '\n'));
    };

    // Paths with a percent sign are patterns, not files, and are left to the searches below.
    static const std::regex file(R"re("((?:Sounds|Musics)/[^"%]*\.mp3)")re");
    for (std::sregex_iterator at(code.begin(), code.end(), file), end; at != end; ++at)
        checker.want((*at)[1], where(at->position()));

    // The interface's sounds have names, which one function returns.
    static const std::regex name(R"re(return "(\w+)";)re");
    // Any function in this source that returns a plain word counts as naming a sound, so the
    // search is kept to sources that hold the pattern.
    if (code.find("\"Sounds/UI_sound/%s.mp3\"") != std::string::npos)
        for (std::sregex_iterator at(code.begin(), code.end(), name), end; at != end; ++at)
            checker.want("Sounds/UI_sound/" + std::string((*at)[1]) + ".mp3", where(at->position()));

    static const std::regex call(R"re(\b(playSound|ChessPlaySound|ChessPlayMp3|ChessPlayNetSound)\()re");
    const Constants own = constantsIn(code);
    for (std::sregex_iterator at(code.begin(), code.end(), call), end; at != end; ++at) {
        // The match ends with the opening bracket, and argumentsAt is given its position.
        const std::string arguments = argumentsAt(code, size_t(at->position() + at->length() - 1)), player = (*at)[1];
        const size_t comma = arguments.find(',');
        const std::string second = comma == std::string::npos ? "" : trimmed(arguments.substr(comma + 1));
        for (const int number : numbersOf(arguments.substr(0, comma), own, shared)) {
            // The player decides the folder. "3, true" to ChessPlayMp3 means Musics/bg3.mp3 and
            // without true Musics/ui_3.mp3; "7" with the text "war" to ChessPlayNetSound means
            // Musics/war_7.mp3.
            std::string wanted = fileOfSound(number);
            if (player == "ChessPlayMp3")
                wanted = numbered(second == "true" ? "Musics/bg%d.mp3" : "Musics/ui_%d.mp3", number);
            if (player == "ChessPlayNetSound")
                wanted = "Musics/" + (second[0] == '"' ? second.substr(1, second.size() - 2) : "ui") + '_' +
                         std::to_string(number) + ".mp3";
            checker.want(wanted, where(at->position()));
        }
    }
}

void checkCode(Checker& checker, const fs::path& code) {
    std::vector<fs::path> files;
    Constants shared;
    // Headers are all read before any source is checked, as a source may use constants of any of
    // them. When two headers share a name, merge keeps the value that came first.
    for (const auto& entry : fs::recursive_directory_iterator(code)) {
        if (entry.path().extension() == ".cpp") files.push_back(entry.path());
        if (entry.path().extension() == ".h") shared.merge(constantsIn(readFile(entry.path())));
    }
    // The folder is walked in no fixed order; sorting keeps the messages in the same order from
    // run to run.
    std::sort(files.begin(), files.end());
    for (const fs::path& file : files) checkSource(checker, file, shared);
}

void checkTables(Checker& checker, const Plan& plan) {
    for (const Source& table : plan.filesIn("json", ".json"))
        for (const Column& column : kColumns) {
            if (table.path.stem() != column.table) continue;
            Json::Value rows;
            std::istringstream(readFile(table.path)) >> rows;
            for (const Json::Value& row : rows)
                if (const int number = row[column.name].asInt())
                    checker.want(numbered(column.file, number), table.path);
        }
}

void checkScripts(Checker& checker, const Plan& plan) {
    for (const Source& script : plan.filesIn("scenes", ".txt"))
        for (const auto& [line, text] : linesOf(readFile(script.path))) {
            std::istringstream words(text);
            std::string command;
            int number = 0;
            // Lines that don't start with a word and a whole number are no commands with a sound.
            if (!(words >> command >> number) || number < -1) continue;
            const std::string where = script.path.string() + ':' + std::to_string(line);
            // Music counts from -1, which is bg1; 0 is bg2.
            if (command == "music") checker.want(numbered("Musics/bg%d.mp3", number + 2), where);
            if (command == "sound") checker.want(fileOfSound(number), where);
        }
}

} // namespace

bool checkSounds(Plan& plan, const fs::path& out, const fs::path& code) {
    constexpr float kHardlyHeard = -40;
    Checker checker(plan);
    std::printf("%-40s %-9s %6s %6s %6s\n", "LUFS", "kind", "is", "usual", "peak");
    for (const Sound& sound : soundsOf(plan)) {
        const Loudness heard = loudnessOf(decoded(readFile(out / sound.product.path)));
        const bool loops = sound.kind == "music" || sound.kind == "ambience";
        // A loop goes on, so its whole counts. A short sound is judged by its loudest 0.4 seconds,
        // since its fading end would pull the mean down.
        const float loudness = loops ? heard.whole : heard.loudest;
        // The 5 skips "game/", with which every sound's path begins. The usual loudness is that of
        // the kind, before the option "loud".
        std::printf("%-40s %-9s %6.1f %6.1f %6.2f\n", sound.product.path.c_str() + 5, sound.kind.c_str(), loudness,
                    sound.loudness, heard.peak);
        if (heard.peak >= 1) checker.fault(sound.product.path + " clips");
        if (loudness < kHardlyHeard) checker.fault(sound.product.path + " is silent");
    }
    checkCode(checker, code);
    checkTables(checker, plan);
    checkScripts(checker, plan);
    return checker.faults == 0;
}
