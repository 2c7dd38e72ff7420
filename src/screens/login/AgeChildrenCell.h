#pragma once

// The whole text of the age notice, a label for each of its paragraphs.
class AgeChildrenCell : public TableViewCell {
public:
    static AgeChildrenCell* create() { return createRef<AgeChildrenCell>(); }
    bool init() override;
    void updateCell() {}
    float getCellHeight() const { return cellHeight; }

private:
    void initControl();

    float cellHeight = 0;
};
