// Films.
#pragma once

#include <functional>
#include <string>

#include "engine/Label.h"
#include "engine/Layer.h"
#include "engine/Widget.h"

namespace engine {

// A film. On a desktop a plain panel: a tap on it hands the film's address, if it has
// one, to the system's browser, and ends the film here.
class VideoPlayer : public Widget {
public:
    enum class EventType { PLAYING, PAUSED, STOPPED, COMPLETED };
    static VideoPlayer* create();
    bool init() override;
    void setFileName(const std::string& path);
    void setURL(const std::string& address);
    void play();
    void pause();
    void resume();
    void stop();
    bool isPlaying() const { return playing; }
    void setFullScreenEnabled(bool) {}
    void setKeepAspectRatioEnabled(bool) {}
    void addEventListener(std::function<void(Ref*, EventType)> callback) { listener = std::move(callback); }

protected:
    Widget* createCloned() const override { return VideoPlayer::create(); }
    void fitParts() override;
    void onTapped(Widget* source) override;

private:
    void tell(EventType type);
    std::string source;
    bool playing = false;
    std::function<void(Ref*, EventType)> listener;
    LayerColor* panel = nullptr;
    Label* caption = nullptr;
};

} // namespace engine
