// Which part of a picture lies where, without what reaches outside the picture.
#pragma once

#include "engine/Renderer.h"

namespace engine {

// One axis of a part: a stretch of the node and the stretch of picture pixels on it.
struct PictureSpan {
    float from = 0, to = 0;
    float pixelFrom = 0, pixelTo = 0;

    // Cuts off what lies outside 0 to `limit` pixels; false when nothing is left.
    bool cut(float limit) {
        if (pixelTo <= pixelFrom || to <= from) return false;
        const float scale = (to - from) / (pixelTo - pixelFrom);
        if (pixelFrom < 0) {
            from -= pixelFrom * scale;
            pixelFrom = 0;
        }
        if (pixelTo > limit) {
            to -= (pixelTo - limit) * scale;
            pixelTo = limit;
        }
        return pixelTo > pixelFrom;
    }
};

// The corners of a part; y of the node grows upwards, pixels count from the top.
inline void buildCorners(const PictureSpan& x, const PictureSpan& y, const Texture2D& texture, const Color4B& color,
                         Vertex corners[4]) {
    const float width = static_cast<float>(texture.getPixelsWide()),
                height = static_cast<float>(texture.getPixelsHigh());
    const float left = x.pixelFrom / width, right = x.pixelTo / width;
    const float bottom = y.pixelFrom / height, top = y.pixelTo / height;
    corners[0] = {x.from, y.from, left, bottom, color};
    corners[1] = {x.to, y.from, right, bottom, color};
    corners[2] = {x.from, y.to, left, top, color};
    corners[3] = {x.to, y.to, right, top, color};
}

} // namespace engine
