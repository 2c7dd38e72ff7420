/*
 * Reads and writes whole files, plain or in encrypted containers. Each name goes through resolve,
 * which picks the writable folder, the resource tree or, if a setting allows it, shared storage.
 * ChessReadFile and ChessWriteFile choose the format by the same switch, then hand the path to the
 * static ChessFile operations. Blocks that come back belong to the caller, who frees them with
 * ChessFree.
 */
#include "core/ChessFile.h"

#include "core/GameSettings.h"
#include "core/SecretFile.h"
#include "data/FunctionConst.h"

namespace {

// While funConst is null the answer is no, so files read that early are taken as plain.
bool usesContainers() { return funConst && funConst->EncryptResource; }

// The leading slash wins over kind: "/a.png" with kind 1 gives "a.png", while "a.png" gives
// "globalres/a.png". Kind 0 puts GamePath in front, if there is one.
std::string relativePath(const char* name, int kind) {
    if (name[0] == '/') return name + 1;
    if (kind == 1) return std::string("globalres/") + name;
    if (kind == 2) return std::string("Animation/") + name;
    const std::string root = funConst ? funConst->GamePath.getChar() : "";
    return root.empty() ? name : root + "/" + name;
}

// Testers put single resources on the phone's shared storage. Any app can write
// there, so players' builds never look.
std::string sharedStoragePath(const std::string& relative) {
    // The second place is returned unchecked, so a file that is in neither fails only when it is
    // read.
    const std::string mounted = "/mnt/sdcard/kelvo/Resources/" + relative;
    return ChessFile::isFileExist(mounted.c_str()) ? mounted : "/sdcard/kelvo/Resources/" + relative;
}

// A writable name is joined to the folder as it stands; kind and GamePath don't count, and nothing
// checks that the file exists.
std::string resolve(const char* name, int writable, int kind) {
    if (writable) return FileUtils::getInstance()->getWritablePath() + name;
    const std::string relative = relativePath(name, kind);
    if (ChessFile::isFileExist(relative.c_str())) return relative;
    return GameSettings::getInstance().getBool("readSharedStorage") ? sharedStoragePath(relative) : relative;
}

// The extra byte stays zero, as ChessAlloc clears the block, and so ends the text. The length
// reported leaves it out.
char* toBlock(const char* content, size_t size, unsigned long* length) {
    char* block = static_cast<char*>(ChessAlloc(static_cast<unsigned>(size + 1)));
    std::memcpy(block, content, size);
    if (length) *length = size;
    return block;
}

} // namespace

// Counts in units of 8 bytes: 13 gives (13 + 7) / 8 = 2 units, thus 16 bytes. The cast comes
// before the addition so that, where size_t has 64 bits, sizes near the unsigned limit don't wrap
// to a tiny block.
void* ChessAlloc(unsigned size) { return std::calloc((static_cast<size_t>(size) + 7) / 8, 8); }

void ChessFree(void* block) { std::free(block); }

const char* getRespath(const char* name, int writable, int kind) {
    static std::string path;
    path = resolve(name, writable, kind);
    return path.c_str();
}

// Only kind 0 can be in containers; "globalres/" and "Animation/" are read plain whatever the
// switch says.
char* ChessReadFile(const char* name, int writable, int kind, unsigned long* length) {
    const bool container = kind == 0 && usesContainers();
    return container ? ChessEncryptReadFile(name, writable, kind, length)
                     : ChessDirectReadFile(name, writable, kind, length);
}

char* ChessDirectReadFile(const char* name, int writable, int kind, unsigned long* length) {
    char* data = nullptr;
    ChessFile::directReadFile(resolve(name, writable, kind).c_str(), &data, length);
    return data;
}

// On failure data keeps its null and length is left untouched, so callers must test the result
// before they use the length.
char* ChessEncryptReadFile(const char* name, int writable, int kind, unsigned long* length) {
    char* data = nullptr;
    ChessFile::encryptReadFile(resolve(name, writable, kind).c_str(), &data, length);
    return data;
}

// Must choose as ChessReadFile does for kind 0, or the game couldn't read back what it wrote.
bool ChessWriteFile(const char* name, const char* data, int length) {
    return usesContainers() ? ChessEncryptWriteFile(name, data, length) : ChessDirectWriteFile(name, data, length);
}

