#pragma once

#include "core/YxLayer.h"

// The rules of a feature: a panel with a title and a text whose pieces, parted by '|',
// take turns in two colours. A tap beside the panel closes it.
class GuidePopLayer : public YxLayer {
public:
    // type: 0 the red panel, 1 the low dark one, 2 that of the mall's offers.
    static GuidePopLayer* create(int type);
    // On the low dark panel: the title has that key, and the paragraphs have it with 1, 2 and so on.
    static GuidePopLayer* createRules(const std::string& key, int paragraphs);
    const char* className() const override { return "GuidePopLayer"; }

    using YxLayer::init;
    virtual bool init(int type);
    void setTitle(std::string text, Color3B color);
    void setInfo(std::string text, int fontSize);
    // Numbered from 0, one below the other.
    void setInfo(std::map<int, std::string> paragraphs, int fontSize);
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch*, Event*) override {}
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    RichText* addParagraph(const std::string& text, int fontSize, int fromTop);

    Sprite* panel = nullptr;
    bool closeArmed = false;
    Vec2 centre;
};
