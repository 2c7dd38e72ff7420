// Effects, the tasks of main and vice generals, and who serves whom.
#include "model/ViceGenerals.h"

#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/records/WinConditionTool.h"
#include "data/GameIds.h"
#include "model/GeneralLimits.h"
#include "net/GetNetDateTool.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_detail/ChooseViceGeneralLayer.h"
#include "screens/general_detail/GeneralSeidDialogLayer.h"
#include "screens/general_detail/SelectSeidTableView.h"
#include "screens/general_growth/ChooseGeneralLayer.h"
#include "screens/roster/RosterMode.h"
#include "server/Belongings.h"
#include "server/GeneralRoles.h"
#include "server/SamplePlayers.h"
#include "server/SampleWars.h"
#include "tests/ServerTest.h"

namespace {

// Among the veteran's generals.
constexpr int kLord = 1, kCandidate = 2, kMain = 8, kVice = 7, kOtherVice = 10;
constexpr int kFirstOwnOpening = 7;

class EffectsAndVices : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }
    void openPage(int heroId, ActorDetailsLayer::Page page) {
        close("ActorDetailsLayer");
        auto* details = ActorDetailsLayer::create(heroId, nullptr, {}, false, kGeneralsRoster);
        details->updateCurScenesShow(page);
        openScreen(details);
        seconds(1);
    }
    void press(const std::string& name, const char* className) {
        ASSERT_TRUE(opened(className)) << className;
        tapOn(name, opened(className));
        ASSERT_TRUE(untilAnswered());
        seconds(0.5f);
    }
    void chooseEffect(int slot, int place) {
        if (!opened("SelectSeidTableView")) press(Fmt("effectSlot0_%d", slot - 1), "ActorDetailsLayer");
        press(Fmt("seid%d", place), "SelectSeidTableView");
        press("confirm", "SelectSeidTableView");
        if (opened("ActorPopLayer")) press("confirm", "ActorPopLayer");
    }
    void assign(int slot, int viceId) {
        press(Fmt("assignVice%d", slot), "ActorDetailsLayer");
        press(Fmt("candidate%d", viceId), "ChooseViceGeneralLayer");
        press("assign", "ChooseViceGeneralLayer");
        press("sure", "DJPopLayer");
    }
    // Past the screens; null when it is refused.
    Json::Value ask(const char* function, std::initializer_list<std::pair<const char*, int>> fields) {
        changesOneSide();
        NetForm form = NetForm::ofPlayer();
        for (const auto& [name, value] : fields) form.add(name, value);
        Json::Value answer;
        ITools::getInstance()->call(function, form, scene, [&answer](const Json::Value& result) { answer = result; });
        EXPECT_TRUE(untilAnswered());
        return answer;
    }
    void logInAgain() {
        close("ActorDetailsLayer");
        logInVeteran();
    }
    static int ownEffect(int heroId, int rank) {
        return vxData->m_mHeroOpenSeid[heroId][kFirstOwnOpening + rank - 1]->seid;
    }
    static bool has(int heroId, int effect) {
        const auto& shown = knownGeneral(heroId)->showSeidList;
        return std::ranges::any_of(
            shown, [effect](const auto& entry) { return entry.first == effect || entry.second == effect; });
    }
};

// Enough of every source for the fourth level, with which the second assist step begins.
void raise(Json::Value& player, int heroId) {
    Json::Value& general = *findGeneral(player, heroId);
    general["trainBook"]["0"] = 500;
    for (int socket = 1; socket <= 40; ++socket) general["jewelry"][std::to_string(socket)]["goodID"] = 401;
    for (Json::Value& item : player["goods"]) {
        if (jsonInt(item, "heroID") != heroId) continue;
        item["goodSTlv"] = 20;
        for (int i = 0; i < 10; ++i) item["sts"][i] = item["attach"][i] = 3301;
    }
}

} // namespace

TEST_F(EffectsAndVices, AnEffectIsPaidOnceAndStays) {
    const int silver = history->getMoney(), price = vxData->m_mHeroOpenSeid[kLord][kFirstOwnOpening]->consume;
    openPage(kLord, ActorDetailsLayer::kEffects);
    chooseEffect(1, 0);
    EXPECT_FALSE(opened("SelectSeidTableView"));
    EXPECT_EQ(history->getMoney(), silver - price);
    EXPECT_TRUE(has(kLord, ownEffect(kLord, 1)));

    chooseEffect(2, 0);
    EXPECT_TRUE(says(LL("shiyongzhong")));
    press("close", "SelectSeidTableView");
    press("effectSlot0_2", "ActorDetailsLayer");
    EXPECT_FALSE(opened("SelectSeidTableView")) << "the third slot opens at the fifth grade";

    chooseEffect(1, 1);
    const int left = history->getMoney();
    chooseEffect(2, 0);
    logInAgain();
    EXPECT_EQ(history->getMoney(), left);
    EXPECT_TRUE(has(kLord, ownEffect(kLord, 1)) && has(kLord, ownEffect(kLord, 2)));
}

