/*
 * Fills the record structs from the server's JSON, member by member, through helpers that read one
 * kind of value each. Items, generals and jewel sockets first reset themselves, so that loading
 * into a used object leaves nothing of the former record. A general loads his gear and jewels
 * through the same methods, and an item instance builds on the load of its base.
 */
#include "model/ServerRecords.h"

#include "data/Bounds.h"
#include "data/EnchantRules.h"
#include "data/TreasureRules.h"
#include "model/JsonFields.h"

namespace {

// Of the slots from 3 on.
constexpr const char* kGearNames[] = {"one", "two", "three"};
constexpr int kFirstGearSlot = 3;

template <size_t size>
std::map<int, int> effectsByLevel(const Json::Value& effects, const int (&levels)[size]) {
    // An object is already keyed by level. An array is keyed by position, so its entry 1 goes to
    // levels[1], and entries beyond the table of levels are dropped.
    if (!effects.isArray()) return jsonIds(effects);
    std::map<int, int> result;
    for (const auto& [position, effect] : jsonIds(effects))
        if (position >= 0 && position < static_cast<int>(size)) result[levels[position]] = effect;
    return result;
}

} // namespace

std::map<int, int> strengthenEffectsOf(const Json::Value& effects) { return effectsByLevel(effects, kCastingLevels); }
std::map<int, int> enchantmentsOf(const Json::Value& effects) { return effectsByLevel(effects, enchantSlotLevels); }

void JewelryPos::loadJson(Json::Value record) {
    *this = JewelryPos();
    goodID = jsonInt(record, "goodID");
    // Lines count from 0 here but are named "1" to "3" in the record.
    for (int line = 0; line < 3; ++line) {
        const Json::Value& socket = jsonMember(record, std::to_string(line + 1).c_str());
        const int seid = jsonInt(socket, "seid");
        // A line without an effect gets no entry at all, so the keys of seids may have gaps.
        if (seid == 0) continue;
        seids[line] = seid;
        // Value and level are keyed by effect, not by line: if two lines hold the same effect, the
        // later one overwrites both.
        numbers[seid] = jsonFigure(socket, "number");
        stoneLvs[seid] = jsonLevel(socket, "stone_lv");
    }
}

// The reset also clears CopyId, which is not read from the record, so setCopyId has to come after
// the load.
void HeroElem::loadJson(Json::Value record) {
    *this = HeroElem();
    HeroID = jsonCount(record, "heroID");
    lv = jsonLevel(record, "lv");
    EXP = jsonCount(record, "EXP");
    jobID = jsonInt(record, "jobID");
    quality = jsonLevel(record, "quality");
    grade = jsonLevel(record, "grade");
    soulBox = jsonInt(record, "soulBox");
    STlv = jsonLevel(record, "STlv");
    CE = jsonCount(record, "CE");
    type = jsonInt(record, "type");
    fashionState = jsonInt(record, "fashionState");
    postID = jsonInt(record, "postID");
    ownSeid = jsonIdGroups(jsonMember(record, "ownSeid"));
    fashionSeid = jsonIdGroups(jsonMember(record, "fashionSeid"));
    servantObj = jsonIds(jsonMember(record, "servantObj"));
    servantSeid = jsonIds(jsonMember(record, "servantSeid"));
    trainBook = jsonIds(jsonMember(record, "trainBook"));
    // Each count of books is brought within bounds here, as jsonIds is given no limits.
    for (auto& [_, books] : trainBook) books = boundedFigure(books);
    openPassive = jsonIdSet(jsonMember(record, "openPassive"));
    equipPassive = jsonIds(jsonMember(record, "equipPassive"));
    // The names "one" to "three" become slots 3 to 5. A name without an object creates no slot.
    for (int i = 0; i < static_cast<int>(std::size(kGearNames)); ++i)
        if (const Json::Value& item = jsonMember(jsonMember(record, "gear"), kGearNames[i]); item.isObject())
            gear[kFirstGearSlot + i].loadJson(item);
    const Json::Value& sockets = jsonMember(record, "jewelry");
    // This leaves the whole method, so anything read from the record later on belongs above it.
    if (!sockets.isObject()) return;
    for (auto socket = sockets.begin(); socket != sockets.end(); ++socket)
        jewelry[std::atoi(socket.name().c_str())].loadJson(*socket);
}

void ConsumeElem::loadJson(Json::Value record) {
    *this = ConsumeElem();
    goodID = jsonInt(record, "goodID");
    count = jsonCount(record, "count");
    id = jsonText(record, "id");
    reworkedNum = jsonCount(record, "m_iReworkedNum");
    boxID = jsonInt(record, "boxID");
    goodSTlv = jsonLevel(record, "goodSTlv");
    CE = jsonCount(record, "CE");
    // A missing level counts as 1, the same as the default of the member.
    level = jsonLevel(record, "lv", 1);
    exp = jsonCount(record, "EXP");
    treasureLv = jsonLevel(jsonMember(record, "goodExpLv"), "lv");
    treasureExp = jsonCount(jsonMember(record, "goodExpLv"), "exp");
    tatter = jsonInt(record, "tatter");
    sts = strengthenEffectsOf(jsonMember(record, "sts"));
    attach = enchantmentsOf(jsonMember(record, "attach"));
    for (size_t i = 0; i < std::size(RandomAttr); ++i)
        RandomAttr[i] = jsonFigure(jsonMember(record, "RandomAttr"), kRandomAttrNames[i]);
}

void GoodsElem::loadJson(Json::Value record) {
    // This resets only the base part; the two members of this struct are both overwritten below.
    ConsumeElem::loadJson(record);
    heroID = jsonInt(record, "heroID");
    type = jsonInt(record, "type");
}

void BattleBarrageInfo::loadJson(Json::Value record) {
    // A plain string sets the text and leaves the other members as they were, since nothing is
    // reset here; a value that is neither string nor object changes nothing.
    if (record.isString()) text = record.asString();
    if (!record.isObject()) return;
    nickname = jsonText(record, "nickname");
    // The level may come as a number or as decimal text: "5" is turned into 5 and serves as the
    // fallback.
    vipLv = jsonInt(record, "vipLv", std::atoi(jsonText(record, "vipLv").c_str()));
    color = jsonInt(record, "color");
    text = jsonText(record, "str");
}
