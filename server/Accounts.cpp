#include "server/Accounts.h"

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "server/Secrets.h"

namespace {

constexpr size_t kSecretBytes = 16;

// False, and logged, when it can't be read.
bool canRead(const std::function<void()>& read) {
    try {
        read();
        return true;
    } catch (const std::runtime_error& fault) {
        log("%s", fault.what());
        return false;
    }
}

} // namespace

void Accounts::reload() {
    accounts.clear();
    names.clear();
    tokens.clear();
    std::set<std::string> files;
    isComplete = canRead([&] { files = store.namesEndingIn(".json"); });
    for (const std::string& file : files) isComplete &= canRead([&] { load(file); });
}

void Accounts::load(const std::string& file) {
    auto account = std::make_unique<Account>();
    account->id = file.substr(0, file.rfind('.'));
    account->record = parseJson(store.read(file).value_or(""));
    if (!account->record.isObject()) throw std::runtime_error(file + ": damaged, left as it is");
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

std::vector<Account*> Accounts::playingOn(const std::string& server) {
    std::vector<Account*> playing;
    for (const auto& [id, account] : accounts) {
        const Json::Value& role = jsonMember(jsonMember(account->record, "roles"), server.c_str());
        if (jsonMember(role, "player").isObject()) playing.push_back(account.get());
    }
    return playing;
}

Account* Accounts::create(const std::string& name, const std::string& password) {
    if (names.count(name)) return nullptr;
    auto account = std::make_unique<Account>();
    account->id = randomHex(kSecretBytes);
    account->record["name"] = name;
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

bool Accounts::save(const Account& account) { return store.write({{account.file(), jsonToText(account.record)}}); }

bool Accounts::remove(const std::string& id) {
    const auto found = accounts.find(id);
    if (found == accounts.end() || !store.remove(found->second->file())) return false;
    index(*found->second, false);
    accounts.erase(found);
    return true;
}

void Accounts::restore(Account& account, const Json::Value& record) {
    index(account, false);
    account.record = record;
    index(account, true);
}
