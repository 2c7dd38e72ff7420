/*
 * Stands in for a film with a black panel and a play sign, and decodes nothing itself. The play,
 * pause and stop calls only flip one flag and tell the listener when it really changed. A tap
 * opens the source outside the program and completes a film that was playing.
 */
#include "engine/VideoPlayer.h"

#include "engine/Application.h"

namespace engine {

VideoPlayer* VideoPlayer::create() { return createRef<VideoPlayer>(); }

bool VideoPlayer::init() {
    if (!Widget::init()) return false;
    panel = LayerColor::create(Color4B::BLACK, 0, 0);
    caption = Label::createWithSystemFont("▶", "", 40);
    addOwnChild(panel, -1);
    addOwnChild(caption, 0);
    ignoreContentAdaptWithSize(false);
    setTouchEnabled(true);
    return true;
}

void VideoPlayer::fitParts() {
    panel->setContentSize(getContentSize());
    caption->setPosition(getContentSize().width / 2, getContentSize().height / 2);
}

// File name and address share one field, so the later call wins.
void VideoPlayer::setFileName(const std::string& path) { source = path; }
void VideoPlayer::setURL(const std::string& address) { source = address; }

void VideoPlayer::play() {
    if (playing) return;
    playing = true;
    tell(EventType::PLAYING);
}

void VideoPlayer::pause() {
    if (!playing) return;
    playing = false;
    tell(EventType::PAUSED);
}

void VideoPlayer::resume() { play(); }

void VideoPlayer::stop() {
    if (!playing) return;
    playing = false;
    tell(EventType::STOPPED);
}

void VideoPlayer::onTapped(Widget* tapped) {
    // The listener may release the player, which must survive until the base class has run.
    const RefPtr<VideoPlayer> keep(this);
    Application::openURL(source);
    if (std::exchange(playing, false)) tell(EventType::COMPLETED);
    Widget::onTapped(tapped);
}

void VideoPlayer::tell(EventType type) {
    const RefPtr<VideoPlayer> keep(this);
    // A copy, so the listener may replace itself while it is being called.
    const auto callback = listener;
    if (callback) callback(this, type);
}

} // namespace engine
