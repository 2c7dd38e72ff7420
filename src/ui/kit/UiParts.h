// What the widgets that are built in code are put together from.
#pragma once

#include "core/ChessFile.h"

inline Sprite* uiPicture(const std::string& name) { return Sprite::create(getRespath(name.c_str(), 0, 1)); }

// Takes the whole new picture.
inline void uiSetPicture(Sprite* sprite, const std::string& name) {
    sprite->setTexture(getRespath(name.c_str(), 0, 1));
}

// The whole texture, whatever part of the former one was shown. Null changes nothing.
inline void uiSetTexture(Sprite* sprite, Texture2D* texture) {
    if (!texture) return;
    sprite->setTexture(texture);
    sprite->setTextureRect(Rect(Vec2(), texture->getContentSize()));
}

// The font of the whole interface.
inline std::string uiFont() { return getRespath("fonts/SourceHanSansCN-Regular.ttf", 0, 1); }
// A width of 0 does not wrap.
inline Label* uiLabel(const std::string& text, float size, float width = 0) {
    return Label::createWithTTF(text, uiFont(), size, Size(width, 0));
}

inline Vec2 uiScreenCentre() {
    const Size screen = Director::getInstance()->getVisibleSize();
    return Director::getInstance()->getVisibleOrigin() + Vec2(screen.width / 2, screen.height / 2);
}

// Adds a child at a place; answers the child.
template <class T>
T* uiAdd(Node* parent, T* child, const Vec2& place, const Vec2& anchor = {0.5f, 0.5f}) {
    child->setAnchorPoint(anchor);
    child->setPosition(place);
    parent->addChild(child);
    return child;
}
