// Bars that fill.
#pragma once

#include <string>

#include "engine/Texture2D.h"
#include "engine/Widget.h"

namespace engine {

// Percent, clamped to 0 and 100.
class LoadingBar : public Widget {
public:
    // The side at which the bar is anchored: LEFT grows from the left edge to the right, RIGHT the
    // other way.
    enum class Direction { LEFT, RIGHT };
    static LoadingBar* create(const std::string& path = "", float percent = 0);
    bool init() override;
    void loadTexture(const std::string& path);
    void setPercent(float value);
    float getPercent() const { return percent; }
    void setDirection(Direction value);
    Size getVirtualRendererSize() const override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

protected:
    Widget* createCloned() const override { return LoadingBar::create(); }
    void copyFrom(const Widget* model) override;

private:
    RefPtr<Texture2D> texture;
    // The path last given to loadTexture, copied to clones together with the texture.
    std::string file;
    // Stays between 0 and 100, as setPercent clamps it; draw divides it by 100.
    float percent = 0;
    Direction direction = Direction::LEFT;
};

} // namespace engine
