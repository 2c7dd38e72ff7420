// Raising the veteran's generals through the screens, with the local server answering.
#include "net/ServerTool.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_detail/StrengChangeSprite.h"
#include "screens/general_growth/ActorRecruitOrJobUpLayer.h"
#include "screens/general_growth/ActorStrengGoodsOrLvLayer.h"
#include "screens/general_growth/HeroPedigreeTableView.h"
#include "screens/roster/ActorListLayer.h"
#include "server/SamplePlayers.h"
#include "tests/ServerTest.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kLiuBei = 1, kGuanYu = 2, kZhugeLiang = 5, kYuJi = 28;
constexpr int kRobe = 302, kUniqueRobe = 312; // Guan Yu's
constexpr int kWeaponSlot = 3;

// Most tests note the values, buy through the pages and compare, then log in again and compare
// once more. The first check covers what the client made of the answer, the second what the server
// kept. Generals and their gear are looked up by id, so the helpers stay usable after a login.
class GrowthScreens : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }

    static HistoryActor& general(int heroId) { return *history->actorMap.at(heroId - 1); }
    static HistoryGoods& outfitOf(int heroId) { return *general(heroId).equipSlots.at(HistoryActor::kOutfitSlot); }
    static int powerOf(int heroId) { return general(heroId).getRealBaseAbility(kPower); }
    // Returns an empty string when the bag has no such item, which also serves as a test for its
    // absence. With duplicates the first one counts.
    static std::string netIdOf(int goodsId) {
        for (int i = 0; i < history->bagGoods.size(); ++i)
            if (history->bagGoods.elementAt(i)->goodsId == goodsId) return history->bagGoods.elementAt(i)->netId;
        return "";
    }

    // Earlier screens are removed first, so that a button name is found only on the page just
    // opened. The page is chosen once the screen is up, and then drawn before anything is tapped.
    ActorDetailsLayer* open(int heroId, int page, int openMode = kGeneralsRoster) {
        application->removeAllFunctionLayer();
        ActorDetailsLayer* details = ActorDetailsLayer::create(heroId, nullptr, {}, false, openMode);
        openScreen(details);
        details->updateCurScenesShow(page);
        frames();
        return details;
    }
    void send(const std::string& button) {
        tapOn(button);
        ASSERT_TRUE(untilAnswered());
        frames();
    }
    // The screen takes one agreed price a second.
    void buy(const std::string& button) {
        // The first tap only brings up the question; the request goes out with the confirmation.
        // The wait of 1.1 seconds then outlasts the one-second pause, so purchases can follow each
        // other directly.
        tapOn(button);
        send("confirm");
        container->setVisible(false); // undrawn frames pass faster
        seconds(1.1f);
        container->setVisible(true);
    }
    // To a share of its length.
    void slide(const std::string& name, float share) {
        // Shares stay below 1, as with 0.999, because a tap on the very edge could miss the
        // slider.
        const Node* slider = find(name);
        const Size size = slider->getContentSize();
        tap(slider->convertToWorldSpace({size.width * share, size.height / 2}));
    }
    static bool isEnabled(const std::string& button) { return find<PictureButton>(button)->isEnabled(); }
    void logInAgain() {
        application->removeAllFunctionLayer();
        logInVeteran();
    }
};

TEST_F(GrowthScreens, LevelsCostWhatThePopUpShows) {
    const int level = general(kZhugeLiang).level, seals = history->getJadeSeal(), power = powerOf(kZhugeLiang);
    ActorDetailsLayer* details = open(kZhugeLiang, ActorDetailsLayer::kInformation);
    openScreen(ActorStrengGoodsOrLvLayer::create(&general(kZhugeLiang), details));
    slide("slider", 0.1f);
    for (const char* button : {"minus", "plus", "plus", "minus"}) tapOn(button);
    // Each row holds the price of reaching its own level, so two levels cost the rows of level + 1
    // and level + 2.
    const int price = vxData->m_mGeneralExp[level + 1]->consume + vxData->m_mGeneralExp[level + 2]->consume;
    EXPECT_TRUE(says(std::to_string(price)));
    buy("menuSureItem");
    EXPECT_EQ(general(kZhugeLiang).level, level + 2);
    EXPECT_EQ(history->getJadeSeal(), seals - price);

    // The slider's end is level 80, the most he can reach for now. The buying button then gives
    // way to one that closes the pop-up.
    slide("slider", 0.999f);
    buy("menuSureItem");
    EXPECT_EQ(general(kZhugeLiang).level, 80);
    EXPECT_FALSE(isShown("menuSureItem"));
    tapOn("sureMenuItem");
    EXPECT_FALSE(opened("ActorStrengGoodsOrLvLayer"));
    const int raised = powerOf(kZhugeLiang);
    EXPECT_GT(raised, power);

    logInAgain();
    EXPECT_EQ(general(kZhugeLiang).level, 80);
    EXPECT_EQ(powerOf(kZhugeLiang), raised);
}

