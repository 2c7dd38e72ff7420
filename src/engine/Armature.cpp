/*
 * Plays movements on a figure and draws its bones. The animation keeps a movement index and a
 * clock counted in frames; update moves the clock on, and draw and getBonePosition have the shared
 * data place the bones for that index and frame. Starting a movement only sets state, and its
 * events are reported later from advance. Index -1 stands for a missing movement: its length is 0
 * and the bones stay at rest.
 */
#include "engine/Armature.h"

#include "engine/ArmatureData.h"
#include "engine/Renderer.h"

namespace engine {

// --- animation --------------------------------------------------------------

void ArmatureAnimation::play(const std::string& name, int duration, int loop) {
    playMovement(armature->data ? armature->data->findMovement(name) : -1, name, duration, loop);
}

void ArmatureAnimation::playWithIndex(int number, int duration, int loop) {
    // The index is checked before the lookup; one out of range plays as -1 with an empty name.
    const bool known = number >= 0 && number < getMovementCount();
    playMovement(known ? number : -1, known ? armature->data->movements[number].name : "", duration, loop);
}

void ArmatureAnimation::playMovement(int number, const std::string& name, int duration, int loop) {
    index = number;
    movement = name;
    frame = 0;
    length = number >= 0 ? armature->data->movements[number].length : 0;
    // A 30-frame movement asked to last 60 frames gets 0.5, so its clock runs at half pace.
    stretch = duration > 0 && length > 0 ? static_cast<float>(length) / static_cast<float>(duration) : 1;
    looping = loop < 0 ? number >= 0 && armature->data->movements[number].looping : loop > 0;
    playing = startDue = true;
    finished = false;
    // The count lets report notice that a callback has started something else, even the same
    // movement again.
    ++plays;
    // Pictures are fetched now, so that drawing does not have to load them in mid-movement.
    if (armature->data) armature->data->fetchPictures(number);
}

// Stopping before the first advance also drops the START event that was still due.
void ArmatureAnimation::stop() { playing = startDue = false; }

void ArmatureAnimation::gotoAndPause(int at) {
    frame = static_cast<float>(std::clamp(at, 0, length));
    stop();
}

int ArmatureAnimation::getMovementCount() const {
    return armature->data ? static_cast<int>(armature->data->movements.size()) : 0;
}

// The callback may play the next movement, or take the figure away.
bool ArmatureAnimation::report(MovementEventType type) {
    const unsigned before = plays;
    // Listener and name are copied because the callback may replace the one or, by playing another
    // movement, overwrite the other while they are in use.
    const MovementCallback listener = callback;
    const std::string name = movement;
    if (listener) listener(armature, type, name);
    return plays == before && playing;
}

void ArmatureAnimation::advance(float delta) {
    if (!playing) return;
    // This animation is a member of the armature, so the reference also keeps it alive if a
    // callback drops the figure.
    const RefPtr<Armature> alive = armature;
    if (std::exchange(startDue, false) && !report(MovementEventType::START)) return;
    // At 1/60 s, speed 2 and stretch 0.5 the clock gains one frame. A negative speed counts as 0,
    // so time never runs backwards.
    frame += delta * 60 * std::max(speed, 0.0f) * stretch;
    // A hair's breadth, so that sixty steps of 1/60 s make sixty frames.
    const float end = static_cast<float>(length) - 0.001f;
    // A loop of length 0 never reports a round, which also keeps the fmod below from dividing by
    // zero. An unlooped one passes this test at once and completes.
    if (frame < end || (looping && length == 0)) return;
    if (looping) {
        // With length 30, frame 30.5 wraps to 0.5, while 29.9995 is already within the tolerance
        // and becomes 0. A delta spanning several rounds still reports just one.
        frame = std::max(0.0f, std::fmod(frame, static_cast<float>(length)));
        if (frame >= end) frame = 0;
        report(MovementEventType::LOOP_COMPLETE);
        return;
    }
    // The end state is set before the report, so a callback that plays another movement does not
    // have its fresh state overwritten.
    frame = static_cast<float>(length);
    playing = false;
    finished = true;
    report(MovementEventType::COMPLETE);
}

// --- figure -----------------------------------------------------------------

Armature* Armature::create(const std::string& name) { return createRef<Armature>(name); }

Armature::Armature() {
    animation.armature = this;
    setAnchorPoint(Vec2(0.5f, 0.5f));
}

Armature::~Armature() = default;

bool Armature::init(const std::string& name) {
    if (!Node::init()) return false;
    data = ArmatureDataManager::getInstance()->getArmatureData(name);
    if (data) setContentSize(data->size);
    return true;
}

// Removal ended the timers; the figure plays on all the same.
void Armature::onEnter() {
    Node::onEnter();
    scheduleUpdate();
}

void Armature::update(float delta) { animation.advance(delta); }

bool Armature::getBonePosition(const std::string& bone, Vec2* position) const {
    if (!data) return false;
    for (size_t i = 0; i < data->bones.size(); ++i) {
        if (data->bones[i].name != bone) continue;
        std::vector<BonePose> poses;
        // The whole figure is placed for one bone, since its place depends on its parents.
        const Transform place = data->placeBones(animation.index, animation.frame, &poses)[i];
        *position = Vec2(place.tx + getContentSize().width / 2, place.ty + getContentSize().height / 2);
        return true;
    }
    return false;
}

void Armature::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (!data) return;
    std::vector<BonePose> poses;
    const std::vector<Transform> places = data->placeBones(animation.index, animation.frame, &poses);
    // The figure's origin is the middle of its size.
    const Transform middle = transform * Transform{1, 0, 0, 1, getContentSize().width / 2, getContentSize().height / 2};
    const Color3B tint = getDisplayedColor();
    const int opacity = getDisplayedOpacity();
    Shader* shader = Renderer::shaderOf(this);
    for (int bone : data->drawOrder) {
        const BonePose& pose = poses[bone];
        // A bone without a picture or nearly transparent is skipped only here; its children were
        // already placed through it.
        if (pose.picture < 0 || pose.opacity < 0.5f) continue;
        const ArmatureData::Picture& picture = data->pictures[pose.picture];
        Texture2D* texture = picture.getTexture();
        const Size size = texture->getContentSize();
        // The anchor is a fraction of the picture: at 0.5, a width of 100 puts the left edge at
        // -50.
        const float left = -size.width * picture.anchor.x, bottom = -size.height * picture.anchor.y;
        const Color4B color(
            static_cast<uint8_t>(pose.color.r * tint.r / 255), static_cast<uint8_t>(pose.color.g * tint.g / 255),
            static_cast<uint8_t>(pose.color.b * tint.b / 255), static_cast<uint8_t>(pose.opacity * opacity / 255));
        // The lower corners take texture row 1 and the upper ones row 0, as rows count downwards
        // while the figure's y grows upwards.
        const Vertex corners[4] = {{left, bottom, 0, 1, color},
                                   {left + size.width, bottom, 1, 1, color},
                                   {left, bottom + size.height, 0, 0, color},
                                   {left + size.width, bottom + size.height, 1, 0, color}};
        renderer->drawQuad(texture, corners, middle * places[bone], shader,
                           data->bones[bone].additive ? BlendMode::ADDITIVE : BlendMode::NORMAL);
    }
}

} // namespace engine
