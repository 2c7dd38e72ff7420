// Two plain generals face to face, whose figures make a base damage of 100 for a blow and
// of 99 for a skill, so that a percent shows as about a point.
#pragma once

#include "battle/rules/SingleGainRules.h"
#include "model/ActorBuff.h"
#include "tests/battle/Battlefield.h"

class Encounter : public Battlefield {
protected:
    static constexpr int kAny = 9999; // the class of every effect type

    struct Effect {
        int type;
        std::vector<int> parameters = {};
        int width = 0; // 0: one group
    };
    using Effects = std::vector<Effect>;

    Encounter() { meet(); }

    // Starts anew.
    void meet() {
        clearField();
        BattleActor::clearMoveList();
        BattleControler::auto_run = 0;
        nextHeroId = 1;
        a = &soldier(own(4, 4));
        t = &soldier(enemy(5, 4));
        a->level = 11;
        a->curPower = 400;
        t->curDefence = 200;
        a->curIntelligence = 400;
        t->curIntelligence = 80;
        action = ActionGain();
        action.move = {4, 4};
        marks.clearMarks();
        skill = SkillAttr();
        skill.type = 2;
        skill.skill_type = 905; // that weather and terrain leave alone
        skill.power = skill.hit_per = 100;
        skill.atk_type = {{1, 1}};
    }

    static HistoryActor& soldier(HistoryActor& general) {
        general.setJobId(0);
        general.consultedSeids.clear();
        general.maxHp = general.curHp = kPlainHp;
        general.maxMp = general.curMp = kPlainMp;
        general.hidden = 0;
        vxData->m_mDicHero[general.actorId]->hero_type = 0;
        return general;
    }
    static void makeArcher(HistoryActor& general) { general.setJobId(10); }

    // The sample game lacks many types, so their records are made here.
    static void equip(HistoryActor& general, const Effects& effects) {
        static std::map<int, SeidType> records;
        for (const Effect& effect : effects) {
            give(general, effect.type, effect.parameters);
            SeidType& record = records[effect.type];
            if (const SeidType* known = vxData->m_mSeidType[effect.type]) record = *known;
            record.seidClass = kAny;
            record.groupWidth = effect.width ? effect.width : static_cast<int>(effect.parameters.size());
            vxData->m_mSeidType.slot(effect.type) = &record;
        }
    }

    static void putIn(HistoryActor& general, std::initializer_list<int> buffIds) {
        for (const int buffId : buffIds) general.updateActorBuff({{buffId, 1}}, nullptr, nullptr, false);
    }

    // He has walked so many steps to his cell.
    void walk(int steps) {
        BattleActor::moveList = new DList<MovePath>(true);
        auto* way = new MovePath(action.move.x, action.move.y, steps);
        for (int step = 0; step < steps; ++step) way->path.addElement(new DPoint);
        BattleActor::moveList->addElement(way);
        BattleActor::move_index = 0;
    }

    static void nextRollIs(int roll) {
        unsigned seed = 0;
        do srand(++seed);
        while (rand() % 100 != roll);
        srand(seed);
    }

    static int drawsOf(const std::function<void()>& run) {
        srand(7);
        run();
        const int next = rand();
        srand(7);
        int draws = 0;
        while (rand() != next) ++draws;
        return draws;
    }

    ActionSingleGain blow() { return *CalcAttackSingleGain(a, t, &action, false, 0, 0, marks); }
    ActionSingleGain cast() { return *CalcSkillSingleGain(a, t, &skill, &action, false, marks); }

    struct Case {
        const char* name;
        int expected;
        Effects ofAttacker = {};
        Effects ofTarget = {};
        std::function<void()> arrange = [] {};
        int line = __builtin_LINE(); // where the case is written
        const char* file = __builtin_FILE();
    };

    // A failure names the line of the call as well.
    void check(const std::vector<Case>& cases, const std::function<int()>& figure, const char* file = __builtin_FILE(),
               int line = __builtin_LINE()) {
        const testing::ScopedTrace caller(file, line, "in this table");
        for (const Case& one : cases) {
            const testing::ScopedTrace here(one.file, one.line, one.name);
            meet();
            one.arrange();
            equip(*a, one.ofAttacker);
            equip(*t, one.ofTarget);
            EXPECT_EQ(figure(), one.expected);
        }
    }

    using Ids = std::map<int, int>;

    HistoryActor* a = nullptr;
    HistoryActor* t = nullptr;
    ActionGain action;
    ActionMarks marks;
    SkillAttr skill;
};
