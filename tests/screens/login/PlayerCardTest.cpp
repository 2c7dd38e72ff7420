// The profile cards: the player's own from the status bar, others' from what the server tells.
#include "core/ChessFile.h"
#include "data/FunctionConst.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_growth/FaceLayer.h"
#include "screens/login/PlayerLayer.h"
#include "screens/paid_events/VipLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "tests/screens/login/LoginScreenTest.h"
#include "ui/dialogs/SmallPopLayer.h"
#include "ui/generals/GearRequests.h"

namespace {

class Replies : public Ref, public EventDelegate {
public:
    void onReply(Node*, void* response) { result = NetReply(response).result; }
    void updateState() override { ++changes; }
    Json::Value result;
    int changes = 0;
};

class PlayerCard : public LoginScreenTest {
protected:
    PlayerLayer* open(int mode, const Json::Value& data = {}) {
        PlayerLayer* card = PlayerLayer::create(&opener, mode);
        card->initData(data);
        application->AddFunctionLayer(card);
        frames(2);
        return card;
    }
    Json::Value ask(const char* function, const NetForm& form) {
        opener.result = Json::Value();
        ITools::getInstance()->call(function, form, &opener, &Replies::onReply);
        EXPECT_TRUE(until([this] { return opener.result.isObject(); }));
        return opener.result;
    }
    Json::Value changeGeneral(int slot, int heroId) {
        changesOneSide();
        return ask("changeFiveHero", NetForm::ofPlayer().add("pos", slot).add("heroID", heroId));
    }
    // The middle of a slot on the card, in the middle of the screen.
    static Vec2 slot(int index) {
        const Size card = Sprite::create(getRespath("img_ui/actor_info/new/frame_1.png", 0, 1))->getContentSize();
        return {480 - card.width / 2 + 160 + 102 * static_cast<float>(index), 270 - card.height / 2 + 90};
    }
    template <class T>
    bool closeOpened() {
        T* layer = shown<T>();
        if (layer) layer->removeFromParent();
        return layer != nullptr;
    }

    Replies opener;
};

} // namespace

TEST_F(PlayerCard, ShowsThePlayerAndOpensWhatHeCanChange) {
    logIn();
    EXPECT_EQ(changeGeneral(1, 2)["fiveHeroes"], parseJson("[0, 2, 0, 0, 0]"));
    history->playerInfo->fiveHeroesMap = {{0, 0}, {1, 2}};
    PlayerLayer* card = open(PlayerLayer::kOwnCard);
    picture("card-own");
    const std::string code = history->playerInfo->getuniqueCode();
    EXPECT_TRUE(label(std::string(LL("nicheng")) + ":  刘玄德"));
    EXPECT_TRUE(label(LL("wym") + (":  " + code)));
    EXPECT_TRUE(label(LL("juntuanming") + (": " + std::string(LL("kong")))));
    EXPECT_GT(history->getTotalCE(), 0);

    ASSERT_TRUE(tapText(LL("wym2")));
    EXPECT_EQ(Application::getClipboard(), code);
    ASSERT_TRUE(tapText(LL("ghtx")));
    EXPECT_TRUE(closeOpened<FaceLayer>());
    for (int index : {0, 1}) {
        tap(slot(index));
        EXPECT_TRUE(closeOpened<ActorListLayer>()) << index;
    }
    drag(slot(1), slot(1) + Vec2(9, 0));
    EXPECT_FALSE(shown<ActorListLayer>());
    ASSERT_TRUE(tapText(LL("lxkf")));
    EXPECT_TRUE(closeOpened<SmallPopLayer>());

    card->updateState();
    EXPECT_EQ(opener.changes, 1);
}

TEST_F(PlayerCard, ShowsAnotherPlayerAsTheServerTellsOfHim) {
    logIn();
    changeGeneral(0, 1);
    changeGeneral(3, 1); // he moves
    changeGeneral(1, 3);
    const NetForm who =
        NetForm().add("nickname", "刘玄德").add("serverID", std::to_string(ServerTool::getInstance()->getCurServer()));
    const Json::Value data = ask("getPlayerFaceInfo", who);
    ASSERT_EQ(data["heroes"].size(), 2u);
    EXPECT_FALSE(data.isMember("gametoken"));
    open(PlayerLayer::kOthersCard, data);
    picture("card-other");
    EXPECT_TRUE(label(std::string(LL("nicheng")) + ":  刘玄德"));
    EXPECT_TRUE(label(Fmt("%s: %d", LL("zhandouli"), history->getTotalCE())));
    EXPECT_TRUE(label(std::string(LL("wym")) + ":  "));
    EXPECT_FALSE(label(LL("ghtx")));

    tap(slot(0));
    EXPECT_TRUE(closeOpened<ActorDetailsLayer>());
    tap(slot(4));
    EXPECT_FALSE(shown<ActorDetailsLayer>());
    EXPECT_FALSE(shown<ActorListLayer>());
}

TEST_F(PlayerCard, HeAndOthersSeeThePowerOfWhatHeWearsNow) {
    logInVeteran();
    constexpr int kGuanYu = 2;
    HistoryGoods* weapon = history->actorMap.at(kGuanYu - 1)->equipSlots.at(0);
    const int lessened = history->getTotalCE() - weapon->getGoodCE();
    ASSERT_GT(weapon->getGoodCE(), 0);
    sendGearChange(GearChange({.heroId = kGuanYu}, weapon, kGuanYu, false), [] {});
    ASSERT_TRUE(untilAnswered());
    passPrompt();

    const std::string power = Fmt("%s: %d", LL("zhandouli"), lessened);
    EXPECT_TRUE(label(power, open(PlayerLayer::kOwnCard)));
    picture("card-own-power");
    const NetForm who = NetForm()
                            .add("nickname", history->playerInfo->getName())
                            .add("serverID", std::to_string(ServerTool::getInstance()->getCurServer()));
    EXPECT_TRUE(label(power, open(PlayerLayer::kOthersCard, ask("getPlayerFaceInfo", who))));
    picture("card-other-power");
}

TEST_F(PlayerCard, LeavesOutWhatItCannotUse) {
    logIn();
    open(PlayerLayer::kOthersCard,
         parseJson(R"({"IDCard": {"faceID": "1"}, "nickname": 5, "vip": 7, "badge": 0, "ce": 8,
        "heroes": [{"heroID": "2"}, 4, {"heroID": 99999}, {"heroID": 2}, {"heroID": 3}, {"heroID": 4}, {"heroID": 5},
                   {"heroID": 6}, {"heroID": 7}]})"));
    picture("card-odd");
    EXPECT_TRUE(label(std::string(LL("nicheng")) + ":  "));
    EXPECT_TRUE(label(std::string(LL("zhandouli")) + ": 8"));
}
