#pragma once

#include "ui/kit/ListLayer.h"

// What one member has done for a mission of his guild.
struct GuildMissionShare {
    int no = 0;  // of the mission
    int num = 0; // how much
    std::string nickName, playerCode;
    int iLv = 1; // of the guild
};

// How much the members of a guild of that level do together; never below 1.
int guildMissionTarget(int no, int perMember, int guildLevel);
// A share of the target, at most the whole.
std::string missionShareText(int done, int target);

// Who has done how much for one mission. A tap beside it closes it.
class PlayerMissionListLayer : public ListLayer {
public:
    static PlayerMissionListLayer* create(std::vector<GuildMissionShare> shares) {
        return createRef<PlayerMissionListLayer>(std::move(shares));
    }
    const char* className() const override { return "PlayerMissionListLayer"; }
    using ListLayer::init;
    bool init(std::vector<GuildMissionShare> listed);

    const GuildMissionShare& getShare(int index) const { return shares[index]; }

private:
    int itemCount() const override { return static_cast<int>(shares.size()); }
    ListCell* makeCell() override;

    std::vector<GuildMissionShare> shares;
};
