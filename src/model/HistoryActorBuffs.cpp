// The states that a general is in: how they begin, strengthen, cancel each other and end.
#include "battle/records/BattleRepelRecord.h"
#include "core/ChessFile.h"
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "net/ITools.h"

namespace {

using Ids = HistoryActor::Ids;

constexpr int kAbilityKind = 1;

const Seid* effectOf(const BuffElem* row) { return row ? vxData->m_mSeid[row->seid] : nullptr; }

int parameter(const Seid& effect, int place) {
    return place < static_cast<int>(effect.para.size()) ? effect.para[static_cast<size_t>(place)] : 0;
}

// Without a skill behind it a state is as strong as the only figure of its effect.
float strengthOf(const BuffElem& row, float ofSkill) {
    const Seid* effect = effectOf(&row);
    return ofSkill == 0 && effect && effect->para.size() == 1 ? static_cast<float>(effect->para[0]) : ofSkill;
}

void end(HistoryActor& general, ActorBuff& buff) {
    buff.rounds = buff.stacks = 0;
    buff.state = ActorBuff::ended;
    general.UnLoadBuffExtraSeid(buff.row->seid, true);
}

bool isActive(const HistoryActor& general, int slot) {
    const auto buff = general.buffs.find(slot);
    return buff != general.buffs.end() && buff->second->stacks > 0;
}

// One state on its way to a general.
struct Application {
    BuffElem* row;
    const Seid* effect;
    int stacks;
    int value; // of the skill, 0 for the effect's own
    int caster;
    bool undispellable;
};

void begin(HistoryActor& general, const Application& a) {
    auto* buff = new ActorBuff;
    general.buffs[a.effect->type] = buff;
    buff->buffId = a.row->buff_id;
    buff->rounds = std::max(a.row->round, 1);
    buff->baseRounds = a.row->round;
    buff->stacks = a.stacks;
    buff->maxStacks = a.row->max_overlay;
    buff->effectValue = a.value;
    buff->state = ActorBuff::applied;
    buff->undispellable = a.undispellable || a.row->cantRemove;
    buff->caster = a.caster;
    buff->row = a.row;
    if (a.effect->type == kBleeding || a.effect->type == kDeepening || a.effect->type == kChargeState)
        general.seidStates[a.effect->type] = {{0, a.effect->seid}, {1, 1}};
    general.LoadBuffExtraSeid(a.effect->seid, a.value);
}

// The slot takes the new state in place of the one that it holds or held.
void replace(HistoryActor& general, ActorBuff& buff, const Application& a, int stacks) {
    general.UnLoadBuffExtraSeid(buff.row->seid, true);
    buff.buffId = a.row->buff_id;
    buff.row = a.row;
    buff.rounds = std::max(a.row->round, 1);
    buff.stacks = buff.maxStacks < 2 ? 1 : std::min(buff.maxStacks, stacks);
    buff.state = ActorBuff::applied;
    buff.caster = a.caster;
    buff.strength = static_cast<float>(a.value);
    buff.effectValue = a.value;
    if (a.effect->type == kChargeState || a.effect->type == kBleeding)
        general.seidStates[a.effect->type] = {{0, a.effect->seid}, {1, 1}};
    general.LoadBuffExtraSeid(a.effect->seid, a.value);
}

void renew(HistoryActor& general, ActorBuff& buff, const Application& a) {
    if (a.effect->type == kRipening && general.seidCounters[kRipening] >= parameter(*a.effect, 3)) buff.maxStacks = 1;
    if (buff.stacks <= 0) return replace(general, buff, a, a.stacks);
    if (buff.row->effect_type != a.row->effect_type) return end(general, buff);
    const bool isStronger = strengthOf(*a.row, static_cast<float>(a.value)) >= strengthOf(*buff.row, buff.strength);
    if ((isStronger && a.row->reset) || buff.maxStacks >= 2) replace(general, buff, a, buff.stacks + a.stacks);
}

// Whether what he already has leaves room for the new state.
bool letsIn(HistoryActor& general, const Application& a) {
    const int slot = a.effect->type;
    if (slot == kPoison) return !isActive(general, kStrongPoison);
    if (slot == kStrongPoison && isActive(general, kPoison)) end(general, *general.buffs[kPoison]);
    if ((slot != kBleeding && slot != kDeepening) || !isActive(general, slot)) return true;
    int& depth = general.seidStates[slot][1];
    ++depth;
    if (slot == kBleeding) depth = std::min(depth, a.effect->para.empty() ? depth : a.effect->para.back());
    return slot != kBleeding;
}

void ripen(HistoryActor& general, const Application& a) {
    if (!isActive(general, kRipening) || general.buffs[kRipening]->stacks < parameter(*a.effect, 1)) return;
    if (general.seidCounters[kRipening] >= parameter(*a.effect, 3)) return;
    ++general.seidCounters[kRipening]; // first: the state that it brings may ripen too
    general.updateActorBuff({{parameter(*a.effect, 2), 1}}, nullptr, nullptr, false);
}

void apply(HistoryActor& general, const Application& a) {
    if (!letsIn(general, a)) return;
    const auto held = general.buffs.find(a.effect->type);
    if (held == general.buffs.end())
        begin(general, a);
    else
        renew(general, *held->second, a);
    if (a.effect->type == kRipening) ripen(general, a);
}

bool isResisted(HistoryActor* caster, int buffId) {
    if (!caster || !caster->isHadSpecial(kResistedState)) return false;
    const IntMap chance = caster->getSpecialMap(kResistedState);
    return chance[1] == buffId && rand() % 100 >= chance[0];
}

// What the effects have added to his abilities, for taking it back when a state ends.
Ids bonusesOf(const HistoryActor& general) {
    Ids bonuses;
    int place = 0;
    for (const auto* store : {&general.effectFlat, &general.effectPercent, &general.effectTenths})
        for (const int bonus : *store) bonuses[place++] = bonus;
    return bonuses;
}

void takeBonuses(HistoryActor& general, const Ids& added) {
    int place = 0;
    for (auto* store : {&general.effectFlat, &general.effectPercent, &general.effectTenths})
        for (int& bonus : *store) {
            const auto part = added.find(place++);
            if (part != added.end()) bonus -= part->second;
        }
    general.resetHpOrMp(3, false);
}

int kindOf(int rowId) {
    const Seid* row = vxData->m_mSeid[rowId];
    const SeidType* type = row ? vxData->m_mSeidType[row->type] : nullptr;
    return type ? type->power_five : -1;
}

void cancel(HistoryActor& general, const Ids& counts, bool debuffs) {
    for (const auto& [slot, count] : counts) {
        const auto found = general.buffs.find(slot);
        if (found == general.buffs.end()) continue;
        ActorBuff& buff = *found->second;
        if ((buff.row->effect_type == 0) != debuffs || (debuffs && buff.undispellable)) continue;
        buff.stacks -= count;
        if (buff.stacks <= 0) end(general, buff);
    }
}

template <class Wanted>
Ids buffIds(const HistoryActor& general, Wanted wanted) {
    std::set<int> ids;
    for (const auto& [_, buff] : general.buffs)
        if (wanted(*buff)) ids.insert(buff->buffId);
    Ids rows;
    int place = 0;
    for (const int id : ids) rows[place++] = id;
    return rows;
}

void dropNode(Node*& node) {
    if (!node) return;
    node->removeFromParent();
    node->release();
    node = nullptr;
}

void keepNode(Node*& place, Node* node, Node* container) {
    if (!node) return;
    container->addChild(node);
    node->retain();
    place = node;
}

// One that plays again each round before the silent ones, else that of the highest slot.
const BuffElem* stateToShow(const HistoryActor& general) {
    const BuffElem* shown = nullptr;
    for (const auto& [slot, buff] : general.buffs)
        if (buff->stacks > 0 && (!shown || buff->row->is_play >= shown->is_play)) shown = buff->row;
    return shown;
}

Armature* playedOnce(const std::string& name) {
    if (name.empty()) return nullptr;
    auto* files = ArmatureDataManager::getInstance();
    constexpr int kAnimations = 2;
    const std::string file = getRespath(("buff_effect/" + name + ".ExportJson").c_str(), 0, kAnimations);
    if (!files->getArmatureData(name)) files->addArmatureFileInfo(file);
    Armature* armature = Armature::create(name);
    if (armature) armature->getAnimation()->play(name, -1, 0);
    return armature;
}

} // namespace

