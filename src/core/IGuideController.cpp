/*
 * Reports a screen's events to GuideManager under its table name: "MailLayer" has nine letters and
 * becomes "ailLayer".
 */
#include "core/IGuideController.h"

#include "screens/main_page/GuideManager.h"

std::string IGuideController::registeredName() const {
    constexpr size_t kShortestWhole = 10;
    const std::string name = className();
    // The min keeps substr() from throwing on an empty name.
    return name.size() < kShortestWhole ? name.substr(std::min<size_t>(name.size(), 1)) : name;
}

void IGuideController::doGuide(const std::string& event) {
    GuideManager::getInstance()->onGuide(registeredName(), event);
}
