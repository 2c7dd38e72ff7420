#pragma once

#include "screens/campaign/DailyStagesPopUp.h"

// A notification.
inline constexpr const char* kDailyInfoClosed = "DAILY_INFO_CLOSE";

// The stages of one daily map, to fight or to sweep, and its tries, of which gold buys more.
class DailyInfoLayer : public DailyStagesPopUp {
public:
    static DailyInfoLayer* create(int mapId) { return createRef<DailyInfoLayer>(mapId); }
    const char* className() const override { return "DailyInfoLayer"; }

    using YxLayer::init;
    bool init(int shownMapId);
    void reloadWarCnt() override;

private:
    void finishRow(Node* ground, const NetWarInfo& war) override;
    void chooseTeam(int warId) override;
    void offerTry();
};
