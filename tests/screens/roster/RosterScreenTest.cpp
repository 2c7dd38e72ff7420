// The roster as a whole, against the local server: its gates, its requests, and what it tells its opener.
#include "core/LayerManager.h"
#include "net/GetNetDateTool.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/BattleOpening.h"
#include "screens/roster/RosterTeam.h"
#include "server/Clock.h"
#include "tests/battle/BattleTest.h"

namespace {

using Ids = std::map<int, int>;

// Records what a roster reports to whoever opened it. Two callbacks write the same ids, so these
// hold the latest report of either kind, and nothing is reset when another roster opens. A test
// that opens several has to compare with values that the earlier ones could not have left.
struct Opener : EventDelegate {
    void updateRTDate(Ids given) override { ids = std::move(given); }
    void connectingCallBack(Ids given) override { ids = std::move(given); }
    void updateShow(int heroId) override { general = heroId; }
    void childCallBack(Json::Value given) override { news = std::move(given); }
    void ChildCloseLayer(int) override { ++closings; }
    virtual ~Opener() = default;

    Ids ids;
    int general = 0;
    Json::Value news;
    int closings = 0;
};

// Opens rosters in a given mode, war and battle, and works them partly through widgets and partly
// through direct calls. The opener belongs to the fixture and outlives each roster, so its records
// can be read after the screen has closed. The roster itself is held weakly, because it may close
// at a tap.
class RosterScreen : public BattleTest {
protected:
    ActorListLayer& open(int mode, int warId = 0, int battleType = kNoBattle) {
        application->removeAllFunctionLayer();
        // War and battle type are shared state in history, so both are set before the roster is
        // made.
        history->curWarId = warId;
        history->battleType = battleType;
        ActorListLayer* made = ActorListLayer::create(mode, true, kOrdinaryPedigree);
        made->setEventDelegate(&opener);
        made->setFormationDelegate(&opener);
        openScreen(made);
        roster = made;
        frames();
        return *made;
    }
    // Picks without a tap, so the card need not be in view. An id that is already in the team is
    // taken out.
    void pick(const std::vector<int>& team) {
        for (const int heroId : team) roster.get()->pickGeneral(heroId);
    }
    // The weak reference is empty once the roster is destroyed; the parent tells of one that is
    // off the screen but still held by someone.
    bool isOpen() const { return roster.get() && roster.get()->getParent(); }
    void tapNamed(const std::string& name) {
        // A failed ASSERT leaves only this helper, and the test itself goes on.
        ASSERT_TRUE(find(name) && find(name)->isVisibleInTree()) << name;
        tap(find(name));
    }
    static bool reads(const std::string& text, Node* root = Director::getInstance()->getRunningScene()) {
        // A hidden node hides its whole branch, so a text counts only if all its parents are
        // visible too.
        if (!root->isVisible()) return false;
        if (const auto* label = dynamic_cast<Label*>(root); label && label->getString() == text) return true;
        return std::any_of(root->getChildren().begin(), root->getChildren().end(),
                           [&text](Node* child) { return reads(text, child); });
    }
    bool comesToRead(const std::string& text) {
        return until([&] { return reads(text); });
    }
    static std::string textOf(const char* name) { return find<Label>(name)->getString(); }

