#include "tests/ui/PlayedGameTest.h"

#include "data/Seid.h"
#include "screens/general_detail/GeneralSeidDialogLayer.h"
#include "ui/generals/SeidElemDialogLayer.h"
#include "ui/generals/SeidElemDialogNewLayer.h"
#include "ui/generals/SeidElemSprite.h"

namespace {

constexpr int kPoison = 1, kJewel = 3141; // its description leaves a number open

class EffectIcon : public PlayedGameTest {
protected:
    SeidElemSprite* add(float scale) {
        SeidElemSprite* icon = SeidElemSprite::create(kPoison, scale, 0);
        icon->setPosition(480, 270);
        container->addChild(icon);
        icon->updateShowById(kPoison, 0, false);
        frames();
        return icon;
    }
    size_t opened() const { return open<SeidElemDialogLayer>().size(); }
};

} // namespace

TEST_F(EffectIcon, DescribesItsEffectOnceItMayBeTapped) {
    SeidElemSprite* icon = add(0.8f);
    EXPECT_EQ(icon->getContentSize(), Sprite::create("globalres/img_ui/bg_frame/se_frame48.png")->getContentSize());
    tap(icon);
    EXPECT_EQ(opened(), 0u);
    icon->enableTouch(true);
    drag({480, 270}, {486, 270});
    EXPECT_EQ(opened(), 0u);
    icon->setAddVisible(true);
    tap(icon);
    EXPECT_EQ(opened(), 0u);
    icon->setAddVisible(false);
    drag({480, 270}, {484, 270});
    ASSERT_EQ(opened(), 1u);
    tap({480, 270}); // anywhere closes it, its own icon too
    EXPECT_EQ(opened(), 0u);

    icon->updateSpecialShowById(0, 1, 2, 3, 4);
    tap(icon);
    EXPECT_EQ(open<GeneralSeidDialogLayer>().size(), 1u);
}

TEST_F(EffectIcon, TheDescriptionSaysWhomAndHowMuch) {
    const auto text = [this](Layer* dialog) { return texts(show(dialog)).back(); };
    const std::string info = vxData->m_mSeid[kJewel]->Info;
    const std::string enemies = std::string(LL("dingfang")) + LL("wujiang");
    ASSERT_NE(info.find("99999"), std::string::npos);
    const std::string before = info.substr(0, info.find("99999")), after = info.substr(info.find("99999") + 5);
    EXPECT_EQ(text(SeidElemDialogLayer::create(kJewel, 0, 0, 0)), info);
    EXPECT_EQ(text(SeidElemDialogLayer::create(kJewel, 0, 2, 0)), enemies + info);
    EXPECT_EQ(text(SeidElemDialogLayer::create(kJewel, 0, 2, 7)), before + "0.07" + after);
    EXPECT_EQ(text(SeidElemDialogNewLayer::create(kJewel)), info);
    EXPECT_TRUE(SeidElemDialogLayer::create(-5, 0, 0, 0));
}
