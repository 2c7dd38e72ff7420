// The event wars: from the city's list into their battles and back, and their rounds of a week.
#include "battle/flow/WarStart.h"
#include "battle/records/WinConditionTool.h"
#include "model/LoginInfo.h"
#include "net/GetNetDateTool.h"
#include "net/NetPromptTool.h"
#include "screens/event_wars/ActivityBattleData.h"
#include "screens/event_wars/ActivtiesWarRank.h"
#include "screens/event_wars/NewActivityBattleLayer.h"
#include "script/commands/ScriptMsgTransmit.h"
#include "tests/PlayerFacts.h"
#include "tests/battle/ModeTest.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kStarBoxEvent = 501, kRankEvent = 503;
constexpr int kStone = 5012;
constexpr int kFirstFloor = 50401, kFirstStage = 7201, kFirstEliteStage = 7211;

class EventWars : public ModeTest {
protected:
    void openEvent(int kind) {
        application->removeAllFunctionLayer();
        GetNetDateTool::getInstance()->sendActivityWarRequest(kind);
        ASSERT_TRUE(untilAnswered());
        frames();
    }
    // Of those on the battlefield. It holds a stone.
    static void openSecondChest() {
        const auto place = std::ranges::find(history->boxSlotMap, 2, [](const auto& slot) { return slot.second; });
        ASSERT_NE(place, history->boxSlotMap.end());
        WinConditionTool::getInstance()->openedBoxes[place->first] = 1;
    }
    // Both past the screens. hp: what is left to each general.
    bool fightFloor(int warId, const std::vector<int>& team, int outcome = 1, const char* hp = "{}") {
        changesOneSide();
        const Json::Value start = ask("VerificationWar", warStartForm(warId, team));
        return !start.isNull() && !ask("warSuccess", NetForm::ofPlayer()
                                                         .add("seidList", "{}", kRawJson)
                                                         .add("id", jsonText(start, "id"))
                                                         .add("s", outcome)
                                                         .add("round", 5, kBodyOnly)
                                                         .add("hurtHeroHpArr", hp, kRawJson | kBodyOnly))
                                       .isNull();
    }
    Json::Value fightStage(int warId, const char* chests) {
        changesOneSide();
        const Json::Value start = ask("activityVerificationWar", NetForm::ofPlayer().add("aid", 0).add("warID", warId));
        if (start.isNull()) return {};
        Json::Value result = ask("activityWarSuccess", NetForm::ofPlayer()
                                                           .add("seidList", "{}", kRawJson)
                                                           .add("aid", 0)
                                                           .add("box", chests, kRawJson)
                                                           .add("s", 1)
                                                           .add("id", jsonText(start, "id"))
                                                           .add("star", 2));
        result["box"] = start["box"];
        return result;
    }
};

} // namespace

