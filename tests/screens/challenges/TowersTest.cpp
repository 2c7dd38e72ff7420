// The trial tower and the battle tower: from their screens into a battle and back, and their weeks.
#include "battle/flow/WarStart.h"
#include "model/BattleField.h"
#include "model/Equipment.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/NetForm.h"
#include "screens/challenges/BattleTowerLayer.h"
#include "screens/challenges/ExpeditionMainLayer.h"
#include "screens/challenges/GameBattleSelectSeidLayer.h"
#include "screens/challenges/GameBattleTrailTowerLayer.h"
#include "screens/challenges/SelectSeidLayer.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/items/NewAddJewelryLayer.h"
#include "screens/roster/RosterMode.h"
#include "server/Clock.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "tests/battle/ModeTest.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/kit/Kit.h"

namespace {

using Ids = std::map<int, int>;
using CardList = GameBattleSelectSeidLayer;

// Ids of the copies that the trial tower makes of its generals count up from here without a gap.
// copyOf relies on this, since it stops at the first id that has no actor.
constexpr int kFirstCopy = 2801;

// Registers a server function for this test alone: it lifts the player's LV to the openlevel that
// the trial tower's row names, so a newcomer reaches the tower without playing up to it. It
// answers with an empty object rather than null, because null stands for a refusal in these tests.
const ServesFunction reachTower("reachTrialTowerForTest", [](ServerCall& call) {
    call.player["LV"] = jsonInt(serverRow("dic_openlevel", "id", CityFunction::trialTower), "openlevel");
    return Json::Value(Json::objectValue);
});

// Stands where the tower's screen would, behind the card layers, and keeps the last report. A new
// report replaces the whole map, so nothing of an earlier one lingers.
class CardListener : public EventDelegate {
public:
    void connectingCallBack(Ids report) override { heard = report; }
    Ids heard;
};

class Towers : public ModeTest {
protected:
    // Goes by the client's own request, so the server's answer opens the screen. Older layers are
    // removed first, and a second call therefore counts as a new visit.
    void openTrialTower() {
        application->removeAllFunctionLayer();
        GetNetDateTool::getInstance()->sendGetTrailTowerRequestInfo();
        ASSERT_TRUE(untilAnswered());
        frames();
    }
    // Takes the second of the offered cards. The floor must still have its card to give, or
    // SelectSeidLayer does not come up.
    void takeOfferedCard() {
        press("challenge", "GameBattleTrailTowerLayer");
        press("choice2", "SelectSeidLayer");
        press("take", "SelectSeidLayer");
    }
    // Lays the tower over the screen of the rounds, as a player would find them, and builds both
    // from the same answer.
    void openBattleTower() {
        application->removeAllFunctionLayer();
        const Json::Value info = ask("getMyNounInfo");
        openScreen(ExpeditionMainLayer::create(info, false));
        openScreen(BattleTowerLayer::create(info));
        frames();
    }
    // Gives the tower id of the copy made from this general, or 0 when the line-up has none. The
    // copies differ from visit to visit, so the id is looked up and not assumed.
    static int copyOf(int heroId) {
        for (int copy = kFirstCopy; actorOfHero(copy); ++copy)
            if (actorOfHero(copy)->getPvpCopyActorId() == heroId) return copy;
        return 0;
    }
    // Past the screens. hp: what is left to each general.
    Json::Value fightFloor(int warId, int outcome, const char* hp = "{}") {
        changesOneSide();
        const Json::Value start = ask(
            "nounBattleEnter",
            NetForm::ofPlayer().add("warID", warId).add("heros", R"({"1":1,"2":2})", kRawJson).add("formationId", 1));
        // A refused entry comes back as null, just like a refused result, so a caller that sees
        // null knows that the floor was not counted but not at which of the two steps.
        if (start.isNull()) return {};
        // The id from the entry ties the result to that battle. An outcome of 1 is a win and -1 a
        // loss, and hp is keyed by general: {"1":40,"2":0} leaves 40 to the first and fells the
        // second.
        return ask(
            "nounBattleResult",
            NetForm::ofPlayer().add("id", jsonText(start, "id")).add("s", outcome).add("hurtHeroHpArr", hp, kRawJson));
    }
    // Sends general 1 alone and reports the win without a battle on the screen. True means that
    // the server granted both the entry and the success.
    bool winTrialFloor(int warId) {
        changesOneSide();
        const Json::Value start =
            ask("enteryGauntletWars", NetForm::ofPlayer().add("warID", warId).add("heroes", "[1]", kRawJson));
        // The order matters: the success needs the id of the entry, so it is not asked for when
        // the entry was refused.
        return !start.isNull() &&
               !ask("successGauntletWars", NetForm::ofPlayer().add("id", jsonText(start, "id")).add("s", 1)).isNull();
    }
};

} // namespace

