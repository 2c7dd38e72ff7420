// The sample game can be won: a new player's first sitting, by taps and auto battle, and what it
// earns him is enough to begin raising his generals and treasures.
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/rules/Figures.h"
#include "net/ITools.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/items/TreasureTransformData.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/welfare/AccumulateShowReward.h"
#include "script/scenes/RedeScreen.h"
#include "tests/battle/BattleTest.h"
#include "tests/engine/TestServer.h"
#include "tests/screens/login/JourneyTest.h"
#include "ui/dialogs/ChoiceBoxLayer.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kMostTries = 3, kLongestBattle = 100000; // frames
constexpr int kFramesToALook = 20;
constexpr int kGeneralsButton = 11, kBackpackButton = 15, kRankingsButton = 16;

class FirstSitting : public JourneyTest, public BattleTest {
protected:
    void SetUp() override { JourneyTest::SetUp(); }
    void TearDown() override { BattleTest::TearDown(); }

    template <class T>
    static T* first(Node* root, const std::function<bool(T&)>& matches) {
        if (!root->isVisible()) return nullptr;
        if (auto* own = dynamic_cast<T*>(root); own && matches(*own)) return own;
        for (Node* child : root->getChildren())
            if (T* found = first<T>(child, matches)) return found;
        return nullptr;
    }
    Node* seen(const std::string& name, Node* root = nullptr) const {
        return first<Node>(root ? root : scene, [&](Node& node) { return node.getName() == name; });
    }
    // Throws, which ends the test: a player who is stuck goes no further.
    void need(bool holds, const std::string& what) {
        if (holds) return;
        frames(2);
        picture("sitting-stuck");
        throw std::runtime_error("stuck at: " + what);
    }
    void waitForServer() {
        const auto isWaiting = [](YxLayer& layer) { return std::string("WaitingLayer") == layer.className(); };
        need(stepUntil([&] { return !first<YxLayer>(scene, isWaiting); }), "the server's answer");
    }
    void tapOn(const std::string& name, Node* root = nullptr) {
        need(stepUntil([&] { return seen(name, root); }), name);
        tap(seen(name, root));
    }

    // --- the city and the roster --------------------------------------------
    void registerAndEnter() {
        startGame();
        waitForLogin();
        fillInRegistration();
        tapOn("confirm", shown<EnterLayer>());
        readNotice();
        createRole();
        need(!HasFatalFailure(), "the registration");
        waitForServer();
        run(30);
    }
    void tapInCity(int function) { tapOn(Fmt("function%d", function), shown<GameMainPage>()); }
    // What opens by itself after a battle and over the city.
    void declineOffers() {
        const auto isOffer = [](YxLayer& layer) {
            const std::string name = layer.className();
            return name == "FirstRechargeLayer" || name == "PopGiftLayer" || name == "NewPlayerPopGiftLayer";
        };
        while (YxLayer* offer = first<YxLayer>(scene, isOffer)) {
            tapOn(seen("btn_close", offer) ? "btn_close" : "Btn_close", offer);
            run(60);
            waitForServer();
        }
    }
    void enterCampaign() {
        need(opens<GameMainPage>(), "the city");
        waitForServer();
        tap(shown<GameMainPage>()->getChildren().front()->convertToWorldSpace({544, 320}));
        need(opens<WarSelectLayer>(), "the campaign");
        run(30);
    }
    void recruit(int heroId) {
        tapOn("btn_close", shown<WarSelectLayer>());
        need(stepUntil([this] { return !shown<WarSelectLayer>() && shown<GameMainPage>(); }), "the way to the city");
        run(60);
        declineOffers();
        closeOffers();
        need(!HasFatalFailure(), "what opens over the city");
        tapInCity(kGeneralsButton);
        tapOn("recruitTab");
        tapOn(Fmt("general%d", heroId));
        tapOn("recuritMenuItem2");
        tapOn("confirm");
        need(stepUntil([&] { return history->isOwnActor(heroId); }), Fmt("recruiting %d", heroId));
        team.push_back(heroId);
        for (int taps = 0; shown<ActorListLayer>(); ++taps) {
            need(taps < kMostTries, "the way out of the roster");
            run(60);
            tapOn("back", shown<ActorListLayer>()); // a first tap only closes what presents him
        }
        enterCampaign();
    }
    void pickTeam() {
        need(opens<ActorListLayer>(), "the roster");
        const auto* table = first<ActorListTableView>(shown<ActorListLayer>(), [](auto&) { return true; });
        for (const int heroId : team) {
            if (!table->getElemData(heroId)->dispatch) tapOn(Fmt("general%d", heroId));
            need(table->getElemData(heroId)->dispatch, Fmt("room for %d in the team", heroId));
        }
        tapOn("battleBtn", shown<ActorListLayer>());
        need(stepUntil([] { return RedeScreen::current() || BattleScreen::current(); }), "the start of the war");
    }

