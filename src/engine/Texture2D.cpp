/*
 * Holds pictures as premultiplied bytes and brings them to the graphics card when they are bound.
 * Changes go into kept and widen the range of dirty rows; bind leaves it to upload to send them. A
 * picture with a path gets its bytes from reload at that moment and gives them up afterwards,
 * while one that is neither from a file nor a target keeps them to survive a lost context. Before
 * pixels change, the current renderer is told, because drawings it has collected still mean the
 * old ones.
 */
#include "engine/Texture2D.h"

#include <GLES2/gl2.h>

#include "engine/FileUtils.h"
#include "engine/Log.h"
#include "engine/PictureFile.h"
#include "engine/Renderer.h"

namespace engine {

namespace {

constexpr int kPatternSide = 32;

// The squares that stand for a picture that could not be had.
std::vector<uint8_t> pattern(int width, int height) {
    constexpr int kField = 8;
    std::vector<uint8_t> pixels(static_cast<size_t>(width) * height * 4);
    uint8_t* to = pixels.data();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x, to += 4) {
            // Fields of 8 pixels: x = 8, y = 0 gives 1 and the bright colour, x = 8, y = 8 gives 2
            // and the dark one. On a little-endian machine 0xffff40c0 lies in memory as c0 40 ff
            // ff, that is red, green, blue, alpha.
            const uint32_t pixel = (x / kField + y / kField) % 2 ? 0xffff40c0 : 0xff402040;
            memcpy(to, &pixel, 4);
        }
    return pixels;
}

bool isBlank(const uint8_t* row, int pixels) {
    return std::all_of(row, row + static_cast<size_t>(pixels) * 4, [](uint8_t byte) { return byte == 0; });
}

std::vector<uint8_t> withAlpha(const Image& image) {
    const std::vector<uint8_t>& data = image.getData();
    if (image.hasAlpha()) return data;
    const size_t pixels = data.size() / 3;
    // Filled with 255 first, so only colours need copying: pixel 1 goes from bytes 3 to 5 into 4
    // to 6, and byte 7 stays as its full alpha.
    std::vector<uint8_t> rgba(pixels * 4, 255);
    for (size_t i = 0; i < pixels; ++i) memcpy(&rgba[i * 4], &data[i * 3], 3);
    return rgba;
}

// This reference is never given back, which lets the shared textures outlast the autorelease.
Texture2D* keep(Texture2D* texture) {
    texture->retain();
    return texture;
}

} // namespace

// Never destroyed: textures in static places outlive everything else.
std::vector<Texture2D*>& Texture2D::all() {
    static auto& textures = *new std::vector<Texture2D*>();
    return textures;
}

// The size is read before the push, so it is the index that this texture gets.
Texture2D::Texture2D() : place(all().size()) { all().push_back(this); }

Texture2D::~Texture2D() {
    // The last texture fills the gap and learns its new place, which spares a search. Of five
    // textures, destroying number 1 moves number 4 there. If this is the last one itself, it is
    // merely popped.
    all()[place] = all().back();
    all()[place]->place = place;
    all().pop_back();
    if (Renderer::current) Renderer::current->forget(this);
    // Without a name it is not on the card, so nobody will take from the loader what was begun for
    // this path.
    if (!glName && !path.empty()) PictureLoader::drop(path);
    if (glName) glDeleteTextures(1, &glName);
}

Texture2D* Texture2D::createWithData(const void* rgba, int width, int height) {
    Texture2D* texture = new Texture2D();
    texture->autorelease();
    texture->updateWithData(rgba, width, height);
    return texture;
}

Texture2D* Texture2D::createWithImage(const Image* image) {
    if (!image) return placeholder();
    return createWithData(withAlpha(*image).data(), image->getWidth(), image->getHeight());
}

Texture2D* Texture2D::createTarget(int width, int height) {
    // updateWithData ignores sides of 0 or less, which would leave a target without pixels.
    return createWithData(nullptr, std::max(width, 1), std::max(height, 1));
}

// Null bytes make it transparent.
void Texture2D::updateWithData(const void* rgba, int newWidth, int newHeight) {
    if (newWidth <= 0 || newHeight <= 0) return;
    if (Renderer::current) Renderer::current->beforeChange(this);
    const bool resized = newWidth != width || newHeight != height;
    // upload only replaces rows of a texture that has a name, and that cannot change its size.
    // Without the name it makes a new one.
    if (resized && glName) {
        glDeleteTextures(1, &glName);
        glName = 0;
    }
    width = newWidth;
    height = newHeight;
    const size_t pixels = static_cast<size_t>(width) * height;
    Coverage coverage;
    if (rgba) {
        kept.resize(pixels * 4);
        coverage = premultiply(static_cast<const uint8_t*>(rgba), kept.data(), pixels);
    } else {
        kept.assign(pixels * 4, 0);
    }
    opaque = coverage.opaque;
    blank = coverage.blank;
    // The file no longer describes this picture. With the path left, upload would give up the new
    // bytes and a lost context would bring the old picture back.
    path.clear();
    touchRows(0, height);
}

