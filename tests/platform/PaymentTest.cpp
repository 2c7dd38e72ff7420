/*
 * Follows purchases through PaymentTool from the choice of a service to the credited gold, against
 * the test server and a recorded Java side. order() brings a purchase to the point where the
 * payment sheet has it, and a test then reports the result with onPayResult() or
 * onHuaWeiPayResult(). An open order is kept as a receipt in UserDate until it is settled, which
 * lets a later start complete it. gained() reads the gold in the game, while storedGold() logs in
 * again and reads what the server holds; a purchase is right when both agree. The last fixture
 * checks the form that each payment service receives.
 */
#include "platform/PaymentTool.h"

#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "model/UserDate.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "platform/AndroidChannelTool.h"
#include "platform/AndroidTools.h"
#include "platform/PayType.h"
#include "platform/SelectPayLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "server/Belongings.h"
#include "server/Registry.h"
#include "tests/ServerTest.h"
#include "tests/platform/JavaRecorder.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/GlobalPrompt.h"
#include "ui/kit/WaitingLayer.h"

namespace {

constexpr const char* kProduct = "gold_68";
constexpr int kRepeatedGold = 680;
// 2 * 680 = 1360; later purchases of the same product bring 680.
constexpr int kGold = 2 * kRepeatedGold; // the first purchase is doubled

// A screen that sells.
class Shop final : public EventDelegate {
public:
    // The tests expect 1 for a completed purchase and -1 for a failed one, and the list shows if a
    // screen is told twice.
    void RunFunction(int status) override { heard.push_back(status); }
    void updateParentShow() override { isBack = true; }
    std::vector<int> heard;
    bool isBack = false;
};

class PaymentTest : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logIn();
        gold = history->getGold();
    }
    void TearDown() override {
        // A receipt that stays would be completed in a later test and change its gold.
        // getPayInfo() gives one at a time, hence the loop.
        while (const ReceiptInfo* left = UserDate::getInstance()->getPayInfo())
            UserDate::getInstance()->deleteReceipt(left->orderId);
        ServerTest::TearDown();
    }

    template <class T>
    T* open() const {
        return findOpen<T>(scene);
    }
    template <class T>
    static T* findOpen(Node* node) {
        // Looks at the node itself and then at its children in depth, and answers null if none is
        // of the type.
        if (T* found = dynamic_cast<T*>(node)) return found;
        for (Node* child : node->getChildren())
            if (T* found = findOpen<T>(child)) return found;
        return nullptr;
    }
    int gained() const { return history->getGold() - gold; }
    bool isWaiting() const { return open<WaitingLayer>() != nullptr; }

    // Until the payment sheet has the order, which is answered.
    std::string order(Shop* shop, int payType = kPayAlipay, const char* product = kProduct) {
        tool->startPay(product, "", shop, 0);
        // The choice is taken away by hand because callBackListClick() is called directly, without
        // a tap on the layer.
        if (auto* chooser = open<SelectPayLayer>()) chooser->removeFromParent();
        tool->callBackListClick(payType);
        EXPECT_TRUE(until([&] { return !tool->getOrderId().empty(); }));
        return tool->getOrderId();
    }
    // As the server has it.
    int storedGold() {
        // The login loads the player anew, so gold that was only added on the screen disappears
        // from the count.
        logIn();
        return history->getGold() - gold;
    }

    PaymentTool* tool = PaymentTool::getInstance();
    int gold = 0;
};

TEST_F(PaymentTest, BuysAProductFromTheChoiceToTheReward) {
    Shop shop;
    tool->startPay(kProduct, "", &shop, 0);
    frames(2);
    ASSERT_TRUE(open<SelectPayLayer>());
    tap({175, 141}); // Alipay; without Java it is a test payment
    EXPECT_FALSE(open<SelectPayLayer>());
    EXPECT_TRUE(isWaiting());
    ASSERT_TRUE(until([&] { return !shop.heard.empty(); }));
    EXPECT_EQ(shop.heard, std::vector<int>{1});
    EXPECT_EQ(gained(), kGold);
    EXPECT_EQ(history->playerInfo->purchaseRecord[kProduct], 1);
    EXPECT_TRUE(open<TakeGoodsLayer>());
    EXPECT_FALSE(isWaiting());
    // The receipt is gone once the purchase is booked, so the next start has nothing to repeat.
    EXPECT_EQ(UserDate::getInstance()->getPayInfo(), nullptr);
    EXPECT_EQ(storedGold(), kGold);
}

