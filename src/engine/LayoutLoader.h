// Screens laid out in files: the tree of named nodes, and its timeline.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Action.h"

namespace engine {

struct LayoutFile;

// The motion of a layout's nodes, in frames of 1/60 s. It is an action: run it on the
// root of the layout that it came with. One that the file calls a loop plays by itself,
// others wait to be told.
class Timeline : public Action {
public:
    // Null when the file has none or cannot be read.
    static Timeline* create(const std::string& layoutFile);
    ~Timeline() override;

    int getDurationFrames() const { return frameCount; }
    int getStartFrame() const { return firstFrame; }
    int getEndFrame() const { return lastFrame; }
    int getCurrentFrame() const { return static_cast<int>(frame); }
    bool isPlaying() const { return playing; }
    void gotoFrameAndPlay(int start, bool loop);
    void gotoFrameAndPlay(int start, int end, bool loop);
    void gotoFrameAndPause(int at);
    void pause() { playing = false; }
    void resume() { playing = true; }
    // A named part of the file's timeline; does nothing when there is none of that name.
    void play(const std::string& animationName, bool loop);
    void setTimeSpeed(float factor) { speed = factor; }
    // At the end of every round.
    void setLastFrameCallFunc(std::function<void()> function) { lastFrameCallback = std::move(function); }

    Action* clone() const override;
    void start(Node* node) override;
    float advance(float delta) override;

private:
    void show();

    std::shared_ptr<const LayoutFile> file;
    std::vector<Weak<Node>> nodes; // one for each track
    int frameCount = 0, firstFrame = 0, lastFrame = 0;
    float frame = 0;
    float speed = 1;
    bool playing = false, looping = false;
    std::function<void()> lastFrameCallback;
};

// The format stands in tools/README.md. Parsed files are kept, so that the second
// screen of a kind opens fast.
class LayoutLoader {
public:
    // A root as large as the layout with the named nodes below it; null, with a log
    // line, when the file is missing or damaged.
    static Node* createNode(const std::string& layoutFile);
    static void purge();
};

} // namespace engine
