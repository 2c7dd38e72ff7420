#include "server/Mail.h"
#include "model/JsonFields.h"
#include "screens/mail/MailLayer.h"
#include "screens/mail/SysMailLayer.h"
#include "server/Clock.h"
#include "server/Registry.h"
#include "tests/screens/mail/ClaimTest.h"

namespace {

constexpr int kThreeStarChest = 838, kFourStarChest = 839;
constexpr int kThreeStarSword = 103, kFourStarSword = 104;

const ServesFunction postChests("test_postChests", [](ServerCall& call) {
    sendMail(call.player, {"战报", "无事。"}, call.now);
    sendMail(call.player, {"赏赐", "请选。", {{kThreeStarChest, 2}, {kFourStarChest, 1}}}, call.now);
    return Json::Value(Json::objectValue);
});

// What a function of the server is asked while this lives.
struct Overheard {
    explicit Overheard(const char* function) : served(Registry::getInstance().features.at(function)), real(served) {
        served = [this](ServerCall& call) {
            requests.push_back(call.fields);
            return real(call);
        };
    }
    ~Overheard() { served = real; }

    ServerFunction& served;
    const ServerFunction real;
    std::vector<Json::Value> requests;
};

class MailBox : public ClaimTest {
protected:
    template <class Screen>
    void open() {
        openScreen(createRef<Screen>());
        ASSERT_TRUE(untilAnswered());
    }
    void take() {
        tapOn("myTakeGoodsMenu");
        ASSERT_TRUE(untilAnswered());
    }
    bool canTake() { return static_cast<MenuItem*>(find("myTakeGoodsMenu"))->isEnabled(); }
};

TEST_F(MailBox, TheTimeLeftIsRoundedOrCut) {
    const struct {
        int64_t milliseconds;
        const char *rounded, *cut;
    } kCases[] = {{2592000000, "30天", "30天"},   {129600000, "2天", "1天"},     {86400000, "1天", "1天"},
                  {86399999, "24小时", "23小时"}, {3599999, "60分钟", "59分钟"}, {20000, "0分钟", "0分钟"}};
    for (const auto& test : kCases) {
        EXPECT_EQ(mailDeletionText(test.milliseconds, TimeLeft::rounded), test.rounded + std::string("后删除"));
        EXPECT_EQ(mailDeletionText(test.milliseconds, TimeLeft::cut), test.cut + std::string("后删除"));
    }
}

TEST_F(MailBox, UnreadMailsComeFirstAndAreCounted) {
    const std::vector<MailData> mails = readMails(parseJson(R"([{"objID": "r1", "statu": 2},
        {"objID": "u1", "statu": 1, "sendTime": 1514764800999,
         "goods": [{"goodID": 5001, "count": 10}, {"goodID": 5001, "count": 5}]},
        {"objID": "r2"}, {"objID": "u2", "statu": 1, "goods": []}])"),
                                                  TimeLeft::rounded);
    std::string order;
    for (const MailData& mail : mails) order += mail.getMailId();
    ASSERT_EQ(order, "u1u2r1r2");
    EXPECT_EQ(history->unreadEmailCount, 2);
    EXPECT_EQ(mails[0].getMailTime(), "2018/01/01");
    EXPECT_EQ(mails[0].goods, (std::map<int, int>{{5001, 5}}));
    EXPECT_EQ(mails[1].getMailType(), MailData::kPlain);
}

TEST_F(MailBox, ANewPlayerTakesEveryMailAndTheMarkGoesWithTheLast) {
    options.clock->advance(leftOf(kDay, options.clock->now()) + kHour); // a day earlier it still is in Europe
    logIn();
    ask("test_postChests");
    poll();
    const int silver = history->getMoney();
    open<MailLayer>();
    EXPECT_TRUE(says("2026/12/28"));
    take();
    chooseFromChests({kThreeStarSword, kThreeStarSword, kFourStarSword});
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_FALSE(canTake());

    tapOn("mail2");
    EXPECT_TRUE(says("无事。") && !isShown("isReadSp"));
    take();
    EXPECT_TRUE(isShown("isReadSp") && !opened("TakeGoodsLayer"));
    EXPECT_TRUE(history->getEmailState());

    tapOn("mail1"); // the welcome
    take();
    chooseFromChests({kThreeStarSword});
    EXPECT_FALSE(history->getEmailState());
    EXPECT_EQ(history->getMoney(), silver + 5000);
    EXPECT_EQ(owned(kThreeStarSword), 3);
    EXPECT_EQ(owned(kFourStarSword), 1);

    application->removeAllFunctionLayer();
    poll();
    open<MailLayer>();
    EXPECT_FALSE(history->getEmailState() || canTake());
}

TEST_F(MailBox, AChoiceGoesOnlyWithTheMailThatItWasMadeFor) {
    logIn();
    ask("test_postChests");
    open<MailLayer>();
    Overheard takes("setEmailStatu");
    tapOn("mail1"); // the welcome, which has one chest
    static_cast<MailLayer*>(opened("MailLayer"))->connectingCallBack(kThreeStarSword);
    ASSERT_TRUE(untilAnswered());
    EXPECT_TRUE(close("TakeGoodsLayer"));
    tapOn("mail2");
    take();
    ASSERT_EQ(takes.requests.size(), 2u);
    EXPECT_EQ(jsonInt(takes.requests[0], "goodID"), kThreeStarSword);
    EXPECT_FALSE(takes.requests[1].isMember("goodID"));
}

TEST_F(MailBox, AMailThatTheServerLeavesUnreadStaysCounted) {
    struct Box : MailLayer {
        using MailLayer::onMailSucceed;
    };
    logIn();
    poll();
    open<Box>();
    MailData plain;
    plain.setMailType(MailData::kPlain);
    for (const int isTrue : {0, 1}) {
        static_cast<Box*>(opened("MailLayer"))->onMailSucceed(plain, parseJson(Fmt(R"({"isTrue": %d})", isTrue)));
        EXPECT_EQ(history->unreadEmailCount, 1 - isTrue);
        EXPECT_EQ(history->getEmailState(), !isTrue);
    }
}

TEST_F(MailBox, TheOlderListTakesAMailInItsOwnWindow) {
    logInVeteran();
    const int swords = owned(kThreeStarSword);
    open<SysMailLayer>();
    tapOn("mail2");
    tapOn("goods5002");
    EXPECT_TRUE(close("ConsumeInfoLayer"));
    take();
    chooseFromChests({kThreeStarSword});
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_FALSE(canTake());
    tapOn("back");
    EXPECT_TRUE(isShown("isReadSp", find("mail2")) && !isShown("isReadSp", find("mail1")));
    logInAgain();
    EXPECT_EQ(owned(kThreeStarSword), swords + 1);
}

} // namespace
