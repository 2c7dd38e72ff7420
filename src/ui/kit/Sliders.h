// Sliders that are built in code.
#pragma once

struct SliderLook {
    std::string track;
    std::string filling;
    std::string ball = "img_ui/actor_info/slide_ball.png";
};

// onMove hears the value when a finger takes the ball or moves it, not when code sets it.
Slider* addSlider(Node* parent, const std::string& name, const SliderLook& look, const Vec2& place,
                  std::function<void(int)> onMove);
