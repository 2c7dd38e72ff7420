/*
 * Shows the digging board in three states and the layer for choosing a reward. The first state
 * goes through the activity hub, while the others are fed with the fixed JSON below and need no
 * reply. The box state is the dug board moved on by one floor, so a change to the JSON alters
 * both.
 */
#include "gallery/Hubs.h"
#include "model/JsonFields.h"
#include "screens/activity_hub/DigChooseGoodLayer.h"
#include "screens/activity_hub/DigTreasureChestLayer.h"

namespace {

// The floors of a player who has found the first door and some of his goods; the box comes next.
constexpr const char* kDugFloors = R"({
    "reward": {"1": {"str": "第一层", "consume": [{"goodID": 5002, "count": 1000}]}, "2": {"str": "大宝箱"}},
    "task": {"1": {"goods": [{"goodID": 5014, "count": 5}, {"goodID": 5021, "count": 5}, {"goodID": 5001, "count": 50},
                             {"goodID": 7504, "count": 1}, {"goodID": 101, "count": 1}]}},
    "rank": {"1": {"initPos": {"3": 1, "12": 0, "21": 4}, "status": [3, 8, 12, 16, 21],
                   "normal": {"8": {"goodID": 5002, "count": 3000}, "16": {"goodID": 801, "count": 2}}}}})";

// Nothing is claimed here.
Layer* makeDugBoard() {
    // The panel keeps using its host and entry after this function has returned, so both are
    // static. All boards made here share them.
    static struct : PanelHost {
    } host;
    static ActiveElemData entry;
    auto* panel = createRef<DigTreasureChestLayer>();
    panel->setHost(&host);
    // The host is set before refresh, which is what gives the new panel its floors.
    panel->refresh(entry, {.result = parseJson(kDugFloors)});
    return panel;
}

Layer* makeBox() {
    Layer* panel = makeDugBoard();
    // The cast is sound because makeDugBoard creates exactly this type and merely returns it as a
    // Layer. The move must follow the refresh done there, as the floors come from that data.
    static_cast<DigTreasureChestLayer*>(panel)->goToFloor(1);
    return panel;
}

const Gallery::Page board("DigTreasureChestLayer",
                          {hubAt("掘宝", kActivityHub, ActivityType::digging), Gallery::screen("已挖", makeDugBoard),
                           Gallery::screen("宝箱", makeBox)});
const Gallery::Page choice("DigChooseGoodLayer", {Gallery::screen("选择奖励", [] {
                               // Each pair is an item id and its number, such as 40000 of item
                               // 5002.
                               const std::vector<ActiveGoods> goods = {{5002, 40000}, {5014, 5}, {5019, 6}, {5021, 5},
                                                                       {5001, 50},    {101, 1},  {7504, 1}};
                               // The callback ignores what is chosen, so confirming has no effect
                               // beyond the layer itself.
                               return DigChooseGoodLayer::create(goods, {{5, 2}, {2, 1}}, [](const auto&) {});
                           })});

} // namespace
