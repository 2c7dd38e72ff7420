#pragma once

#include "screens/guild/PlayerMissionListLayer.h"

struct NetGuildMission;

// A mission of the day as its row shows it.
struct GuildMissionData {
    const NetGuildMission* design = nullptr;
    int totalCompleteNum = 0;
    std::vector<GuildMissionShare> shares; // the largest first
};

// The guild's missions of the day: what each asks, how far the members have come, and who has done
// most. It shows itself once the server has told of them.
class GuildMissionTableView : public ListLayer {
public:
    static GuildMissionTableView* create(int guildLevel) { return createRef<GuildMissionTableView>(guildLevel); }
    const char* className() const override { return "GuildMissionTableView"; }
    using ListLayer::init;
    bool init(int level);

    const GuildMissionData& getElemDataByIndex(int index) const { return missions[index]; }
    int getGuildLevel() const { return guildLevel; }

private:
    int itemCount() const override { return static_cast<int>(missions.size()); }
    ListCell* makeCell() override;

    void sendNetRequest();
    void loadGuildJson(const Json::Value& result);
    void initShowElem(int wanted);

    std::vector<GuildMissionData> missions; // in the order of the table
    int completed = 0;
    int guildLevel = 1;
};
