/*
 * Registers the pages for a general's effects, vice generals and tasks. Many states first change
 * the game data on the client, so that the screen has something to show. The change runs at the
 * click and before the layer is created. Nothing here takes it back, so screens opened later find
 * what earlier states have set.
 */
#include "host/gallery/GeneralDetails.h"
#include "model/ViceGenerals.h"
#include "screens/general_detail/ChooseViceGeneralLayer.h"
#include "screens/general_detail/GeneralSeidDialogLayer.h"
#include "screens/general_detail/SelectSeidTableView.h"
#include "screens/general_growth/ChooseGeneralLayer.h"

namespace {

// Among the veteran's generals.
constexpr int kLord = 1, kCandidate = 2, kMain = 8, kVice = 7, kYoungest = 26;
constexpr int kSpecial = 433;

// On the client only.
void assignVice() {
    // The link has two ends, and both are written: the main general holds his vice under 2, the
    // vice holds his main general under 1.
    knownGeneral(kMain)->servantMap[2] = kVice;
    knownGeneral(kVice)->servantMap[1] = kMain;
}

void wearEffect() {
    // Takes the first id listed for this general, so his entry must not be empty. The effect is
    // opened first and then equipped.
    const int openId = vxData->m_mHeroOpenSeid[kLord].begin()->first;
    knownGeneral(kLord)->OpenPassive(openId);
    knownGeneral(kLord)->EquipPassive(1, openId);
}

Gallery::State prepared(const char* caption, std::function<void()> prepare, std::function<Layer*()> make) {
    return Gallery::screen(caption, [=] {
        // An empty std::function tests false, so states without a preparation go straight to make.
        if (prepare) prepare();
        return make();
    });
}

Gallery::State chooser(const char* caption, int heroId, std::function<void()> prepare = nullptr) {
    return prepared(caption, prepare, [=] { return SelectSeidTableView::create(heroId, 1, nullptr, false, 0); });
}

Gallery::State tasks(const char* caption, int heroId, std::function<void()> prepare = nullptr) {
    return prepared(caption, prepare, [=] { return ChooseGeneralLayer::create(heroId, nullptr); });
}

Layer* chooserAtViceGenerals() {
    constexpr int kFirstVicePlace = 12;
    // The link and the opened effects have to be in place before the chooser is created from them.
    assignVice();
    knownGeneral(kVice)->OpenPassive(vxData->m_mHeroOpenSeid[kVice].begin()->first);
    // Together with the line above this opens the first and the last effect listed for the vice;
    // with a single one listed, both lines name the same.
    knownGeneral(kVice)->OpenPassive(vxData->m_mHeroOpenSeid[kVice].rbegin()->first);
    SelectSeidTableView* chooser = SelectSeidTableView::create(kMain, 1, nullptr, false, 0);
    chooser->scrollToItem(kFirstVicePlace);
    return chooser;
}

Layer* taskQuestion() {
    Layer* chooser = ChooseGeneralLayer::create(kCandidate, nullptr);
    // A node's actions wait until it is in a running scene, so the item is activated once the
    // chooser is on show and not while it is still being built.
    chooser->runAction(CallFunc::create([chooser] {
        // The cast is unchecked: the chooser's last child must be the one that holds chooseMenu0,
        // and that node must be a MenuItem.
        static_cast<MenuItem*>(chooser->getChildren().back()->getChildByName("chooseMenu0"))->activate();
    }));
    return chooser;
}

// Replaces the whole map, so kCandidate is the one general with a task, at half of kTaskTarget,
// rounded down.
void runTask() { history->heroTaskMap = {{kCandidate, {{0, kMainGeneral}, {1, kTaskTarget / 2}}}}; }

const Gallery::Page effects("EffectsPage", {detailPage("武将", kLord, ActorDetailsLayer::kEffects, wearEffect),
                                            detailPage("无双", kSpecial, ActorDetailsLayer::kEffects)});

const Gallery::Page choosers("SelectSeidTableView", {chooser("已装备", kLord, wearEffect), chooser("未开启", kYoungest),
                                                     Gallery::screen("主将", chooserAtViceGenerals)});

// The first two states show the same general, before and after assignVice; the third shows one
// whom assignVice leaves alone.
const Gallery::Page vices("ViceGeneralPage", {detailPage("无副将", kMain, ActorDetailsLayer::kViceGenerals),
                                              detailPage("有副将", kMain, ActorDetailsLayer::kViceGenerals, assignVice),
                                              detailPage("非主将", kLord, ActorDetailsLayer::kViceGenerals)});

const Gallery::Page viceChooser("ChooseViceGeneralLayer", {Gallery::screen("副将", [] {
                                    return ChooseViceGeneralLayer::create(kMain, 1, nullptr);
                                })});

const Gallery::Page
    levels("GeneralSeidDialogLayer",
           {Gallery::screen("星级", [] { return GeneralSeidDialogLayer::create(3202, 0, 1, 2, 9); }),
            Gallery::screen("协助", [] { return GeneralSeidDialogLayer::create(0, kViceSources, 1, 4, 2); })});

const Gallery::Page roles("ChooseGeneralLayer",
                          {tasks("未接取", kLord), tasks("历练中", kCandidate, runTask),
                           tasks("副将", kVice, assignVice), Gallery::screen("询问", taskQuestion)});

} // namespace
