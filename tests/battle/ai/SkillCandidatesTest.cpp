#include "battle/ai/SkillForecasts.h"
#include "tests/battle/ai/AiTest.h"

namespace {

// The caster stands on (2, 5).
class SkillCandidates : public AiTest {
protected:
    enum { kCharge = 53, kLeap = 65, kWoodenBeast = 95, kMerge = 97, kSplit = 98, kBossFlames = 100 };

    SkillCandidates() { activate(caster); }

    GainPtr cast(SkillAttr& skill, int x, int y) { return ai.GetSkillGain(&skill, caster.cellX, caster.cellY, x, y); }

    static Cells cellsStruckBy(const ActionGain& action) {
        Cells cells;
        for (const HistoryActor* general : struckBy(action)) cells.emplace_back(general->cellX, general->cellY);
        return cells;
    }

    HistoryActor& caster = own(2, 5);
};

TEST_F(SkillCandidates, TheReachSaysWhereASkillIsAimed) {
    enemy(4, 5), enemy(11, 5), enemy(10, 6), own(2, 4);
    give(enemy(3, 5), kUnseen);
    const struct {
        int skillId, reach;
        Cells aims;
    } cases[] = {
        {kFire, kFourBeside, {}},
        {kFire, kWithinTwo, {{4, 5}}},
        {kFire, kEverywhere, {{4, 5}, {11, 5}, {10, 6}, {3, 5}}},
        {kFire, kFarthest, {{11, 5}}},
        {kFire, kOnSpot, {{2, 5}}},
        {kHeal, kFourBeside, {{2, 4}, {2, 5}}},
        {kLeap, kFourBeside, {{2, 4}, {1, 5}, {3, 5}, {2, 6}, {2, 5}}},
    };
    for (const auto& c : cases) {
        SkillAttr skill = variantOf(c.skillId, c.reach, kOneCell);
        ai.GenerateSkillGainList(&skill, 0);
        EXPECT_EQ(aims(), c.aims) << &c - cases;
    }

    constexpr int kOrders = 92;
    give(caster, kOrdersWithoutLeader, {kFourBeside, kOneCell});
    ai.GenerateSkillGainList(skillOf(kOrders), 0);
    EXPECT_EQ(aims(), (Cells{{2, 4}, {2, 5}}));
    EXPECT_EQ(ai.gainList.at(0)->singleGains.count(), 1);
    give(caster, kLeader);
    ai.GenerateSkillGainList(skillOf(kOrders), 0);
    EXPECT_EQ(aims(), (Cells{{2, 5}}));
    EXPECT_EQ(ai.gainList.at(0)->singleGains.count(), 2);
}

TEST_F(SkillCandidates, TheAreaSaysWhomACastReaches) {
    for (const auto& [x, y] : Cells{{4, 5}, {5, 5}, {6, 5}, {9, 5}, {4, 4}, {4, 6}, {3, 6}, {2, 0}}) enemy(x, y);
    enum { kSmallFan = 14, kLargeFan, kLineOfThree, kRowAndColumn = 18, kAroundCaster, kAroundTarget, kWholeSide };
    const struct {
        int area;
        Cells struck;
        bool counts = true;
    } cases[] = {
        {kCross, {{4, 5}, {4, 4}, {5, 5}, {4, 6}}},
        {kShortLine, {{4, 5}, {5, 5}}},
        {kLineOfThree, {{4, 5}, {5, 5}, {6, 5}}},
        {kLongLine, {{4, 5}, {5, 5}, {6, 5}}},
        {kSmallFan, {{4, 5}, {4, 4}, {4, 6}}},
        {kLargeFan, {{4, 5}, {4, 4}, {4, 6}, {5, 5}}},
        {kWholeMap, {{2, 0}, {3, 6}, {4, 4}, {4, 5}, {4, 6}, {5, 5}, {6, 5}, {9, 5}}},
        {kRowAndColumn, {{4, 5}, {5, 5}, {6, 5}, {9, 5}, {2, 0}}, false},
        {kAroundCaster, {{3, 6}}, false},
        {kAroundTarget, {{4, 5}, {4, 4}, {5, 5}, {4, 6}, {3, 6}}, false},
        {kWholeSide, {{4, 5}, {5, 5}, {6, 5}, {9, 5}, {4, 4}, {4, 6}, {3, 6}, {2, 0}}, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.area);
        SkillAttr skill = variantOf(kFire, kWithinTwo, c.area);
        const GainPtr action = cast(skill, 4, 5);
        EXPECT_EQ(cellsStruckBy(*action), c.struck);
        const int loss = -action->firstEntry()->gain_hp;
        ASSERT_GT(loss, 0);
        EXPECT_EQ(action->totalGain, c.counts ? loss * action->singleGains.count() : 0);
        EXPECT_EQ(action->hitHp, c.counts && c.area != kWholeMap ? loss : 0);
    }
    SkillAttr fan = variantOf(kFire, kWithinTwo, kLargeFan);
    EXPECT_EQ(cellsStruckBy(*ai.GetSkillGain(&fan, 4, 4, 5, 5)), (Cells{{5, 5}, {4, 6}}));
}

TEST_F(SkillCandidates, OnlyTheFirstCellIsRefusedOrStruckInFull) {
    HistoryActor &first = enemy(4, 5), &second = enemy(5, 5);
    constexpr int kSafeAtTheEdge = 352;
    give(first, kSafeAtTheEdge, {99, 50});
    give(second, kSafeAtTheEdge, {99, 50});
    const GainPtr both = cast(*skillOf(kFireCross), 4, 5);
    EXPECT_EQ(both->singleGains.at(1)->gain_hp, -both->hitHp + both->hitHp / 2);

    history->terrainGrid[5][4] = Terrain::hills; // no fire burns there
    const GainPtr refused = cast(*skillOf(kFireCross), 4, 5);
    ASSERT_EQ(struckBy(*refused), (Generals{&first, &second}));
    EXPECT_TRUE(refused->firstEntry()->noEffect);
    EXPECT_EQ(struckBy(*cast(*skillOf(kFireCross), 5, 5)), Generals{&second});
}

TEST_F(SkillCandidates, AChargeDrivesAnOpponentAndGrazesThoseBesideIt) {
    constexpr int kCheapensType = 1094;
    give(caster, kCheapensType, {skillOf(kCharge)->skill_type, 50});
    own(3, 5);
    HistoryActor &driven = enemy(4, 5), &grazed = enemy(4, 6);
    const GainPtr action = cast(*skillOf(kCharge), 5, 5);
    ASSERT_EQ(struckBy(*action), (Generals{&driven, &grazed}));
    const ActionSingleGain& entry = *action->firstEntry();
    EXPECT_EQ(cellOf(entry.dashPos), Cell(5, 5));
    EXPECT_EQ(entry.dashHitActorId, driven.actorId);
    EXPECT_EQ(cellOf(entry.dashHitPos), Cell(6, 5));
    ASSERT_EQ(entry.dashCells.size(), 7u);
    EXPECT_EQ(cellOf(entry.dashCells.at(0)), Cell(3, 4));
    EXPECT_EQ(cellOf(entry.dashCells.at(6)), Cell(4, 5));
    EXPECT_EQ(action->singleGains[1]->gain_hp, entry.gain_hp * 60 / 100);

    const GainPtr vain = cast(*skillOf(kCharge), 2, 3);
    EXPECT_EQ(struckBy(*vain), Generals{&caster});
    EXPECT_EQ(vain->totalGain, 0) << "the computer would take it for a success";
    EXPECT_EQ(vain->mpCost, action->mpCost) << "he pays for the run";
    const GainPtr askew = cast(*skillOf(kCharge), 4, 6);
    EXPECT_EQ(struckBy(*askew), Generals{nullptr});
    EXPECT_TRUE(askew->firstEntry()->noEffect);
}

TEST_F(SkillCandidates, SkillsOnCellsNeedRoom) {
    enemy(3, 5);
    history->terrainGrid[4][2] = 15;
    SkillAttr revival = variantOf(kLeap, kFourBeside, kOneCell);
    revival.object = 3;
    for (SkillAttr* skill : {skillOf(kLeap), skillOf(kWoodenBeast), &revival}) {
        EXPECT_FALSE(cast(*skill, 1, 5)->firstEntry()->noEffect) << skill->object;
        EXPECT_TRUE(cast(*skill, 3, 5)->firstEntry()->noEffect) << skill->object;
    }
    EXPECT_EQ(cellOf(cast(*skillOf(kLeap), 1, 5)->firstEntry()->hitPos), Cell(1, 5));
    EXPECT_EQ(cast(*skillOf(kWoodenBeast), 1, 5)->firstEntry()->placeX, 1);
    EXPECT_FALSE(ai.GetTowerEnable(kWoodenBeast - 1, 2, 4, 2, 5));

    EXPECT_FALSE(ai.GetTowerEnable(kSplit - 1, 1, 5, 2, 5));
    field(902, kOwnCamp, 1, 6).hidden = 0;
    EXPECT_FALSE(ai.GetTowerEnable(kMerge - 1, 1, 5, 2, 5));
    HistoryActor& other = field(903, kOwnCamp, 2, 6);
    other.hidden = 0;
    EXPECT_TRUE(ai.GetTowerEnable(kMerge - 1, 1, 5, 2, 5));
    other.cellX = 3;
    EXPECT_FALSE(ai.GetTowerEnable(kMerge - 1, 1, 5, 2, 5));
    field(904, kOwnCamp, 2, 6).hidden = 0;
    EXPECT_TRUE(ai.GetTowerEnable(kSplit - 1, 1, 5, 2, 5));
}

TEST_F(SkillCandidates, AnAimlessCastTakesASideOrTheCasterAlone) {
    HistoryActor &comrade = ally(9, 9), &foe = enemy(7, 7);
    enemy(8, 8).hidden = 1;
    SkillAttr storm = variantOf(kFire, kNoAim, kOneCell), blessing = variantOf(kHeal, kNoAim, kWholeMap);
    SkillAttr rest = variantOf(kHeal, kNoAim, kOneCell), whirl = variantOf(kCharge, kNoAim, kSquare);
    EXPECT_EQ(struckBy(*ai.GetAimlessSkillActionGain(&storm, 2, 5)), Generals{&foe});
    EXPECT_EQ(struckBy(*ai.GetAimlessSkillActionGain(&blessing, 2, 5)), (Generals{&caster, &comrade}));
    EXPECT_EQ(struckBy(*ai.GetAimlessSkillActionGain(&rest, 2, 5)), Generals{&caster});
    EXPECT_EQ(ai.GetAimlessSkillActionGain(&whirl, 2, 5), nullptr);
    ai.actor = &foe;
    EXPECT_EQ(struckBy(*ai.GetAimlessSkillActionGain(&storm, 7, 7)), (Generals{&caster, &comrade}));
}

TEST_F(SkillCandidates, EffectsOfTheCasterSpreadACast) {
    HistoryActor &first = enemy(4, 5), &beside = enemy(5, 5), &near = enemy(2, 4);
    constexpr int kSpreads = 1041, kFireType = 900;
    give(caster, kSpreads, {0, kFireType, kFourBeside});
    EXPECT_EQ(struckBy(*cast(*skillOf(kFire), 4, 5)), (Generals{&first, &beside}));
    EXPECT_EQ(struckBy(*cast(*skillOf(kFireCross), 4, 5)), (Generals{&first, &beside}));
    give(caster, kSpreads, {kFireType, 0, kFourBeside});
    EXPECT_EQ(struckBy(*cast(*skillOf(kFireCross), 4, 5)), (Generals{&first, &beside, &beside}));

    caster.seidMap.clear();
    give(caster, kShockWave, {0, kFourBeside});
    const GainPtr shaking = cast(*skillOf(kFire), 4, 5);
    EXPECT_EQ(struckBy(*shaking), (Generals{&first, &near}));
    EXPECT_EQ(shaking->totalGain, shaking->hitHp + 100);
}

TEST_F(SkillCandidates, TheRecordOfAWidenedSkillIsThatOfTheChosenCast) {
    SeidType type;
    type.groupWidth = 4;
    SeidType* const former = vxData->m_mSeidType[kRaisesByTargets];
    vxData->m_mSeidType.slot(kRaisesByTargets) = &type;
    enemy(4, 5), enemy(5, 5);
    give(caster, kRaisesByTargets, {kCross, 900, 20, 60});
    const GainPtr widened = cast(*skillOf(kFire), 4, 5);
    EXPECT_EQ(widened->singleGains.count(), 2);
    cast(*skillOf(kFireCross), 4, 5);
    EXPECT_FALSE(caster.roundSeidRecords.count(kRaisesByTargets));
    widened->runWhenChosen();
    EXPECT_EQ(caster.roundSeidRecords[kRaisesByTargets], (ActionGain::Ids{{0, 1}, {1, 0}, {2, 20}, {3, 60}}));
    vxData->m_mSeidType.slot(kRaisesByTargets) = former;
}

TEST_F(SkillCandidates, SpecialSkillsDrawWhatTheyStrikeWith) {
    enemy(4, 5), enemy(5, 5);
    SkillAttr skill = variantOf(kFire, kWithinTwo, kCross);
    skill.special_skill = {{0, 1}};
    skill.special_effe = {{0, 2}, {1, 11}};
    std::set<int> drawn;
    for (int i = 0; i < 10; ++i) {
        const GainPtr action = cast(skill, 4, 5);
        for (const auto& entry : action->singleGains) drawn.insert(entry->subSkillId);
    }
    EXPECT_EQ(drawn, (std::set{2, 11}));

    skill.special_skill = {{0, 2}, {1, 3}};
    skill.special_effe.clear();
    const GainPtr chain = cast(skill, 4, 5);
    ASSERT_EQ(chain->singleGains.count(), 1);
    EXPECT_EQ(cellsStruckBy(*chain), Cells{cellOf(chain->hit)});
    EXPECT_EQ(chain->firstEntry()->subSkillId, kFire);
    EXPECT_TRUE(chain->firstEntry()->skipShow);
    EXPECT_EQ(chain->skillFollowSource, (CastChain{kFire, 3}));
    EXPECT_EQ(chain->mpCost, skill.mp_consume);
}

TEST_F(SkillCandidates, ABossStrikesAllInReachWithOneCast) {
    HistoryActor &boss = enemy(4, 5), &near = own(4, 4), &far = own(11, 11);
    give(own(5, 5), kUnseen);
    history->terrainGrid[4][4] = Terrain::hills;
    const struct {
        int reach, area;
        Generals struck;
    } cases[] = {
        {kWithinTwo, kOneCell, {&near, &caster}},
        {kOnSpot, kSquare, {&near}},
        {kFarthest, kOneCell, {&far}},
        {kOnSpot, kWholeMap, {&caster, &near, &far}},
    };
    for (const auto& c : cases) {
        SkillAttr skill = variantOf(kBossFlames, c.reach, c.area);
        ai.GenerateBossSkillGainList(&skill, &boss);
        ASSERT_EQ(ai.gainList.size(), 1u);
        EXPECT_EQ(struckBy(*ai.gainList[0]), c.struck) << &c - cases;
    }
    SkillAttr unfit = variantOf(kBossFlames, kEverywhere, kOneCell);
    ai.GenerateBossSkillGainList(&unfit, &boss);
    EXPECT_TRUE(ai.gainList.empty());
}

TEST_F(SkillCandidates, ItemsRestoreNoMoreThanIsMissing) {
    enum { kRations = 801, kTea = 804, kSalve = 806, kElixir = 808 };
    HistoryActor& comrade = own(3, 6);
    enemy(3, 5), own(4, 5);
    const struct {
        int goodsId, hp, healCut, hpGain, mpGain;
    } cases[] = {
        {kRations, 500, 0, 200, 0}, {kRations, 950, 0, 50, 0},   {kRations, 500, 25, 150, 0},
        {kSalve, 500, 0, 300, 0},   {kElixir, 100, 50, 900, 20}, {kTea, 1000, 0, 0, 20},
    };
    for (const auto& c : cases) {
        comrade.curHp = c.hp;
        comrade.curMp = kPlainMp - 20;
        give(comrade, kLessHealing, {c.healCut});
        ai.GenerateGoodGainList(vxData->m_mGoodsItem[c.goodsId], 0);
        ASSERT_EQ(aims(), (Cells{{3, 6}, {2, 5}}));
        const ActionSingleGain& entry = *ai.gainList[0]->firstEntry();
        EXPECT_EQ(std::pair(entry.gain_hp, entry.gain_mp), std::pair(c.hpGain, c.mpGain)) << &c - cases;
    }
}

// Fails when a rule begins to read more of the move cell than the forecasts know of.
TEST_F(SkillCandidates, AForecastEqualsTheCastWeighedAnew) {
    BattleControler::auto_run = 1;
    for (int i = 0; i < 20; ++i)
        history->terrainGrid[3 + rand() % 5][rand() % 6] = i % 2 ? Terrain::woods : Terrain::hills;
    caster.curHp = own(3, 3).curHp = 400;
    enemy(4, 5), enemy(5, 5), enemy(1, 8);
    give(enemy(4, 7), kWardsOffDistantSkills, {99, 40});
    activate(caster);
    const auto figuresOf = [](const ActionGain& action) {
        std::vector<int> figures = {action.move.x, action.move.y, action.hit.x,      action.hit.y,   action.totalGain,
                                    action.hitHp,  action.mpCost, action.stateScore, action.gain_hp, action.gain_mp};
        for (const auto& entry : action.singleGains)
            figures.insert(figures.end(), {entry->hitActor ? entry->hitActor->actorId : -1, entry->gain_hp,
                                           entry->probability, entry->noEffect, entry->assault});
        return figures;
    };
    SkillForecasts forecasts(ai);
    const auto weighedAnew = [&](SkillAttr* skill, DPoint move, DPoint hit) {
        ai.forecasts = nullptr;
        GainPtr gain = ai.GetSkillGain(skill, move.x, move.y, hit.x, hit.y);
        ai.forecasts = &forecasts;
        return gain;
    };
    for (SkillAttr* skill : vxData->m_pSkillAttr) {
        if (skill->special_skill[0]) continue; // these draw
        for (int i = 0; i < BattleActor::moveList->size(); ++i) {
            const DPoint move = BattleActor::moveList->elementAt(i)->cell();
            for (const DPoint hit : {move, DPoint{3, 3}, DPoint{4, 5}, DPoint{4, 7}})
                ASSERT_EQ(figuresOf(forecasts.aimedAt(*skill, move, hit)), figuresOf(*weighedAnew(skill, move, hit)))
                    << skill->name;
        }
    }
}

} // namespace
