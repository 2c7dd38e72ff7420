#pragma once

#include "script/Script.h"

// The commands on the flags and variables of a scenario.

// A number, or the variable that holds it.
struct ScriptOperand {
    void read(ScriptReader& in);
    int value() const;

    int kind = 0;
    int number = 0;
};

// Changes a variable by an operand.
class ScriptValueOperation : public Script {
public:
    void initPara(ScriptReader& in) override;
    int HandleScript() override;

    int getNum2() const { return operand.value(); }
    // Whether the variable simply becomes the operand.
    bool setsVariable() const { return targetKind == kVariableTarget && operation == kSet; }

    int targetIndex = 0;

private:
    enum { kVariableTarget = 2 };
    enum { kAdd, kSubtract, kSet, kMultiply, kDivide, kRemainder };

    int64_t resultOf(int64_t x, int64_t y) const;

    int targetKind = 0;
    int operation = 0;
    ScriptOperand operand;
};
