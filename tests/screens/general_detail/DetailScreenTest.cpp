// The detail screen's frame, its left side, and the requests for levels and gear.
#include "net/ServerTool.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/general_growth/GrowthPrices.h"
#include "screens/roster/RosterMode.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "tests/ServerTest.h"
#include "ui/kit/Buttons.h"

namespace {

using Details = ActorDetailsLayer;

constexpr int kLiuBei = 1, kZhugeLiang = 5, kSpecialGeneral = 435, kFirstLent = 2801;
constexpr int kWeapon = 3, kAccessory = 5;
constexpr int kFramesOfGate = 65;

const ServesFunction joinSpecial("test_specialGeneralJoins", [](ServerCall& call) {
    addGeneral(call.player, kSpecialGeneral, 1);
    return Json::Value();
});

class DetailOpener : public YxLayer {
public:
    const char* className() const override { return "DetailOpener"; }
    void ChildCloseLayer(int) override { ++refreshes; }
    void updateRTDate(int heroId) override { toggled.push_back(heroId); }
    int refreshes = 0;
    std::vector<int> toggled;
};

class DetailScreen : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }

    void open(int heroId, int mode = kGeneralsRoster, bool onlyCheck = false, std::map<int, int> favourites = {}) {
        application->removeAllFunctionLayer();
        openScreen(opener = createRef<DetailOpener>());
        openScreen(details = Details::create(heroId, opener, std::move(favourites), onlyCheck, mode));
        frames();
    }
    static HistoryActor& general(int heroId) { return *history->actorMap.at(heroId - 1); }
    static HistoryGoods& gear(int heroId, int slot) { return *general(heroId).equipSlots.at(slot); }
    std::string text(const char* name) { return static_cast<Label*>(find(name, details))->getString(); }
    bool isUsable(const std::string& name) {
        return isShown(name, details) && static_cast<MenuItem*>(find(name, details))->isEnabled();
    }
    // The numbers of the pages whose buttons work.
    std::string usablePages() {
        std::string pages;
        for (int page = 0; page < Details::kPages; ++page)
            if (isUsable(Fmt("page%d", page))) pages += std::to_string(page);
        return pages;
    }
    void confirm(ActorPopTypeEnum price, int slot) {
        details->selectEquipSlot(slot);
        details->popLayerCallBack(price, 0);
        ASSERT_TRUE(untilAnswered());
        frames(kFramesOfGate);
    }
    // Copies of the veteran's generals, as the trial tower has them.
    static void lend(const std::vector<int>& heroIds) {
        std::map<int, int> lent;
        for (const int heroId : heroIds) lent.emplace(lent.size(), heroId);
        vxData->initActivityActorDicData(lent);
        for (const auto& [place, heroId] : lent) general(kFirstLent + place).setPvpCopyActorId(heroId);
    }

    Details* details = nullptr;
    DetailOpener* opener = nullptr;
};

TEST_F(DetailScreen, OffersWhatItsModeAllows) {
    lend({kLiuBei, kZhugeLiang});
    general(kFirstLent).ownFlag = true;
    const struct {
        int heroId, mode;
        bool onlyCheck;
        const char* pages; // beside the outfits'
        bool arrows, levelUp, heart, help, locked;
    } cases[] = {
        {kLiuBei, kGeneralsRoster, false, "012345", true, true, true, true, false},
        {kSpecialGeneral, kGeneralsRoster, false, "01234", true, true, true, true, false},
        {kLiuBei, kPreviewDetails, true, "01", false, false, false, true, false},
        {kLiuBei, kProfileDetails, false, "012345", false, false, false, false, true},
        {kFirstLent, kEventBattleRoster, false, "01234", true, false, true, true, true},
        {kFirstLent, kTrialTowerRoster, false, "01234", true, true, true, true, false},
        {kFirstLent + 1, kTrialTowerRoster, false, "01234", true, false, true, true, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Fmt("general %d in mode %d", c.heroId, c.mode));
        open(c.heroId, c.mode, c.onlyCheck);
        const bool outfits = c.heroId != kSpecialGeneral && details->getShown().hasOutfits();
        EXPECT_EQ(usablePages(), std::string(c.pages) + (outfits ? "6" : ""));
        EXPECT_EQ(isShown("nextGeneral", details), c.arrows);
        EXPECT_EQ(isUsable("collMenuItem"), c.heart);
        EXPECT_EQ(isShown("guideItem", details), c.help);
        EXPECT_EQ(isShown("ballSp", details), c.mode == kGeneralsRoster && c.heroId != kSpecialGeneral);
        EXPECT_EQ(details->getShown().isLocked(), c.locked);
        details->updateCurScenesShow(Details::kAscend);
        EXPECT_EQ(isUsable("levelUp"), c.levelUp);
    }
    EXPECT_FALSE(Details::create(-7, nullptr, {}, false, kGeneralsRoster));
}

