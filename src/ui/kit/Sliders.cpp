#include "ui/kit/Sliders.h"

#include "ui/kit/Kit.h"

Slider* addSlider(Node* parent, const std::string& name, const SliderLook& look, const Vec2& place,
                  std::function<void(int)> onMove) {
    const auto file = [](const std::string& path) { return std::string(getRespath(path.c_str(), 0, 1)); };
    Slider* slider = uiAdd(parent, Slider::create(file(look.track), file(look.ball)), place);
    slider->loadProgressBarTexture(file(look.filling));
    slider->setName(name);
    slider->addEventListener([slider, onMove = std::move(onMove)](Ref*, Slider::EventType event) {
        if (event == Slider::EventType::ON_PERCENTAGE_CHANGED || event == Slider::EventType::ON_SLIDEBALL_DOWN)
            onMove(slider->getPercent());
    });
    return slider;
}
