#pragma once

#include "script/Script.h"

class ActionGain;
class BattleAI;
class BattleRepelData;
class History;
class HistoryActor;
class HistoryGoods;

using ScriptList = std::vector<std::unique_ptr<Script>>;

// Holds the scenes of one scene file and runs one list of commands, frame by frame: a
// scene, or a list that it built for an action or the start of a round. The battle's
// controller has one, which also serves the duel; the story has its own.
class ScriptHandler {
public:
    // The scenes of a battle's file.
    enum BattleScene { kOpeningScene, kTestsScene, kVictoryScene };

    ScriptHandler() = default;
    ScriptHandler(const ScriptHandler&) = delete;
    ScriptHandler& operator=(const ScriptHandler&) = delete;

    // --- files --------------------------------------------------------------
    // A missing or damaged file is logged, leaves the scenes as they were and gives false.
    // A story's first scene is selected, or no list at all after a failure.
    bool LoadRFile(int number);
    bool LoadRFileName(const char* name);
    // The caller selects a scene.
    bool LoadSFile(int number);
    bool LoadSFileName(const char* name);
    // Scans a file for its map and the places of the own side; true when it has places.
    bool GetDispatchInfo(const std::string& name);
    // full: replaces the scenes. Otherwise fills dispatchList and scannedMapNumber.
    bool DecodeScenes(std::string_view image, bool full);
    int sceneCount() const { return static_cast<int>(sceneList.size()); }

    // --- the current list ---------------------------------------------------
    // Selects a scene from its start and drops a generated list. A scene that the file
    // lacks leaves the list as it is.
    void SetScriptList(int scene);
    // Starts an empty generated list.
    void setScriptListIsNuLL();
    // Drops a generated list; a scene stays selected.
    void ClearScriptList();
    // Returns the new count.
    int addScript(std::unique_ptr<Script> script);
    // Makes a command at the end of the list.
    template <class Command, class... Arguments>
    Command& add(Arguments&&... arguments) {
        auto made = std::make_unique<Command>(std::forward<Arguments>(arguments)...);
        Command& added = *made;
        addScript(std::move(made));
        return added;
    }
    void removeScript(const Script* script);
    void SkipToLastOrder();
    // The command with that serial number runs next, if the list has it.
    void SkipScript(int serial);
    // Moves to the end of the current block.
    void TestFalse();

    // --- one frame ----------------------------------------------------------
    // 1 while a command holds, 0 at the end. The next call runs the last command again.
    int RunScript();
    // False while generals walk, and when a scene has ended without a successor.
    bool RunRScript(RedeScreen* screen);

    // --- generated lists: these start a list of their own -------------------
    void GenerateScriptListFromAI(const BattleAI& ai, bool countSkillUse);
    // Does nothing unless the step is the start of a round.
    void GenerateScriptListFromRepel(BattleRepelData* step);
    // side: 0 the own, any other the enemy's.
    void GenerateScriptListActorState(int side, History* history);

    // --- and these append to the current one --------------------------------
    void GenerateScriptAttack(ActionGain* gain, HistoryActor* attacker);
    void GenerateScriptSkill(ActionGain* gain, HistoryActor* caster, bool countSkillUse);
    void GenerateScriptGood(ActionGain* gain, HistoryActor* user);
    // The restoratives that are taken without being asked for.
    void GenerateScriptUseGood(ActionGain* gain);
    void GenerateScriptUpdateGood(HistoryGoods* goods, int exp, HistoryActor* owner);
    // The amount is the gain's; exp counts only without one.
    void GenerateScriptActorGetExp(ActionGain* gain, HistoryActor* actor, int exp);
    void GenerateScriptState(ActionGain* gain, HistoryActor* actor, bool countSkillUse);
    // One general's start of the round.
    void ChangeActorState(HistoryActor* actor);

    int sceneIndex = 0;
    bool lastTestResult = false;
    ScriptList dispatchList;
    int scannedMapNumber = 0;
    int commandIndex = 0;
    Script* currentCommand = nullptr;
    // Shared with the run loops, since a command may replace the list that it stands in.
    std::shared_ptr<ScriptList> commandList;

private:
    bool loadFile(const std::string& name, bool full);
    bool decodeWhole(std::string_view image);
    bool scan(std::string_view image);
    void select(std::shared_ptr<ScriptList> list);
    void skipFailedBlock();
    bool endStoryScene(RedeScreen* screen);

    std::vector<std::shared_ptr<ScriptList>> sceneList;
};
