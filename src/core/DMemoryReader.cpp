/*
 * Decodes texts, points and maps on top of the header's plain reads, which share one position that
 * moves forward. The calls have to come in the order in which the values were written, since the
 * data don't say what they are.
 */
#include "core/DMemoryReader.h"

#include "core/Geometry.h"

bool DMemoryReader::tryReadSizeString(char* out, int size) {
    int count = 0;
    if (size <= 0 || !tryReadInt(count) || count > size || !tryReadCharArray(out, count)) return false;
    // With size 8, a count of 8 passes the check and its last byte gives way to the NUL.
    out[size - 1] = '\0';
    return true;
}

bool DMemoryReader::tryReadString(std::string& text) {
    const int start = position;
    int count = 0;
    if (!tryReadInt(count) || count < 0 || count > length - position) {
        position = start;
        return false;
    }
    // strnlen looks no further than count bytes, so the stored text needs no NUL.
    text.assign(data + position, strnlen(data + position, count));
    position += count;
    return true;
}

bool DMemoryReader::tryReadDPoint(DPoint& point) {
    tryReadInt(point.x);
    tryReadInt(point.y);
    return true;
}

bool DMemoryReader::tryReadMapInt(std::map<int, int>& map) {
    int count = 0;
    tryReadInt(count);
    for (int i = 0; i < count; ++i) {
        int key = 0;
        int value = 0;
        const bool any = tryReadInt(key);
        tryReadInt(value);
        map[key] = value;
        // The data are at their end, whatever the count says.
        if (!any) break;
    }
    return true;
}
