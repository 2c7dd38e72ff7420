// Candidates of the normal attack.
#include "battle/ai/BattleAI.h"

#include "battle/ai/Aiming.h"
#include "battle/flow/BattleControler.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Params.h"
#include "battle/rules/SingleGainRules.h"
#include "battle/view/BattleActor.h"
#include "data/EffectTypes.h"

using namespace aiming;

namespace {

// Builds the candidates of a normal attack from one standing cell. GenerateAttackGainList goes
// through the attacker's attack offsets and has GetAttackGain make a candidate for a cell that
// holds a target. There BlowPattern appends an entry for a general the blow reaches, and
// addShockWave then adds those around the hit cell. The wave must come after the pattern, since it
// starts from the lastFound that the pattern leaves behind. Whether the target strikes back and
// who joins a pincer are settled last, before the candidate moves into gainList. Losses are
// negative in gain_hp and positive in hitHp.
constexpr int kHarderOnBystanders = 261;
constexpr int kCountsLine = 262;
constexpr int kPierces = 870;
constexpr int kStrikesWeakestToo = 2014;

constexpr int kBystanderPercent = 80;
constexpr int kShockWaveLoss = 100;

// A negative count in the range table is a code for a line, whose length includes the hit cell: -4
// gives 3 cells. A code that is not listed gives 0, so strikeLine looks at no cell and adds no
// entry.
int lineLengthOf(const RangeData& area) {
    switch (area.count) {
    case -3: return 6;
    case -4: return 3;
    case -6: return 2;
    case -8: return 4;
    default: return 0;
    }
}

// The key is the number of ids held so far, so generals are numbered from 0 in the order they are
// noted.
void note(ActionGain::Ids& actorIds, const HistoryActor& general) {
    actorIds.emplace(static_cast<int>(actorIds.size()), general.actorId);
}

// Whom one blow reaches. It appends an entry for each of them to the candidate.
class BlowPattern {
public:
    // The move and hit cells of the candidate must be set already, because the direction of the
    // blow is worked out here.
    BlowPattern(BattleAI& ai, HistoryActor& attacker, ActionGain& gain, bool show)
        : ai(ai), attacker(attacker), gain(gain), show(show), step(direction(gain.move, gain.hit)) {}

    // The first two patterns replace the weapon's range and return at once, so kStrikesAround adds
    // its blows only after an area or a line.
    void strike() {
        if (const Params row(attacker, kStrikesRow); row) return strikeRow(row[0]);
        if (const Params pierce(attacker, kPierces); pierce) return strikeThrough(pierce[0], pierce[1]);
        // The hit effect id counts from 1 and the table from 0. The same holds for the row passed
        // to strikeAround.
        const RangeData& area = vxData->m_aMpRange[attacker.getJobHitEffectId() - 1];
        if (area.count > 0)
            strikeArea(area);
        else
            strikeLine(lineLengthOf(area));
        if (const Params around(attacker, kStrikesAround); around) strikeAround(around[0] - 1, around[1]);
    }

    // Who stood on the cell that was looked at last. Rows and piercing blows leave it null.
    const HistoryActor* lastFound = nullptr;

private:
    // His unit shows the first forecast that reaches him.
    EntryPtr weigh(HistoryActor& target, int lineCount = 0) {
        BattleActor* unit = show ? BattleControler::getBattleActor(target.actorId) : nullptr;
        // Checked before the blow is calculated, so it tells whether an earlier forecast already
        // occupies the unit. If one does, shownOn is null and strikeThrough leaves that preview
        // alone.
        shownOn = unit && !unit->hpPreview && !unit->mpPreview ? unit : nullptr;
        return CalcAttackSingleGain(&attacker, &target, &gain, show, 0, lineCount, ai);
    }

    // An empty cell overwrites lastFound with null. After a line of three cells with an opponent
    // on the first alone, lastFound is null and no shock wave follows.
    HistoryActor* lookAt(DPoint cell) {
        HistoryActor* opponent = opponentOn(cell, attacker);
        lastFound = opponent;
        return opponent;
    }

    // Counts from the hit cell itself. It is a separate pass because the total is needed before
    // the first target is weighed.
    int opponentsInLine(int length) {
        int count = 0;
        for (int i = 0; i < length; ++i) count += opponentOn(shifted(gain.hit, step, i), attacker) != nullptr;
        return count;
    }

    // A spreading blow puts the target in both id lists, a wider blow in hitActorIds alone.
    void noteReached(const HistoryActor& target) {
        const bool spreads = attacker.isHadSpecial(kSpreadingBlow);
        if (spreads || attacker.isHadSpecial(kWiderBlow)) note(gain.hitActorIds, target);
        if (spreads) note(gain.spreadActorIds, target);
    }

    // The percent comes on top of the present loss: -50 with 20 percent more becomes -60.
    void hitBystanderHarder(ActionSingleGain& entry) {
        if (const Params more(*ai.actor, kHarderOnBystanders); more) entry.gain_hp += percentOf(entry.gain_hp, more[0]);
    }

