// Files.
#pragma once

#include <map>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

// Every loader resolves relative names through the search paths.
class FileUtils {
public:
    static FileUtils* getInstance();

    // Ends in a separator.
    const std::string& getWritablePath() const { return writablePath; }
    void setWritablePath(const std::string& path);
    // Where relative search paths start: the folder of the shipped resources.
    void setResourceRoot(const std::string& path);
    const std::string& getResourceRoot() const { return resourceRoot; }
    // Absolute, or below the resource root, which is itself always looked through.
    void addSearchPath(const std::string& path, bool front = false);
    void setSearchPaths(const std::vector<std::string>& paths);
    std::vector<std::string> getSearchPaths() const;
    // Empty when the file is nowhere. Answers are remembered until a file is made, renamed
    // or removed here; after changes from elsewhere (an unpacked archive) purge them.
    std::string fullPathForFilename(const std::string& name) const;
    void purgeCachedEntries();

    bool isFileExist(const std::string& name) const;
    bool isDirectoryExist(const std::string& name) const;
    // False when missing or unreadable.
    bool readFile(const std::string& name, std::string* content) const;
    std::string getStringFromFile(const std::string& name) const;
    // Whole or not at all: written aside, checked, renamed. The path is taken as it is.
    bool writeFile(const std::string& path, const void* data, size_t length);
    bool createDirectory(const std::string& path);
    bool removeFile(const std::string& path);
    bool removeDirectory(const std::string& path);
    bool renameFile(const std::string& from, const std::string& to);
    // Names without their folder, sorted; folders too.
    std::vector<std::string> listFiles(const std::string& directory) const;
    // -1 when missing.
    long getFileSize(const std::string& name) const;

private:
    FileUtils();
    std::string writablePath;
    std::string resourceRoot;
    std::vector<std::string> searchPaths;
    mutable std::map<std::string, std::string> found;
    mutable std::mutex lock;
};

} // namespace engine
