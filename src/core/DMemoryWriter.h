#pragma once

struct DPoint;

// Appends values to a block of bytes: little-endian, without padding or type marks.
// DMemoryReader reads them back in the same order.
class DMemoryWriter {
public:
    DMemoryWriter();
    ~DMemoryWriter() { delete[] data; }
    DMemoryWriter(const DMemoryWriter&) = delete;
    DMemoryWriter& operator=(const DMemoryWriter&) = delete;

    void writeChar(char value) { writeCharArray(&value, 1); }
    void writeShort(short value) { writeShortArray(&value, 1); }
    void writeInt(int value) { writeIntArray(&value, 1); }
    void writeCharArray(const char* bytes, int count);
    void writeShortArray(const short* values, int count);
    void writeIntArray(const int* values, int count);

    // With the count in front.
    void writeSizeCharArray(const char* bytes, int count);
    void writeSizeShortArray(const short* values, int count);
    void writeSizeIntArray(const int* values, int count);

    void writeDPoint(const DPoint& point);
    void writeString(const std::string& text);
    void writeMapInt(const std::map<int, int>& map);

    void reAllocData(int size);

    int capacity = 40;
    int length = 0;
    char* data;
};