    void strikeRow(int axis) {
        enum { alongX = 1, alongY };
        // Axis 1 gives the step (1, 0) and axis 2 gives (0, 1). Another value gives (0, 0), which
        // has no neighbours to offer.
        const DPoint beside{axis == alongX, axis == alongY};
        // The hit cell goes first, so that the aimed-at opponent, if there is one, supplies the
        // first entry and hitHp.
        for (const int offset : {0, -1, 1}) {
            // Without a proper axis the three offsets would all fall on the hit cell and strike
            // the same opponent again.
            if (offset != 0 && axis != alongX && axis != alongY) return;
            HistoryActor* target = opponentOn(shifted(gain.hit, beside, offset), attacker);
            if (!target) continue;
            EntryPtr entry = weigh(*target);
            testKill(gain, entry->gain_hp, *target);
            // Must be asked before the entry is added, as the list is no longer empty afterwards.
            if (gain.singleGains.empty()) gain.hitHp = -entry->gain_hp;
            note(gain.hitActorIds, *target);
            addCounted(gain, std::move(entry));
        }
    }

    void strikeThrough(int length, int percentLost) {
        // Counted up front, because the first target's forecast already depends on how many stand
        // in the line.
        const int lineCount = opponentsInLine(length);
        for (int i = 0; i < length; ++i) {
            HistoryActor* target = opponentOn(shifted(gain.hit, step, i), attacker);
            if (!target) continue;
            if (i > 0) note(gain.hitActorIds, *target);
            EntryPtr entry = weigh(*target, lineCount);
            // A lone opponent takes the full blow. With two or more, a loss of -100 and 20 percent
            // lost give spared = -20, and the entry becomes -80.
            if (lineCount >= 2) {
                const int spared = percentOf(entry->gain_hp, percentLost);
                entry->gain_hp -= spared;
                // The preview was made from the full loss, so it is corrected by the same amount
                // to agree with the entry.
                if (shownOn) shownOn->hpPreview -= spared;
            }
            // Tested after the reduction, so a blow counts as a kill by the lowered loss.
            testKill(gain, entry->gain_hp, *target);
            if (i == 0) gain.hitHp = -entry->gain_hp;
            addCounted(gain, std::move(entry));
        }
    }

    void strikeArea(const RangeData& area) {
        for (const DPoint cell : CellsAround(gain.hit, area)) {
            // Cells beyond the map are skipped without touching lastFound.
            HistoryActor* target = liesOnMap(cell) ? lookAt(cell) : nullptr;
            if (!target) continue;
            EntryPtr entry = weigh(*target);
            testKill(gain, entry->gain_hp, *target);
            // Whoever is found first takes the full blow and sets hitHp; those found later count
            // as bystanders.
            if (gain.singleGains.empty())
                gain.hitHp = -entry->gain_hp;
            else
                scaleForBystander(*entry);
            noteReached(*target);
            addCounted(gain, std::move(entry));
            if (area.count == 1) strikeWeakestBeside(*target);
        }
    }

    // A change of exactly one point, up or down, is not scaled, and its MP change is left alone
    // too. Otherwise -50 becomes -40 at the usual 80 percent, unless a spreading blow brings its
    // own percent.
    void scaleForBystander(ActionSingleGain& entry) {
        if (std::abs(entry.gain_hp) != 1) {
            const Params spread(attacker, kSpreadingBlow);
            scale(entry, spread ? spread[1] : kBystanderPercent);
        }
        hitBystanderHarder(entry);
    }

    static void scale(ActionSingleGain& entry, int percent) {
        entry.gain_hp = percentOf(entry.gain_hp, percent);
        entry.gain_mp = percentOf(entry.gain_mp, percent);
    }

    // Without the effect weakest stays null, so share can be read further down. The gains are
    // shown after the scaling, so that the forecast has the reduced figures.
    void strikeWeakestBeside(HistoryActor& target) {
        const Params share(attacker, kStrikesWeakestToo);
        HistoryActor* weakest = share ? target.getActorByType(kStrikesWeakestToo) : nullptr;
        if (!weakest) return;
        EntryPtr entry = weigh(*weakest);
        scale(*entry, share[0]);
        showGains(addCounted(gain, std::move(entry)));
    }

    void strikeLine(int length) {
        // Zero tells the calculation nothing about the line; the opponents are counted just for
        // attackers with this effect.
        const int lineCount = attacker.isHadSpecial(kCountsLine) ? opponentsInLine(length) : 0;
        for (int i = 0; i < length; ++i) {
            HistoryActor* target = lookAt(shifted(gain.hit, step, i));
            if (!target) continue;
            if (i > 0) noteReached(*target);
            EntryPtr entry = weigh(*target, lineCount);
            testKill(gain, entry->gain_hp, *target);
            // hitHp is set by the general on the hit cell alone. When that cell is empty, those
            // behind him are still struck but hitHp is not touched.
            if (i == 0)
                gain.hitHp = -entry->gain_hp;
            else
                hitBystanderHarder(*entry);
            addCounted(gain, std::move(entry));
        }
    }

