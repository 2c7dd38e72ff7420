#pragma once

#include "core/YxLayer.h"

// Tells that an application waits for the guild's answer. Only its button closes it.
class ApplyGuildLayer : public YxLayer {
public:
    const char* className() const override { return "ApplyGuildLayer"; }
    bool init() override;
};