TEST_F(EffectsAndVices, ATicketLowersOnlyAPriceInGold) {
    constexpr int kTicket = 5601, kReduction = 50, kInGold = 10;
    const int gold = history->getGold();
    const auto buy = [&](int slot, int openId) {
        return ask("equipStunt", {{"heroID", kLord}, {"pos", slot}, {"Spos", openId}, {"ticketID", kTicket}});
    };
    EXPECT_FALSE(buy(1, kFirstOwnOpening).isMember("consume"));
    const Json::Value result = buy(2, kInGold);
    EXPECT_EQ(jsonInt(result, "gold"), gold - vxData->m_mHeroOpenSeid[kLord][kInGold]->consume + kReduction);
    EXPECT_EQ(jsonInt(result["consume"][0], "goodID"), kTicket);

    EXPECT_TRUE(buy(1, kInGold).isNull()) << "it is in another slot";
    EXPECT_TRUE(buy(3, 1).isNull()) << "a closed slot";
    EXPECT_TRUE(buy(1, 99).isNull());
}

TEST_F(EffectsAndVices, AViceGeneralServesUntilHeIsTakenOff) {
    HistoryActor* main = knownGeneral(kMain);
    const int percent = main->effectPercent[kPower];
    openPage(kMain, ActorDetailsLayer::kViceGenerals);
    assign(2, kVice);
    EXPECT_EQ(ChooseViceGeneralLayer::candidatesFor(*main), (std::vector{kOtherVice, 13}));
    EXPECT_GT(main->effectPercent[kPower], percent);

    // The page promises what the server gives.
    std::map<int, int> promised;
    for (auto [source, entry] : history->getGeneralSeidDataList(main))
        if (entry[kViceLevel] > 0) promised.emplace(promised.size(), entry[kViceEffect]);
    ASSERT_FALSE(promised.empty());
    EXPECT_EQ(main->servantSeids, promised);
    press("viceEffect0", "ActorDetailsLayer");
    EXPECT_TRUE(close("GeneralSeidDialogLayer"));

    // He lends what he has bought.
    const int lent = ownEffect(kVice, 1);
    ask("equipStunt", {{"heroID", kVice}, {"pos", 1}, {"Spos", kFirstOwnOpening}, {"ticketID", 0}});
    const auto borrow = [&](int effect) {
        return ask("selectHeroAddSeid",
                   {{"heroID", kMain}, {"pos", 1}, {"servantID", kVice}, {"type", 0}, {"seid", effect}});
    };
    EXPECT_TRUE(borrow(ownEffect(kVice, 2)).isNull());
    EXPECT_FALSE(borrow(lent).isNull());

    logInAgain();
    main = knownGeneral(kMain);
    EXPECT_TRUE(has(kMain, lent));
    EXPECT_EQ(main->servantSeids, promised);
    EXPECT_TRUE(ask("selectHeroServant", {{"heroID", kMain}, {"pos", 1}, {"servantID", kVice}, {"type", 1}}).isNull());
    EXPECT_TRUE(ask("resetHeroModel", {{"heroID", kVice}, {"type", kMainGeneral}}).isNull());
    openScreen(ChooseGeneralLayer::create(kVice, nullptr));
    press("chooseMenu0", "ChooseGeneralLayer");
    EXPECT_FALSE(opened("DJPopLayer")) << "he serves";
    close("ChooseGeneralLayer");
    openPage(kMain, ActorDetailsLayer::kViceGenerals);
    press("takeOffVice2", "ActorDetailsLayer");
    EXPECT_EQ(main->effectPercent[kPower], percent);
    EXPECT_FALSE(has(kMain, lent));
    EXPECT_EQ(viceInSlot(*knownGeneral(kVice), 1), 0);
}

TEST_F(EffectsAndVices, AViceGeneralIsInNoTeamWhileHeServes) {
    constexpr int kStage = 201;
    const auto admissions = [this] {
        bool fights = false, defends = false;
        announceWar(kStage, {kLord, kVice}, Entry::drill, [&fights] { fights = true; });
        NetForm defence = NetForm::ofPlayer();
        defence.add("posObj", Fmt("[%d,%d]", kLord, kVice), kRawJson).add("type", 1);
        ITools::getInstance()->call("arenaSaveFormation", defence, scene,
                                    [&defends](const Json::Value&) { defends = true; });
        EXPECT_TRUE(untilAnswered());
        return std::pair(fights, defends);
    };
    EXPECT_EQ(admissions(), std::pair(true, true));
    ask("selectHeroServant", {{"heroID", kMain}, {"pos", 1}, {"servantID", kVice}, {"type", 1}});
    EXPECT_EQ(admissions(), std::pair(false, false));
}