    // Only the kill test takes the percent here: the resolution lowers the loss itself.
    void strikeAround(int row, int percent) {
        // The ring lies around the cell the attacker strikes from, not around the hit cell.
        for (const DPoint cell : CellsAround(gain.move, vxData->m_aMpRange[row])) {
            HistoryActor* target = liesOnMap(cell) ? lookAt(cell) : nullptr;
            // The main blow has dealt with the hit cell already, so it is left out to avoid a
            // second entry for the same general.
            if (!target || isSame(cell, gain.hit)) continue;
            EntryPtr entry = weigh(*target);
            testKill(gain, percentOf(entry->gain_hp, percent), *target);
            note(gain.aroundActorIds, *target);
            addCounted(gain, std::move(entry));
        }
    }

    BattleAI& ai;
    HistoryActor& attacker;
    ActionGain& gain;
    const bool show;
    const DPoint step;              // along a line, away from the attacker
    BattleActor* shownOn = nullptr; // who shows what was weighed last; null when he shows another forecast
};

// A general without an occupation takes no part in pincers.
bool joinsPincers(HistoryActor& general) {
    const OccupationType* jobClass = general.getOccupationType();
    return jobClass && jobClass->is_besiege != 0;
}

// Standing next to the target is not enough: the partner's own attack area must cover it, and he
// must be alive with his action still to come.
bool canJoinPincer(HistoryActor& partner, DPoint target) {
    return distanceBetween(cellOf(partner), target) == 1 && partner.isAttackArea(target.x, target.y, false, nullptr) &&
           !partner.action_finished() && joinsPincers(partner) && partner.GetCurHp() > 0;
}

} // namespace

// Passing clear = false lets candidates from several standing cells gather in one list. If the
// index yields no cell, nothing is added.
void BattleAI::GenerateAttackGainList(int pointIndex, bool clear) {
    if (clear) ClearGainList();
    const std::optional<DPoint> move = movePoint(pointIndex);
    if (!move) return;
    for (const auto& [_, offset] : actor->getAttackAreaPoint()) {
        const DPoint hit = shifted(*move, {offset.first, offset.second});
        HistoryActor* target = targetOn(hit, *actor);
        if (!target) continue;
        GainPtr gain = GetAttackGain(move->x, move->y, hit.x, hit.y, nullptr, true, pointIndex);
        gain->canCounter = strikesBackAt(*target, *move);
        GeneratePincerAttackGain(gain.get());
        gainList.push_back(std::move(gain));
    }
}

GainPtr BattleAI::GetAttackGain(int moveX, int moveY, int hitX, int hitY, HistoryActor* attacker, bool show,
                                int pointIndex) {
    // Called before an actor is chosen, it adopts the attacker, since the code below reads actor.
    // One of the two must therefore be set.
    if (!actor) actor = attacker;
    HistoryActor& striker = attacker ? *attacker : *actor;
    GainPtr gain = newCandidate({moveX, moveY}, {hitX, hitY});
    // A negative index, which names no point of the move list, is stored as 0.
    gain->pointIndex = std::max(pointIndex, 0);
    BlowPattern pattern(*this, striker, *gain, show);
    pattern.strike();
    addShockWave(*gain, striker, gain->hit, pattern.lastFound);
    return gain;
}

// It needs both the effect and a general found last by the blow, who is himself left out of the
// wave.
void BattleAI::addShockWave(ActionGain& gain, HistoryActor& striker, DPoint centre, const HistoryActor* spared) {
    const Params wave(striker, kShockWave);
    if (!wave || !spared) return;
    for (const DPoint cell : CellsAround(centre, vxData->m_aAtkRange[wave[1] - 1])) {
        HistoryActor* target = opponentOn(cell, *actor);
        if (!target || target == &striker || target == spared) continue;
        EntryPtr entry = CalcAttackSingleGain(actor, target, &gain, true, 0, 0, *this);
        // The loss is fixed at 100 whatever the calculation gave; the call above fills the rest of
        // the entry.
        entry->gain_hp = -kShockWaveLoss;
        showHpGain(*target, entry->gain_hp);
        addCounted(gain, std::move(entry));
    }
}

// It starts from the first target, so the blow must have been listed before. Ids are stored one
// higher than the actor ids, and without a partner pincerMap stays unset.
void BattleAI::GeneratePincerAttackGain(ActionGain* gain) {
    const HistoryActor* target = gain->firstTarget();
    if (!target || distanceBetween(gain->move, gain->hit) > 1 || !joinsPincers(*actor)) return;
    Pincer pincer{actor->actorId + 1, target->actorId + 1};
    for (HistoryActor* partner : generalsOnField(sideOfCamp(actor->camp)))
        if (partner != actor && canJoinPincer(*partner, cellOf(*target)))
            pincer.partners.push_back(partner->actorId + 1);
    if (!pincer.partners.empty()) gain->pincerMap = std::move(pincer);
}
