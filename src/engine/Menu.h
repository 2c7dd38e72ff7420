// Buttons of the older kind: a menu that holds items.
#pragma once

#include <vector>

#include "engine/Layer.h"
#include "engine/MenuItem.h"

namespace engine {

// Stands at (0, 0) and claims a touch only when an enabled, visible item is hit,
// tested in the item's own space; later items lie on top.
class Menu : public Layer {
public:
    static Menu* create();
    static Menu* createWithItem(MenuItem* item);
    static Menu* createWithArray(const std::vector<MenuItem*>& items);
    template <class... A>
    static Menu* create(MenuItem* first, A*... others) {
        return createWithArray({first, static_cast<MenuItem*>(others)...});
    }
    Menu();
    ~Menu() override;
    bool init() override;

    void setEnabled(bool on) { enabled = on; }
    bool isEnabled() const { return enabled; }
    void setSwallowTouches(bool on);
    void alignItemsHorizontallyWithPadding(float padding);
    void alignItemsVerticallyWithPadding(float padding);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onExit() override;

protected:
    MenuItem* itemForTouch(const Touch* touch) const;

private:
    bool canTake(const MenuItem* item, const Touch* touch) const;
    // Presses or restores the item on which the touch began.
    void follow(const Touch* touch);
    void letGo();

    RefPtr<TouchListenerOneByOne> listener;
    RefPtr<MenuItem> begun;
    bool pressed = false;
    bool enabled = true;
};

} // namespace engine
