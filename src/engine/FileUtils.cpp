/*
 * Finds files by trying a relative name in each search folder in turn, and remembers the full
 * paths it found; a lock guards the folders and the remembered paths. Reading and asking for a
 * size go through this search, while writing, removing, renaming and listing take the path as
 * given. A write goes to a temporary neighbour that is renamed over the target at the end.
 * Whatever can change the outcome of a search has to drop the remembered paths.
 */
#include "engine/FileUtils.h"

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace fs = std::filesystem;

namespace {

// An empty folder stays empty instead of becoming "/", because among the search paths it stands
// for the resource root itself.
std::string withSeparator(const std::string& folder) {
    return folder.empty() || folder.back() == '/' ? folder : folder + '/';
}

// Where a desktop keeps what belongs to a user's programs.
std::string standardWritablePath() {
    // Only an absolute value counts; a relative or empty one is passed over. With "/data" the
    // result is "/data/vxgame/".
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return withSeparator(data) + "vxgame/";
    if (const char* home = std::getenv("HOME"); home && *home == '/')
        return withSeparator(home) + ".local/share/vxgame/";
    return "./";
}

// stat follows links, so a link to a regular file counts as a file.
bool isFile(const std::string& path) {
    struct stat info;
    return stat(path.c_str(), &info) == 0 && S_ISREG(info.st_mode);
}

bool isFolder(const std::string& path) {
    struct stat info;
    return stat(path.c_str(), &info) == 0 && S_ISDIR(info.st_mode);
}

bool writeAll(int file, const void* data, size_t length) {
    const char* bytes = static_cast<const char*>(data);
    while (length > 0) {
        // One call may take only part of the bytes, so the rest is offered again. An interrupted
        // call is repeated; a result of zero counts as failure, or the loop might never end.
        const ssize_t written = ::write(file, bytes, length);
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes += written;
        length -= static_cast<size_t>(written);
    }
    return true;
}

// A name beside the file that no other writer uses.
std::string nameAside(const std::string& path) {
    // The process number keeps programs apart, the counter the calls within one. In process 812
    // the first name for "save.dat" is "save.dat.812-0.part". It lies in the same folder because a
    // rename cannot cross file systems.
    static std::atomic<unsigned> counter{0};
    return path + "." + std::to_string(getpid()) + "-" + std::to_string(counter++) + ".part";
}

} // namespace

FileUtils* FileUtils::getInstance() {
    static FileUtils instance;
    return &instance;
}

FileUtils::FileUtils() : writablePath(standardWritablePath()), searchPaths{""} {}

void FileUtils::setWritablePath(const std::string& path) {
    writablePath = withSeparator(path);
    createDirectory(writablePath);
}

void FileUtils::setResourceRoot(const std::string& path) {
    resourceRoot = withSeparator(path);
    // Remembered paths still begin with the old root.
    purgeCachedEntries();
}

void FileUtils::addSearchPath(const std::string& path, bool front) {
    std::lock_guard guard(lock);
    searchPaths.insert(front ? searchPaths.begin() : searchPaths.end(), withSeparator(path));
    // The new folder may hold a file that was found elsewhere until now.
    found.clear();
}

void FileUtils::setSearchPaths(const std::vector<std::string>& paths) {
    std::lock_guard guard(lock);
    searchPaths.clear();
    for (const std::string& path : paths) searchPaths.push_back(withSeparator(path));
    // The shipped resources themselves are always looked through, last unless named.
    if (std::find(searchPaths.begin(), searchPaths.end(), "") == searchPaths.end()) searchPaths.push_back("");
    found.clear();
}

std::vector<std::string> FileUtils::getSearchPaths() const {
    std::lock_guard guard(lock);
    return searchPaths;
}

std::string FileUtils::fullPathForFilename(const std::string& name) const {
    if (name.empty()) return "";
    // Absolute names bypass both the search and the remembered paths.
    if (name[0] == '/') return isFile(name) ? name : "";
    std::lock_guard guard(lock);
    // A remembered path is returned without looking at the disk again.
    if (const auto known = found.find(name); known != found.end()) return known->second;
    for (const std::string& folder : searchPaths) {
        // With root "/game/", folder "hd/" and name "a.png" this tries "/game/hd/a.png"; an
        // absolute folder is used without the root.
        const std::string path = (folder.starts_with('/') ? folder : resourceRoot + folder) + name;
        if (isFile(path)) return found[name] = path;
    }
    // A miss is not remembered, so a file that appears later is found without a purge.
    return "";
}

void FileUtils::purgeCachedEntries() {
    std::lock_guard guard(lock);
    found.clear();
}

