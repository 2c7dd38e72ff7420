#include "engine/Texture2D.h"

#include <GLES2/gl2.h>

#include "engine/FileUtils.h"
#include "engine/Log.h"
#include "engine/Renderer.h"

namespace engine {

namespace {

// Multiplies colours by their alpha; tells whether all pixels are opaque, or all blank.
struct Coverage {
    bool opaque, blank;
};

// A painted screen is opaque all over and comes anew in every frame, so it is only copied.
// Answers how many pixels from the first on were, in whole runs.
size_t copyWhileOpaque(const uint8_t* from, uint8_t* to, size_t pixels) {
    constexpr size_t kRun = 256;
    size_t done = 0;
    for (; done + kRun <= pixels; done += kRun) {
        uint32_t all = ~0u;
        for (size_t i = done; i < done + kRun; ++i) {
            uint32_t pixel;
            memcpy(&pixel, from + i * 4, 4);
            all &= pixel;
        }
        if (all >> 24 != 255) break;
        memcpy(to + done * 4, from + done * 4, kRun * 4);
    }
    return done;
}

Coverage premultiply(const uint8_t* from, uint8_t* to, size_t pixels) {
    const size_t copied = copyWhileOpaque(from, to, pixels);
    uint32_t all = ~0u, any = copied ? ~0u : 0;
    for (size_t i = copied; i < pixels; ++i) {
        uint32_t pixel;
        memcpy(&pixel, from + i * 4, 4);
        const uint32_t alpha = pixel >> 24;
        all &= pixel;
        any |= pixel;
        // Two channels at a time, each divided by 255 and rounded.
        uint32_t redBlue = (pixel & 0xff00ff) * alpha + 0x800080;
        redBlue = ((redBlue + ((redBlue >> 8) & 0xff00ff)) >> 8) & 0xff00ff;
        uint32_t green = ((pixel >> 8) & 0xff) * alpha + 0x80;
        green = (green + (green >> 8)) & 0xff00;
        pixel = redBlue | green | (alpha << 24);
        memcpy(to + i * 4, &pixel, 4);
    }
    return {all >> 24 == 255, any >> 24 == 0};
}

std::vector<uint8_t> withAlpha(const Image& image) {
    const std::vector<uint8_t>& data = image.getData();
    if (image.hasAlpha()) return data;
    const size_t pixels = data.size() / 3;
    std::vector<uint8_t> rgba(pixels * 4, 255);
    for (size_t i = 0; i < pixels; ++i) memcpy(&rgba[i * 4], &data[i * 3], 3);
    return rgba;
}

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

Texture2D::Texture2D() : place(all().size()) { all().push_back(this); }

Texture2D::~Texture2D() {
    all()[place] = all().back();
    all()[place]->place = place;
    all().pop_back();
    if (Renderer::current) Renderer::current->forget(this);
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
    return createWithData(nullptr, std::max(width, 1), std::max(height, 1));
}

// Null bytes make it transparent.
void Texture2D::updateWithData(const void* rgba, int newWidth, int newHeight) {
    if (newWidth <= 0 || newHeight <= 0) return;
    if (Renderer::current) Renderer::current->beforeChange(this);
    const bool resized = newWidth != width || newHeight != height;
    if (resized && glName) {
        glDeleteTextures(1, &glName);
        glName = 0;
    }
    width = newWidth;
    height = newHeight;
    const size_t pixels = static_cast<size_t>(width) * height;
    kept.resize(pixels * 4);
    Coverage coverage{false, true};
    if (rgba)
        coverage = premultiply(static_cast<const uint8_t*>(rgba), kept.data(), pixels);
    else
        std::fill(kept.begin(), kept.end(), 0);
    opaque = coverage.opaque;
    blank = coverage.blank;
    path.clear();
    touchRows(0, height);
}

void Texture2D::updateArea(const void* rgba, int x, int y, int areaWidth, int areaHeight) {
    const int left = std::max(x, 0), top = std::max(y, 0);
    const int right = std::min(x + areaWidth, width), bottom = std::min(y + areaHeight, height);
    if (left >= right || top >= bottom || kept.empty()) return;
    if (Renderer::current) Renderer::current->beforeChange(this);
    for (int row = top; row < bottom; ++row) {
        const uint8_t* from =
            static_cast<const uint8_t*>(rgba) + (static_cast<size_t>(row - y) * areaWidth + left - x) * 4;
        const Coverage coverage = premultiply(from, &kept[(static_cast<size_t>(row) * width + left) * 4], right - left);
        opaque = opaque && coverage.opaque;
        blank = blank && coverage.blank;
    }
    touchRows(top, bottom);
}

void Texture2D::touchRows(int from, int to) {
    dirtyFrom = dirtyTo > dirtyFrom ? std::min(dirtyFrom, from) : from;
    dirtyTo = std::max(dirtyTo, to);
}

void Texture2D::setSmooth(bool on) {
    smooth = on;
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
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, dirtyFrom, width, dirtyTo - dirtyFrom, GL_RGBA, GL_UNSIGNED_BYTE,
                        &kept[static_cast<size_t>(dirtyFrom) * width * 4]);
    }
    dirtyFrom = dirtyTo = 0;
    if (!path.empty() || target) std::vector<uint8_t>().swap(kept);
}

void Texture2D::forgetContext() {
    glName = 0;
    if (!kept.empty()) touchRows(0, height);
}

// After a lost context: from the file, else blank. The size stays, since sprites count on it.
bool Texture2D::reload() {
    Image* image = path.empty() ? nullptr : Image::createWithFile(path);
    const size_t pixels = static_cast<size_t>(width) * height;
    kept.assign(pixels * 4, 0);
    if (!image || image->getWidth() != width || image->getHeight() != height) {
        if (!path.empty()) log("Cannot read the picture %s again", path.c_str());
        return false;
    }
    premultiply(withAlpha(*image).data(), kept.data(), pixels);
    return true;
}

Image* Texture2D::readImage() {
    if (!Renderer::context) return nullptr;
    if (Renderer::current) Renderer::current->beforeChange(this);
    bind();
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
        for (int channel = 0; channel < 3; ++channel)
            pixels[i + channel] = static_cast<uint8_t>(std::min(255, (pixels[i + channel] * 255 + alpha / 2) / alpha));
    }
    return Image::create(width, height, std::move(pixels));
}

Texture2D* Texture2D::placeholder() {
    static Texture2D* const texture = [] {
        constexpr int side = 32, field = 8;
        std::vector<uint32_t> pixels(side * side);
        for (int i = 0; i < side * side; ++i)
            pixels[i] = (i / side / field + i % side / field) % 2 ? 0xffff40c0 : 0xff402040;
        return keep(createWithData(pixels.data(), side, side));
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
