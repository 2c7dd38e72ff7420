#include "ui/kit/Pictures.h"

#include "core/ChessFile.h"

Vec2 uiScreenCentre() {
    const Size screen = Director::getInstance()->getVisibleSize();
    return Director::getInstance()->getVisibleOrigin() + Vec2(screen.width / 2, screen.height / 2);
}

Sprite* uiPicture(const std::string& path) { return Sprite::create(getRespath(path.c_str(), 0, 1)); }

Sprite* addPicture(Node* parent, const std::string& path, const Vec2& place, const Vec2& anchor) {
    return uiAdd(parent, uiPicture(path), place, anchor);
}

void uiSetPicture(Sprite* sprite, const std::string& path) { sprite->setTexture(getRespath(path.c_str(), 0, 1)); }

void uiSetTexture(Sprite* sprite, Texture2D* texture) {
    if (!texture) return;
    sprite->setTexture(texture);
    sprite->setTextureRect(Rect(Vec2(), texture->getContentSize()));
}

void showUnitFrame(Sprite* figure, const std::string& sheet, int frame) {
    uiSetTexture(figure, ITools::getInstance()->getTextureWithPath(sheet));
    const float side = figure->getContentSize().width;
    figure->setTextureRect({0, static_cast<float>(frame) * side, side, side});
}
