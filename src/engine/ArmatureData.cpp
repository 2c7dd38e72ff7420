/*
 * Reads armatures from a line-based text and works out where their bones stand at a given frame.
 * The reader splits each line into words, fills the armature named last, and gives up the whole
 * text at the first fault. Once all lines are read, it sorts the bones for drawing and completes
 * the key tracks. The pose functions then rely on what the reader ensured: one track per bone in
 * every movement, keys in rising order, and parents ahead of their children.
 */
#include "engine/ArmatureData.h"

#include <optional>
#include <sstream>

#include "engine/Director.h"

namespace engine {

namespace {

using Words = std::vector<std::string>;

// The entire word must be a finite number: "12px", "inf" and an empty word give nothing.
std::optional<float> numberOf(const std::string& word) {
    char* end = nullptr;
    const float value = std::strtof(word.c_str(), &end);
    if (end == word.c_str() || *end || !std::isfinite(value)) return {};
    return value;
}

// Of several entries with the same name the first is found; -1 means none.
template <class List>
int indexOf(const List& list, const std::string& name) {
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i].name == name) return static_cast<int>(i);
    return -1;
}

// Reads the lines one after the other; the first fault ends it.
class Reader {
public:
    // Either every armature of the text is returned or, with error filled, none. The result is
    // moved out at the end, so a Reader serves for one text.
    std::vector<std::shared_ptr<ArmatureData>> read(const std::string& text, std::string* error) {
        std::istringstream lines(text);
        std::string line;
        for (int number = 1; fault.empty() && std::getline(lines, line); ++number) {
            std::istringstream stream(line);
            words.clear();
            for (std::string word; stream >> word;) words.push_back(word);
            at = 0;
            if (words.empty() || words[0][0] == '#') continue;
            readLine();
            if (!fault.empty()) error->append("line ").append(std::to_string(number)).append(": ").append(fault);
        }
        if (fault.empty() && result.empty()) *error = fault = "no armature in it";
        if (!fault.empty()) return {};
        // This waits for the last line because bones may still be added after movements and keys.
        for (const auto& armature : result) finish(*armature);
        return std::move(result);
    }

private:
    void readLine() {
        const std::string kind = next();
        if (kind == "armature") return readArmature();
        if (result.empty()) return fail("the first line must name an armature");
        if (kind == "picture") return readPicture();
        if (kind == "bone") return readBone();
        if (kind == "movement") return readMovement();
        if (kind == "key") return readKey();
        fail("unknown word", kind);
    }

    void readArmature() {
        result.push_back(std::make_shared<ArmatureData>());
        // The pointer aims at the shared object, not at the list's slot, so it survives the list
        // growing.
        data = result.back().get();
        data->name = next();
        if (!more()) return;
        if (next() != "size") return fail("only a size may follow the name");
        data->size.width = number();
        data->size.height = number();
    }

    void readPicture() {
        ArmatureData::Picture picture;
        picture.name = next();
        picture.path = next();
        if (more()) {
            if (next() != "anchor") return fail("only an anchor may follow the path");
            picture.anchor.x = number();
            picture.anchor.y = number();
        }
        data->pictures.push_back(picture);
    }

    void readBone() {
        ArmatureData::Bone bone;
        bone.name = next();
        // A bone named like a picture shows it.
        bone.rest.picture = indexOf(data->pictures, bone.name);
        while (more() && fault.empty()) {
            const std::string word = next();
            if (word == "add")
                bone.additive = true;
            else if (word == "z")
                bone.z = static_cast<int>(number());
            else if (word == "parent")
                bone.parent = known(data->bones, "unknown bone");
            else
                readPose(word, &bone.rest);
        }
        // The bone joins the list after its words are read, so it cannot name itself as parent,
        // and a parent's index is lower than its child's. placeBones depends on that.
        data->bones.push_back(bone);
        // Movements read earlier get an empty track for the new bone, keeping tracks and bones in
        // step.
        for (ArmatureData::Movement& movement : data->movements) movement.tracks.emplace_back();
    }

    void readMovement() {
        ArmatureData::Movement movement;
        movement.name = next();
        // A negative length becomes 0 and fractions are cut off, so 12.7 gives 12.
        movement.length = static_cast<int>(std::clamp(number(), 0.0f, 1e6f));
        if (more()) {
            const std::string word = next();
            movement.looping = word == "loop";
            if (word != "loop" && word != "once") return fail("a movement is played \"loop\" or \"once\"");
        }
        movement.tracks.resize(data->bones.size());
        data->movements.push_back(movement);
    }

