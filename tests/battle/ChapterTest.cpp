// The hand-written scripts of the first chapter, played on auto from the story to the victory.
#include "battle/hud/BattleIntelligenceLayer.h"
#include "battle/records/WinConditionTool.h"
#include "battle/rules/Figures.h"
#include "battle/view/ActionLayer.h"
#include "battle/view/MapElem.h"
#include "script/Forces.h"
#include "script/scenes/PKScreen.h"
#include "script/scenes/RedeScreen.h"
#include "tests/battle/BattleTest.h"
#include "tests/ui/PlayedGameTest.h"
#include "ui/dialogs/ChoiceBoxLayer.h"

namespace {

struct Reader : PlayedGameTest {
    using PlayedGameTest::label;
};

// What is to be seen on the way, in this order.
struct Sight {
    const char* name;
    std::function<bool()> isSeen;
    int framesToPicture = 0;
};

struct Stage {
    int warId;
    std::vector<Sight> sights;
    const char* answer = nullptr; // to the story's choice
};

HistoryActor& hero(int heroId) { return *history->actorMap.at(heroId - 1); }

bool stands(int heroId, int camp) {
    return history->FindBattleActor(heroId - 1) && hero(heroId).camp == camp && hero(heroId).hidden != 1;
}

bool isHurt(int heroId) { return hero(heroId).GetCurHp() < hero(heroId).getTotalAbility(kTotalHp); }

int marksInRow(int y) {
    int count = 0;
    for (int i = 0; i < history->mapElems.size(); ++i) count += history->mapElems.elementAt(i)->y == y;
    return count;
}

bool speaks() { return BattleScreen::current()->talkLayer->isVisible(); }

constexpr int kStorm = 4;

const Stage kStages[] = {
    {101, {{"speech", [] { return history->GetCurRound() == 1 && speaks(); }}}},
    {102,
     {{"duel", [] { return PKScreen::current(); }, 150},
      {"duel-won", [] { return !PKScreen::current() && hero(65).GetCurHp() == 1 && speaks(); }}}},
    {103,
     {{"besieged", [] { return stands(251, kFriendCamp) && !stands(229, kFriendCamp) && speaks(); }},
      {"sally", [] { return stands(229, kFriendCamp) && stands(249, kFriendCamp) && speaks(); }}}},
    {104,
     {{"fire", [] { return marksInRow(11) == 6 && marksInRow(2) == 0; }},
      {"burnt", [] { return isHurt(66) && !isHurt(1); }, 8}},
     "2. 绕远路出其不意，烧他南栅"},
    {105,
     {{"ambush", [] { return stands(110, kEnemyCamp) && history->GetCurRound() == 2 && speaks(); }},
      {"riders", [] { return stands(240, kFriendCamp) && speaks(); }}}},
    {106, {{"storm", [] { return history->getCurAir() == kStorm; }, 8}}},
    {107,
     {{"vapours", [] { return marksInRow(4) == 2 && hero(141).getBuffAddNumByType(stateTypeOf(101)) && speaks(); }}}},
    {108,
     {{"close-up", [] { return ChessApplication::getInstance()->GetActionLayer()->getChildByName("bossCloseUp"); }, 45},
      {"spell", [] { return isHurt(1) && isHurt(2) && isHurt(3) && !isHurt(61); }, 8}}},
};

class Chapter : public BattleTest, public testing::WithParamInterface<Stage> {
protected:
    void shoot(const std::string& name) {
        frames(2);
        picture(Fmt("chapter-%d-%s", GetParam().warId, name));
    }

    void readStory() {
        const auto waits = [] {
            const RedeScreen* story = RedeScreen::current();
            return !story || story->dialogueLayer || story->choiceBox;
        };
        for (int stop = 1; RedeScreen::current(); ++stop) {
            ASSERT_TRUE(runUntil(waits, 3000) && stop < 20);
            RedeScreen* const story = RedeScreen::current();
            if (!story) return;
            shoot(Fmt("story%d", stop));
            if (story->choiceBox) tap(Reader::label(GetParam().answer, story->choiceBox));
            while (story->dialogueLayer) tap({480, 300});
        }
    }
};

TEST_P(Chapter, AStageShowsItsOwnEventAndIsWonOnAuto) {
    const Stage& stage = GetParam();
    startWar(stage.warId);
    if (stage.warId == 101) skipStory(); // the oath has a test of its own
    ASSERT_NO_FATAL_FAILURE(readStory());
    history->autoBattle = 1;

    const auto isOver = [] {
        return controler().state == BattleControler::kVictory || controler().state == BattleControler::kDefeat;
    };
    for (const Sight& sight : stage.sights) {
        ASSERT_TRUE(runUntil([&] { return sight.isSeen() || isOver(); }) && sight.isSeen()) << sight.name;
        EXPECT_THAT(AudioEngine::getInstance()->getMusicPath(), testing::HasSubstr("Musics/")) << sight.name;
        run(sight.framesToPicture);
        shoot(sight.name);
    }
    ASSERT_TRUE(runUntil(isOver, 60000));
    ASSERT_EQ(controler().state, BattleControler::kVictory);
    EXPECT_FALSE(screen().winTexts.empty() || screen().loseTexts.empty());
    for (const int camp : {kFriendCamp, kEnemyCamp})
        for (const HistoryActor* general : armyOf(camp))
            EXPECT_GE(general->actorId + 1, 61) << "the player can own him";
    if (history->keyEnemyActor < 0)
        EXPECT_EQ(WinConditionTool::getInstance()->ReachConditionResult(true).begin()->second, 1)
            << "the script costs the star for beating all enemies";

    EXPECT_TRUE(runUntil([] { return !BattleScreen::current() || controler().state != BattleControler::kVictory; }));
    EXPECT_THAT(logged, testing::Each(testing::Not(testing::ContainsRegex("missing|damaged"))));
}

INSTANTIATE_TEST_SUITE_P(First, Chapter, testing::ValuesIn(kStages),
                         [](const auto& info) { return std::to_string(info.param.warId); });

using FirstGenerals = BattleTest;

// With no enemy in reach the computer prefers any skill to marching, also one that calls a comrade back.
TEST_F(FirstGenerals, AllMarchOnTheEnemyInTheFirstTurnOnAuto) {
    ASSERT_TRUE(enterWar(108));
    std::map<int, int> startX;
    for (const int heroId : {1, 2, 3}) startX[heroId] = hero(heroId).cellX;
    history->autoBattle = 1;
    ASSERT_TRUE(runUntil([] { return history->turnSide != kOwnCamp; }));
    for (const auto& [heroId, x] : startX) EXPECT_GT(hero(heroId).cellX, x + 1) << "hero " << heroId;
}

using LeastScript = BattleTest;

TEST_F(LeastScript, TellsItsObjectivesWithoutHoldingUpTheStart) {
    startWar(201);
    const auto showsPanel = [] {
        return dynamic_cast<BattleIntelligenceLayer*>(static_cast<Node*>(screen().openLayer));
    };
    ASSERT_TRUE(runUntil([&] { return awaitsPlayer() || showsPanel(); }));
    EXPECT_FALSE(showsPanel());
    EXPECT_THAT(screen().loseTexts, testing::Contains(testing::Pair(1, "超过20回合")));
    EXPECT_THAT(AudioEngine::getInstance()->getMusicPath(), testing::EndsWith("Musics/bg3.mp3"));
}

} // namespace
