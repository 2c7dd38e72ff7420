// Main and vice generals. A general becomes one by a task; a main general then takes up to
// three vice generals, whose gear and growth give him effects.
#pragma once

class HistoryActor;
struct NetAdjutantDate;
struct NetAdjutantSeidDate;

// HistoryActor::generalType, and the types of the tasks that lead there.
inline constexpr int kOrdinaryGeneral = 0, kMainGeneral = 1, kViceGeneral = 2;
inline constexpr int kTaskTarget = 70;   // the progress that finishes a task
inline constexpr int kViceSlots = 3;     // counted from 1
inline constexpr int kRoleToken = 5397;  // goods that a change between the two types costs
inline constexpr int kViceSources = 7;   // of effects
inline constexpr int kAssistSources = 6; // the first ones; their lowest level opens the assist steps
inline constexpr int kBookSource = 5, kBooksOfPoint = 10;

// The keys of a source's entry in History::getGeneralSeidDataList.
enum ViceEntryKey { kViceEffect, kViceLevel, kViceThreshold, kViceNextThreshold, kViceTotal };

// Null for a hero id that the game does not know.
HistoryActor* knownGeneral(int heroId);
// A hero id, 0 for none. In a vice general's slot 1 stands his main general.
int viceInSlot(const HistoryActor& general, int slot);

// The last kind that serves his job class, or null.
const NetAdjutantDate* viceKindOf(HistoryActor& main);
// The source's effect at a level, and the total that the level asks for.
int viceEffectOf(const NetAdjutantDate& kind, int source, int level);
int viceThresholdOf(const NetAdjutantSeidDate& level, int source);
// Of what History::getGeneralSeidDataList answers.
int assistLevelOf(std::map<int, std::map<int, int>> sources);

// --- replies; a member that is missing changes nothing ------------------------
// "heroID", "type" and "percent": the player's one task. False when no general is named.
bool bookGeneralTask(const Json::Value& task);
// "ownSeid", "servantSeid", and whom he is linked to under that member's name.
void bookViceLinks(HistoryActor& general, const Json::Value& result, const char* linksMember);
void bookGeneralType(HistoryActor& general, int type);
