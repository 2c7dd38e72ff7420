/*
 * Declares a guide popup that needs no arguments, since its init supplies the title and texts.
 */
#pragma once

#include "ui/guide/GuidePopLayer.h"

// The rules of dispatch tasks.
class DispatchInfoLayer : public GuidePopLayer {
public:
    static DispatchInfoLayer* create() { return createRef<DispatchInfoLayer>(); }
    const char* className() const override { return "DispatchInfoLayer"; }
    using GuidePopLayer::init;
    bool init() override;
};
