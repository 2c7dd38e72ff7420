#pragma once

#include "screens/campaign/DailyStagesPopUp.h"

// The stages of one map of the arms challenge, each with the job classes that it asks for.
class ArmsChallengeInfoLayer : public DailyStagesPopUp {
public:
    static constexpr const char* kClosed = "ARMSCHALLENGE_INFO_CLOSE"; // a notification

    static ArmsChallengeInfoLayer* create(int mapId) { return createRef<ArmsChallengeInfoLayer>(mapId); }
    const char* className() const override { return "ArmsChallengeInfoLayer"; }

    using YxLayer::init;
    bool init(int shownMapId);

private:
    void finishRow(Node* ground, const NetWarInfo& war) override;
    void chooseTeam(int warId) override;
};
