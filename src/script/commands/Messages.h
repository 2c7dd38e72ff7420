// What the sources of the message command share.
#pragma once

#include "script/commands/ScriptMsgTransmit.h"

namespace messages {

using Lines = ScriptMsgTransmit::Lines;
using Cell = ScriptMsgTransmit::Cell;

// --- arguments ---------------------------------------------------------------
// Empty pieces count, but an empty text has none.
Lines split(std::string_view text, char separator);
int integer(const std::string& text);
inline IntMap numbers(std::string_view text) { return ChessData::getSeidData(text); }
inline GroupMap groups(std::string_view text) { return ChessData::getMapJsonData(text); }

// --- cells -------------------------------------------------------------------
// The cells of the map from one corner to the other, column by column.
std::vector<Cell> cellsBetween(Cell first, Cell last);
// The same for the two groups of a rectangle; `anyCorners` lets them come in any order.
std::vector<Cell> cellsOf(const GroupMap& rectangle, bool anyCorners = false);
// Areas count from 1.
bool isWholeMap(int areaId);
std::vector<Cell> cellsAround(Cell centre, int areaId);
// What stands for the whole map where cells are shown: it leaves a margin.
std::vector<Cell> innerCells();
Cell cellInVariables(const IntMap& variables);

// --- generals ----------------------------------------------------------------
// One stack of each buff id that is a key.
void giveBuffs(HistoryActor& general, const IntMap& buffIds);
void playBuffs(HistoryActor& general);

// --- sub-commands that are done at once (ScriptMsgTransmitGenerals.cpp) -------
void setIdList(const Lines& lines);
void setScriptRectangle(const Lines& lines);
void changeBuffs(const Lines& lines);
void withdrawOwn(const Lines& lines);
void addAbilities(const Lines& lines);
void reviveInArea(const Lines& lines);

// --- and ScriptMsgTransmitVariables.cpp ---------------------------------------
void storeCells(const Lines& lines);
void flashCells(const Lines& lines);
void markCells(const Lines& lines);
void setFollowed(const Lines& lines);
void clearVariables(const Lines& lines);
void flagTheFallen(const Lines& lines);
void countEquipment(const Lines& lines);
void countGrades(const Lines& lines);

} // namespace messages
