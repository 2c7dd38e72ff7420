// The few commands of which the lists for actions and rounds are put together. Each function
// appends to the handler's current list; a loss is positive.
#pragma once

#include "battle/view/BattleActor.h"
#include "script/ScriptHandler.h"
#include "script/commands/ActorStateCommands.h"

class ActionSingleGain;

inline short actorIdOf(const HistoryActor& general) { return static_cast<short>(general.actorId); }

// The caller adds figures or a delay to the command.
ScriptBattleActorAction& addPose(ScriptHandler& list, const HistoryActor& general, BattleActor::State state,
                                 int extraFrames = 0);
// A pose of the entry's general whose figures rise over whoever takes the damage for him.
ScriptBattleActorAction& addReaction(ScriptHandler& list, const ActionSingleGain& entry, BattleActor::State state,
                                     int extraFrames = 0);
void addTurn(ScriptHandler& list, const HistoryActor& general, const HistoryActor& faced, int centredFrames = 0);

void addChange(ScriptHandler& list, const HistoryActor& general, int hpLoss, int mpLoss, bool missed = false);
// And the figures rise over him.
void addShownChange(ScriptHandler& list, const HistoryActor& general, int hpLoss, int mpLoss);
// The states that he has gained or lost since they were last shown.
void addStateAnimations(ScriptHandler& list, HistoryActor& general);

// His shout before a critical blow or cast.
void addVoice(ScriptHandler& list, const HistoryActor& general);
// What he says when an effect has saved him; the mark of that is cleared. copiesSpeak: a copy in
// a line-up says the line of the general it stands for.
void addSavedLine(ScriptHandler& list, HistoryActor& general, bool copiesSpeak, bool keepsView);
// Whether that holds in the running battle.
bool copiesHaveTheirLines();

// Who pays for what the entry does: he who shares the damage, or else the one who is reached.
HistoryActor& bearerOf(const ActionSingleGain& entry);
