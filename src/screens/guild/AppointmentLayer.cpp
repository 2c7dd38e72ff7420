/*
 * Lets the player pick a guild position for the named member and hands the choice to the opener.
 * The chosen position is the only state: choose() stores it and marks its button, and confirm()
 * puts it into a report for childCallBack().
 */
#include "screens/guild/AppointmentLayer.h"

#include "data/GuildRules.h"
#include "screens/guild/GuildMemberTableView.h"
#include "screens/guild/GuildRoom.h"
#include "ui/kit/Kit.h"

bool AppointmentLayer::init(const std::string& nickname, int position, EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    addChild(LayerColor::create({0, 0, 0, 180}));
    Sprite* frame = addPicture(this, "img_ui/guild/guild/sub_interface/frame_1.png", uiScreenCentre());
    const Vec2 top{middleOf(frame).x, frame->getContentSize().height};
    addSentence(frame, "renming", nickname, "dezhiwu", top - Vec2(0, 30));

    Sprite* list = addPicture(frame, "img_ui/guild/member/cont_2.png", top - Vec2(0, 52), kAtTop);
    Vec2 place{middleOf(list).x, list->getContentSize().height - 27};
    // Runs through the positions as consecutive numbers, each being both the button's key and the
    // value reported.
    for (int each = kGuildLeader; each <= kGuildMember; ++each) {
        // Only the pressed and the chosen one show their ground.
        positions[each] = addButton(list, Fmt("position%d", each),
                                    {.picture = "img_ui/guild/member/selected_off.png",
                                     .pressedPicture = "img_ui/guild/member/selected.png",
                                     .disabledPicture = "img_ui/guild/member/selected.png",
                                     .caption = guildPositionName(each),
                                     .text = {.size = 26},
                                     .press = Press::none},
                                    place, [this, each] { choose(each); });
        place.y -= 50;
    }
    // Follows the loop because choose() can only mark buttons that are already in the map.
    choose(position);
    addGuildButton(frame, "confirm", "img_ui/guild/member/btn_1.png", "img_ui/guild/member/text_12.png", {top.x, 36},
                   [this] { confirm(); });
    closeOnTapOutside(this, frame);
    return true;
}

void AppointmentLayer::choose(int position) {
    chosen = position;
    // The chosen button is disabled, which gives it the highlighted picture and keeps it from
    // being tapped again.
    for (const auto& [each, button] : positions) button->setEnabled(each != chosen);
}

void AppointmentLayer::confirm() {
    Json::Value report;
    report["type"] = "Appointment";
    report["Appointment"] = chosen;
    // The opener may remove this layer during the call; the extra reference keeps it alive until
    // the removal below is done.
    const RefPtr<Node> keep(this);
    if (EventDelegate* opener = delegate) opener->childCallBack(report);
    removeFromParent();
}
