#pragma once

#include "ui/kit/ListLayer.h"

// The handbook's grid of icons. A tap opens the item's dialog.
class NewBookListTableView : public ListLayer {
public:
    // A category is a type of item, but for these two.
    static constexpr int kAllCategories = 0, kOtherTypes = 54;
    static constexpr int kCategories[] = {kAllCategories, 1, 2, 3, 4, 5, 6, 31, 32, 51, 52, 53, kOtherTypes};

    static NewBookListTableView* create() { return createRef<NewBookListTableView>(); }
    NewBookListTableView() : ListLayer(false) {}
    const char* className() const override { return "NewBookListTableView"; }
    bool init() override;

    void setMyType(int category);
    // The goods ids of the category that is shown.
    const std::vector<int>& shownGoods() const { return goodsByCategory.at(myType); }

private:
    void initElemData();
    int itemCount() const override { return static_cast<int>(shownGoods().size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override;

    int myType = kAllCategories;
    std::map<int, std::vector<int>> goodsByCategory;
};