// --- beginning and ending --------------------------------------------------

void HistoryActor::updateActorBuff(std::map<int, int> stacks, SkillAttr* skill, HistoryActor* caster,
                                   bool undispellable) {
    const int value = skill ? skill->prop_per : 0;
    const int skillCaster = skill && caster ? skill->GetCasterActorId(caster) : 0;
    std::set<int> usedSlots;
    for (const auto& [buffId, count] : stacks) {
        if (count <= 0 || isResisted(caster, buffId)) continue;
        BuffElem* row = vxData->m_mBuffElem[buffId];
        const Seid* effect = effectOf(row);
        if (!effect || (usedSlots.count(effect->type) && row->max_overlay < 2)) continue;
        usedSlots.insert(effect->type);
        const int remembered = effect->type == kRemembersCaster && caster ? caster->actorId + 1 : skillCaster;
        apply(*this, {row, effect, count, value, remembered, undispellable});
    }
}

void HistoryActor::LoadBuffExtraSeid(int rowId, int value) {
    UnLoadBuffExtraSeid(rowId, true);
    const Ids before = bonusesOf(*this);
    Ids undo = addSpecialEffect(rowId, value, 1);
    if (kindOf(rowId) == kAbilityKind)
        for (const auto& [place, bonus] : bonusesOf(*this))
            if (bonus != before.at(place)) undo[place] = bonus - before.at(place);
    buffExtraSeids[rowId] = std::move(undo);
}

