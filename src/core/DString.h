/*
 * Declares a string whose copies share storage: DString is the handle to pass around, DStringBuf
 * the counted heap object behind it. Constructors, destructor and assignments of the handle all go
 * through assign, which keeps the count right. Operations that yield another text build a new
 * buffer and return it in a handle. The body of format stands at the end, as it needs Fmt, whose
 * header is included after both classes.
 */
#pragma once

class DString;

// The text behind DString handles. Handles share it and count their references;
// the last one deletes it. Lengths and positions are bytes.
class DStringBuf {
public:
    explicit DStringBuf(const char* text);
    DStringBuf(const char* text, int count);
    explicit DStringBuf(const DString& text);
    virtual ~DStringBuf();
    DStringBuf(const DStringBuf&) = delete;
    DStringBuf& operator=(const DStringBuf&) = delete;

    virtual DString toString();

    // The count is a plain int, so handles on one text must not be copied or dropped by several
    // threads at once.
    void RefLock() { ++refCount; }
    void RefRelease();

    int indexOf(int ch, int from = 0) const;
    int indexOf(const DString& text, int from = 0) const;
    int lastIndexOf(int ch) const { return lastIndexOf(ch, length - 1); }
    int lastIndexOf(int ch, int from) const;
    int lastIndexOf(const DString& text) const { return lastIndexOf(text, length - 1); }
    int lastIndexOf(const DString& text, int from) const;
    // The index is not checked; length itself is allowed and gives the closing NUL.
    char charAt(int index) const { return data[index]; }
    int compareTo(const DString& other) const;
    int compareTo(const char* other) const { return std::strcmp(data, other); }
    bool equals(const char* other) const { return compareTo(other) == 0; }
    bool equals(const DString& other) const;
    bool startsWith(const DString& text, int from = 0) const;
    bool endsWith(const DString& text) const;
    int hashCode() const;
    DString substring(int from, int to) const;
    DString substring(int from) const;
    DString trim();
    // The clone starts without references, so a handle has to take it, or nobody deletes it.
    DStringBuf* clone() const { return new DStringBuf(data); }
    DString replace(char from, char to);
    DString reverse() const;

    static DString valueOf(char value);
    static DString valueOf(int value);
    static DString cat(const DStringBuf& left, const DStringBuf& right);
    static DString cat(const DStringBuf& left, const char* right);
    static DString cat(const char* left, const DStringBuf& right);
    static DString cat(const char* left, const char* right);

    int refCount = 0;
    // Bytes before the closing NUL, which data has room for in addition.
    int length = 0;
    char* data = nullptr;

private:
    void alloc(int size);
};

// A handle on a shared text, or on none (a null string). No operation changes a
// shared text; whatever yields another text makes a new one.
class DString {
public:
    DString() = default;
    DString(const char* text) : DString(text ? new DStringBuf(text) : nullptr) {}
    DString(const char* text, int count) : DString(text ? new DStringBuf(text, count) : nullptr) {}
    // Takes a new buffer or one that is already shared, and adds one reference; null makes a null
    // string.
    explicit DString(DStringBuf* text) { assign(text); }
    DString(const DString& other) { assign(other.buf); }
    ~DString() { assign(nullptr); }

    DString& operator=(const DString& other) { return assign(other.buf); }
    DString& operator=(const char* text) { return assign(text ? new DStringBuf(text) : nullptr); }
    DString& assign(DStringBuf* text);

    // Formats as Fmt does, into at most 2,046 bytes.
    template <class... Args>
    static DString format(const char* pattern, const Args&... args);

    const char* getChar() const { return buf ? buf->data : ""; }
    bool isEmpty() const { return !buf || buf->length == 0; }

    bool operator==(const char* text) const;
    bool operator==(const DString& other) const;
    char operator[](int index) const;
    // Chosen for handles that aren't const, and gives the address of the byte instead of the byte.
    // The handle must not be null, and a write through the pointer shows in every handle on the
    // same text.
    char* operator[](int index) { return buf->data + index; }
    // A null string counts as empty here, so the sum is never null.
    DString operator+(const DString& right) const { return DStringBuf::cat(getChar(), right.getChar()); }
    DString operator+(const char* right) const { return DStringBuf::cat(getChar(), right); }
    // Moves this handle to a new text; others that shared the old one keep it.
    DString& operator+=(const DString& right) { return *this = *this + right; }

    DStringBuf* buf = nullptr;
};

inline DString operator+(const char* left, const DString& right) { return DStringBuf::cat(left, right.getChar()); }

#include "core/Fmt.h"

template <class... Args>
DString DString::format(const char* pattern, const Args&... args) {
    constexpr size_t kLimit = 2046;
    return DString(cutText(Fmt(pattern, args...), kLimit).c_str());
}
