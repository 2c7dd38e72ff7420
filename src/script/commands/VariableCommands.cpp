/*
 * Commands that set, change, copy and compare the flags and variables of a scenario. Operands are
 * read as a kind and a number and looked up only when the command runs, so they see the variable's
 * value at that moment. Arithmetic is done in 64 bits and then cut to a short for storage. Another
 * command moves values between a variable and a general's property, in the direction its
 * parameters give.
 */
#include "script/commands/VariableCommands.h"

#include "battle/records/WinConditionTool.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/commands/GeneralProperties.h"

void ScriptOperand::read(ScriptReader& in) {
    kind = in.shortValue();
    number = in.intValue();
}

// Kind 4 with number 12 gives variable 12, kind 2 gives entry 12 of scriptInts, and any other kind
// gives 12 itself. A number outside scriptInts gives 0.
int ScriptOperand::value() const {
    enum { kLongVariable = 2, kVariable = 4 };
    if (kind == kVariable) return scriptVariable(number);
    if (kind != kLongVariable) return number;
    return number >= 0 && number < std::ssize(history->scriptInts) ? static_cast<int>(history->scriptInts[number]) : 0;
}

void ScriptValueOperation::initPara(ScriptReader& in) {
    targetKind = in.shortValue();
    targetIndex = in.intValue();
    operation = in.shortValue();
    operand.read(in);
}

// A target of another kind is left alone, and the script goes on. The cast keeps the low 16 bits,
// so 30000 + 10000 is stored as -25536.
int ScriptValueOperation::HandleScript() {
    if (targetKind == kVariableTarget)
        setScriptVariable(targetIndex, static_cast<short>(resultOf(scriptVariable(targetIndex), getNum2())));
    return kDone;
}

// Operands can be full ints, so a product such as 30000 * 100000 would not fit in an int. An
// unknown operation gives x back, which leaves the variable as it was.
int64_t ScriptValueOperation::resultOf(int64_t x, int64_t y) const {
    switch (operation) {
    case kAdd: return x + y;
    case kSubtract: return x - y;
    case kSet: return y;
    case kMultiply: return x * y;
    // Division by zero gives 0, while the remainder by zero keeps x. Otherwise both round toward
    // zero: -17 by 5 gives -3 and -2.
    case kDivide: return y ? x / y : 0;
    case kRemainder: return y ? x % y : x;
    default: return x;
    }
}

namespace {

class ScriptInitValue : public Script {
public:
    int HandleScript() override {
        clearBattleFlags();
        return kDone;
    }
};

// A flag that is set can also be one of the war's conditions.
class ScriptSetValue : public Script {
public:
    void initPara(ScriptReader& in) override {
        flag = in.lowHalf();
        value = in.shortValue() != 0;
    }

    int HandleScript() override {
        setScriptFlag(flag, value);
        // Clearing a flag does not touch the conditions.
        if (value) WinConditionTool::getInstance()->AddScriptCodeElem(flag);
        return kDone;
    }

private:
    int flag = 0;
    bool value = false;
};

// Its comparisons are numbered differently from those of comparisonHolds(): 0 is equal, 1 at
// least, 2 at most. An unknown number fails.
class ScriptTestValuePlus : public Script {
public:
    void initPara(ScriptReader& in) override {
        left.read(in);
        comparison = in.shortValue();
        right.read(in);
    }

    int HandleScript() override {
        enum { kEqual, kAtLeast, kAtMost };
        const int a = getNum1(), b = getNum2();
        return conclude((comparison == kEqual && a == b) || (comparison == kAtLeast && a >= b) ||
                        (comparison == kAtMost && a <= b));
    }

private:
    int getNum1() const { return left.value(); }
    int getNum2() const { return right.value(); }

    ScriptOperand left;
    int comparison = 0;
    ScriptOperand right;
};

// Reads a property of a general into a variable, or writes the variable into it.
class ScriptValueIntValuation : public Script {
public:
    void initPara(ScriptReader& in) override {
        variable = in.intValue();
        // Zero copies from the general to the variable, anything else from the variable to the
        // general.
        reads = in.shortValue() == 0;
        general = in.shortValue();
        property = in.shortValue();
    }

    // If there is no value to read, the variable keeps its old one instead of becoming 0.
    int HandleScript() override {
        if (!reads)
            valuation2();
        else if (const std::optional<int> value = valuation1())
            setScriptVariable(variable, *value);
        return kDone;
    }

private:
    // Two properties that are not the general's own.
    enum { kItemsHeld = 16, kOwnListPlace = 28 };
    // The item variable counts from here: 10001 is item 0 and 10004 is item 3.
    static constexpr int kFirstCountedItem = 10001;

    // The two special properties are tried first because they need no general to be found.
    // Property 16 counts goods only for general -1 and an item number of at least 10001; otherwise
    // it is read from the general like the rest.
    std::optional<int> valuation1() const {
        const int actorId = resolveActorId(general);
        const int item = scriptVariable(kCountedItemVariable) - kFirstCountedItem;
        if (general == -1 && property == kItemsHeld && item >= 0) return history->getGoodsNum(item);
        if (property == kOwnListPlace) return lookUpOwnList(actorId);
        HistoryActor* const who = scriptGeneral(actorId);
        return who ? readProperty(*who, property) : std::nullopt;
    }

    // Without such a general nothing is written.
    void valuation2() const {
        if (HistoryActor* const who = scriptGeneral(resolveActorId(general)))
            writeProperty(*who, property, scriptVariable(variable));
    }

    // The general at a place, or the place of a general.
    static std::optional<int> lookUpOwnList(int number) {
        const auto own = armyOf(kOwnCamp);
        const bool isPlace = scriptVariable(kByPositionVariable) == 1;
        for (int place = 0; place < std::ssize(own); ++place) {
            const int actorId = own[place]->actorId;
            // With actors 0, 12 and 7 in the army, number 1 gives 12 when looking up by place, and
            // number 12 gives 1 when looking up by actor.
            if (number == (isPlace ? place : actorId)) return isPlace ? actorId : place;
        }
        // Not in the army: the caller then leaves the variable unchanged.
        return {};
    }

    int variable = 0;
    bool reads = true;
    int general = 0;
    int property = 0;
};

const CommandFamily kFamily{
    command<ScriptInitValue>(10),          command<ScriptSetValue>(11),       command<ScriptValueOperation>(119),
    command<ScriptValueIntValuation>(120), command<ScriptTestValuePlus>(121),
};

} // namespace
