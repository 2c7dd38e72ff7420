// Menu buttons of one picture, which shows by itself that it is pressed.
#pragma once

#include "ui/kit/UiParts.h"

inline MenuItemSprite* uiTintingButton(const std::string& name, MenuItem::Callback callback) {
    Sprite* pressed = uiPicture(name);
    pressed->setColor(Color3B::GRAY);
    return MenuItemSprite::create(uiPicture(name), pressed, std::move(callback));
}

// Smaller around its middle; the item lays its pictures at its corner, so it is moved after.
inline void uiShrinkPressed(MenuItemSprite* button, float scale = 0.9f) {
    const Size size = button->getContentSize();
    button->getSelectedImage()->setScale(scale);
    button->getSelectedImage()->setPosition(size.width * (1 - scale) / 2, size.height * (1 - scale) / 2);
}

inline MenuItemSprite* uiShrinkingButton(const std::string& name, MenuItem::Callback callback) {
    MenuItemSprite* button = MenuItemSprite::create(uiPicture(name), uiPicture(name), std::move(callback));
    uiShrinkPressed(button);
    return button;
}

inline Menu* uiAddMenu(Node* parent, MenuItem* button, const Vec2& place, const Vec2& anchor = {0.5f, 0.5f}) {
    Menu* menu = Menu::create(button);
    button->setAnchorPoint(anchor);
    button->setPosition(place);
    parent->addChild(menu);
    return menu;
}