TEST_F(DetailScreen, ALookAtAStrangerAddsNothingToThePlayersPower) {
    const int power = history->getTotalCE();
    general(kSpecialGeneral).setHeroCE(900);
    open(kSpecialGeneral, kGeneralsRoster, false);
    details->isOnlyCheck(-1, 0);
    EXPECT_EQ(usablePages(), "014");
    EXPECT_EQ(history->getTotalCE(), power);
}

TEST_F(DetailScreen, TheArrowsLeadRoundTheGeneralsAndLeaveAnEmptyOutfitPage) {
    const std::map<int, int> own = history->getOwnHeroList();
    open(own.begin()->first);
    tapOn("previousGeneral", details);
    EXPECT_EQ(details->getShown().actorId, own.rbegin()->first);
    for (const auto& [heroId, _] : own) {
        const bool hadOutfits = details->getShown().hasOutfits();
        details->updateCurScenesShow(hadOutfits ? Details::kOutfits : Details::kAscend);
        tapOn("nextGeneral", details);
        ASSERT_EQ(details->getShown().actorId, heroId);
        EXPECT_EQ(text("nameLab"), vxData->m_mDicHero[heroId - 1]->getActorName());
        EXPECT_EQ(text("levelLab"), std::to_string(general(heroId).GetActorLv()));
        EXPECT_EQ(text("gexing"), vxData->m_mDicHero[heroId - 1]->nature);
        const bool hasOutfits = details->getShown().hasOutfits();
        EXPECT_EQ(isShown("page6", details), hasOutfits);
        const int page = !hadOutfits ? Details::kAscend : hasOutfits ? Details::kOutfits : Details::kInformation;
        EXPECT_EQ(details->getCurScenes(), page) << heroId;
        EXPECT_EQ(isShown("equipBgSp", details), page == Details::kInformation);
    }
    tapOn("close", details);
    EXPECT_EQ(opener->refreshes, 0) << "nothing has changed";
    EXPECT_FALSE(opened("ActorDetailsLayer"));
    ASSERT_TRUE(untilAnswered()); // closing asks about the tasks, and no tap passes meanwhile

    lend({kLiuBei, kZhugeLiang});
    open(kFirstLent + 1, kTrialTowerRoster);
    tapOn("nextGeneral", details);
    EXPECT_EQ(details->getShown().actorId, kFirstLent);
}

TEST_F(DetailScreen, FavouritesBiographyAndHelp) {
    open(kLiuBei, kGeneralsRoster, false, {{kLiuBei, 1}});
    tapOn("collMenuItem", details);
    EXPECT_FALSE(details->isCollected());
    EXPECT_EQ(opener->toggled, std::vector<int>{kLiuBei});

    tapOn("biography", details);
    EXPECT_TRUE(says(vxData->m_mDicHero[kLiuBei - 1]->info));
    tapOn("close", opened("BiographiesLayer"));
    tapOn("StrategicMenu", details);
    Node* strategies = container->getChildren().back();
    EXPECT_STREQ(static_cast<YxLayer*>(strategies)->className(), "SysGoodAndSkillLayer");
    strategies->removeFromParent();
    tapOn("guideItem", details);
    EXPECT_TRUE(close("ActorDetailGuideLayer"));
    tapOn("page6", details);
    tapOn("guideItem", details);
    EXPECT_TRUE(close("GuidePopLayer"));

    tapOn("close", details);
    EXPECT_EQ(opener->refreshes, 1);
}

TEST_F(DetailScreen, TheCardTellsTheQualityInStars) {
    changesOneSide();
    open(kLiuBei);
    const auto stars = [this](int quality) {
        general(kLiuBei).grade = static_cast<unsigned short>(quality);
        details->updateShow(1);
        std::string shown;
        for (int i = 1; i <= 5 && isShown(Fmt("star%d", i), details); ++i) {
            const Texture2D* picture = static_cast<Sprite*>(find(Fmt("star%d", i), details))->getTexture();
            shown += picture == uiPicture("img_ui/actor_info/0_0051_icon2.png")->getTexture() ? '*' : '#';
        }
        return shown;
    };
    EXPECT_EQ(stars(7), "##***");
    EXPECT_EQ(stars(3), "***");
    const Node* middle = find("star2", details);
    EXPECT_EQ(middle->getPositionX(), middleOf(middle->getParent()).x);
}

