// Sparks, leaves, snow.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/Texture2D.h"

namespace engine {

// Sparks, leaves, snow, from a property-list file (tools/README.md). Its particles
// move with it.
class ParticleSystem : public Node {
public:
    static ParticleSystem* create(const std::string& plist);
    bool init(const std::string& plist);
    // Ends only the births; living particles finish their course.
    void stopSystem() { emitting = false; }
    void resetSystem();
    // Tells whether particles are still being born, not whether any are left.
    bool isActive() const { return emitting; }
    int getParticleCount() const;
    // The removal happens in update, once emission has ended and the last particle is gone; an
    // endless effect needs stopSystem first.
    void setAutoRemoveOnFinish(bool on) { removedAtEnd = on; }
    void update(float delta) override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;
    ~ParticleSystem() override;

private:
    struct Particle;
    struct Settings;
    void emit();
    void move(Particle& particle, float delta) const;
    void load(const std::string& plist);
    std::shared_ptr<std::vector<Particle>> particles;
    std::shared_ptr<Settings> settings;
    RefPtr<Texture2D> texture;
    // Time since the start or the last reset, and the births owed, including a fraction carried
    // between updates.
    float elapsed = 0, due = 0;
    bool emitting = true;
    bool removedAtEnd = false;
};

} // namespace engine
