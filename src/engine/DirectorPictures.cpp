#include "engine/Director.h"
#include "engine/Image.h"
#include "engine/Renderer.h"
#include "engine/Shader.h"
#include "engine/Texture2D.h"

namespace engine {

namespace {

constexpr float kBlurRadius = 5; // pixels of the half-sized picture

// Seven readings along one axis; all but the first lie between two pixels and take both.
const char* const kBlurSource = R"(
uniform vec2 u_step;
void main() {
    vec4 sum = texture2D(u_texture, v_texCoord);
    float weight = 1.0;
    for (int i = 0; i < 3; ++i) {
        float distance = 0.3 + 0.4 * float(i);
        float share = 2.0 * exp(-2.0 * distance * distance);
        vec2 offset = u_step * distance;
        sum += (texture2D(u_texture, v_texCoord + offset) + texture2D(u_texture, v_texCoord - offset)) * share;
        weight += 2.0 * share;
    }
    gl_FragColor = sum / weight;
}
)";

void drawBlurred(Renderer* renderer, Texture2D* from, Texture2D* to, Shader* shader, const Vec2& step) {
    const Size size = to->getContentSize();
    const Vertex corners[4] = {{0, 0, 0, 1, Color4B::WHITE},
                               {size.width, 0, 1, 1, Color4B::WHITE},
                               {0, size.height, 0, 0, Color4B::WHITE},
                               {size.width, size.height, 1, 0, Color4B::WHITE}};
    shader->setUniform("u_step", step);
    renderer->pushTarget(to);
    renderer->clear(Color4B::BLACK);
    renderer->drawQuad(from, corners, Transform(), shader);
    renderer->popTarget();
}

Image* takeFrame(Renderer* renderer, const Size& frameSize) {
    if (frameSize.width < 1 || frameSize.height < 1) return nullptr;
    Texture2D* picture = Texture2D::createTarget(static_cast<int>(frameSize.width), static_cast<int>(frameSize.height));
    renderer->redrawFrame(picture, true);
    return picture->readImage();
}

} // namespace

bool Director::saveFrame(const std::string& path) {
    const Image* image = takeFrame(renderer, frameSize);
    return image && image->savePNG(path);
}

std::string Director::readFrame(int* width, int* height) {
    const Image* image = takeFrame(renderer, frameSize);
    if (width) *width = image ? image->getWidth() : 0;
    if (height) *height = image ? image->getHeight() : 0;
    return image ? std::string(image->getData().begin(), image->getData().end()) : std::string();
}

Texture2D* Director::createBlurredFrame() {
    static const RefPtr<Shader> blur = Shader::create(kBlurSource);
    const float scale = renderer->getPixelScale() / 2;
    const int width = std::max(1, static_cast<int>(designSize.width * scale));
    const int height = std::max(1, static_cast<int>(designSize.height * scale));
    Texture2D* sharp = Texture2D::createTarget(width, height);
    Texture2D* result = Texture2D::createTarget(width, height);
    renderer->redrawFrame(sharp, false);
    drawBlurred(renderer, sharp, result, blur, {kBlurRadius / static_cast<float>(width), 0});
    drawBlurred(renderer, result, sharp, blur, {0, kBlurRadius / static_cast<float>(height)});
    return sharp;
}

} // namespace engine
