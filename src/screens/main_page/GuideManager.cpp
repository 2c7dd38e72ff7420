#include "screens/main_page/GuideManager.h"

#include "model/GuideDataModel.h"
#include "screens/main_page/GuidePlayLayer.h"

GuideManager* GuideManager::getInstance() {
    static GuideManager instance;
    return &instance;
}

void GuideManager::onGuide(std::string className, std::string place) {
    GuideDataModel* model = GuideDataModel::getInstance();
    model->setEvent(std::move(className), std::move(place));
    if (!model->haveGuideToDo()) return;
    if (GuidePlayLayer* overlay = GuidePlayLayer::getInstance()) overlay->drawGuide();
}

void GuideManager::endStep() { onGuide(GuideStep::kAtOnceClass, GuideStep::kAtOncePlace); }