    // --- a battle -----------------------------------------------------------
    // He takes the first answer to any question.
    void readStory() {
        const auto waits = [] {
            const RedeScreen* story = RedeScreen::current();
            return !story || story->dialogueLayer || story->choiceBox;
        };
        for (int taps = 0; RedeScreen::current(); ++taps) {
            need(runUntil(waits) && taps < 200, "the story");
            const RedeScreen* story = RedeScreen::current();
            if (story && story->choiceBox)
                tap(first<Label>(story->choiceBox, [](Label& text) { return text.getString().starts_with("1."); }));
            else if (story)
                tap({480, 300});
        }
    }
    // What is left of the team's HP, in percent.
    int teamHealth() const {
        int left = 0, full = 0;
        for (const int heroId : team) {
            HistoryActor& general = *history->actorMap.at(heroId - 1);
            left += general.GetCurHp();
            full += general.getTotalAbility(kTotalHp);
        }
        return 100 * left / full;
    }
    void watchBattle() {
        int looks = 0;
        const auto watch = [&] {
            if (++looks % kFramesToALook == 0) lowestHealth = std::min(lowestHealth, teamHealth());
            return history->resultPending != 0;
        };
        need(runUntil(watch, kLongestBattle), "the end of the battle");
    }
    bool fight(int warId) {
        tapOn(std::to_string(warId), shown<WarSelectLayer>());
        tapOn(seen("enterBtn") ? "enterBtn" : "battleBtn");
        pickTeam();
        readStory();
        need(runUntil(awaitsPlayer), "the first turn");
        seedDice(++seed);
        tapOn("auto");
        watchBattle();
        need(stepUntil([this] { return seen("victory") || seen("fail_Bg"); }), "the result");
        const bool isWon = seen("victory");
        frames(2);
        tapOn("confirm", shown<BattleSuccessOrDefeatLayer>());
        need(runUntil([this] { return !BattleScreen::current() && shown<WarSelectLayer>(); }, 100), "the way back");
        waitForServer();
        run(30);
        declineOffers();
        return isWon;
    }
    void win(int warId) {
        SCOPED_TRACE(warId);
        for (int tries = 1; !fight(warId); ++tries) need(tries < kMostTries, Fmt("war %d, which is too hard", warId));
    }
    void openStarBox(int number) {
        tapOn(Fmt("btn_%d", number));
        tapOn("confirm", shown<AccumulateShowReward>());
        need(opens<TakeGoodsLayer>(), Fmt("star box %d", number));
        tap({5, 270});
    }