TEST_F(GrowthScreens, BooksThatThePlayerLacksAreBought) {
    const int book = history->getIntensiveBookGoodsId().at(kPower);
    // The two take 160 of the 200 books, which leaves 40 for the purchase further down.
    for (const int heroId : {kLiuBei, kZhugeLiang}) { // 80 each, of 200
        open(heroId, ActorDetailsLayer::kTrainingBooks);
        slide("ptrSlider11", 0.999f);
        send("useMenuItem");
    }
    tapOn("addItem11");
    EXPECT_TRUE(says(LL("ydsysx")));
    // Pulling the slider back to the middle changes nothing, because it cannot go below the books
    // already read.
    slide("ptrSlider11", 0.5f);
    EXPECT_TRUE(says("80/80") && !isEnabled("useMenuItem")) << "what he has read stays";

    const int gold = history->getGold(), power = powerOf(kGuanYu), worth = general(kGuanYu).getHeroCE();
    open(kGuanYu, ActorDetailsLayer::kTrainingBooks);
    // Half of 80 is 40; three steps up and one down make 42. With 40 books left two are missing,
    // shown as x-2 and priced at 400 gold. The tap on addItem14 adds one book for another ability
    // to the same request.
    slide("ptrSlider11", 0.5f);
    for (const char* button : {"addItem11", "addItem11", "addItem11", "minusItem11", "addItem14"}) tapOn(button);
    EXPECT_TRUE(says("x-2") && says("42/80"));
    EXPECT_EQ(find<Label>("golbNumLab")->getString(), "400");
    send("useMenuItem");
    const int trained = powerOf(kGuanYu);
    EXPECT_GT(trained, power);
    // The first pass checks the client right after the answer, the second what the server sends at
    // the login that ends the first pass.
    for (const char* when : {"at once", "after a login"}) {
        SCOPED_TRACE(when);
        EXPECT_EQ(general(kGuanYu).GetTrainingBookNum(kPower), 42);
        EXPECT_EQ(general(kGuanYu).GetTrainingBookNum(kExplosion), 1);
        EXPECT_EQ(history->getConsumeNum(book), 0);
        EXPECT_EQ(history->getGold(), gold - 400);
        EXPECT_EQ(powerOf(kGuanYu), trained);
        EXPECT_GT(general(kGuanYu).getHeroCE(), worth);
        logInAgain();
    }
}

TEST_F(GrowthScreens, AGeneralAscendsIntoHisNextJob) {
    // Jobs of one line have consecutive ids, so the next job is this id plus one.
    const int job = general(kVeteranRising).getJobId(), silver = history->getMoney();
    open(kVeteranRising, ActorDetailsLayer::kAscend);
    buy("transferMenuItem");
    Node* card = opened("ActorRecruitOrJobUpLayer");
    ASSERT_TRUE(card);
    EXPECT_TRUE(says(vxData->m_mOccupationAttr[job + 1]->name, card) && says("80", card));
    // A tap anywhere closes the card. The page below must already show the new limit of 80, and at
    // level 60 the button for the next ascent is disabled.
    tap(uiScreenCentre());
    EXPECT_FALSE(opened("ActorRecruitOrJobUpLayer"));
    EXPECT_TRUE(says("60/80") && !isEnabled("transferMenuItem"));
    for (const char* when : {"at once", "after a login"}) {
        SCOPED_TRACE(when);
        EXPECT_EQ(general(kVeteranRising).getJobId(), job + 1);
        // The lists by quality have to move him from 3 to 4; left in both, he would be counted
        // twice.
        EXPECT_EQ(history->qualityIndex[3].count(kVeteranRising), 0u);
        EXPECT_EQ(history->qualityIndex[4].count(kVeteranRising), 1u);
        EXPECT_EQ(history->getMoney(), silver - 60000);
        EXPECT_FALSE(LevelOffer(general(kVeteranRising)).capped);
        logInAgain();
    }
}

