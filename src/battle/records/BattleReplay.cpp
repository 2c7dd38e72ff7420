/*
 * Records a battle's generals, decisions, actions and weather in a binary file and gives them back
 * for playing. While recording, decisions and actions go to two memory streams with a counter
 * each, and stopSaveReplay joins them with the tables into the file. For playing, startReplay
 * reads the file into the tables, and the same counters then point at the next decision and
 * action. The saveOrDelete methods do the matching thing in either state: append a record, or step
 * past one. startReplay leaves curStatus unchanged.
 */
#include "battle/records/BattleReplay.h"

#include "battle/ai/BattleAI.h"
#include "battle/view/BattleActor.h"
#include "core/ChessFile.h"
#include "core/DMemoryReader.h"
#include "core/DMemoryWriter.h"
#include "platform/JavaCalls.h"

namespace {

constexpr const char* kFolder = "replays/";

// A count, then that many records. Each takes some bytes, which bounds a damaged count.
bool readRecords(DMemoryReader& reader, const std::function<bool(int index)>& readRecord) {
    int count = 0;
    if (!reader.tryReadInt(count) || count < 0) return false;
    for (int index = 0; index < count; ++index)
        if (reader.position >= reader.length || !readRecord(index)) return false;
    return true;
}

template <class Record>
Record* nextRecord(const std::map<int, std::unique_ptr<Record>>& table, int& counter, bool take) {
    // Looks up before counting, so a call that takes returns the same record as a peek just before
    // it. The counter moves on even past the last record, where the result is null.
    const auto found = table.find(counter);
    if (take) ++counter;
    return found == table.end() ? nullptr : found->second.get();
}

void writeStream(DMemoryWriter& file, int count, const DMemoryWriter* stream) {
    // Without a stream the count is 0 and no bytes follow, which reads back as an empty list.
    file.writeInt(stream ? count : 0);
    if (stream) file.writeCharArray(stream->data, stream->length);
}

} // namespace

// Writes the weather alone; saveReplay puts the round's number in front, and reading expects that
// order.
void ReplayRound::saveRound(DMemoryWriter* writer) const { writer->writeInt(curAir); }

BattleReplay* BattleReplay::getInstance() {
    // Never destroyed: its records would reach for the game state, which may have gone first.
    static BattleReplay* const instance = new BattleReplay;
    return instance;
}

BattleReplay::BattleReplay() = default;
// Defined where BattleAI and ActionGain are complete types, as unique_ptr needs to delete them.
BattleReplay::~BattleReplay() = default;

std::string BattleReplay::getFileName() const { return Fmt("%sreplay%d.bin", kFolder, scriptIndex); }

// Streams and counters start afresh together, because each counter is written as the number of
// records in its stream.
void BattleReplay::startSaveReplay() {
    curStatus = kRecording;
    aiStream = std::make_unique<DMemoryWriter>();
    actionStream = std::make_unique<DMemoryWriter>();
    aiCounter = 0;
    actionCounter = 0;
}

void BattleReplay::saveBattleAI(BattleAI* ai) {
    // The stream exists from startSaveReplay until saveReplay. Outside that time the call does
    // nothing, whatever curStatus says.
    if (!aiStream) return;
    ++aiCounter;
    ai->saveBattleAI(aiStream.get());
}

void BattleReplay::saveActionGain(ActionGain* action) {
    if (!actionStream) return;
    ++actionCounter;
    action->saveGain(actionStream.get());
}

void BattleReplay::saveMove() {
    if (curStatus != kRecording) return;
    // A move is stored as an ActionGain in the same stream as the actions, so playing meets both
    // in the order in which they happened. If the index does not fit the list of ways, the index
    // is still saved, but the cell stays as a new ActionGain has it.
    ActionGain move;
    move.pointIndex = BattleActor::move_index;
    const DList<MovePath>* ways = BattleActor::moveList;
    if (ways && move.pointIndex >= 0 && move.pointIndex < ways->size())
        move.move = {ways->elementAt(move.pointIndex)->x, ways->elementAt(move.pointIndex)->y};
    saveActionGain(&move);
}

void BattleReplay::saveOrDeleteMove() {
    // Only the counter matters here; the record is dropped, so whoever needs it must peek first.
    // When idle, saveMove returns by itself.
    if (curStatus == kPlaying)
        getActionGain(true);
    else
        saveMove();
}

void BattleReplay::saveOrDeleteAI(BattleAI* ai) {
    if (curStatus == kPlaying)
        getBattleAI(true);
    else if (curStatus == kRecording)
        saveBattleAI(ai);
}

