#pragma once

#include "core/YxLayer.h"

// Explains the mechanism of a chapter by its help picture.
class YellowSkyHelpLayer : public YxLayer {
public:
    static YellowSkyHelpLayer* create(const std::string& helpName) { return createRef<YellowSkyHelpLayer>(helpName); }
    const char* className() const override { return "YellowSkyHelpLayer"; }
    using YxLayer::init;
    bool init(const std::string& helpName);
    void onEnter() override;

private:
    Node* bg = nullptr;
};
