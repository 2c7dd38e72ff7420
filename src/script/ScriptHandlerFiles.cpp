// Scene files and their decoder.
#include "core/Chess.h"
#include "core/ChessFile.h"
#include "script/CommandFamily.h"
#include "script/ScriptHandler.h"
#include "script/ScriptVariables.h"
#include "script/commands/ForceCommands.h"
#include "script/commands/VariableCommands.h"

namespace {

constexpr int kHeaderSize = 10;
constexpr int kOffsetSize = 4;
constexpr int kFillerSize = 2; // what opens a section, and what follows some records
const char* const kEnding = ".eex_new";

// Reads the commands of a file one after the other and numbers them.
class Decoder {
public:
    // Gets each command and a reader that stands at its parameters.
    using Taker = std::function<void(std::unique_ptr<Script>, ScriptReader)>;

    explicit Decoder(std::string_view image) : in(image) {
        in.seek(kHeaderSize);
        const long long firstScene = in.bareInt();
        // The offset table runs from the header to the first scene, so that scene's offset gives
        // the count: at 22 it is (22 - 10) / 4 = 3 scenes. An offset inside the header gives 0.
        scenes = static_cast<int>(std::max(0LL, (firstScene - kHeaderSize) / kOffsetSize));
    }

    bool hasScene(int scene) const { return scene < scenes && !isDamaged(); }
    bool isDamaged() const { return in.isDamaged(); }

    void readScene(int scene, const Taker& take) {
        // Scene 0 takes number 0, its first section 1 and that section's first command 2.
        // SkipScript looks commands up by these numbers, so the counting must not change.
        ++serial;
        in.seek(kHeaderSize + kOffsetSize * static_cast<long long>(scene));
        in.seek(in.bareInt());
        for (int sections = in.bareShort(); sections > 0 && !isDamaged(); --sections) readSection(take);
    }

private:
    void readSection(const Taker& take) {
        ++serial;
        in.skip(kFillerSize);
        bool afterBlockStart = false;
        bool childInfoOpen = false; // the next block end belongs to it and closes no block
        // A section is an open block without a start of its own, hence depth 1. Its closing end is
        // still read as a command. Damage also ends the loop, as no closing end may come then.
        for (int depth = 1; depth > 0 && !isDamaged();) {
            ++serial;
            const int code = in.bareShort();
            // True if the code before this one was a block start; the exchange also notes whether
            // this one is, for the next turn.
            const bool isFirst = std::exchange(afterBlockStart, code == Script::kBlockStart);
            // This end makes no command and leaves depth alone, but it has used up a serial
            // number.
            if (code == Script::kBlockEnd && std::exchange(childInfoOpen, false)) {
                in.skip(kFillerSize);
                continue;
            }
            if (code == Script::kBlockEnd) --depth;
            if (code == Script::kBlockStart) ++depth;
            if (code == Script::kBlockStart) childInfoOpen = false;
            // Child info that comes straight after a block start has no end of its own, so the
            // next end closes the block as usual.
            if (code == Script::kChildInfo && !isFirst) childInfoOpen = true;
            readCommand(code, take);
            // The first command of a nested block is followed by filler, unless it is a block
            // start itself. Without this skip the next code would be read two bytes too early.
            if (isFirst && code != Script::kBlockStart) in.skip(kFillerSize);
        }
    }

    void readCommand(int code, const Taker& take) {
        // Copied before initPara moves the reader on, so that the taker can read the same
        // parameters again. initPara must use up exactly its own parameters, since the next code
        // is read where it stops.
        const ScriptReader parameters = in;
        std::unique_ptr<Script> command = CommandFamily::make(code);
        command->initPara(in);
        command->setSubScript(serial);
        take(std::move(command), parameters);
    }

    ScriptReader in;
    int scenes = 0;
    int serial = -1; // scenes and sections take a number too
};

// What a file would do to the map and to the own side's places, without running it.
class Scan {
public:
    void inspect(std::unique_ptr<Script> command, ScriptReader parameters) {
        // Once two places clash, the rest of the file is ignored, including any later background.
        if (isAmbiguous) return;
        if (command->code == Script::kBackground) return noteMap(parameters);
        if (const auto* operation = dynamic_cast<const ScriptValueOperation*>(command.get())) return follow(*operation);
        if (auto* place = dynamic_cast<ScriptDispatchOwn*>(command.get()); place && takes(*place))
            places.push_back(std::move(command));
    }

    ScriptList places;
    std::optional<int> mapNumber;

private:
    static constexpr int kLastBlock = 2;

    void noteMap(ScriptReader parameters) {
        constexpr int kValuesBeforeMap = 4;
        for (int i = 0; i < kValuesBeforeMap; ++i) parameters.shortValue();
        // The map is the fifth value, counted from 1: a value of 11 gives 12 before the shift. A
        // later background replaces an earlier one.
        mapNumber = parameters.shortValue() + 1 + secondSetShift(tracked[kSecondSetVariable]);
    }

