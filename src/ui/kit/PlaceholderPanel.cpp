#include "ui/kit/PlaceholderPanel.h"

#include "core/ChessFile.h"

namespace {

constexpr const char* kFont = "fonts/SourceHanSansCN-Regular.ttf";
constexpr float kFontSize = 26;

Sprite* picture(const char* name) { return Sprite::create(getRespath(name, 0, 1)); }

} // namespace

bool PlaceholderPanel::init() {
    if (!YxLayer::init()) return false;
    addBlackBackground();
    const Size screen = getContentSize();
    Sprite* panel = picture("img_ui/bg/bg33.png");
    panel->setPosition(screen.width / 2, screen.height / 2);
    addChild(panel);
    const Size size = panel->getContentSize();
    Label* name = Label::createWithTTF(className(), getRespath(kFont, 0, 1), kFontSize);
    name->setPosition(size.width / 2, size.height / 2);
    panel->addChild(name);
    Sprite* hint = picture("img_ui/text/text43.png");
    hint->setPosition(size.width / 2, -hint->getContentSize().height);
    panel->addChild(hint);
    return true;
}

void PlaceholderPanel::onTouchEnded(Touch*, Event*) { removeFromParent(); }
