// Figures animated from files: pictures, key frames, movements.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/Node.h"

namespace engine {

struct ArmatureData;
class Armature;

// The registered files, counted, since screens share and unregister them; living
// armatures keep their data.
class ArmatureDataManager {
public:
    static ArmatureDataManager* getInstance();
    void addArmatureFileInfo(const std::string& file);
    void removeArmatureFileInfo(const std::string& file);
    std::shared_ptr<const ArmatureData> getArmatureData(const std::string& name) const;

private:
    struct File;
    std::map<std::string, std::shared_ptr<File>> files;
};

enum class MovementEventType { START, COMPLETE, LOOP_COMPLETE };

// Plays movements by name or index. A missing one still reports its end, or a battle
// waits for ever, but never inside the call that plays it.
class ArmatureAnimation {
public:
    using MovementCallback = std::function<void(Armature*, MovementEventType, const std::string& movement)>;
    // -1: as the file says. duration: frames; loop: 0 or 1.
    void play(const std::string& movement, int duration = -1, int loop = -1);
    void playWithIndex(int index, int duration = -1, int loop = -1);
    void pause() { playing = false; }
    // Not past the end of a movement.
    void resume() { playing = !finished; }
    void stop();
    void gotoAndPause(int frame);
    void setSpeedScale(float factor) { speed = factor; }
    float getSpeedScale() const { return speed; }
    void setMovementEventCallFunc(MovementCallback value) { callback = std::move(value); }
    const std::string& getCurrentMovementID() const { return movement; }
    int getMovementCount() const;
    bool isPlaying() const { return playing; }

private:
    friend class Armature;
    void playMovement(int number, const std::string& name, int duration, int loop);
    void advance(float delta);
    // False when the callback has changed what is played.
    bool report(MovementEventType type);

    Armature* armature = nullptr;
    std::string movement;
    int index = -1; // of the movement; none: the bones at rest
    float frame = 0, speed = 1, stretch = 1;
    int length = 0;
    bool playing = false, looping = false;
    bool startDue = false, finished = true;
    unsigned plays = 0;
    MovementCallback callback;
};

// Hidden armatures draw nothing and cost next to nothing, yet their time runs on;
// taken out of the scene and put back, they play on.
class Armature : public Node {
public:
    // By armature name, not file name. An unknown one is an empty figure.
    static Armature* create(const std::string& name = "");
    Armature();
    ~Armature() override;
    using Node::init;
    bool init(const std::string& name);
    ArmatureAnimation* getAnimation() { return &animation; }
    // A bone's present place in the armature's space.
    bool getBonePosition(const std::string& bone, Vec2* position) const;
    void update(float delta) override;
    void onEnter() override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    friend class ArmatureAnimation;
    std::shared_ptr<const ArmatureData> data;
    ArmatureAnimation animation;
};

} // namespace engine