    void follow(const ScriptValueOperation& operation) {
        // Follows just the variables seeded in tracked. Tests are not evaluated, so an assignment
        // counts even inside a block that would be skipped in play.
        if (operation.setsVariable() && tracked.count(operation.targetIndex))
            tracked[operation.targetIndex] = operation.getNum2();
    }

    // Two places for one general mean that the file chooses between them as it runs.
    bool takes(ScriptDispatchOwn& place) {
        // A reference, so the limit below is stored as well: a block of 5 becomes 2 for the places
        // that follow too.
        int& block = tracked[kForceBlockVariable];
        if (block > 0 && tracked[kLargeForceVariable] == 1) {
            block = std::min(block, kLastBlock);
            place.shiftToBlock(block);
        }
        // Compared after the shift, so that the place is judged as it would be stored.
        isAmbiguous = std::any_of(places.begin(), places.end(), [&place](const auto& other) {
            return static_cast<const ScriptDispatchOwn&>(*other).ownIndex == place.ownIndex;
        });
        // Leaves no places at all, which makes GetDispatchInfo answer false although the scan
        // itself succeeds.
        if (isAmbiguous) places.clear();
        return !isAmbiguous;
    }

    // Starts from the present values of the variables, which hold until the file assigns others.
    std::map<int, int> tracked = {
        {kSecondSetVariable, scriptVariable(kSecondSetVariable)},
        {kLargeForceVariable, scriptVariable(kLargeForceVariable)},
        {kForceBlockVariable, scriptVariable(kForceBlockVariable)},
    };
    bool isAmbiguous = false;
};

} // namespace

bool ScriptHandler::DecodeScenes(std::string_view image, bool full) { return full ? decodeWhole(image) : scan(image); }

bool ScriptHandler::decodeWhole(std::string_view image) {
    Decoder decoder(image);
    // Collected apart from sceneList, so that a damaged file can be given up without touching the
    // scenes in use.
    std::vector<std::shared_ptr<ScriptList>> scenes;
    int menuScene = -1; // the first in which the player can start the battle
    for (int scene = 0; decoder.hasScene(scene); ++scene) {
        ScriptList& list = *scenes.emplace_back(std::make_shared<ScriptList>());
        decoder.readScene(scene, [&](std::unique_ptr<Script> command, ScriptReader) {
            if (command->code == Script::kTestStartBattle && menuScene < 0) menuScene = scene;
            command->handler = this;
            list.push_back(std::move(command));
        });
    }
    if (decoder.isDamaged()) return false;
    // -1 asks for the menu scene; it stays -1 if no scene has a kTestStartBattle.
    if (history->storySceneIndex == -1) history->storySceneIndex = menuScene;
    sceneList = std::move(scenes);
    // commandList shares ownership of its scene, so without this a scene of the previous file
    // would stay selected.
    select(nullptr);
    return true;
}

bool ScriptHandler::scan(std::string_view image) {
    Decoder decoder(image);
    Scan found;
    for (int scene = 0; decoder.hasScene(scene); ++scene)
        decoder.readScene(scene, std::bind_front(&Scan::inspect, &found));
    // Cleared before the check, so a damaged file leaves no places of an earlier scan behind.
    dispatchList.clear();
    if (decoder.isDamaged()) return false;
    dispatchList = std::move(found.places);
    // A file without a background keeps the number from the scan before.
    scannedMapNumber = found.mapNumber.value_or(scannedMapNumber);
    return true;
}

bool ScriptHandler::loadFile(const std::string& name, bool full) {
    const std::string path = "Scenes/" + name + kEnding;
    unsigned long length = 0;
    // The buffer is freed on return, so nothing that decoding keeps may point into it.
    const std::unique_ptr<char, decltype(&ChessFree)> image(ChessReadFile(path.c_str(), 0, 0, &length), ChessFree);
    if (DecodeScenes(image ? std::string_view(image.get(), length) : std::string_view(), full)) return true;
    log("scene file %s is missing or damaged", path.c_str());
    return false;
}

bool ScriptHandler::LoadRFile(int number) { return LoadRFileName(Fmt("R_%02d", number).c_str()); }

bool ScriptHandler::LoadRFileName(const char* name) {
    select(nullptr);
    if (!loadFile(name, true)) return false;
    SetScriptList(0);
    return true;
}

bool ScriptHandler::LoadSFile(int number) { return LoadSFileName(Fmt("S_%02d", number).c_str()); }

bool ScriptHandler::LoadSFileName(const char* name) {
    if (!loadFile(name, true)) return false;
    Chess::getInstance()->getStatConfig()->onBeginMission((std::string(name) + kEnding).c_str());
    return true;
}

// loadFile has to come first, since it fills the dispatchList that is then tested.
bool ScriptHandler::GetDispatchInfo(const std::string& name) { return loadFile(name, false) && !dispatchList.empty(); }