void HistoryActor::UnLoadBuffExtraSeid(int rowId, bool forget) {
    const auto loaded = buffExtraSeids.find(rowId);
    if (loaded == buffExtraSeids.end()) return;
    const Ids undo = loaded->second;
    if (forget) buffExtraSeids.erase(loaded);

    const int kind = kindOf(rowId);
    if (kind < 0) return;
    const int type = vxData->m_mSeid[rowId]->type;
    if (kind == kAbilityKind) return takeBonuses(*this, undo);
    if (kind) {
        SetAbilityOrRoundSeidEffect(type, undo, kind, 2);
        return;
    }
    if (undo.empty())
        seidMap.erase(type);
    else
        seidMap[type] = undo;
    if (type == kDeepening) seidStates[kDeepening].clear();
}

void HistoryActor::CancleActorDebuff(std::map<int, int> counts) { cancel(*this, counts, true); }

void HistoryActor::CancleActorPlusBuff(std::map<int, int> counts) { cancel(*this, counts, false); }

void HistoryActor::CancleActorAllDebuff() {
    for (const auto& [slot, buff] : buffs) end(*this, *buff);
}

void HistoryActor::clearActorBuff() {
    for (const auto& [slot, buff] : buffs) {
        end(*this, *buff);
        delete buff;
    }
    buffs.clear();
    dropNode(buffEffectNode);
    dropNode(buffIconNode);
}

bool HistoryActor::addEnemyDebuffEffect() {
    Ids debuffs;
    for (HistoryActor* opponent : generalsOnField(opponentsOfCamp(camp)))
        for (const auto& [_, buffId] : opponent->getTotalRangeEffectDataList(kStateAura, true, cellX, cellY)) {
            const BuffElem* row = vxData->m_mBuffElem[buffId];
            if (row && row->effect_type == 0) ++debuffs[buffId];
        }
    updateActorBuff(debuffs, nullptr, nullptr, false);
    if (!debuffs.empty() && history->battleRecordOn)
        BattleRepelRecord::getInstance()->saveStartRoundRecord(actorId + 1, debuffs, {});
    return !debuffs.empty();
}

