// The two directions of a record in the replay file. A record lists its fields once, in a
// function that takes either of them.
#pragma once

#include "core/DMemoryReader.h"
#include "core/DMemoryWriter.h"
#include "core/Geometry.h"

class HistoryActor;

class RecordWriter {
public:
    explicit RecordWriter(DMemoryWriter* out) : out(out) {}

    template <class... Fields>
    void operator()(const Fields&... fields) {
        (field(fields), ...);
    }

private:
    void field(int value) { out->writeInt(value); }
    void field(uint8_t value) { out->writeChar(static_cast<char>(value)); }
    void field(const DPoint& cell) { out->writeDPoint(cell); }
    void field(const std::map<int, int>& map) { out->writeMapInt(map); }
    void field(HistoryActor* general);

    DMemoryWriter* out;
};

// A field that the data no longer reach keeps its value.
class RecordReader {
public:
    explicit RecordReader(DMemoryReader* in) : in(in) {}

    template <class... Fields>
    void operator()(Fields&&... fields) {
        (field(fields), ...);
    }

    // Loops over a stored count stop here, whatever a damaged count says.
    bool atEnd() const { return in->length - in->position < static_cast<int>(sizeof(int)); }

private:
    void field(int& value) { in->tryReadInt(value); }
    void field(uint8_t& value) { in->tryReadChar(reinterpret_cast<char&>(value)); }
    void field(DPoint& cell) { in->tryReadDPoint(cell); }
    void field(std::map<int, int>& map) { in->tryReadMapInt(map); }
    void field(HistoryActor*& general); // null for an id that nobody has

    DMemoryReader* in;
};
