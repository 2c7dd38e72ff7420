// The commands that test, set and copy what a general is worth.
#include "battle/rules/Figures.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/Units.h"
#include "script/commands/FlowCommands.h"
#include "script/commands/TestCommands.h"

namespace {

struct Ability {
    int number;
    int HistoryActor::*current;
    int HistoryActor::*base;
};

// In the order of scene files, which put defence second.
constexpr Ability kAbilities[kFiveAbilities] = {
    {kPower, &HistoryActor::curPower, &HistoryActor::basePower},
    {kDefence, &HistoryActor::curDefence, &HistoryActor::baseDefence},
    {kIntelligence, &HistoryActor::curIntelligence, &HistoryActor::baseIntelligence},
    {kExplosion, &HistoryActor::curExplosion, &HistoryActor::baseExplosion},
    {kFortune, &HistoryActor::curFortune, &HistoryActor::baseFortune},
};

// A general's figures by number. The test and the setter agree on all but the two of MP.
enum Figure { kFirstCurrent = 0, kBaseHp = 5, kCurrentHp = 7, kLevel = 9, kFirstBase = 10, kHeadState = 15 };
enum { kRefitsHp = 1, kRefitsMp, kRefitsBoth }; // for resetHpOrMp

// The ability that a number names when five of them begin at `first`.
const Ability* abilityAt(int number, int first) {
    return number >= first && number < first + kFiveAbilities ? &kAbilities[number - first] : nullptr;
}

// Null for a number that names nothing, and for those of MP.
int* figureOf(HistoryActor& general, int figure) {
    if (const Ability* ability = abilityAt(figure, kFirstCurrent)) return &(general.*ability->current);
    if (const Ability* ability = abilityAt(figure, kFirstBase)) return &(general.*ability->base);
    switch (figure) {
    case kBaseHp: return &general.baseHp;
    case kCurrentHp: return &general.curHp;
    case kLevel: return &general.level;
    case kHeadState: return &general.headState;
    default: return nullptr;
    }
}

// Holds when a general, or any of a group, has such a figure; also when there is nobody to ask.
class ScriptTestActorState : public Script {
public:
    void initPara(ScriptReader& in) override {
        actorId = in.shortValue();
        namesGroup = actorId >= kAnyone && actorId <= kCurrentGeneral;
        quantity = in.shortValue();
        value = static_cast<unsigned short>(in.lowHalf());
        comparison = in.shortValue();
    }

    int HandleScript() override {
        const std::vector<HistoryActor*> asked = generals();
        return conclude(asked.empty() || std::any_of(asked.begin(), asked.end(), [this](HistoryActor* general) {
                            return !general || TestOneActorState(*general);
                        }));
    }

private:
    enum Group { kAnyone = 1024, kOwnSide, kEnemySide };
    enum { kBaseMp = 6, kCurrentMp = 8 };

    std::vector<HistoryActor*> generals() {
        if (!namesGroup) {
            actorId = static_cast<short>(resolveActorId(actorId));
            return {scriptGeneral(actorId)};
        }
        if (actorId == kCurrentGeneral) return {history->curActor};
        if (actorId == kEnemySide) return armiesOf({kEnemyCamp});
        if (armyOf(kOwnCamp).empty()) return {};
        return actorId == kOwnSide ? armiesOf({kOwnCamp, kFriendCamp}) : allArmies();
    }

    std::optional<int> quantityOf(HistoryActor& general) const {
        if (const Ability* ability = abilityAt(quantity, kFirstBase)) return general.GetAllBaseAbility(ability->number);
        if (quantity == kBaseMp) return general.GetBaseMp();
        if (quantity == kCurrentMp) return general.GetCurMp();
        if (const int* figure = figureOf(general, quantity)) return *figure;
        return std::nullopt;
    }

    bool TestOneActorState(HistoryActor& general) const {
        constexpr int kBelow = 1;
        const std::optional<int> actual = quantityOf(general);
        if (!actual) return true;
        // "Is running low" is not said of one who has nothing left.
        if ((quantity == kCurrentHp || quantity == kCurrentMp) && comparison == kBelow && *actual <= 0) return false;
        return comparisonHolds(comparison, *actual, value);
    }

