// The game's files: resources through the search paths, and the player's own
// files in the writable folder.
#pragma once

#include "core/DString.h"

// A zero-filled block, its size rounded up to 8 bytes. ChessFree also takes the
// blocks that the readers return, and null.
void* ChessAlloc(unsigned size);
void ChessFree(void* block);

// kind: 0 the game root, 1 "globalres/", 2 "Animation/". A name that begins with
// "/" stands at the resource root. writable: the name is in the writable folder.
// The result is overwritten by the next call.
const char* getRespath(const char* name, int writable, int kind);

// A whole file and a NUL after it, for ChessFree. A missing plain file is an empty
// text; a missing or damaged container is null.
char* ChessReadFile(const char* name, int writable, int kind, unsigned long* length);
char* ChessDirectReadFile(const char* name, int writable, int kind, unsigned long* length);
char* ChessEncryptReadFile(const char* name, int writable, int kind, unsigned long* length);

// Replace a file in the writable folder as a whole. False: the old one still stands.
bool ChessWriteFile(const char* name, const char* data, int length);
bool ChessDirectWriteFile(const char* name, const char* data, int length);
bool ChessEncryptWriteFile(const char* name, const char* data, int length);
int ChessRemoveFile(const char* name);

// An open file for writing, and the file operations behind the functions above.
class ChessFile {
public:
    ChessFile() = default;
    ~ChessFile() { close(); }
    ChessFile(const ChessFile&) = delete;
    ChessFile& operator=(const ChessFile&) = delete;

    bool open(const char* path, const char* mode);
    bool openWrite(const char* path) { return open(path, "wb"); }
    int write(const void* data, unsigned length);
    void close();

    static DString getResourcePath(const char* name, int writable, int kind);

    static bool directReadFile(const char* path, char** data, unsigned long* length);
    static bool encryptReadFile(const char* path, char** data, unsigned long* length);
    static bool directWriteFile(const char* path, const char* data, unsigned long length);
    static bool encryptWriteFile(const char* path, const char* data, unsigned long length);

    static int fremove(const char* path);
    static int removeFile(const char* path) { return fremove(path); }
    static bool isFileExist(const char* path);
    static bool isDirectoryExist(const char* path) { return isFileExist(path); }
    static void createDirectory(const char* path);
    static DString findParentDir(const DString& path);

    // Hosts that collect the resources a run touches hook in here.
    static bool needGenResource();
    static void saveResourceGen(const char*) {}
    static void saveResourceGenData(const char*, char*, int) {}

private:
    FILE* file = nullptr;
};