// --- asking ----------------------------------------------------------------

std::map<int, int> HistoryActor::getAllEffectiveBuff(bool typedOnly, bool all) {
    return buffIds(*this, [&](const ActorBuff& buff) {
        if (buff.rounds < 1) return false;
        const bool helps = buff.row->effect_type != 0;
        return typedOnly ? helps : all || !helps;
    });
}

std::map<int, int> HistoryActor::getAllDownEffectiveBuff() { return getAllEffectiveBuff(false, false); }

std::map<int, int> HistoryActor::GetRunActionBuffList() {
    Ids rows;
    int place = 0;
    for (const auto& [slot, buff] : buffs) {
        const bool showsLoss = buff->state == ActorBuff::ended && !buff->row->animation2.empty();
        if (showsLoss || (buff->stacks > 0 && !buff->row->animation1.empty())) rows[place++] = buff->buffId;
    }
    return rows;
}

ActorBuff* HistoryActor::getBuffElem(int type) {
    const auto found = buffs.find(type);
    return found == buffs.end() ? nullptr : found->second;
}

int HistoryActor::getBuffAddNum(int key) {
    const auto state = seidStates.find(key);
    if (state != seidStates.end() && valueOf(state->second, 1) > 0) return valueOf(state->second, 1);
    const Seid* effect = effectOf(vxData->m_mBuffElem[key]);
    return effect ? getBuffAddNumByType(effect->type) : 0;
}

int HistoryActor::getBuffAddNumByType(int type) {
    const ActorBuff* buff = getBuffElem(type);
    return buff ? std::max(buff->stacks, 0) : 0;
}

int HistoryActor::getBuffEffectNum(int type, int place) {
    const ActorBuff* buff = getBuffElem(type);
    const Seid* effect = buff && buff->stacks > 0 ? effectOf(buff->row) : nullptr;
    if (!effect) return 0;
    const SeidType* rules = vxData->m_mSeidType[type];
    const bool isSkills = buff->effectValue && rules && place == rules->add_pos - 1;
    const int value = isSkills ? buff->effectValue : parameter(*effect, place);
    return buff->row->effect_type ? value : -value;
}

// --- above the unit --------------------------------------------------------

void HistoryActor::updateBuffDisplay(Layer* container) {
    dropNode(buffEffectNode);
    dropNode(buffIconNode);
    const BuffElem* row = container && !hidden ? stateToShow(*this) : nullptr;
    if (!row) return;
    const std::string icon = "new_ui/buff/" + std::to_string(row->img) + ".png";
    keepNode(buffIconNode, ITools::getInstance()->getSpriteWithPath(icon), container);
    if (row->is_play) keepNode(buffEffectNode, playedOnce(row->animation1), container);
    updateBuffPosition(true);
}

// They wait unseen while the unit walks.
void HistoryActor::updateBuffPosition(bool standing) {
    // At his feet, where it hides neither face nor health bar.
    constexpr float kHalfCell = 30, kIconAside = 19, kIconSize = 20;
    const float x = static_cast<float>(xx() - history->mapScrollX) + kHalfCell;
    const float y =
        Director::getInstance()->getWinSize().height - static_cast<float>(yy() - history->mapScrollY) - kHalfCell;
    for (Node* node : {buffEffectNode, buffIconNode}) {
        if (!node) continue;
        node->setVisible(standing);
        node->setPosition(x, y);
    }
    if (!buffIconNode) return;
    buffIconNode->setPosition(x + kIconAside, y - kIconAside);
    buffIconNode->setScale(kIconSize / std::max(buffIconNode->getContentSize().width, kIconSize));
}