TEST_F(EventWars, TheFloorsAreClimbedWithTheirWoundsPaidOnceAndBeginAnewOnMonday) {
    const PlayerFacts usual = playerFacts();
    openEvent(4);
    EXPECT_EQ(text("floor"), "第1层");
    press("fight", "ActivtiesWarRank");
    const PlayerFacts inFloor = playerFacts();
    EXPECT_NE(differences(usual, inFloor), "");
    history->updateGeneralEffects();
    EXPECT_EQ(differences(inFloor, playerFacts()), "") << "a change of his gear would give him more than the others";
    roster().RemoveAllParentLayer(); // by the link to the workshop
    EXPECT_EQ(differences(usual, playerFacts()), "");

    openEvent(4);
    press("fight", "ActivtiesWarRank");
    ASSERT_NO_FATAL_FAILURE(enterBattle({{0, 1}, {1, 2}, {2, 3}}));
    ASSERT_NO_FATAL_FAILURE(winBattle("victory"));
    ASSERT_TRUE(opened("ActivtiesWarRank"));
    EXPECT_EQ(text("floor"), "第2层");
    expectSameAtNextLogin(); // the floor's effects stay behind
    catchUp();

    EXPECT_FALSE(fightFloor(kFirstFloor, {1})) << "a floor is won once";
    ASSERT_TRUE(fightFloor(kFirstFloor + 1, {1, 2}, 1, R"({"1":40,"2":0})"));
    openEvent(4);
    EXPECT_EQ(history->carriedHeroHp.at(1), 40);
    EXPECT_EQ(history->deadHeroes, (std::map<int, int>{{2, 1}}));
    EXPECT_FALSE(fightFloor(kFirstFloor + 2, {2}));

    const int gold = history->getGold();
    const auto effects = history->warSeids;
    press("reset", "ActivtiesWarRank");
    press("sure", "DJPopLayer");
    EXPECT_EQ(history->getGold(), gold - 1000);
    EXPECT_NE(history->warSeids, effects);
    press("revive", "ActivtiesWarRank");
    press("fallen2", "ActivitiesReliveHeroLayer");
    press("sure", "DJPopLayer");
    EXPECT_EQ(history->getGold(), gold - 2000);
    EXPECT_TRUE(history->deadHeroes.empty());
    const auto revive = [this] {
        return !ask("resetActivitiesHeroDie", NetForm::ofPlayer().add("aid", kRankEvent).add("heroID", 2)).isNull();
    };
    EXPECT_FALSE(revive());
    ASSERT_TRUE(fightFloor(kFirstFloor + 2, {2}, 1, R"({"2":0})"));

    options.clock->advance(6 * kDay);
    EXPECT_FALSE(fightFloor(kFirstFloor + 3, {1}));
    EXPECT_FALSE(revive()) << "he is well again before the next floor opens";
    catchUp();
    openEvent(4);
    for (const char* button : {"reset", "revive"}) press(button, "ActivtiesWarRank");
    EXPECT_FALSE(opened("DJPopLayer") || opened("ActivitiesReliveHeroLayer")) << "the floors have closed";
    const int unpaid = history->getGold();
    press("ranking", "ActivtiesWarRank");
    ASSERT_TRUE(close("TakeGoodsLayer"));
    const int paid = history->getGold();
    EXPECT_GT(paid, unpaid);
    ASSERT_TRUE(close("ActivitiesRankLayer"));
    press("ranking", "ActivtiesWarRank");
    EXPECT_TRUE(opened("ActivitiesRankLayer") && !opened("TakeGoodsLayer"));
    EXPECT_EQ(history->getGold(), paid);
    std::map<std::string, int> levels;
    const Json::Value lords = ask("getAllRankingList")["playerCERank"];
    for (const Json::Value& lord : lords) levels[jsonText(lord, "nickname")] = jsonInt(lord, "lv");
    const Json::Value climbers = ask("getActivitiesRank", NetForm::ofPlayer().add("aid", kRankEvent))["arr"];
    const int opening = vxData->m_mOpenLevelList[vxData->m_mOpenLevelIndex[CityFunction::eventWars]]->openlevel;
    for (const Json::Value& climber : climbers) EXPECT_GE(levels.at(jsonText(climber, "nickname")), opening);

    options.clock->advance(kDay);
    openEvent(4);
    EXPECT_EQ(text("floor"), "第1层");
    EXPECT_EQ(mailsTitled("聚沙成塔排名奖励"), 0);
    ASSERT_TRUE(fightFloor(kFirstFloor, {1}));
    options.clock->advance(kWeek);
    EXPECT_EQ(mailsTitled("聚沙成塔排名奖励"), 1) << "he has not asked";
}

