/*
 * Shows a web address as an underlined caption on a plain panel and hands it to the system when
 * tapped. Loading, reloading and both history moves go through open, which asks the should-start
 * callback first, then sets address and caption and queues the finished or failed report.
 */
#include "engine/WebView.h"

#include "engine/Application.h"
#include "engine/Director.h"

namespace engine {

namespace {

// Only the place: what follows it may be meant for the page alone.
std::string captionOf(const std::string& address) { return address.substr(0, address.find_first_of("?#")); }

} // namespace

WebView* WebView::create() { return createRef<WebView>(); }

bool WebView::init() {
    if (!Widget::init()) return false;
    panel = LayerColor::create(Color4B(245, 245, 240, 255), 0, 0);
    caption = Label::createWithSystemFont("", "", 16);
    caption->setTextColor(Color4B(40, 80, 160, 255));
    caption->enableUnderline();
    caption->setHorizontalAlignment(TextHAlignment::CENTER);
    addOwnChild(panel, -1);
    addOwnChild(caption, 0);
    ignoreContentAdaptWithSize(false);
    setTouchEnabled(true);
    return true;
}

void WebView::fitParts() {
    const Size& size = getContentSize();
    panel->setContentSize(size);
    // The margin of 20 must not push the limit to zero or below: a width of 12 gives 1.
    caption->setMaxLineWidth(std::max(size.width - 20, 1.0f));
    caption->setPosition(size.width / 2, size.height / 2);
}

void WebView::loadURL(const std::string& url) {
    // Drops what lay ahead: with A, B, C and place 0, loading D leaves A, D and place 1.
    visited.resize(visited.empty() ? 0 : place + 1);
    visited.push_back(url);
    place = visited.size() - 1;
    open(url);
}

void WebView::reload() {
    if (!address.empty()) open(address);
}

void WebView::goBack() {
    if (canGoBack()) open(visited[--place]);
}

void WebView::goForward() {
    if (canGoForward()) open(visited[++place]);
}

// Reports come in a later frame, as those of a real page do.
void WebView::open(const std::string& url) {
    // The callback may drop the last other reference to the view or replace itself, so both are
    // held here.
    const RefPtr<WebView> keep(this);
    const auto asked = allowed;
    if (asked && !asked(this, url)) return;
    address = url;
    caption->setString(captionOf(url));
    Director::getInstance()->runOnMainThread([view = Weak<WebView>(this), url] {
        if (!view) return;
        const RefPtr<WebView> still(view.get());
        const bool isPage = url.starts_with("http://") || url.starts_with("https://");
        const auto callback = isPage ? still->finished : still->failed;
        if (callback) callback(still, url);
    });
}

void WebView::onTapped(Widget* source) {
    if (!address.empty()) Application::openURL(address);
    Widget::onTapped(source);
}

} // namespace engine
