#include "ui/generals/GrowthTipLayer.h"

#include "core/ChessSound.h"
#include "data/GameIds.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kSeconds = 1;
constexpr float kTitleSize = 20;
constexpr Color4B kTitleColor{255, 244, 174, 255};
constexpr Color4B kTitleOutline{28, 18, 1, 255};

} // namespace

// No screen to the layer manager and the tutorial.
void GrowthTipLayer::onEnter() { Layer::onEnter(); }
void GrowthTipLayer::onExit() { Layer::onExit(); }

bool GrowthTipLayer::onTouchBegan(Touch*, Event*) {
    PlayEffect(kClickSound);
    return true;
}

void GrowthTipLayer::addPanel(const char* picture) { bgSprite = addPicture(this, picture, uiScreenCentre()); }

Vec2 GrowthTipLayer::place(float x, float y) const { return {bgSprite->getContentSize().width / 2 + x, y}; }

Label* GrowthTipLayer::addText(const std::string& text, float size, const Vec2& place) {
    return addLabel(bgSprite, text, {.size = size}, place);
}

void GrowthTipLayer::addTitle(const std::string& text, float fromTop) {
    Label* title = addText(text, kTitleSize, place(0, bgSprite->getContentSize().height - fromTop));
    title->setTextColor(kTitleColor);
    title->enableOutline(kTitleOutline, 1);
}

void GrowthTipLayer::closeSoon() { scheduleOnce(&GrowthTipLayer::updateClose, kSeconds); }

void GrowthTipLayer::updateClose(float) {
    PlayEffect(kClickSound);
    removeFromParent();
}