TEST_F(EventWars, AnOpponentStaysUntilHeIsBeatenOrExchanged) {
    const auto opponents = [] { return history->pvpEnemyTeam; };
    openEvent(3);
    const auto first = opponents();
    openEvent(3);
    EXPECT_EQ(opponents(), first);
    ASSERT_EQ(first.size(), 5u);
    press("cityBg1", "ActivityPvpWarLayer");
    EXPECT_TRUE(says(LL("nonewar")));
    press("cityBg0", "ActivityPvpWarLayer");
    const int gold = history->getGold();
    press("revewMenu", "ActivityPvpInfoLayer");
    press("sure", "DJPopLayer");
    EXPECT_EQ(history->getGold(), gold - 200);
    EXPECT_NE(opponents(), first);

    press("fightMenu", "ActivityPvpInfoLayer");
    ASSERT_NO_FATAL_FAILURE(enterBattle({{0, 1}, {1, 2}, {2, 3}}));
    EXPECT_EQ(armyOf(kEnemyCamp).size(), 5u);
    const int silver = history->getMoney();
    ASSERT_NO_FATAL_FAILURE(winBattle("victory"));
    EXPECT_GT(history->getMoney(), silver);
    press("cityBg0", "ActivityPvpWarLayer");
    EXPECT_TRUE(says(LL("donewar")));

    // The round ends while he looks at the next one.
    press("cityBg1", "ActivityPvpWarLayer");
    options.clock->advance(kWeek);
    NetPromptTool::getInstance()->StartSendNetData(0);
    ASSERT_TRUE(untilAnswered());
    const int left = history->getGold();
    press("revewMenu", "ActivityPvpInfoLayer");
    press("sure", "DJPopLayer");
    EXPECT_TRUE(says(LL("hdwkq")));
    EXPECT_EQ(history->getGold(), left);
}

TEST_F(EventWars, LentGeneralsWinTheStarsOfATrackThatIsSoldOnceARound) {
    const auto openTrack = [this] {
        application->removeAllFunctionLayer();
        openScreen(NewActivityBattleLayer::create(ask("getStarTrackWar")));
        frames();
    };
    openTrack();
    press("stages", "NewActivityBattleLayer");
    press("menuItem10", "ActivityBattleMainLayer");
    ASSERT_TRUE(opened("ActorListLayer"));
    ASSERT_GT(history->eventGoods.size(), 0);
    ASSERT_NO_FATAL_FAILURE(enterBattle({{0, 2801}, {1, 2802}, {2, 2803}, {3, 2804}}));
    const int stones = history->getConsumeNum(kStone);
    ASSERT_NO_FATAL_FAILURE(openSecondChest());
    ASSERT_NO_FATAL_FAILURE(winBattle("victory"));
    EXPECT_EQ(history->getConsumeNum(kStone), stones + 1);

    openTrack();
    EXPECT_EQ(text("numLab"), "100/100");
    const int silver = history->getMoney();
    press("claim0", "NewActivityBattleLayer");
    EXPECT_EQ(history->getMoney(), silver + 1000);
    ASSERT_TRUE(close("TakeGoodsLayer"));
    EXPECT_FALSE(isShown("claim0"));
    const auto claimsHigh = [this] {
        return !ask("getActivitiesReward", NetForm::ofPlayer().add("type", 1).add("id", 1)).isNull();
    };
    EXPECT_FALSE(claimsHigh()) << "the high track is closed";
    EXPECT_TRUE(ask("buyOrRewardActivitiesWarStar", NetForm::ofPlayer().add("star", 1).add("type", 0)).isNull())
        << "before every war has a star";

    history->loginInfo->setVerification(true);
    press("buy", "NewActivityBattleLayer");
    press("buy", "ActivityBattleRewardBuyLayer");
    tapOn("zhifubao");
    ASSERT_TRUE(untilAnswered());
    frames();
    EXPECT_FALSE(static_cast<PictureButton*>(find("buy"))->isEnabled());
    press("choose1", "NewActivityBattleLayer");
    const int gold = history->getGold();
    press("claim0", "NewActivityBattleLayer");
    EXPECT_EQ(history->getGold(), gold + 60);
    ASSERT_TRUE(close("TakeGoodsLayer"));
    press("oneKey", "NewActivityBattleLayer");
    press("claim1", "NewActivityBattleLayer");
    EXPECT_EQ(history->getConsumeNum(kStone), stones + 2) << "the other track's third level, too";
    options.clock->advance(kWeek);
    EXPECT_EQ(jsonInt(ask("getStarTrackWar"), "orderStatu"), 0);

    changesOneSide();
    EXPECT_TRUE(ask("VerificationWar", warStartForm(7001, {1})).isNull()) << "with a general of his own";
}

