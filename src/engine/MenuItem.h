// What can be tapped in a menu.
#pragma once

#include <functional>
#include <string>

#include "engine/Label.h"
#include "engine/Node.h"

namespace engine {

// A place that can be tapped. On release it returns to its normal look before its
// callback runs, so a look set by the callback stays.
class MenuItem : public Node {
public:
    using Callback = std::function<void(Ref*)>;
    static MenuItem* create(Callback callback = nullptr);
    MenuItem();
    using Node::init;
    bool init(Callback callback);

    virtual void selected();
    virtual void unselected();
    virtual void activate();
    virtual void setEnabled(bool value);
    bool isEnabled() const { return enabled; }
    bool isSelected() const { return pressed; }
    void setCallback(Callback value) { callback = std::move(value); }

protected:
    Callback callback;
    bool enabled = true;
    bool pressed = false;
};

// Up to three images, placed at the item's lower left corner when it gets them. The
// size is that of the normal one; a missing disabled image means the normal one.
class MenuItemSprite : public MenuItem {
public:
    static MenuItemSprite* create(Node* normal, Node* selected, Callback callback);
    static MenuItemSprite* create(Node* normal, Node* selected = nullptr, Node* disabled = nullptr,
                                  Callback callback = nullptr);
    using MenuItem::init;
    bool init(Node* normal, Node* selected, Node* disabled, Callback callback);

    void setNormalImage(Node* image);
    void setSelectedImage(Node* image);
    void setDisabledImage(Node* image);
    Node* getNormalImage() const { return normal; }
    Node* getSelectedImage() const { return selectedImage; }
    Node* getDisabledImage() const { return disabled; }

    void selected() override;
    void unselected() override;
    void setEnabled(bool value) override;

protected:
    void onChildrenChanged() override;

private:
    enum class Look { NORMAL, SELECTED, DISABLED };
    void replace(Node*& slot, Node* image);
    void show(Look value);

    Look look = Look::NORMAL;
    Node* normal = nullptr;
    Node* selectedImage = nullptr;
    Node* disabled = nullptr;
};

class MenuItemImage : public MenuItemSprite {
public:
    static MenuItemImage* create(const std::string& normal, const std::string& selected, Callback callback);
    static MenuItemImage* create(const std::string& normal, const std::string& selected = "",
                                 const std::string& disabled = "", Callback callback = nullptr);
};

// A text that grows a little while it is pressed.
class MenuItemLabel : public MenuItem {
public:
    static MenuItemLabel* create(Node* label, Callback callback = nullptr);
    using MenuItem::init;
    bool init(Node* label, Callback callback);
    void setLabel(Node* node);
    Node* getLabel() const { return label; }
    void setString(const std::string& text);
    void selected() override;
    void unselected() override;

private:
    Node* label = nullptr;
    Vec2 restingScale{1, 1};
};

} // namespace engine
