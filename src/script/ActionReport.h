#pragma once

class ActionGain;
class ActionSingleGain;
class ActorBattleGainData;
class HistoryActor;

// Tells the battle's statistics about one action while its list is built. The generals still
// have the HP and MP from before it.
class ActionReport {
public:
    ActionReport(const ActionGain& gain, HistoryActor& actor);

    void kill(const HistoryActor& victim);
    // A blow or cast exercises the weapon of the one and the armour of the other.
    void exercise(const HistoryActor& target);
    void entry(const ActionSingleGain& entry);
    // What the acting general earned, paid and suffered himself.
    void close(bool countSkillUse);

private:
    void guildBossHurt(const HistoryActor& target, int hpGain);
    void blow(const HistoryActor& target, int hpGain);
    void blowWithEffects(HistoryActor& target, int hpGain);
    void lowestFigures(HistoryActor& general, int hpGain, int mpGain);
    void damageTable(const HistoryActor& target, int hpGain);

    const ActionGain& gain;
    HistoryActor& actor;
    ActorBattleGainData& stats;
};
