/*
 * Steps through the selected list, staying on a command that holds and jumping to the end of the
 * block after one that fails. RunScript stops at the end of the list, while RunRScript hands over
 * to endStoryScene, which picks the next scene or the menu. The loops call currentCommand and
 * raise commandIndex before they fetch the next one, so a command that moves just the index
 * decides what follows it.
 */
#include "script/ScriptHandler.h"

#include "script/scenes/RedeScreen.h"

namespace {

int countOf(const ScriptList& list) { return static_cast<int>(list.size()); }

} // namespace

void ScriptHandler::select(std::shared_ptr<ScriptList> list) {
    commandList = std::move(list);
    commandIndex = 0;
    currentCommand = commandList && !commandList->empty() ? commandList->front().get() : nullptr;
}

void ScriptHandler::SetScriptList(int scene) {
    sceneIndex = scene;
    commandIndex = 0;
    if (scene >= 0 && scene < sceneCount()) select(sceneList[scene]);
}

void ScriptHandler::setScriptListIsNuLL() { select(std::make_shared<ScriptList>()); }

void ScriptHandler::ClearScriptList() {
    if (std::find(sceneList.begin(), sceneList.end(), commandList) == sceneList.end()) select(nullptr);
}

int ScriptHandler::addScript(std::unique_ptr<Script> script) {
    if (!commandList) setScriptListIsNuLL();
    script->handler = this;
    if (commandList->empty()) currentCommand = script.get();
    commandList->push_back(std::move(script));
    return countOf(*commandList);
}

void ScriptHandler::removeScript(const Script* script) {
    if (!commandList) return;
    const bool wasCurrent = script == currentCommand;
    std::erase_if(*commandList, [script](const auto& held) { return held.get() == script; });
    if (!wasCurrent) return;
    // The erase moved the later commands down by one, so an unchanged commandIndex already names
    // the successor.
    const bool hasSuccessor = commandIndex >= 0 && commandIndex < countOf(*commandList);
    currentCommand = hasSuccessor ? (*commandList)[commandIndex].get() : nullptr;
}

void ScriptHandler::SkipToLastOrder() {
    // The loops find no command after this index, so the caller is the last to run, and the list's
    // last command is passed over.
    if (commandList) commandIndex = countOf(*commandList) - 1;
}

void ScriptHandler::SkipScript(int serial) {
    if (!commandList) return;
    for (int i = 0; i < countOf(*commandList); ++i) {
        if ((*commandList)[i]->serialNumber != serial) continue;
        // One short of the target, because the loops add 1 before they fetch: a target at index 7
        // leaves 6 here, one at index 0 leaves -1.
        commandIndex = i - 1;
        return;
    }
}

// A block that is never closed ends with the list.
void ScriptHandler::TestFalse() {
    if (!commandList) return;
    // The block around the failed test counts as open. For test, start, end, end the depth goes 1,
    // 2, 1, 0, and the second end becomes current without being run.
    int depth = 1;
    for (int i = std::max(commandIndex, 0); i < countOf(*commandList) && depth > 0; ++i) {
        commandIndex = i;
        currentCommand = (*commandList)[i].get();
        if (currentCommand->code == Script::kBlockStart) ++depth;
        if (currentCommand->code == Script::kBlockEnd) --depth;
    }
}

void ScriptHandler::skipFailedBlock() {
    // Must come before TestFalse, which replaces currentCommand. A failed kCase leaves
    // lastTestResult as it was.
    if (currentCommand->code != Script::kCase) lastTestResult = false;
    TestFalse();
}

int ScriptHandler::RunScript() {
    while (currentCommand && commandIndex < countOf(*commandList)) {
        // Holds the list through the call, so that a command which selects another list is not
        // destroyed before its callCount is reset below.
        const std::shared_ptr<ScriptList> running = commandList;
        Script& command = *currentCommand;
        const int result = command.HandleScript();
        if (result > 0) return 1;
        command.callCount = 0;
        if (!currentCommand) break;
        if (result < 0) skipFailedBlock();
        if (commandIndex >= countOf(*commandList) - 1) break;
        currentCommand = (*commandList)[++commandIndex].get();
    }
    return 0;
}

bool ScriptHandler::RunRScript(RedeScreen* screen) {
    // While generals walk, kActorMove is the one code that may run. This is asked again before
    // each command, since the one before may have started a walk.
    const auto waitsForWalkers = [&] {
        return screen->storyState == RedeScreen::kWalking &&
               (!currentCommand || currentCommand->code != Script::kActorMove);
    };
    if (!commandList || waitsForWalkers()) return false;
    while (currentCommand) {
        if (waitsForWalkers()) return true;
        const std::shared_ptr<ScriptList> running = commandList;
        Script& command = *currentCommand;
        const int result = command.HandleRScript(screen);
        if (result > 0) return true;
        if (!commandList) return false;
        if (result < 0) {
            skipFailedBlock();
        } else {
            command.callCount = 0;
            command.holdFrames = 0;
        }
        if (++commandIndex >= countOf(*commandList)) break;
        currentCommand = (*commandList)[commandIndex].get();
    }
    return endStoryScene(screen);
}

bool ScriptHandler::endStoryScene(RedeScreen* screen) {
    // Read before storyState changes below, so that entering the menu still selects by sceneIndex.
    // With no scene to go on to, the same list is selected again from its start.
    const bool inMenu = screen->storyState == RedeScreen::kMenu;
    const bool entersMenu = !inMenu && history->storyMenuMode;
    const bool goesOn = !inMenu && !entersMenu && sceneIndex + 1 < sceneCount();
    if (entersMenu) screen->storyState = RedeScreen::kMenu;
    if (goesOn) ++sceneIndex;
    // A command may have moved the number on, even past the last scene.
    select(sceneIndex < sceneCount() && !inMenu ? sceneList[sceneIndex] : commandList);
    history->storySceneIndex = sceneIndex;
    return entersMenu || goesOn;
}
