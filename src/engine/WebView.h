// Pages of the web.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Label.h"
#include "engine/Layer.h"
#include "engine/Widget.h"

namespace engine {

// A page of the web. On a desktop a plain panel that hands the address to the
// system's browser at a tap.
class WebView : public Widget {
public:
    static WebView* create();
    bool init() override;
    void loadURL(const std::string& address);
    const std::string& getURL() const { return address; }
    void reload();
    // Among the addresses that were loaded here.
    void goBack();
    void goForward();
    bool canGoBack() const { return place > 0; }
    bool canGoForward() const { return place + 1 < visited.size(); }
    void setScalesPageToFit(bool) {}
    void setOnDidFinishLoading(std::function<void(WebView*, const std::string&)> callback) {
        finished = std::move(callback);
    }
    void setOnDidFailLoading(std::function<void(WebView*, const std::string&)> callback) {
        failed = std::move(callback);
    }
    void setOnShouldStartLoading(std::function<bool(WebView*, const std::string&)> callback) {
        allowed = std::move(callback);
    }

protected:
    Widget* createCloned() const override { return WebView::create(); }
    void fitParts() override;
    void onTapped(Widget* source) override;

private:
    void open(const std::string& url);
    std::string address;
    std::vector<std::string> visited;
    size_t place = 0;
    std::function<void(WebView*, const std::string&)> finished, failed;
    std::function<bool(WebView*, const std::string&)> allowed;
    LayerColor* panel = nullptr;
    Label* caption = nullptr;
};

} // namespace engine