TEST_F(PaymentTest, TheChoiceCanBeLeft) {
    Shop shop;
    tool->startPay(kProduct, "", &shop, 0);
    // Leaving the choice tells the shop by updateParentShow() and creates no order.
    tool->ChildCloseLayer(0);
    EXPECT_TRUE(shop.isBack);
    EXPECT_EQ(tool->getOrderId(), "");
    // A product that is not in the list fails at once, before any service is chosen.
    tool->startPay("unknown", "", &shop, 0);
    EXPECT_EQ(shop.heard, std::vector<int>{-1});
}

TEST_F(PaymentTest, BooksAPurchaseWhoseScreenHasClosed) {
    const JavaRecorder java({"VxGame"});
    auto shop = std::make_unique<Shop>();
    const std::string id = order(shop.get());
    EXPECT_NE(java.calls.back().find("startAlipay"), std::string::npos);
    EXPECT_EQ(AndroidTools::getInstance()->getNotifyUrl(), "/alipayCallBack");
    // The shop is destroyed while its order is open. The result that follows must be booked
    // without calling it.
    shop.reset();
    tool->onPayResult(kPayAlipay, id.c_str(), 1, "", false);
    EXPECT_TRUE(until([&] { return gained() == kGold; }));
    EXPECT_FALSE(isWaiting());
}

// The payment went through, and the game ended before the server was asked, or before its
// answer arrived.
TEST_F(PaymentTest, CompletesACutOffPurchaseOnceAtTheNextStart) {
    const JavaRecorder java({"VxGame"});
    // In the first round the server has not been asked about the order; in the second it has
    // booked it, but the game did not hear so.
    for (const bool wasBooked : {false, true}) {
        gold = history->getGold();
        // The first round leaves one purchase on record, so the order of the second is worth 680
        // and not 1360.
        const int worth = wasBooked ? kRepeatedGold : kGold;
        Shop shop;
        const std::string id = order(&shop);
        // Drops the requests under way, as the end of the game would.
        HttpClient::getInstance()->cancelAll();
        if (wasBooked) {
            CloudClient past = client();
            const CloudClient::Fields fields = {{"gameToken", ServerTool::getInstance()->getGameToken()},
                                                {"payID", id}};
            // Another client asks until the status is no longer 0. This makes the server book the
            // order while the game knows nothing of it.
            while (jsonInt(past.call("getOrderStatus", fields).result, "status") == 0) {
            }
        }
        EXPECT_NE(UserDate().find(id), nullptr) << "it is on the disk";
        logIn();
        // A booked order is already in the balance that the login brings; the other still waits
        // for its completion.
        EXPECT_EQ(gained(), wasBooked ? worth : 0);
        // The main page completes the receipts that are left, without any call from the test.
        application->AddFunctionLayer(GameMainPage::create(true, false));
        EXPECT_TRUE(until([&] { return !UserDate::getInstance()->find(id); }));
        EXPECT_EQ(gained(), worth);
        application->removeAllFunctionLayer();
        // A second completion must add nothing, on the screen or on the server.
        tool->completePurchases();
        frames(10);
        EXPECT_EQ(storedGold(), worth);
        EXPECT_EQ(history->playerInfo->purchaseRecord[kProduct], wasBooked ? 2 : 1);
        // The completion works from the receipt, so the shop that started the order is not told.
        EXPECT_EQ(shop.heard, std::vector<int>());
    }
}

