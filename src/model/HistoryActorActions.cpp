// What follows when a general has acted: healing, shields, cleansing and harm around him.
#include "battle/rules/Figures.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "core/Chess.h"
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryActorHooks.h"

namespace {

using Ids = HistoryActor::Ids;

int fiveAbility(HistoryActor& general, int code) {
    return code >= kPowerCode && code <= kFortuneCode ? abilityByCode(general, code) : 0;
}

void redrawStates(HistoryActor& general) {
    if (!history->battleMapShown) return;
    const auto* screen = static_cast<BattleScreen*>(Chess::getInstance()->getScreenByID(kBattleScreen));
    general.updateBuffDisplay(screen ? screen->mapLayer : nullptr);
}

// His side in the area of that parameter, himself too when it holds his own cell.
std::vector<HistoryActor*> friendsWithin(HistoryActor& general, int parameter) {
    std::vector<HistoryActor*> found = generalsOnField(sideOfCamp(general.camp));
    std::erase_if(found, [&](HistoryActor* other) {
        return !general.isAreaByAttackId(parameter - 1, other->cellX, other->cellY);
    });
    return found;
}

std::vector<HistoryActor*> opponentsWithin(HistoryActor& general, int parameter) {
    return general.getNearActor(parameter - 1, false);
}

// Whoever has fallen in the action is still on the field, but stays fallen.
void raiseHp(HistoryActor& general, int amount) {
    const int full = general.getTotalAbility(kTotalHp);
    if (amount > 0 && general.GetCurHp() > 0 && general.GetCurHp() < full)
        general.SetCurHp(std::min(general.GetCurHp() + amount, full), 0);
}

void heal(HistoryActor& general, int amount) { raiseHp(general, lessenedHeal(general, amount)); }

void loseHp(HistoryActor& general, int amount) {
    general.SetCurHp(std::max(general.GetCurHp() - std::max(amount, 0), 0), 0);
}

// --- for his side ----------------------------------------------------------

void healAround(HistoryActor& general, const IntMap& p) {
    const int amount = abilityByCode(general, kIntelligenceCode) * p[1] / 100;
    for (HistoryActor* other : friendsWithin(general, p[0])) heal(*other, amount);
}

void shieldAround(HistoryActor& general, const IntMap& p) {
    const int shield = fiveAbility(general, p[2]) * p[3] / 100;
    for (HistoryActor* other : friendsWithin(general, p[0])) {
        other->seidCounters[kShieldsAround] = p[1];
        if (other->getDefShield() < shield) other->setDefShield(shield);
    }
}

int hpPercentInFloat(HistoryActor& general) {
    return static_cast<int>(static_cast<float>(general.GetCurHp()) /
                            static_cast<float>(std::max(general.getTotalAbility(kTotalHp), 1)) * 100);
}

// Friends of the player's are not among those that he heals.
HistoryActor* weakestOfSide(const HistoryActor& general) {
    HistoryActor* weakest = nullptr;
    for (HistoryActor* other : generalsOnField(sideOfCamp(general.camp))) {
        const bool isListed =
            general.camp == kEnemyCamp ||
            std::count(history->ownBattleActors, history->ownBattleActors + history->ownBattleCount, other);
        if (isListed && other->GetCurHp() > 0 && (!weakest || hpPercentInFloat(*other) < hpPercentInFloat(*weakest)))
            weakest = other;
    }
    return weakest;
}

void healWeakest(HistoryActor& general, const IntMap& p) {
    HistoryActor* weakest = weakestOfSide(general);
    if (!weakest || weakest == &general) return;
    int amount = fiveAbility(general, p[0]) * p[1] / 100;
    if (general.isHadSpecial(kLessHealing)) amount -= amount * general.getSpecialInt(kLessHealing) / 100;
    raiseHp(*weakest, amount);
}

void dropOwnState(HistoryActor& general, const IntMap& p) {
    const int slot = stateTypeOf(p[0]);
    if (!general.getBuffElem(slot)) return;
    removeState(general, slot);
    redrawStates(general);
}

void healAroundByMaxHp(HistoryActor& general, const IntMap& p) {
    for (HistoryActor* other : friendsWithin(general, p[0]))
        heal(*other, static_cast<int>(other->getTotalAbility(kTotalHp) * 0.01 * p[1]));
}

bool isDispellable(const ActorBuff& buff) {
    enum { always = 1, unlessFixed };
    return buff.row->debuff == always || (buff.row->debuff == unlessFixed && !buff.undispellable);
}

void dispelAround(HistoryActor& general, const IntMap& p) {
    for (HistoryActor* other : friendsWithin(general, p[0])) {
        std::vector<int> slots;
        for (const auto& [slot, buff] : other->buffs)
            if (isDispellable(*buff)) slots.push_back(slot);
        for (int i = 0; i < std::min(p[1], static_cast<int>(slots.size())); ++i)
            removeState(*other, slots[static_cast<size_t>(i)]);
        if (!slots.empty()) redrawStates(*other);
    }
}

// --- against the others ----------------------------------------------------

void pulse(HistoryActor& general, const IntMap& p) {
    const int damage = std::min(abilityByCode(general, p[1]) * p[2] / 100, p[3]);
    for (HistoryActor* other : opponentsWithin(general, p[0])) loseHp(*other, damage);
}

// One of the listed states that he holds, at random; false when there is none.
bool stripState(HistoryActor& general, const IntMap& listed) {
    constexpr int kFirstState = 3;
    std::vector<int> held;
    for (const auto& [place, buffId] : listed)
        if (place >= kFirstState && general.getBuffElem(stateTypeOf(buffId))) held.push_back(buffId);
    if (held.empty()) return false;
    removeState(general, stateTypeOf(held[static_cast<size_t>(rand()) % held.size()]));
    redrawStates(general);
    countCleansing(general, static_cast<int>(held.size()));
    return true;
}

void dispelOpponents(HistoryActor& general, const IntMap& p) {
    const std::vector<HistoryActor*> around = opponentsWithin(general, p[0]);
    for (int pick = 0; pick < p[1] && !around.empty(); ++pick) {
        HistoryActor* other = around[static_cast<size_t>(rand()) % around.size()];
        for (int i = 0; i < p[2] && stripState(*other, p); ++i) {
        }
    }
}

void burst(HistoryActor& general, const IntMap& p) {
    const int damage = std::min(abilityByCode(general, p[1]) * p[2] * general.getBuffAddNum(kBurst) / 100, p[3]);
    for (HistoryActor* other : opponentsWithin(general, p[0])) loseHp(*other, damage);
}

void drain(HistoryActor& general, const IntMap& p) {
    const int opponents = static_cast<int>(opponentsWithin(general, p[0]).size());
    raiseHp(general, std::min(p[2], opponents * (general.getTotalAbility(kTotalHp) * p[1]) / 100));
}

// --- on himself ------------------------------------------------------------

void strain(HistoryActor& general, const IntMap& p) {
    const DList<MovePath>* ways = BattleActor::moveList;
    const int chosen = BattleActor::move_index;
    if (!ways || chosen < 0 || chosen >= ways->size()) return;
    const int steps = ways->elementAt(chosen)->path.size();
    const int parts = p[0] ? steps / p[0] : 0;
    general.hurtHpAndShield(-std::min(general.getTotalAbility(kTotalHp) * p[1] * parts / 100, p[2]));
}

void burn(HistoryActor& general) {
    const auto state = general.seidStates.find(kBurning);
    if (state == general.seidStates.end() || state->second[0] != 1 || state->second[1] <= 0) return;
    const IntMap p = general.getSpecialMap(kBurning);
    loseHp(general, std::max(1, general.GetCurHp() * p[1] / 100));
    if (state->second[1] == 1) state->second = {{0, 0}, {1, 0}};
}

void gainOne(HistoryActor&, const IntMap& p, Ids& gained) { ++gained[p[0]]; }

// In this order.
constexpr EffectHook kAfterAction[] = {
    {1104, healAround},
    {kShieldsAround, shieldAround},
    {1099, healWeakest},
    {1372, dropOwnState},
    {566, healAroundByMaxHp},
    {567, dispelAround},
    {1363, pulse},
    {2057, dispelOpponents},
    {kBurst, burst},
    {1364, drain},
    {25, strain},
};
constexpr GainHook kGainsAfterAction[] = {{1359, gainOne}, kGainAlone, kGainAmongOpponents};

} // namespace

