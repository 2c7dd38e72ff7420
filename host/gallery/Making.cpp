// The workshop's panes that make something, those without an entry in its menu too.
#include "gallery/Workshop.h"

#include "screens/treasure_making/DrawingAnimature.h"
#include "screens/treasure_making/DrawingTableViewLayer.h"
#include "screens/treasure_making/MakingPane.h"
#include "screens/treasure_making/TreasureTransformTableView.h"
#include "screens/treasure_strengthening/TreasureDecomposeProbabilityLayer.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"

namespace {

constexpr int kSwordDrawing = 501;
constexpr int kOfFive = 2; // in the drop-down

// Opens the workshop first and only then calls prepare, because the pane to be prepared belongs to
// the page that the visit has opened. The visit and the function are copied into the lambda, so
// callers may pass temporaries.
Gallery::State prepared(const std::string& caption, const WorkshopVisit& visit,
                        std::function<void(WorkshopPane*)> prepare) {
    return Gallery::screen(caption, [=] {
        TreasureFunLayer* workshop = workshopAt(visit);
        prepare(workshop->getCurPage()->getCurPane());
        return workshop;
    });
}

// Picks the entry in the drop-down before choosing, so that the treasures are chosen with five
// already set. The pane must have a child named "tsMenuList" that is an EventDelegate; the cast is
// dynamic because getChildByName returns a plain Node. Seven treasures are handed over, four of
// them alike.
void composeFive(WorkshopPane* pane) {
    dynamic_cast<EventDelegate*>(pane->getChildByName("tsMenuList"))->RunFunction(kOfFive);
    pane->choose(treasuresOf({104, 104, 104, 104, 109, 114, 119}));
}

// The drawing is wielded first, so that the two materials are chosen for a drawing already in
// place.
void placeMaterials(WorkshopPane* pane) {
    pane->wield(kSwordDrawing);
    pane->choose(treasuresOf({104, 108}));
}

// Five artifacts are chosen first, then the pane is told of two more ids under the keys 0 and 1.
void chooseArtifacts(WorkshopPane* pane) {
    pane->choose(treasuresOf({225, 234, 237, 239, 240}));
    pane->updateRTDate(std::map<int, int>{{0, 3322}, {1, 3323}});
}

Layer* allDrawings() {
    std::map<int, int> drawings;
    // The size of the map before the insertion serves as the next key, so the drawings are
    // numbered 0, 1, 2 and so on without gaps, whatever their goods ids are. With no drawing data
    // the list is empty.
    for (const auto& [goodsId, design] : vxData->m_mDrawingData) drawings.emplace(std::ssize(drawings), goodsId);
    return DrawingTableViewLayer::create(drawings, nullptr);
}

// The list lies over the menu, and its marks follow the pane's choice.
Layer* listBesideDecomposing() {
    constexpr int kStar = 5;
    TreasureFunLayer* workshop = workshopAt({kDecomposeFunction, {105}});
    WorkshopPage* page = workshop->getCurPage();
    // A copy, so the timer below can keep using it. The page must have a group under 5 for at() to
    // succeed, which is why the visit is made with treasure 105.
    const TreasureList entries = page->getTreasures().at(kStar);
    auto* list = TreasureTransformTableView::create(entries, page, kDecomposeFunction);
    // Lets touches through to the menu underneath, where the choice is made.
    list->setSwallow(false);
    // Hides what lies first in the background, so that it does not show behind the list.
    page->getBackground()->getChildren().front()->setVisible(false);
    page->getBackground()->addChild(list);
    list->setPosition(8, 18);
    // Looks at the choice ten times a second instead of being told of changes. The timer belongs
    // to the list, so it ends with it, and the list hangs in the page's own background, so the
    // page is there as long as the timer needs it.
    list->schedule(
        "marks",
        [=](float) {
            const std::vector<std::string> chosen = page->getCurPane()->chosenIds();
            // Goes through all entries, not just the chosen ones, so that marks are also taken
            // away: an id found once among the chosen gives 1, one no longer there gives 0.
            for (const TreasureTransformData& entry : entries)
                list->updateCellSelect(entry.getIndex(), std::count(chosen.begin(), chosen.end(), entry.getNetId()));
        },
        0.1f);
    return workshop;
}

// The star count goes into both the caption and the panel, so odds(4) is captioned "4星" and shows
// the odds for 4. Anchored at its lower left corner, the panel shrinks to 70% towards that corner.
Gallery::State odds(int star) {
    return {Fmt("%d星", star), [star] {
                auto* panel = createRef<TreasureDecomposeProbabilityLayer>();
                panel->updateShow(star);
                panel->setAnchorPoint(0, 0);
                panel->setScale(0.7f);
                return panel;
            }};
}

const Gallery::Page make("MakePane", {workshopState("制作", {kMakeFunction})});
const Gallery::Page compose("SynthesisPane",
                            {workshopState("一件", {kComposeFunction, {101, 106}}),
                             prepared("五件", {.function = kComposeFunction, .child = 3}, composeFive)});
const Gallery::Page fragments("FragmentPane", {workshopState("三星", {.function = kFragmentFunction, .child = 2})});
// One pane serves three functions of the workshop, so each of them gets a state.
const Gallery::Page decompose("DecomposePane", {workshopState("神兵", {kSQDecomposeFunction, {240}}),
                                                workshopState("分解", {kDecomposeFunction, {104}}),
                                                workshopState("重置", {kResetFunction})});
// The three steps of forging: nothing picked, the drawing alone, and the drawing with its
// materials.
const Gallery::Page forge("DrawingMakePane",
                          {workshopState("未选", {kDrawingFunction}),
                           prepared("图纸", {kDrawingFunction}, [](WorkshopPane* pane) { pane->wield(kSwordDrawing); }),
                           prepared("备齐", {kDrawingFunction}, placeMaterials)});
const Gallery::Page drawings("DrawingTableViewLayer", {Gallery::screen("图纸", allDrawings)});
const Gallery::Page forging("DrawingAnimature", {Gallery::screen("打造", [] {
                                return DrawingAnimature::create({treasuresOf({105}), {}}, kDrawingFunction);
                            })});
const Gallery::Page fuse("PowerMakePane", {workshopState("未选", {kPowerMakeFunction}),
                                           prepared("备齐", {kPowerMakeFunction}, chooseArtifacts)});
const Gallery::Page merge("SpiritWillPane", {workshopState("集齐", {kSpiritWillFunction}),
                                             workshopState("缺人", {.function = kSpiritWillFunction, .child = 2})});
const Gallery::Page inherit("InheritPane", {workshopState("继承", {kInheritFunction, {101}})});
const Gallery::Page materials("TreasureTransformTableView", {Gallery::screen("分解", listBesideDecomposing)});
const Gallery::Page decomposeOdds("TreasureDecomposeProbabilityLayer", {odds(1), odds(4), odds(7)}, 1);

} // namespace
