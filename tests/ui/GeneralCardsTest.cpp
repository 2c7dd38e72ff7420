// The portrait card, the training ball and the small faces of generals.
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "screens/general_growth/ChooseGeneralLayer.h"
#include "tests/ui/PlayedGameTest.h"
#include "ui/generals/FaceShowSprite.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/generals/TrainingBall.h"
#include "ui/kit/Kit.h"

namespace {

class Opener : public YxLayer {
public:
    const char* className() const override { return "Opener"; }
    void updateShow(int what) override { heard.push_back(what); }
    std::vector<int> heard;
};

class GeneralCards : public PlayedGameTest {
protected:
    void SetUp() override {
        PlayedGameTest::SetUp();
        opener = show(createRef<Opener>());
    }
    static HistoryActor& general(int heroId, int power, int stage = 1) {
        HistoryActor& found = *history->actorMap.at(heroId - 1);
        history->ownHeroIndexList[heroId - 1] = heroId - 1;
        found.SetNullGood();
        found.setHeroCE(power);
        found.grade = static_cast<unsigned short>(stage);
        return found;
    }
    FaceShowSprite* addCard(int heroId) {
        FaceShowSprite* card = FaceShowSprite::create(heroId, opener);
        card->setPosition(480, 270);
        opener->addChild(card);
        return card;
    }
    static std::string power(Node* card) { return find<Label>("CENum", card)->getString(); }
    static bool shows(const Sprite* sprite, const std::string& picture) {
        return sprite->getTexture() == uiPicture(picture)->getTexture();
    }
    static bool isShown(const char* name, Node* below) { return find(name, below)->isVisible(); }

