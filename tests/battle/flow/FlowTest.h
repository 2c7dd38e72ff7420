// A battle on the real screen, on open ground and without a script, among generals of round figures.
#pragma once

#include "battle/flow/Armies.h"
#include "battle/records/BattleRepelRecord.h"
#include "tests/battle/BattleTest.h"

// A test opens the field with openPlain, places generals with own and enemy, and orders an action
// with attack or cast, which click on the screen as a player would. Between that order and settle
// the action is worked out but not yet played, so a test may still change ai() there. settle then
// plays it until the player is awaited again, and story turns the battle's record into a short
// text to compare. The helpers work on the shared history, so a field has to be open before
// generals are placed.
class FlowTest : public BattleTest {
public:
    enum { kSide = 14, kHp = 1000, kMp = 100, kBystander = 20 };
    enum { kNeverStrikesTwice = 796 };

    // The bystander keeps the own turn from ending.
    void openPlain(int battleType = kCampaignBattle) {
        constexpr int kNoWar = 0;
        openEmptyField(kNoWar, battleType);
        history->mapWidth = history->mapHeight = kSide;
        history->terrainGrid.assign(kSide, std::vector<unsigned char>(kSide));
        history->fogGrid = history->terrainGrid;
        // Recording is on before the first action, and the text asked for next is thrown away:
        // story expects a record that begins with this battle.
        history->battleRecordOn = 1;
        BattleRepelRecord::getInstance()->getStringData(false);
        // The flag is static and outlives a battle, so a test that left the turn to the computer
        // would hand that on to the next one.
        BattleControler::auto_run = 0;
        seedDice();
        own(kBystander, kSide - 1, kSide - 1);
    }

    // On foot, reaching the cells around him, without skills. The own never miss.
    static HistoryActor& plain(int heroId, int camp, int x, int y) {
        HistoryActor& general = field(heroId, camp, x, y);
        general.SetNullGood();
        general.clearGoodEffect();
        // Everyone gets the initial job of hero 1, so no difference between jobs enters the
        // numbers.
        general.setJobId(history->actorMap.at(0)->GetActorInitialJob());
        general.seidMap.clear();
        general.skills.clear();
        general.extraSkills.clear();
        general.clearRangeEffect();
        general.SetActorLv(30, 0);
        // Written after job and level, so that these round figures stand whatever those calls have
        // set.
        for (int* ability : {&general.curPower, &general.curIntelligence, &general.curDefence, &general.curFortune,
                             &general.basePower, &general.baseIntelligence, &general.baseDefence, &general.baseFortune})
            *ability = 100;
        general.curExplosion = general.baseExplosion = camp == kEnemyCamp ? 100 : 1000;
        general.pvpHp = general.curHp = kHp;
        general.pvpMp = general.curMp = kMp;
        general.aiType = 1;
        // This has to follow the clearing of seidMap above, which would wipe it out.
        give(general, kNeverStrikesTwice, {1});
        return general;
    }
    static HistoryActor& own(int heroId, int x, int y) { return plain(heroId, kOwnCamp, x, y); }
    static HistoryActor& enemy(int heroId, int x, int y) { return plain(heroId, kEnemyCamp, x, y); }
    // Hero ids count from 1 and the keys of the map from 0: hero 3 is found under 2.
    static HistoryActor& hero(int heroId) { return *history->actorMap.at(heroId - 1); }
    static BattleAI& ai() { return controler().ai; }
    static SkillAttr* skill(int skillId) { return vxData->skillById(skillId); }

    // Takes the first job of a ranged class, passing over jobs without a class; 0 if there is
    // none.
    static int archerJob() {
        for (const auto& [jobId, job] : vxData->m_mOccupationAttr)
            if (job->jobClass && job->jobClass->job_type == kRangedJobs) return jobId;
        return 0;
    }

    // Replaces what the general held of this effect. Parameters are numbered from 0, so {0, 5} is
    // stored as 0 to 0 and 1 to 5. Without parameters the entry is still made, but empty.
    static void give(HistoryActor& general, int effectType, const std::vector<int>& parameters = {}) {
        auto& held = general.seidMap[effectType];
        held.clear();
        for (const int parameter : parameters) held.emplace(static_cast<int>(held.size()), parameter);
    }

    // Both leave the action resolved and its list about to run.
    void attack(const HistoryActor& attacker, const HistoryActor& target) {
        select(attacker);
        clickCell(target.cellX, target.cellY);
    }
    void cast(const HistoryActor& caster, int skillId, const HistoryActor& target) {
        select(caster);
        // The skill is chosen between the two clicks, since the second one already carries the
        // action out.
        controler().SelectSkill(skill(skillId), 0);
        clickCell(target.cellX, target.cellY);
    }
    static void select(const HistoryActor& general) { clickCell(general.cellX, general.cellY); }
    static void clickCell(int x, int y) { screen().pointerClicked(cellCorner(x, y).x, cellCorner(x, y).y); }
    // A failed assertion leaves this helper, not the test that called it.
    void settle() { ASSERT_TRUE(runUntil(awaitsPlayer)) << "in state " << controler().state; }
    void awaitState(int state) {
        ASSERT_TRUE(runUntil([=] { return controler().state == state; }, 3000)) << "in state " << controler().state;
    }

    static Json::Value takeRecord() { return parseJson(BattleRepelRecord::getInstance()->getStringData(true))["zdhf"]; }
    // What has happened since it was last asked, by hero ids: 1>2 a blow, 1*2 a skill, 1~ a walk,
    // 2@7,5 a shift, 1! he is struck first, 1. the end of his action, | a new round.
    static std::string story() {
        std::string told;
        for (const Json::Value& step : takeRecord()) {
            const int heroId = step["curActorId"].asInt();
            // A step without a gain yields 0, which is no hero's id, and is told as a walk. Of
            // several who are struck, the first alone is named.
            const int struck = step["gain"][0]["hitActorId"].asInt();
            std::string word;
            switch (step["state"].asInt()) {
            case BattleRepelData::kAction:
                word = struck ? Fmt(step["skillId"] == 0 ? "%d>%d" : "%d*%d", heroId, struck) : Fmt("%d~", heroId);
                break;
            case BattleRepelData::kActionEnd: word = Fmt("%d.", heroId); break;
            case BattleRepelData::kWeather: word = "|"; break;
            case BattleRepelData::kPlacement:
                word = Fmt("%d@%d,%d", heroId, step["move_x"].asInt(), step["move_y"].asInt());
                break;
            case BattleRepelData::kActionBegin: word = Fmt("%d!", heroId); break;
            }
            if (!word.empty()) told += (told.empty() ? "" : " ") + word;
        }
        return told;
    }
};
