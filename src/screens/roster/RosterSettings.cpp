/*
 * Keeps each account's roster settings and last team in two local JSON files, both keyed by
 * account; the team file has a further level for the role. Reading picks out the current account's
 * member and copes with missing or mistyped values. Writing loads the whole file, drops accounts
 * that are no longer saved, replaces the current entry and stores the file again. The login and
 * player data in the history must be present before any of this is called.
 */
#include "screens/roster/RosterSettings.h"

#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LocalFile.h"
#include "model/LoginInfo.h"

namespace {

using Ids = std::map<int, int>;

constexpr const char* kFile = "sort_setting.dat";
constexpr const char* kTeamFile = "last_team.dat";
// Part of the file's format: every number is stored exclusive-ored with one of these.
constexpr int kSortMask = 0x2f61, kFavouriteMask = 0x51c7, kFilterMask = 0x3a9d, kFilterStateMask = 0x6e13;

// The key depends on the kind of login: the user name for an account login, the open id for the
// others. Readers and writers must share it, or saved entries are no longer found.
std::string accountKey() {
    LoginInfo* logins = history->loginInfo;
    const LoginElem* last = logins->getLoginElem(LoginInfo::lastLogin);
    if (!last) return "";
    return logins->getLoginId() == LoginInfo::account ? last->getCurUserName() : last->getOpenId();
}

std::string roleKey() { return history->playerInfo->getuniqueCode(); }

// Copies only the members whose key is the user name of an account saved for the current kind of
// login. Without such a record the result is empty. The writers add the current account
// afterwards.
Json::Value membersOfSavedAccounts(const Json::Value& file) {
    Json::Value kept(Json::objectValue);
    const LoginElem* saved = history->loginInfo->getLoginElem(history->loginInfo->getLoginId());
    if (!saved) return kept;
    for (const auto& [index, account] : saved->accounts) {
        const auto name = account.find("userName");
        if (name != account.end() && file.isMember(name->second)) kept[name->second] = file[name->second];
    }
    return kept;
}

// Only the ids are stored; the values are dropped and come back as 1. Favourite 5 is written as 5
// ^ 20935 = 20930, and the same mask turns 20930 back into 5.
Json::Value maskedKeys(const Ids& ids, int mask) {
    Json::Value array(Json::arrayValue);
    for (const auto& [id, value] : ids) array.append(id ^ mask);
    return array;
}

Ids unmaskedKeys(const Json::Value& array, int mask) {
    Ids ids;
    for (const auto& [masked, value] : jsonIdSet(array)) ids[masked ^ mask] = 1;
    return ids;
}

} // namespace

std::optional<RosterSettings> readRosterSettings() {
    const Json::Value file = readLocalFile(kFile);
    const Json::Value& saved = jsonMember(file, accountKey().c_str());
    if (saved.isNull()) return std::nullopt;

    RosterSettings settings;
    const Json::Value &type = jsonMember(saved, "SortType"), &sequence = jsonMember(saved, "SortSequence");
    // Both numbers must be integers, or the type becomes 0. That lies below kByLevel, so the check
    // that follows fails and both defaults stay.
    const int sortType = type.isInt() && sequence.isInt() ? type.asInt() ^ kSortMask : 0;
    // The order by combat power lasts only while the roster is open.
    if (sortType >= kByLevel && sortType < kByCombatPower) {
        settings.sortType = sortType;
        settings.sortSequence = sequence.asInt() ^ kSortMask;
    }
    settings.favourites = unmaskedKeys(jsonMember(saved, "Collection"), kFavouriteMask);
    for (int group = kGenderGroup; group <= kCampGroup; ++group) {
        Ids values = unmaskedKeys(jsonMember(jsonMember(saved, "Filter"), std::to_string(group).c_str()), kFilterMask);
        // A group without values is left out of the map altogether, not entered empty.
        if (!values.empty()) settings.filter[group] = std::move(values);
    }
    return settings;
}

void writeRosterSettings(const RosterSettings& settings) {
    Json::Value saved;
    saved["SortType"] = settings.sortType ^ kSortMask;
    saved["SortSequence"] = settings.sortSequence ^ kSortMask;
    saved["FilterState"] = settings.filterState ^ kFilterStateMask;
    saved["Collection"] = maskedKeys(settings.favourites, kFavouriteMask);
    saved["Filter"] = Json::objectValue;
    for (const auto& [group, values] : settings.filter)
        saved["Filter"][std::to_string(group)] = maskedKeys(values, kFilterMask);

    Json::Value file = membersOfSavedAccounts(readLocalFile(kFile));
    file[accountKey()] = saved;
    writeLocalFile(kFile, file);
}

// An account has a role on each server, and each role its own generals.
std::vector<int> readLastTeam() {
    const Json::Value file = readLocalFile(kTeamFile);
    std::vector<int> team;
    // Missing accounts or roles yield an empty team, and elements that are not integers are
    // skipped.
    for (const Json::Value& heroId : jsonMember(jsonMember(file, accountKey().c_str()), roleKey().c_str()))
        if (heroId.isInt()) team.push_back(heroId.asInt());
    return team;
}

void writeLastTeam(const std::map<int, int>& team) {
    Json::Value heroIds(Json::arrayValue);
    // The order of the places is kept but not their numbers: {0:3, 2:7} is stored as [3,7].
    for (const auto& [place, heroId] : team) heroIds.append(heroId);
    Json::Value file = membersOfSavedAccounts(readLocalFile(kTeamFile));
    // Refers into the file, so the teams of the account's other roles survive. A new account
    // starts as null and is made an object first.
    Json::Value& roles = file[accountKey()];
    if (!roles.isObject()) roles = Json::objectValue;
    roles[roleKey()] = heroIds;
    writeLocalFile(kTeamFile, file);
}
