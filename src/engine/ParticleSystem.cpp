/*
 * Reads the description of a particle effect, then emits, moves and draws its particles as
 * textured quads. init makes the particle list and the settings and fills the latter through load;
 * the other methods rely on both. On each update new particles come from emit, move advances them
 * and the spent ones are dropped, while draw only reads the result. Positions are relative to the
 * node's origin, so the whole cloud follows the node.
 */
#include "engine/ParticleSystem.h"

#include "engine/Director.h"
#include "engine/FileUtils.h"
#include "engine/Log.h"
#include "engine/PropertyList.h"
#include "engine/Renderer.h"
#include "engine/ShowDice.h"

namespace engine {

namespace {

// A value and how far it may lie off either way.
struct Spread {
    float value = 0, variance = 0;
};

struct Channels {
    float r = 0, g = 0, b = 0, a = 0;
};

// Evenly spread over both sides of the value: 10 with a variance of 2 gives 8 to 12.
float anyOf(const Spread& spread) {
    return spread.value + spread.variance * std::uniform_real_distribution<float>(-1, 1)(showDice());
}

uint8_t toByte(float share) { return static_cast<uint8_t>(std::lround(std::clamp(share, 0.0f, 1.0f) * 255)); }

// The picture for effects without one: white, with an alpha that falls from the middle to nothing
// at the rim. Halfway out the light is 0.5, squared 0.25, which gives an alpha of 64. It is built
// on the first call and then shared by all systems.
Texture2D* roundSpot() {
    static const RefPtr<Texture2D> texture = [] {
        constexpr int side = 32;
        std::vector<uint8_t> pixels(side * side * 4, 255);
        for (int i = 0; i < side * side; ++i) {
            const float x = (i % side + 0.5f) / side * 2 - 1, y = (i / side + 0.5f) / side * 2 - 1;
            const float light = std::max(0.0f, 1 - std::sqrt(x * x + y * y));
            pixels[i * 4 + 3] = toByte(light * light);
        }
        return Texture2D::createWithData(pixels.data(), side, side);
    }();
    return texture;
}

} // namespace

// `life` is the whole span and `left` what remains of it. The changes, `growth` and `spin` are
// rates per unit of time. `angle` and `turn` are in radians, `rotation` and `spin` in degrees.
struct ParticleSystem::Particle {
    float life = 0, left = 0;
    Vec2 position, velocity;
    float radial = 0, tangential = 0;
    float angle = 0, turn = 0, radius = 0, growth = 0; // of the circling kind
    float size = 0, sizeChange = 0, rotation = 0, spin = 0;
    Channels color, colorChange;
};

// The defaults matter when the file cannot be read: with `most` at 0 nothing is ever emitted. A
// negative duration means without end.
struct ParticleSystem::Settings {
    int most = 0;
    float duration = -1;
    bool circling = false, additive = false;
    Spread life, angle, speed, radial, tangential, x, y;
    Spread startSize, endSize, startSpin, endSpin;
    Spread startRadius, endRadius, turn;
    Spread startColor[4], endColor[4];
    Vec2 gravity;
};

ParticleSystem* ParticleSystem::create(const std::string& plist) { return createRef<ParticleSystem>(plist); }

ParticleSystem::~ParticleSystem() = default;

bool ParticleSystem::init(const std::string& plist) {
    if (!Node::init()) return false;
    particles = std::make_shared<std::vector<Particle>>();
    settings = std::make_shared<Settings>();
    load(plist);
    // Reserved after load, which sets the limit; update never lets the list grow beyond it.
    particles->reserve(settings->most);
    scheduleUpdate();
    return true;
}

// A missing or damaged file gives a system without particles.
void ParticleSystem::load(const std::string& plist) {
    texture = roundSpot();
    const Json::Value file = PropertyList::readFile(plist);
    if (!file.isObject()) return log("The particle file \"%s\" cannot be read", plist.c_str());
    // Takes numbers and numbers written as text. A missing key, another type or a value that is
    // not finite gives the standard; text without a number in it gives 0.
    const auto number = [&](const std::string& key, float standard = 0) {
        const Json::Value& value = file[key];
        const float read = value.isNumeric()  ? value.asFloat()
                           : value.isString() ? std::strtof(value.asCString(), nullptr)
                                              : standard;
        return std::isfinite(read) ? read : standard;
    };
    const auto spread = [&](const std::string& key, const std::string& variance) {
        return Spread{number(key), number(variance)};
    };
    Settings& s = *settings;
    // The bounds keep the cast in range and the reserved memory small, whatever the file says.
    s.most = static_cast<int>(std::clamp(number("maxParticles"), 0.0f, 10000.0f));
    s.duration = number("duration", -1);
    s.circling = number("emitterType") == 1;
    s.additive = number("blendFuncDestination") == 1;
    s.life = spread("particleLifespan", "particleLifespanVariance");
    s.angle = spread("angle", "angleVariance");
    s.speed = spread("speed", "speedVariance");
    s.radial = spread("radialAcceleration", "radialAccelVariance");
    s.tangential = spread("tangentialAcceleration", "tangentialAccelVariance");
    // Only the variances are read, so particles start around the node's own origin.
    s.x = {0, number("sourcePositionVariancex")};
    s.y = {0, number("sourcePositionVariancey")};
    s.gravity = {number("gravityx"), number("gravityy")};
    s.startSize = spread("startParticleSize", "startParticleSizeVariance");
    s.endSize = spread("finishParticleSize", "finishParticleSizeVariance");
    s.startSpin = spread("rotationStart", "rotationStartVariance");
    s.endSpin = spread("rotationEnd", "rotationEndVariance");
    // The circling kind runs from the largest radius to the smallest.
    s.startRadius = spread("maxRadius", "maxRadiusVariance");
    s.endRadius = spread("minRadius", "minRadiusVariance");
    s.turn = spread("rotatePerSecond", "rotatePerSecondVariance");
    const char* const names[4] = {"Red", "Green", "Blue", "Alpha"};
    for (int i = 0; i < 4; ++i) {
        s.startColor[i] = spread(std::string("startColor") + names[i], std::string("startColorVariance") + names[i]);
        s.endColor[i] = spread(std::string("finishColor") + names[i], std::string("finishColorVariance") + names[i]);
    }
    const std::string picture = file["textureFileName"].isString() ? file["textureFileName"].asString() : "";
    if (picture.empty()) return;
    // The picture is looked for beside the list first: "fx/snow.plist" gives "fx/". Without a
    // slash rfind's npos plus 1 wraps to 0 and the folder is empty.
    const std::string beside = plist.substr(0, plist.rfind('/') + 1) + picture;
    const bool found = FileUtils::getInstance()->isFileExist(beside);
    texture = Director::getInstance()->getTextureCache()->addImage(found ? beside : picture);
}

int ParticleSystem::getParticleCount() const { return static_cast<int>(particles->size()); }

// Drops the living particles too. The update stays scheduled after a stop, so setting the flag is
// enough to start again.
void ParticleSystem::resetSystem() {
    particles->clear();
    elapsed = due = 0;
    emitting = true;
}

// Draws start and end values for one particle and turns each pair into a steady rate: a size going
// from 10 to 4 within a life of 2 changes by -3 per unit of time.
void ParticleSystem::emit() {
    const Settings& s = *settings;
    const auto change = [](float from, float to, float life) { return (to - from) / life; };
    Particle p;
    // The lower bound keeps the divisions by the life below finite.
    p.life = p.left = std::max(0.01f, anyOf(s.life));
    p.position = {anyOf(s.x), anyOf(s.y)};
    const float degrees = static_cast<float>(M_PI) / 180;
    p.angle = anyOf(s.angle) * degrees;
    p.velocity = Vec2(std::cos(p.angle), std::sin(p.angle)) * anyOf(s.speed);
    p.radial = anyOf(s.radial);
    p.tangential = anyOf(s.tangential);
    p.turn = anyOf(s.turn) * degrees;
    p.radius = anyOf(s.startRadius);
    p.growth = change(p.radius, anyOf(s.endRadius), p.life);
    p.size = std::max(0.0f, anyOf(s.startSize));
    // A final size of -1 is the first one.
    p.sizeChange = s.endSize.value < 0 ? 0 : change(p.size, std::max(0.0f, anyOf(s.endSize)), p.life);
    p.rotation = anyOf(s.startSpin);
    p.spin = change(p.rotation, anyOf(s.endSpin), p.life);
    // Pointers to members let one loop serve the four channels, in the order in which load filled
    // the colours.
    float Channels::*const channels[4] = {&Channels::r, &Channels::g, &Channels::b, &Channels::a};
    for (int i = 0; i < 4; ++i) {
        p.color.*channels[i] = anyOf(s.startColor[i]);
        p.colorChange.*channels[i] = change(p.color.*channels[i], anyOf(s.endColor[i]), p.life);
    }
    particles->push_back(p);
}

void ParticleSystem::move(Particle& p, float delta) const {
    p.left -= delta;
    // The last step may overshoot the end of the life, which must not make the size negative.
    p.size = std::max(0.0f, p.size + p.sizeChange * delta);
    p.rotation += p.spin * delta;
    for (float Channels::*channel : {&Channels::r, &Channels::g, &Channels::b, &Channels::a})
        p.color.*channel += p.colorChange.*channel * delta;
    // Here the place follows from angle and radius alone; the start position, velocity and gravity
    // have no effect. With the minus signs, angle 0 and radius 10 put the particle at (-10, 0).
    if (settings->circling) {
        p.angle += p.turn * delta;
        p.radius += p.growth * delta;
        p.position = Vec2(-std::cos(p.angle), -std::sin(p.angle)) * p.radius;
        return;
    }
    const float distance = p.position.length();
    // At the origin itself there is no direction, and dividing by 0 is avoided; only gravity acts
    // there.
    const Vec2 away = distance > 0 ? p.position / distance : Vec2();
    // The tangential push is the outward direction turned a quarter counterclockwise: (1, 0)
    // becomes (0, 1). The position below already uses the new velocity.
    p.velocity += (settings->gravity + away * p.radial + Vec2(-away.y, away.x) * p.tangential) * delta;
    p.position += p.velocity * delta;
}

void ParticleSystem::update(float delta) {
    const Settings& s = *settings;
    elapsed += delta;
    if (s.duration >= 0 && elapsed > s.duration) emitting = false;
    if (emitting && s.life.value > 0) {
        // Births come at the rate that keeps about `most` particles alive, and `due` carries the
        // fraction over. With 100 particles and a life of 2, a step of 0.016 owes 0.8 and none is
        // born; the next makes it 1.6, so one is born and 0.6 stays. The cap stops a long frame
        // from piling up more than one full set.
        due = std::min(due + delta * static_cast<float>(s.most) / s.life.value, static_cast<float>(s.most));
        // Births that find the system full are used up, not saved for later.
        for (; due >= 1; --due)
            if (getParticleCount() < s.most) emit();
    }
    // Newborn particles move in the same step, which puts circling ones on their circle before
    // they are first drawn.
    for (Particle& particle : *particles) move(particle, delta);
    std::erase_if(*particles, [](const Particle& particle) { return particle.left <= 0; });
    // Must stay last: the parent may hold the last reference, and then this object is gone after
    // the call.
    if (removedAtEnd && !emitting && particles->empty()) removeFromParent();
}

void ParticleSystem::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    const Color3B tint = getDisplayedColor();
    const float opacity = getDisplayedOpacity() / 255.0f;
    for (const Particle& p : *particles) {
        const Color4B color(toByte(p.color.r * tint.r / 255), toByte(p.color.g * tint.g / 255),
                            toByte(p.color.b * tint.b / 255), toByte(p.color.a * opacity));
        const float angle = p.rotation * static_cast<float>(M_PI) / 180, half = p.size / 2;
        // Half the quad's sides, turned clockwise: at 90 degrees x points straight down and y to
        // the right.
        const Vec2 x(std::cos(angle) * half, -std::sin(angle) * half), y(-x.y, x.x);
        const Vec2 places[4] = {p.position - x - y, p.position + x - y, p.position - x + y, p.position + x + y};
        // Lower left, lower right, upper left, upper right; the texture's vertical coordinate is 0
        // at the upper edge.
        const Vertex corners[4] = {{places[0].x, places[0].y, 0, 1, color},
                                   {places[1].x, places[1].y, 1, 1, color},
                                   {places[2].x, places[2].y, 0, 0, color},
                                   {places[3].x, places[3].y, 1, 0, color}};
        renderer->drawQuad(texture, corners, transform, Renderer::shaderOf(this),
                           settings->additive ? BlendMode::ADDITIVE : BlendMode::NORMAL);
    }
}

} // namespace engine