TEST_F(GrowthScreens, GearIsRaisedAndAdvancedUntilHeAscendsAndMovesFurther) {
    constexpr int kZhugeLiang = 5;
    // The number in a button's name is the slot: the weapon is slot 3, so this piece, two further
    // on, has upgrade5 and advance5.
    const HistoryGoods& book = *general(kZhugeLiang).equipSlots.at(kWeaponSlot + 2);
    // The price depends on the level, and the reference sees the piece change, so both are worked
    // out before the purchase.
    const int level = book.getLevel(), seals = history->getJadeSeal() - gearLevelPrice(kZhugeLiang, book);
    open(kZhugeLiang, ActorDetailsLayer::kAscend);
    EXPECT_FALSE(isEnabled("advance5"));
    buy("upgrade5");
    EXPECT_EQ(book.getLevel(), level + 1);
    EXPECT_EQ(history->getJadeSeal(), seals);

    open(kLiuBei, ActorDetailsLayer::kAscend);
    const HistoryGoods& weapon = *general(kLiuBei).equipSlots.at(kWeaponSlot);
    const int next = weapon.GetNetStrengGoodsId();
    std::map<int, int> left = gearAdvancePrice(kLiuBei, weapon);
    // Turns each price into the amount that must remain: 30 owned at a price of 12 would leave 18.
    // This has to happen before buying.
    for (auto& [goodsId, count] : left) count = history->getGoodsCount(goodsId) - count;
    buy("advance3");
    // The same object carries the new goods id, so advancing changes the piece in its slot and
    // does not put another object there.
    EXPECT_EQ(weapon.getGoodsId(), next);
    EXPECT_TRUE(says("10/12"));
    for (const auto& [goodsId, count] : left) EXPECT_EQ(history->getGoodsCount(goodsId), count) << goodsId;

    const int move = general(kLiuBei).getTotalAbility(kTotalMove);
    // The other two pieces are advanced before he ascends, since the server refuses the ascent of
    // a general whose gear is too little strengthened.
    for (const char* button : {"advance4", "advance5", "transferMenuItem"}) buy(button);
    EXPECT_TRUE(isShown("yidonglishangsheng") && isShown("maxGrade"));
    const int power = powerOf(kLiuBei);
    logInAgain();
    // The extra step of movement belongs to the new job and must come back with the login, as his
    // power does.
    EXPECT_EQ(general(kLiuBei).getTotalAbility(kTotalMove), move + 1);
    EXPECT_EQ(powerOf(kLiuBei), power);
}

TEST_F(GrowthScreens, AnOutfitIsWornChangedAndHidden) {
    // Both are noted before he wears anything: a hidden outfit must give back this look but keep
    // its gain in power.
    const int ownLook = general(kGuanYu).getHistoryImageFight(true), power = powerOf(kGuanYu);
    const int items = history->bagGoods.size();
    open(kGuanYu, ActorDetailsLayer::kOutfits);
    EXPECT_TRUE(says("1/2"));
    send("jhMenuItem");
    EXPECT_EQ(general(kGuanYu).getHistoryImageFight(true), 502);
    EXPECT_GT(powerOf(kGuanYu), power);
    // Hides the first robe, to show that putting on another one ends the hiding.
    send("menuItemHide");
    tapOn("alMenuItem");
    send("jhMenuItem");
    EXPECT_EQ(general(kGuanYu).getHistoryImageFight(true), 512) << "a new one is shown";
    send("menuItemHide");
    EXPECT_TRUE(isShown("menuItemVis") && !isShown("menuItemHide") && !isShown("jhMenuItem"));
    const int dressed = powerOf(kGuanYu);
    for (const char* when : {"at once", "after a login"}) {
        SCOPED_TRACE(when);
        EXPECT_EQ(outfitOf(kGuanYu).getGoodsId(), kUniqueRobe);
        EXPECT_NE(netIdOf(kRobe), "");
        // Two robes have left the bag and the first has returned on the change, so there is one
        // item fewer.
        EXPECT_EQ(history->bagGoods.size(), items - 1);
        EXPECT_EQ(general(kGuanYu).getHistoryImageFight(true), ownLook);
        EXPECT_EQ(powerOf(kGuanYu), dressed);
        logInAgain();
    }
}

