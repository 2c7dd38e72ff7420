// The roster's entries, team, order, filter and saved settings, without a screen.
#include "data/GameIds.h"
#include "model/LocalFile.h"
#include "model/LoginInfo.h"
#include "screens/roster/DicpatchData.h"
#include "screens/roster/RosterSettings.h"
#include "tests/screens/roster/OwnGeneralsTest.h"

namespace {

using testing::ElementsAre;
using RosterLists = OwnGeneralsTest;

// The entries in few words: "2:forced1 3 4:barred".
std::string listed(int mode, int pedigreeId = 0) {
    // The marks follow the order of these checks, so an expected text must keep it, as in
    // "28:shown:barred:priced".
    std::string text;
    for (const ActorListData& entry : rosterEntries(mode, pedigreeId, {})) {
        text += (text.empty() ? "" : " ") + std::to_string(entry.actorId);
        if (entry.fixHid) text += Fmt(":forced%d", entry.fixHid);
        if (entry.selected == ActorListData::kShownOnly) text += ":shown";
        if (entry.avoidHid) text += ":barred";
        // Needs both prices, so an entry with only one of them goes unmarked.
        if (entry.iGold > 0 && entry.iSilver > 0) text += ":priced";
        if (entry.isRecruit) text += ":owned";
        if (entry.isDead) text += ":dead";
        if (entry.greatHero) text += ":great";
        if (entry.defensiveId) text += Fmt(":held%d", entry.defensiveId);
        // The same team number reads "edited" for the team that is being edited and "team" for
        // another.
        if (entry.defId) text += Fmt(entry.curPrepareId ? ":edited%d" : ":team%d", entry.defId);
    }
    return text;
}

TEST_F(RosterLists, AWarDemandsBarsAndAllowsGenerals) {
    own({1, 2, 3, 4, 5, 6});
    // The places are 3, 27, 1. General 27 is neither owned nor allowed and gets no entry, so 1
    // moves up from the third place to "forced2".
    war().fix_hid = listOf({3, 27, 1});
    // General 1 is both demanded and barred. The demand wins on the stage and in the defensive
    // war, while the glorious attack knows no demands and shows him barred.
    war().avoid_hid = listOf({1, 2, 28});
    war().allow_hid = listOf({28, 1, 2, 3, 4, 6});
    // Levels fall with the ids, so 4 just reaches the limit and 6 does not. 6 is allowed by name
    // and therefore still shown, though not to be picked; 5 is not on the list and is left out.
    war().allow_lv = rosterGeneral(4)->GetActorLv();
    history->guardMapId = 2;
    // Only the fallen of map 2 count, so 6 is not dead. Of the three who fell there just 4 reads
    // "dead", as 1 is demanded and 2 barred.
    history->guardDeadHeroes = {{1, {{6, 1}}}, {2, {{1, 1}, {2, 1}, {4, 1}}}};

    EXPECT_EQ(listed(kStageRoster), "1:forced2 2:barred 3:forced1 4 6:shown:priced 28:shown:barred:priced");
    EXPECT_EQ(listed(kDefensiveWarRoster), "1:forced2 2:barred 3:forced1 4:dead 6:shown 28:shown:barred");
    EXPECT_EQ(listed(kGloriousAttackRoster), "1:barred 2:barred 3 4");
    // Without a war no list and no level applies, and the six owned generals come unmarked.
    history->curWarId = -1;
    EXPECT_EQ(listed(kStageRoster), "1 2 3 4 5 6");
}

// All the sources of marks are filled at once, and each mode must read its own and pass over the
// others. A new source added here may therefore change several of the expected texts.
TEST_F(RosterLists, EachModeMarksWhoIsBusyAndLeavesOutWhoCannotServe) {
    own({1, 2, 5, 6, 7});
    // This general appears among the generals, on hang-up duty and at a post, but in no battle
    // roster.
    rosterGeneral(7)->setGeneralType(2);
    rosterGeneral(7)->servantMap = {{1, 1}};
    athletics->defenceLineups = {{1, {1}}, {3, {5}}};
    athletics->attackLineups = {{2, {2}}};
    // General 6 is the value here, not the key, and both city rosters show him as "held4".
    history->usedHero = {{1, 6}};
    // Team 2 is the one being edited, so 2 reads "edited2" and 1 reads "team1". The city attack
    // shows neither.
    history->cityHeroTeam = {{1, 1}, {2, 2}};
    history->cityEditTeam = 2;
    history->deadHeroes = {{5, 1}};
    // A zero means that he is not away, so only 1 is held.
    history->hangUpHeroMap = {{1, 1}, {2, 0}};
    history->curPostId = 2;
    vxData->m_mPostActor[2]->jobType = {{0, 921}};
    // General 2 sits under key 3 and reads "held4", one more than the key. The 0 under key 4
    // stands for nobody.
    history->postHeroMap = {{3, 2}, {4, 0}};
    vxData->m_mPedigree[1]->main_hero = 28;
    // The main hero 28 is also on the list but appears once, in front; the others follow by id.
    // 9999 is no general and is passed over.
    vxData->m_mPedigree[1]->hero_list = listOf({28, 27, 6, 9999});
    // The great one is 6, the only owned general on the list of pedigree 1, and not general 1. The
    // 777 adds nobody.
    war().great_hero = {{0, 1}, {1, 777}};
    // Two lent generals get the ids 2801 and 2802, and the trial tower lists them alone.
    vxData->initActivityActorDicData({{0, 9}, {1, 10}});

    const std::pair<int, const char*> cases[] = {
        {kGeneralsRoster, "1 2 5 6 7"},
        {kStageRoster, "1 2 5 6"},
        {kRecruitRoster, "28:priced 6:priced:owned 27:priced"},
        {kAthleticsDefenceRoster, "1:held1 2 5:held3 6"},
        {kAthleticsAttackRoster, "1 2:held2 5 6"},
        {kCityAttackRoster, "1 2 5 6:held4"},
        {kCityTeamRoster, "1:team1 2:edited2 5 6:held4"},
        {kBattleTowerRoster, "1 2 5:dead 6"},
        {kHangUpRoster, "1:held1 2 5 6 7"},
        {kPostRoster, "1 2:held4 7"},
        {kBossWarRoster, "6:great 1 2 5"},
        {kTrialTowerRoster, "2801 2802"},
        {kSpareTeamRoster, ""},
    };
    for (const auto& [mode, expected] : cases) EXPECT_EQ(listed(mode, 1), expected) << "mode " << mode;
    // The same fallen general 5 was unmarked on the stage above; the battle type alone makes the
    // difference.
    history->battleType = kRankBattle;
    EXPECT_EQ(listed(kStageRoster, 1), "1 2 5:dead 6") << "on the ranked floors the fallen stay so";
}

TEST_F(RosterLists, ATeamFillsItsLowestFreeSlotWithinSizeAndCost) {
    for (const auto& [heroId, cost] : {std::pair{1, 30}, {2, 30}, {3, 30}, {4, 10}, {5, 9}, {6, 1}})
        setCost(heroId, cost);
    DicpatchData team;
    team.setMaxActorNum(4);
    const auto add = [&team](const Heroes& heroes) {
        std::vector<int> slots;
        for (const int heroId : heroes) slots.push_back(team.AddActorList(heroId).slot);
        return slots;
    };
    // Three times 30 makes 90. General 4 would bring it to 100 and is too dear, 5 brings it to
    // exactly 99 and fits, and 6 then finds all four slots taken.
    EXPECT_THAT(add({1, 2, 3, 4, 5, 6}), ElementsAre(1, 2, 3, DicpatchData::kTooDear, 4, DicpatchData::kFull));
    EXPECT_EQ(team.AddActorList(2).freedSlot, 2);
    // Adding 5 again takes him out. With 2 gone as well the cost is 60, so 4 fits in slot 2 at 70,
    // and 2 would make 100.
    EXPECT_THAT(add({5, 4, 2}), ElementsAre(DicpatchData::kTakenOut, 2, DicpatchData::kTooDear));
    team.setIgnoreCost(1);
    EXPECT_THAT(add({2}), ElementsAre(4));
}

TEST_F(RosterLists, TheOrderTurnsRoundOnlyWithinItsGroups) {
    // Levels, powers and jobs are changed below on the player's side only.
    changesOneSide();
    std::vector<ActorListData> entries{
        {.actorId = 5},
        {.actorId = 4},
        {.actorId = 3},
        {.actorId = 6, .collection = true},
        {.actorId = 7, .collection = true},
        {.actorId = 8, .collection = true, .greatHero = true},
        {.actorId = 9, .collection = true, .fixHid = 1},
        {.actorId = 0},
    };
    const auto sorted = [&entries](int sortType, int sequence) {
        Heroes heroes;
        for (const ActorListData* entry : sortRoster(entries, sortType, sequence)) heroes.push_back(entry->actorId);
        return heroes;
    };
    rosterGeneral(4)->level = rosterGeneral(5)->level = 90;
    // The demanded 9 comes first, then the great 8, then the favourites, then the rest, and the
    // entry without a general is left out. 4 and 5 share level 90, so their ids decide, and these
    // turn round as well.
    EXPECT_THAT(sorted(kByLevel, kFirstDirection), ElementsAre(9, 8, 6, 7, 4, 5, 3));
    EXPECT_THAT(sorted(kByLevel, kReversed), ElementsAre(9, 8, 7, 6, 3, 5, 4));
    // The sort returns pointers and leaves the entries where they are, so entries[0] is still
    // general 5, now with the text of the last order.
    EXPECT_EQ(entries[0].sorttext, "等级 90");

    for (const auto& [heroId, power] : {std::pair{4, 10'000}, {5, 20'000}, {7, 10'000}})
        rosterGeneral(heroId)->setHeroCE(power);
    EXPECT_THAT(sorted(kByCombatPower, kFirstDirection), ElementsAre(9, 8, 7, 6, 5, 4, 3));

    // Of the jobs the lowest comes first.
    rosterGeneral(4)->setJobId(rosterGeneral(3)->getJobId() - 1);
    EXPECT_THAT(sorted(kByJob, kFirstDirection), ElementsAre(9, 8, 7, 6, 4, 3, 5));
    EXPECT_EQ(entries[0].sorttext, "兵种 " + vxData->m_mOccupationAttr[rosterGeneral(5)->getJobId()]->name);
    // Index 4 is the first place after the demanded, the great and the two favourites.
    EXPECT_EQ(sorted(kByPower + 1, kFirstDirection)[4], 5) << "the strategist has the most intelligence";
}

TEST_F(RosterLists, AFilterWantsEachOfHisSixValues) {
    changesOneSide();
    constexpr int kHero = 2;
    // Stage 3 is set by hand to match the filter, so that all six values fit him.
    rosterGeneral(kHero)->grade = 3;
    const RosterFilter his{{kGenderGroup, {{1, 1}}},   {kGradeGroup, {{5, 1}}}, {kStageGroup, {{3, 1}}},
                           {kJobClassGroup, {{2, 1}}}, {kRoleGroup, {{2, 1}}},  {kCampGroup, {{2, 1}}}};
    EXPECT_TRUE(passesFilter(his, kHero, kGeneralsRoster));
    EXPECT_FALSE(passesFilter(his, kHero, kRecruitRoster)) << "recruits are all of the first stage";
    for (const auto& [group, values] : his) {
        RosterFilter other = his;
        // The wrong value comes with the group's "all" switched on, which must not let him
        // through: for the grade group that is 6 in place of 5.
        other[group] = {{kWholeGroup, 1}, {values.begin()->first + 1, 1}};
        EXPECT_FALSE(passesFilter(other, kHero, kGeneralsRoster)) << group;
        // A group without any value admits nobody. Only the camps are filled in by
        // withAllCampsIfNone, so only their absence does no harm.
        other.erase(group);
        EXPECT_EQ(passesFilter(withAllCampsIfNone(other), kHero, kGeneralsRoster), group == kCampGroup) << group;
    }
}

class RosterSettingsFile : public ServerTest {
protected:
    // As the device remembers it after a login, with these accounts saved.
    static void become(const std::string& name, const std::vector<std::string>& saved) {
        LoginInfo* logins = history->loginInfo;
        logins->getLoginElem(LoginInfo::lastLogin)->curUserName = name;
        auto& accounts = logins->getLoginElem(LoginInfo::account)->accounts;
        accounts.clear();
        // The size is read before the new entry exists, so the accounts get the keys 0, 1 and so
        // on.
        for (const std::string& account : saved) accounts[static_cast<int>(accounts.size())]["userName"] = account;
    }
};

TEST_F(RosterSettingsFile, KeepsTheSettingsOfEachSavedAccount) {
    history->loginInfo->SendLoginOrRegister(LoginInfo::registering, LoginInfo::registration, "liubei01", "secret123",
                                            nullptr);
    ASSERT_TRUE(until([] { return history->loginInfo->getLoginId() == LoginInfo::account; }));
    const RosterSettings first{kByCost, kReversed, 1, {{3, 1}, {12, 1}}, {{kGradeGroup, {{0, 1}, {5, 1}}}}};
    // What is read back has the filter's values but not its switched-on state.
    RosterSettings unfiltered = first;
    unfiltered.filterState = 0;

    become("first", {"first", "second"});
    EXPECT_FALSE(readRosterSettings());
    writeRosterSettings(first);
    become("second", {"first", "second"});
    EXPECT_FALSE(readRosterSettings());
    writeRosterSettings({kByCombatPower, kReversed});
    // The direction was written as reversed, yet the settings come back as a fresh RosterSettings.
    EXPECT_EQ(readRosterSettings(), RosterSettings()) << "the order by combat power is not restored";

    become("first", {"first"});
    EXPECT_EQ(readRosterSettings(), unfiltered);
    // Writing also drops the entries of accounts that are no longer saved. "second" left the list
    // just above, so only "first" remains.
    writeRosterSettings(first);
    EXPECT_THAT(readLocalFile("sort_setting.dat").getMemberNames(), ElementsAre("first"));

    // Each field has a wrong type: text for a number, a number for a map, a list for a map.
    // Reading must fall back to the defaults.
    Json::Value damaged;
    damaged["first"]["SortType"] = "3";
    damaged["first"]["Collection"] = 7;
    damaged["first"]["Filter"].append(1);
    writeLocalFile("sort_setting.dat", damaged);
    EXPECT_EQ(readRosterSettings(), RosterSettings());
}

} // namespace
