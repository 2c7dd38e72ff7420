/*
 * Lists the trials whose three opening generals the player owns and reports a chosen row to the
 * delegate as a trial id. Rows and ids are matched through trialIds, which is filled once in init,
 * so a general gained later does not add a row.
 */
#include "screens/challenges/TrialTableView.h"

#include "model/TrialData.h"
#include "ui/kit/DropDown.h"

namespace {

constexpr int kOpeningPositions[] = {0, 1, 2};

bool hasGeneralsOf(const TrialBase& trial) {
    return std::ranges::all_of(kOpeningPositions, [&](int position) {
        return TrialData::getInstance()->isOwnActor(trial.open_hero[position]);
    });
}

class TrialCell : public DropDownCell {
public:
    using DropDownCell::init;
    bool init(const TrialTableView* owner) {
        list = owner;
        return DropDownCell::init();
    }
    void show(int index) override {
        const TrialBase& trial = *vxData->m_mTrialBase[list->getTrialIds()[static_cast<size_t>(index)]];
        nameLabel->setName(Fmt("trial%d", trial.id));
        showRow(trial.name, hasGeneralsOf(trial), TrialData::getInstance()->isCurGIdPass(trial.id));
    }

private:
    const TrialTableView* list = nullptr;
};

} // namespace

bool TrialTableView::init(EventDelegate* listener) {
    if (!ListLayer::init()) return false;
    delegate = listener;
    initElemData();
    addList(this, {.view = kSize, .cell = kDropDownRow, .selects = true});
    setContentSize(kSize);
    if (!trialIds.empty()) updateShow(0);
    return true;
}

void TrialTableView::initElemData() {
    for (const auto& [_, trialId] : vxData->m_mTrialOrder)
        if (hasGeneralsOf(*vxData->m_mTrialBase[trialId])) trialIds.push_back(trialId);
}

ListCell* TrialTableView::makeCell() { return createRef<TrialCell>(this); }

// The flag keeps selectionChanged quiet. Without it updateRTDate, which highlights a row itself,
// would be called again from its own highlighting.
void TrialTableView::updateShow(int row) {
    isHighlighting = true;
    select(row);
    isHighlighting = false;
}

void TrialTableView::highlightTrial(int trialId) {
    // With trialIds {1, 4}, trial 4 is row 1, and trial 2 clears the highlight.
    const auto row = std::ranges::find(trialIds, trialId);
    updateShow(row == trialIds.end() ? kNoItem : static_cast<int>(row - trialIds.begin()));
}

void TrialTableView::selectionChanged() {
    if (isHighlighting || selectedIndex() == kNoItem) return;
    // The delegate is held weakly and may be gone by now.
    if (EventDelegate* listener = delegate.get())
        listener->updateRTDate(trialIds[static_cast<size_t>(selectedIndex())]);
}
