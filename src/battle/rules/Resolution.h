// Placeholder
#pragma once

class ActionGain;
class ActionMarks;
class HistoryActor;

// Rolls the dice over the chosen action and rewrites it into its real result.
void resolveAction(HistoryActor& actor, ActionGain& action, ActionMarks& marks);
