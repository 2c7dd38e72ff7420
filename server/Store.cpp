#include "server/Store.h"

#include "core/HalfWrittenFiles.h"
#include "core/JsonText.h"
#include "model/JsonFields.h"

#include <fcntl.h>
#include <filesystem>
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

std::optional<std::string> readWhole(const std::string& path) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0 && errno == ENOENT) return std::nullopt;
    std::string text;
    std::array<char, 65536> part;
    ssize_t count = file < 0 ? -1 : 1;
    while (count > 0 && (count = ::read(file, part.data(), part.size())) > 0)
        text.append(part.data(), static_cast<size_t>(count));
    const std::string reason = count < 0 ? std::strerror(errno) : "";
    if (file >= 0) ::close(file);
    if (!reason.empty()) throw std::runtime_error(path + " can't be read: " + reason);
    return text;
}

Store::Store(std::string place) : folder(std::move(place)) {
    if (!folder.ends_with('/')) folder += '/';
    claim();
}

Store::~Store() {
    if (isOwned()) ::close(lock);
}

bool Store::claim() {
    if (isOwned()) return true;
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, error);
    lock = ::open((folder + "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    isKeptElsewhere = lock >= 0 && ::flock(lock, LOCK_EX | LOCK_NB) != 0;
    try {
        if (isKeptElsewhere) throw std::runtime_error("kept by another server");
        if (lock < 0 || ::access(folder.c_str(), W_OK) != 0) throw std::runtime_error(std::strerror(errno));
        recover();
    } catch (const std::runtime_error& obstacle) {
        log("%s: %s; nothing will be saved", folder.c_str(), obstacle.what());
        if (lock >= 0) ::close(std::exchange(lock, -1));
    }
    return isOwned();
}

void Store::recover() {
    removeHalfWrittenFiles(folder);
    const std::optional<std::string> text = read(kJournal);
    if (!text) return;
    const Json::Value left = parseJson(*text);
    if (!left.isObject()) {
        if (!setAside(kJournal)) throw std::runtime_error("the journal is damaged");
        return;
    }
    for (const std::string& name : left.getMemberNames()) journal[name] = jsonText(left, name.c_str());
    settle();
}

std::set<std::string> Store::namesEndingIn(const std::string& extension) const {
    std::set<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == extension) names.insert(entry.path().filename());
    for (const auto& [name, _] : journal)
        if (name.ends_with(extension)) names.insert(name);
    return names;
}

std::optional<std::string> Store::read(const std::string& name) const {
    const auto newer = journal.find(name);
    return newer == journal.end() ? readWhole(folder + name) : newer->second;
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

bool Store::setAside(const std::string& name) {
    if (!isOwned() || !settle()) return false;
    const std::string path = folder + name;
    std::string aside = path + ".damaged";
    for (int copy = 2; ::access(aside.c_str(), F_OK) == 0; ++copy) aside = path + ".damaged" + std::to_string(copy);
    if (::rename(path.c_str(), aside.c_str()) != 0) return false;
    log("%s: damaged, kept as %s", name.c_str(), aside.c_str());
    return true;
}

// Nothing else may be written while a journal is left: the next start would put it over that.
bool Store::settle() {
    if (journal.empty()) return true;
    for (const auto& [name, content] : journal)
        if (!replaceFile(folder + name, content)) return false;
    if (!removeFile(folder + kJournal)) return false;
    journal.clear();
    return true;
}
