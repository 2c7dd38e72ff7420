/*
 * Collects the steps of a running battle in a map whose keys count up from 0, and turns them into
 * JSON. A round's start is written between startRoundRecordStart and startRoundRecordEnd: its
 * entries share the key that is next at that moment, and the counter moves on only at the end, so
 * no other step may be saved in between. The other kinds take their key at once in
 * saveBattleRecord. Handing the steps over or writing them out empties the map and restarts the
 * numbering.
 */
#include "battle/records/BattleRepelRecord.h"

#include "battle/rules/ActionGain.h"
#include "core/ChessFile.h"
#include "core/JsonText.h"

namespace {

// Hero ids in records are one above the keys of actorMap: hero 5 is found under key 4. Null when
// nobody has that key.
HistoryActor* generalOf(int heroId) {
    const auto found = history->actorMap.find(heroId - 1);
    return found == history->actorMap.end() ? nullptr : found->second;
}

BattleGainData recordEntry(const ActionSingleGain& entry) {
    BattleGainData record;
    record.hitActorId = entry.hitActor->actorId + 1;
    record.gain_hp = entry.gain_hp;
    record.gain_mp = entry.gain_mp;
    record.probability = entry.probability;
    record.buffProbability = entry.buffProbability;
    record.addBuff = entry.addBuff;
    record.eliminateBuff = entry.eliminateBuff;
    record.deadly_attack = entry.deadly_attack;
    record.skill_deadly_attack = entry.skill_deadly_attack;
    record.gain_BShield = entry.gain_BShield;
    record.gain_DShield = entry.gain_DShield;
    record.gain_AShield = entry.gain_AShield;
    record.bgAttackReplyHp = entry.bgAttackReplyHp;
    record.attackOtherHp = entry.attackOtherHp;
    record.isType760 = entry.isType760;
    // The shields come from the general himself and not from the entry, so they depend on the
    // moment at which the step is saved.
    record.oppo_BShield = entry.hitActor->getBloodShield();
    record.oppo_DefShield = entry.hitActor->getDefShield();
    record.oppo_AShield = entry.hitActor->getAvoidShield();
    // Without a sharer the member stays 0, which the general with actorId 0 cannot be mistaken
    // for, as he is written as 1.
    if (entry.shareActor) record.share_actor = entry.shareActor->actorId + 1;
    return record;
}

void recordAction(BattleRepelData& step, const ActionGain& action) {
    step.move_x = action.move.x;
    step.move_y = action.move.y;
    step.hit_x = action.hit.x;
    step.hit_y = action.hit.y;
    // Shifted by one so that 0 can mean no skill: skid 0 is written as 1.
    if (action.skill) step.skillId = action.skill->skid + 1;
    step.gain_hp = action.gain_hp;
    step.gain_mp = action.gain_mp;
    // Relies on curActorId, which saveBattleRecord must set before it calls this.
    if (const HistoryActor* general = generalOf(step.curActorId)) {
        step.cur_BShield = general->getBloodShield();
        step.cur_DefShield = general->getDefShield();
        step.curAvoidShield = general->getAvoidShield();
    }
    // Counts only the entries that are kept. If the second of three is skipped, the first and
    // third get keys 0 and 1 and indexes 1 and 2, so the JSON array has no gap.
    int position = 0;
    for (const auto& entry : action.singleGains) {
        if (!entry || !entry->hitActor || entry->noEffect || entry->skipShow) continue; // never carried out
        BattleGainData& record = step.gain[position] = recordEntry(*entry);
        record.index = ++position;
    }
}

// Writes {3: 2} as [{"first": 3, "second": 2}], in the order of the keys.
Json::Value pairList(const std::map<int, int>& states) {
    Json::Value list(Json::arrayValue);
    for (const auto& [key, value] : states) {
        Json::Value pair;
        pair["first"] = key;
        pair["second"] = value;
        list.append(pair);
    }
    return list;
}

// Starts from the usual form and replaces what differs: one shield has another name, and two of
// the maps become lists of pairs.
Json::Value plainEntry(const BattleGainData& entry) {
    Json::Value json = entry.writeJson();
    json.removeMember("eliminatePlusBuff");
    json.removeMember("oppo_DefShield");
    json["oppo_DShield"] = entry.oppo_DefShield;
    json["addBuff"] = pairList(entry.addBuff);
    json["eliminateBuff"] = pairList(entry.eliminateBuff);
    return json;
}

// In the plain form every step has the members of an action.
Json::Value plainStep(const BattleRepelData& step) {
    // writeJson chooses members by kind, so a copy poses as an action and the real kind is put
    // back afterwards. The copy's entries are cleared because they are appended below in their
    // plain form; otherwise they would appear twice.
    BattleRepelData asAction = step;
    asAction.state = BattleRepelData::kAction;
    asAction.gain.clear();
    Json::Value json = asAction.writeJson();
    json["state"] = step.state;
    json.removeMember("iIsPozheng");
    json.removeMember("reboundBuffId");
    for (const auto& [position, entry] : step.gain) json["gain"].append(plainEntry(entry));
    return json;
}

std::string writeRecordFile(const char* member, const Json::Value& steps) {
    Json::Value file;
    file[member] = steps;
    const std::string text = jsonToText(file) + "\n";
    ChessWriteFile("record.json", text.data(), static_cast<int>(text.size()));
    return text;
}

} // namespace

