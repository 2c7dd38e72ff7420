#pragma once

struct DPoint;

// Reads what DMemoryWriter wrote. Each read tells whether the bytes were there; one
// that fails leaves the position and, unless said otherwise, the destination alone.
class DMemoryReader {
public:
    // ownsData: the reader deletes the block (new char[]) in the end.
    DMemoryReader(char* data, int length, bool ownsData) : data(data), length(length), ownsData(ownsData) {}
    ~DMemoryReader() {
        if (ownsData) delete[] data;
    }
    DMemoryReader(const DMemoryReader&) = delete;
    DMemoryReader& operator=(const DMemoryReader&) = delete;

    bool tryReadChar(char& value) { return tryReadCharArray(&value, 1); }
    bool tryReadShort(short& value) { return tryReadShortArray(&value, 1); }
    bool tryReadInt(int& value) { return tryReadIntArray(&value, 1); }
    bool tryReadCharArray(char* out, int count) { return readElements(out, count); }
    bool tryReadShortArray(short* out, int count) { return readElements(out, count); }
    bool tryReadIntArray(int* out, int count) { return readElements(out, count); }

    // A count, then that many elements; the rest of the max elements becomes 0. When
    // they are too many or cut off, the count stays consumed.
    bool tryReadSizeCharArray(char* out, int max) { return readCounted(out, max); }
    bool tryReadSizeShortArray(short* out, int max) { return readCounted(out, max); }
    bool tryReadSizeIntArray(int* out, int max) { return readCounted(out, max); }

    // Into a buffer of that size, whose last byte becomes NUL.
    bool tryReadSizeString(char* out, int size);
    // Up to the first NUL; the bytes after it are skipped.
    bool tryReadString(std::string& text);

    // Always true: what is missing keeps its value, in a map it reads as 0.
    bool tryReadDPoint(DPoint& point);
    bool tryReadMapInt(std::map<int, int>& map);

    char* data;
    int length;
    int position = 0;
    bool ownsData;

private:
    template <class T>
    bool readElements(T* out, int count) {
        if (!out || count < 0 || count > (length - position) / static_cast<int>(sizeof(T))) return false;
        std::memcpy(out, data + position, count * sizeof(T));
        position += count * static_cast<int>(sizeof(T));
        return true;
    }

    template <class T>
    bool readCounted(T* out, int max) {
        int count = 0;
        if (!tryReadInt(count) || !out || count < 0 || count > max) return false;
        std::fill(out, out + max, T());
        return readElements(out, count);
    }
};
