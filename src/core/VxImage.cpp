#include "core/VxImage.h"

#include "core/ChessFile.h"
#include "engine/PictureFile.h"

namespace {

constexpr int kLongestSide = 32767;
constexpr uint32_t kOpaque = 0xff000000;

bool isSide(int64_t length) { return length >= 1 && length <= kLongestSide; }

// 0, which no picture has, when it is too long or too short.
int sideOf(float length) { return length >= 1 && length <= kLongestSide ? static_cast<int>(length) : 0; }

bool letsThrough(const VxImage& image) {
    return std::any_of(image.pixels.begin(), image.pixels.end(), [](uint32_t pixel) { return pixel < kOpaque; });
}

class FileBytes {
public:
    // Nodes read the same pictures plain, so a build with containers ships them as they are.
    FileBytes(const char* name, int kind) : data(ChessReadFile(name, 0, kind, &length)) {
        if (!data) data = ChessDirectReadFile(name, 0, kind, &length);
    }
    ~FileBytes() { ChessFree(data); }
    FileBytes(const FileBytes&) = delete;
    FileBytes& operator=(const FileBytes&) = delete;

    Image* decode() const { return data && length > 0 ? Image::decode(data, length) : nullptr; }
    // The same without a step between.
    VxImage* decodeWhole() const {
        Pixels pixels;
        if (!data || !decodePicture(data, length, &pixels) || !isSide(pixels.width) || !isSide(pixels.height))
            return nullptr;
        auto* image = new VxImage(pixels.width, pixels.height);
        std::memcpy(image->pixels.data(), pixels.rgba.data(), pixels.rgba.size());
        image->hasAlpha = 1;
        image->hasTransparency = pixels.hasAlpha && letsThrough(*image);
        return image;
    }

    unsigned long length = 0;
    char* data;
};

// What stands in front of the pixels of a BMP file.
struct BMPHeader {
    explicit BMPHeader(const char* file)
        : pixelStart(static_cast<uint32_t>(bytesToInt(file, 10))), width(std::abs(int64_t{bytesToInt(file, 18)})),
          height(std::abs(int64_t{bytesToInt(file, 22)})), fromTop(bytesToInt(file, 22) < 0),
          depth(bytesToShort(file, 28)) {}

    int64_t rowBytes() const { return (width * depth + 31) / 32 * 4; }
    bool fits(unsigned long length) const {
        return isSide(width) && isSide(height) && depth > 0 &&
               pixelStart + rowBytes() * height <= static_cast<int64_t>(length);
    }

    static constexpr int kLength = 54;
    int64_t pixelStart, width, height;
    bool fromTop;
    int depth;
};

uint32_t pixelOf(int red, int green, int blue) {
    return kOpaque | static_cast<uint32_t>(blue << 16 | green << 8 | red);
}

// Files hold blue first.
uint32_t pixelAt(const unsigned char* bytes) { return pixelOf(bytes[2], bytes[1], bytes[0]); }

std::array<uint32_t, 256> readPalette(const char* file, unsigned long length) {
    std::array<uint32_t, 256> palette;
    palette.fill(kOpaque);
    const auto* bytes = reinterpret_cast<const unsigned char*>(file) + BMPHeader::kLength;
    const size_t entries = std::min<size_t>(palette.size(), (length - BMPHeader::kLength) / 4);
    for (size_t i = 0; i < entries; ++i) palette[i] = pixelAt(bytes + i * 4);
    return palette;
}

// Five bits a colour, blue in the lowest.
uint32_t pixelOf16(int word) {
    const auto widened = [word](int shift) {
        const int five = word >> shift & 31;
        return five << 3 | five >> 2;
    };
    return pixelOf(widened(10), widened(5), widened(0));
}

void readRow(const unsigned char* from, int depth, const std::array<uint32_t, 256>& palette, uint32_t* to, int width) {
    switch (depth) {
    case 8:
        for (int x = 0; x < width; ++x) to[x] = palette[from[x]];
        break;
    case 16:
        for (int x = 0; x < width; ++x) to[x] = pixelOf16(from[2 * x] | from[2 * x + 1] << 8);
        break;
    case 24:
    case 32:
        for (int x = 0; x < width; ++x) to[x] = pixelAt(from + x * (depth / 8));
        break;
    default: break; // stays blank
    }
}

} // namespace

VxImage::VxImage(int width, int height)
    : width(static_cast<short>(std::clamp(width, 0, kLongestSide))),
      height(static_cast<short>(std::clamp(height, 0, kLongestSide))),
      pixels(static_cast<size_t>(this->width) * static_cast<size_t>(this->height)) {
    for (int y = 0; y < this->height; ++y) rows.push_back(pixels.data() + static_cast<ptrdiff_t>(y) * this->width);
}

