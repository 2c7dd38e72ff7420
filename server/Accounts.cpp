#include "server/Accounts.h"

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "server/Secrets.h"

#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sys/file.h>
#include <unistd.h>

namespace {

constexpr const char* kHalfWritten = ".new";
constexpr size_t kSecretBytes = 16;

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
    const std::string aside = path + kHalfWritten;
    const int file = ::open(aside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    const bool isWritten = writeAll(file, text) && ::fsync(file) == 0;
    if (::close(file) == 0 && isWritten && ::rename(aside.c_str(), path.c_str()) == 0) return true;
    ::unlink(aside.c_str());
    return false;
}

} // namespace

Accounts::Accounts(std::string place) : folder(std::move(place)) {
    if (!folder.ends_with('/')) folder += '/';
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, error);
    const int file = ::open((folder + "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (file >= 0 && ::flock(file, LOCK_EX | LOCK_NB) == 0)
        owned = file;
    else if (file >= 0)
        ::close(file);
    if (owned < 0) log("%s: kept by another server, nothing will be saved", folder.c_str());
    for (const auto& entry : std::filesystem::directory_iterator(folder, error)) {
        const std::filesystem::path& path = entry.path();
        if (path.extension() == ".json")
            load(path.string());
        else if (owned >= 0 && path.extension() == kHalfWritten)
            std::filesystem::remove(path, error);
    }
}

Accounts::~Accounts() {
    if (owned >= 0) ::close(owned);
}

void Accounts::load(const std::string& file) {
    std::ostringstream text;
    text << std::ifstream(file, std::ios::binary).rdbuf();
    auto account = std::make_unique<Account>();
    account->id = std::filesystem::path(file).stem();
    account->record = parseJson(text.str());
    if (!account->record.isObject()) {
        log("%s: damaged, left as it is", file.c_str());
        return;
    }
    index(*account, true);
    accounts[account->id] = std::move(account);
}

void Accounts::index(const Account& account, bool isKnown) {
    const std::string name = jsonText(account.record, "name");
    if (isKnown)
        names[name] = account.id;
    else
        names.erase(name);
    const Json::Value& roles = jsonMember(account.record, "roles");
    if (!roles.isObject()) return;
    for (const std::string& server : roles.getMemberNames()) {
        const std::string token = jsonText(roles[server], "token");
        if (isKnown)
            tokens[token] = {account.id, server};
        else
            tokens.erase(token);
    }
}

Account* Accounts::find(const std::string& id) {
    const auto found = accounts.find(id);
    return found == accounts.end() ? nullptr : found->second.get();
}

Account* Accounts::findByName(const std::string& name) {
    const auto found = names.find(name);
    return found == names.end() ? nullptr : find(found->second);
}

Account* Accounts::logIn(const std::string& name, const std::string& password) {
    Account* account = findByName(name);
    // The time that it takes must not tell whether there is such an account.
    const std::string hash = passwordHash(password, account ? jsonText(account->record, "salt") : name);
    return account && isSameSecret(hash, jsonText(account->record, "hash")) ? account : nullptr;
}

Account* Accounts::findByMark(const std::string& id, const std::string& markCode) {
    Account* account = find(id);
    return account && isSameSecret(sha256Hex(markCode), jsonText(account->record, "mark")) ? account : nullptr;
}

Role Accounts::findByToken(const std::string& gameToken) {
    if (gameToken.empty()) return {};
    const auto found = tokens.find(sha256Hex(gameToken));
    return found == tokens.end() ? Role() : Role{find(found->second.first), found->second.second};
}

Role Accounts::findByNickname(const std::string& server, const std::string& nickname) const {
    for (const auto& [id, account] : accounts) {
        const Json::Value& role = jsonMember(jsonMember(account->record, "roles"), server.c_str());
        if (jsonText(jsonMember(role, "player"), "nickname") == nickname) return {account.get(), server};
    }
    return {};
}

Account* Accounts::create(const std::string& name, const std::string& password) {
    if (names.count(name)) return nullptr;
    auto account = std::make_unique<Account>();
    account->id = randomHex(kSecretBytes);
    account->record["name"] = name;
    account->record["isVerified"] = true;
    setPassword(*account, password);
    index(*account, true);
    return (accounts[account->id] = std::move(account)).get();
}

void Accounts::setPassword(Account& account, const std::string& password) {
    const std::string salt = randomHex(kSecretBytes);
    account.record["salt"] = salt;
    account.record["hash"] = passwordHash(password, salt);
}

std::string Accounts::renewMark(Account& account) {
    const std::string mark = randomHex(kSecretBytes);
    account.record["mark"] = sha256Hex(mark);
    return mark;
}

std::string Accounts::renewToken(Account& account, const std::string& server) {
    Json::Value& role = account.record["roles"][server];
    const std::string token = randomHex(kSecretBytes);
    tokens.erase(jsonText(role, "token"));
    role["token"] = sha256Hex(token);
    tokens[jsonText(role, "token")] = {account.id, server};
    return token;
}

bool Accounts::save(const Account& account) {
    return owned >= 0 && replaceFile(pathOf(account.id), jsonToText(account.record));
}

bool Accounts::remove(const std::string& id) {
    const auto found = accounts.find(id);
    if (found == accounts.end() || owned < 0) return false;
    if (::unlink(pathOf(id).c_str()) != 0 && errno != ENOENT) return false;
    index(*found->second, false);
    accounts.erase(found);
    return true;
}

void Accounts::restore(Account& account, const Json::Value& record) {
    index(account, false);
    account.record = record;
    index(account, true);
}
