/*
 * Turns PNG and JPEG bytes into pixels and writes pictures back as PNG. decodePicture() picks the
 * decoder by the signature, and both decoders fill Pixels with four bytes a pixel, rows from the
 * top without gaps. Image::decode() then drops the alpha of pictures that have none, so an Image
 * holds three or four bytes a pixel, and savePNG() chooses its format by that.
 */
#include "engine/Image.h"

#include <SDL_image.h>
#include <png.h>

#include "engine/FileUtils.h"
#include "engine/Log.h"
#include "engine/PictureFile.h"

namespace engine {

namespace {

// Larger pictures are damaged headers, not pictures.
constexpr unsigned kLargestSide = 16384;

bool decodePNG(const void* bytes, size_t length, Pixels* pixels) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, bytes, length)) return false;
    // Checked before the buffer is sized from the header; the largest picture allowed still needs
    // 1 GiB at four bytes a pixel.
    if (png.width > kLargestSide || png.height > kLargestSide) {
        png_image_free(&png);
        return false;
    }
    // Has to be read before the next line replaces the format of the file with the one wanted for
    // the output.
    pixels->hasAlpha = png.format & PNG_FORMAT_FLAG_ALPHA;
    png.format = PNG_FORMAT_RGBA;
    pixels->width = static_cast<int>(png.width);
    pixels->height = static_cast<int>(png.height);
    pixels->rgba.resize(PNG_IMAGE_SIZE(png));
    const bool read = png_image_finish_read(&png, nullptr, pixels->rgba.data(), 0, nullptr);
    png_image_free(&png);
    return read;
}

// The caller owns the returned surface and frees it. Null means that the bytes are no JPEG or that
// decoding or conversion failed.
SDL_Surface* loadJPEG(const void* bytes, size_t length) {
    // The library looks for its decoder at the first picture, which two threads may not do at once.
    static const int ready = IMG_Init(IMG_INIT_JPG);
    SDL_RWops* stream = ready ? SDL_RWFromConstMem(bytes, static_cast<int>(length)) : nullptr;
    SDL_Surface* loaded = stream && IMG_isJPG(stream) ? IMG_LoadJPG_RW(stream) : nullptr;
    if (stream) SDL_RWclose(stream);
    // decodeJPEG() steps three bytes a pixel, so surfaces of another format are converted first,
    // and the original is freed even if that fails.
    if (!loaded || loaded->format->format == SDL_PIXELFORMAT_RGB24) return loaded;
    SDL_Surface* rgb = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGB24, 0);
    SDL_FreeSurface(loaded);
    return rgb;
}

bool decodeJPEG(const void* bytes, size_t length, Pixels* pixels) {
    SDL_Surface* rgb = loadJPEG(bytes, length);
    if (!rgb) return false;
    pixels->width = rgb->w;
    pixels->height = rgb->h;
    pixels->hasAlpha = false;
    pixels->rgba.resize(static_cast<size_t>(rgb->w) * rgb->h * 4);
    uint8_t* to = pixels->rgba.data();
    for (int y = 0; y < rgb->h; ++y) {
        // Rows may be padded, so each one starts at a multiple of the pitch: 5 pixels take 15
        // bytes, but the pitch may be 16.
        const uint8_t* from = static_cast<const uint8_t*>(rgb->pixels) + static_cast<size_t>(y) * rgb->pitch;
        for (int x = 0; x < rgb->w; ++x, from += 3, to += 4) {
            // On a little-endian machine this lands in memory as red, green, blue, 255; the colour
            // 10, 20, 30 becomes the bytes 10, 20, 30, 255.
            const uint32_t pixel =
                0xff000000u | static_cast<uint32_t>(from[2]) << 16 | static_cast<uint32_t>(from[1]) << 8 | from[0];
            std::memcpy(to, &pixel, 4);
        }
    }
    SDL_FreeSurface(rgb);
    return true;
}

std::vector<uint8_t> withoutAlpha(const std::vector<uint8_t>& rgba) {
    std::vector<uint8_t> rgb(rgba.size() / 4 * 3);
    for (size_t from = 0, to = 0; from < rgba.size(); from += 4, to += 3) std::memcpy(&rgb[to], &rgba[from], 3);
    return rgb;
}

} // namespace

bool decodePicture(const void* bytes, size_t length, Pixels* pixels) {
    // The signature of a PNG is 8 bytes long, and the comparison below reads all of them.
    if (!bytes || length < 8) return false;
    const bool isPNG = png_sig_cmp(static_cast<png_const_bytep>(bytes), 0, 8) == 0;
    return (isPNG ? decodePNG(bytes, length, pixels) : decodeJPEG(bytes, length, pixels)) && pixels->width > 0 &&
           pixels->height > 0;
}

Image* Image::decode(const void* bytes, size_t length) {
    Pixels pixels;
    if (!decodePicture(bytes, length, &pixels)) return nullptr;
    Image* image =
        create(pixels.width, pixels.height, pixels.hasAlpha ? std::move(pixels.rgba) : withoutAlpha(pixels.rgba));
    // create() leaves the value at 4, so it is corrected here to match the data stored above.
    image->bytesPerPixel = pixels.hasAlpha ? 4 : 3;
    return image;
}

Image* Image::createWithFile(const std::string& path) {
    std::string bytes;
    if (!FileUtils::getInstance()->readFile(path, &bytes)) return nullptr;
    return decode(bytes.data(), bytes.size());
}

// Expects four bytes for each pixel. The image is autoreleased, so whoever wants to keep it must
// retain it.
Image* Image::create(int width, int height, std::vector<uint8_t> rgba) {
    Image* image = new Image();
    image->autorelease();
    image->width = width;
    image->height = height;
    image->data = std::move(rgba);
    return image;
}

bool Image::savePNG(const std::string& path) const {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(width);
    png.height = static_cast<png_uint_32>(height);
    png.format = hasAlpha() ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    // An upper bound for the buffer. Writing replaces it with the true size, and just that many
    // bytes go to the file.
    png_alloc_size_t length = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<uint8_t> bytes(length);
    if (!png_image_write_to_memory(&png, bytes.data(), &length, 0, data.data(), 0, nullptr)) {
        log("Cannot write the picture %s: %s", path.c_str(), png.message);
        return false;
    }
    return FileUtils::getInstance()->writeFile(path, bytes.data(), length);
}

} // namespace engine