TEST_F(DetailScreen, AClosedEffectNamesTheGradeThatOpensIt) {
    changesOneSide();
    general(kZhugeLiang).grade = 2;
    open(kZhugeLiang);
    details->updateCurScenesShow(Details::kEffects);
    tapOn("effectSlot0_1", details);
    EXPECT_TRUE(says("开启条件:武将升至3阶"));
}

TEST_F(DetailScreen, BoughtLevelsCostWhatIsShownAndLast) {
    const int heroId = history->getOwnHeroList().rbegin()->first;
    const LevelOffer offer(general(heroId));
    const int level = general(heroId).GetActorLv(), seals = history->getJadeSeal();
    const int weapon = gear(heroId, kWeapon).getGoodsId(), weaponLevel = gear(heroId, kWeapon).getLevel();
    open(heroId);
    details->popLayerCallBackAndChildNode(0, 0, nullptr);
    EXPECT_TRUE(says("Level Max!!!"));

    const int levels = offer.levelsAt(offer.maxPosition);
    tapOn("page2", details);
    tapOn("levelUp", details);
    for (int more = 1; more < levels; ++more) tapOn("plus", opened("ActorStrengGoodsOrLvLayer"));
    tapOn("menuSureItem");
    tapOn("confirm", opened("ActorPopLayer"));
    ASSERT_TRUE(untilAnswered());
    EXPECT_TRUE(isShown("sureMenuItem")) << "the pop-up has nothing more to offer";
    EXPECT_EQ(text("levelLab"), std::to_string(level + levels));
    EXPECT_EQ(history->getJadeSeal(), seals - offer.costAt(offer.maxPosition));
    const auto figures = [heroId] {
        HistoryActor& him = general(heroId);
        return std::tuple(him.GetActorLv(), him.getTotalAbility(kTotalHp), him.GetCurHp(), him.skills,
                          him.getRealAbility(kPower, true, true, -1, -1, -1, false, false));
    };
    const auto raised = figures();

    details->popLayerCallBackAndChildNode(0, 1, nullptr); // beyond his quality
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(figures(), raised);
    logInVeteran();
    EXPECT_EQ(figures(), raised);
    EXPECT_EQ(gear(heroId, kWeapon).getGoodsId(), weapon) << "gear grows only for a price";
    EXPECT_EQ(gear(heroId, kWeapon).getLevel(), weaponLevel);
}

TEST_F(DetailScreen, GearIsRaisedThenAdvancedAndStaysSo) {
    HistoryGoods& book = gear(kZhugeLiang, kAccessory);
    const int first = book.getGoodsId();
    open(kZhugeLiang);
    confirm(kAscendPop, kAccessory);
    ASSERT_EQ(book.getGoodsId(), first) << "not before its highest level";
    open(kZhugeLiang);

    details->selectEquipSlot(kAccessory);
    details->popLayerCallBack(kItemLevelUpPop, 0);
    confirm(kItemLevelUpPop, kAccessory);
    EXPECT_EQ(book.getLevel(), 2) << "two answers within a second count once";
    for (int level = 3; level <= book.GetMaxLv(); ++level) {
        const int left = history->getJadeSeal() - gearLevelPrice(kZhugeLiang, book);
        confirm(kItemLevelUpPop, kAccessory);
        ASSERT_EQ(book.getLevel(), level);
        EXPECT_EQ(history->getJadeSeal(), left);
    }

    open(kLiuBei);
    HistoryGoods& item = gear(kLiuBei, kAccessory);
    const int next = advancedGear(kLiuBei, item), strengthened = general(kLiuBei).getActorStrengLv();
    std::map<int, int> left = gearAdvancePrice(kLiuBei, item);
    ASSERT_GT(left.size(), 1u);
    for (auto& [goodsId, count] : left) count = history->getGoodsCount(goodsId) - count;
    tapOn("page3", details);
    tapOn("advance5", details);
    tapOn("confirm", opened("ActorPopLayer"));
    ASSERT_TRUE(untilAnswered());
    const auto expectAdvanced = [&] {
        EXPECT_EQ(gear(kLiuBei, kAccessory).getGoodsId(), next);
        EXPECT_EQ(gear(kLiuBei, kAccessory).getLevel(), 1);
        EXPECT_EQ(general(kLiuBei).getActorStrengLv(), strengthened + 1);
        for (const auto& [goodsId, count] : left) EXPECT_EQ(history->getGoodsCount(goodsId), count) << goodsId;
    };
    expectAdvanced();
    logInVeteran();
    expectAdvanced();
}

