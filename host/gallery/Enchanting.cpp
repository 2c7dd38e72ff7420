/*
 * Shows the enchanting parts of the workshop, from the choice of a ticket to the closing
 * animation. The node and the pane appear inside a whole workshop page made by workshopState,
 * whereas the lists and pop-ups stand alone with null for their opener. The treasures used are
 * named by id and looked up among the owned ones.
 */
#include "gallery/Workshop.h"
#include "screens/treasure_strengthening/EnchantAnimature.h"
#include "screens/treasure_strengthening/EnchantChooseLayer.h"
#include "screens/treasure_strengthening/EnchantChooseTicketLayer.h"
#include "screens/treasure_strengthening/EnchantTableViewLayer.h"

namespace {

// The first stands for a treasure that is already enchanted, the second for one shown with two
// places.
constexpr int kEnchantedTreasure = 234, kHalfOpenTreasure = 120;
constexpr WorkshopPage::Kind kOlder = WorkshopPage::kStrengthenPage;

Layer* oldOrNew() {
    // The id is first turned into an owned treasure and then into its goods record. at(0) takes
    // the only entry, as one id was asked for.
    HistoryGoods* treasure = findOwnedTreasure(treasuresOf({kEnchantedTreasure}).at(0)).goods;
    return EnchantChooseLayer::create(nullptr, treasure, {{0, 3322}, {1, 3335}}, 2);
}

Layer* steps() {
    // The outer keys are 0 and 2, with nothing under 1, so the list must be read by key and not by
    // position. Key 0 offers three effects and key 2 a single one.
    auto* list = EnchantTableViewLayer::create(nullptr, {{0, {{0, 3321}, {1, 3333}, {2, 3325}}}, {2, {{0, 3336}}}}, 1);
    // The selection is set after creation and names 3333, one of the effects listed under key 0.
    list->setSelectedList({{0, 3333}});
    return list;
}

const Gallery::Page node("TreasureAddAttrNode", {workshopState("未选", {kEnchantFunction}),
                                                 workshopState("已附魔", {kEnchantFunction, {kEnchantedTreasure}})});
// These states name kOlder as the page kind, which the node's states leave out; that is what puts
// the pane on show instead of the node.
const Gallery::Page pane("EnchantPane", {workshopState("两个位置", {kEnchantFunction, {kHalfOpenTreasure}, kOlder}),
                                         workshopState("已附魔", {kEnchantFunction, {kEnchantedTreasure}, kOlder})});
const Gallery::Page tickets("EnchantChooseTicketLayer",
                            {Gallery::screen("五种", [] { return EnchantChooseTicketLayer::create(nullptr, 1); })});
// The last argument chooses the mode: 0 for browsing and 5 for a free choice, while the state made
// by steps passes 1 together with its groups.
const Gallery::Page effects("EnchantTableViewLayer",
                            {Gallery::screen("浏览", [] { return EnchantTableViewLayer::create(nullptr, 0); }),
                             Gallery::screen("自选", [] { return EnchantTableViewLayer::create(nullptr, 5); }),
                             Gallery::screen("逐组", steps)});
const Gallery::Page choice("EnchantChooseLayer", {Gallery::screen("新旧", oldOrNew)});
const Gallery::Page finish("EnchantAnimature", {Gallery::screen("完成", [] { return EnchantAnimature::create(); })});

} // namespace