TEST_F(GrowthScreens, OneFigureAttacksAtATimeWhateverTheScreenAnswersMeanwhile) {
    ActorDetailsLayer* details = open(kGuanYu, ActorDetailsLayer::kOutfits);
    tapOn("sImgSp");
    // Calls back into the screen in the middle of the attack. This must not free the second figure
    // to start before the first has finished.
    details->popLayerCallBack(0, 0);
    tapOn("sImg1Sp");
    EXPECT_TRUE(find("attacking", find("sImgSp")));
    EXPECT_FALSE(find("attacking", find("sImg1Sp")));
    // By now the first attack is over, and the second figure may take its turn.
    seconds(2.1f);
    EXPECT_FALSE(find("attacking"));
    tapOn("sImg1Sp");
    EXPECT_TRUE(find("attacking", find("sImg1Sp")));
}

TEST_F(GrowthScreens, ALockedGeneralCannotBeChanged) {
    open(kVeteranRising, ActorDetailsLayer::kTrainingBooks, kProfileDetails);
    // The slider is moved first, so that the button stays disabled because of the mode and not
    // merely because no books were chosen.
    slide("ptrSlider11", 0.5f);
    for (const char* button : {"addItem11", "minusItem11", "useMenuItem"}) EXPECT_FALSE(isEnabled(button)) << button;
    open(kVeteranRising, ActorDetailsLayer::kAscend, kProfileDetails);
    for (const char* button : {"upgrade3", "transferMenuItem"}) EXPECT_FALSE(isEnabled(button)) << button;
    open(kGuanYu, ActorDetailsLayer::kOutfits, kProfileDetails);
    EXPECT_FALSE(isEnabled("jhMenuItem"));
}

TEST_F(GrowthScreens, TheServerRefusesWhatThePagesNeverOffer) {
    changesOneSide();
    // Book ids count the abilities from 1, so 1 to 5 exist and 6 is the first beyond them.
    const auto books = [](int id, int count) { return parseJson(Fmt(R"([{"id":%d,"num":%d}])", id, count)); };
    const struct {
        const char* what;
        const char* function;
        CloudClient::Fields fields;
    } cases[] = {
        {"beyond the cap", "textbook", {{"heroID", kGuanYu}, {"arr", books(1, 81)}}},
        {"books taken back", "textbook", {{"heroID", kGuanYu}, {"arr", books(1, -1)}}},
        {"a sixth ability", "textbook", {{"heroID", kGuanYu}, {"arr", books(6, 1)}}},
        {"not the player's", "textbook", {{"heroID", kYuJi}, {"arr", books(1, 1)}}},
        {"too low a level", "qualityUp", {{"heroID", kGuanYu}}},
        {"too little strengthened", "qualityUp", {{"heroID", kLiuBei}}},
        {"another's outfit", "equipment", {{"heroID", kLiuBei}, {"id", netIdOf(kRobe)}, {"s", 1}}},
    };
    CloudClient other = client();
    // The second client uses the game's own token, so it acts for the same player while passing by
    // the pages and their limits. The fields are taken by value, so adding the token leaves the
    // table of cases as it was.
    const auto call = [&](const char* function, CloudClient::Fields fields) {
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        return other.call(function, fields);
    };
    for (const auto& c : cases) EXPECT_EQ(jsonInt(call(c.function, c.fields).body, "code"), 666) << c.what;
    // Exactly 80 are accepted. This shows that the calls above had the right form and that none of
    // the refused books was counted, for otherwise 80 would exceed the cap.
    EXPECT_TRUE(call("textbook", {{"heroID", kGuanYu}, {"arr", books(1, 80)}}).result.isMember("gold"));
}