TEST_F(Towers, ANewcomerWinsTheFirstTrialFloorWithLentGeneralsAndACard) {
    logIn();
    EXPECT_FALSE(winTrialFloor(9001)) << "the lord's level";
    // The refusal above has to be seen before this, since the same floor is open once the level is
    // raised.
    ask("reachTrialTowerForTest");
    catchUp();
    openTrialTower();
    EXPECT_EQ(text("title"), "第1层");
    // No card has been taken yet, so the button of the pool is answered with a notice.
    press("pool", "GameBattleTrailTowerLayer");
    EXPECT_TRUE(says(LL("wjnp")));
    takeOfferedCard();
    ASSERT_TRUE(opened("ActorListLayer"));
    // The pool counts its places from 1, so the first card taken lies at 1. The newcomer has three
    // generals, which makes 2801 his own and 2804, the fourth copy, a lent one.
    const int card = history->poolSeidMap.at(1), lent = kFirstCopy + 3;
    EXPECT_TRUE(actorOfHero(kFirstCopy)->ownFlag);
    EXPECT_FALSE(actorOfHero(lent)->ownFlag);

    // The general is chosen first, because the card goes to whoever the roster shows at that
    // moment.
    roster().RunFunction(lent);
    press("addSeid0", "ActorListLayer");
    press("action", "GameBattleSelectSeidLayer");
    press("sure", "DJPopLayer");
    // The one card has gone to the general, so none of the thirty places is counted.
    EXPECT_EQ(text("shadowTxt"), Fmt("%s:0/30", LL("dqjnp")));
    picture("towers-roster");

    // In battle a general is known by the id he was copied from, not by his tower id, so the
    // holder's is noted beforehand.
    const int holder = actorOfHero(lent)->getPvpCopyActorId();
    // Places 0 to 4 take copies 2804 to 2808. A fatal failure inside a helper ends just the
    // helper, so the wrapper is what stops the test here.
    ASSERT_NO_FATAL_FAILURE(enterBattle({{0, lent}, {1, lent + 1}, {2, lent + 2}, {3, lent + 3}, {4, lent + 4}}));
    ASSERT_EQ(armyOf(kOwnCamp).size(), 5u);
    for (const HistoryActor* general : armyOf(kOwnCamp))
        EXPECT_EQ(general->towerSeids, general->pvpCopyActorId == holder ? (Ids{{0, card}}) : Ids());
    // The holder stands at place 0 and so leads the army. The card has to be among his effects,
    // not merely noted on him.
    EXPECT_TRUE(armyOf(kOwnCamp).front()->seidTypes.contains(card));
    ASSERT_NO_FATAL_FAILURE(winBattle("ladder"));

    ASSERT_TRUE(opened("GameBattleTrailTowerLayer"));
    EXPECT_EQ(text("title"), "第2层");
    // The card stays with its general after the battle and need not be given again.
    EXPECT_EQ(actorOfHero(lent)->towerSeids, (Ids{{0, card}}));
    EXPECT_EQ(mailsTitled("试炼塔通关"), 1);
    press("ranking", "GameBattleTrailTowerLayer");
    EXPECT_TRUE(says(std::to_string(kRivals + 1), opened("TrailTowerRankLayer"))) << "behind the rivals";
    press("face0", "TrailTowerRankLayer");
    EXPECT_TRUE(opened("PlayerLayer"));
}