BattleRepelRecord* BattleRepelRecord::getInstance() {
    static BattleRepelRecord instance;
    return &instance;
}

BattleRepelData& BattleRepelRecord::stepAt(int key, int kind) {
    // try_emplace leaves an existing step as it is, which lets the entries of one round's start
    // gather in a single step. Key 0 gets index 1.
    const auto [place, isNew] = records.try_emplace(key);
    if (isNew) {
        place->second.index = key + 1;
        place->second.state = kind;
    }
    return place->second;
}

void BattleRepelRecord::startRoundRecordStart() {
    // Notes the key without using it up: no step exists until the first entry comes.
    roundRecordIndex = recordCount;
    roundEntryCount = 0;
}

BattleGainData& BattleRepelRecord::addRoundEntry(int heroId) {
    BattleRepelData& step = stepAt(roundRecordIndex, BattleRepelData::kRoundStart);
    // stepAt sets the kind of a new step only, so it is set here for one that was already there.
    step.state = BattleRepelData::kRoundStart;
    BattleGainData& entry = step.gain[roundEntryCount] = {};
    entry.index = ++roundEntryCount;
    entry.hitActorId = heroId;
    return entry;
}

void BattleRepelRecord::saveStartRoundRecord(int heroId, int hpLoss, int mpLoss) {
    BattleGainData& entry = addRoundEntry(heroId);
    entry.gain_hp = hpLoss;
    entry.gain_mp = mpLoss;
}

void BattleRepelRecord::saveStartRoundRecord(int heroId, std::map<int, int> added, std::map<int, int> removed,
                                             std::map<int, int> removedHelpful) {
    BattleGainData& entry = addRoundEntry(heroId);
    entry.addBuff = std::move(added);
    entry.eliminateBuff = std::move(removed);
    entry.eliminatePlusBuff = std::move(removedHelpful);
}

void BattleRepelRecord::startRoundRecordEnd() {
    // Without entries the key stays free and the next step takes it.
    if (roundEntryCount != 0) ++recordCount;
}

void BattleRepelRecord::saveBattleRecord(int kind, int heroId, ActionGain* action, int x, int y) {
    // The key is used up before the kind is looked at, so a kind outside the range below still
    // leaves a step with its index and kind.
    BattleRepelData& step = stepAt(recordCount++, kind);
    if (kind < BattleRepelData::kAction || kind > BattleRepelData::kActionBegin) return;
    step.curActorId = heroId;
    if (kind == BattleRepelData::kAction && action) {
        recordAction(step, *action);
    } else if (kind == BattleRepelData::kActionBegin) {
        step.move_x = x;
        step.move_y = y;
    } else if (const HistoryActor* general = kind == BattleRepelData::kPlacement ? generalOf(heroId) : nullptr) {
        // Only a placement gets here. For the remaining kinds the pointer is null, since the
        // number given with the weather is no hero id to look up.
        step.move_x = general->cellX;
        step.move_y = general->cellY;
    }
}

Json::Value BattleRepelRecord::takeSteps() {
    Json::Value steps(Json::arrayValue);
    for (const auto& [key, step] : records) steps.append(step.writeJson());
    // The next step saved after this has key 0 and index 1 again.
    forget();
    return steps;
}

std::string BattleRepelRecord::getStringData(bool write) {
    const Json::Value steps = takeSteps();
    return write ? writeRecordFile("zdhf", steps) : "";
}

void BattleRepelRecord::saveData() {
    Json::Value steps(Json::arrayValue);
    for (const auto& [key, step] : records) steps.append(plainStep(step));
    writeRecordFile("result", steps);
    forget();
}

void BattleRepelRecord::forget() {
    records.clear();
    roundRecordIndex = 0;
    roundEntryCount = 0;
    recordCount = 0;
}
