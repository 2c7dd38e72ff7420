#include "server/World.h"

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "server/Accounts.h"
#include "server/Clock.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"

namespace {

constexpr size_t kLongestName = 64;

bool isPlainName(const std::string& name) {
    return !name.empty() && name.size() <= kLongestName &&
           std::ranges::all_of(name, [](unsigned char sign) { return std::isalnum(sign) || sign == '_'; });
}

// It becomes part of a path, and may hold what a request said.
std::string sharedFile(const std::string& server, const std::string& name) {
    if (!isPlainName(name)) throw std::invalid_argument("a shared record cannot have that name");
    return server + "-" + name + ".shared";
}

Json::Value makeEmpty() { return Json::objectValue; }

constexpr const char* kNotKept = ""; // in the place of a file

} // namespace

World::~World() {
    for (auto& [record, state] : opened) *record = std::move(state.before);
}

Json::Value& World::changeAccount(const Account& account, const char* member) {
    Account& own = *records.accounts.find(account.id);
    return open(own.record[member], own.file(), &own.record);
}

// --- players ----------------------------------------------------------------

std::vector<const Json::Value*> World::players() {
    std::vector<const Json::Value*> all;
    for (Account* account : records.accounts.playingOn(server)) all.push_back(placeOf(*account).player);
    for (int index = 0; index < rivals(); ++index) all.push_back(placeOfRival(index).player);
    return all;
}

const Json::Value* World::findPlayer(const std::string& code) { return find("code", code, rivalCode).player; }

bool World::hasDeletedAccount(const std::string& code) { return records.accounts.knowsAll() && !findPlayer(code); }

const Json::Value* World::findByNickname(const std::string& nickname) {
    return find("nickname", nickname, rivalNickname).player;
}

Json::Value* World::changePlayer(const std::string& code) {
    const Place place = find("code", code, rivalCode);
    return place.player ? &open(*place.player, place.file, place.content) : nullptr;
}

Json::Value& World::changeRole(Account& account) {
    const Place place = placeOf(account);
    return open(*place.player, place.file, place.content);
}

// No rival is made only to learn that he is not the one.
World::Place World::find(const char* member, const std::string& value, std::string (*ofRival)(int)) {
    for (Account* account : records.accounts.playingOn(server))
        if (jsonText(Role{account, server}.player(), member) == value) return placeOf(*account);
    for (int index = 0; index < rivals(); ++index)
        if (ofRival(index) == value) return placeOfRival(index);
    return {};
}

// Resets need no saving: they follow from the clock again.
World::Place World::placeOf(Account& account) {
    Json::Value& player = Role{&account, server}.player();
    applyResets(player, now);
    return {&player, account.file(), &account.record};
}

// A rival gets a file when something happens to him. Nobody can play without the rivals, so while it can't be read he
// stands there as he began, and what happens to him is not saved.
World::Place World::placeOfRival(int index) {
    std::string file = server + "-" + rivalCode(index) + ".rival";
    const auto makeFirst = [&] { return rivalRecord(index, std::atoi(server.c_str()), now); };
    Json::Value* player = loadIfReadable(file, makeFirst);
    if (!player) {
        const std::string standIn = server + "-" + rivalCode(index);
        if (!records.shared.contains(standIn)) records.shared[standIn] = makeFirst();
        player = &records.shared[standIn];
        file = kNotKept;
    }
    applyResets(*player, now);
    return {player, file, player};
}

int World::rivals() const {
    const int id = std::atoi(server.c_str());
    return std::to_string(id) == server && !serverRow("server_area", "id", id).isNull() ? kRivals : 0;
}

// --- records ----------------------------------------------------------------

Json::Value& World::shared(const std::string& name) {
    Json::Value& record = loadShared(name);
    return open(record, sharedFile(server, name), &record);
}

const Json::Value& World::readShared(const std::string& name) { return loadShared(name); }

const Json::Value* World::findShared(const std::string& name) {
    return loadIfReadable(sharedFile(server, name), makeEmpty);
}

std::vector<std::string> World::sharedNames(const std::string& beginning) const {
    std::vector<std::string> names;
    const std::string ownPart = server + "-", extension = ".shared";
    for (const std::string& file : records.store.namesEndingIn(extension)) {
        if (!file.starts_with(ownPart + beginning)) continue;
        const std::string name = file.substr(ownPart.size(), file.size() - ownPart.size() - extension.size());
        if (isPlainName(name)) names.push_back(name); // not somebody's copy
    }
    return names;
}

Json::Value& World::loadShared(const std::string& name) { return load(sharedFile(server, name), makeEmpty); }

Json::Value& World::load(const std::string& file, const std::function<Json::Value()>& makeFirst) {
    if (const auto known = records.shared.find(file); known != records.shared.end()) return known->second;
    const std::optional<std::string> text = records.store.read(file);
    Json::Value record = text ? parseJson(*text) : makeFirst();
    if (!record.isObject()) { // kept aside, and everything else goes on without it
        if (!records.store.setAside(file)) throw std::runtime_error(file + ": damaged");
        record = makeFirst();
    }
    return records.shared[file] = std::move(record);
}

Json::Value* World::loadIfReadable(const std::string& file, const std::function<Json::Value()>& makeFirst) {
    try {
        return &load(file, makeFirst);
    } catch (const std::runtime_error&) {
        return nullptr;
    }
}

Json::Value& World::open(Json::Value& record, const std::string& file, const Json::Value* content) {
    if (!opened.contains(&record)) opened.emplace(&record, Opened{file, content, record});
    return record;
}

bool World::hasChanged() const {
    return std::ranges::any_of(opened, [](const auto& each) { return *each.first != each.second.before; });
}

// False when the disk refuses.
bool World::save() {
    Store::Files files;
    for (const auto& [record, state] : opened)
        if (state.file != kNotKept && *record != state.before) files[state.file] = jsonToText(*state.content);
    if (!files.empty() && !records.store.write(files)) return false;
    opened.clear();
    return true;
}