    void readKey() {
        if (data->movements.empty()) return fail("a key before the first movement");
        const int bone = known(data->bones, "unknown bone");
        ArmatureData::Key key;
        key.frame = number();
        // After an unknown bone the index is -1, so this must come before the track is looked up.
        if (!fault.empty()) return;
        std::vector<ArmatureData::Key>& track = data->movements.back().tracks[bone];
        // Strictly rising frames let poseAt search by halves and divide by the gap between two
        // keys, which is never zero.
        if (!track.empty() && track.back().frame >= key.frame) return fail("the keys of a bone must follow in time");
        // A key starts from the pose before it and needs to name only what changes: after "at 10
        // 0", a key saying just "turn 90" stays at 10, 0. The easing is not carried over.
        key.pose = track.empty() ? data->bones[bone].rest : track.back().pose;
        while (more() && fault.empty()) {
            const std::string word = next();
            if (word == "hold")
                key.ease = ArmatureData::Ease::HOLD;
            else if (word == "in")
                key.ease = ArmatureData::Ease::IN;
            else if (word == "out")
                key.ease = ArmatureData::Ease::OUT;
            else if (word == "smooth")
                key.ease = ArmatureData::Ease::SMOOTH;
            else
                readPose(word, &key.pose);
        }
        track.push_back(key);
    }

    void readPose(const std::string& word, BonePose* pose) {
        if (word == "at") {
            pose->position.x = number();
            pose->position.y = number();
        } else if (word == "scale") {
            pose->scale.x = pose->scale.y = number();
            // One number scales both axes. A second is taken only if the next word is one, so
            // "scale 2 hold" gives 2 and 2 and leaves "hold" to the caller.
            if (more() && numberOf(words[at])) pose->scale.y = number();
        } else if (word == "turn") {
            pose->rotation = number();
        } else if (word == "opacity") {
            pose->opacity = std::clamp(number(), 0.0f, 255.0f);
        } else if (word == "color") {
            unsigned rgb = 0;
            if (sscanf(next().c_str(), "#%6x", &rgb) != 1) return fail("a colour is written #rrggbb");
            // "#ff8000" splits into 255, 128 and 0.
            pose->color = Color3B(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255);
        } else if (word == "show") {
            const bool none = more() && words[at] == "none";
            // "none" is stepped over by hand and gives -1, since known would look it up as a
            // picture and fail.
            pose->picture = none ? (++at, -1) : known(data->pictures, "unknown picture");
        } else {
            fail("unknown word", word);
        }
    }

    static void finish(ArmatureData& armature) {
        for (size_t i = 0; i < armature.bones.size(); ++i) armature.drawOrder.push_back(static_cast<int>(i));
        // Lower z is drawn first, hence behind; bones of equal z keep the order of the file.
        std::stable_sort(armature.drawOrder.begin(), armature.drawOrder.end(),
                         [&](int a, int b) { return armature.bones[a].z < armature.bones[b].z; });
        // A movement that says nothing of a bone's beginning begins with it at rest.
        for (ArmatureData::Movement& movement : armature.movements)
            for (size_t i = 0; i < movement.tracks.size(); ++i) {
                std::vector<ArmatureData::Key>& track = movement.tracks[i];
                // If the first key is at frame 10, the bone moves there from rest over the first
                // ten frames. An empty track stays empty, as poseAt already answers it with the
                // rest pose.
                if (!track.empty() && track[0].frame > 0)
                    track.insert(track.begin(), {0, ArmatureData::Ease::LINEAR, armature.bones[i].rest});
            }
    }

    bool more() const { return at < words.size(); }
    std::string next() {
        if (more()) return words[at++];
        // Callers receive an empty word and may read on, because the recorded fault already dooms
        // the result.
        fail("the line ends too early");
        return "";
    }
    float number() {
        const std::string word = next();
        const std::optional<float> value = numberOf(word);
        if (!value) fail("no number:", word);
        return value.value_or(0);
    }
    template <class List>
    int known(const List& list, const char* complaint) {
        const std::string name = next();
        const int index = indexOf(list, name);
        if (index < 0) fail(complaint, name);
        return index;
    }
    void fail(const char* reason, const std::string& word = "") {
        // The first fault is kept; later ones on the same line may merely follow from it.
        if (!fault.empty()) return;
        fault = reason;
        if (!word.empty()) fault.append(" \"").append(word).append("\"");
    }

    std::vector<std::shared_ptr<ArmatureData>> result;
    ArmatureData* data = nullptr;
    Words words;
    size_t at = 0;
    std::string fault;
};

