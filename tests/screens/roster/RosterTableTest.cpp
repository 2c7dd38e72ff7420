// The roster's table and its two panels under a player's finger.
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "tests/screens/roster/OwnGeneralsTest.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Works the table through real taps and drags on its cards, and reads the outcome from the marks
// on the cards and from the roster's team. Wars, costs and line-ups are set before open(), which
// replaces both pointers, so a card or table kept from an earlier roster must not be used
// afterwards.
class RosterTable : public OwnGeneralsTest {
protected:
    void open(int mode) {
        application->removeAllFunctionLayer();
        roster = ActorListLayer::create(mode, true, kOrdinaryPedigree);
        table = roster->getTable();
        openScreen(roster);
        frames();
    }
    void tapOn(const std::vector<std::string>& names) {
        // Each name is looked up just before its tap, so a later one may belong to a list or
        // question that an earlier one opens.
        for (const std::string& name : names) {
            ASSERT_TRUE(find(name) && find(name)->isVisibleInTree()) << name;
            tap(find(name));
        }
    }
    Node* card(int heroId) const { return table->cellOf(table->GetElemInt(heroId)); }
    void tapCards(const Heroes& heroes) {
        for (const int heroId : heroes) {
            ASSERT_TRUE(card(heroId)) << heroId;
            tap(card(heroId));
        }
    }
    // What his card shows in few words: "highlight 2".
    std::string marks(int heroId) const {
        std::string text;
        for (const char* name : {"highlight", "forced", "barred", "recruit", "fallen", "away", "taken", "holder"})
            if (find(name, card(heroId))->isVisibleInTree()) text += (text.empty() ? "" : " ") + std::string(name);
        const Label* slot = find<Label>("slot", card(heroId));
        return slot->isVisibleInTree() ? text + ' ' + slot->getString() : text;
    }
    // The generals come in the order of their slots, but a free slot between them does not show;
    // marks() gives the number.
    Heroes team() const {
        Heroes heroes;
        for (const auto& [position, heroId] : roster->getActorList()) heroes.push_back(heroId);
        return heroes;
    }
    // Goes by index through the whole list, so cards out of view are included.
    Heroes shown() const {
        Heroes heroes;
        for (int index = 0; index < table->itemCount(); ++index)
            heroes.push_back(table->getDataElemByIndex(index)->actorId);
        return heroes;
    }
    static bool says(const char* key, Node* node = Director::getInstance()->getRunningScene()) {
        // Visibility is not asked here, so a hidden label with this text counts too.
        if (const auto* label = dynamic_cast<Label*>(node); label && label->getString() == LL(key)) return true;
        return std::any_of(node->getChildren().begin(), node->getChildren().end(),
                           [key](Node* child) { return says(key, child); });
    }
    // The tap is refused with that text, and the team stays.
    void expectRefused(int heroId, const char* key) {
        const Heroes before = team();
        tapCards({heroId});
        EXPECT_TRUE(until([key] { return says(key); })) << key;
        EXPECT_EQ(team(), before) << key;
    }

    ActorListLayer* roster = nullptr;
    ActorListTableView* table = nullptr;
};

TEST_F(RosterTable, TapsPickAndDropAroundWhomTheWarDemands) {
    own({1, 2, 3, 4, 5, 6, 7, 8});
    war().number_limit = 4;
    // 8 is missing from the allowed list and stays out, but 2 keeps the second slot, and the first
    // is free for a tap.
    war().fix_hid = listOf({8, 2});
    war().avoid_hid = listOf({3});
    war().allow_hid = listOf({1, 2, 3, 4, 5, 6, 27});
    setCost(6, 99);
    open(kStageRoster);
    EXPECT_EQ(marks(2), "highlight forced 2") << "the first of the demanded is not allowed, and leaves his slot free";
    expectRefused(2, "qiangzhichuchang");
    expectRefused(3, "wufachuchang");
    // Together with 2 he would pass the limit on cost. Once the team is full the same general is
    // refused with another text, so size is asked before cost.
    expectRefused(6, "czrwzjzddsx");

    tapCards({4, 27, 1, 5});
    // 4 takes the free first slot, 27 is not owned and joins nobody, and 1 and 5 take the slots 3
    // and 4.
    EXPECT_THAT(team(), ElementsAre(4, 2, 1, 5));
    expectRefused(6, "yddzdczrs");
    // 1 leaves slot 3 and 4 leaves slot 1, so 1 comes back into slot 1, the lowest free one.
    tapCards({1, 4, 1});
    EXPECT_THAT(team(), ElementsAre(1, 2, 5));
    EXPECT_EQ(marks(1), "highlight 1");
    EXPECT_EQ(marks(4), "");
    EXPECT_EQ(roster->getCurActorId(), 1);

    // Once recruited, 27 can be picked and fills slot 3, between 2 and 5.
    table->recruitActor(27);
    EXPECT_EQ(roster->getCurActorId(), 27);
    tapCards({27});
    EXPECT_THAT(team(), ElementsAre(1, 2, 27, 5));
}

