// The two rows of the dispatch screen below the conditions.
#pragma once

#include "screens/dispatch/DispatchTask.h"
#include "ui/kit/ListLayer.h"

// What the selected task pays.
class ActGoodsTableView : public ListLayer {
public:
    static ActGoodsTableView* create() { return createRef<ActGoodsTableView>(); }
    ActGoodsTableView() : ListLayer(false) {}
    const char* className() const override { return "ActGoodsTableView"; }
    bool init() override;

    void updateGoodsMap(std::vector<ActGoods> rewards);
    const ActGoods& getGoods(int place) const { return goods.at(place); }

private:
    int itemCount() const override { return static_cast<int>(goods.size()); }
    ListCell* makeCell() override;

    std::vector<ActGoods> goods;
};

// A place for each general whom the task takes. A tap on an empty one tells the screen's
// callBackListClick.
class DispatchTableView : public ListLayer {
public:
    static DispatchTableView* create(EventDelegate* delegate) { return createRef<DispatchTableView>(delegate); }
    DispatchTableView() : ListLayer(false) {}
    const char* className() const override { return "DispatchTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* delegate);

    // Places beyond the generals are empty.
    void updateGoodsMap(const std::map<int, int>& heroes, int places);
    int getHero(int place) const { return place < std::ssize(heroIds) ? heroIds[place] : 0; }

private:
    int itemCount() const override { return placeCount; }
    ListCell* makeCell() override;
    void itemTapped(int place) override;

    Weak<EventDelegate> screen;
    std::vector<int> heroIds;
    int placeCount = 0;
};