    Opener opener;
    Weak<ActorListLayer> roster;
};

TEST_F(RosterScreen, ATeamOfTwoOrMoreEntersTheStageInTheOrderOfItsSlots) {
    open(kStageRoster, 201, kCampaignBattle);
    pick({5});
    // One general is too few, and the refusal names the least number, 2.
    tapNamed("battleBtn");
    EXPECT_TRUE(reads(Fmt(LL("zsczdwj"), 2)));

    pick({7, 9, 7}); // the second slot is free again
    // The actor map counts from 0: key 4 is general 5 and key 8 is general 9.
    const int cost = history->actorMap[4]->getActorCost() + history->actorMap[8]->getActorCost();
    EXPECT_EQ(textOf("dispatchNumLab"), Fmt("2/%d", currentWar()->number_limit));
    EXPECT_EQ(textOf("valueNumLab"), Fmt("%d/99", cost));
    // General 2 takes the slot that 7 left between 5 and 9, which the order of teamSlots shows
    // below.
    pick({2});
    tapNamed("battleBtn");
    ASSERT_TRUE(until([this] { return !isOpen(); }));
    // The slots hold ids from 0, so the generals 5, 2 and 9 read 4, 1 and 8. The list of the
    // reopened roster below holds them from 1.
    EXPECT_EQ(history->teamSlots, (Ids{{0, 4}, {1, 1}, {2, 8}}));
    EXPECT_FALSE(history->getCurWarStringId().empty());
    skipStory();
    ASSERT_TRUE(runUntil(awaitsPlayer));
    EXPECT_EQ(history->getBattleOwnNum(), 3);

    kernel->removeAllScreen();
    EXPECT_EQ(open(kStageRoster, 201, kCampaignBattle).getActorList(), (Ids{{0, 5}, {1, 2}, {2, 9}}))
        << "the next battle begins with the last team";
}

TEST_F(RosterScreen, ABattleThatIsGivenUpOrOverLeavesTheGeneralsAsTheyWere) {
    HistoryActor& general = *history->actorMap.at(0);
    // Asks for the value anew each time, so that a change by the war's effects shows.
    const auto attackOf = [&] { return general.getRealAbility(0, false, true, -1, -1, -1, false, false); };
    const int attack = attackOf();
    history->carriedHeroHp = {{1, 7}};
    history->warSeids = {{1, {{0, 3101}}}};
    open(kStageRoster, 201, kRankBattle);
    // The recalculation takes up the war's card, so the attack rises while the roster is open and
    // must be back to its old value after it closes.
    general.UpdataGoodEffect(1); // as after a change of his gear
    EXPECT_GT(attackOf(), attack);
    EXPECT_TRUE(textOf("hpLab").starts_with("7/"));
    tapNamed("back");
    EXPECT_EQ(std::pair(history->battleType, attackOf()), std::pair(kNoBattle, attack));

    // The carried health of 7 is still stored, but with this battle type it must not show.
    open(kPostRoster, 0, kTowerBattle);
    EXPECT_FALSE(textOf("hpLab").starts_with("7/"));
}

TEST_F(RosterScreen, TheArmsChallengeWantsItsJobClass) {
    open(kArmsChallengeRoster, 2101, kArmsChallengeBattle);
    const int demanded = currentWar()->armsLimit;
    // Neither of the two is of the wanted class, so the team is refused in spite of its size.
    pick({1, 5});
    tapNamed("battleBtn");
    EXPECT_TRUE(reads(Fmt(LL("asczzdwj"), demanded)));
    // Nobody is taken out before, yet the count below reads 2: only generals of the wanted class
    // are counted.
    pick({2, 12}); // horsemen
    EXPECT_EQ(textOf("armsNameLab"), "骑兵");
    EXPECT_EQ(textOf("armsNumLab"), Fmt("2/%d", demanded));
    EXPECT_FALSE(find("costBox")->isVisible());
}

TEST_F(RosterScreen, ARecruitIsPaidForInTheChosenCurrencyAndStays) {
    const struct {
        int heroId;
        const char* button;
        // General 27 is paid for in gold alone, and 28 in silver and seals together.
        int gold, silver, seals;
    } cases[] = {{27, "recuritMenuItem1", 200, 0, 0}, {28, "recuritMenuItem2", 0, 30000, 30}};
    for (const auto& c : cases) {
        // Read anew for each case, since the recruit before has already changed the balances.
        const int gold = history->getGold(), silver = history->getMoney(), seals = history->getJadeSeal();
        open(kGeneralsRoster);
        tapNamed("recruitTab");
        pick({c.heroId});
        tapNamed(c.button);
        tapNamed("confirm");
        ASSERT_TRUE(until([&] { return history->isOwnActor(c.heroId); })) << c.button;
        EXPECT_EQ(gold - history->getGold(), c.gold);
        EXPECT_EQ(silver - history->getMoney(), c.silver);
        EXPECT_EQ(seals - history->getJadeSeal(), c.seals);
    }
    // The power is noted before the new login, so the comparison below shows that the server kept
    // it. This map goes by the general's own id, 27, while actorMap has him under 26.
    const int power = history->heroCEMap[27];
    application->removeAllFunctionLayer();
    logInVeteran();
    ASSERT_TRUE(history->isOwnActor(27) && history->isOwnActor(28));
    EXPECT_EQ(history->actorMap[26]->GetActorLv(), 3);
    EXPECT_EQ(history->heroCEMap[27], power);
}

TEST_F(RosterScreen, WhoAwaitsAStageNamesItInPlaceOfHisPrice) {
    // A plain login instead of the veteran's, for a player who still has the stage before him.
    logIn();
    open(kGeneralsRoster);
    tapNamed("recruitTab");
    constexpr int kHuaTuo = 27, kZhaoYun = 4;
    pick({kHuaTuo});
    frames();
    picture("recruit-awaits-stage");
    EXPECT_TRUE(reads("通关“青州解围”后方可招募"));
    // Neither way of paying may be offered while the stage is open; general 4 below has no such
    // condition and gets both buttons.
    EXPECT_FALSE(isShown("recuritMenuItem1") || isShown("recuritMenuItem2"));
    tapNamed("bgSpSeid5");
    EXPECT_TRUE(reads(LL("weikaiqis"))) << "his job has no third effect";
    pick({kZhaoYun});
    EXPECT_TRUE(isShown("recuritMenuItem1") && isShown("recuritMenuItem2"));
}

TEST_F(RosterScreen, ARecruitTakesNoTaskBeforeHeIsRecruited) {
    open(kGeneralsRoster);
    tapNamed("recruitTab");
    pick({27});
    GetNetDateTool::getInstance()->sendServantInfoRequest();
    // The answer must be in before the tap, so that the refusal comes from the general not being
    // recruited and not from lacking data.
    ASSERT_TRUE(untilAnswered());
    tapNamed("ballSp");
    seconds(0.5f);
    tapNamed("chooseMenu0");
    EXPECT_TRUE(comesToRead("招募此将后方可选择将位"));
    // The text alone is not enough: no question may open either.
    EXPECT_FALSE(opened("DJPopLayer"));
}

TEST_F(RosterScreen, WithEverybodyRecruitedOnlyTheGeneralsAreListed) {
    // Sends the request directly, past the button and its question, and waits until he is owned,
    // so that the next roster opens on the new state.
    const auto recruit = [&](int heroId) {
        open(kRecruitRoster).RunFunction(heroId);
        roster.get()->onHttpRequest(kRecruitForGoldRequest);
        ASSERT_TRUE(until([&] { return history->isOwnActor(heroId); }));
    };
    for (const int heroId : {27, 28, 29, 30}) recruit(heroId);
    open(kGeneralsRoster);
    tapNamed("recruitTab");
    // These are the three who are recruited below: 433, 434 and 435.
    EXPECT_EQ(roster.get()->getTable()->itemCount(), 3) << "the rarest are left";
    picture("recruit-rarest");

    for (const int heroId : {433, 434, 435}) recruit(heroId);
    roster.get()->clickMenuCallBack(find("back"));
    // Of all the rosters opened here only this one went by its back button. Those that open()
    // removed have reported no closing.
    EXPECT_EQ(opener.closings, 1);
    // With nobody left to recruit, a roster asked for in recruit mode comes up as the generals'
    // one, without the tab.
    EXPECT_EQ(open(kRecruitRoster).getMode(), kGeneralsRoster);
    EXPECT_TRUE(reads(LL("mykzmwj")));
    EXPECT_FALSE(find("recruitTab")->isVisible());
}

TEST_F(RosterScreen, ChoicesThatNeedNoServerGoToTheOpener) {
    open(kHangUpRoster).addHangUpActorListData({{0, 4}, {1, 999}, {2, 6}}); // 999 is not listed
    tapNamed("battleBtn");
    // The place of the unlisted 999 is closed up, so 6 moves from 2 to 1.
    EXPECT_EQ(opener.ids, (Ids{{0, 4}, {1, 6}}));
    EXPECT_FALSE(isOpen());

    open(kRoomRoster, 50000, kRoomBattle);
    pick({3, 2});
    tapNamed("battleBtn");
    // The ids go out in the order of picking, 3 before 2, and not sorted.
    EXPECT_EQ(opener.ids, (Ids{{0, 3}, {1, 2}}));
    EXPECT_FALSE(isOpen());

    history->curPostId = 1;
    // Nobody is picked here: a post takes the general on view, who is reported through updateShow.
    const int shown = open(kPostRoster).getCurActorId();
    tapNamed("battleBtn");
    EXPECT_EQ(opener.general, shown);
    EXPECT_FALSE(isOpen());
}

TEST_F(RosterScreen, AGeneralIsShownOnTheCardOnce) {
    open(kShowcaseRoster).setCurTeamListHeroId(2, 4);
    // The general on view is already on the card, so he cannot be saved a second time.
    tapNamed("battleBtn");
    EXPECT_TRUE(reads(LL("ypzdwj")));
    pick({9});
    tapNamed("battleBtn");
    ASSERT_TRUE(comesToRead(LL("baocunwanbi")));
    // Only the fourth place changes, from 4 to 9, and 4 also leaves the player's set.
    EXPECT_EQ(opener.ids, (Ids{{0, 1}, {1, 2}, {2, 3}, {3, 9}, {4, 5}}));
    EXPECT_FALSE(history->playerInfo->fiveHeroesSet.count(4));
}

TEST_F(RosterScreen, TheCrossServerDefenceIsNotLeftUnsavedWithoutAQuestion) {
    // Goes to the start of the next week and 13 hours on. This comes before the login, so that the
    // player is loaded at that time.
    options.clock->advance(leftOf(kWeek, options.clock->now()) + 13 * kHour); // when line-ups are set
    logInVeteran();
    history->highCost = true;
    open(kCrossServerDefenceRoster, 4000, kCrossServerBattle);
    tapNamed("back");
    // Cancel keeps the roster open. The yes afterwards closes it and tells the opener that nothing
    // was saved.
    tapNamed("cancel");
    EXPECT_TRUE(isOpen());
    tapNamed("back");
    tapNamed("sure");
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(opener.news["type"], "cantSaveFormation");
    EXPECT_EQ(history->battleType, kNoBattle) << "or the war's effects would stay";

    open(kCrossServerDefenceRoster, 4000, kCrossServerBattle);
    pick({6, 3});
    roster.get()->onHttpRequest(kSaveCrossServerRequest);
    ASSERT_TRUE(comesToRead(LL("baocunwanbi")));
    EXPECT_EQ(opener.news, parseJson(R"({"type": "saveFormation", "hero": [6, 3]})"));
    // After a save the same button closes without a question.
    tapNamed("back");
    EXPECT_FALSE(isOpen());
}

TEST_F(RosterScreen, AFormationRisesForBooksAndSilver) {
    constexpr int kBook = 5115;
    const int books = history->getConsumeNum(kBook), silver = history->getMoney();
    open(kArenaDefenceRoster, 4000, kArenaBattle);
    for (const int level : {1, 2}) {
        roster.get()->onHttpRequest(kRaiseFormationRequest);
        // Waits for each level before the next request. Reading key 1 creates a 0 while the answer
        // is out, which matches neither level.
        ASSERT_TRUE(until([&] { return opener.ids[1] == level; }));
    }
    // Each step costs as many books as the level it reaches and a thousand silver for each: 1 + 2
    // books and 3000 silver for both.
    EXPECT_EQ(books - history->getConsumeNum(kBook), 1 + 2);
    EXPECT_EQ(silver - history->getMoney(), 1000 + 2000);
}

TEST_F(RosterScreen, ACityTeamIsSavedForItsOpener) {
    open(kCityTeamRoster);
    pick({16, 23, 24, 26, 14});
    roster.get()->onHttpRequest(kSaveCityTeamRequest);
    ASSERT_TRUE(until([this] { return !isOpen(); }));
    // The generals arrive in the order of picking, so 14 stays last.
    EXPECT_EQ(opener.news["cityNounArr"][0]["nounHeroArr"], parseJson("[16, 23, 24, 26, 14]"));
}

TEST_F(RosterScreen, ALentGeneralTakesCardsInTheNameOfHisOriginal) {
    vxData->initActivityActorDicData({{0, 30}});
    // General 30 is lent as 2801. The player's own 5 is not a lent one and drops out of the list.
    EXPECT_EQ(teamArray(originalsOf({{0, 5}, {1, 2801}})), "[30]");
    open(kTrialTowerRoster, 9001, kTrialTowerBattle).RunFunction(2801);
    // A reference, so the wait below sees each new card without asking again.
    const Ids& cards = history->actorMap[2800]->towerSeids;
    roster.get()->connectingCallBack(Ids{{0, 1}, {1, 0}, {2, 3103}}); // meant for the tower's own screen
    // Both cards go to place 2, so the second has to replace the first and not stand beside it.
    for (const int card : {3101, 3102}) {
        roster.get()->connectingCallBack(Ids{{0, 17}, {1, 2}, {2, card}});
        ASSERT_TRUE(until([&] { return cards == Ids{{2, card}}; }));
    }
    // The cards are kept under the original's id 30, though the lent general is 2801. The replaced
    // 3101 is back in the pool, and 3102 is gone from it.
    EXPECT_EQ(history->heroSeidMap[30], cards);
    EXPECT_EQ(history->poolSeidMap, (Ids{{1, 3103}, {2, 3111}, {3, 3101}}));
}

TEST_F(RosterScreen, OpensUnderTheFirstGeneralsDetailsAndGoesAtItsEvent) {
    LayerManager* manager = VxGameArchitecture::MakeSureArchitecture()->getContainer().getInstance<LayerManager>();
    manager->createLayer(16);
    EXPECT_TRUE(manager->getLayerWithClassName("ActorListLayer"));
    EXPECT_TRUE(manager->getLayerWithClassName("ActorDetailsLayer"));
    // The roster closes at this event by itself, without a call from the manager.
    director->getEventDispatcher()->dispatchCustomEvent("ActorListLayer_delete_myself");
    EXPECT_FALSE(manager->getLayerWithClassName("ActorListLayer"));
}

TEST_F(RosterScreen, NoLineUpRunsIntoTheOtherSide) {
    const Ids six{{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}, {5, 6}};
    // Hero 30 is the last before a gap of the table, and 60 the last in it.
    EXPECT_EQ(bothLineUps(six, {{0, 60}, {1, 30}, {5, 7}}), (Ids{{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}, {6, 30}}));
    // Slots count from 0 in the map and from 1 in the text that is sent.
    EXPECT_EQ(positionObject({{0, 5}, {1, 9}}), R"({"1":5,"2":9})");
}

} // namespace
