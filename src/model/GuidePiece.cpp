/*
 * Holds one guide's conditions for starting and its steps, numbered from 0 in the order of the
 * table. checkCanPlay compares the conditions with an event and the player's progress. After the
 * start, checkNextStep moves on by one step for an event that fits, and tells GuideDataModel when
 * there is none left.
 */
#include "model/GuidePiece.h"

#include "model/GuideDataModel.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/PassInfoTool.h"
#include "model/PlayerInfo.h"

GuidePiece::GuidePiece(const Json::Value& guide)
    : guideId(jsonInt(guide, "guide_id")), guideName(jsonText(guide, "guide_name")),
      fatherGuide(jsonInt(guide, "father_guide")), triggerLayer(jsonText(guide, "trigger_layer")),
      triggerPlace(jsonText(guide, "trigger_place")), triggerLevel(jsonInt(guide, "trigger_level")),
      triggerWarId(jsonInt(guide, "trigger_warId")), triggerSpecial(jsonInt(guide, "trigger_special")) {
    const Json::Value& list = jsonMember(guide, "step_list");
    if (!list.isArray()) return;
    for (const Json::Value& step : list) addStep(step);
}

void GuidePiece::addStep(const Json::Value& step) {
    auto& added = steps[static_cast<int>(steps.size())];
    added = std::make_unique<GuideStep>();
    added->loadJson(step);
}

bool GuidePiece::checkCanPlay(const std::string& className, const std::string& place) const {
    // A triggerWarId of 0 drops the condition on isFirstPass.
    return triggerLayer == className && triggerPlace == place && history->playerInfo->getMasterLv() >= triggerLevel &&
           (triggerWarId == 0 || PassInfoTool::getInstance()->isFirstPass(triggerWarId));
}

bool GuidePiece::checkNextStep(const std::string& className, const std::string& place) {
    // Looks one ahead, so currentStep has to be -1 for step 0 to come up. With steps 0 to 2 and
    // currentStep at 2, place 3 is missing and the guide is at its end.
    const auto next = steps.find(currentStep + 1);
    if (next == steps.end()) {
        // The last step stays until the player is done with it, whatever opens and closes meanwhile.
        if (className == GuideStep::kAtOnceClass) GuideDataModel::getInstance()->endPiece();
        return false;
    }
    if (!next->second->onTrigger(className, place)) return false;
    // Moves on only once the trigger fits; until then the current step stays and the same next one
    // is tried with the next event.
    currentStep = next->first;
    next->second->initDialogue();
    return true;
}

GuideStep* GuidePiece::getCurrentStep() const {
    const auto found = steps.find(currentStep);
    return found == steps.end() ? nullptr : found->second.get();
}