// A negative length is refused here, because the conversion to unsigned long would turn it into a
// huge one.
bool ChessDirectWriteFile(const char* name, const char* data, int length) {
    return length >= 0 && ChessFile::directWriteFile(resolve(name, 1, 0).c_str(), data, length);
}

bool ChessEncryptWriteFile(const char* name, const char* data, int length) {
    return length >= 0 && ChessFile::encryptWriteFile(resolve(name, 1, 0).c_str(), data, length);
}

int ChessRemoveFile(const char* name) { return ChessFile::fremove(resolve(name, 1, 0).c_str()); }

bool ChessFile::open(const char* path, const char* mode) {
    close();
    file = std::fopen(path, mode);
    return file != nullptr;
}

// Writes the data as one item, so the result is 1 for all of it and 0 for failure, not a number of
// bytes.
int ChessFile::write(const void* data, unsigned length) {
    return file ? static_cast<int>(std::fwrite(data, length, 1, file)) : 0;
}

void ChessFile::close() {
    if (file) std::fclose(file);
    file = nullptr;
}

DString ChessFile::getResourcePath(const char* name, int writable, int kind) {
    return DString(resolve(name, writable, kind).c_str());
}

bool ChessFile::directReadFile(const char* path, char** data, unsigned long* length) {
    const std::string content = FileUtils::getInstance()->getStringFromFile(path);
    *data = toBlock(content.data(), content.size(), length);
    return true;
}

// Sets data and length only on success. The size limit is there because decryptData counts in int.
bool ChessFile::encryptReadFile(const char* path, char** data, unsigned long* length) {
    std::string container;
    if (!FileUtils::getInstance()->readFile(path, &container) || container.size() > INT32_MAX) return false;
    int size = 0;
    char* content = SecretFile().decryptData(container.data(), static_cast<int>(container.size()), &size);
    if (!content) return false;
    *data = content;
    if (length) *length = size;
    return true;
}

bool ChessFile::directWriteFile(const char* path, const char* data, unsigned long length) {
    return FileUtils::getInstance()->writeFile(path, data, length);
}

// The container is freed whether or not the write succeeded; it may be null here, which ChessFree
// accepts.
bool ChessFile::encryptWriteFile(const char* path, const char* data, unsigned long length) {
    SecretFile secret;
    int size = 0;
    if (length > INT32_MAX || !secret.setCodeSecret(1)) return false;
    char* container = secret.encryptData(data, static_cast<int>(length), &size);
    const bool written = container && directWriteFile(path, container, size);
    ChessFree(container);
    return written;
}

int ChessFile::fremove(const char* path) {
    const int result = std::remove(path);
    FileUtils::getInstance()->purgeCachedEntries(); // a shipped file of that name counts again
    return result;
}

// Directories count too, which createDirectory and isDirectoryExist rely on.
bool ChessFile::isFileExist(const char* path) {
    const FileUtils* files = FileUtils::getInstance();
    return files->isFileExist(path) || files->isDirectoryExist(path);
}

// Makes each missing level, parents first: "a/b" makes "a", then "a/b". The loop runs up to the
// size itself so that the last level needs no slash after it, and starts at 1 so that a leading
// slash gives no empty name.
void ChessFile::createDirectory(const char* path) {
    const std::string whole = path;
    for (size_t end = 1; end <= whole.size(); ++end) {
        if (end < whole.size() && whole[end] != '/' && whole[end] != '\\') continue;
        const std::string part = whole.substr(0, end);
        if (!isFileExist(part.c_str())) FileUtils::getInstance()->createDirectory(part);
    }
}

// "a/b.txt" gives "a"; a path without a separator comes back whole, since substr then takes
// everything.
DString ChessFile::findParentDir(const DString& path) {
    const std::string whole = path.getChar();
    return DString(whole.substr(0, whole.find_last_of("/\\")).c_str());
}

// Looked up once; a marker that appears later in the run isn't noticed.
bool ChessFile::needGenResource() {
    static const bool needed = isFileExist("mini_res_gen");
    return needed;
}
