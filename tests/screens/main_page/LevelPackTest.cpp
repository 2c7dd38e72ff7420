#include "platform/PaymentTool.h"
#include "platform/SelectPayLayer.h"
#include "screens/paid_events/NewLvPayLayer.h"
#include "tests/screens/login/LoginScreenTest.h"

namespace {

class LevelPackTest : public LoginScreenTest {
protected:
    void openPack(const std::string& product) {
        Json::Value offer;
        offer["img"] = 1;
        offer["time"] = 90061;
        offer["key"] = product;
        for (const int id : {5001, 5002, 1}) {
            Json::Value good;
            good["goodID"] = id;
            good["count"] = 100;
            offer["goods"].append(good);
        }
        application->AddFunctionLayer(NewLvPayLayer::create(offer));
        frames(2);
    }
    void tapPrice() { tap(find("price")); }
    // The choice of a way to pay lies over all screens.
    SelectPayLayer* payment() const {
        for (Node* child : scene->getChildren())
            if (auto* choice = dynamic_cast<SelectPayLayer*>(child)) return choice;
        return shown<SelectPayLayer>();
    }
};

} // namespace

TEST_F(LevelPackTest, ThePriceBuysAProductThatIsSold) {
    const std::string sold = vxData->m_mVxPayData.begin()->first;
    openPack(sold);
    picture("level-pack");
    EXPECT_TRUE(label("剩余时间:1天01时01分"));
    tapPrice();
    EXPECT_FALSE(shown<NewLvPayLayer>());
    ASSERT_TRUE(payment());
    payment()->removeFromParent();

    const size_t products = vxData->m_mVxPayData.size();
    openPack("none");
    tapPrice();
    EXPECT_FALSE(shown<NewLvPayLayer>());
    EXPECT_FALSE(payment());
    EXPECT_TRUE(label(LL("jfxxyw")));
    EXPECT_EQ(vxData->m_mVxPayData.size(), products);
}

TEST_F(LevelPackTest, ClosesWithoutAPurchase) {
    openPack(vxData->m_mVxPayData.begin()->first);
    tap(find("close"));
    EXPECT_FALSE(shown<NewLvPayLayer>());
    EXPECT_FALSE(payment());
}