// Steps through two day changes. The first closes a day and the second closes a day and the week,
// which is why one weekly mail is due against two daily ones.
TEST_F(Towers, TheTrialTowerPaysItsRanksOnceAndBeginsAnewWithTheCardsThatHeKeeps) {
    // Day 6 puts the first change of day inside the week and the second at its end.
    goToWeekday(6);
    openTrialTower();
    takeOfferedCard();
    // The card of this floor has just been taken, so a second choice is answered with null.
    EXPECT_TRUE(ask("selectGauntletSeid", NetForm::ofPlayer().add("id", 1).add("seid", 0)).isNull());
    // The veteran stands at floor 5, war 9005. The floor above is tried first, because it would be
    // open after the win.
    EXPECT_FALSE(winTrialFloor(9006));
    EXPECT_TRUE(winTrialFloor(9005));
    // Copied, because the new week empties the pool in history and its size is still needed.
    const Ids pool = history->poolSeidMap;

    options.clock->advance(kDay);
    // The second visit shows that a mail already sent is not sent again.
    for (int visit = 0; visit < 2; ++visit) openTrialTower();
    EXPECT_EQ(mailsTitled("试炼塔每日排名"), 1);
    EXPECT_EQ(mailsTitled("试炼塔每周排名"), 0);
    options.clock->advance(kDay);
    for (int visit = 0; visit < 2; ++visit) openTrialTower();
    EXPECT_EQ(mailsTitled("试炼塔每日排名"), 2);
    EXPECT_EQ(mailsTitled("试炼塔每周排名"), 1);
    EXPECT_EQ(text("title"), "第1层");
    EXPECT_EQ(jsonInt(ask("getGauntletRank")["myRank"], "rank"), 9999);
    // The cards of the old pool are now offered for keeping. The step to the third card below
    // needs at least three of them.
    ASSERT_EQ(history->warSeidMap.size(), pool.size());
    // The refused request uses nothing up: the choice made on the screen below still goes through.
    EXPECT_TRUE(ask("resetGauntletSeid", NetForm::ofPlayer().add("ids", "[3101,17]", kRawJson)).isNull());

    const int third = std::next(history->warSeidMap.begin(), 2)->first;
    press("challenge", "GameBattleTrailTowerLayer");
    // The first card is already chosen when the list opens, so the tap on card0 takes it out and
    // the tap on card2 puts the third in. That one alone moves to place 1 of the new pool.
    for (const char* card : {"card0", "card2", "action"}) press(card, "GameBattleSelectSeidLayer");
    press("sure", "DJPopLayer");
    EXPECT_TRUE(opened("ActorListLayer"));
    EXPECT_EQ(history->poolSeidMap, (Ids{{1, third}}));
}

