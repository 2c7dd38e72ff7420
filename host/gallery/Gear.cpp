// Changing equipment, presets, jewels and the set bonuses.
#include "host/gallery/GeneralDetails.h"
#include "model/Equipment.h"
#include "screens/general_detail/AddJewelAnimature.h"
#include "screens/general_detail/AddJewelSeidLayer.h"
#include "screens/general_detail/JewelPage.h"
#include "screens/general_detail/ShowJewelSeidLayer.h"
#include "screens/general_growth/QuicklyPrepareGoods.h"
#include "screens/items/ChangeEquipmentTableView.h"
#include "screens/items/NewAddJewelryLayer.h"
#include "screens/items/NewAddJewelryTableView.h"
#include "screens/treasure_strengthening/ArtifactProtectLayer.h"
#include "ui/generals/GearSlotSprite.h"

namespace {

constexpr int kDressed = 1, kBare = 20; // two of the veteran's generals
constexpr int kFirstJewel = 401, kJewelLevels = 6, kFirstJewelEffect = 3141;

// On the client only. With the lowest level of 6 the set is complete.
void setJewels(int sockets, int lowestLevel) {
    auto& jewels = actorOfHero(kDressed)->jewels;
    // The states share this one general, so jewels left by a state with more sockets have to go
    // first.
    jewels.clear();
    for (int index = 0; index < sockets; ++index) {
        // Levels fall by one from socket to socket but stop at lowestLevel: setJewels(4, 1) gives
        // 6, 5, 4 and 3, while a lowest level of 6 gives 6 everywhere.
        const int level = std::max(kJewelLevels - index, lowestLevel);
        JewelryPos& socket = jewels[index];
        // Ids come in blocks of six levels, one block for each socket: index 2 at level 4 gives
        // 401 + 12 + 3 = 416.
        socket.goodID = kFirstJewel + kJewelLevels * index + level - 1;
        // One line for every two levels, rounded up: levels 6 and 5 have three lines, 4 and 3 have
        // two.
        for (int line = 0; line < (level + 1) / 2; ++line) {
            // A step of 5 modulo 6 keeps the ids within a socket distinct, as they must be because
            // numbers and stoneLvs are keyed by them. Socket 0 at level 6 gets 3141, 3146 and
            // 3145.
            const int seid = socket.seids[line] = kFirstJewelEffect + (index + 5 * line) % 6;
            socket.numbers[seid] = 8 * level;
            socket.stoneLvs[seid] = level;
        }
    }
}

void setSomeJewels() { setJewels(4, 1); }

// Sets the jewels at each click, just before make runs, so the screen does not depend on which
// states were opened earlier.
Gallery::State jewelled(const char* caption, std::function<Layer*()> make) {
    return Gallery::screen(caption, [make] {
        setSomeJewels();
        return make();
    });
}

// The slot's icon, which makes the changes, is a hidden part of the list here.
Gallery::State change(const char* caption, int slot, int kind) {
    return Gallery::screen(caption, [=] {
        GearSlotSprite* icon = GearSlotSprite::create(nullptr, 1);
        icon->setAttribute(kDressed, slot);
        icon->setVisible(false);
        // The list is given the icon when it is created; adding the icon as a child afterwards
        // keeps it alive as long as the list.
        ChangeEquipmentTableView* list = ChangeEquipmentTableView::create(kDressed, kind, icon, 0);
        if (list) list->addChild(icon);
        return list;
    });
}

Layer* presets(int heroId) { return QuicklyPrepareGoods::create(actorOfHero(heroId), nullptr, kGeneralsRoster); }

Layer* filledPresets() {
    // The plans are filed by job class, so they belong to all generals of that class and not to
    // this one alone.
    QuickPlans& plans = history->quickEquipPlans[jobClassOfHero(kDressed)];
    for (int slot = 0; slot < kQuickPlanSlots; ++slot) {
        plans[0][slot] = actorOfHero(kDressed)->equipSlots.at(slot)->getNetIdS();
        // Plan 1 takes the gear of general 9 but leaves slot 1 empty, to show a plan with a gap.
        // That slot of his is never read.
        plans[1][slot] = slot == 1 ? "" : actorOfHero(9)->equipSlots.at(slot)->getNetIdS();
    }
    return presets(kDressed);
}

Layer* comparison() {
    NewAddJewelryLayer* dialog = NewAddJewelryLayer::create(kDressed, 2);
    // Looks the table up by node name and selects index 5, the sixth entry. If it is not found,
    // the dialog opens with no selection made here.
    if (auto* table = dynamic_cast<NewAddJewelryTableView*>(findChildNode("jewelTable", dialog)))
        table->select(kJewelLevels - 1);
    dialog->sendOpenRequest();
    return dialog;
}

Layer* fiveElements() {
    ActorDetailsLayer* details = ActorDetailsLayer::create(kDressed, nullptr, {}, false, kGeneralsRoster);
    details->updateCurScenesShow(ActorDetailsLayer::kJewels);
    // The search comes after the switch to the jewels page. When it finds nothing, the details
    // open as they are.
    if (auto* page = dynamic_cast<JewelPage*>(findChildNode("jewelPage", details))) page->initJewelShow();
    return details;
}

Gallery::State bonus(const char* caption, int heroId, int tab, int lowestJewel = 1) {
    return Gallery::screen(caption, [=] {
        // A lowest level of 6 fills all kJewelSockets, any other value four. The jewels go to
        // kDressed even when heroId names another general.
        setJewels(lowestJewel == kJewelLevels ? kJewelSockets : 4, lowestJewel);
        ArtifactProtectLayer* overview = ArtifactProtectLayer::create(heroId);
        overview->switchTab(tab);
        return overview;
    });
}

// The lambda copies the changes, because the argument is a temporary that is gone long before the
// click.
Gallery::State gains(const char* caption, const AddJewelAnimature::Changes& changes) {
    return Gallery::screen(caption, [changes] { return AddJewelAnimature::create(changes); });
}

const Gallery::Page kChange("ChangeEquipmentTableView",
                            {change("武器", 0, GoodsItem::weapon), change("辅助", 2, GoodsItem::accessory)});
const Gallery::Page kPresets("QuicklyPrepareGoods", {Gallery::screen("已有方案", filledPresets),
                                                     Gallery::screen("尚未开启", [] { return presets(kBare); })});
const Gallery::Page kSockets("NewJewelryNode",
                             {detailPage("已镶嵌", kDressed, ActorDetailsLayer::kJewels, setSomeJewels),
                              detailPage("空孔位", kBare, ActorDetailsLayer::kJewels)});
const Gallery::Page kInlay("NewAddJewelryLayer",
                           {jewelled("已有属性", [] { return NewAddJewelryLayer::create(kDressed, 0); }),
                            jewelled("空孔位", [] { return NewAddJewelryLayer::create(kBare, 0); }),
                            jewelled("对比", comparison)});
const Gallery::Page kBonus("ArtifactProtectLayer",
                           {bonus("强化", kDressed, 0), bonus("宝石", kDressed, 1), bonus("未穿戴", kBare, 0),
                            bonus("满级", kDressed, 1, kJewelLevels)});
const Gallery::Page kElements("FiveElementOverview", {jewelled("五行", fiveElements)});
// This layer is given the hero id less one, where NewAddJewelryLayer above takes the id itself.
const Gallery::Page kElement("AddJewelSeidLayer",
                             {jewelled("水", [] { return AddJewelSeidLayer::create(2, kDressed - 1, nullptr); })});
const Gallery::Page kChooser("ShowJewelSeidLayer",
                             {jewelled("金", [] { return ShowJewelSeidLayer::create(0, 0, kDressed - 1, nullptr); })});
const Gallery::Page kGains("AddJewelAnimature", {gains("一项", {{1, {{0, 2}, {1, 15}}}}),
                                                 gains("两项", {{0, {{0, 0}, {1, 120}}}, {1, {{0, 3}, {1, 18}}}})});

} // namespace