TEST_F(RosterTable, AStoredGeneralWhoIsNotShownOrFindsNoRoomPicksNobody) {
    war().number_limit = 1;
    open(kStageRoster);
    // The player owns 1 to 26, so 30 has no card. The failed search must not fall back on the
    // first card, which is why 1 is checked.
    table->setSelectElem(table->GetElemInt(30), false);
    table->setDefensiveElem(table->GetElemInt(30), false);
    EXPECT_EQ(marks(1), "");
    // Unlike a tap, a second call for 4 does not take him out, and 5 finds the only slot taken.
    for (const int heroId : {4, 4, 5}) table->addHideActor(heroId);
    EXPECT_THAT(team(), ElementsAre(4));
}

TEST_F(RosterTable, ALongListScrollsWithoutPickingAndItsCardsKeepNoOldMarks) {
    Heroes many;
    for (int heroId = 101; heroId <= 200; ++heroId) many.push_back(heroId);
    own(many);
    war().fix_hid = listOf({101});
    open(kStageRoster);
    tapCards({102});
    const Vec2 start = centreOf(card(shown()[26]));
    // The drag begins on a card, yet must only scroll; the team at the end shows that nobody was
    // picked.
    drag(start, start + Vec2(0, 300));
    // Time for the list to come to rest before its position is read.
    seconds(2);
    EXPECT_GT(table->getScrolled(), 200);
    table->scrollToItem(99);
    // The marks of the first two generals must not turn up on the last cards, and must be there
    // again after scrolling back.
    for (int index = 72; index < 100; ++index) EXPECT_EQ(marks(shown()[index]), "") << index;
    table->scrollToItem(0);
    EXPECT_EQ(marks(102), "highlight 2");
    EXPECT_THAT(team(), ElementsAre(101, 102));
}

TEST_F(RosterTable, OrderFilterAndFavouritesAreFoundAgain) {
    own({1, 2, 5, 23, 24});
    open(kGeneralsRoster);
    tapOn({"sortMenuItem", "sortType1"});
    // Levels fall with the ids, so the lowest level now comes first.
    EXPECT_THAT(shown(), ElementsAre(24, 23, 5, 2, 1));
    tapCards({5});
    tapOn({"collMenuItem"});
    // The favourite goes to the front, and the others keep their order.
    EXPECT_THAT(shown(), ElementsAre(5, 24, 23, 2, 1));
    EXPECT_EQ(marks(5), "highlight");
    EXPECT_EQ(marks(1), "");

    // Cancel throws the choice away, so the same values have to be tapped again below.
    tapOn({"filterMenuItem", "filter1_1", "cancel"});
    EXPECT_EQ(shown().size(), 5);
    tapOn({"filterMenuItem", "filter1_1", "filter3_7", "confirm"});
    EXPECT_THAT(shown(), ElementsAre(24, 23));
    tapOn({"recruitTab", "generalsTab"});
    EXPECT_THAT(shown(), ElementsAre(24, 23));

    open(kGeneralsRoster);
    // The order and the favourite are back at once, while the filter is off although its values
    // are kept. The plain confirm below puts them to use.
    EXPECT_THAT(shown(), ElementsAre(5, 24, 23, 2, 1));
    tapOn({"filterMenuItem", "confirm"});
    EXPECT_THAT(shown(), ElementsAre(24, 23));
    // While a filter is on, this button switches it off and does not open the panel.
    tapOn({"filterMenuItem"});
    EXPECT_EQ(shown().size(), 5);

    // The last of a group switches its "all" on, and that switches the whole group off.
    tapOn({"filterMenuItem", "filter1_1", "filter1_0", "confirm"});
    EXPECT_THAT(shown(), IsEmpty());
    // The first tap switches the filter off and only the second opens the panel, where "all" is
    // switched on again.
    tapOn({"filterMenuItem", "filterMenuItem", "filter1_0", "confirm"});
    EXPECT_EQ(shown().size(), 5);

    // Part of a name finds the first match in the order shown, and the favourite 5 stands before
    // 2. The full name finds 2.
    table->sortActorByName("关");
    EXPECT_EQ(roster->getCurActorId(), 5);
    table->sortActorByName("关羽");
    EXPECT_EQ(roster->getCurActorId(), 2);
}

