#pragma once

// One running effect: on a general, or on a cell.
struct ActionElem {
    HistoryActor* ACTOR = nullptr;
    Node* ARM = nullptr;
    Vec2 CenterV{};                   // the cell
    HistoryActor* attacker = nullptr; // who holds it as his skillArmature
};

// Where the animations of skills and scripts play: above the battle map, below all dialogs. The
// application has the only one. `History::skillActionPlaying` is set while an effect runs. An
// effect whose file is missing is over at once.
class ActionLayer : public Layer {
public:
    // How a numbered effect minds its direction.
    enum Kind { kUndirected = 1, kRotated, kByFacing, kByDirection };

    static ActionLayer* create() { return createRef<ActionLayer>(); }

    // On the attacker or on the target. A name, unless empty, stands for the effect's number. An
    // attacker whose last effect still runs starts no other.
    void RunAction(int effectId, int kind, HistoryActor* attacker, HistoryActor* target, const std::string& name,
                   bool onAttacker);
    void ScriptRunAction(int effectId, int kind, int cellX, int cellY, bool centre, const std::string& name = {});
    // The effect in the middle of the screen, then the boss's face and name; at the end the
    // flag becomes 0. Who owns the flag and may go before that calls forgetDoneFlag.
    void ScriptRunBossHideAction(int effectId, int kind, int bossNumber, int* doneFlag);
    void forgetDoneFlag(const int* doneFlag);
    // Empty for an unknown kind.
    static std::string getAnimationPlayId(HistoryActor* attacker, HistoryActor* target, int effectId, int kind,
                                          bool& flipX, bool& flipY, int& rotation);

    void SetActionPosition(); // follows the map's scrolling
    void stopSkillAction(HistoryActor* actor);
    void stopAllEffects(); // the battle is over

private:
    void start(Armature* effect, int zOrder, const ActionElem& record);
    void finish(int key);
    void callback();

    std::map<int, ActionElem> actionMap; // by the tag of the effect's node
    int startedCount = 0;                // since the layer was last idle
    int* bossDoneFlag = nullptr;
};
