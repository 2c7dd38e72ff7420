/*
 * Shows a panel with a cancel and a confirm button over a dark veil, and lets the opener fill in
 * the rest. The opener is held weakly, so it may vanish while the dialog is open; confirming then
 * just closes it.
 */
#include "ui/dialogs/GuildPopLayer.h"

#include "core/ChessSound.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 180};
constexpr float kButtonFromMiddle = 98;
constexpr float kButtonHeight = 52;

} // namespace

GuildPopLayer* GuildPopLayer::create(EventDelegate* delegate, std::string background) {
    return createRef<GuildPopLayer>(delegate, std::move(background));
}

bool GuildPopLayer::init(EventDelegate* opener, std::string background) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    addChild(LayerColor::create(kVeil));
    panel = addPicture(this, background.empty() ? "img_ui/actor_info/bg52.png" : background, uiScreenCentre());
    // The panel is handed over before the two buttons exist, so the opener finds only the
    // background.
    if (opener) opener->SetPopLayerElement(panel);

    const float middle = middleOf(panel).x;
    addButton(panel, "cancel",
              {.picture = kBronzeButton, .captionPicture = "img_ui/text/text13.png", .sound = kCancelSound},
              {middle - kButtonFromMiddle, kButtonHeight}, [this] { removeFromParent(); });
    addButton(panel, "confirm", {.picture = kBrownButton, .captionPicture = "img_ui/text/text14.png"},
              {middle + kButtonFromMiddle, kButtonHeight}, [this] { confirm(); });
    closeOnTapOutside(this, panel);
    return true;
}

void GuildPopLayer::confirm() {
    // RunFunction may take this layer off the screen, so the reference keeps it alive until
    // removeFromParent has run.
    const RefPtr<Node> keep(this);
    if (delegate) delegate->RunFunction(1);
    removeFromParent();
}