TEST_F(PaymentTest, AResultBelongsToTheOrderThatItNames) {
    const JavaRecorder java({"VxGame"});
    Shop first, second;
    // "gold_6" brings 60, doubled to 120 as a first purchase.
    const std::string former = order(&first, kPayAlipay, "gold_6");
    const std::string present = order(&second);
    ASSERT_NE(former, present);
    // The second order is the current one by now, yet the result has to reach the first shop and
    // leave the second alone.
    tool->onPayResult(kPayAlipay, former.c_str(), 1, "", false);
    ASSERT_TRUE(until([&] { return !first.heard.empty(); }));
    EXPECT_EQ(first.heard, std::vector<int>{1});
    EXPECT_EQ(gained(), 2 * 60);
    EXPECT_TRUE(second.heard.empty());
    // A result for an unknown order is passed over and does not fail the present one.
    tool->onPayResult(kPayAlipay, "someone-else's", 0, "", false);
    tool->onPayResult(kPayAlipay, present.c_str(), 1, "", false);
    ASSERT_TRUE(until([&] { return !second.heard.empty(); }));
    EXPECT_EQ(second.heard, std::vector<int>{1});
    // 120 + 1360 = 1480 for the two first purchases.
    EXPECT_EQ(gained(), 2 * 60 + kGold);
}

TEST_F(PaymentTest, AFailedPaymentClosesItsOrder) {
    const JavaRecorder java({"VxGame"});
    Shop shop;
    const std::string id = order(&shop);
    EXPECT_TRUE(isWaiting());
    // A failure without an order number is taken for the present order. The shop hears of it at
    // once, while the waiting layer stays until the order is closed.
    tool->onPayResult(kPayAlipay, "", 0, "cancelled", false);
    EXPECT_EQ(shop.heard, std::vector<int>{-1});
    ASSERT_TRUE(until([&] { return !isWaiting(); }));
    EXPECT_EQ(UserDate::getInstance()->find(id), nullptr);
    tool->onPayResult(kPayAlipay, id.c_str(), 1, "", false); // too late
    // Gives a wrong credit the time to arrive before the server's balance is read.
    frames(60);
    EXPECT_EQ(storedGold(), 0);
}

// No result would ever come.
TEST_F(PaymentTest, APurchaseFailsWhoseServiceThePackageLacks) {
    const JavaRecorder java({"VxGame"});
    Shop shop;
    tool->startPay(kProduct, "", &shop, 0);
    // VxGame is the only class here, so there is no wrapper that could take this payment.
    tool->callBackListClick(kPayAggregator);
    ASSERT_TRUE(until([&] { return !shop.heard.empty(); }));
    EXPECT_EQ(shop.heard, std::vector<int>{-1});
    EXPECT_TRUE(until([&] { return !isWaiting(); }));
    EXPECT_EQ(UserDate::getInstance()->getPayInfo(), nullptr);
    EXPECT_FALSE(open<GlobalPrompt>());
    // Without a shop there is nobody to receive the -1, so the failure has to appear as a prompt.
    tool->startPay(kProduct, "", nullptr, 0);
    tool->callBackListClick(kPayAggregator);
    EXPECT_TRUE(until([&] { return open<GlobalPrompt>() != nullptr; })) << "nobody else tells the player";
}

TEST_F(PaymentTest, WeChatStaysClosedWithoutThePlayersLeave) {
    const JavaRecorder java({"VxGame"});
    Shop shop;
    tool->startPay(kProduct, "", &shop, 0);
    tool->callBackListClick(kPayWeChat);
    ITools::getInstance()->addWaitLayer(true); // somebody else's
    ASSERT_TRUE(until([&] { return open<GlobalPrompt>() != nullptr; }));
    // The payment may take away its own waiting layer but not the one that was added above; that
    // one goes with its own removeWaitLayer().
    EXPECT_TRUE(isWaiting());
    ITools::getInstance()->removeWaitLayer();
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(UserDate::getInstance()->getPayInfo(), nullptr);
    EXPECT_TRUE(shop.heard.empty()) << "the prompt has said it";
}

