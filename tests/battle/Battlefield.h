// A battle without a screen: a map and generals in the game state, on the sample tables.
#pragma once

#include "battle/ai/BattleAI.h"
#include "battle/flow/BattleControler.h"
#include "battle/view/BattleActor.h"
#include "battle/view/MapElem.h"
#include "tests/model/ModelTest.h"

class Battlefield : public ModelTest {
protected:
    enum { kPlainAbility = 100, kPlainHp = 1000, kPlainMp = 100 };

    // Starts with 12 x 12 cells of open ground.
    Battlefield() {
        constexpr int kBattleScreen = 3;
        history->activeScreenId = kBattleScreen;
        history->turnSide = 0;
        history->curActor = nullptr;
        drawMap(std::vector<std::string>(12, std::string(12, '.')));
        seedDice(1);
    }
    ~Battlefield() override {
        BattleActor::clearMoveList();
        BattleControler::auto_run = 0;
        history->mapElems.removeAllElements();
    }

    // '#' is a wall, everything else a plain; there is no fog.
    static void drawMap(const std::vector<std::string>& rows) {
        ModelTest::drawMap(rows);
        history->fogGrid.assign(rows.size(), std::vector<unsigned char>(rows[0].size()));
    }

    static void seedDice(unsigned seed) { srand(seed); }

    // A general of round figures without skills and effects. Hero ids are dealt out from 1 on,
    // and all get the job of the first hero, who strikes the eight cells around him.
    HistoryActor& own(int x, int y) { return plain(0, x, y); }
    HistoryActor& ally(int x, int y) { return plain(1, x, y); }
    HistoryActor& enemy(int x, int y) { return plain(2, x, y); }

    HistoryActor& plain(int camp, int x, int y) {
        while (!history->actorMap.count(nextHeroId - 1) || !vxData->m_mDicHero[nextHeroId - 1]) ++nextHeroId;
        HistoryActor& general = field(nextHeroId++, camp, x, y);
        general.setJobId(history->actorMap.at(0)->GetActorInitialJob());
        general.seidMap.clear();
        general.clearRangeEffect();
        for (auto* bonuses : {&general.equipBonus, &general.effectFlat, &general.effectPercent, &general.effectTenths})
            std::fill(std::begin(*bonuses), std::end(*bonuses), 0);
        general.skills.clear();
        general.extraSkills.clear();
        general.basePower = general.baseIntelligence = general.baseDefence = kPlainAbility;
        general.baseExplosion = general.baseFortune = kPlainAbility;
        general.curPower = general.curIntelligence = general.curDefence = kPlainAbility;
        general.curExplosion = general.curFortune = kPlainAbility;
        general.baseHp = general.maxHp = general.curHp = kPlainHp;
        general.baseMp = general.maxMp = general.curMp = kPlainMp;
        general.hidden = 0;
        general.aiType = 1;
        return general;
    }

    // Gives him an effect type with these parameters, whatever rows the tables have.
    static void give(HistoryActor& general, int effectType, const std::vector<int>& parameters = {}) {
        auto& held = general.seidMap[effectType];
        held.clear();
        for (const int parameter : parameters) held.emplace(static_cast<int>(held.size()), parameter);
    }

    static SkillAttr* skillOf(int skillId) { return vxData->skillById(skillId); }

    // Makes him the one who acts, with his move list; point 0 is his own cell.
    void activate(HistoryActor& general) {
        history->curActor = &general;
        ai.GenerateMoveList(&general, false);
    }

    BattleAI ai;
    int nextHeroId = 1;
};
