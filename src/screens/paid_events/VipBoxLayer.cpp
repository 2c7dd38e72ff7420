#include "screens/paid_events/VipBoxLayer.h"

#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kPanel{278, 186}, kView{236, 114};
constexpr int kColumns = 4;
constexpr float kCell = 60;
constexpr Color3B kTitleColor{212, 184, 131}, kCountColor{240, 240, 240};
constexpr Color4B kVeil{0, 0, 0, 150}, kCountEdge{17, 17, 17, 255};

} // namespace

bool VipBoxLayer::init(int level) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kVeil));
    Scale9Sprite* panel =
        Scale9Sprite::create(getRespath("img_ui/Defensive_war/pannel_2.png", 0, 1), Rect(60, 60, 660, 350));
    panel->setContentSize(kPanel);
    uiAdd(this, panel, uiScreenCentre());
    closeOnTapOutside(this, panel);
    addLabel(panel, LL("jiangliliebiao"), {.size = 20, .color = kTitleColor, .anchor = kAtTop},
             {kPanel.width / 2, kPanel.height - 18});
    if (const VipData* design = vxData->m_mVipData[level]) addGoods(panel, design->reword);
    return true;
}

void VipBoxLayer::addGoods(Node* panel, const IntMap& goods) {
    const int rows = (static_cast<int>(goods.size()) + kColumns - 1) / kColumns;
    const float height = std::max(kView.height, kCell * static_cast<float>(rows));
    ScrollView* view = ScrollView::create(kView);
    view->setName("scrollView");
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setPosition(21, 17);
    view->setContentSize({kView.width, height});
    view->setContentOffset({0, kView.height - height});
    panel->addChild(view);
    for (int slot = 0; const auto& [goodsId, count] : goods) {
        GoodsElemSprite* icon = GoodsElemSprite::create(goodsId, 1, 0.8f, false);
        icon->setName(Fmt("goodSp%d", slot));
        icon->setSupDrag(true);
        const float column = static_cast<float>(slot % kColumns), row = static_cast<float>(slot / kColumns);
        uiAdd(view, icon, {1 + kCell * column, height - kCell * row - 1}, kAtTopLeft)->updateSprite(goodsId, 1, 0);
        ++slot;
        if (count < 1) continue;
        addLabel(icon, std::to_string(count),
                 {.size = 12, .color = kCountColor, .outline = kCountEdge, .anchor = kAtBottom},
                 {middleOf(icon).x, 14});
    }
}