TEST_F(Towers, AFloorKeepsThePlacesOfWhatItCannotRead) {
    // A real visit first fills the line-up with copies, so that leftovers would be noticed after
    // the handmade reply.
    openTrialTower();
    application->removeAllFunctionLayer();
    // The reply gives its layer as text, "9". The title then falls back to the first floor, and
    // this 7 must stay as it is.
    history->towerFloor = 7;
    openScreen(GameBattleTrailTowerLayer::create(parseJson(R"({"poolSeids": [3101, 99999, 3102], "layer": "9",
        "enemyHeroArr": [{"heroID": 2}, {"heroID": 99999}],
        "ownHeroArr": [{}, {"heroID": 5, "lv": 9, "own": 0}]})")));
    // The unknown 99999 is dropped but its place is not closed up: 3102 stays at 3 instead of
    // moving to 2.
    EXPECT_EQ(history->poolSeidMap, (Ids{{1, 3101}, {3, 3102}}));
    EXPECT_EQ(text("title"), "第1层");
    EXPECT_EQ(history->towerFloor, 7);
    // The second enemy is unknown, so his picture stays hidden while the first one's is shown.
    EXPECT_TRUE(isShown("sp0") && !isShown("sp1") && !isShown("namelab2"));
    EXPECT_FALSE(actorOfHero(kFirstCopy) || actorOfHero(kFirstCopy + 2)) << "left from the line-up before";
    // The empty first entry still uses up 2801, so the second one becomes 2802. An own of 0 marks
    // the player's own general.
    EXPECT_TRUE(actorOfHero(kFirstCopy + 1)->ownFlag);
    EXPECT_EQ(actorOfHero(kFirstCopy + 1)->GetActorLv(), 9);
}

// With 29 cards a new one simply goes in; with 30 the player must first name one to give up.
TEST_F(Towers, APoolHoldsThirtyCards) {
    CardListener tower;
    for (const int cards : {29, 30}) {
        for (int place = 1; place <= cards; ++place) history->poolSeidMap[place] = 3200 + place;
        openScreen(SelectSeidLayer::create({{1, 3101}, {2, 3102}, {3, 3103}}, &tower));
        // The first take comes before any choice and leaves the layer open. Of the two choices
        // that follow, the later one counts.
        for (const char* button : {"take", "choice2", "choice3", "take"}) press(button, "SelectSeidLayer");
        if (cards == 30) {
            // Cards are numbered from 0, so card5 is the sixth, 3206. The second tap on it does
            // not undo the choice.
            for (const char* button : {"card5", "card5", "action"}) press(button, "GameBattleSelectSeidLayer");
            press("sure", "DJPopLayer");
        }
        // Key 1 holds the place of the offered card and key 2 the card given up for it, which is 0
        // when there was room.
        EXPECT_EQ(tower.heard, (Ids{{0, 1}, {1, 3}, {2, cards == 30 ? 3206 : 0}}));
        EXPECT_FALSE(opened("SelectSeidLayer") || opened("GameBattleSelectSeidLayer"));
    }

    for (int card = 3201; card <= 3231; ++card) history->warSeidMap[card] = card;
    CardList* list = CardList::create(1, &tower, CardList::kNewPool);
    openScreen(list);
    // The first card is chosen from the start, so indexes 1 to 29 bring 3202 to 3230 and make
    // thirty. The tap on index 30, card 3231, is turned down with the notice.
    for (int index = 1; index <= 30; ++index) list->cellTouchBack(index);
    EXPECT_TRUE(says(LL("kxjnpydsx")));
    press("action", "GameBattleSelectSeidLayer");
    press("sure", "DJPopLayer");
    EXPECT_EQ(tower.heard.size(), 31u);
    EXPECT_EQ(tower.heard[30], 3230);
}

// Gear swapped between copies stays in the tower, while the outfit and the jewel given to a copy
// pass to the general he was made from.
TEST_F(Towers, WhatIsDoneToACopyIsDoneToThePlayersOwnGeneral) {
    constexpr int kGuanYu = 2;
    // Reads the general himself, never the copy. The std::get indexes below follow this order:
    // bag, outfit, first jewel, weapon, level. The bag is a multiset, so a change of order in it
    // does not count as a difference.
    const auto state = [] {
        HistoryActor& general = *actorOfHero(kGuanYu);
        std::multiset<std::string> bag;
        for (int i = 0; i < history->bagGoods.size(); ++i) bag.insert(history->bagGoods.elementAt(i)->getNetIdS());
        return std::tuple(bag, general.equipSlots.at(HistoryActor::kOutfitSlot)->getGoodsId(), general.jewels[0].goodID,
                          general.equipSlots.at(0)->getNetIdS(), general.GetActorLv());
    };
    const auto before = state();
    openTrialTower();
    takeOfferedCard();
    const int copy = copyOf(kGuanYu);
    const auto weaponOf = [](int heroId) { return actorOfHero(heroId)->equipSlots.at(0); };
    const std::string weapon = weaponOf(copy)->getNetIdS();
    ASSERT_EQ(weapon, std::get<3>(before));
    roster().RunFunction(kFirstCopy);
    // Hands the first copy the weapon that Guan Yu's copy wears. The last argument names the
    // wearer it is taken from, and the move has to be confirmed.
    find<GearSlotSprite>("GoodsElem0", &roster())->equipActorGoods(weaponOf(copy), nullptr, copy);
    frames();
    press("sure", "DJPopLayer");
    EXPECT_EQ(weaponOf(kFirstCopy)->getNetIdS(), weapon);

    ActorDetailsLayer* details = ActorDetailsLayer::create(copy, &roster(), {}, false, kTrialTowerRoster);
    openScreen(details);
    for (int page = 0; page < ActorDetailsLayer::kPages; ++page) {
        details->updateCurScenesShow(page);
        frames(2);
        picture(Fmt("towers-copy-page%d", page));
    }
    for (const char* button : {"jhMenuItem", "alMenuItem", "jhMenuItem"}) press(button, "ActorDetailsLayer");
    openScreen(NewAddJewelryLayer::create(copy, 0));
    frames();
    for (const char* button : {"jewel401", "btn_add", "btn_confirm"}) press(button, "NewAddJewelryLayer");
    EXPECT_EQ(actorOfHero(copy)->jewels[0].goodID, 401);

    application->removeAllFunctionLayer();
    frames(2);
    const auto after = state();
    EXPECT_NE(std::get<1>(after), std::get<1>(before));
    EXPECT_EQ(std::get<2>(after), 401);
    EXPECT_EQ(std::get<3>(after), weapon) << "the tower's gear is its own";
    // A new login takes the state from the server, so a change made in the client alone would show
    // up here as a difference.
    logInVeteran();
    EXPECT_EQ(after, state()) << "the server's record";
    openTrialTower();
    EXPECT_EQ(weaponOf(kFirstCopy)->getNetIdS(), weapon);
    // The swap outlives both the closed screen and the login: the weapon is still with the first
    // copy, and the slot it came from is empty.
    EXPECT_FALSE(weaponOf(copy)->isGoods());
    EXPECT_EQ(actorOfHero(copy)->equipSlots.at(HistoryActor::kOutfitSlot)->getGoodsId(), std::get<1>(after));
}

TEST_F(Towers, TheBattleTowerIsSweptAndFoughtAndItsWoundsGoOnToTheNextFloor) {
    openBattleTower();
    const std::string first = text("enemyName");
    press("resetMenu", "BattleTowerLayer");
    press("sure", "DJPopLayer");
    EXPECT_NE(text("enemyName"), first);

    const int silver = history->getMoney();
    press("sweepMenu", "BattleTowerLayer");
    press("confirm", "TowerPopLayer");
    EXPECT_EQ(history->getMoney() - silver, 15000);
    ASSERT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(text("title"), "第6关");
    EXPECT_TRUE(ask("nounSweepWar").isNull());

    // Taken after the sweep, so that its 15000 is not counted with the pay of the battle.
    const int swept = history->getMoney();
    press("FightBtn", "BattleTowerLayer");
    ASSERT_NO_FATAL_FAILURE(enterBattle({{0, 1}, {1, 2}, {2, 3}}));
    for (const HistoryActor* general : armyOf(kOwnCamp))
        EXPECT_EQ(general->postId, general->pvpCopyActorId == 2 ? 2 : 0);
    ASSERT_NO_FATAL_FAILURE(winBattle("victory"));
    EXPECT_GE(history->getMoney() - swept, 6000);
    EXPECT_TRUE(opened("ExpeditionMainLayer") && opened("ThousandMilesWalkLayer"));
    frames(20);
    EXPECT_THAT(AudioEngine::getInstance()->getMusicPath(), testing::HasSubstr("Musics/ui_"));
    // Copied before the next visit loads the tower again. An empty map would leave the comparison
    // below with nothing to compare.
    const Ids wounds = history->carriedHeroHp;
    ASSERT_FALSE(wounds.empty());
    press("close", "ThousandMilesWalkLayer");
    EXPECT_FALSE(opened("ExpeditionMainLayer"));

    openBattleTower();
    EXPECT_EQ(text("title"), "第7关");
    press("FightBtn", "BattleTowerLayer");
    ASSERT_NO_FATAL_FAILURE(enterBattle({})); // the team is remembered
    int wounded = 0;
    for (HistoryActor* general : armyOf(kOwnCamp)) {
        if (!wounds.count(general->pvpCopyActorId)) continue;
        EXPECT_EQ(general->GetCurHp(), wounds.at(general->pvpCopyActorId));
        // The hp could match and still be full, so those truly below their full hp are counted,
        // and at least one is required.
        wounded += general->GetCurHp() < general->getTotalAbility(kTotalHp);
    }
    EXPECT_GT(wounded, 0);
}

// The week starts on day 1, so that everything up to the change of the clock falls within it.
TEST_F(Towers, TheFallenAndTheResetsComeBackWithTheWeek) {
    goToWeekday(1);
    EXPECT_TRUE(fightFloor(8002, 1).isNull());
    // Eleven wins lead to floor 12. The loss that follows is accepted as a result but does not
    // move the floor.
    for (int warId = 8001; warId <= 8011; ++warId) ASSERT_FALSE(fightFloor(warId, 1).isNull());
    ASSERT_FALSE(fightFloor(8012, -1, R"({"1":40,"2":0})").isNull());
    EXPECT_TRUE(fightFloor(8012, 1).isNull()) << "with a fallen general";
    EXPECT_TRUE(ask("VerificationWar", warStartForm(8012, {1, 2})).isNull()) << "nor by the way of the stages";
    // Three resets are granted in a week and the fourth is refused. They change the enemy and
    // leave the wounds as they are.
    for (const bool isGranted : {true, true, true, false}) EXPECT_EQ(!ask("nounResetEnemy").isNull(), isGranted);
    openBattleTower();
    EXPECT_EQ(history->carriedHeroHp, (Ids{{1, 40}, {2, 0}}));
    // Only the general with 0 hp counts as fallen; the one with 40 may still fight.
    EXPECT_EQ(history->deadHeroes, (Ids{{2, 1}}));
    EXPECT_TRUE(says(LL("yichongzhi")) && says("第12关"));
    press("sweepMenu", "BattleTowerLayer");
    EXPECT_TRUE(says(LL("buketaofa")));

    options.clock->advance(kWeek);
    openBattleTower();
    EXPECT_TRUE(history->carriedHeroHp.empty() && history->deadHeroes.empty());
    EXPECT_TRUE(says(LL("chongzhi")) && says("第1关"));
    EXPECT_EQ(jsonInt(ask("nounSweepWar"), "curWarID"), 8002);
}

TEST_F(Towers, ARewardIsShownWithTheBonusOfItsLord) {
    changesOneSide();
    // Six goods for floor 23, the floor of war 8023. The screen shows five, so the last id, 5179,
    // has no place.
    vxData->m_mExpeditionTower[23]->reward =
        IntMap(Ids{{5001, 1}, {5002, 20000}, {5003, 101}, {5004, 100}, {5005, 7}, {5179, 9}});
    const struct {
        // At the high rank silver goes from 20000 to 30000 and seals from 101 to 151, as the half
        // of 151.5 is dropped. The odd 101 makes that rounding visible, and 5004 stays at 100 for
        // both lords.
        int vipExp;
        const char *silver, *seals;
    } cases[] = {{0, "2.0万", "101"}, {10000000, "3.0万", "151"}};
    for (const auto& c : cases) {
        application->removeAllFunctionLayer();
        history->playerInfo->setVipExpAddLv(c.vipExp);
        openScreen(BattleTowerLayer::create(parseJson(R"({"curWarID": 8023})")));
        EXPECT_TRUE(says(c.silver, find("reward5002")) && says(c.seals, find("reward5003")));
        EXPECT_TRUE(says("100", find("reward5004")));
        EXPECT_FALSE(find("reward5179")) << "the sixth";
    }
}

TEST_F(Towers, OnlyTheRoundOfTheDayLeadsToTheJourney) {
    for (const auto& [weekday, round] : {std::pair{3, 0}, {4, 1}}) {
        application->removeAllFunctionLayer();
        goToWeekday(weekday);
        // A stray entry that must be gone after the answer, which sets the map anew instead of
        // adding to it.
        history->expeditionMap[2003] = 1;
        GetNetDateTool::getInstance()->sendExpeditionRequest();
        ASSERT_TRUE(untilAnswered());
        EXPECT_EQ(history->expeditionMap, (Ids{{round, 1}, {1 - round, 0}}));
        press(Fmt("round%d", 1 - round), "ExpeditionMainLayer");
        EXPECT_TRUE(says(LL("timehasnotime")) && !opened("ThousandMilesWalkLayer"));
        press(Fmt("round%d", round), "ExpeditionMainLayer");
        press("close", "ThousandMilesWalkLayer");
        // With the rounds on show a tap beside them does not close the screen, unlike the bare
        // veil in the next test.
        tap({5, 5});
        EXPECT_TRUE(isShown("round0", opened("ExpeditionMainLayer")));
    }
}

TEST_F(Towers, TheBareVeilOfTheRoundsGoesAtATap) {
    openScreen(ExpeditionMainLayer::create(ask("getMyNounInfo"), false));
    frames();
    tap({480, 270});
    EXPECT_FALSE(opened("ExpeditionMainLayer"));
}

TEST_F(Towers, BothTowersEndWithTheirThirtiethFloor) {
    // Starts at 9005, where the veteran stands. Each win opens the next war, so the order cannot
    // be changed.
    for (int warId = 9005; warId <= 9030; ++warId) ASSERT_TRUE(winTrialFloor(warId)) << warId;
    EXPECT_FALSE(winTrialFloor(9030));
    openTrialTower();
    EXPECT_EQ(text("title"), "第30层");
    EXPECT_EQ(jsonInt(ask("getGauntletRank")["myRank"], "rank"), 1);
    press("challenge", "GameBattleTrailTowerLayer");
    // The roster still opens after the last floor. It is the battle button that answers with a
    // notice, and it needs someone in the line-up.
    roster().addHangUpActorListData({{0, kFirstCopy}});
    press("battleBtn", "ActorListLayer");
    EXPECT_TRUE(says("本周已登顶试炼塔。"));

    for (int warId = 8001; warId <= 8030; ++warId) ASSERT_FALSE(fightFloor(warId, 1).isNull()) << warId;
    EXPECT_TRUE(fightFloor(8030, 1).isNull());
    openBattleTower();
    EXPECT_TRUE(isShown("cleared") && !isShown("FightBtn"));
}

// With the three that he began with, as the campaign has left them.
TEST_F(Towers, TheBattleTowersFirstFloorIsWonAtTheLevelThatOpensIt) {
    logIn();
    // The level at which the first floor opens is read from the war's own row, so the test follows
    // the table.
    const int opening = vxData->m_mNetWarInfo[8001]->rank;
    // Plays the campaign upward from 101, each stage once, until the lord's level reaches the
    // opening one. He thus arrives with what these stages gave and no more.
    for (int warId = 101, level = 1; level < opening; ++warId) {
        const Json::Value start = ask("VerificationWar", warStartForm(warId, {1, 2, 3}));
        ASSERT_FALSE(start.isNull()) << warId;
        const char* blows = R"({"1":{"atkNum":4},"2":{"atkNum":4},"3":{"atkNum":4}})";
        const NetForm report =
            NetForm::ofPlayer().add("id", jsonText(start, "id")).add("arr", blows, kRawJson).add("s", 1);
        // An answer without LV keeps the level reached so far, and the loop goes on to the next
        // stage.
        level = jsonInt(ask("warSuccess", report), "LV", level);
    }
    // The wins above went straight to the server, so a fresh login brings them into the client.
    logIn();
    openBattleTower();
    press("FightBtn", "BattleTowerLayer");
    ASSERT_NO_FATAL_FAILURE(enterBattle({{0, 1}, {1, 2}, {2, 3}}));
    ASSERT_NO_FATAL_FAILURE(winBattle("victory"));
    EXPECT_EQ(jsonInt(ask("getMyNounInfo"), "curWarID"), 8002);
}
