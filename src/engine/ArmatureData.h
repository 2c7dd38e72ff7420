// What an armature file says.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Texture2D.h"
#include "engine/Types.h"

namespace engine {

// A bone at one moment.
struct BonePose {
    Vec2 position;
    Vec2 scale{1, 1};
    float rotation = 0; // degrees, clockwise
    float opacity = 255;
    Color3B color = Color3B::WHITE;
    int picture = -1; // none
};

struct ArmatureData {
    enum class Ease { LINEAR, IN, OUT, SMOOTH, HOLD };
    struct Picture {
        std::string name, path;
        Vec2 anchor{0.5f, 0.5f};
        Texture2D* getTexture() const;

    private:
        mutable RefPtr<Texture2D> texture; // since it was first asked for
    };
    struct Bone {
        std::string name;
        int parent = -1; // always an earlier one
        int z = 0;
        bool additive = false;
        BonePose rest;
    };
    struct Key {
        float frame = 0;
        Ease ease = Ease::LINEAR; // on the way to the next key
        BonePose pose;
    };
    struct Movement {
        std::string name;
        int length = 0; // frames of 1/60 s
        bool looping = false;
        std::vector<std::vector<Key>> tracks; // one for each bone
    };

    std::string name;
    Size size;
    std::vector<Picture> pictures;
    std::vector<Bone> bones;
    std::vector<int> drawOrder;
    std::vector<Movement> movements;

    int findMovement(const std::string& movement) const;
    // Other threads decode what it shows from now on.
    void fetchPictures(int movement) const;
    BonePose poseAt(int bone, int movement, float frame) const;
    // Every bone's own space in the armature's.
    std::vector<Transform> placeBones(int movement, float frame, std::vector<BonePose>* poses) const;

    // The format stands in tools/README.md. Empty, with the reason, when damaged.
    static std::vector<std::shared_ptr<ArmatureData>> parse(const std::string& text, std::string* error);
};

} // namespace engine