    Opener* opener = nullptr;
};

TEST_F(GeneralCards, CombatPowerRollsFromWhatWasShownLast) {
    general(1, 4000);
    history->heroCEMap.erase(1);
    FaceShowSprite* card = addCard(1);
    seconds(0.13f);
    EXPECT_EQ(power(card), "200");
    EXPECT_TRUE(isShown("CEArrow", card));
    seconds(2.5f);
    EXPECT_EQ(power(card), "4000");
    EXPECT_FALSE(isShown("CEArrow", card));

    card->updateShowById(1); // nothing new
    EXPECT_EQ(power(card), "4000");
    EXPECT_FALSE(isShown("CEArrow", card));

    general(1, 3900);
    card->updateShowById(1);
    seconds(0.13f);
    EXPECT_EQ(power(card), "3995");
}

TEST_F(GeneralCards, AStrangersPowerIsShownAndNotAddedToThePlayers) {
    const int own = history->getTotalCE();
    history->actorMap.at(24)->setHeroCE(9000);
    FaceShowSprite* card = addCard(25);
    seconds(2.6f);
    EXPECT_EQ(power(card), "9000");
    EXPECT_EQ(history->getTotalCE(), own);
}

TEST_F(GeneralCards, OutfitsCountOnceWornOrNot) {
    HistoryActor& owner = general(1, -5);
    history->heroCEMap.erase(1);
    owner.outfitItems = {{301, 70}, {0, 1000}};
    owner.equipSlots.at(0)->setGoods(1);
    owner.equipSlots.at(0)->setGoodCE(30);
    owner.equipSlots.at(6)->setGoods(301);
    owner.equipSlots.at(6)->setGoodCE(70);
    addCard(1);
    EXPECT_EQ(history->heroCEMap[1], 100);
}

TEST_F(GeneralCards, StagesStandOnFivePips) {
    general(1, 0, 7);
    general(2, 0, 3);
    FaceShowSprite* card = addCard(1);
    const auto pip = [card](int number) { return find<Sprite>(Fmt("jobIcon%d", number), card); };
    EXPECT_TRUE(pip(5)->isVisible());
    EXPECT_TRUE(shows(pip(2), "img_ui/actor_info/job_icon2.png"));
    EXPECT_TRUE(shows(pip(3), "img_ui/actor_info/job_icon1.png"));
    card->updateShowById(2);
    EXPECT_TRUE(pip(3)->isVisible());
    EXPECT_FALSE(pip(4)->isVisible());
    EXPECT_TRUE(shows(pip(1), "img_ui/actor_info/job_icon1.png"));

    EXPECT_TRUE(isShown("ballSp", card));
    card->updateShowById(433); // an extended general
    EXPECT_FALSE(isShown("ballSp", card));
    EXPECT_TRUE(isShown("heroType", card));
}

TEST_F(GeneralCards, OneTapOpensOneScreen) {
    history->playerInfo->setGeneralIsOpen(true);
    FaceShowSprite* card = addCard(1);
    frames(2);
    const Vec2 middle = centreOf(card);
    tap(middle);
    EXPECT_EQ(opener->heard, std::vector<int>{1});
    drag(middle, {900, 500}, 3);
    EXPECT_EQ(opener->heard.size(), 1u);

    tap(find("ballSp", card));
    EXPECT_EQ(opener->heard.size(), 1u);
    const auto choices = open<ChooseGeneralLayer>(container);
    ASSERT_EQ(choices.size(), 1u);
    choices[0]->removeFromParent();

    Node* panel = Node::create();
    opener->addChild(panel);
    card->retain();
    card->removeFromParent();
    panel->addChild(card);
    card->release();
    panel->setVisible(false);
    frames(2);
    tap(middle);
    tap(find("ballSp", card));
    EXPECT_EQ(opener->heard.size(), 1u);
    EXPECT_TRUE(open<ChooseGeneralLayer>(container).empty());
}

TEST_F(GeneralCards, TheBallFillsWithTheTask) {
    constexpr const char* kSword = "img_ui/general/tip/icon_1.png";
    constexpr const char* kDimmedSword = "img_ui/general/tip/icon1_1.png";
    constexpr const char* kTally = "img_ui/general/tip/icon_2.png";
    TrainingBall* ball = TrainingBall::create(2, opener, 1);
    opener->addChild(ball);
    const auto* image = dynamic_cast<Sprite*>(ball->getChildren()[0]);
    const auto* first = dynamic_cast<Sprite*>(image->getChildren()[0]);
    const auto* second = dynamic_cast<Sprite*>(image->getChildren()[1]);
    const float height = image->getContentSize().height;

    ball->updateShowById(2);
    EXPECT_FALSE(first->isVisible() || second->isVisible()); // not open yet
    history->playerInfo->setGeneralIsOpen(true);
    ball->updateShowById(2); // may become a vice general
    EXPECT_TRUE(first->isVisible() && second->isVisible());
    EXPECT_TRUE(shows(first, kSword));
    ball->updateShowById(1);
    EXPECT_TRUE(first->isVisible() && !second->isVisible());

    history->heroTaskMap[2] = {{0, 2}, {1, 35}};
    ball->updateShowById(2);
    EXPECT_TRUE(shows(first, kDimmedSword));
    EXPECT_TRUE(shows(second, kTally));
    for (const Sprite* icon : {first, second}) {
        EXPECT_EQ(icon->getTextureRect().origin.y, height / 2);
        EXPECT_EQ(icon->getPositionY(), -height / 2);
    }
    for (const auto& [progress, hidden] : {std::pair(0, height), {70, 0.f}, {100, 0.f}}) {
        history->heroTaskMap[2][1] = progress;
        ball->updateShowByType(true);
        EXPECT_EQ(second->getTextureRect().origin.y, hidden) << progress;
        EXPECT_FALSE(first->isVisible());
    }
    ball->setPosition(300, 300);
    frames();
    tap(ball);
    EXPECT_EQ(opener->heard, std::vector<int>{2});
}

TEST_F(GeneralCards, SmallFacesFillTheirFrames) {
    const std::map<int, float> sizes = {{1, 42}, {2, 48}, {3, 60}};
    for (const auto& [type, size] : sizes) {
        SmallFaceSprite* icon = SmallFaceSprite::create(5, type, false);
        const Node* face = icon->getChildren()[0]->getChildren()[0];
        EXPECT_EQ(icon->getContentSize(), Size(size, size));
        EXPECT_FLOAT_EQ(face->getBoundingBox().size.width, size);
        icon->updateShowByid(9);
        EXPECT_FLOAT_EQ(face->getBoundingBox().size.width, size);
    }
    SmallFaceSprite* bare = SmallFaceSprite::create(5, true);
    EXPECT_EQ(bare->getContentSize(), Size(48, 48));
    EXPECT_EQ(bare->getChildrenCount(), 1);
}

} // namespace