void BattleReplay::saveBattleActor(std::map<int, int> actorIds) {
    // Expects keys from 0 without gaps. An id that has no general still gets a record, so the
    // later ones keep their index.
    for (int index = 0; index < static_cast<int>(actorIds.size()); ++index) {
        auto& record = tables.actors[index] = std::make_unique<ReplayActor>();
        const auto general = history->actorMap.find(actorIds[index]);
        if (general != history->actorMap.end()) record->initActor(general->second);
    }
}

void BattleReplay::stopSaveReplay() {
    if (curStatus != kRecording) return;
    saveReplay();
    curStatus = kIdle;
}

void BattleReplay::saveReplay() {
    DMemoryWriter file;
    // The order of the parts is the file format: version, generals, decisions, actions, rounds.
    // Tables::read must follow any change made here.
    file.writeString(statGetDeviceParams(kStatVersion).getChar());
    file.writeInt(static_cast<int>(tables.actors.size()));
    // The number of fields is not written. Reading takes as many as ReplayActor has, so changing
    // that number makes existing files unreadable.
    for (const auto& [index, actor] : tables.actors)
        for (const int field : actor->fields) file.writeInt(field);
    writeStream(file, aiCounter, aiStream.get());
    writeStream(file, actionCounter, actionStream.get());
    file.writeInt(static_cast<int>(tables.rounds.size()));
    for (const auto& [number, round] : tables.rounds) {
        file.writeInt(number);
        round->saveRound(&file);
    }
    ChessFile::createDirectory(getRespath(kFolder, 1, 0));
    if (!ChessWriteFile(getFileName().c_str(), file.data, file.length)) log("The replay could not be written");
    // Dropped even when writing failed; from here on the save methods find no stream and do
    // nothing.
    aiStream.reset();
    actionStream.reset();
}

bool BattleReplay::Tables::read(DMemoryReader& reader) {
    const auto readActor = [&](int index) {
        auto& fields = (actors[index] = std::make_unique<ReplayActor>())->fields;
        return reader.tryReadIntArray(fields.data(), static_cast<int>(fields.size()));
    };
    const auto readDecision = [&](int index) {
        (decisions[index] = std::make_unique<BattleAI>())->readBattleAI(&reader);
        return true;
    };
    const auto readAction = [&](int index) {
        (actions[index] = std::make_unique<ActionGain>())->readGain(&reader);
        return true;
    };
    const auto readRound = [&](int) {
        int number = 0;
        int weather = 0;
        if (!reader.tryReadInt(number) || !reader.tryReadInt(weather)) return false;
        (rounds[number] = std::make_unique<ReplayRound>())->setCurAir(weather);
        return true;
    };
    // Records do not tell when they were cut off; then the file does not end with its last round.
    return reader.tryReadString(device) && readRecords(reader, readActor) && readRecords(reader, readDecision) &&
           readRecords(reader, readAction) && readRecords(reader, readRound) && reader.position == reader.length;
}

bool BattleReplay::loadReplay() {
    unsigned long length = 0;
    // ChessFree releases the bytes on every way out.
    const std::unique_ptr<char, decltype(&ChessFree)> bytes(ChessReadFile(getFileName().c_str(), 1, 0, &length),
                                                            ChessFree);
    // Filled apart from the current tables, so that a damaged file leaves those as they were.
    Tables loaded;
    DMemoryReader reader(bytes.get(), static_cast<int>(length), false);
    if (!bytes || !loaded.read(reader)) {
        log("The replay %s is missing or damaged", getFileName().c_str());
        return false;
    }
    tables = std::move(loaded);
    return true;
}

bool BattleReplay::startReplay() {
    const bool loaded = loadReplay();
    // The counters go back to 0 even when loading failed; the tables then still hold what they
    // held before.
    aiCounter = 0;
    actionCounter = 0;
    return loaded;
}

std::map<int, int> BattleReplay::getBattleActor() const {
    std::map<int, int> actorIds;
    for (const auto& [index, actor] : tables.actors) actorIds[index] = actor->getActorId();
    return actorIds;
}

// With take false the same record comes again next time. It belongs to the tables, so the pointer
// ends with the next successful loadReplay.
BattleAI* BattleReplay::getBattleAI(bool take) { return nextRecord(tables.decisions, aiCounter, take); }

ActionGain* BattleReplay::getActionGain(bool take) { return nextRecord(tables.actions, actionCounter, take); }

ReplayRound* BattleReplay::getRepRound(int round) {
    // Asking for an unknown round creates it, so the result is not null, and saveReplay will write
    // that round too.
    auto& record = tables.rounds[round];
    if (!record) record = std::make_unique<ReplayRound>();
    return record.get();
}
