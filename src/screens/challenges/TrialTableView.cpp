#include "screens/challenges/TrialTableView.h"

#include "model/TrialData.h"
#include "screens/challenges/TrialParts.h"

namespace {

constexpr Size kCell{166, 30};
constexpr int kOpeningPositions[] = {0, 1, 2};

bool hasGeneralsOf(const TrialBase& trial) {
    return std::ranges::all_of(kOpeningPositions, [&](int position) {
        return TrialData::getInstance()->isOwnActor(trial.open_hero[position]);
    });
}

class TrialCell : public ListCell {
public:
    using ListCell::init;
    bool init(const TrialTableView* owner) {
        list = owner;
        Node* ground = addTrialRowGround(this, "img_ui/event/_0030_cont11.png");
        nameLabel = addLabel(ground, "", {.size = 20, .outline = Color4B(0, 0, 0, 150)}, middleOf(ground));
        highlight = addTrialRowGround(this, "img_ui/shilian/shilianSelected.png");
        star = addPicture(this, "img_ui/event/need_star.png", {20, 15});
        star->setName("doneSp");
        return true;
    }

    void show(int index) override {
        const TrialBase& trial = *vxData->m_mTrialBase[list->getTrialIds()[static_cast<size_t>(index)]];
        nameLabel->setName(Fmt("trial%d", trial.id));
        nameLabel->setString(trial.name);
        nameLabel->setTextColor(hasGeneralsOf(trial) ? Color4B(240, 240, 240, 255) : Color4B(80, 80, 80, 255));
        star->setVisible(TrialData::getInstance()->isCurGIdPass(trial.id));
    }
    void showSelected(bool on) override { highlight->setVisible(on); }

private:
    const TrialTableView* list = nullptr;
    Label* nameLabel = nullptr;
    Node* highlight = nullptr;
    Sprite* star = nullptr;
};

} // namespace

bool TrialTableView::init(EventDelegate* listener) {
    if (!ListLayer::init()) return false;
    delegate = listener;
    initElemData();
    addList(this, {.view = kSize, .cell = kCell, .selects = true});
    setContentSize(kSize);
    if (!trialIds.empty()) updateShow(0);
    return true;
}

void TrialTableView::initElemData() {
    for (const auto& [_, trialId] : vxData->m_mTrialOrder)
        if (hasGeneralsOf(*vxData->m_mTrialBase[trialId])) trialIds.push_back(trialId);
}

ListCell* TrialTableView::makeCell() { return createRef<TrialCell>(this); }

void TrialTableView::updateShow(int row) {
    isHighlighting = true;
    select(row);
    isHighlighting = false;
}

void TrialTableView::highlightTrial(int trialId) {
    const auto row = std::ranges::find(trialIds, trialId);
    updateShow(row == trialIds.end() ? kNoItem : static_cast<int>(row - trialIds.begin()));
}

void TrialTableView::selectionChanged() {
    if (isHighlighting || selectedIndex() == kNoItem) return;
    if (EventDelegate* listener = delegate.get())
        listener->updateRTDate(trialIds[static_cast<size_t>(selectedIndex())]);
}
