#include "screens/main_page/CityParts.h"

#include "core/ChessApplication.h"
#include "core/Texts.h"

namespace {

constexpr int kMinute = 60, kHour = 3600, kDay = 86400;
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

void leaveAtEnd(Armature* figure) {
    figure->getAnimation()->setMovementEventCallFunc([](Armature* played, MovementEventType type, const std::string&) {
        if (type == MovementEventType::COMPLETE) played->removeFromParent();
    });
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
    return uiAdd(button, uiPicture("img_ui/main/sjdi.png"), {button->getContentSize().width / 2, y});
}

Label* addClockText(Sprite* clock, const std::string& text) {
    const Size size = clock->getContentSize();
    return uiAdd(clock, uiLabel(text, kClockFont), {size.width / 2, size.height / 2});
}

std::string clockText(int seconds) {
    const int left = std::max(seconds, 0);
    const std::string rest = Fmt("%02d:%02d", left % kHour / kMinute, left % kMinute);
    if (left < kDay) return Fmt("%d:%s", left / kHour, rest);
    return Fmt("%d:%02d:%s", left / kDay, left % kDay / kHour, rest);
}

std::string daysText(int seconds) {
    const int left = std::max(seconds, 0);
    return Fmt("%d%s%d%s%d%s", left / kDay, LL("tian"), left % kDay / kHour, LL("shizhong1"), left % kHour / kMinute,
               LL("fenzhong1"));
}
