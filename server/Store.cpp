#include "server/Store.h"

#include "core/HalfWrittenFiles.h"
#include "core/JsonText.h"
#include "model/JsonFields.h"

#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sys/file.h>
#include <unistd.h>

namespace {

constexpr const char* kJournal = "journal";

bool writeAll(int file, const std::string& text) {
    for (size_t written = 0; written < text.size();) {
        const ssize_t count = ::write(file, text.data() + written, text.size() - written);
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) return false;
        written += static_cast<size_t>(count);
    }
    return true;
}

// Aside, synced, then renamed.
bool replaceFile(const std::string& path, const std::string& text) {
    const std::string aside = path + "." + std::to_string(getpid()) + "-0.part";
    const int file = ::open(aside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    const bool isWritten = writeAll(file, text) && ::fsync(file) == 0;
    if (::close(file) == 0 && isWritten && ::rename(aside.c_str(), path.c_str()) == 0) return true;
    ::unlink(aside.c_str());
    return false;
}

bool removeFile(const std::string& path) { return ::unlink(path.c_str()) == 0 || errno == ENOENT; }

} // namespace

Store::Store(std::string place) : folder(std::move(place)) {
    if (!folder.ends_with('/')) folder += '/';
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, error);
    lock = ::open((folder + "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (lock >= 0 && ::flock(lock, LOCK_EX | LOCK_NB) != 0) ::close(std::exchange(lock, -1));
    if (isOwned())
        recover();
    else
        log("%s: kept by another server, nothing will be saved", folder.c_str());
}

Store::~Store() {
    if (isOwned()) ::close(lock);
}

void Store::recover() {
    removeHalfWrittenFiles(folder);
    Json::Value left;
    try {
        left = parseJson(read(kJournal).value_or(""));
    } catch (const std::runtime_error& fault) { // to write now would lose what it holds
        log("%s, nothing will be saved", fault.what());
        ::close(std::exchange(lock, -1));
    }
    if (!left.isObject()) return;
    for (const std::string& name : left.getMemberNames()) journal[name] = jsonText(left, name.c_str());
    settle();
}

std::vector<std::string> Store::namesEndingIn(const std::string& extension) const {
    std::vector<std::string> names;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(folder, error))
        if (entry.path().extension() == extension) names.push_back(entry.path().filename());
    return names;
}

std::optional<std::string> Store::read(const std::string& name) const {
    if (const auto newer = journal.find(name); newer != journal.end()) return newer->second;
    std::ifstream file(folder + name, std::ios::binary);
    // One that is there and can't be opened must not be taken for new: it would be written over.
    if (!file && (::access((folder + name).c_str(), F_OK) == 0 || errno != ENOENT))
        throw std::runtime_error(name + ": can't be read");
    if (!file) return std::nullopt;
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

// Several files count as written once the journal holds them.
bool Store::write(const Files& files) {
    if (!isOwned() || !settle()) return false;
    if (files.size() == 1) return replaceFile(folder + files.begin()->first, files.begin()->second);
    Json::Value all(Json::objectValue);
    for (const auto& [name, content] : files) all[name] = content;
    if (!replaceFile(folder + kJournal, jsonToText(all))) return false;
    journal = files;
    settle();
    return true;
}

bool Store::remove(const std::string& name) { return isOwned() && settle() && removeFile(folder + name); }

// Nothing else may be written while a journal is left: the next start would put it over that.
bool Store::settle() {
    if (journal.empty()) return true;
    for (const auto& [name, content] : journal)
        if (!replaceFile(folder + name, content)) return false;
    if (!removeFile(folder + kJournal)) return false;
    journal.clear();
    return true;
}
