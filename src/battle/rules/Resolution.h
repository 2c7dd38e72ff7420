#pragma once

class ActionGain;
class ActionMarks;
class HistoryActor;

// Rolls the dice over the chosen action and rewrites its forecast into the real result.
// Entries may be appended for others whom its effects reach; the last one is always the
// acting general's own. Counters and shields of the generals change here, and the marks
// for the follow-ups are set. HP, MP, states and cells change only when the action is played.
void resolveAction(HistoryActor& actor, ActionGain& action, ActionMarks& marks);
