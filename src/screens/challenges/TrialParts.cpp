/*
 * Supplies the pieces that trial screens are put together from: the window with its layers, the
 * corner buttons, and the labels for name and floor. The functions keep no state; what they create
 * hangs on the node passed in.
 */
#include "screens/challenges/TrialParts.h"

#include "model/TrialData.h"
#include "screens/challenges/TrialReduceLayer.h"

Sprite* addTrialWindow(Node* screen, const std::function<void(Sprite*)>& addPages) {
    screen->addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* window = addPicture(screen, "img_ui/shilian/bg_1.png", uiScreenCentre());
    // Runs once, before this function returns. The pages go in ahead of the title and so lie
    // beneath it, while the frame, a later child of the screen, covers the whole window.
    addPages(window);
    const Size size = window->getContentSize();
    Sprite* title = addPicture(window, "img_ui/shilian/cont_2.png", {size.width, size.height}, kAtTopRight);
    addCentred(title, uiPicture("img_ui/shilian/text_3.png"));
    addPicture(screen, "img_ui/shilian/frame_1_up.png", uiScreenCentre());
    return window;
}

void addTrialCorner(Node* screen, Sprite* window, float rulesFromRight, int closeSound) {
    const Size size = window->getContentSize();
    // Closing removes the whole screen, not just the window that holds the button.
    addButton(window, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = closeSound},
              {size.width - 8, size.height - 12}, [screen] { screen->removeFromParent(); });
    addButton(window, "rules", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopRight},
              {size.width - rulesFromRight, size.height - 60}, [] { openScreen(TrialReduceLayer::create()); });
}

Label* addTrialName(Node* parent, const std::string& name, float size, const Vec2& place) {
    return addLabel(parent, name,
                    {.size = size, .color = {243, 199, 120}, .outline = Color4B(50, 33, 2, 255), .anchor = kAtTop},
                    place);
}

Label* addTrialFloor(Node* parent, const Vec2& place) {
    // Starts empty; trialFloorText gives the text once a trial is known.
    return addLabel(parent, "", {.size = 16, .outline = Color4B(17, 17, 17, 255), .anchor = kAtTop}, place);
}

std::string trialFloorText(const TrialBase& trial) {
    return LF("dangqiancengshu", TrialData::getInstance()->getCurWarSum(trial.id), trial.floor);
}
