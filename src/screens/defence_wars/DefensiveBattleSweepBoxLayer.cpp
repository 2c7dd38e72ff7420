/*
 * Shows the goods that a sweep of one city would bring, as a grid of icons with counts. init
 * gathers the rewards of the stages recorded as won in history, lets sweepOfCity work them out
 * with the city's ratio, and then builds the list, whose cells read their goods back through
 * goodsAt. Nothing is asked of the server here.
 */
#include "screens/defence_wars/DefensiveBattleSweepBoxLayer.h"

#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kPanel{278, 182}, kView{236, 114};
constexpr float kStep = 60;
constexpr int kColumns = 4;

// Below ten thousand the number is written out; from there on it is given in ten thousands with
// one decimal, so 12345 becomes 1.2 and the unit's text.
std::string countText(int count) {
    constexpr int kTenThousand = 10000;
    if (count < kTenThousand) return std::to_string(count);
    return Fmt("%.1f%s", static_cast<float>(count) / kTenThousand, LL("cnwan"));
}

// One icon with its count. It keeps a pointer to the layer, not to the goods, and looks them up by
// index at each show.
class SweepBoxCell : public ListCell {
public:
    using ListCell::init;
    bool init(const DefensiveBattleSweepBoxLayer* owner) {
        list = owner;
        icon = uiAdd(this, GoodsElemSprite::create(1, 1, 0.8f, false), {1, kStep - 1}, kAtTopLeft);
        icon->setSupDrag(true);
        countLabel =
            addLabel(this, "", {.size = 12, .color = {245, 245, 245}, .outline = Color4B(17, 17, 17, 255)}, {27, 20});
        return true;
    }
    void show(int index) override {
        const SweptGoods& goods = list->goodsAt(index);
        icon->updateSprite(goods.goodsId, 1, 0);
        // A single piece carries no number; the empty text also clears the count of goods shown
        // before.
        countLabel->setString(goods.count > 1 ? countText(goods.count) : "");
    }

private:
    const DefensiveBattleSweepBoxLayer* list = nullptr;
    GoodsElemSprite* icon = nullptr;
    Label* countLabel = nullptr;
};

} // namespace

bool DefensiveBattleSweepBoxLayer::init(int mapId) {
    const NetDefensiveMap* city = vxData->m_mDefensiveMap[mapId];
    if (!city || !ListLayer::init()) return false;
    std::vector<GroupMap> rewards;
    // Won stages that have no data are left out of the sum.
    for (const auto& [warId, _] : history->guardPassWars[mapId])
        if (const NetWarInfo* war = vxData->m_mNetWarInfo[warId]) rewards.push_back(war->reward);
    // Must come before addList, since itemCount and the cells read this vector.
    sweepGoods = sweepOfCity(rewards, city->ratio);

    addChild(LayerColor::create({0, 0, 0, 150}));
    Scale9Sprite* panel =
        Scale9Sprite::create(getRespath("img_ui/Defensive_war/pannel_2.png", 0, 1), {60, 80, 600, 200});
    panel->setContentSize(kPanel);
    uiAdd(this, panel, uiScreenCentre());
    addPicture(panel, "img_ui/Defensive_war/text_5.png", {kPanel.width / 2, kPanel.height - 10}, kAtTop);
    addList(panel, {.view = kView, .cell = {kStep, kStep}, .columns = kColumns}, {21, 15});
    closeOnTapOutside(this, panel);
    return true;
}

ListCell* DefensiveBattleSweepBoxLayer::makeCell() { return createRef<SweepBoxCell>(this); }
