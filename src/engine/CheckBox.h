// On or off.
#pragma once

#include <functional>
#include <string>

#include "engine/Sprite.h"
#include "engine/Widget.h"

namespace engine {

// Tells of changes by touch only.
class CheckBox : public Widget {
public:
    // The state after the change.
    enum class EventType { SELECTED, UNSELECTED };
    using Callback = std::function<void(Ref*, EventType)>;
    static CheckBox* create(const std::string& background = "", const std::string& cross = "");
    bool init() override;
    void loadTextures(const std::string& background, const std::string& cross, const std::string& disabled = "");
    // Does not call the listener, so a listener may use it without starting itself again.
    void setSelected(bool on);
    bool isSelected() const { return selectedNow; }
    // There is room for one listener: a new one replaces the former, and nullptr ends the calls.
    void addEventListener(Callback value) { callback = std::move(value); }
    Size getVirtualRendererSize() const override;

protected:
    Widget* createCloned() const override { return CheckBox::create(); }
    // The model must be a CheckBox, as it is cast without a check.
    void copyFrom(const Widget* model) override;
    void onLookChanged() override;
    void onTapped(Widget* source) override;
    void fitParts() override;

private:
    Sprite* pictures[3] = {};
    // Same index as pictures; one with an empty name is not shown.
    std::string files[3];
    bool selectedNow = false;
    Callback callback;
};

} // namespace engine
