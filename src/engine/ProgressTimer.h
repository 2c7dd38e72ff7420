// Pictures shown in part.
#pragma once

#include "engine/Node.h"
#include "engine/Sprite.h"

namespace engine {

// A part of a picture by percent: a pie that opens clockwise from the top, or a bar
// that grows from its midpoint along the change rate.
class ProgressTimer : public Node {
public:
    enum class Type { RADIAL, BAR };
    static ProgressTimer* create(Sprite* sprite);
    bool init(Sprite* sprite);
    void setType(Type value) { type = value; }
    Type getType() const { return type; }
    void setPercentage(float value);
    float getPercentage() const { return percentage; }
    // Fractions of the picture; (0, 0) is the lower left.
    void setMidpoint(const Vec2& value) { midpoint = value; }
    void setBarChangeRate(const Vec2& value) { changeRate = value; }
    void setReverseDirection(bool on) { reversed = on; }
    void setSprite(Sprite* sprite);
    Sprite* getSprite() const { return sprite; }
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    struct Picture;
    void drawPart(Renderer* renderer, const Transform& transform, const Picture& picture,
                  std::vector<Vec2> corners) const;
    void drawPie(Renderer* renderer, const Transform& transform, const Picture& picture) const;
    void drawBar(Renderer* renderer, const Transform& transform, const Picture& picture) const;

    RefPtr<Sprite> sprite;
    Type type = Type::RADIAL;
    float percentage = 0;
    Vec2 midpoint{0.5f, 0.5f};
    Vec2 changeRate{1, 1};
    bool reversed = false;
};

} // namespace engine
