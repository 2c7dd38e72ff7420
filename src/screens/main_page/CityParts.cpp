#include "screens/main_page/CityParts.h"

#include "core/ChessApplication.h"
#include "core/Texts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kPointInset = 10;
constexpr int kPointOrder = 2;
constexpr float kClockFont = 12;

} // namespace

Armature* cityFigure(const std::string& name) {
    ArmatureDataManager::getInstance()->addArmatureFileInfo(
        getRespath(Fmt("ui_effect/%s/%s.ExportJson", name, name).c_str(), 0, 1));
    Armature* figure = Armature::create(name);
    figure->getAnimation()->playWithIndex(0);
    return figure;
}

Armature* addRedPoint(Node* node, bool visible) {
    Armature* point = cityFigure("icon_red");
    const Size size = node->getContentSize();
    point->setPosition(size.width - kPointInset, size.height - kPointInset);
    point->setVisible(visible);
    node->addChild(point, kPointOrder);
    return point;
}

Sprite* addClock(Node* button, float y) {
    return addPicture(button, "img_ui/main/sjdi.png", {button->getContentSize().width / 2, y});
}

Label* addClockText(Sprite* clock, const std::string& text) {
    const Size size = clock->getContentSize();
    return addLabel(clock, text, {.size = kClockFont}, {size.width / 2, size.height / 2});
}
