// Lists of layouts.
#pragma once

#include <functional>
#include <vector>

#include "engine/ScrollWidget.h"

namespace engine {

// A row or column of items, laid out by the list.
class ListView : public ScrollWidget {
public:
    enum class Gravity { LEFT, RIGHT, CENTER_HORIZONTAL, TOP, BOTTOM, CENTER_VERTICAL };
    static ListView* create();
    ~ListView() override;

    void setItemModel(Widget* model);
    void pushBackDefaultItem();
    void pushBackCustomItem(Widget* item);
    void insertCustomItem(Widget* item, int index);
    void removeItem(int index);
    void removeLastItem();
    void removeAllItems();
    // Null when there is none.
    Widget* getItem(int index) const;
    const std::vector<Widget*>& getItems() const;
    int getIndex(const Widget* item) const;
    void setItemsMargin(float points);
    float getItemsMargin() const { return margin; }
    // Across the scrolling direction. At first a column's items stand at the left, a
    // row's in the middle.
    void setGravity(Gravity value);
    void setPadding(float left, float top, float right, float bottom);
    // Sizes and places are right afterwards; otherwise they are before the next draw.
    void forceDoLayout() override;
    void jumpToItem(int index);
    void scrollToItem(int index, float seconds);
    // The item that was tapped, by index, after its own listeners.
    void addItemListener(std::function<void(Ref*, int)> callback) { itemCallback = std::move(callback); }
    int getCurSelectedIndex() const { return selectedIndex; }

protected:
    Widget* createCloned() const override { return ListView::create(); }
    void copyFrom(const Widget* model) override;
    void settle() override;
    void onItemsChanged() override { itemsDirty = layoutDirty = true; }
    void onTapped(Widget* source) override;

private:
    void collectItems() const;
    bool isLaidOut() const;
    float across(const Size& free) const;
    Vec2 positionOf(int index) const;
    int indexOf(const Widget* source) const;

    RefPtr<Widget> model;
    float margin = 0;
    float padding[4] = {}; // left, top, right, bottom
    Gravity gravity = Gravity::CENTER_VERTICAL;
    std::function<void(Ref*, int)> itemCallback;
    int selectedIndex = -1;
    // In the order of the list, whatever their z.
    mutable std::vector<Widget*> items;
    mutable bool itemsDirty = false;
    std::vector<Size> laidOut; // the list's size and those of the items
    bool layoutDirty = true;
};

} // namespace engine