// Clips the area to the texture and skips the same part of the source: with x = -2 and a width of
// 10, columns 0 to 7 are written from source column 2 on. Nothing happens once the bytes in memory
// have been given up, as for pictures from files.
void Texture2D::updateArea(const void* rgba, int x, int y, int areaWidth, int areaHeight) {
    const int left = std::max(x, 0), top = std::max(y, 0);
    const int right = std::min(x + areaWidth, width), bottom = std::min(y + areaHeight, height);
    if (left >= right || top >= bottom || kept.empty()) return;
    // Letters come one by one to a page from which this frame has drawn others. Nobody draws what is still
    // blank, so the card need not have those drawings first.
    bool isFree = true;
    for (int row = top; isFree && row < bottom; ++row)
        isFree = isBlank(&kept[(static_cast<size_t>(row) * width + left) * 4], right - left);
    if (!isFree && Renderer::current) Renderer::current->beforeChange(this);
    for (int row = top; row < bottom; ++row) {
        const uint8_t* from =
            static_cast<const uint8_t*>(rgba) + (static_cast<size_t>(row - y) * areaWidth + left - x) * 4;
        const Coverage coverage = premultiply(from, &kept[(static_cast<size_t>(row) * width + left) * 4], right - left);
        // Both flags can only fall here, since the rest of the texture is not looked at. Covering
        // the last transparent spot does not make it opaque again.
        opaque = opaque && coverage.opaque;
        blank = blank && coverage.blank;
    }
    touchRows(top, bottom);
}

// One range covers all changes: rows 2 to 4 and then 10 to 12 give 2 to 12. An empty range takes
// the new start as it is, otherwise its 0 would win every time.
void Texture2D::touchRows(int from, int to) {
    dirtyFrom = dirtyTo > dirtyFrom ? std::min(dirtyFrom, from) : from;
    dirtyTo = std::max(dirtyTo, to);
}

void Texture2D::setSmooth(bool on) {
    smooth = on;
    // Without a name the wish is only stored; upload applies it when it makes the texture.
    if (!glName) return;
    glBindTexture(GL_TEXTURE_2D, glName);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, on ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, on ? GL_LINEAR : GL_NEAREST);
}

void Texture2D::bind() {
    if (!glName || dirtyTo > dirtyFrom)
        upload();
    else
        glBindTexture(GL_TEXTURE_2D, glName);
}

void Texture2D::upload() {
    if (!glName) {
        // Fills kept even when it fails, with blank pixels or the pattern, so there are always
        // bytes of the right size to send.
        if (kept.empty()) reload();
        glGenTextures(1, &glName);
        glBindTexture(GL_TEXTURE_2D, glName);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, kept.data());
    } else {
        glBindTexture(GL_TEXTURE_2D, glName);
        // Whole rows, even for a narrow change: OpenGL ES 2 cannot skip the rest of a row in the
        // source.
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, dirtyFrom, width, dirtyTo - dirtyFrom, GL_RGBA, GL_UNSIGNED_BYTE,
                        &kept[static_cast<size_t>(dirtyFrom) * width * 4]);
    }
    dirtyFrom = dirtyTo = 0;
    // The swap frees the memory, which clear() would not.
    if (!path.empty() || target) std::vector<uint8_t>().swap(kept);
}

void Texture2D::forgetContext() {
    // The name went with its context, so there is nothing to delete.
    glName = 0;
    if (!kept.empty()) touchRows(0, height);
}

// From the file, at the first drawing and after a lost context; a picture without one is blank then. The
// size stays, since sprites count on it.
bool Texture2D::reload() {
    if (path.empty()) {
        kept.assign(static_cast<size_t>(width) * height * 4, 0);
        return false;
    }
    PictureLoader::Picture picture = PictureLoader::take(path);
    if (picture.pixels.width != width || picture.pixels.height != height) {
        log("The picture %s is damaged", path.c_str());
        // Opaque pixels are the same premultiplied, so the pattern can go into kept directly.
        kept = pattern(width, height);
        return false;
    }
    // No premultiplying follows here: the loader has to deliver the bytes that way.
    kept = std::move(picture.pixels.rgba);
    opaque = picture.coverage.opaque;
    blank = picture.coverage.blank;
    return true;
}

Image* Texture2D::readImage() {
    if (!Renderer::context) return nullptr;
    // Drawings still waiting have to reach the card before its pixels are read.
    if (Renderer::current) Renderer::current->beforeChange(this);
    bind();
    // OpenGL ES 2 reads pixels from framebuffers only, so the texture is attached to one for a
    // moment. The former one is bound again afterwards, or later drawing would miss its target.
    int formerBuffer = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &formerBuffer);
    unsigned buffer = 0;
    glGenFramebuffers(1, &buffer);
    glBindFramebuffer(GL_FRAMEBUFFER, buffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, glName, 0);
    std::vector<uint8_t> pixels(static_cast<size_t>(width) * height * 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(formerBuffer));
    glDeleteFramebuffers(1, &buffer);
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        if (alpha == 0 || alpha == 255) continue;
        // Back to straight alpha, rounded: 64 at alpha 128 gives (16320 + 64) / 128 = 128. The
        // limit catches colours above their alpha. Alpha 0 was skipped above, as it would divide
        // by zero.
        for (int channel = 0; channel < 3; ++channel)
            pixels[i + channel] = static_cast<uint8_t>(std::min(255, (pixels[i + channel] * 255 + alpha / 2) / alpha));
    }
    return Image::create(width, height, std::move(pixels));
}

Texture2D* Texture2D::placeholder() {
    static Texture2D* const texture = [] {
        return keep(createWithData(pattern(kPatternSide, kPatternSide).data(), kPatternSide, kPatternSide));
    }();
    return texture;
}

Texture2D* Texture2D::white() {
    static Texture2D* const texture = [] {
        const std::array<uint32_t, 4> pixels{~0u, ~0u, ~0u, ~0u};
        return keep(createWithData(pixels.data(), 2, 2));
    }();
    return texture;
}

} // namespace engine
