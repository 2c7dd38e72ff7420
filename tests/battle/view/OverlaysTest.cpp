/*
 * Drives the layers that lie over the battlefield (titles, round banner, talk, gain panel, tips,
 * effects, mini map and flying comments) and checks when they appear, what they show and when they
 * leave. The tests advance the game by a set number of frames, tap or press, then look up nodes by
 * name or text. Many also check that the battle is paused or released at the right moment, and
 * that a tap on an overlay does not reach the map below. The comment tests use their own fixture,
 * which opens the same field as a story hall battle.
 */
#include <filesystem>

#include "battle/hud/BarrageLayer.h"
#include "battle/hud/BattleMiniMap.h"
#include "battle/hud/BattleTitleLayer.h"
#include "battle/hud/SceneTitleLayer.h"
#include "battle/hud/SysBattleRoundStart.h"
#include "battle/view/ActionGainSprite.h"
#include "battle/view/ActionLayer.h"
#include "tests/battle/view/FieldTest.h"

namespace {

class Overlays : public FieldTest {
protected:
    // An absent node and a hidden one both count as not shown.
    static bool isShown(const std::string& name) { return find(name) && find(name)->isVisibleInTree(); }
    static std::string nameOf(const HistoryActor* general) { return vxData->m_mDicHero[general->actorId]->name; }
    // The assignment yields the new layer, so it is recorded and opened in one go; the tests know
    // the banner has ended when openLayer is null again.
    static void showBanner(int side) { openScreen(screen().openLayer = SysBattleRoundStart::create(&screen(), side)); }
    ActionLayer& effects() const { return *application->GetActionLayer(); }
};

TEST_F(Overlays, AWarOpensUnderItsTitleAndReachesThePlayersFirstCommand) {
    startWar(101);
    skipStory();
    frames();
    EXPECT_TRUE(shows(vxData->m_mNetWarInfo[101]->war_name, history->battleTitleLayer));
    ASSERT_TRUE(runUntil(awaitsPlayer));
    EXPECT_FALSE(history->battleTitleLayer);
    frames(30);
    picture("battle-first-command");
    EXPECT_THAT(logged, testing::Each(testing::Not(testing::ContainsRegex("missing|no picture"))));

    // The title is built from the current history, so changing the type and floor is enough to get
    // the floor appended to the war's name.
    history->battleType = kTrialTowerBattle;
    history->towerFloor = 12;
    EXPECT_EQ(BattleTitleLayer::stageTitle(), vxData->m_mNetWarInfo[101]->war_name + "第12层");
}

TEST_F(Overlays, TheRoundsBannerComesInStepsAndATapShortensIt) {
    history->SetCurRound(12, 0);
    showBanner(kOwnCamp);
    run(3);
    // Each part is still missing just before its 30 frames and present after them, which fixes the
    // order: relation by frame 33, number by 63, weather by 93.
    for (const char* part : {"imgRelation", "imgNumSp1", "imgWeather"}) {
        EXPECT_FALSE(isShown(part));
        run(30);
        EXPECT_TRUE(isShown(part));
    }
    run(30);
    EXPECT_FALSE(screen().openLayer || find("imgRelation"));

    showBanner(kEnemyCamp);
    // The enemy's banner lacks this part and is gone within 63 frames.
    EXPECT_FALSE(find("imgRound"));
    run(63);
    EXPECT_FALSE(screen().openLayer);

    showBanner(kOwnCamp);
    // The tap lands on the lord's own cell: it must bring out the remaining parts at once, yet not
    // select him.
    tap(bringIntoView(lord->cellX, lord->cellY));
    EXPECT_TRUE(isShown("imgWeather"));
    EXPECT_FALSE(history->curActor);
    run(31);
    EXPECT_FALSE(screen().openLayer);
}

TEST_F(Overlays, ATalkGoesPageByPageAndSpeakerBySpeaker) {
    TalkLayer* talk = screen().talkLayer;
    // Seven lines at three to a page make three pages. The rider has no lines, so the third tap
    // leads straight to the foe.
    talk->updateLayer("&" + nameOf(lord) + "\n1\n2\n3\n4\n5\n6\n7\n&" + nameOf(rider) + "\n&" + nameOf(foe) + "\n哼\n");
    for (int page = 1; page <= 3; ++page) {
        EXPECT_TRUE(shows(nameOf(lord), talk)) << page;
        tap({480, 270});
    }
    EXPECT_TRUE(shows(nameOf(foe), talk) && shows("哼", talk));
    EXPECT_TRUE(screen().isPaused());
    tap({480, 270});
    EXPECT_FALSE(screen().isPaused());

    talk->updateLayer("1\n2\n3\n4\n5\n6\n7", lord->actorId, false, false);
    press({480, 270});
    frames(25); // two pages, and none at the release
    release({480, 270});
    run(120);
    EXPECT_TRUE(talk->isVisible());

    // Four lines make two pages, which here turn and close without a tap, somewhere between frames
    // 115 and 125.
    talk->updateLayer("1\n2\n3\n4", lord->actorId, true, false);
    run(115);
    EXPECT_TRUE(talk->isVisible());
    run(10);
    EXPECT_FALSE(talk->isVisible());
}

TEST_F(Overlays, ATalkWithAnAbsentSpeakerOrWithoutWordsIsDropped) {
    const std::string greeting = "&" + nameOf(lord) + "\n你好\n";
    // One bad speaker drops the whole talk: the valid greeting before him is not shown either, and
    // the battle is not left paused.
    for (const std::string& text :
         {greeting + "&无此人\n你好", greeting + "&" + nameOf(history->actorMap[20]) + "\n你好", "&" + nameOf(lord),
          std::string("&&")}) {
        screen().talkLayer->updateLayer(text);
        EXPECT_FALSE(screen().isPaused()) << text;
    }
    screen().talkLayer->updateLayer("你好", 30000, false, false);
    EXPECT_FALSE(screen().isPaused());
}

TEST_F(Overlays, TheGainPanelRunsInTenFramesAndHidesInTheTwentySecond) {
    const int full = lord->getTotalAbility(kTotalHp);
    lord->SetCurHp(500, 0);
    screen().gainSprite->updateSprite(lord, -100, 0);
    // The loss of 100 is counted down by 10 a frame: 470 at frame 3, 400 at frame 10, then held
    // until frame 21.
    for (int frame = 1; frame <= 21; ++frame) {
        run();
        EXPECT_TRUE(shows(Fmt("%d/%d", 500 - 10 * std::min(frame, 10), full), screen().gainSprite)) << frame;
    }
    run();
    EXPECT_FALSE(screen().isPaused());
    // The panel only displays the change; the general's real HP stays as it was set.
    EXPECT_EQ(lord->GetCurHp(), 500);
}

TEST_F(Overlays, ATipWithoutATimeWaitsForATapExceptOnAuto) {
    screen().updateNotice("先");
    // The later tip replaces the earlier one, and its time of 0 means it stays until tapped.
    screen().tipBox->updateSprite("后", LabelSprite::kPage, 0);
    run(200);
    EXPECT_TRUE(shows("后") && !shows("先"));
    tapCell(12, 7);
    EXPECT_FALSE(screen().isPaused());

    history->autoBattle = 1;
    screen().tipBox->updateSprite("后", LabelSprite::kPage, 0);
    // With tapping barred, only auto battle can close the tip, which it does within 60 frames.
    screen().tipBox->setClickHide(false);
    tapCell(12, 7);
    EXPECT_TRUE(screen().tipBox->isVisible());
    run(60);
    EXPECT_FALSE(screen().tipBox->isVisible());
}

TEST_F(Overlays, EffectsTurnTowardsTheirTarget) {
    // right and down are the target's offset from the lord. Kind 2 turns one movement by rotation,
    // kind 3 goes by the lord's facing with the target on his own cell, kind 4 picks a movement by
    // direction, and kind 5 has none.
    const struct {
        int kind, right, down, facing;
        const char* movement;
        int rotation;
        bool flipX, flipY;
    } cases[] = {{2, 0, 2, 0, "skill_7", 2, false, false},
                 {2, -3, 0, 0, "skill_7", 4, false, false},
                 {2, 1, -2, 0, "skill_7", 7, false, false},
                 {3, 0, 0, 3, "skill_7_1", 0, true, false},
                 {3, 0, 0, 2, "skill_7_2", 0, false, true},
                 {4, 0, 1, 0, "skill_7_2", 0, false, false},
                 {4, -1, 0, 0, "skill_7_3", 0, false, false},
                 {4, 1, 1, 0, "skill_7_0", 0, false, false},
                 {5, 0, 0, 0, "", 0, false, false}};
    for (const auto& c : cases) {
        foe->cellX = static_cast<unsigned short>(lord->cellX + c.right);
        foe->cellY = static_cast<unsigned short>(lord->cellY + c.down);
        lord->facing = static_cast<short>(c.facing);
        // Declared afresh for each case, so that a result left by the previous one cannot pass as
        // an answer.
        bool flipX = false, flipY = false;
        int rotation = 0;
        EXPECT_EQ(ActionLayer::getAnimationPlayId(lord, foe, 7, c.kind, flipX, flipY, rotation), c.movement);
        EXPECT_EQ(std::tuple(rotation, flipX, flipY), std::tuple(c.rotation, c.flipX, c.flipY)) << c.movement;
    }
}

TEST_F(Overlays, EffectsFollowTheMapAndHoldTheirFlagUntilTheLastHasEnded) {
    effects().RunAction(0, 1, lord, foe, "hit_blade", false);
    effects().RunAction(2, 1, lord, foe, "", false); // he has one already
    effects().ScriptRunAction(2, 1, 10, 6, false);
    effects().ScriptRunAction(9999, 1, 10, 6, false); // has no file
    EXPECT_EQ(effects().getChildrenCount(), 3);
    run(30);
    // An assertion, since the first child is read below.
    ASSERT_EQ(effects().getChildrenCount(), 1);
    EXPECT_FALSE(lord->skillArmature);
    // The flag is shared by the effects: it stays set although the lord's own has ended, because
    // the one on the cell still runs.
    EXPECT_EQ(history->skillActionPlaying, 1);

    history->CheckPos(19, 12);
    // The effect is tied to its cell, so after the map has scrolled its position must match the
    // cell's new corner.
    EXPECT_EQ(effects().getChildren()[0]->getPosition(), nodePoint(cellCorner(10, 6), 30, 30));
    run(30);
    EXPECT_EQ(history->skillActionPlaying, 0);
}

TEST_F(Overlays, ACloseUpShowsTheBossAndNothingOutlivesTheBattle) {
    int running = 1;
    // The layer keeps the pointer and sets the flag to 0 when the close-up is over, here between
    // frames 160 and 175. The script's number for a general is his actorId plus one.
    effects().ScriptRunBossHideAction(2, 1, foe->actorId + 1, &running);
    run(40);
    EXPECT_FALSE(shows(nameOf(foe), &effects()));
    run(120);
    EXPECT_TRUE(shows(nameOf(foe), &effects()));
    EXPECT_EQ(running, 1);
    run(15);
    EXPECT_EQ(running, 0);

    effects().ScriptRunBossHideAction(2, 1, foe->actorId + 1, &(running = 1));
    // running is a local variable, so the layer must let go of it before it is torn down; that the
    // value stays 1 shows it was not written to.
    effects().forgetDoneFlag(&running);
    effects().RunAction(2, 1, lord, foe, "", true);
    screen().nextRound();
    kernel->removeAllScreen();
    EXPECT_EQ(running, 1);
    EXPECT_EQ(effects().getChildrenCount(), 0);
    EXPECT_FALSE(opened("ShortcutFunctionLayer"));
    EXPECT_FALSE(lord->skillArmature || history->skillActionPlaying);
}

TEST_F(Overlays, TheMiniMapSlidesAndMarksWhoIsOnTheField) {
    screen().infoLayer->updateMiniMapVisible(BattlefieldInfoLayer::kShowMiniMap);
    frames(15);
    auto* miniMap = static_cast<BattleMiniMap*>(find("miniMap")->getParent());
    // The order of children matters here: the frame comes first in the mini map, and the map comes
    // first in the frame.
    Node* frame = miniMap->getChildren()[0];
    const Node* map = frame->getChildren()[0];
    history->fogOfWar = 1;
    tap(find("miniMap"));
    EXPECT_TRUE(isShown("miniMap"));
    history->fogOfWar = 0;
    tap(find("miniMap"));
    frames(15);
    // Six pixels a cell and six more for the border: 20 columns would give 126.
    EXPECT_EQ(frame->getContentSize().width, history->mapWidth * 6 + 6);
    EXPECT_EQ(frame->getPosition(), Vec2(-3, -3));

    miniMap->updateActorSprite();
    EXPECT_EQ(map->getChildrenCount(), 6);
    foe->hidden = 1;
    lord->cellX = 9;
    // Marks are rebuilt on this call. The hidden foe loses his, leaving five of the six generals.
    miniMap->updateActorSprite();
    EXPECT_EQ(map->getChildrenCount(), 5);
    // Inside the map a cell is 60 units, so column 9 is at 540. Node heights grow upwards, hence
    // the row is subtracted from the map's height.
    EXPECT_EQ(map->getChildren()[0]->getPosition(), Vec2(540, static_cast<float>(history->mapHeight - 4) * 60));

    tap(frame);
    frames(15);
    EXPECT_TRUE(isShown("miniMap"));
    EXPECT_FALSE(shows(vxData->m_mLandformAttr[0]->name)) << "the tap reached the map";
}

TEST_F(Overlays, TheTitleTabTucksItselfAwayAndComesBackAtATouch) {
    SceneTitleLayer* tab = SceneTitleLayer::create();
    openScreen(tab);
    const Node* box = tab->getChildren()[0];
    const float out = box->getPositionX();
    run(8 * 60 + 45);
    const float tucked = box->getPositionX();
    EXPECT_LT(tucked, out - 50);
    tap({10, 510});
    run(45);
    EXPECT_NEAR(box->getPositionX(), out, 0.1f);
    // After a touch the tab tucks itself away sooner, within 345 frames instead of 525.
    run(5 * 60 + 45);
    EXPECT_NEAR(box->getPositionX(), tucked, 0.1f);
}

class Comments : public Overlays {
protected:
    void SetUp() override {
        // Skips FieldTest::SetUp, which would first open the field as a campaign battle.
        BattleTest::SetUp();
        openField(kStoryHallBattle);
        history->curWarId = kStoryHallWar;
        screen().setBattleShow(BattlefieldInfoLayer::kOverview);
        frames();
    }
    static constexpr int kStoryHallWar = 4101;
    static void queue(int round, const BattleBarrageInfo& comment) {
        // The map holds pointers by round, so the comment is copied to the heap.
        history->barrageMap[round].push_back(new BattleBarrageInfo(comment));
    }
    void send(const std::string& text) {
        // Both nodes are looked up by name, so the writing panel must be open already.
        find<EditBox>("commentText")->setText(text);
        tap(find("sendComment"));
    }
};

TEST_F(Comments, ThoseOfTheRoundFlyInTurnWithoutTouchingTheBattlesDice) {
    queue(1, {"甲", 4, 1, "一"});
    queue(1, {"乙", 9, 99, "二"});
    queue(2, {"丙", 0, 1, "三"});
    // Seeding, peeking at the next roll and seeding again lets the end of the test prove that the
    // comments drew nothing from rand().
    seedDice(7);
    const int nextRoll = rand();
    seedDice(7);
    // Comments are off until the switch is tapped, so nothing flies in this time.
    run(130);
    EXPECT_FALSE(shows("一"));
    tap(find("commentSwitch"));
    ASSERT_TRUE(runUntil([] { return shows("一"); }, 70));
    run(110);
    EXPECT_FALSE(shows("vip9 乙: 二"));
    run(195);
    EXPECT_TRUE(shows("vip9 乙: 二") && !shows("一"));
    run(240);
    // The third belongs to round 2 and must not appear while round 1 lasts.
    EXPECT_FALSE(shows("vip9 乙: 二") || shows("三"));
    EXPECT_EQ(rand(), nextRoll);

    history->turnSide = kEnemyCamp;
    screen().barrageLayer->setBattleShow(BarrageLayer::kShowSwitch);
    EXPECT_FALSE(isShown("commentSwitch") || isShown("writeComment"));
}

TEST_F(Comments, OnesOwnIsCheckedQueuedAndKeptByTheServer) {
    EXPECT_FALSE(BarrageLayer::isForbidden("GM admin 挂"));
    EXPECT_FALSE(BarrageLayer::isForbidden("外，挂"));
    EXPECT_TRUE(BarrageLayer::isForbidden("外挂"));

    tap(find("commentSwitch"));
    tap(find("writeComment"));
    tap(find("commentColors"));
    tap(find("m_colorItem1"));
    // This colour is refused with a message naming level 11, and the colour chosen before stays.
    tap(find("m_colorItem6"));
    EXPECT_TRUE(shows(LF("vipkaiqi", 11)));
    EXPECT_EQ(history->getCurBarrageColor(), 2);
    send("");
    send("代练找我");
    // Neither the empty text nor the one with a forbidden word is queued.
    EXPECT_TRUE(history->barrageMap[1].empty());

    // The quotes and the ampersand must survive both the sending and the JSON file.
    send("好一个\"空城\"&计");
    ASSERT_EQ(history->barrageMap[1].size(), 1u);
    EXPECT_FALSE(isShown("commentText"));
    Json::Value kept;
    // The file may appear some time after the tap, so the store is searched repeatedly until a
    // comments file for this war parses to something.
    ASSERT_TRUE(until([&] {
        for (const auto& file : std::filesystem::recursive_directory_iterator(options.store))
            if (file.path().filename().string().ends_with(Fmt("comments_%d.shared", kStoryHallWar)))
                kept = parseJson(FileUtils::getInstance()->getStringFromFile(file.path()));
        return !kept.isNull();
    }));
    // Rounds are keys in the file, so round 1 is the string "1".
    EXPECT_EQ(kept["1"][0]["str"], "好一个\"空城\"&计");
    EXPECT_EQ(kept["1"][0]["color"], 2);
}

} // namespace
