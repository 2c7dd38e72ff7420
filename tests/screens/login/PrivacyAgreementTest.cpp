#include "screens/login/PrivacyAgreementLayer.h"
#include "tests/screens/login/AccountTest.h"

namespace {

class PrivacyAgreementTest : public AccountTest {
protected:
    PrivacyAgreementLayer* showText(int mode) { return show(PrivacyAgreementLayer::create(nullptr, mode)); }
    static ScrollView* textOf(Node* below) {
        if (auto* view = dynamic_cast<ScrollView*>(below)) return view;
        for (Node* child : below->getChildren())
            if (ScrollView* found = textOf(child)) return found;
        return nullptr;
    }
    static std::vector<Node*> linesOf(Node* screen) { return textOf(screen)->getContainer()->getChildren(); }
};

constexpr Vec2 kBeside{20, 20}, kInside{480, 200};

} // namespace

TEST_F(PrivacyAgreementTest, TheLoginShowsTheAgreementsUntilATapBesideThem) {
    click("agreementText", showLogin());
    auto* viewer = opened<PrivacyAgreementLayer>();
    ASSERT_TRUE(viewer);
    const ScrollView* text = textOf(viewer);
    EXPECT_GT(linesOf(viewer).size(), 5u);
    EXPECT_GT(text->getContentSize().height, text->getViewSize().height);
    EXPECT_EQ(text->getContentOffset().y, text->getViewSize().height - text->getContentSize().height);

    press(kInside);
    release(kBeside);
    EXPECT_TRUE(opened<PrivacyAgreementLayer>());
    press(kBeside);
    release(kInside);
    EXPECT_FALSE(opened<PrivacyAgreementLayer>());
}

TEST_F(PrivacyAgreementTest, ConsentIsKeptAndLeadsToTheLogin) {
    auto* viewer = showText(1);
    tap(kBeside);
    EXPECT_TRUE(opened<PrivacyAgreementLayer>());
    click("tongyi", viewer);
    EXPECT_FALSE(opened<PrivacyAgreementLayer>());
    EXPECT_TRUE(opened<EnterLayer>());
    EXPECT_TRUE(history->loginInfo->loadMiAgreeLogin());
}

TEST_F(PrivacyAgreementTest, AShortTextStandsAtTheTop) {
    funConst->GoogleChannel = true;
    auto* viewer = showText(0);
    const std::vector<Node*> lines = linesOf(viewer);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(textOf(viewer)->getContentSize().height, 380);
    EXPECT_EQ(lines.front()->getPosition().y, 380);
}
