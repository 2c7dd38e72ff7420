#pragma once

#include "core/YxLayer.h"

// Explains a feature: a panel with a title and a text, or one of the help pictures. Any
// tap closes it.
class HelpLayer : public YxLayer {
public:
    static HelpLayer* create(std::string text, std::string title);
    // name: of the picture, without folder and ending.
    static HelpLayer* createImg(std::string name, std::string title);
    const char* className() const override { return "HelpLayer"; }

    bool init() override;
    void onEnter() override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    enum Mode { kText = 1, kPicture = 2 };
    static HelpLayer* create(Mode mode, std::string text, std::string name, std::string title);
    void initString();
    void initImg();
    void showTexts();

    Node* bgNode = nullptr;
    std::string helpText;
    std::string title;
    std::string imageName;
    Mode mode = kText;
};