void VxImage::computeBMPAlpha() {
    hasTransparency = std::any_of(pixels.begin(), pixels.end(), [](uint32_t pixel) {
        return (pixel & 0xff) >= 247 && (pixel >> 8 & 0xff) == 0 && (pixel >> 16 & 0xff) >= 247;
    });
}

VxImage* VxImage::DecodeBMP32(const char* file, unsigned long length) {
    if (!file || length < BMPHeader::kLength) return nullptr;
    const BMPHeader header(file);
    if (!header.fits(length)) return nullptr;
    auto* image = new VxImage(static_cast<int>(header.width), static_cast<int>(header.height));
    const std::array<uint32_t, 256> palette = readPalette(file, length);
    const auto* from = reinterpret_cast<const unsigned char*>(file) + header.pixelStart;
    for (int y = 0; y < image->height; ++y, from += header.rowBytes()) {
        const size_t row = static_cast<size_t>(header.fromTop ? y : image->height - 1 - y);
        readRow(from, header.depth, palette, image->rows[row], image->width);
    }
    image->computeBMPAlpha();
    return image;
}

VxImage* VxImage::DecodeCCImage(const Image* decoded) {
    if (!decoded || !isSide(decoded->getWidth()) || !isSide(decoded->getHeight())) return nullptr;
    auto* image = new VxImage(decoded->getWidth(), decoded->getHeight());
    image->hasAlpha = 1;
    const uint8_t* from = decoded->getData().data();
    if (decoded->hasAlpha()) {
        std::memcpy(image->pixels.data(), from, image->pixels.size() * 4);
        image->hasTransparency = letsThrough(*image);
        return image;
    }
    for (uint32_t& pixel : image->pixels) {
        pixel = pixelOf(from[0], from[1], from[2]);
        from += 3;
    }
    image->hasTransparency = false;
    return image;
}

// Each pixel is the nearest one of the original.
VxImage* VxImage::stretched(int sx, int sy, int sw, int sh, int dw, int dh) const {
    if (sx < 0 || sy < 0 || sw < 1 || sh < 1 || sw > width - sx || sh > height - sy) return nullptr;
    if (!isSide(dw) || !isSide(dh)) return nullptr;
    auto* image = new VxImage(dw, dh);
    for (int y = 0; y < dh; ++y) {
        const uint32_t* from = rows[static_cast<size_t>(sy + y * sh / dh)] + sx;
        uint32_t* to = image->rows[static_cast<size_t>(y)];
        for (int x = 0; x < dw; ++x) to[x] = from[x * sw / dw];
    }
    image->hasAlpha = hasAlpha;
    image->hasTransparency = hasTransparency;
    return image;
}

VxImage* VxImage::DecodeShrinkCCImage(const Image* decoded, int sx, int sy, int sw, int sh, int dw, int dh) {
    const std::unique_ptr<VxImage> whole(DecodeCCImage(decoded));
    return whole ? whole->stretched(sx, sy, sw, sh, dw, dh) : nullptr;
}

VxImage* VxImage::Create(const char* name, int kind) {
    const FileBytes file((std::string(name) + ".bmp").c_str(), kind);
    return DecodeBMP32(file.data, file.length);
}

VxImage* VxImage::CreateByFileName(const char* name, int kind) { return FileBytes(name, kind).decodeWhole(); }

VxImage* VxImage::CreateShrinkImageByFileName(const char* name, int sx, int sy, int sw, int sh, int dw, int dh) {
    return DecodeShrinkCCImage(FileBytes(name, 0).decode(), sx, sy, sw, sh, dw, dh);
}

VxImage* VxImage::CreateBMPShrinkImageByFileName(const char* name, float divisor, int isEngineFormat) {
    const FileBytes file(name, 0);
    const std::unique_ptr<VxImage> whole(isEngineFormat ? DecodeCCImage(file.decode())
                                                        : DecodeBMP32(file.data, file.length));
    if (!whole) return nullptr;
    const int width = sideOf(whole->width / divisor), height = sideOf(whole->height / divisor);
    return whole->stretched(0, 0, whole->width, whole->height, width, height);
}

VxImage* CreateImage(const char* name, int isJpeg) {
    return isJpeg ? VxImage::CreateByFileName((std::string(name) + ".jpg").c_str(), 0) : VxImage::Create(name, 0);
}

VxImage* CreateScaleImage(const char* name, float scale, int kind) {
    const Image* image = FileBytes(name, kind).decode();
    if (!image) return nullptr;
    const int width = image->getWidth(), height = image->getHeight();
    return VxImage::DecodeShrinkCCImage(image, 0, 0, width, height, sideOf(static_cast<float>(width) * scale),
                                        sideOf(static_cast<float>(height) * scale));
}