// Maps the linear share of the way between two keys to the eased one: 0.5 becomes 0.25 with IN,
// 0.75 with OUT and 0.5 with SMOOTH. HOLD stays at 0, so the earlier pose lasts until the next
// key.
float eased(ArmatureData::Ease ease, float part) {
    switch (ease) {
    case ArmatureData::Ease::IN: return part * part;
    case ArmatureData::Ease::OUT: return part * (2 - part);
    case ArmatureData::Ease::SMOOTH: return part * part * (3 - 2 * part);
    case ArmatureData::Ease::HOLD: return 0;
    case ArmatureData::Ease::LINEAR: break;
    }
    return part;
}

float mix(float a, float b, float part) { return a + (b - a) * part; }
Vec2 mix(const Vec2& a, const Vec2& b, float part) { return a + (b - a) * part; }
uint8_t mix(uint8_t a, uint8_t b, float part) {
    // Rounding instead of cutting off: halfway from 0 to 255 is 127.5 and gives 128.
    return static_cast<uint8_t>(std::lround(mix(float(a), float(b), part)));
}

// The rotation is in degrees. At scale 1, a turn of 90 gives 0, -1, 1, 0, which is clockwise with
// y upwards.
Transform transformOf(const BonePose& pose) {
    const float angle = pose.rotation * static_cast<float>(M_PI) / 180;
    const float sine = std::sin(angle), cosine = std::cos(angle);
    return {cosine * pose.scale.x, -sine * pose.scale.x, sine * pose.scale.y,
            cosine * pose.scale.y, pose.position.x,      pose.position.y};
}

} // namespace

std::vector<std::shared_ptr<ArmatureData>> ArmatureData::parse(const std::string& text, std::string* error) {
    return Reader().read(text, error);
}

Texture2D* ArmatureData::Picture::getTexture() const {
    // Loaded on first use and remembered, so a picture that is never asked for is not loaded.
    if (!texture) texture = Director::getInstance()->getTextureCache()->addImage(path);
    return texture;
}

int ArmatureData::findMovement(const std::string& movement) const { return indexOf(movements, movement); }

void ArmatureData::fetchPictures(int movement) const {
    const auto fetch = [this](const BonePose& pose) {
        if (pose.picture >= 0) pictures[pose.picture].getTexture();
    };
    for (size_t bone = 0; bone < bones.size(); ++bone) {
        // The same test as in poseAt: without keys the bone shows its rest pose, so that picture
        // is the one needed.
        if (movement < 0 || movements[movement].tracks[bone].empty())
            fetch(bones[bone].rest);
        else
            for (const Key& key : movements[movement].tracks[bone]) fetch(key.pose);
    }
}

BonePose ArmatureData::poseAt(int bone, int movement, float frame) const {
    if (movement < 0 || movements[movement].tracks[bone].empty()) return bones[bone].rest;
    const std::vector<Key>& track = movements[movement].tracks[bone];
    // Finds the first key after the frame. With keys at 0, 10 and 20, frame 10 yields the key at
    // 20, so the blend starts from the one at 10 with a share of 0.
    const auto next =
        std::upper_bound(track.begin(), track.end(), frame, [](float f, const Key& key) { return f < key.frame; });
    if (next == track.begin()) return next->pose;
    const Key& from = *(next - 1);
    // Past the last key its pose is kept to the end of the movement.
    if (next == track.end()) return from.pose;
    const float part = eased(from.ease, (frame - from.frame) / (next->frame - from.frame));
    const BonePose &a = from.pose, &b = next->pose;
    // Copying the earlier pose also sets the picture, which cannot be blended and changes only
    // when the next key is reached.
    BonePose pose = a;
    pose.position = mix(a.position, b.position, part);
    pose.scale = mix(a.scale, b.scale, part);
    // Angles are mixed as plain numbers: 0 to 360 makes a full turn, and 350 to 10 goes back
    // through 180 rather than the short way.
    pose.rotation = mix(a.rotation, b.rotation, part);
    pose.opacity = mix(a.opacity, b.opacity, part);
    pose.color = {mix(a.color.r, b.color.r, part), mix(a.color.g, b.color.g, part), mix(a.color.b, b.color.b, part)};
    return pose;
}

std::vector<Transform> ArmatureData::placeBones(int movement, float frame, std::vector<BonePose>* poses) const {
    std::vector<Transform> places(bones.size());
    poses->resize(bones.size());
    for (size_t i = 0; i < bones.size(); ++i) {
        (*poses)[i] = poseAt(static_cast<int>(i), movement, frame);
        places[i] = transformOf((*poses)[i]);
        // The parent has the lower index, so its place is already final and a single pass carries
        // whole chains. Only the transform is inherited; opacity and colour stay each bone's own.
        if (bones[i].parent >= 0) places[i] = places[bones[i].parent] * places[i];
    }
    return places;
}

} // namespace engine
