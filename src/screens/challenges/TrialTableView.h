#pragma once

#include "ui/kit/ListLayer.h"

// The trial screen's drop-down: the trials whose generals the player has, the finished ones
// with a star. The delegate's updateRTDate hears the id of a newly chosen one.
class TrialTableView : public ListLayer {
public:
    static constexpr Size kSize{166, 370};

    static TrialTableView* create(EventDelegate* delegate) { return createRef<TrialTableView>(delegate); }
    const char* className() const override { return "TrialTableView"; }
    TrialTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init(EventDelegate* listener);

    // Highlights the row; the delegate does not hear of it.
    void updateShow(int row) override;
    // The same by id: no row is highlighted for a trial that is not listed.
    void highlightTrial(int trialId);
    const std::vector<int>& getTrialIds() const { return trialIds; }

private:
    void initElemData();
    int itemCount() const override { return static_cast<int>(trialIds.size()); }
    ListCell* makeCell() override;
    void selectionChanged() override;

    std::vector<int> trialIds;
    Weak<EventDelegate> delegate;
    bool isHighlighting = false;
};
