#include "ui/kit/Stepper.h"

#include "ui/kit/Kit.h"

Label* addStepper(Node* panel, const Vec2& place, const std::function<void(int)>& onStep) {
    constexpr float kReach = 30, kScale = 0.8f;
    const auto addStep = [&](const char* name, const char* picture, int step) {
        addButton(panel, name, {.picture = picture, .press = Press::tint},
                  place + Vec2(kReach * static_cast<float>(step), 0), [onStep, step] { onStep(step); })
            ->setScale(kScale);
    };
    addStep("minus", "img_ui/actor_info/menu_btn30.png", -1);
    addStep("plus", "img_ui/actor_info/menu_btn31.png", 1);
    return addLabel(panel, "", {.size = 14}, place);
}
