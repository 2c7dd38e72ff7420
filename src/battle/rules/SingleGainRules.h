// What a blow or a skill would do to one general. The AI weighs thousands of these for
// one choice and the player previews them, so they change no general: what must be
// written on one is appended to the candidate's whenChosen. They do draw from the dice.
//
// The candidate holds its move cell, its pointIndex and the entries of earlier targets.
// The caller appends the new entry.
#pragma once

class ActionGain;
class ActionMarks;
class ActionSingleGain;
class HistoryActor;
class SkillAttr;

// preview: the target's unit shows the figures, unless it shows some already.
std::unique_ptr<ActionSingleGain> CalcAttackSingleGain(HistoryActor* attacker, HistoryActor* target, ActionGain* gain,
                                                       bool preview, int hitAdd, int lineCount,
                                                       const ActionMarks& marks);
std::unique_ptr<ActionSingleGain> CalcSkillSingleGain(HistoryActor* caster, HistoryActor* target, SkillAttr* skill,
                                                      ActionGain* gain, bool preview, const ActionMarks& marks);
// What the skill costs, for a cast that reaches nobody.
void CalcSkillCost(HistoryActor* caster, SkillAttr* skill, ActionGain* gain, const ActionMarks& marks);
// A boss's skill is never resolved, so this alone takes the target's shields at once.
std::unique_ptr<ActionSingleGain> CalcBossSkillSingleGain(HistoryActor* caster, HistoryActor* target, SkillAttr* skill,
                                                          ActionGain* gain, const ActionMarks& marks);
// What some kinds of skill do to the battle itself: the weather, a summons, an enemy won over.
void affectField(ActionSingleGain& entry, const SkillAttr& skill, const HistoryActor& target);
// Whether its power is strength. Some kinds name there whom they bring, and hurt nobody.
bool strikesWithPower(const SkillAttr& skill);

// The states that an action puts on the target, and those that fall back on who acts.
// skill is null for a blow.
void SetBattleStateEffect(HistoryActor* actor, HistoryActor* target, ActionSingleGain* single, ActionGain* gain,
                          SkillAttr* skill);
// Whether he shrugs off harmful states because few of his side are left.
bool getType869Answer(HistoryActor* holder);

// Percent above or below the usual damage between two job classes.
int GetJobPKHartnum(int attackerCid, int targetCid);
// What the caster's bonuses for other elements lend to this skill, in percent.
int TYPE1313ReturnSeidAddPer(HistoryActor* caster, HistoryActor* target, SkillAttr* skill);