void removeState(HistoryActor& general, int slot) {
    const auto found = general.buffs.find(slot);
    if (found == general.buffs.end()) return;
    ActorBuff* buff = found->second;
    general.buffs.erase(found);
    general.UnLoadBuffExtraSeid(buff->row->seid, true);
    delete buff;
}

void runHooks(HistoryActor& general, const EffectHook* first, const EffectHook* end) {
    for (const EffectHook* hook = first; hook != end; ++hook)
        if (general.isHadSpecial(hook->effect)) hook->run(general, general.getSpecialMap(hook->effect));
}

void runHooks(HistoryActor& general, const GainHook* first, const GainHook* end, Ids& gained) {
    for (const GainHook* hook = first; hook != end; ++hook)
        if (general.isHadSpecial(hook->effect)) hook->run(general, general.getSpecialMap(hook->effect), gained);
}

void gainAlone(HistoryActor& general, const IntMap& p, Ids& gained) {
    if (general.getNearActor(p[0] - 1, true).empty()) gained[p[1]] += p[2];
}

void gainAmongOpponents(HistoryActor& general, const IntMap& p, Ids& gained) {
    if (const int opponents = static_cast<int>(opponentsWithin(general, p[0]).size())) gained[p[1]] += p[2] * opponents;
}

int groupWidthOf(int effect) {
    const SeidType* rules = vxData->m_mSeidType[effect];
    return rules ? std::max(rules->groupWidth, 1) : 1;
}

int abilityByCode(HistoryActor& general, int code) {
    return general.getRealAbility(code - kPowerCode, true, true, -1, -1, -1, false, false);
}

void countCleansing(HistoryActor& general, int states) {
    if (!states || !general.isHadSpecial(kGrowsByCleansing)) return;
    const IntMap p = general.getSpecialMap(kGrowsByCleansing);
    int& strength = general.seidCounters[kGrowsByCleansing];
    strength = std::min(p[2], strength + p[1] * states);
}

int HistoryActor::handleActionFinished() {
    if (action_finished()) return -1;
    set_action_finished(1);
    runHooks(*this, std::begin(kAfterAction), std::end(kAfterAction));
    Ids gained;
    runHooks(*this, std::begin(kGainsAfterAction), std::end(kGainsAfterAction), gained);
    burn(*this);
    if (isHadSpecial(kCountedInAction)) seidCounters[kCountedInAction] = 0;
    if (isHadSpecial(kBarsFirstStrike)) seidCounters.erase(kBarsFirstStrike);
    updateActorBuff(gained, nullptr, nullptr, false);
    redrawStates(*this);
    return 0;
}

void HistoryActor::hurtHpAndShield(int delta) {
    if (delta >= 0) return;
    const int absorbed = std::clamp(defShield, 0, -delta);
    if (absorbed) defShield -= absorbed;
    loseHp(*this, -delta - absorbed);
}
