/*
 * Appends values to one heap block that grows on demand. All writes end in writeCharArray, which
 * makes room, copies the bytes as they lie in memory and moves length on. Arrays with a size,
 * texts and maps put an int count in front, so that a reader knows how much follows.
 */
#include "core/DMemoryWriter.h"

#include "core/Geometry.h"

DMemoryWriter::DMemoryWriter() : data(new char[capacity]()) {}

void DMemoryWriter::writeCharArray(const char* bytes, int count) {
    if (count <= 0) return;
    // Grows even when the bytes would just fit, so one byte stays free behind the content. At
    // capacity 40 and length 38, 2 more bytes lead to max(81, 41) = 81, and 100 more to max(81,
    // 139) = 139.
    if (length + count >= capacity) reAllocData(std::max(2 * capacity + 1, length + count + 1));
    std::memcpy(data + length, bytes, count);
    length += count;
}

void DMemoryWriter::writeShortArray(const short* values, int count) {
    writeCharArray(reinterpret_cast<const char*>(values), count * static_cast<int>(sizeof *values));
}

void DMemoryWriter::writeIntArray(const int* values, int count) {
    writeCharArray(reinterpret_cast<const char*>(values), count * static_cast<int>(sizeof *values));
}

void DMemoryWriter::writeSizeCharArray(const char* bytes, int count) {
    writeInt(count);
    writeCharArray(bytes, count);
}

void DMemoryWriter::writeSizeShortArray(const short* values, int count) {
    writeInt(count);
    writeShortArray(values, count);
}

void DMemoryWriter::writeSizeIntArray(const int* values, int count) {
    writeInt(count);
    writeIntArray(values, count);
}

void DMemoryWriter::writeDPoint(const DPoint& point) {
    writeInt(point.x);
    writeInt(point.y);
}

void DMemoryWriter::writeString(const std::string& text) {
    writeSizeCharArray(text.data(), static_cast<int>(text.size()));
}

void DMemoryWriter::writeMapInt(const std::map<int, int>& map) {
    writeInt(static_cast<int>(map.size()));
    for (const auto& [key, value] : map) {
        writeInt(key);
        writeInt(value);
    }
}

void DMemoryWriter::reAllocData(int size) {
    if (size <= capacity) return;
    char* wider = new char[size]();
    std::memcpy(wider, data, length);
    delete[] data;
    data = wider;
    capacity = size;
}
