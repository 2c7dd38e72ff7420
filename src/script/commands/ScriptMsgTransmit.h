#pragma once

#include "script/Script.h"

// The command for all that has no code of its own: a number picks one of some thirty
// sub-commands, and the lines of a text are its arguments. Most are done at once; skills,
// entrances and exits list steps, which are then taken one after another.
class ScriptMsgTransmit : public Script {
public:
    static constexpr int kCode = 114;
    enum { kSetRectangle = 6, kSkillAtVariables = 220, kSkillOnCells = 228 }; // sub-commands
    using Lines = std::vector<std::string>;
    using Cell = std::pair<int, int>; // x, y

    explicit ScriptMsgTransmit(int subCommand = 0, std::string text = {})
        : Script(kCode), subCommand(subCommand), text(std::move(text)) {}
    ~ScriptMsgTransmit() override;

    void initPara(ScriptReader& in) override;
    int HandleScript() override;
    // Does what the text says, or lists the steps.
    void GetStringList();

    // --- one general, by a piece of text (ScriptMsgTransmitTargets.cpp) ------
    // Appends the pieces of a list to `parts`; answers how many there are now.
    int GetActorOrPoint(std::string_view list);
    // Whom the piece at partIndex names: by hero id in sub-command 1, by "x,y" in 2.
    HistoryActor* SelectActor();
    // Adds hpChange to the HP of the selected general.
    void HPChange();

    // --- skills without a caster (ScriptMsgTransmitSkills.cpp) ---------------
    static void RunSkillAction(int skillId, int cellX, int cellY, bool playSound, bool centre);
    // kind: 1 the boss's close-up, 2 the effect on him.
    void RunSkillBossAction(int kind, int heroId, int skillId);

    // --- armies (ScriptMsgTransmitArmies.cpp, ScriptMsgTransmitRandom.cpp) ---
    // Places everybody of "warheroes/<number>.json".
    static void DispatchEnemyAddFriend(int fileNumber);
    // Brings these heroes of that file back, each near the next of the cells. With a
    // keepState below 0 they keep their states.
    static void ResurrectionActorByDisoatchDic(const std::set<int>& heroIds, int fileNumber,
                                               const std::vector<Cell>& cells, int keepState);
    static void DispatchRandEnemy(const Lines& lines);

    // --- effects and goods (ScriptMsgTransmitGenerals.cpp) -------------------
    // mode 0 takes the listed effects away, any other grants them.
    static void ActorAcquisitionSeid(int heroId, int mode, std::string_view effects);
    static void GoodsAcquisitionSeid();
    static void NetBattleReduceGoods(std::map<int, int> cost) { history->ReduceNetGoods(std::move(cost), 0); }
    static void SetNetExternalEquip(int, int) {}

    int subCommand;
    std::string text;
    Lines parts;
    int partIndex = 0;
    HistoryActor* selectedActor = nullptr;
    int hpChange = 0;

private:
    // Answers after how many frames the next step is due; 0 ends the command.
    using Step = std::function<int()>;

    // A skill that strikes an area.
    struct SkillHurtData {
        int kind = 0; // whom it strikes: 1 own and enemy, 2 own, 3 enemy
        GroupMap area;
        std::set<Cell> cells; // where its effect plays
        int damageKind = 0;
        int damageAmount = 0;
        IntMap buffs;
        int skillId = 0;
    };

    // A change of HP or MP for the generals in a rectangle.
    struct GaugeChange {
        int gauge = 0; // 1 HP, 2 MP
        bool isPercent = false;
        int amount = 0; // a gain is positive
        GroupMap rectangle;
        int idMin = 0; // actor ids
        int idMax = 0;
    };

    void listHidden(const Lines& lines);
    void listLeavers(const Lines& lines);
    void startBossSkill(const Lines& lines);
    void castSkill(const Lines& lines);
    void openBox(const Lines& lines);
    void changeGauge(const Lines& lines);

    void addStep(std::function<void()> work, int frames = 1);
    int dismiss(const HistoryActor& general) const;
    void awaitBoss();
    void showBoxReward() const;

    void get400ActorList();
    void getRangeActor();
    void getAreaActor();

    void runSkillActionScript();
    void playSkill() const;
    int damageTo(HistoryActor& target) const;
    void showDamage();
    void applyDamage();
    void giveStates();
    void run400Script();
    void showChange(HistoryActor& target);

    std::deque<Step> steps;
    std::vector<HistoryActor*> targets;
    SkillHurtData hurtData;
    std::map<HistoryActor*, int> damageByActor;
    GaugeChange change;
    int changeLoss = 0;  // of the target whose change is shown
    int bossWaiting = 0; // the action layer clears it when the close-up is over
};