TEST_F(RosterTable, TheSortListStaysAtASlideAndGoesAtATapOutside) {
    open(kGeneralsRoster);
    tapOn({"sortMenuItem"});
    const Vec2 row = centreOf(find("sortType3"));
    // So short a slide on a row neither chooses it nor closes the list.
    drag(row, row + Vec2(0, 8), 2);
    ASSERT_TRUE(find("sortType3"));
    tapCards({2});
    EXPECT_FALSE(find("sortType3"));
    EXPECT_EQ(table->getSortType(), kByLevel);
    // The tap outside is used up by closing the list, so general 2 is not chosen.
    EXPECT_EQ(roster->getCurActorId(), 1);
}

TEST_F(RosterTable, AGeneralLeavesAnotherLineUpOnlyWhenAskedAndThereIsRoom) {
    athletics->attackLineups = {{1, {1}}, {2, {2, 3, 4}}};
    setCost(4, 99);
    open(kAthleticsAttackRoster);
    roster->updateState();
    EXPECT_EQ(marks(3), "taken holder");
    // He costs too much beside 1, so he is refused at once and no question is asked.
    expectRefused(4, "czrwzjzddsx");
    tapCards({3});
    tapOn({"cancel"});
    EXPECT_THAT(team(), ElementsAre(1));
    tapCards({3});
    tapOn({"sure"});
    EXPECT_THAT(team(), ElementsAre(1, 3));
    // The yes takes him out of the second line-up as well, so he is never in both.
    EXPECT_THAT(athletics->attackLineups[2], ElementsAre(2, 4));
    EXPECT_EQ(marks(3), "highlight 2");

    // He now belongs to the first line-up while the third is edited, so he must look taken and
    // show no slot number.
    athletics->attackLineups[1] = {1, 3};
    athletics->attackLineupNo = 3;
    table->reloadData();
    roster->updateState();
    EXPECT_EQ(marks(3), "taken holder") << "without the slot that he has in the first line-up";
}

TEST_F(RosterTable, CityTeamsAndPostsAskBeforeTheyGiveAGeneralUp) {
    changesOneSide();
    history->usedHero = {{1, 1}};
    history->cityHeroTeam = {{2, 3}};
    history->cityEditTeam = 1;
    open(kCityTeamRoster);
    // A general who defends is refused outright, whereas 2, who is only in another team, can be
    // moved after a question.
    expectRefused(1, "chengzhanwujiangzaifangshou");
    EXPECT_EQ(marks(2), "taken");
    tapCards({2});
    tapOn({"sure"});
    EXPECT_EQ(marks(2), "highlight 1");

    history->curPostId = 2;
    history->postHeroMap = {{4, 1}};
    open(kPostRoster);
    EXPECT_EQ(marks(1), "taken holder");
    // A post has one general: 2 is chosen first, and 1 takes his place once the question is
    // answered.
    tapCards({2, 1});
    tapOn({"sure"});
    EXPECT_EQ(marks(1), "highlight");
    EXPECT_EQ(marks(2), "");
}

TEST_F(RosterTable, TheFallenAndTheDispatchedAreRefused) {
    history->deadHeroes = history->hangUpHeroMap = {{2, 1}};
    open(kBattleTowerRoster);
    EXPECT_EQ(marks(2), "fallen");
    expectRefused(2, "zhumotawujiangdead");
    open(kHangUpRoster);
    EXPECT_EQ(marks(2), "away taken");
    expectRefused(2, "wujiangpaiqian");
    // He is refused for the task but still becomes the general on view.
    EXPECT_EQ(roster->getCurActorId(), 2);
}

TEST_F(RosterTable, GradesHaveTheirPlacesUnlessTheSeasonCountsCost) {
    // The counts start as if an earlier roster had used the one place of grade 5. That 2 can still
    // be picked shows that opening clears them.
    history->qualityLimitNum = history->defQualityNum = history->fightQualityNum = {{5, 1}};
    open(kGloriousAttackRoster);
    // His grade has no entry among the limits, so there is no place for him at all.
    expectRefused(1, "gwjlxbkcz");
    tapCards({2});
    expectRefused(3, "czwjlxydsx");
    EXPECT_EQ(history->defQualityNum[5], 1);
    // Taking 2 out gives the place back, and 3 can have it.
    tapCards({2, 3});
    EXPECT_THAT(team(), ElementsAre(3));

    // What a closed roster has left counts no more, nor does the cost.
    history->qualityLimitNum[5] = 2;
    history->fightQualityNum[5] = 0;
    setCost(2, 99);
    open(kCrossServerAttackRoster);
    tapCards({2, 3});
    EXPECT_THAT(team(), ElementsAre(2, 3));

    setCost(2, 1);
    history->highCost = true;
    open(kCrossServerDefenceRoster);
    // With cost in force the grades no longer refuse anyone, not even 1, though the places of
    // grade 5 are still counted.
    tapCards({1, 2, 3});
    EXPECT_THAT(team(), ElementsAre(1, 2, 3));
    EXPECT_EQ(history->defQualityNum[5], 2);
}

} // namespace
