#include "ui/kit/LoopingFigure.h"

namespace {

constexpr int kFirstStandingFrame = 6, kLastStandingFrame = 7;

} // namespace

Sprite* loopingFigure(const std::string& sheet, int firstFrame, int lastFrame, float frameSeconds) {
    Sprite* figure = Sprite::create();
    Texture2D* texture = ITools::getInstance()->getTextureWithPath(sheet);
    if (!texture) return figure;
    const float side = texture->getContentSize().width;
    std::vector<SpriteFrame*> frames;
    for (int frame = firstFrame; frame <= lastFrame; ++frame)
        frames.push_back(
            SpriteFrame::createWithTexture(texture, Rect(0, static_cast<float>(frame) * side, side, side)));
    figure->setSpriteFrame(frames.front());
    figure->runAction(RepeatForever::create(Animate::create(Animation::create(frames, frameSeconds))));
    return figure;
}

Sprite* standingFigure(int imageId) {
    return loopingFigure(Fmt("img/UnitS/%d_1_spc.png", imageId), kFirstStandingFrame, kLastStandingFrame);
}
