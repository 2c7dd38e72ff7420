/*
 * Stores a general as his actor id and looks him up in history->actorMap on reading, so actorMap
 * must be filled first.
 */
#include "battle/rules/BinaryRecord.h"

namespace {

constexpr int kNobody = -1;

} // namespace

void RecordWriter::field(HistoryActor* general) { out->writeInt(general ? general->actorId : kNobody); }

void RecordReader::field(HistoryActor*& general) {
    int actorId = kNobody;
    in->tryReadInt(actorId);
    // A stored null and a cut record both leave the pointer unchanged.
    if (actorId == kNobody) return;
    const auto found = history->actorMap.find(actorId);
    general = found == history->actorMap.end() ? nullptr : found->second;
}
