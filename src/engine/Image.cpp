#include "engine/Image.h"

#include <SDL_image.h>
#include <png.h>

#include "engine/FileUtils.h"
#include "engine/Log.h"

namespace engine {

namespace {

// Larger pictures are damaged headers, not pictures.
constexpr unsigned kLargestSide = 16384;

bool decodePNG(const void* bytes, size_t length, int* width, int* height, bool* alpha, std::vector<uint8_t>* data) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, bytes, length)) return false;
    if (png.width > kLargestSide || png.height > kLargestSide) {
        png_image_free(&png);
        return false;
    }
    *alpha = png.format & PNG_FORMAT_FLAG_ALPHA;
    png.format = *alpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    *width = static_cast<int>(png.width);
    *height = static_cast<int>(png.height);
    data->resize(PNG_IMAGE_SIZE(png));
    const bool read = png_image_finish_read(&png, nullptr, data->data(), 0, nullptr);
    png_image_free(&png);
    return read;
}

bool decodeJPEG(const void* bytes, size_t length, int* width, int* height, std::vector<uint8_t>* data) {
    SDL_RWops* stream = SDL_RWFromConstMem(bytes, static_cast<int>(length));
    SDL_Surface* loaded = stream && IMG_isJPG(stream) ? IMG_LoadJPG_RW(stream) : nullptr;
    if (stream) SDL_RWclose(stream);
    if (!loaded) return false;
    SDL_Surface* rgb = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGB24, 0);
    SDL_FreeSurface(loaded);
    if (!rgb) return false;
    *width = rgb->w;
    *height = rgb->h;
    const size_t row = static_cast<size_t>(rgb->w) * 3;
    data->resize(row * rgb->h);
    for (int y = 0; y < rgb->h; ++y)
        memcpy(data->data() + y * row, static_cast<const uint8_t*>(rgb->pixels) + static_cast<size_t>(y) * rgb->pitch,
               row);
    SDL_FreeSurface(rgb);
    return true;
}

} // namespace

Image* Image::decode(const void* bytes, size_t length) {
    if (!bytes || length < 8) return nullptr;
    int width = 0, height = 0;
    bool alpha = false;
    std::vector<uint8_t> data;
    const bool png = png_sig_cmp(static_cast<png_const_bytep>(bytes), 0, 8) == 0;
    const bool read = png ? decodePNG(bytes, length, &width, &height, &alpha, &data)
                          : decodeJPEG(bytes, length, &width, &height, &data);
    if (!read || width <= 0 || height <= 0) return nullptr;
    Image* image = create(width, height, std::move(data));
    image->bytesPerPixel = alpha ? 4 : 3;
    return image;
}

Image* Image::createWithFile(const std::string& path) {
    std::string bytes;
    if (!FileUtils::getInstance()->readFile(path, &bytes)) return nullptr;
    return decode(bytes.data(), bytes.size());
}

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
    png_alloc_size_t length = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<uint8_t> bytes(length);
    if (!png_image_write_to_memory(&png, bytes.data(), &length, 0, data.data(), 0, nullptr)) {
        log("Cannot write the picture %s: %s", path.c_str(), png.message);
        return false;
    }
    return FileUtils::getInstance()->writeFile(path, bytes.data(), length);
}

} // namespace engine
