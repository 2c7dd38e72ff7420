// Films.
#pragma once

#include <functional>
#include <string>

#include "engine/Label.h"
#include "engine/Layer.h"
#include "engine/Widget.h"

namespace engine {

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
    void setContentSize(const Size& value) override;
    using Node::setContentSize;

private:
    void tell(EventType type);
    std::string source;
    bool playing = false;
    std::function<void(Ref*, EventType)> listener;
    LayerColor* panel = nullptr;
    Label* caption = nullptr;
};

} // namespace engine
