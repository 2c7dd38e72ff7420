// What changes a node over time.
#pragma once

#include <functional>
#include <unordered_map>
#include <vector>

#include "engine/Node.h"

namespace engine {

class SpriteFrame;

// One run on one node. An action ends exactly on its target, and passes the time
// that it did not need to the next step of its sequence. Of two actions that set
// one property in the same frame the one started later wins; changes by an amount
// add up.
class Action : public Ref {
public:
    void setTag(int value) { tag = value; }
    int getTag() const { return tag; }
    // Null once it has been stopped, also by its own callback.
    Node* getTarget() const { return target; }
    float getDuration() const { return duration; }
    // A copy that has not run yet.
    virtual Action* clone() const = 0;

    virtual void start(Node* node) { target = node; }
    // Moves on by `delta` seconds and returns how many of them were left over; a
    // negative answer means that the action goes on.
    virtual float advance(float delta) = 0;
    virtual void stop() { target = nullptr; }

protected:
    float duration = 0;

private:
    int tag = -1;
    Node* target = nullptr;
};

// The value that a change by an amount works on. Whatever others do to it between two
// frames is taken along, and untouched it ends exactly at start plus amount.
template <class T>
struct MovingValue {
    T from{}, last{};

    void start(const T& present) { from = last = present; }
    // Present value and whole change to the new value.
    T next(const T& present, const T& change) {
        if (!(present == last)) from = from + (present - last);
        return last = from + change;
    }
};

// An action that is a function of the elapsed part of its time, 0 to 1.
class ActionInterval : public Action {
public:
    void start(Node* node) override;
    float advance(float delta) override;
    virtual void apply(float part) = 0;

private:
    float elapsed = 0;
};

class MoveTo : public ActionInterval {
public:
    static MoveTo* create(float duration, const Vec2& position);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    Vec2 goal, from;
};

class MoveBy : public ActionInterval {
public:
    static MoveBy* create(float duration, const Vec2& distance);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    Vec2 distance;
    MovingValue<Vec2> value;
};

// The scale actions work on the axes and never call setScale(float).
class ScaleTo : public ActionInterval {
public:
    static ScaleTo* create(float duration, float scale);
    static ScaleTo* create(float duration, float scaleX, float scaleY);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    Vec2 goal, from;
};

class ScaleBy : public ActionInterval {
public:
    static ScaleBy* create(float duration, float factor);
    static ScaleBy* create(float duration, float factorX, float factorY);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    Vec2 factor, change;
    MovingValue<Vec2> value;
};

// Turns by the difference of the numbers: to 720 degrees is two turns.
class RotateTo : public ActionInterval {
public:
    static RotateTo* create(float duration, float degrees);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    float goal = 0, from = 0;
};

class RotateBy : public ActionInterval {
public:
    static RotateBy* create(float duration, float degrees);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    float distance = 0;
    MovingValue<float> value;
};

class SkewTo : public ActionInterval {
public:
    static SkewTo* create(float duration, float degreesX, float degreesY);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    Vec2 goal, from;
};

class SkewBy : public ActionInterval {
public:
    static SkewBy* create(float duration, float degreesX, float degreesY);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    Vec2 distance;
    MovingValue<Vec2> value;
};

class FadeTo : public ActionInterval {
public:
    static FadeTo* create(float duration, uint8_t opacity);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

protected:
    float goal = 0, from = 0;
};

// Both start from the present opacity.
class FadeIn : public FadeTo {
public:
    static FadeIn* create(float duration);
    Action* clone() const override;
};

class FadeOut : public FadeTo {
public:
    static FadeOut* create(float duration);
    Action* clone() const override;
};

class TintTo : public ActionInterval {
public:
    static TintTo* create(float duration, const Color3B& color);
    static TintTo* create(float duration, uint8_t r, uint8_t g, uint8_t b);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    Color3B goal, from;
};

class TintBy : public ActionInterval {
public:
    static TintBy* create(float duration, int r, int g, int b);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;

private:
    int change[3] = {};
    MovingValue<int> values[3];
};

class DelayTime : public ActionInterval {
public:
    static DelayTime* create(float duration);
    Action* clone() const override;
    void apply(float) override {}
};

// The steps that take no time derive from this.
class ActionInstant : public Action {
public:
    float advance(float delta) override {
        run();
        return delta;
    }

protected:
    virtual void run() = 0;
};

// The callback and what it captured live until it has returned.
class CallFunc : public ActionInstant {
public:
    static CallFunc* create(std::function<void()> function);
    Action* clone() const override;

protected:
    void run() override;

private:
    std::function<void()> function;
};

class CallFuncN : public ActionInstant {
public:
    static CallFuncN* create(std::function<void(Node*)> function);
    Action* clone() const override;

protected:
    void run() override;

private:
    std::function<void(Node*)> function;
};

class Show : public ActionInstant {
public:
    static Show* create();
    Action* clone() const override { return create(); }

protected:
    void run() override;
};

class Hide : public ActionInstant {
public:
    static Hide* create();
    Action* clone() const override { return create(); }

protected:
    void run() override;
};

class Place : public ActionInstant {
public:
    static Place* create(const Vec2& position);
    Action* clone() const override { return create(position); }

protected:
    void run() override;

private:
    Vec2 position;
};

class RemoveSelf : public ActionInstant {
public:
    static RemoveSelf* create();
    Action* clone() const override { return create(); }

protected:
    void run() override;
};

// One after the other.
class Sequence : public Action {
public:
    static Sequence* create(const std::vector<Action*>& steps);
    template <class... A>
    static Sequence* create(Action* first, A*... others) {
        return create(std::vector<Action*>{first, static_cast<Action*>(others)...});
    }
    Action* clone() const override;
    void start(Node* node) override;
    float advance(float delta) override;
    void stop() override;

private:
    std::vector<RefPtr<Action>> steps;
    size_t current = 0;
};

// All at once, until the last has ended.
class Spawn : public Action {
public:
    static Spawn* create(const std::vector<Action*>& parts);
    template <class... A>
    static Spawn* create(Action* first, A*... others) {
        return create(std::vector<Action*>{first, static_cast<Action*>(others)...});
    }
    Action* clone() const override;
    void start(Node* node) override;
    float advance(float delta) override;
    void stop() override;

private:
    std::vector<RefPtr<Action>> parts;
    std::vector<bool> finished;
};

class Repeat : public Action {
public:
    static Repeat* create(Action* action, unsigned times);
    Action* clone() const override;
    void start(Node* node) override;
    float advance(float delta) override;
    void stop() override;

private:
    RefPtr<Action> action;
    unsigned times = 0, done = 0;
};

class RepeatForever : public Action {
public:
    static RepeatForever* create(Action* action);
    Action* clone() const override;
    void start(Node* node) override;
    float advance(float delta) override;
    void stop() override;

private:
    RefPtr<Action> action;
};

// Fast at first: the elapsed part to the power of 1 / rate.
class EaseOut : public ActionInterval {
public:
    static EaseOut* create(ActionInterval* action, float rate);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;
    void stop() override;

private:
    RefPtr<ActionInterval> action;
    float rate = 1;
};

// Picture frames shown one after the other.
class Animation : public Ref {
public:
    static Animation* create(const std::vector<SpriteFrame*>& frames, float delayPerUnit, unsigned loops = 1);
    static Animation* create();
    void addSpriteFrame(SpriteFrame* frame);
    void addSpriteFrameWithFile(const std::string& path);
    void setDelayPerUnit(float seconds) { delayPerUnit = seconds; }
    float getDelayPerUnit() const { return delayPerUnit; }
    void setLoops(unsigned count) { loops = count; }
    unsigned getLoops() const { return loops; }
    void setRestoreOriginalFrame(bool on) { restoring = on; }
    bool isRestoreOriginalFrame() const { return restoring; }
    const std::vector<RefPtr<SpriteFrame>>& getFrames() const { return frames; }
    ~Animation() override;

private:
    std::vector<RefPtr<SpriteFrame>> frames;
    float delayPerUnit = 0;
    unsigned loops = 1;
    bool restoring = false;
};

// Runs on a sprite.
class Animate : public ActionInterval {
public:
    static Animate* create(Animation* animation);
    Action* clone() const override;
    void start(Node* node) override;
    void apply(float part) override;
    void stop() override;
    ~Animate() override;

private:
    RefPtr<Animation> animation;
    RefPtr<SpriteFrame> original;
    int shown = -1;
};

// Every running action of every node.
class ActionManager {
public:
    // Answers the action that runs: a copy when the given one runs already.
    Action* addAction(Action* action, Node* target, bool paused);
    void removeAction(Action* action);
    void removeAllActions(Node* target);
    void removeActionByTag(int tag, Node* target);
    Action* getActionByTag(int tag, const Node* target) const;
    int getNumberOfRunningActions(const Node* target) const;
    void pause(Node* target);
    void resume(Node* target);
    void update(float delta);
    // For the destructor of a node: its actions may not touch it any more.
    void forget(Node* target);
    // Ends everything that runs.
    void clear();

private:
    struct Entry {
        RefPtr<Action> action;
        Node* target;
        bool paused;
        bool started = false;
        bool removed = false;
    };
    using Entries = std::vector<std::shared_ptr<Entry>>;
    void end(const std::shared_ptr<Entry>& entry);
    void endWhere(const Node* target, const std::function<bool(const Entry&)>& matches);
    void dropRemoved();

    Entries entries; // in the order of their start
    std::unordered_map<const Node*, Entries> byTarget;
};

} // namespace engine
