#pragma once

// The text of the age notice. It scrolls only when it is longer than its window.
class AgeChildrenTableView : public Layer, public TableViewDataSource, public TableViewDelegate {
public:
    static AgeChildrenTableView* create() { return createRef<AgeChildrenTableView>(); }
    bool init() override;

    long numberOfCellsInTableView(TableView*) override { return 1; }
    Size tableCellSizeForIndex(TableView*, long) override;
    TableViewCell* tableCellAtIndex(TableView* table, long row) override;

private:
    void initControl();

    float cellHeight = 0; // known once the row is built
    TableView* table = nullptr;
};
