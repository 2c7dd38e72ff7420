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
    bool init() override;

    void setItemModel(Widget* model);
    void pushBackDefaultItem();
    void pushBackCustomItem(Widget* item);
    void insertCustomItem(Widget* item, int index);
    void removeItem(int index);
    void removeLastItem();
    void removeAllItems();
    Widget* getItem(int index) const;
    std::vector<Widget*> getItems() const;
    int getIndex(const Widget* item) const;
    void setItemsMargin(float points);
    float getItemsMargin() const { return margin; }
    void setGravity(Gravity value);
    void setPadding(float left, float top, float right, float bottom);
    // Sizes and places are right afterwards; otherwise they are before the next draw.
    void forceDoLayout() override;
    void jumpToItem(int index);
    void scrollToItem(int index, float seconds);
    // The item that was tapped, by index, after its own listeners.
    void addItemListener(std::function<void(Ref*, int)> callback) { itemCallback = std::move(callback); }
    int getCurSelectedIndex() const { return selectedIndex; }

    void setContentSize(const Size& value) override;
    using Node::setContentSize;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) override;
    ~ListView() override;

protected:
    Widget* createCloned() const override { return ListView::create(); }
    void copyFrom(const Widget* model) override;

private:
    RefPtr<Widget> model;
    float margin = 0;
    float padding[4] = {};
    Gravity gravity = Gravity::CENTER_HORIZONTAL;
    std::function<void(Ref*, int)> itemCallback;
    int selectedIndex = -1;
    size_t laidOutItems = 0;
    Size laidOutSize;
    bool layoutDirty = true;
};

} // namespace engine
