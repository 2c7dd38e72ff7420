// Picture files on their way to the graphics card.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// Rows from the top, four bytes a pixel.
struct Pixels {
    int width = 0, height = 0;
    bool hasAlpha = false; // the file has an alpha channel
    std::vector<uint8_t> rgba;
};

// PNG or JPEG, to straight alpha; false when the bytes are neither or damaged. Any thread may call it.
bool decodePicture(const void* bytes, size_t length, Pixels* pixels);

struct Coverage {
    bool opaque = false, blank = true;
};

// Multiplies colours by their alpha; tells whether all pixels are opaque, or all blank. `to` may be `from`.
Coverage premultiply(const uint8_t* from, uint8_t* to, size_t pixels);

// Pictures that other threads decode while their screen is being built. For the main thread.
class PictureLoader {
public:
    struct Picture {
        Pixels pixels; // premultiplied; empty when the file is missing or damaged
        Coverage coverage;
    };

    // Tells the size at once. False when the file does not begin as a picture does.
    static bool begin(const std::string& path, int* width, int* height);
    // Waits for the picture, or decodes it here when no thread has begun.
    static Picture take(const std::string& path);
    // Nobody will take it.
    static void drop(const std::string& path);
};

} // namespace engine
