// What a general's slot icon asks of the server, and what changes by the answer.
#include "core/YxLayer.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/Loans.h"
#include "model/QuickPlans.h"
#include "net/NetData.h"
#include "net/ServerTool.h"
#include "screens/roster/RosterMode.h"
#include "server/Belongings.h"
#include "server/Registry.h"
#include "server/ServerFunctions.h"
#include "tests/ServerTest.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/kit/WaitingLayer.h"

namespace {

constexpr int kSword = 1;
constexpr int kBetterSword = 2; // for generals of a higher level
constexpr int kOtherLord = 9;   // a new player has only one general who wields a sword

const ServesFunction joinOtherLord("test_joinOtherLord", [](ServerCall& call) {
    addGeneral(call.player, kOtherLord, 1);
    call.player["goods"].clear();
    Json::Value untold;
    giveGoods(call.player, {{kSword, 1}, {kBetterSword, 1}}, untold);
    return Json::Value(Json::objectValue);
});

class Opener : public YxLayer {
public:
    const char* className() const override { return "Opener"; }
    void updateShow(int) override { ++updates; }
    void updateParentShow() override { ++parentUpdates; }
    int updates = 0;
    int parentUpdates = 0;
};

class EquipmentTest : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logIn();
        ITools::getInstance()->call("test_joinOtherLord", NetForm::ofPlayer(), scene, [](const Json::Value&) {});
        ASSERT_TRUE(untilAnswered());
        logIn();
        opener = createRef<Opener>();
        application->AddFunctionLayer(opener);
        first = iconOf(1, 0);
        frames(); // from here on only its screen keeps it
    }

    GearSlotSprite* iconOf(int heroId, int position) {
        auto* icon = GearSlotSprite::create(worn(heroId, position), 1);
        icon->setAttribute(heroId, position);
        icon->setDelegate(opener);
        opener->addChild(icon);
        return icon;
    }
    static HistoryGoods* worn(int heroId, int position) {
        return history->actorMap.at(heroId - 1)->equipSlots.at(position);
    }
    static HistoryGoods* inBag(int goodsId) {
        for (int i = 0; i < history->bagGoods.size(); ++i)
            if (history->bagGoods.elementAt(i)->getGoodsId() == goodsId) return history->bagGoods.elementAt(i);
        return nullptr;
    }
    bool wears(int heroId, int goodsId) {
        return until([=] { return worn(heroId, 0)->getGoodsId() == goodsId; });
    }
    // Until the reply has come, whatever it says.
    bool isAnswered() {
        return until([this] {
            std::vector<WaitingLayer*> waits;
            collect(scene, waits);
            return waits.empty();
        });
    }
    // Its one question's buttons.
    void answer(bool yes) {
        frames(20);
        ASSERT_EQ(questions().size(), 1u);
        tap(Vec2(yes ? 610 : 350, 152));
        frames(20);
        EXPECT_TRUE(questions().empty());
        EXPECT_TRUE(isAnswered());
    }
    template <class T>
    static void collect(Node* below, std::vector<T*>& found) {
        for (Node* child : below->getChildren()) {
            if (auto* wanted = dynamic_cast<T*>(child); wanted && child->isVisible()) found.push_back(wanted);
            collect(child, found);
        }
    }
    std::vector<DJPopLayer*> questions() {
        std::vector<DJPopLayer*> found;
        collect(scene, found);
        return found;
    }

    Opener* opener = nullptr;
    GearSlotSprite* first = nullptr;
};

TEST_F(EquipmentTest, AnItemGoesFromTheBagFromGeneralToGeneralAndBack) {
    first->equipActorGoods(inBag(kSword), nullptr, 0);
    ASSERT_TRUE(wears(1, kSword));
    EXPECT_EQ(inBag(kSword), nullptr);
    EXPECT_EQ(opener->updates, 1);

    GearSlotSprite* second = iconOf(kOtherLord, 0);
    second->equipActorGoods(worn(1, 0), nullptr, 1);
    ASSERT_TRUE(wears(kOtherLord, kSword));
    EXPECT_FALSE(worn(1, 0)->isGoods());
    logIn();
    EXPECT_EQ(worn(kOtherLord, 0)->getGoodsId(), kSword);
    EXPECT_EQ(inBag(kSword), nullptr);

    second->unloadActorGoods(worn(kOtherLord, 0));
    ASSERT_TRUE(until([] { return inBag(kSword) != nullptr; }));
    EXPECT_FALSE(worn(kOtherLord, 0)->isGoods());
}

