// Pictures in memory.
#pragma once

#include <string>
#include <vector>

#include "engine/Ref.h"

namespace engine {

// A decoded picture: rows from the top, straight alpha.
class Image : public Ref {
public:
    // PNG or JPEG; null when the bytes are neither or damaged.
    static Image* decode(const void* bytes, size_t length);
    // Null when missing or damaged.
    static Image* createWithFile(const std::string& path);
    static Image* create(int width, int height, std::vector<uint8_t> rgba);

    int getWidth() const { return width; }
    int getHeight() const { return height; }
    // 4 with alpha, else 3 bytes a pixel.
    int getBytesPerPixel() const { return bytesPerPixel; }
    bool hasAlpha() const { return bytesPerPixel == 4; }
    const std::vector<uint8_t>& getData() const { return data; }
    bool savePNG(const std::string& path) const;

private:
    int width = 0, height = 0, bytesPerPixel = 4;
    std::vector<uint8_t> data;
};

} // namespace engine
