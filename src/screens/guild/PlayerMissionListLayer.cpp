/*
 * Lists what members have done for a guild mission, as a nickname and a percentage. The layer owns
 * the shares; a cell keeps a plain pointer to the layer and asks it for the share of its row when
 * shown. The percentage comes from guildMissionTarget, which gives the whole, and
 * missionShareText, which divides by it.
 */
#include "screens/guild/PlayerMissionListLayer.h"

#include "data/GuildRules.h"
#include "screens/guild/GuildRoom.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kRow{280, 32};

class PlayerMissionListCell : public ListCell {
public:
    using ListCell::init;
    bool init(const PlayerMissionListLayer* owner) {
        list = owner;
        name = addLabel(this, "", {.size = 16, .color = kGuildText, .anchor = kAtLeft}, {17, 16});
        progress = addLabel(this, "", {.size = 16, .color = kGuildText, .anchor = kAtRight}, {245, 16});
        addPicture(this, "img_ui/guild/task/line_1.png", {125, 0});
        return true;
    }
    void show(int index) override {
        const GuildMissionShare& share = list->getShare(index);
        const NetGuildMission* mission = vxData->m_mNetGuildMission[share.no];
        name->setString(share.nickName);
        // With no mission under that number per_member counts as 0 and the target falls to 1, so a
        // num of 1 or more reads 100.0%.
        progress->setString(
            missionShareText(share.num, guildMissionTarget(share.no, mission ? mission->per_member : 0, share.iLv)));
    }

private:
    const PlayerMissionListLayer* list = nullptr;
    Label *name = nullptr, *progress = nullptr;
};

} // namespace

// Except for kSharedGuildMission the target grows with the members the level allows, not with
// those the guild has: 10 a head with room for 30 makes 300. The floor of 1 keeps missionShareText
// from dividing by 0.
int guildMissionTarget(int no, int perMember, int guildLevel) {
    return std::max(no == kSharedGuildMission ? perMember : perMember * guildCapsOf(guildLevel).members, 1);
}

// 30 of 400 gives 7.5%, and 500 of 400 is cut to 100.0%.
std::string missionShareText(int done, int target) {
    const float share = static_cast<float>(done) / static_cast<float>(target);
    return Fmt("%.1f%%", std::min(share, 1.0f) * 100);
}

bool PlayerMissionListLayer::init(std::vector<GuildMissionShare> listed) {
    if (!ListLayer::init()) return false;
    shares = std::move(listed);
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, "img_ui/guild/task/frame_2.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, "img_ui/guild/task/text_3.png", {width / 2, height - 25});
    Sprite* header = addPicture(panel, "img_ui/guild/task/cont_6.png", {width / 2, height - 65});
    for (const auto& [key, x] : {std::pair("chengyuan", 45.0f), {"wanchengdu", 224.0f}})
        addLabel(header, LL(key), {.size = 18, .color = {255, 255, 126}}, {x, middleOf(header).y});
    addList(panel, {.view = {kRow.width, 320}, .cell = kRow, .emptyText = "noMissionShares"}, {10, 6});
    closeOnTapOutside(this, panel);
    return true;
}

ListCell* PlayerMissionListLayer::makeCell() { return createRef<PlayerMissionListCell>(this); }
