#include "screens/general_detail/AddJewelAnimature.h"

#include "screens/general_detail/JewelAttributes.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 200};
constexpr float kStaySeconds = 1;
enum { kType, kAmount };

} // namespace

bool AddJewelAnimature::init(Changes changes) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kVeil));
    const Vec2 centre = uiScreenCentre();
    if (changes.size() == 1) {
        play(1);
        addJewelAttribute(this, changes[1][kType], {}, centre - Vec2(93, 0));
        addLabel(this, Fmt("+%d", changes[1][kAmount]), {.color = kAttributeGainColor}, centre + Vec2(93, 0));
    } else if (changes.size() == 2) {
        play(2);
        for (const int entry : {0, 1}) {
            Sprite* icon = addJewelAttribute(this, changes[entry][kType], {}, centre + Vec2(180 * entry - 130, 0));
            addLabel(icon, Fmt("+%d", changes[entry][kAmount]), {.color = kAttributeGainColor, .anchor = kAtRight},
                     {icon->getContentSize().width + 92, middleOf(icon).y});
        }
    } else {
        leaveSoon("JewelAnimation");
    }
    return true;
}

void AddJewelAnimature::play(int gains) {
    Armature* figure = figureFile.play(Fmt("Animation%d", gains));
    figure->setPosition(uiScreenCentre());
    addChild(figure);
    figure->getAnimation()->setMovementEventCallFunc(
        [this, gains](Armature* played, MovementEventType event, const std::string&) {
            if (event != MovementEventType::COMPLETE) return;
            played->getAnimation()->stop();
            leaveSoon(Fmt("JewelAnimation%d", gains));
        });
}

void AddJewelAnimature::leaveSoon(const std::string& key) {
    scheduleOnce(
        key, [this](float) { removeFromParent(); }, kStaySeconds);
}
