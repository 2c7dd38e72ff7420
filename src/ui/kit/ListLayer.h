#pragma once

#include "core/YxLayer.h"

// One item of a list. It builds its nodes once, from its lower left corner, and is then
// used for one item after another: `show` sets everything that differs between items.
class ListCell : public Node {
public:
    virtual void show(int index) = 0;
    virtual void showSelected(bool) {}
    // For a cell of which only a part can be tapped.
    virtual bool takesTap(const Touch*) const { return true; }

    // Of the item that it shows now; buttons ask when they are tapped.
    int getIndex() const { return shownIndex; }

private:
    friend class ListLayer;
    int shownIndex = -1;
};

struct ListLook {
    Size view;
    Size cell;                       // of one item, with its share of the gaps
    int columns = 1;                 // items side by side, across the way that it scrolls
    bool horizontal = false;         // scrolls sideways
    bool selects = false;            // a tap clicks and selects its item
    const char* emptyText = nullptr; // the key of what it says in place of no items
};
// Of that text, also where something else than a list is empty.
inline constexpr Color3B kEmptyColor{170, 160, 140};

// A screen, or a part of one, with a scrolling list or grid. It says how many items there
// are and makes cells; only the cells in sight exist. One that is only a part of a screen
// lets touches pass: `ListLayer(false)`.
//
//     bool init() override { addList(this, {.view = {640, 380}, .cell = {640, 42}}, {20, 58}); ... }
//     int itemCount() const override { return static_cast<int>(members.size()); }
//     ListCell* makeCell() override { return createRef<GuildMemberCell>(this); }
class ListLayer : public YxLayer, private TableViewDataSource {
public:
    static constexpr int kNoItem = -1;
    using YxLayer::YxLayer;

    // After the items have changed. The selection follows its id, and ends when that is gone.
    void reloadKeepingPlace();
    void reloadFromStart();
    void refreshItem(int index);

    // kNoItem selects nothing.
    void select(int index);
    int selectedIndex() const;

    // How far the list is scrolled from its start. It is never set beyond the ends.
    float getScrolled() const;
    void setScrolled(float distance);
    // The item's row comes first, as far as the ends allow.
    void scrollToItem(int index);

    // Null while the item is out of sight.
    ListCell* cellOf(int index) const;
    // The item that a tap there would mean, or kNoItem.
    int itemAt(const Touch* touch) const;
    TableView* getTable() const { return table; }

protected:
    // Once, when the items are known. The place is that of the lower left corner.
    TableView* addList(Node* parent, const ListLook& wanted, const Vec2& place = {});

    // For a list whose items stay: when they all fit, it stands still and lets touches pass.
    void scrollOnlyIfLonger() { table->setTouchEnabled(table->minContainerOffset() != table->maxContainerOffset()); }

    virtual int itemCount() const = 0;
    virtual ListCell* makeCell() = 0;
    // What stays the same about an item when the order changes.
    virtual std::string itemId(int index) const { return std::to_string(index); }
    // For rows that differ: the height, or the width in a list that scrolls sideways.
    virtual float rowLength(int row) const;
    // A tap that no button of the cell took.
    virtual void itemTapped(int) {}
    // Another item is selected, or none any more.
    virtual void selectionChanged() {}

private:
    long numberOfCellsInTableView(TableView*) final;
    Size tableCellSizeForIndex(TableView*, long row) final;
    TableViewCell* tableCellAtIndex(TableView* view, long row) final;
    void showItem(ListCell* cell, int index);
    void reloadAt(float distance);
    void tapped(const Touch* touch);

    ListLook look;
    TableView* table = nullptr;
    Label* emptyNote = nullptr;
    std::optional<std::string> selectedId;
};
