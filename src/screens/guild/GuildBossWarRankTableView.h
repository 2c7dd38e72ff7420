#pragma once

#include "ui/kit/ListLayer.h"

struct GuildBossRankEntry {
    int rank = 0;
    int hurtHp = 0;
    std::string nickname;
    int warId = 0;
};

// Who has hurt the present boss of a guild's war, and what each place earns.
class GuildBossWarRankTableView : public ListLayer {
public:
    // result: of "getGuildBossAtkRank".
    static GuildBossWarRankTableView* create(const Json::Value& result, int warId) {
        return createRef<GuildBossWarRankTableView>(result, warId);
    }
    const char* className() const override { return "GuildBossWarRankTableView"; }
    using ListLayer::init;
    bool init(const Json::Value& result, int warId);
    // Null where the reply has left out a rank.
    const GuildBossRankEntry* getRankElemByIdx(int index) const;

private:
    void loadJsonData(const Json::Value& result, int warId);
    void initShowElem();
    int itemCount() const override { return static_cast<int>(entries.size()); }
    ListCell* makeCell() override;

    std::map<int, GuildBossRankEntry> entries; // by their rank, from 0
};
