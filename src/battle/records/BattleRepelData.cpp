/*
 * Turns steps and their entries into JSON and back with tables that pair a JSON name with a member
 * pointer, so one table serves both directions. What a step writes depends on its kind, while
 * reading takes whatever integers are present, whatever the kind. Integers that go into figures
 * and maps pass through boundedFigure on the way in. Loading fills the object it is called on
 * without clearing it first, so a full reload needs a fresh object.
 */
#include "battle/records/BattleRepelData.h"

#include "data/Bounds.h"

namespace {

// One row of the tables below. A row added to a table makes its member both written and read.
template <class Record, class Member>
struct Field {
    const char* name;
    Member Record::*member;
};

using Ids = std::map<int, int>;

constexpr Field<BattleGainData, int> kEntryFigures[] = {
    {"hitActorId", &BattleGainData::hitActorId},
    {"gain_hp", &BattleGainData::gain_hp},
    {"gain_mp", &BattleGainData::gain_mp},
    {"probability", &BattleGainData::probability},
    {"buffProbability", &BattleGainData::buffProbability},
    {"repel_x", &BattleGainData::repel_x},
    {"repel_y", &BattleGainData::repel_y},
    {"index", &BattleGainData::index},
    {"deadly_attack", &BattleGainData::deadly_attack},
    {"skill_deadly_attack", &BattleGainData::skill_deadly_attack},
    {"share_actor", &BattleGainData::share_actor},
    {"gain_BShield", &BattleGainData::gain_BShield},
    {"gain_DShield", &BattleGainData::gain_DShield},
    {"gain_AShield", &BattleGainData::gain_AShield},
    {"oppo_BShield", &BattleGainData::oppo_BShield},
    {"oppo_DefShield", &BattleGainData::oppo_DefShield},
    {"oppo_AShield", &BattleGainData::oppo_AShield},
    {"bgAttackReplyHp", &BattleGainData::bgAttackReplyHp},
    {"attackOtherHp", &BattleGainData::attackOtherHp},
    {"isType760", &BattleGainData::isType760},
};

constexpr Field<BattleGainData, Ids> kEntryStates[] = {
    {"addBuff", &BattleGainData::addBuff},
    {"eliminateBuff", &BattleGainData::eliminateBuff},
    {"eliminatePlusBuff", &BattleGainData::eliminatePlusBuff},
};

constexpr Field<BattleRepelData, int> kStepHead[] = {
    {"curActorId", &BattleRepelData::curActorId},
    {"index", &BattleRepelData::index},
    {"state", &BattleRepelData::state},
};

constexpr Field<BattleRepelData, int> kStepCell[] = {
    {"move_x", &BattleRepelData::move_x},
    {"move_y", &BattleRepelData::move_y},
};

constexpr Field<BattleRepelData, int> kStepAction[] = {
    {"hit_x", &BattleRepelData::hit_x},
    {"hit_y", &BattleRepelData::hit_y},
    {"skillId", &BattleRepelData::skillId},
    {"gain_hp", &BattleRepelData::gain_hp},
    {"gain_mp", &BattleRepelData::gain_mp},
    {"cur_BShield", &BattleRepelData::cur_BShield},
    {"cur_DefShield", &BattleRepelData::cur_DefShield},
};

template <class Record, class Fields>
void writeFigures(const Record& record, const Fields& fields, Json::Value& json) {
    for (const auto& field : fields) json[field.name] = record.*field.member;
}

template <class Record, class Fields>
void readFigures(Record& record, const Fields& fields, const Json::Value& json) {
    // The const operator[] gives null for a missing name and inserts nothing, and null is no int,
    // so the member is left alone. A number beyond the int range, such as 3000000000, fails isInt
    // as well.
    for (const auto& field : fields)
        if (json[field.name].isInt()) record.*field.member = boundedFigure(json[field.name].asInt());
}

Json::Value writeStates(const Ids& states) {
    Json::Value json(Json::objectValue);
    // JSON names are text, so {7: 2} becomes {"7": 2}.
    for (const auto& [key, stacks] : states) json[std::to_string(key)] = stacks;
    return json;
}

void readStates(Ids& states, const Json::Value& json) {
    if (!json.isObject()) return;
    // Merges into the map: keys that the JSON does not name stay. atoi turns a name that does not
    // start with a number into key 0.
    for (const std::string& name : json.getMemberNames())
        if (json[name].isInt()) states[std::atoi(name.c_str())] = boundedFigure(json[name].asInt());
}

} // namespace

Json::Value BattleGainData::writeJson() const {
    Json::Value json(Json::objectValue);
    writeFigures(*this, kEntryFigures, json);
    for (const auto& field : kEntryStates) json[field.name] = writeStates(this->*field.member);
    return json;
}

void BattleGainData::loadJson(const Json::Value& value) {
    if (!value.isObject()) return;
    readFigures(*this, kEntryFigures, value);
    for (const auto& field : kEntryStates) readStates(this->*field.member, value[field.name]);
}

Json::Value BattleRepelData::writeJson() const {
    Json::Value json(Json::objectValue);
    writeFigures(*this, kStepHead, json);
    // A kActionEnd step, for example, gets the head alone, and a kPlacement step the head and the
    // cell.
    const bool hasEntries = state == kRoundStart || state == kAction;
    if (hasEntries || state == kPlacement) writeFigures(*this, kStepCell, json);
    if (!hasEntries) return json;

    writeFigures(*this, kStepAction, json);
    json["iIsPozheng"] = iIsPozheng ? 1 : 0;
    json["reboundBuffId"] = writeStates(reboundBuffId);
    // Set even without entries, so that readers find an empty array and not a missing member.
    json["gain"] = Json::Value(Json::arrayValue);
    // Loading files an entry whose index is 0 or less under -1, which is no array position.
    for (const auto& [position, entry] : gain)
        if (position >= 0) json["gain"][position] = entry.writeJson();
    return json;
}

void BattleRepelData::loadJson(const Json::Value& value) {
    if (!value.isObject()) return;
    readFigures(*this, kStepHead, value);
    readFigures(*this, kStepCell, value);
    readFigures(*this, kStepAction, value);
    // Unlike the figures, the flag does not keep its value when the member is missing: it becomes
    // false.
    iIsPozheng = value["iIsPozheng"].isInt() && value["iIsPozheng"].asInt() != 0;
    readStates(reboundBuffId, value["reboundBuffId"]);
    if (!value["gain"].isArray()) return;
    for (const Json::Value& element : value["gain"]) {
        BattleGainData entry;
        entry.loadJson(element);
        // Index 3 goes to key 2; 0 and -5 both go to -1. Taking the maximum before subtracting
        // keeps the smallest int from overflowing. Of two entries with the same index the later
        // one stays.
        gain[std::max(entry.index, 0) - 1] = entry;
    }
}
