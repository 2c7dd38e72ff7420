/*
 * Keeps the registry that leads from a hub and an activity type to the panel class that shows it.
 * Static SignsInPanel objects fill two lists before main(), and panelOfType() searches them when a
 * plan is needed. showGoodsOf() stands apart: it turns the goods of a reply into one pop-up.
 */
#include "screens/activity_hub/HubPanel.h"

#include "ui/goods/TakeGoodsLayer.h"

namespace {

struct Registered {
    const PanelClass* panel;
    PanelUse use;
};

// Filled before main(), then only read. A list keeps its elements where they are.
std::list<PanelClass>& panelClasses() {
    // A static inside a function is built on first call, so a panel in another source file can
    // sign in whatever the order of static initialisation.
    static std::list<PanelClass> classes;
    return classes;
}

std::vector<Registered>& panelUses() {
    static std::vector<Registered> uses;
    return uses;
}

} // namespace

SignsInPanelClass::SignsInPanelClass(PanelClass panel, std::initializer_list<PanelUse> uses) {
    const PanelClass* kept = &panelClasses().emplace_back(std::move(panel));
    for (const PanelUse& use : uses) panelUses().push_back({kept, use});
}

PanelPlan panelOfType(HubKinds hub, int type) {
    const auto find = [hub](int wanted) {
        return std::ranges::find_if(panelUses(), [hub, wanted](const Registered& entry) {
            // hubs is a set of bits: kBothHubs (3) matches kActivityHub (1) as well as kWelfareHub
            // (2).
            return entry.use.type == wanted && (entry.use.hubs & hub);
        });
    };
    // The exact type goes first, so the fallback cannot win by having signed in earlier. A
    // negative type without an entry ends in an empty plan.
    auto found = find(type);
    // The hub's own entries are none that a list of rewards could show.
    if (found == panelUses().end() && type > 0) found = find(kAnyOtherType);
    return found == panelUses().end() ? PanelPlan() : PanelPlan{found->panel, found->use.request};
}

void showGoodsOf(const Json::Value& result) {
    std::map<int, int> goods;
    const Json::Value& records = jsonMember(result, "goods");
    // Records of the same goods are added up: counts of 2 and 3 for one goodID show as 5.
    if (records.isArray())
        for (const Json::Value& record : records)
            if (const int count = jsonCount(record, "count", 1); count > 0) goods[jsonInt(record, "goodID")] += count;
    if (!goods.empty()) openScreen(TakeGoodsLayer::create(nullptr, goods, false));
}
