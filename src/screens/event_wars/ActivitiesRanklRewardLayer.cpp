/*
 * Lists what the ranked floors pay, two rows for each ten floors. init builds the frame, collects
 * the rows from the event's war table through rewardOfFloor and hands them to the base class in
 * one go.
 */
#include "screens/event_wars/ActivitiesRanklRewardLayer.h"

#include "ui/kit/Kit.h"

namespace {

constexpr int kFloors = 100, kSpecialFloor = 10;
constexpr int kBeforeFirstWar = 50400;

// Floor 9 is looked up as war 50409. A floor without an entry gives an empty map, so its row shows
// no goods.
GroupMap rewardOfFloor(const ActivitiesWarBaseData& event, int floor) {
    GroupMap goods;
    const auto war = event.warGoods.find(kBeforeFirstWar + floor);
    if (war != event.warGoods.end())
        for (const ActivityWarGoodsData::Row& row : war->second.goodsRows)
            goods.slot(static_cast<int>(goods.size())) = IntMap{{0, row.goodsId}, {1, row.count}};
    return goods;
}

} // namespace

bool ActivitiesRanklRewardLayer::init(const EventWarRecord& event) {
    if (!RankRewardLayer::init()) return false;
    Sprite* panel = addRewardPanel(std::string(LL("ceng")) + LL("ji"));
    addLabel(panel, LL("jiangliziyuan"), {.color = {255, 255, 126}, .anchor = kAtTop, .spacing = 8},
             {middleOf(panel).x, panel->getContentSize().height - 12});
    std::vector<RankReward> rows;
    // The first pass gives floors 1 to 9, paid as floor 9, and then floor 10; the last gives 91 to
    // 99 and 100.
    for (int special = kSpecialFloor; special <= kFloors; special += kSpecialFloor) {
        rows.push_back(
            {Fmt(LL("putongceng"), special - kSpecialFloor + 1, special - 1), rewardOfFloor(*event, special - 1)});
        rows.push_back({Fmt(LL("teshuceng"), special), rewardOfFloor(*event, special)});
    }
    setRows(std::move(rows));
    return true;
}
