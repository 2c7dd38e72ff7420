// The daily battles: from the city into a battle and back, until the day's tries are gone.
#include "model/PassInfoTool.h"
#include "screens/campaign/DailyElemLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "server/Clock.h"
#include "tests/battle/BattleTest.h"
#include "ui/kit/Kit.h"

namespace {

class DailyBattles : public BattleTest {
protected:
    static Node* findIf(Node* root, const std::function<bool(Node*)>& matches) {
        if (!root->isVisible()) return nullptr;
        if (matches(root)) return root;
        for (Node* child : root->getChildren())
            if (Node* found = findIf(child, matches)) return found;
        return nullptr;
    }
    Node* opened(const std::string& className) const {
        return findIf(scene, [&](Node* node) {
            const auto* layer = dynamic_cast<YxLayer*>(node);
            return layer && className == layer->className();
        });
    }
    bool says(const std::string& text) const {
        return findIf(scene, [&](Node* node) {
            const auto* label = dynamic_cast<Label*>(node);
            return label && label->getString() == text;
        });
    }
    void tapOn(const std::string& name, Node* root = nullptr) {
        const auto seen = [&] {
            return findIf(root ? root : scene, [&](Node* node) { return node->getName() == name; });
        };
        ASSERT_TRUE(until([&] { return seen() && !opened("WaitingLayer"); })) << name;
        tap(seen());
        run(30);
        frames();
    }
    void openHub() {
        openScreen(createRef<DailyElemLayer>());
        seconds(0.3f);
    }
    static std::string triesShown() { return find<Text>("tex_cnt")->getString(); }
    static std::string cardText(const char* card) { return find<Label>("numLab", find(card))->getString(); }

    void winFirstStage() {
        tapOn("btn_go", find("stage1101"));
        for (const int heroId : {1, 2, 3}) {
            history->actorMap.at(heroId - 1)->basePower += 500; // the dice must not cost a star
            tapOn(Fmt("general%d", heroId));
        }
        tapOn("battleBtn", opened("ActorListLayer"));
        ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
        skipStory();
        ASSERT_TRUE(runUntil(awaitsPlayer));
        history->autoBattle = 1;
        ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 60000));
        ASSERT_TRUE(until([] { return find("victory") != nullptr; }));
        run(120);
        tapOn("confirm", find("victory"));
        ASSERT_TRUE(runUntil([this] { return opened("DailyInfoLayer"); }, 100));
        frames(2);
    }
    void sweep() {
        tapOn("btn_sao", find("stage1101"));
        ASSERT_TRUE(opened("SweepPromptLayer"));
        tapOn("sure", opened("SweepPromptLayer"));
        ASSERT_TRUE(until([this] { return opened("TakeGoodsLayer"); }));
        opened("TakeGoodsLayer")->removeFromParent();
        frames();
    }
    void buyTry() {
        const int gold = history->getGold();
        tapOn("btn_cnt_add");
        picture("daily-buy");
        tapOn("btn_confirm");
        ASSERT_TRUE(until([&] { return history->getGold() == gold - 50; }));
    }
};

TEST_F(DailyBattles, TriesAreFoughtSweptAndBoughtAndComeBackTheNextDay) {
    openScreen(GameMainPage::create(false, false));
    run(30);
    ASSERT_TRUE(untilAnswered());
    tapOn("building0");
    ASSERT_TRUE(opened("DailyElemLayer"));
    tapOn("elem1");
    EXPECT_EQ(triesShown(), "3");
    tapOn("btn_sao", find("stage1101"));
    EXPECT_TRUE(says(LL("qssxtg")));
    tapOn("btn_go", find("stage1102"));
    EXPECT_TRUE(says(LL("qtgqzgk")));
    EXPECT_FALSE(opened("ActorListLayer"));

    ASSERT_NO_FATAL_FAILURE(winFirstStage());
    EXPECT_EQ(triesShown(), "2");
    EXPECT_FALSE(find("p_no", find("stage1102"))->isVisible());
    picture("daily-back");
    const int silver = history->getMoney();
    for (int i = 0; i < 2; ++i) ASSERT_NO_FATAL_FAILURE(sweep());
    EXPECT_GT(history->getMoney(), silver);
    EXPECT_EQ(triesShown(), "0");
    tapOn("btn_go", find("stage1102"));
    EXPECT_TRUE(says(LL("sytzcsbz")));
    EXPECT_FALSE(opened("ActorListLayer"));

    for (int i = 0; i < 2; ++i) ASSERT_NO_FATAL_FAILURE(buyTry());
    tapOn("btn_cnt_add");
    EXPECT_TRUE(says(LL("kgmcsydss")));
    ASSERT_NO_FATAL_FAILURE(sweep());
    tapOn("btn_close_0");
    EXPECT_EQ(cardText("elem1"), "今日可挑战1次");
    EXPECT_EQ(cardText("elem2"), "今日可挑战3次");

    application->removeAllFunctionLayer();
    options.clock->advance(kDay);
    logInVeteran();
    openHub();
    tapOn("elem1");
    EXPECT_EQ(triesShown(), "3");
    ASSERT_NO_FATAL_FAILURE(sweep());
}

TEST_F(DailyBattles, CardsArePagedAndOpenOnlyAtTheirLevelAndToATap) {
    changesOneSide();
    vxData->m_mNetMapName[12]->goLv = 99;
    PassInfoTool::getInstance()->addDayWarData(1101, 5);
    openHub();
    EXPECT_EQ(cardText("elem1"), "今日可挑战0次");
    EXPECT_EQ(cardText("elem2"), "君主99级开启");
    picture("daily-locked");
    tapOn("elem2");
    EXPECT_TRUE(says(LL("junzhudengjibuzu")));
    const Vec2 card = centreOf(find("elem1"));
    drag(card, card + Vec2(0, 4), 1);
    EXPECT_FALSE(opened("DailyInfoLayer"));
    drag(card, card + Vec2(0, 3), 1);
    ASSERT_TRUE(opened("DailyInfoLayer"));
    tapOn("btn_close_0");

    PassInfoTool::getInstance()->eraseDayWarData(1101);
    PassInfoTool::getInstance()->addFirstPass(1101);
    history->setMasterLv(21);
    tapOn("elem1");
    picture("daily-level");
    tapOn("btn_go", find("stage1102"));
    EXPECT_TRUE(says("君主22级开启"));
    EXPECT_FALSE(opened("ActorListLayer"));
    tapOn("btn_close_0");

    EXPECT_FALSE(find("left")->isVisible());
    for (int i = 0; i < 2; ++i) tapOn("right");
    EXPECT_FALSE(find("right")->isVisible());
    EXPECT_FALSE(find("elem6"));
    EXPECT_EQ(centreOf(find("elem7")), card);
    tapOn("help", find("elem7"));
    EXPECT_TRUE(opened("HelpLayer"));
    EXPECT_FALSE(opened("DailyInfoLayer"));
    picture("daily-help");
}

} // namespace