TEST_F(EffectsAndVices, TheMainGeneralFeelsAChangeOfHisViceGeneralsGear) {
    changesOneSide();
    openPage(kMain, ActorDetailsLayer::kViceGenerals);
    assign(1, kVice);
    const int percent = knownGeneral(kMain)->effectPercent[kPower];
    for (int slot = 0; slot < kTreasureSlots; ++slot) {
        const std::string itemId = knownGeneral(kVice)->equipSlots[slot]->getNetIdS();
        ITools::getInstance()->call("equipment", NetForm::ofPlayer().add("heroID", kVice).add("id", itemId).add("s", 2),
                                    scene, nullptr);
        ASSERT_TRUE(untilAnswered());
    }
    EXPECT_LT(knownGeneral(kMain)->effectPercent[kPower], percent);
}

TEST_F(EffectsAndVices, AMainGeneralBuysFirstAndPlacesThen) {
    openPage(kMain, ActorDetailsLayer::kEffects);
    chooseEffect(1, 1);
    EXPECT_FALSE(has(kMain, ownEffect(kMain, 2)));
    chooseEffect(1, 1);
    EXPECT_TRUE(has(kMain, ownEffect(kMain, 2)));
    logInAgain();
    EXPECT_TRUE(has(kMain, ownEffect(kMain, 2)));
    const auto place = [&](int owner, int effect) {
        return ask("selectHeroAddSeid",
                   {{"heroID", kMain}, {"pos", 2}, {"servantID", owner}, {"type", 0}, {"seid", effect}});
    };
    EXPECT_TRUE(place(kMain, ownEffect(kMain, 1)).isNull()) << "not bought";
    EXPECT_TRUE(place(kMain, ownEffect(kMain, 2)).isNull()) << "in use";
    EXPECT_TRUE(place(kVice, ownEffect(kVice, 1)).isNull()) << "he does not serve";
}

TEST_F(EffectsAndVices, LentEffectsFollowTheAssistStep) {
    Json::Value player = veteranRecord(1, 0), told;
    raise(player, kVice);
    Json::Value& main = *findGeneral(player, kMain);
    main["servantObj"]["1"] = kVice;
    EXPECT_EQ(assistStep(player, main), 2);
    placeEffect(main, 1, ownEffect(kVice, 2), kVice);
    renewMainGenerals(player, told);
    EXPECT_EQ(jsonIdGroups(told["adminInfo"][0]["ownSeid"])[1].begin()->first, ownEffect(kVice, 2));

    Json::Value again;
    renewMainGenerals(player, again);
    EXPECT_TRUE(again.isNull());
    findGeneral(player, kVice)->removeMember("jewelry");
    renewMainGenerals(player, again);
    EXPECT_EQ(jsonIdGroups(again["adminInfo"][0]["ownSeid"])[1].begin()->first, 0);
}

TEST_F(EffectsAndVices, TheChooserSaysWhyAnEffectCannotBeTaken) {
    changesOneSide();
    constexpr int kFirstGroup = 12, kSecondGroup = 16, kThirdGroup = 20;
    HistoryActor& main = *knownGeneral(kMain);
    main.servantMap = {{1, kVice}, {2, 0}, {3, kOtherVice}};
    for (const int heroId : {kVice, kOtherVice})
        for (const int openId : {kFirstOwnOpening, kFirstOwnOpening + 1}) knownGeneral(heroId)->OpenPassive(openId);
    EXPECT_TRUE(SelectSeidList(kMain, 1, 0).at(kFirstGroup + 1)->isLocked) << "beyond the first assist step";

    const int firstStep = std::exchange(vxData->m_mAdjutantTypeByLv.slot(1), 2);
    main.ownSeids = {{1, {{ownEffect(kMain, 3), kMain}}}, {2, {{ownEffect(kVice, 2), kVice}}}, {3, {{0, 0}}}};
    const SelectSeidList list(kMain, 1, ownEffect(kMain, 3));
    const SelectSeidList ofLentSlot(kMain, 2, ownEffect(kVice, 2));
    vxData->m_mAdjutantTypeByLv.slot(1) = firstStep;

    EXPECT_EQ(list.rowCount(), 6);
    EXPECT_EQ(list.getOldPlace(), 2);
    EXPECT_FALSE(list.at(kFirstGroup - 1));
    const std::pair<int, std::string> cases[] = {
        {0, ""},
        {1, LL("fujiangfashionseid")},
        {2, LL("shiyongzhong")},
        {kFirstGroup, LL("bukechongfufujiangseid")},
        {kFirstGroup + 2, LL("weikaiqis")},
        {kSecondGroup, LF("notfujiang", 2)},
        {kThirdGroup, ""},
        {kThirdGroup + 1, LL("fujiangfashionseid")},
    };
    for (const auto& [place, refusal] : cases) EXPECT_EQ(list.refusalOf(*list.at(place)), refusal) << place;
    // What the slot holds now is in nobody's way.
    for (const int place : {1, kFirstGroup, kThirdGroup + 1})
        EXPECT_EQ(ofLentSlot.refusalOf(*ofLentSlot.at(place)), "") << place;
}

