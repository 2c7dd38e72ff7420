#pragma once

#include "ui/kit/ListLayer.h"

// The whole text of the age notice, a label for each of its paragraphs.
class AgeChildrenCell : public ListCell {
public:
    static AgeChildrenCell* create() { return createRef<AgeChildrenCell>(); }
    bool init() override;
    void show(int) override {}
    float getCellHeight() const { return cellHeight; }

private:
    void initControl();

    float cellHeight = 0;
};
