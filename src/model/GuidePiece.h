#pragma once

#include "model/GuideStep.h"

// A guide of the tutorial: what starts it, and its steps in their order.
class GuidePiece {
public:
    explicit GuidePiece(const Json::Value& guide);

    void addStep(const Json::Value& step);
    bool checkCanPlay(const std::string& className, const std::string& place) const;
    // Whether the next step began with that event. Ends the guide when the last one is over.
    bool checkNextStep(const std::string& className, const std::string& place);
    GuideStep* getCurrentStep() const; // null before the first
    void initCurrentStep() { currentStep = -1; }
    bool isEnded() const { return currentStep == static_cast<int>(steps.size()) - 1; }

    int guideId = 0;
    std::string guideName;
    int fatherGuide = 0; // to be finished before, 0 none
    std::string triggerLayer;
    std::string triggerPlace;
    int triggerLevel = 0;
    int triggerWarId = 0;
    int triggerSpecial = 0;
    std::map<int, std::unique_ptr<GuideStep>> steps;
    int currentStep = -1;
};
