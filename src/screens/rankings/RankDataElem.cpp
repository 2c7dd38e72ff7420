/*
 * Reads ranking entries from JSON into shared RankDataElem objects and files them by rank.
 * addRankEntries passes each element to readRankEntry, which loads the fields and then sets the
 * kind given by the caller, as the JSON is not asked for it.
 */
#include "screens/rankings/RankDataElem.h"

#include "core/NumberText.h"

void RankDataElem::loadJson(const Json::Value& entry) {
    const std::pair<const char*, int*> numbers[] = {{"rank", &rank},       {"lv", &lv},       {"score", &score},
                                                    {"winc", &winc},       {"losec", &losec}, {"badge", &badge},
                                                    {"give_total", &gave}, {"CE", &ce},       {"heroID", &hid},
                                                    {"goodID", &gid},      {"faceID", &face}, {"faceBG", &faceBg}};
    for (const auto& [key, number] : numbers) *number = jsonInt(entry, key, *number);

    // Two keys write to nickName, in this order, so the guild's name wins where an entry has both.
    // The test for a string keeps a missing "guildname" from wiping the nickname just read.
    const std::pair<const char*, std::string*> texts[] = {
        {"serverID", &serverId}, {"nickname", &nickName}, {"guildname", &nickName}, {"serverName", &serverName}};
    for (const auto& [key, text] : texts)
        if (jsonMember(entry, key).isString()) *text = jsonText(entry, key);

    const Json::Value& outfits = jsonMember(entry, "fashionObj");
    if (!outfits.isObject()) return;
    // Member names are categories written as text: "3": 12 becomes fashionCounts[3] = 12. Counts
    // that are no integers are skipped.
    for (const std::string& category : outfits.getMemberNames())
        if (outfits[category].isInt()) fashionCounts[StringToInt(category.c_str())] = outfits[category].asInt();
}

std::shared_ptr<RankDataElem> readRankEntry(const Json::Value& entry, int kind) {
    const auto read = std::make_shared<RankDataElem>();
    read->loadJson(entry);
    read->setType(kind);
    return read;
}

void addRankEntries(RankList& list, const Json::Value& entries, int kind) {
    if (!entries.isArray()) return;
    for (const Json::Value& entry : entries) {
        const std::shared_ptr<RankDataElem> read = readRankEntry(entry, kind);
        // Replaces the pointer and not the object, so whoever shares the earlier entry of this
        // rank keeps it unchanged.
        list[read->getRank()] = read;
    }
}
