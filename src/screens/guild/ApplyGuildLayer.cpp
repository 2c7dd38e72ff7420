/*
 * Shows a dimmed notice with a title, one line of text and a confirm button that removes it.
 */
#include "screens/guild/ApplyGuildLayer.h"

#include "screens/guild/GuildRoom.h"
#include "ui/kit/Kit.h"

bool ApplyGuildLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create({0, 0, 0, 180}));
    Sprite* panel = addPicture(this, "img_ui/actor_info/bg52.png", uiScreenCentre());
    const Vec2 top{middleOf(panel).x, panel->getContentSize().height};
    Sprite* title = addPicture(panel, "img_ui/guild/creat/creat_text9.png", top - Vec2(0, 26), kAtTop);
    // Hangs below the title by the title's own height, so a taller title picture pushes the text
    // down instead of covering it.
    addLabel(panel, LL("ghsqytjqdd"), {.size = 20, .color = kGuildText, .anchor = kAtTop},
             top - Vec2(0, 70 + title->getContentSize().height));
    addButton(panel, "confirm",
              {.picture = kBrownButton, .captionPicture = "img_ui/text/text14.png", .sound = kCloseSound}, {top.x, 52},
              [this] { removeFromParent(); });
    return true;
}