// Found by the service at the start of play, paid in a former one.
TEST_F(PaymentTest, ConsumesAPurchaseOnlyWhenItIsCredited) {
    funConst->HuaweiChannel = true;
    const JavaRecorder java({"HuaWeiSdkTool"});
    const auto consumed = [&] {
        return std::ranges::count_if(
            java.calls, [](const std::string& call) { return call.find("toConsumHuaWeiPay") != std::string::npos; });
    };
    // Names an order of somebody else. It must lead to no consumption, and the count of 0 in the
    // first round below relies on that.
    tool->onHuaWeiPayResult(kPayHuawei, 1, "his-token", "his-purchase", kProduct, 0, "someone-else's", "his-key");
    for (int start = 1; start <= 2; ++start) { // the second time its consumption got lost
        tool->onHuaWeiPayResult(kPayHuawei, 1, "consume-token", "purchase-token", kProduct, 0, "", "key");
        // Nothing is consumed straight after the report: the call to Java has to wait for the
        // server's answer.
        EXPECT_EQ(consumed(), start - 1);
        ASSERT_TRUE(until([&] { return consumed() == start; }));
        // The second report consumes the purchase again but credits nothing more, so the gold
        // stays at 1360.
        EXPECT_EQ(gained(), kGold);
    }
    const size_t nodes = scene->getChildren().size();
    // The empty purchase token gives the server nothing to check, so the count of consumptions
    // stays at 2.
    tool->onHuaWeiPayResult(kPayHuawei, 1, "other-token", "", kProduct, 0, "", "other-key"); // no proof
    ASSERT_TRUE(until([&] { return scene->getChildren().size() > nodes; })) << "the refusal shows";
    EXPECT_EQ(consumed(), 2);
    for (const std::string& line : logged) EXPECT_EQ(line.find("-token"), std::string::npos) << line;
}

// A server that names neither a purchase's order nor the counts in all, and lists the goods
// as often as it is asked.
class PaymentWithPlainReplies : public PaymentTest {
protected:
    static constexpr int kBonus = 5012;

    void SetUp() override {
        for (const char* function : {"getOrderStatus", "huaweiVerifyPay"}) {
            // Each replacement calls the original function, which it holds as its own copy, and
            // then changes the reply.
            features[function] = [answer = former.at(function)](ServerCall& call) {
                Json::Value result = answer(call);
                // Without these two members the game has to know by itself which order was
                // answered and how often the product was bought.
                result.removeMember("payID");
                result.removeMember("record");
                // The bonus is really given when the original reply lists goods.
                if (result.isMember("goods")) giveGoods(call.player, {{kBonus, 1}}, result);
                // A settled order lists the bonus at every question, so a game that adds what each
                // reply lists would count it twice.
                if (jsonInt(result, "status") == 1) result["goods"] = parseJson(R"([{"goodID": 5012, "count": 1}])");
                return result;
            };
        }
        // The functions are exchanged before the base class starts and logs in.
        PaymentTest::SetUp();
        bonus = history->getGoodsNum(kBonus);
    }
    void TearDown() override {
        PaymentTest::TearDown();
        // The registry is shared by all tests, so the original functions are put back.
        features = former;
    }
    void expectBought(int times) {
        // With no request open, a surplus booking would already show in the counts below.
        EXPECT_TRUE(until([] { return HttpClient::getInstance()->getOpenRequests() == 0; }));
        // Three purchases, for example, give 1360 + 2 * 680 = 2720.
        EXPECT_EQ(gained(), times > 0 ? kGold + (times - 1) * kRepeatedGold : 0);
        EXPECT_EQ(history->getGoodsNum(kBonus), bonus + times);
        EXPECT_EQ(history->playerInfo->purchaseRecord[kProduct], times);
    }

    std::map<std::string, ServerFunction>& features = Registry::getInstance().features;
    // Copied from `features`, which therefore has to be declared first.
    const std::map<std::string, ServerFunction> former = features;
    int bonus = 0;
};

TEST_F(PaymentWithPlainReplies, EachOrderIsBookedOnce) {
    const JavaRecorder java({"VxGame"});
    const std::string booked = order(nullptr), paid = order(nullptr), alsoPaid = order(nullptr);
    const CloudClient::Fields fields = {{"gameToken", ServerTool::getInstance()->getGameToken()}, {"payID", booked}};
    // Lets the server book the first order behind the game's back; the other two stay open.
    while (jsonInt(client().call("getOrderStatus", fields).result, "status") == 0) {
    }
    logIn();
    expectBought(1);
    // Three receipts are left, but only two may add gold, since the login has already brought the
    // first: the count goes from 1 to 3.
    tool->completePurchases();
    ASSERT_TRUE(until([] { return !UserDate::getInstance()->getPayInfo(); }));
    expectBought(3);
    tool->onPayResult(kPayAlipay, paid.c_str(), 1, "", false); // told once more
    expectBought(3);
}