    short actorId = 0;
    bool namesGroup = false; // as written: an id from a variable never does
    short quantity = 0;
    int value = 0;
    short comparison = 0;
};

class ScriptSetActorAbility : public Script {
public:
    void initPara(ScriptReader& in) override {
        actorId = in.shortValue();
        ability = in.shortValue();
        operation = in.shortValue();
        value = in.lowHalf();
    }

    int HandleScript() override {
        HistoryActor* const general = scriptGeneral(actorId);
        if (!general) return kDone;
        general->scriptChanged = 1;
        if (operation < kSet || operation > kSubtract) return kDone;
        if (ability == kCurrentHp)
            changeWithin(general->curHp, maxHpOf(*general));
        else if (ability == kCurrentMp)
            changeWithin(general->curMp, maxMpOf(*general));
        else if (int* figure = ability == kBaseMp ? &general->baseMp : figureOf(*general, ability))
            change(*figure);
        if (ability == kBaseHp) general->resetHpOrMp(kRefitsHp, false);
        if (ability == kBaseMp) general->resetHpOrMp(kRefitsMp, false);
        return kDone;
    }

private:
    enum Operation { kSet, kAdd, kSubtract };
    enum { kCurrentMp = 6, kBaseMp = 8 };

    void change(int& figure) const {
        figure = operation == kSet ? value : operation == kAdd ? figure + value : figure - value;
    }

    void changeWithin(int& figure, int maximum) const {
        change(figure);
        if (operation == kAdd) figure = std::min(figure, maximum);
        figure = std::max(figure, 0);
    }

    short actorId = 0;
    short ability = 0;
    short operation = 0;
    short value = 0;
};

// Generals rise only by experience; the parameters are passed over.
using ScriptActorLevelUp = ScriptWithoutEffect<10>;

// The base of the two commands that copy from one general to another.
class CopyCommand : public Script {
public:
    void initPara(ScriptReader& in) override {
        sourceId = in.shortValue();
        destinationId = in.shortValue();
    }

    int HandleScript() override {
        HistoryActor* const source = scriptGeneral(sourceId);
        HistoryActor* const destination = scriptGeneral(destinationId);
        if (!source || !destination) return kDone;
        destination->scriptChanged = 1;
        copy(*source, *destination);
        return kDone;
    }

private:
    virtual void copy(HistoryActor& source, HistoryActor& destination) const = 0;

    short sourceId = 0;
    short destinationId = 0;
};

class ScriptActorAbilityCopy : public CopyCommand {
    void copy(HistoryActor& source, HistoryActor& destination) const override {
        for (const Ability& ability : kAbilities) {
            destination.*ability.current = source.*ability.current;
            destination.*ability.base = source.GetAllBaseAbility(ability.number);
        }
        destination.baseHp = source.baseHp;
        destination.baseMp = source.baseMp;
        destination.level = source.level;
        destination.exp = source.exp;
        destination.resetHpOrMp(kRefitsBoth, false);
    }
};

class ScriptAbilityChooseCopy : public CopyCommand {
public:
    void initPara(ScriptReader& in) override {
        CopyCommand::initPara(in);
        what = in.intValue();
    }

private:
    void copy(HistoryActor& source, HistoryActor& destination) const override {
        constexpr int kFirstCurrentPair = 17, kFirstBaseAbility = 33; // two numbers name each current ability
        static const std::map<int, int> kSlots = {{46, 0}, {49, 1}, {52, 2}};
        if (what < kFirstCurrentPair) return;
        if (const Ability* current = abilityAt((what - kFirstCurrentPair) / 2, 0))
            destination.*current->current = source.*current->current;
        else if (const Ability* base = abilityAt(what, kFirstBaseAbility))
            destination.*base->base = source.GetAllBaseAbility(base->number);
        else if (const auto slot = kSlots.find(what); slot != kSlots.end())
            destination.equipSlots[slot->second]->setGoods(source.equipSlots[slot->second]);
    }

    int what = 0;
};

const CommandFamily kFamily{
    command<ScriptTestActorState>(54),    command<ScriptSetActorAbility>(56),    command<ScriptActorLevelUp>(57),
    command<ScriptActorAbilityCopy>(108), command<ScriptAbilityChooseCopy>(112),
};

} // namespace