TEST_F(EquipmentTest, ARefusalChangesNothing) {
    const int items = history->bagGoods.size();
    first->equipActorGoods(inBag(kBetterSword), nullptr, 0);
    ASSERT_TRUE(isAnswered());
    EXPECT_FALSE(worn(1, 0)->isGoods());
    EXPECT_EQ(history->bagGoods.size(), items);
    EXPECT_EQ(opener->updates, 0);
}

TEST_F(EquipmentTest, TheReplyMayComeToAClosedScreenOrAnotherBag) {
    first->equipActorGoods(inBag(kSword), nullptr, 0);
    opener->removeFromParent();
    ASSERT_TRUE(wears(1, kSword)); // as the server has it
    EXPECT_FALSE(inBag(kSword));

    opener = createRef<Opener>();
    application->AddFunctionLayer(opener);
    GearSlotSprite* second = iconOf(kOtherLord, 0);
    second->unloadActorGoods(worn(1, 0), nullptr, 1);
    ASSERT_TRUE(until([] { return inBag(kSword) != nullptr; }));
    second->equipActorGoods(inBag(kSword), nullptr, 0);
    HistoryGoods* anew = new HistoryGoods(inBag(kSword));
    history->bagGoods.removeElement(inBag(kSword)); // read anew meanwhile
    history->bagGoods.addElement(anew);
    EXPECT_TRUE(wears(kOtherLord, kSword));
    EXPECT_EQ(inBag(kSword), nullptr);
}

TEST_F(EquipmentTest, PlainGearGrowsForJadeSeals) {
    GearSlotSprite* gear = iconOf(1, 3);
    const int level = worn(1, 3)->getLevel();
    const int seals = history->getJadeSeal();
    gear->popLayerCallBackAndChildNode(1, 0, nullptr); // only 0 means yes
    gear->popLayerCallBackAndChildNode(0, 0, nullptr);
    ASSERT_TRUE(until([&] { return worn(1, 3)->getLevel() > level; }));
    EXPECT_EQ(worn(1, 3)->getLevel(), level + 1);
    EXPECT_LT(history->getJadeSeal(), seals);

    Json::Value lent;
    lent[0]["heroID"] = 1;
    lent[0]["gear"]["one"]["goodID"] = worn(1, 3)->getGoodsId();
    lent[0]["gear"]["one"]["lv"] = 1;
    const int lentId = lendGenerals(lent).at(0)->actorId + 1;
    iconOf(lentId, 3)->popLayerCallBackAndChildNode(0, 0, nullptr);
    ASSERT_TRUE(until([&] { return worn(lentId, 3)->getLevel() == 2; }));
    EXPECT_EQ(worn(1, 3)->getLevel(), level + 2) << "his own";

    logIn();
    EXPECT_EQ(worn(1, 3)->getLevel(), level + 2);
}

TEST_F(EquipmentTest, ALineUpAsksBeforeItTakesAnothersItem) {
    changesOneSide();
    Json::Value heard;
    const auto listener = Director::getInstance()->getEventDispatcher()->addCustomListener(
        "AthleticsMainLayer_freshBattleNumber",
        [&](EventCustom* event) { heard = static_cast<NetData*>(event->getUserData())->payload; });
    iconOf(kOtherLord, 0)->equipActorGoods(inBag(kSword), nullptr, 0);
    ASSERT_TRUE(wears(kOtherLord, kSword));

    first->rosterMode = kArenaDefenceRoster;
    first->equipActorGoods(worn(kOtherLord, 0), nullptr, kOtherLord);
    answer(false);
    EXPECT_FALSE(worn(1, 0)->isGoods());
    first->equipActorGoods(worn(kOtherLord, 0), nullptr, kOtherLord);
    answer(true);
    EXPECT_EQ(worn(1, 0)->getGoodsId(), kSword);
    EXPECT_EQ(jsonMember(heard, "goodObj")["1"][worn(1, 0)->getNetIdS()].asInt(), 1);
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
}

TEST_F(EquipmentTest, APlanGivesBackTheItemFromWhereItStands) {
    changesOneSide();
    const int jobClass = history->actorMap.at(0)->getOccupationType()->cid;
    history->quickEquipPlans[jobClass][2][1] = inBag(kSword)->getNetIdS();
    Json::Value asked;
    ServerFunction& function = Registry::getInstance().features["replaceHeroQuickGoods"];
    const ServerFunction former = std::exchange(function, [&](ServerCall& call) { return asked = call.fields; });
    first->rosterMode = kQuickPlanMode;
    first->unloadActorGoods(inBag(kSword));
    EXPECT_TRUE(untilAnswered());
    function = former;
    EXPECT_EQ(asked["pos"], 2);
    EXPECT_EQ(asked["goodPos"], 1);
}

} // namespace
