/*
 * Lets the player step a count between 0 and a maximum and hands it to a callback. Each tap on the
 * stepper goes through change(), which moves the count and rewrites both labels; cancel and close
 * remove the dialog without calling back.
 */
#include "screens/event_wars/ShowActivityWarPopLayer.h"

#include "ui/kit/Kit.h"
#include "ui/kit/Stepper.h"

bool ShowActivityWarPopLayer::init(int most, int price, std::function<void(int)> confirmed) {
    if (!YxLayer::init()) return false;
    maxCount = most;
    unitPrice = price;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, "img_ui/event/secret/star_shop.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addLabel(panel, LL("tishi"), {.size = 22, .color = {245, 242, 196}}, {width / 2, height - 24});
    infoLab = addLabel(panel, LL("buystar2"), {}, {width / 2, height - 86});
    slideLab = addStepper(panel, {width / 2, height / 2 - 12}, [this](int step) { change(step); });
    slideLab->setString("0");
    const auto close = [this] { removeFromParent(); };
    addButton(panel, "close", {.picture = kCross, .sound = kCloseSound}, {width - 26, height - 24}, close);
    addButton(panel, "cancel", {.picture = kBronzeButton, .caption = LL("cancel"), .sound = kCloseSound},
              {width / 2 - 90, 42}, close);
    addButton(panel, "confirm", {.picture = kBrownButton, .caption = LL("confirm")}, {width / 2 + 90, 42},
              [this, confirmed = std::move(confirmed)] {
                  // Removing the layer may drop its last reference, and with it the button that
                  // owns this lambda. The extra reference keeps buyCount and the callback alive
                  // until the call is over. A count of 0 is passed on too.
                  const RefPtr<Node> keep(this);
                  removeFromParent();
                  confirmed(buyCount);
              });
    return true;
}

void ShowActivityWarPopLayer::change(int step) {
    // Needs maxCount of at least 0. With a maximum of 5, a step of 10 from 4 stops at 5, and a
    // step of -1 from 0 stays at 0.
    buyCount = std::clamp(buyCount + step, 0, maxCount);
    slideLab->setString(std::to_string(buyCount));
    // The text takes the total, the count and the unit price in this order: 3 stars at 20 each
    // give 60, 3, 20.
    infoLab->setString(buyCount ? Fmt(LL("buystar1"), buyCount * unitPrice, buyCount, unitPrice)
                                : std::string(LL("buystar2")));
}