TEST_F(EventWars, EveryFloorShowsTheBossWhomItsBattleFields) {
    openEmptyField(201, kRankBattle);
    for (int warId = kFirstFloor; vxData->m_mNetWarInfo[warId]; ++warId) {
        Json::Value record;
        record["max_war"] = warId;
        const RefPtr<ActivtiesWarRank> floor(ActivtiesWarRank::create(std::make_shared<ActivitiesWarBaseData>(record)));
        ASSERT_TRUE(floor.get()) << warId;
        history->clearSceneData();
        history->battleType = kRankBattle;
        history->curWarId = warId;
        ScriptMsgTransmit::DispatchEnemyAddFriend(kFirstFloor);
        const auto enemies = armyOf(kEnemyCamp);
        const auto boss = std::ranges::find_if(enemies, [](const HistoryActor* one) { return one->bossMarker > 0; });
        ASSERT_NE(boss, enemies.end()) << warId;
        EXPECT_EQ(find<Label>("bossName", floor.get())->getString(),
                  vxData->m_mDicHero[(*boss)->actorId]->getActorName());
        EXPECT_EQ(find<Label>("bossLevel", floor.get())->getString(), Fmt("%d %s", (*boss)->GetActorLv(), LL("ji")));
    }
}

TEST_F(EventWars, StarsAndChestsOfAStageAreWonOnceARound) {
    openEvent(2);
    EXPECT_TRUE(says(Fmt("%s: Lv.%d", LL("tjdj"), vxData->m_mNetWarInfo[kFirstStage]->enemy_lv[0])));
    press("fightItem", "ActivityBoxWarLayer");
    ASSERT_NO_FATAL_FAILURE(enterBattle({{0, 1}, {1, 2}, {2, 3}}));
    const int stones = history->getConsumeNum(kStone);
    ASSERT_NO_FATAL_FAILURE(openSecondChest());
    ASSERT_NO_FATAL_FAILURE(winBattle("victory"));
    EXPECT_EQ(history->getConsumeNum(kStone), stones + 1);

    EXPECT_EQ(text("starNumlab"), "3/21");
    press("boxMenu1", "ActivityBoxWarLayer");
    EXPECT_TRUE(opened("GuildTributeBoxLayer"));
    openEvent(2);
    press("boxMenu0", "ActivityBoxWarLayer");
    ASSERT_TRUE(close("TakeGoodsLayer"));
    EXPECT_TRUE(isShown("boxOpen0"));
    press("changeItem", "ActivityBoxWarLayer");
    EXPECT_TRUE(says(LL("qxwcgq")));

    const NetForm firstChest = NetForm::ofPlayer().add("star", 3).add("aid", kStarBoxEvent).add("warID", 9998);
    EXPECT_TRUE(ask("getActivitiesReward", firstChest).isNull());
    EXPECT_TRUE(fightStage(kFirstEliteStage, "[]").isNull());
    const Json::Value again = fightStage(kFirstStage, "[1, 2]");
    EXPECT_EQ(again["box"].size(), 2u);
    ASSERT_EQ(again["goods"].size(), 1u) << "only the chest that was still closed";
    EXPECT_EQ(again["goods"][0]["goodID"], kSilver);

    options.clock->advance(kWeek);
    EXPECT_TRUE(ask("getActivitiesReward", firstChest).isNull());
    EXPECT_TRUE(fightStage(kFirstStage + 1, "[]").isNull());
    EXPECT_EQ(fightStage(kFirstStage, "[]")["box"].size(), 3u);
    EXPECT_TRUE(ask("getActivitiesReward", firstChest).isNull()) << "for three stars, and he has two";
    openEvent(2);
    const std::string first = text("warTitle");
    history->curWarId = kFirstEliteStage;
    openEvent(2);
    EXPECT_EQ(text("warTitle"), first) << "the elite stages are closed again";
}

TEST(StarTrack, BoughtStarsReachTheNextLevel) {
    const EventBattleRecord event = ActivityBattleData::of(
        parseJson(R"({"orderStatu": 0, "exp": 0, "expLv": {"1": 100}, "normal": {"1": {"exp": 100}}})"));
    const bool& isReachable = event->rewardTracks[ActivityBattleData::kNormal].levels.at(0).isReachable;
    EXPECT_FALSE(isReachable);
    event->takeStars(parseJson(R"({"exp": 100})"));
    EXPECT_TRUE(isReachable);
}
