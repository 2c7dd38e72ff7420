// Special effects as tables: a row says whose effect calls which function, and the
// order of the rows is the order of the rules.
#pragma once

#include "battle/rules/Params.h"

// Whose effect a row asks for. Files with tables say `using enum Holder`.
enum class Holder {
    attacker,
    target,
    always, // the row runs in any case, with empty parameters, and asks for itself
    caster = attacker,
    general = attacker, // where only one takes part
};

// The usual base of a context, which holds what one computation works on.
struct Parties {
    HistoryActor& attacker; // who acts, be it with weapon, skill or item
    HistoryActor& target;

    Params effectOf(Holder holder, int type) const { return {holder == Holder::target ? target : attacker, type}; }
};

// Any context will do that has an effectOf like that of Parties.
template <class Context>
struct Rule {
    Holder holder;
    int effect;
    void (*run)(Context& context, const Params& parameters);
};

template <class Context, size_t count>
void runRules(Context& context, const Rule<Context> (&rules)[count]) {
    for (const Rule<Context>& rule : rules) {
        if (rule.holder == Holder::always)
            rule.run(context, Params());
        else if (const Params parameters = context.effectOf(rule.holder, rule.effect))
            rule.run(context, parameters);
    }
}

// Puts a rule that is written for a base of the context into a table: shared<evadeByClass>.
template <auto rule, class Context>
void shared(Context& context, const Params& parameters) {
    rule(context, parameters);
}