TEST_F(DetailScreen, TheServerTakesOfASpecialGeneralWhatTheScreenShows) {
    ITools::getInstance()->call("test_specialGeneralJoins", NetForm::ofPlayer(), scene, nullptr);
    ASSERT_TRUE(untilAnswered());
    logInVeteran();
    open(kSpecialGeneral);
    const LevelOffer offer(general(kSpecialGeneral));
    int seals = history->getJadeSeal() - offer.costAt(offer.maxPosition);
    details->popLayerCallBackAndChildNode(0, offer.levelsAt(offer.maxPosition), nullptr);
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(history->getJadeSeal(), seals);

    const HistoryGoods& weapon = gear(kSpecialGeneral, kWeapon);
    for (int level = 2; level <= weapon.GetMaxLv(); ++level) { // the dear levels and the plain ones
        seals -= gearLevelPrice(kSpecialGeneral, weapon);
        confirm(kItemLevelUpPop, kWeapon);
        EXPECT_EQ(history->getJadeSeal(), seals) << level;
    }

    const int next = advancedGear(kSpecialGeneral, weapon);
    std::map<int, int> left = gearAdvancePrice(kSpecialGeneral, weapon);
    for (auto& [goodsId, count] : left) count = history->getGoodsCount(goodsId) - count;
    confirm(kAscendPop, kWeapon);
    logInVeteran();
    EXPECT_EQ(gear(kSpecialGeneral, kWeapon).getGoodsId(), next);
    for (const auto& [goodsId, count] : left) EXPECT_EQ(history->getGoodsCount(goodsId), count) << goodsId;
}

TEST_F(DetailScreen, ACopyIsRaisedWithHisSourceEvenIfTheArrowsHaveMovedOn) {
    lend({kZhugeLiang, kLiuBei});
    const int level = general(kZhugeLiang).GetActorLv(), other = general(kFirstLent + 1).GetActorLv();
    general(kFirstLent).SetActorLv(level, 0);
    open(kFirstLent, kTrialTowerRoster);
    details->popLayerCallBackAndChildNode(0, 2, nullptr);
    static_cast<MenuItem*>(find("nextGeneral", details))->activate();
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(general(kFirstLent).GetActorLv(), level + 2);
    EXPECT_EQ(general(kZhugeLiang).GetActorLv(), level + 2);
    EXPECT_EQ(general(kFirstLent + 1).GetActorLv(), other);
}

TEST_F(DetailScreen, TheServerRefusesWhatNoScreenOffers) {
    CloudClient asker = client();
    asker.gameToken = ServerTool::getInstance()->getGameToken();
    const int level = general(kZhugeLiang).GetActorLv(), seals = history->getJadeSeal();
    const struct {
        const char* function;
        int heroId;
        const char* field;
        Json::Value value;
        bool granted = false;
    } cases[] = {
        {"heroUp", kZhugeLiang, "toLV", level},
        {"heroUp", kZhugeLiang, "toLV", 2000000000},
        {"heroUp", kSpecialGeneral, "toLV", 5},
        {"goodUp", kZhugeLiang, "type", ""},
        {"goodUp", kLiuBei, "type", "one"},
        {"goodQualityUp", kZhugeLiang, "type", "one"},
        {"goodUp", kZhugeLiang, "type", "three", true},
    };
    for (const auto& c : cases) {
        const Json::Value result =
            asker.call(c.function, {{"gameToken", asker.gameToken}, {"heroID", c.heroId}, {c.field, c.value}}).result;
        EXPECT_EQ(jsonInt(result, "jadeSeal") > 0 || jsonInt(result, "silver") > 0, c.granted) << c.function << c.value;
    }
    logInVeteran();
    EXPECT_EQ(history->getJadeSeal(), seals - vxData->m_mEquipUpSealConsume[2]);
}

} // namespace
