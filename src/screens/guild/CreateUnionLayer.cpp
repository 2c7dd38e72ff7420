/*
 * Gathers a name and a badge for a new guild and hands both to the opener once the question about
 * the price is answered. This layer serves as the delegate of the two dialogs it opens: the badge
 * picker answers in updateRTDate, the price question is filled in SetPopLayerElement and answered
 * in RunFunction. The chosen badge waits in a field, while the name is read from its box at the
 * confirmed answer.
 */
#include "screens/guild/CreateUnionLayer.h"

#include "data/GuildRules.h"
#include "screens/guild/GuildRoom.h"
#include "screens/guild/SetGuildBadgeLayer.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kTitle = "img_ui/guild/creat/creat_text9.png";

} // namespace

bool CreateUnionLayer::init(EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* panel = addPicture(this, "img_ui/actor_info/bg52.png", uiScreenCentre());
    const float middle = middleOf(panel).x, top = panel->getContentSize().height;
    Sprite* title = addPicture(panel, kTitle, {middle, top - 26}, kAtTop);

    // Height of the badge row, measured down from the top, so a taller title picture pushes badge,
    // caption and name box down together. The three buttons keep their own heights.
    const float line = top - 104 - title->getContentSize().height;
    badgeIcon = addPicture(panel, guildBadgePicture(badge), {170, line});
    Sprite* caption = addPicture(panel, "img_ui/guild/creat/creat_text11.png", {270, line + 18}, kAtTopLeft);
    nameBox = addTextBox(panel, "name",
                         {.picture = "img_ui/guild/creat/creat_cont4.png",
                          .hint = LL("qsrjtmc"),
                          .hintColor = Color4B(102, 102, 102, 255),
                          .anchor = kAtTopLeft},
                         {268, line - caption->getContentSize().height - 2});
    addGuildButton(panel, "badge", "img_ui/guild/creat/creat_btn1.png", "img_ui/guild/creat/creat_text10.png",
                   {170, line - 67},
                   [this] { openScreen(SetGuildBadgeLayer::create(this, SetGuildBadgeLayer::kNoGuild)); });
    addButton(panel, "cancel",
              {.picture = kBronzeButton, .captionPicture = "img_ui/text/text13.png", .sound = kCancelSound},
              {middle - 98, 52}, [this] { removeFromParent(); });
    addGuildButton(panel, "confirm", kBrownButton, "img_ui/text/text14.png", {middle + 98, 52},
                   [this] { openScreen(GuildPopLayer::create(this, "")); });
    return true;
}

void CreateUnionLayer::updateRTDate(int chosenBadge) {
    badge = chosenBadge;
    uiSetPicture(badgeIcon, guildBadgePicture(badge));
}

void CreateUnionLayer::SetPopLayerElement(Sprite* panel) { askForGold(panel, kTitle, "cjjtxyxh", kGuildPrice); }

void CreateUnionLayer::RunFunction(int answer) {
    // An answer other than 1 leaves the layer open, with name and badge as they were.
    if (answer != 1) return;
    Json::Value founding;
    founding["name"] = nameBox->getText();
    founding["badge"] = badge;
    // The opener may drop this layer during the callback, so this reference keeps it alive until
    // removeFromParent has run.
    const RefPtr<Node> keep(this);
    if (EventDelegate* opener = delegate) opener->childCallBack(founding);
    removeFromParent();
}
