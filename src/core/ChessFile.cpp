#include "core/ChessFile.h"

#include <filesystem>
#include <fstream>

#include "data/FunctionConst.h"

namespace {

std::string relativePath(const char* name, int kind) {
    if (name[0] == '/') return name + 1;
    if (kind == 1) return std::string("globalres/") + name;
    if (kind == 2) return std::string("Animation/") + name;
    return std::string(funConst ? funConst->GamePath.getChar() : "") + "/" + name;
}

char* toBlock(const std::string& content, unsigned long* length) {
    char* block = static_cast<char*>(ChessAlloc(static_cast<unsigned>(content.size() + 1)));
    std::memcpy(block, content.data(), content.size());
    if (length) *length = content.size();
    return block;
}

} // namespace

void* ChessAlloc(unsigned size) { return std::calloc((static_cast<size_t>(size) + 7) / 8, 8); }

void ChessFree(void* block) { std::free(block); }

const char* getRespath(const char* name, int writable, int kind) {
    static std::string path;
    path = ChessFile::getResourcePath(name, writable, kind).getChar();
    return path.c_str();
}

char* ChessReadFile(const char* name, int writable, int kind, unsigned long* length) {
    return ChessDirectReadFile(name, writable, kind, length);
}

char* ChessDirectReadFile(const char* name, int writable, int kind, unsigned long* length) {
    char* data = nullptr;
    ChessFile::directReadFile(getRespath(name, writable, kind), &data, length);
    return data;
}

DString ChessFile::getResourcePath(const char* name, int writable, int kind) {
    return DString((writable ? std::string("./") + name : relativePath(name, kind)).c_str());
}

bool ChessFile::directReadFile(const char* path, char** data, unsigned long* length) {
    std::ifstream in(path, std::ios::binary);
    *data = toBlock(std::string(std::istreambuf_iterator<char>(in), {}), length);
    return true;
}

int ChessFile::fremove(const char* path) { return std::remove(path); }

bool ChessFile::isFileExist(const char* path) { return std::filesystem::exists(path); }