TEST_F(EffectsAndVices, TheOverviewMarksTheLevelsReached) {
    const auto reached = [](int source, int kind, int level) {
        const GeneralSeidDialogLayer* dialog = GeneralSeidDialogLayer::create(0, source, kind, level, 0);
        std::string marks;
        for (int i = 0; dialog->getDataByIndex(i); ++i) marks += dialog->getDataByIndex(i)->open ? '+' : '-';
        return marks;
    };
    EXPECT_EQ(reached(0, 1, 3), "+++-------");
    EXPECT_EQ(reached(kViceSources, 1, 4), "++--");
    EXPECT_EQ(reached(0, 99, 3), "");
}

TEST_F(EffectsAndVices, VictoriesFinishATaskAndATokenChangesTheRole) {
    constexpr int kStage = 101;
    const auto fight = [&](const std::vector<int>& team) {
        bool agreed = false;
        announceWar(kStage, team, Entry::drill, [&agreed] { agreed = true; });
        ASSERT_TRUE(until([&agreed] { return agreed; }));
        history->ownBattleCount = 0;
        for (const int heroId : team) history->ownBattleActors[history->ownBattleCount++] = knownGeneral(heroId);
        WinConditionTool::getInstance()->GetWinCondition(kStage);
        WinConditionTool::getInstance()->InitBattleCondition();
        openScreen(BattleSuccessOrDefeatLayer::create(false));
        ASSERT_TRUE(until([] { return find("victory") != nullptr; }));
        close("BattleSuccessOrDefeatLayer");
    };
    const auto choose = [&](const char* button) {
        close("ChooseGeneralLayer");
        openScreen(ChooseGeneralLayer::create(kCandidate, nullptr));
        frames();
        press(button, "ChooseGeneralLayer");
        press("sure", "DJPopLayer");
    };
    choose("chooseMenu0");
    fight({kCandidate});
    EXPECT_EQ(history->heroTaskMap[kCandidate][1], kStageTaskPoints);

    // The city asks for the task after a login; from then on the ball on his card leads to it.
    close("ChooseGeneralLayer");
    logInAgain();
    GetNetDateTool::getInstance()->sendServantInfoRequest();
    ASSERT_TRUE(untilAnswered());
    openPage(kCandidate, ActorDetailsLayer::kInformation);
    press("ballSp", "ActorDetailsLayer");
    EXPECT_TRUE(says(LF("jjcwin", kStageTaskPoints, kTaskTarget), opened("ChooseGeneralLayer")));
    close("ActorDetailsLayer");
    choose("cancalMenu0");
    EXPECT_FALSE(history->heroTaskMap.contains(kCandidate));

    choose("chooseMenu1");
    fight({kLord});
    EXPECT_EQ(history->heroTaskMap[kCandidate][1], 0) << "he was not there";
    for (int points = 0; points < kTaskTarget; points += kStageTaskPoints) {
        EXPECT_EQ(knownGeneral(kCandidate)->getGeneralType(), kOrdinaryGeneral);
        fight({kLord, kCandidate});
    }
    EXPECT_EQ(ChooseViceGeneralLayer::candidatesFor(*knownGeneral(kMain)).front(), kCandidate);

    const int tokens = history->getConsumeNum(kRoleToken);
    choose("chooseMenu0");
    EXPECT_EQ(history->getConsumeNum(kRoleToken), tokens - 1);
    EXPECT_EQ(ChooseViceGeneralLayer::candidatesFor(*knownGeneral(kMain)).front(), kVice);

    // His vice generals are free again when he changes back.
    ASSERT_FALSE(
        ask("selectHeroServant", {{"heroID", kCandidate}, {"pos", 1}, {"servantID", kVice}, {"type", 1}}).isNull());
    knownGeneral(kVice)->servantMap[1] = kCandidate;
    choose("chooseMenu1");
    EXPECT_EQ(viceInSlot(*knownGeneral(kVice), 1), 0);
    close("ChooseGeneralLayer");
    logInAgain();
    EXPECT_EQ(knownGeneral(kCandidate)->getGeneralType(), kViceGeneral);
    EXPECT_EQ(viceInSlot(*knownGeneral(kVice), 1), 0);
}
