#pragma once

#include "core/YxLayer.h"

// What the open posts that take no general add to everybody's attributes, summed up. A tap
// beside the panel closes it.
class PositionAttrLayer : public YxLayer {
public:
    static PositionAttrLayer* create() { return createRef<PositionAttrLayer>(); }
    const char* className() const override { return "PositionAttrLayer"; }
    bool init() override;

private:
    using Sums = std::map<std::string, int>; // by the attribute's name

    static std::map<int, Sums> getSeidInfo(); // by the posts' "number"
    void updateSeidShow();

    Sprite* panel = nullptr;
};
