/*
 * Implements the shared text and the handle that counts references to it. A new DStringBuf has
 * none; each DString that takes it adds one, and the release that reaches 0 deletes it. Searches
 * and comparisons read the bytes in place, while replace and reverse work on a clone, so that
 * other handles keep their text.
 */
#include "core/DString.h"

#include "core/NumberText.h"

DStringBuf::DStringBuf(const char* text) : length(static_cast<int>(std::strlen(text))) {
    alloc(length + 1);
    std::memcpy(data, text, length);
}

// A negative count gives an empty text, and a NUL within the count ends it early.
DStringBuf::DStringBuf(const char* text, int count) : length(count > 0 ? static_cast<int>(strnlen(text, count)) : 0) {
    alloc(length + 1);
    std::memcpy(data, text, length);
}

DStringBuf::DStringBuf(const DString& text) : DStringBuf(text.getChar()) {}

DStringBuf::~DStringBuf() { delete[] data; }

// Rounds up to a multiple of 4: five letters need 6 bytes with the NUL and get 8. The block is
// zeroed, which supplies that NUL, as the constructors copy the letters alone.
void DStringBuf::alloc(int size) { data = new char[(size + 3) / 4 * 4](); }

// The object deletes itself, so it must come from new and may not be touched after its last
// release.
void DStringBuf::RefRelease() {
    if (--refCount == 0) delete this;
}

DString DStringBuf::toString() { return DString(this); }

int DStringBuf::indexOf(int ch, int from) const {
    for (int i = std::max(from, 0); i < length; ++i)
        if (data[i] == static_cast<char>(ch)) return i;
    return -1;
}

int DStringBuf::indexOf(const DString& text, int from) const {
    // Position length is tried too, so an empty text is found even at the very end.
    for (int i = std::max(from, 0); i <= length; ++i)
        if (startsWith(text, i)) return i;
    return -1;
}

int DStringBuf::lastIndexOf(int ch, int from) const {
    for (int i = std::min(from, length - 1); i >= 0; --i)
        if (data[i] == static_cast<char>(ch)) return i;
    return -1;
}

int DStringBuf::lastIndexOf(const DString& text, int from) const {
    const int size = static_cast<int>(std::strlen(text.getChar()));
    // A match can't begin after length - size. For a longer text this start is negative and the
    // result is -1.
    for (int i = std::min(from, length - size); i >= 0; --i)
        if (startsWith(text, i)) return i;
    return -1;
}

int DStringBuf::compareTo(const DString& other) const { return compareTo(other.getChar()); }

bool DStringBuf::equals(const DString& other) const { return other.buf && equals(other.buf->data); }

bool DStringBuf::startsWith(const DString& text, int from) const {
    const size_t size = std::strlen(text.getChar());
    // The test for a negative start also serves endsWith, which passes one when the text is longer
    // than this one.
    return from >= 0 && length >= from + static_cast<int>(size) && std::memcmp(data + from, text.getChar(), size) == 0;
}

bool DStringBuf::endsWith(const DString& text) const {
    return startsWith(text, length - static_cast<int>(std::strlen(text.getChar())));
}

int DStringBuf::hashCode() const {
    uint32_t hash = 0;
    // Bytes count as 0 to 255 whatever the sign of char, and overflow wraps. "ab" gives 97 * 31 +
    // 98 = 3105.
    for (int i = 0; i < length; ++i) hash = hash * 31 + static_cast<unsigned char>(data[i]);
    return static_cast<int>(hash);
}

DString DStringBuf::substring(int from, int to) const { return DString(data + from, to - from); }

DString DStringBuf::substring(int from) const { return substring(from, length); }

DString DStringBuf::trim() {
    int from = 0;
    int to = length;
    while (from < to && data[from] == ' ') ++from;
    while (to > from && data[to - 1] == ' ') --to;
    return to - from == length ? toString() : substring(from, to);
}

DString DStringBuf::replace(char from, char to) {
    if (length == 0) return toString();
    DString result(clone());
    std::replace(result.buf->data, result.buf->data + length, from, to);
    return result;
}

DString DStringBuf::reverse() const {
    DString result(clone());
    std::reverse(result.buf->data, result.buf->data + length);
    return result;
}

DString DStringBuf::valueOf(char value) { return DString(&value, 1); }

DString DStringBuf::valueOf(int value) { return DString(IntToString(value)); }

DString DStringBuf::cat(const DStringBuf& left, const DStringBuf& right) { return cat(left.data, right.data); }

DString DStringBuf::cat(const DStringBuf& left, const char* right) { return cat(left.data, right); }

DString DStringBuf::cat(const char* left, const DStringBuf& right) { return cat(left, right.data); }

DString DStringBuf::cat(const char* left, const char* right) { return DString((std::string(left) + right).c_str()); }

DString& DString::assign(DStringBuf* text) {
    DStringBuf* old = buf;
    // Locked before the old text is released: in the other order, assigning a handle to itself
    // could delete the text it is about to keep.
    if (text) text->RefLock();
    buf = text;
    if (old) old->RefRelease();
    return *this;
}

bool DString::operator==(const char* text) const {
    // Null equals only null here, whereas two handles compare a null string and an empty one as
    // equal.
    if (!buf || !text) return !buf && !text;
    return buf->equals(text);
}

bool DString::operator==(const DString& other) const { return std::strcmp(getChar(), other.getChar()) == 0; }

char DString::operator[](int index) const {
    return buf && index >= 0 && index <= buf->length ? buf->data[index] : '\0';
}
