/*
 * Lists rewards by rank in a panel of its own. rankRewards turns a table of records into titled
 * rows, setRows stores them and reloads, and each cell fetches its row through cellUpdateByIndex
 * and draws the goods as icons. The reload concerns the list that addRewardPanel adds, so the
 * panel has to be built before rows are set.
 */
#include "screens/rankings/RankRewardLayer.h"

#include "screens/rankings/RankRange.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kDivider = "img_ui/guild/duplicate/line_2.png";
constexpr Color4B kVeil{0, 0, 0, 150};
constexpr float kMiddle = 208, kIconStep = 48, kIconsMiddle = 297, kRowMiddle = 33;
constexpr float kLongestTitle = 108;
constexpr Size kList{413, 321}, kRow{416, 67};

class RankRewardCell : public ListCell {
public:
    using ListCell::init;
    bool init(const RankRewardLayer* owner) {
        list = owner;
        Sprite* strip = addPicture(this, kDivider, {kMiddle, 0}, kAtBottom);
        rankLab = addLabel(strip, "", {.size = 20}, {57, kRowMiddle});
        rewardNode = uiAdd(strip, Node::create(), {});
        return true;
    }
    void show(int index) override {
        const RankReward& row = *list->cellUpdateByIndex(index);
        rankLab->setString(row.title);
        shrinkToWidth(rankLab, kLongestTitle);
        // The icons of the row that this cell showed before have to go, or the new ones would be
        // added on top of them.
        rewardNode->removeAllChildren();
        // Centres the icons on kIconsMiddle: three goods start at 297 - 48 * 2 / 2 = 249 and go on
        // at 297 and 345, while a single one stands at 297. The size becomes a float before 1 is
        // taken off, because an unsigned size of 0 would wrap round to a huge number.
        float x = kIconsMiddle - kIconStep * (static_cast<float>(row.goods.size()) - 1) / 2;
        for (const auto& [place, goods] : row.goods) {
            uiAdd(rewardNode, HumbleGoodsSprite::create(1, 1, 0.7f, false, false), {x, kRowMiddle})
                ->updataShow(goods[0], goods[1]);
            x += kIconStep;
        }
    }

private:
    const RankRewardLayer* list = nullptr;
    Label* rankLab = nullptr;
    Node* rewardNode = nullptr;
};

} // namespace

// The pointer leads into rows and is good only until the next setRows, so it is to be fetched anew
// for each use and not kept.
const RankReward* RankRewardLayer::cellUpdateByIndex(int row) const {
    return row >= 0 && row < itemCount() ? &rows[row] : nullptr;
}

// The room is a strip kept free between the panel's top and the column titles. Titles and divider
// move down by it, and the list loses it in height while its lower edge stays at 10: with a room
// of 40 the list is 281 high and ends at 291 instead of 331.
Sprite* RankRewardLayer::addRewardPanel(const std::string& titleColumn, float room) {
    addChild(LayerColor::create(kVeil));
    Sprite* panel = addPicture(this, "img_ui/Defensive_war/pannel_4.png", uiScreenCentre());
    // Lifts the panel above the veil, which keeps the default order 0.
    panel->setLocalZOrder(1);
    const Size size = panel->getContentSize();
    addPicture(panel, kDivider, {kMiddle, size.height - 89 - room}, kAtBottom);
    for (const auto& [text, x] : {std::pair{titleColumn, 68.0f}, {std::string(LL("jiangli")), 308.0f}})
        addLabel(panel, text, {.color = {255, 255, 126}, .anchor = kAtTop, .spacing = 8}, {x, size.height - 60 - room});
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 9, size.height - 9}, [this] { removeFromParent(); });
    addList(panel, {.view = {kList.width, kList.height - room}, .cell = kRow}, {2, 10});
    return panel;
}

void RankRewardLayer::addPictureHeading(Sprite* panel) {
    addPicture(panel, "img_ui/Defensive_war/text_9.png", {middleOf(panel).x, panel->getContentSize().height - 12},
               kAtTop);
}

void RankRewardLayer::setRows(std::vector<RankReward> wanted) {
    // The rows must be in place before the reload, which asks for their number and draws cells
    // from them.
    rows = std::move(wanted);
    reloadFromStart();
}

ListCell* RankRewardLayer::makeCell() { return createRef<RankRewardCell>(this); }

// The pointer to member picks which reward column of the records is read, so one table can serve
// several rankings. Rows keep the table's order, and empty records are left out. A record for the
// ranks 4 and 10 gets the title "4-10", one for 1 and 1 just "1".
std::vector<RankReward> rankRewards(const RecordMap<BossWarRankListData>& table,
                                    GroupMap BossWarRankListData::*column) {
    std::vector<RankReward> rows;
    for (const auto& [place, row] : table)
        if (row) rows.push_back({rankRangeText(row->rank), row->*column});
    return rows;
}
