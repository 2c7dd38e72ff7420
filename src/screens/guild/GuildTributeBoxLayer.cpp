#include "screens/guild/GuildTributeBoxLayer.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr Size kPanel{278, 186}, kView{236, 114};
constexpr int kColumns = 4;
constexpr float kStep = 60;

} // namespace

bool GuildTributeBoxLayer::init(const std::map<int, int>& goods) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kVeil));
    Scale9Sprite* panel =
        Scale9Sprite::create(getRespath("img_ui/Defensive_war/pannel_2.png", 0, 1), Rect(60, 60, 660, 350));
    panel->setContentSize(kPanel);
    uiAdd(this, panel, uiScreenCentre());
    closeOnTapOutside(this, panel);
    addLabel(panel, LL("jiangliliebiao"), {.size = 20, .color = {212, 184, 131}, .anchor = kAtTop},
             {kPanel.width / 2, kPanel.height - 14});

    const int rows = static_cast<int>(goods.size()) / kColumns + 1;
    const float height = std::max(kView.height, static_cast<float>(rows) * kStep);
    ScrollView* view = ScrollView::create(kView);
    view->setName("scrollView");
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setContentSize({kView.width, height});
    view->setContentOffset({0, kView.height - height});
    uiAdd(panel, view, {21, 17}, kAtBottomLeft);
    int place = 0;
    for (const auto& [goodsId, count] : goods) {
        const Vec2 corner(1 + kStep * static_cast<float>(place % kColumns),
                          height - kStep * static_cast<float>(place / kColumns) - 1);
        uiAdd(view, HumbleGoodsSprite::create(goodsId, count, 0.8f, false, true), corner, kAtTopLeft)
            ->setName(Fmt("goodSp%d", place));
        ++place;
    }
    return true;
}
