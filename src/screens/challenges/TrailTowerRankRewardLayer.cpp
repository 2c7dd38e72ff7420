#include "screens/challenges/TrailTowerRankRewardLayer.h"

#include "screens/challenges/RankRange.h"
#include "screens/challenges/TowerParts.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr const char* kDivider = "img_ui/guild/duplicate/line_2.png";
constexpr float kMiddle = 208, kIconStep = 48, kIconsMiddle = 297, kRowMiddle = 33;

class TrailTowerRankRewardCell : public ListCell {
public:
    using ListCell::init;
    bool init(const TrailTowerRankRewardLayer* owner) {
        list = owner;
        Sprite* strip = addPicture(this, kDivider, {kMiddle, 0}, kAtBottom);
        rankLab = addLabel(strip, "", {.size = 20}, {57, kRowMiddle});
        rewardNode = uiAdd(strip, Node::create(), {});
        return true;
    }
    void show(int index) override {
        const BossWarRankListData& row = list->rowAt(index);
        const GroupMap& rewards = list->getTab() == TrailTowerRankRewardLayer::kDaily ? row.dreward : row.reward;
        rankLab->setString(rankRangeText(row.rank));
        rewardNode->removeAllChildren();
        float x = kIconsMiddle - kIconStep * (static_cast<float>(rewards.size()) - 1) / 2;
        for (const auto& [place, goods] : rewards) {
            uiAdd(rewardNode, HumbleGoodsSprite::create(1, 1, 0.7f, false, false), {x, kRowMiddle})
                ->updataShow(goods[0], goods[1]);
            x += kIconStep;
        }
    }

private:
    const TrailTowerRankRewardLayer* list = nullptr;
    Label* rankLab = nullptr;
    Node* rewardNode = nullptr;
};

} // namespace

bool TrailTowerRankRewardLayer::init() {
    if (!ListLayer::init()) return false;
    for (const auto& [place, row] : vxData->m_mTrailTowerRank)
        if (row) rows.push_back(row);

    addChild(LayerColor::create(kTowerVeil));
    Sprite* panel = addPicture(this, "img_ui/Defensive_war/pannel_4.png", uiScreenCentre());
    const float top = panel->getContentSize().height;
    addPicture(panel, "img_ui/Defensive_war/text_9.png", {middleOf(panel).x, top - 12}, kAtTop);
    addPicture(panel, kDivider, {kMiddle, top - 129}, kAtBottom);
    for (const auto& [key, x] : {std::pair{"paiming", 68.0f}, {"jiangli", 308.0f}})
        addLabel(panel, LL(key), {.color = {255, 255, 126}, .anchor = kAtTop, .spacing = 8}, {x, top - 100});
    addCornerClose(panel, 9, [this] { removeFromParent(); });
    addList(panel, {.view = {413, 281}, .cell = {416, 67}}, {2, 10});
    addTabs(panel);
    return true;
}

void TrailTowerRankRewardLayer::addTabs(Node* panel) {
    TabLook look{.picture = "img_ui/guanjie/frame_5_2.png",
                 .chosenPicture = "img_ui/guanjie/frame_5_1.png",
                 .step = {},
                 .text = {.color = {242, 242, 242}}};
    const Vec2 half = middleOf(uiPicture(look.picture));
    look.step = {2 * half.x + 6, 0};
    TabBar* tabs = TabBar::create(look, [this](int tab) {
        iTab = tab;
        reloadFromStart();
    });
    uiAdd(panel, tabs, {5 + half.x, panel->getContentSize().height - 53 - half.y});
    tabs->addTab("attacheBtn", LL("mrph"));
    tabs->addTab("civilianBtn", LL("mzph"));
    tabs->choose(kDaily);
}

ListCell* TrailTowerRankRewardLayer::makeCell() { return createRef<TrailTowerRankRewardCell>(this); }