bool FileUtils::isFileExist(const std::string& name) const { return !fullPathForFilename(name).empty(); }

bool FileUtils::isDirectoryExist(const std::string& name) const {
    if (name.empty()) return false;
    if (name[0] == '/') return isFolder(name);
    std::lock_guard guard(lock);
    // Folders are looked up on the disk each time; nothing is remembered for them.
    return std::any_of(searchPaths.begin(), searchPaths.end(), [&](const std::string& folder) {
        return isFolder((folder.starts_with('/') ? folder : resourceRoot + folder) + name);
    });
}

bool FileUtils::readFile(const std::string& name, std::string* content) const {
    content->clear();
    const std::string path = fullPathForFilename(name);
    if (path.empty()) return false;
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    struct stat info;
    // The size at opening is the limit: what is appended during the reading is left out.
    if (fstat(file, &info) == 0 && info.st_size > 0) content->resize(static_cast<size_t>(info.st_size));
    size_t length = 0;
    ssize_t got = 0;
    while (length < content->size()) {
        got = ::read(file, content->data() + length, content->size() - length);
        if (got < 0 && errno == EINTR) continue;
        if (got <= 0) break;
        length += static_cast<size_t>(got);
    }
    ::close(file);
    // A file that became shorter meanwhile gives what was read, and counts as success. After a
    // read error the content is empty, so no half file gets out.
    content->resize(got < 0 ? 0 : length);
    return got >= 0;
}

// A missing file and an empty one both give an empty string; readFile() tells them apart.
std::string FileUtils::getStringFromFile(const std::string& name) const {
    std::string content;
    readFile(name, &content);
    return content;
}

bool FileUtils::writeFile(const std::string& path, const void* data, size_t length) {
    if (path.empty() || isFolder(path)) return false;
    // The writable folder itself is made on the way, no other.
    if (path.starts_with(writablePath) && !isFolder(writablePath)) createDirectory(writablePath);

    struct stat old;
    // Noted before the write, since after the rename there is a file in either case.
    const bool replacing = stat(path.c_str(), &old) == 0;
    const std::string aside = nameAside(path);
    // O_EXCL makes the call fail rather than write into a file that already has this name.
    const int file = ::open(aside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
    if (file < 0) return false;
    // A file that only its owner may read stays one.
    bool whole = !replacing || fchmod(file, old.st_mode & 07777) == 0;
    // The data must be on the disk before the rename, or a crash could leave the final name on an
    // incomplete file. Each step runs only if those before it succeeded.
    whole = whole && writeAll(file, data, length) && fsync(file) == 0;
    // close stands first so that it runs after a failure too; it can also report a late write
    // error.
    whole = ::close(file) == 0 && whole;
    whole = whole && ::rename(aside.c_str(), path.c_str()) == 0;
    // The target has not been touched at this point, so after a failure the old file is still
    // there and only the temporary one has to go.
    if (!whole) ::unlink(aside.c_str());
    // A new file may stand before one that was found until now.
    else if (!replacing)
        purgeCachedEntries();
    return whole;
}

bool FileUtils::createDirectory(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    // Judged by what exists afterwards, so a folder that was there already counts as success.
    return isFolder(path);
}

bool FileUtils::removeFile(const std::string& path) {
    purgeCachedEntries();
    return ::unlink(path.c_str()) == 0;
}

bool FileUtils::removeDirectory(const std::string& path) {
    purgeCachedEntries();
    std::string folder = path;
    while (folder.size() > 1 && folder.back() == '/') folder.pop_back();
    // Trailing separators are gone by now, so "//" has become "/" and is refused like it, before
    // anything is deleted.
    if (folder.empty() || folder == "/" || !isFolder(folder)) return false;
    std::error_code error;
    fs::remove_all(folder, error);
    return !error;
}

bool FileUtils::renameFile(const std::string& from, const std::string& to) {
    purgeCachedEntries();
    return ::rename(from.c_str(), to.c_str()) == 0;
}

std::vector<std::string> FileUtils::listFiles(const std::string& directory) const {
    std::vector<std::string> names;
    std::error_code error;
    // A missing folder gives an empty list; an error on the way ends the list with the names
    // gathered so far.
    for (fs::directory_iterator entry(directory, error), end; !error && entry != end; entry.increment(error)) {
        names.push_back(entry->path().filename().string());
    }
    // The system returns entries in no particular order.
    std::sort(names.begin(), names.end());
    return names;
}

long FileUtils::getFileSize(const std::string& name) const {
    struct stat info;
    const std::string path = fullPathForFilename(name);
    return !path.empty() && stat(path.c_str(), &info) == 0 ? static_cast<long>(info.st_size) : -1;
}

} // namespace engine