    // --- spending, by the screens' own requests -------------------------------
    void order(const char* function, const NetForm& form) {
        std::optional<bool> isGranted;
        ITools::getInstance()->call(function, form, scene, [&](const Json::Value&) { isGranted = true; },
                                    {.onFailure = [&] { isGranted = false; }});
        until([&] { return isGranted.has_value(); });
        need(*isGranted, Fmt("%s, which is refused: %s", function, form.formText()));
        waitForServer();
    }
    // The weakest first, for all his jade seals but those that one piece of gear asks for.
    void raiseTeam() {
        order("goodUp", NetForm::ofPlayer().add("heroID", team[0]).add("type", "one"));
        std::map<int, int> levels;
        for (const int heroId : team) levels[heroId] = history->actorMap.at(heroId - 1)->GetActorLv();
        for (bool isPaid = true; isPaid;) {
            isPaid = false;
            auto& [heroId, level] = *std::ranges::min_element(levels, {}, [](const auto& one) { return one.second; });
            ITools::getInstance()->call("heroUp", NetForm::ofPlayer().add("heroID", heroId).add("toLV", ++level), scene,
                                        [&](const Json::Value&) { isPaid = true; });
            untilAnswered();
        }
    }
    // The screens would have booked all that he has spent.
    void returnToCampaign(int warId) {
        catchUp();
        shown<WarSelectLayer>()->removeFromParent();
        openScreen(WarSelectLayer::create(warId));
        run(30);
    }
    void visitWorkshop() {
        const TreasureList owned = ownedTreasuresByStar()[1];
        need(owned.size() >= 3, "three treasures");
        const auto id = [&](int index) { return owned.at(index).getPtrGoods()->netId; };
        order("treasureUpgrade", NetForm::ofPlayer()
                                     .add("id", id(0))
                                     .add("otherGoodsObj", "[]", kRawJson)
                                     .add("consumeObj", R"([{"goodID":5631,"count":4}])", kRawJson));
        order("goodStrength", NetForm::ofPlayer().add("id", id(0)).add("useCts", 0).add("useDropStone", 0));
        order("treasureCompose",
              NetForm::ofPlayer().add("num", 1).add("lv", 1).add("ids", netIdListText({id(1), id(2)}), kRawJson));
    }

    std::vector<int> team = {1, 2, 3};
    int lowestHealth = 100;
    unsigned seed = 0;
};

TEST_F(FirstSitting, ANewPlayerWinsTheChapterAndGoesOnToTheNext) {
    registerAndEnter();
    enterCampaign();
    win(101);
    EXPECT_GE(history->getMasterLv(), 2) << "the first victory opens a building";
    recruit(6);
    lowestHealth = 100;
    for (const int warId : {102, 103}) win(warId);
    recruit(7);
    for (int warId = 104; warId <= 108; ++warId) {
        raiseTeam();
        returnToCampaign(warId);
        win(warId);
    }
    EXPECT_LT(lowestHealth, 80) << "no stage is a match for the team";

    const int gold = history->getGold();
    for (const int box : {1, 2}) openStarBox(box);
    EXPECT_GT(history->getGold(), gold);
    for (const int warId : {301, 302, 303}) win(warId);
    picture("sitting-end");

    raiseTeam();
    visitWorkshop();
    returnToCampaign(501);
    win(501);
}

TEST_F(FirstSitting, ANewPlayerLooksAboutAndWearsWhatHisBagHolds) {
    registerAndEnter();
    tapInCity(kBackpackButton);
    EXPECT_FALSE(label(LL("noItemsHere")));
    tapOn("iconItem8");
    EXPECT_TRUE(label(LL("noItemsHere")));
    tapOn("close", opened("BackPackLayer"));

    tapInCity(kRankingsButton);
    need(close("AllRankBgLayer", true), "the rankings");
    for (const std::string& line : logged) EXPECT_FALSE(line.ends_with("is missing")) << line;

    tapInCity(kGeneralsButton);
    for (const char* name : {"general1", "GoodsElem0", "changeMenuItem"}) tapOn(name);
    EXPECT_TRUE(until([] { return history->bagGoods.size() == 0; }));
    EXPECT_TRUE(history->actorMap.at(0)->equipSlots.at(0)->isGoods());
}

} // namespace