TEST_F(PaymentWithPlainReplies, APurchaseWithoutAnOrderIsCreditedOnce) {
    funConst->HuaweiChannel = true;
    JavaRecorder java({"HuaWeiSdkTool"});
    for (int start = 1; start <= 2; ++start) { // the second time its consumption got lost
        // The check below needs a consumption from this round, not a line left over from the last
        // one.
        java.calls.clear();
        tool->setHuaWeiInfo("plain-key", "", "");
        tool->onHuaWeiPayResult(kPayHuawei, 1, "consume-token", "purchase-token", kProduct, 0, "", "plain-key");
        ASSERT_TRUE(until([&] { return !java.calls.empty(); }));
        EXPECT_NE(java.calls.back().find("toConsumHuaWeiPay"), std::string::npos);
        expectBought(1);
        // The new login replaces the game's own counts by those of the server, and both must show
        // one purchase.
        logIn();
        expectBought(1);
    }
}

// One row of the table: the switches that make up a package, the service paid with, and the mark,
// product and amount that it should be given.
struct Build {
    const char* what;
    std::vector<bool FunctionConst::*> switches;
    int payType;
    const char* mark;
    const char* product;
    const char* amount;
};

class PaymentBuilds : public GameTest {};

TEST_F(PaymentBuilds, EachServiceGetsItsOwnForm) {
    using Switches = FunctionConst;
    const Build builds[] = {
        {"WeChat", {}, kPayWeChat, "WXPAY", "Body", "650"},
        {"Alipay", {}, kPayAlipay, "ALIPAY", "Body", "6.50"},
        {"aggregator", {&Switches::YijieChannel}, kPayAggregator, "YIJIEPAY", "Body", "650"},
        {"Quick", {&Switches::QuickChannel}, kPayAggregator, "QUICKPAY", "Id", "6"},
        {"Xiaoqi", {&Switches::QuickChannel, &Switches::XiaoqiChannel}, kPayAggregator, "XIAOQIPAY", "sign", "6.50"},
        {"Douyin", {&Switches::DouyinChannel}, kPayAggregator, "TOUTIAOPAY", "Id", "650"},
        {"Huawei", {&Switches::HuaweiChannel, &Switches::YijieChannel}, kPayHuawei, "HUAWEIPAY", "Id", "6.50"},
        {"Google", {&Switches::GoogleChannel}, kPayGoogle, "GOOGLEPAY", "google", "4.99"},
    };
    PurchaseData product;
    // Prices are whole hundredths. By service, 650 becomes "650", "6.50" or, for Quick, "6"
    // without the fraction.
    product.price = 650;
    // Google takes this price instead, as "4.99".
    product.haiwai_price = 499;
    product.charge_id = "Id";
    product.subject = "Name";
    product.body = "Body";
    // The mixed case shows that the name is passed to Google in small letters.
    product.google_productID = "GooGle";
    AndroidTools* tools = AndroidTools::getInstance();
    tools->initData(parseJson(R"([{"id": 7, "url": "former"}, {"id": 7, "url": "https://pay"}])"));
    ServerTool::getInstance()->setCurServer(7);
    // The WeChat row would otherwise end in a prompt and record no call.
    AndroidChannelTool::getInstance()->setWeChatGranted(true);
    for (const Build& build : builds) {
        for (const auto member : build.switches) funConst->*member = true;
        JavaRecorder java({"VxGame", "second", "YijieTool", "HuaWeiSdkTool"});
        EXPECT_EQ(tools->getPayMark(build.payType), build.mark) << build.what;
        tools->startPayment(build.payType, "order", &product, "sign");
        // All the classes are on offer, so a payment sent to two services would be noticed here.
        ASSERT_EQ(java.calls.size(), 1u) << build.what;
        // The head of the call differs from service to service, so just the shared end is
        // compared: order, name, product and amount.
        EXPECT_TRUE(java.calls[0].ends_with(Fmt(" order Name %s %s", build.product, build.amount))) << java.calls[0];
        // Quick and Xiaoqi share a switch, and a flag that stayed on would turn a later row into
        // another package.
        for (const auto member : build.switches) funConst->*member = false;
    }
    // The leave and the current server outlive this test and are reset for the next one.
    AndroidChannelTool::getInstance()->setWeChatGranted(false);
    ServerTool::getInstance()->setCurServer(0);
}

} // namespace
