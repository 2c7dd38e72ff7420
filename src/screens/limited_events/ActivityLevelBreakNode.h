#pragma once

#include "screens/limited_events/ActivityLevelChildNode.h"

class AcBreakData;
class SeidElemSprite;

// The panel of the levels that break battle arrays. It shows the effect of the current war, and changes it and the
// enemies for a price.
class ActivityLevelBreakNode : public ActivityLevelChildNode {
public:
    ActivityLevelBreakNode() : ActivityLevelChildNode(AC_BREAK, "ActivityLevelBreakNode.csb") {}
    const char* className() const override { return "ActivityLevelBreakNode"; }

    void updateShow() override;
    void onClickBattle() override;
    void onClickReset();
    void callBackConfirm() override { sendResetRequest(); }

protected:
    void initElemShow() override;

private:
    AcBreakData& breakData() const;
    void sendResetRequest();

    Widget* resetButton = nullptr;
    Node* seidPanel = nullptr;
    SeidElemSprite* seidSprite = nullptr;
    Text *seidNameText = nullptr, *seidDescribeText = nullptr, *seidTargetText = nullptr;
};
