// Touches on the city's map: it scrolls, and its buildings open their features.
#include "screens/main_page/GameMainPage.h"

#include "core/ChessSound.h"
#include "model/GuideDataModel.h"
#include "net/GetNetDateTool.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kStarTrialShare = 0.7f; // of its picture, from the lower left corner
constexpr float kPressedScale = 0.8f;

bool isOn(const Node* node, const Touch* touch, float share = 1) {
    const Size size = node->getBoundingBox().size;
    return Rect(0, 0, size.width * share, size.height * share).containsPoint(node->convertTouchToNodeSpace(touch));
}

// A finger that presses a building may stray a little beyond its edge.
bool isStillOn(const Node* light, const Touch* touch) {
    const Size size = light->getBoundingBox().size;
    return Rect(-10, -10, size.width + 20, size.height + 22).containsPoint(light->convertTouchToNodeSpace(touch));
}

} // namespace

// The page takes every touch that no button wanted.
bool GameMainPage::onTouchBegan(Touch* touch, Event*) {
    touchTarget = kNothing;
    if (press(touch)) PlayEffect(0);
    return true;
}

// Whether something shows that it is pressed.
bool GameMainPage::press(Touch* touch) {
    if (isOn(named("manualBg"), touch)) return touchTarget = kGuidePanel, true;
    for (const auto& [building, light] : buildingLights) {
        if (!isOn(light, touch)) continue;
        touchTarget = building;
        if (isEmptyPlace(building)) return false;
        light->setOpacity(255);
        return true;
    }
    if (!isOn(starTrialSprite, touch, kStarTrialShare)) return false;
    touchTarget = kStarTrialTouched;
    starTrialSprite->getChildByName("shilian")->setScale(kPressedScale);
    return true;
}

void GameMainPage::onTouchMoved(Touch* touch, Event*) {
    if (GuideDataModel::getInstance()->isPlayingGuide()) return;
    const auto pressed = buildingLights.find(touchTarget);
    const bool isBuilding = pressed != buildingLights.end();
    if (isDragged(touch) || (isBuilding && !isStillOn(pressed->second, touch))) {
        if (isBuilding) pressed->second->setOpacity(0);
        touchTarget = kNothing;
    }
    scroll(touch->getDelta().x);
}

// A step that would show the map's end is left out.
void GameMainPage::scroll(float distance) {
    const float x = mapBg->getPositionX() + distance, half = mapBg->getContentSize().width / 2;
    if (x <= fullSize.width - half || x >= half) return;
    mapBg->setPositionX(x);
    myOffsetX = x - fullSize.width / 2;
}

int GameMainPage::letGo() {
    starTrialSprite->getChildByName("shilian")->setScale(1);
    if (touchTarget >= 0) buildingLights[touchTarget]->setOpacity(0);
    return std::exchange(touchTarget, kNothing);
}

void GameMainPage::onTouchEnded(Touch* touch, Event*) {
    const int target = letGo();
    if (target == kGuidePanel) GetNetDateTool::getInstance()->SendDailyActiveNetRequest();
    if (target == kStarTrialTouched) openStarTrial(touch);
    if (target >= 0 && !isEmptyPlace(target)) addFunctionLayer(target);
}

void GameMainPage::openStarTrial(const Touch* touch) {
    if (isLocked(CityFunction::starTrial) || isOn(starTrialSprite, touch, kStarTrialShare))
        addFunctionLayer(CityFunction::starTrial);
}