TEST_F(GrowthScreens, TheCardOfANewJobClosesTheGapsOfWhatDidNotGrow) {
    changesOneSide();
    // The grade is set on the client alone, as the card is built from the general and no purchase
    // is needed.
    general(kGuanYu).grade = 5;
    openScreen(ActorRecruitOrJobUpLayer::create(kGuanYu, false, true));
    EXPECT_TRUE(says("80") && says("99"));
    EXPECT_FALSE(find("gongjifanweizengjia"));
    // The line for the attack range is absent, and the one for movement has to stand at its height
    // with no gap left between.
    EXPECT_EQ(find("yidonglishangsheng")->getPositionY(), 104);
}

TEST_F(GrowthScreens, TheComparisonAddsTheNextStageUntilThereIsNone) {
    changesOneSide();
    // From stage 3 the next one adds 4. Stage 12 is the last, so both columns show the same
    // number.
    for (const auto& [stage, gain] : {std::pair(3, 4), std::pair(12, 0)}) {
        general(kGuanYu).setActorStrengLv(stage);
        StrengChangeSprite* panel = StrengChangeSprite::create(kGuanYu, false);
        const auto value = [&](const char* name) { return std::stoi(find<Label>(name, panel)->getString()); };
        EXPECT_EQ(value("numNewLab4") - value("numOldLab4"), gain) << stage;
    }
}

TEST_F(GrowthScreens, ThePedigreeBookRecruits) {
    // Created with a general's id, the book opens the roster at him by itself after a short delay,
    // so no tap follows, only a wait.
    HeroPedigreeTableView* book = HeroPedigreeTableView::create(kYuJi);
    openScreen(book);
    EXPECT_EQ(book->getDataElemByIndex(9)->id, 11) << "the roster's own line is left out";
    seconds(0.6f);
    auto* roster = dynamic_cast<ActorListLayer*>(opened("ActorListLayer"));
    ASSERT_TRUE(roster);
    EXPECT_EQ(roster->getCurActorId(), kYuJi);
    buy("recuritMenuItem1");
    EXPECT_TRUE(close("ActorRecruitOrJobUpLayer"));
    // The roster tells its buttons apart by tag, so a bare node with the tag of the back button is
    // enough to go back.
    Node* back = Node::create();
    back->setTag(ActorListLayer::kBackButton);
    roster->clickMenuCallBack(back);
    // The book was made before the recruitment, so its line must have been refreshed on the way
    // back.
    EXPECT_TRUE(book->getDataElemByIndex(book->selectedIndex())->heroOwned.at(kYuJi));
    logInAgain();
    EXPECT_TRUE(history->isOwnActor(kYuJi));
}

TEST_F(GrowthScreens, ANewPlayerIsAdvisedAndFindsMostLinesLocked) {
    logIn();
    changesOneSide();
    history->setJadeSeal(1);
    // The list holds indices from 0, hence the id minus one. Only the client forgets him, which
    // leaves the server's player as he was.
    std::erase_if(history->ownHeroIndexList, [](const auto& entry) { return entry.second == kGuanYu - 1; });
    HeroPedigreeTableView* book = HeroPedigreeTableView::create();
    openScreen(book);
    ASSERT_TRUE(opened("ActorTalkChildLayer"));
    // The talk may take several taps. The limit of five turns a talk that never ends into a failed
    // assertion instead of an endless loop.
    for (int taps = 0; taps < 5 && opened("ActorTalkChildLayer"); ++taps) {
        tap(Vec2(20, 20));
        seconds(0.5f);
    }
    ASSERT_FALSE(opened("ActorTalkChildLayer"));
    EXPECT_TRUE(book->getDataElemByIndex(0)->isOpen);
    // A locked line can still be opened and looked at, but its roster offers no recruiting.
    tapOn("pedigree2");
    Node* roster = opened("ActorListLayer");
    ASSERT_TRUE(roster);
    EXPECT_FALSE(isShown("recuritMenuItem1", roster));
}

} // namespace
