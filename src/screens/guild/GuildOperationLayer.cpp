/*
 * Shows a column of four buttons: three replace this menu with an editor, the fourth opens a
 * question on top of it. The editors are handed the opener rather than this layer, because open()
 * takes the menu away as soon as the next screen is up. Dissolving leaves the menu in place, since
 * GuildPopLayer is given this layer to fill its panel through SetPopLayerElement and to bring the
 * answer to RunFunction.
 */
#include "screens/guild/GuildOperationLayer.h"

#include "screens/guild/GuildRoom.h"
#include "screens/guild/SetGuildBadgeLayer.h"
#include "screens/guild/SetGuildNoticeLayer.h"
#include "screens/guild/SetJoinConditionLayer.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/kit/Kit.h"

bool GuildOperationLayer::init(EventDelegate* hall, const Json::Value& guildData) {
    if (!YxLayer::init()) return false;
    opener = hall;
    guild = guildData;
    addChild(LayerColor::create({0, 0, 0, 180}));
    Sprite* frame = addPicture(this, "img_ui/guild/guild/sub_interface/frame_1.png", uiScreenCentre());
    closeOnTapOutside(this, frame);

    const struct {
        const char *name, *caption;
        std::function<void()> onTap;
    } entries[] = {
        {"badge", "genghuanhuizhang",
         [this] { open(SetGuildBadgeLayer::create(opener.get(), jsonInt(guild, "iBadge"))); }},
        {"notice", "xiugaigonggao",
         [this] { open(SetGuildNoticeLayer::create(opener.get(), jsonText(guild, "noticeS"))); }},
        {"condition", "jiarutiaojian", [this] { open(SetJoinConditionLayer::create(opener.get(), guild)); }},
        {"dissolve", "jiesanjuntuan", [this] { openScreen(GuildPopLayer::create(this, "")); }},
    };
    // Places count down from the frame's top edge: the first button is 64 below it, the fourth 64
    // + 3 * 58 = 238.
    Vec2 place{middleOf(frame).x, frame->getContentSize().height - 64};
    for (const auto& entry : entries) {
        addButton(frame, entry.name,
                  {.picture = "img_ui/guild/guild/sub_interface/btn_1.png",
                   .caption = LL(entry.caption),
                   .text = {.size = 22, .color = kGuildText}},
                  place, entry.onTap);
        place.y -= 58;
    }
    return true;
}

void GuildOperationLayer::open(Layer* next) {
    openScreen(next);
    // This comes last because it can destroy the layer; nothing after it may touch a member.
    removeFromParent();
}

void GuildOperationLayer::SetPopLayerElement(Sprite* panel) {
    const Vec2 top{middleOf(panel).x, panel->getContentSize().height};
    addPicture(panel, "img_ui/guild/member/text_11.png", top - Vec2(0, 28), kAtTop);
    addLabel(panel, LL("sfqdjsjt"), {.size = 20, .anchor = kAtTop}, top - Vec2(0, 95));
}

void GuildOperationLayer::RunFunction(int answer) {
    Json::Value report;
    report["type"] = "dissolution";
    // The weak reference gives null once the hall is gone, and then nothing is reported. Any
    // answer but 1 leaves the guild as it is.
    EventDelegate* hall = opener;
    if (answer == 1 && hall) hall->childCallBack(report, this);
}
