#pragma once

#include "core/YxLayer.h"

// The choice between two sign-ins of the builds for other countries.
class GoogleEnterLayer : public YxLayer {
public:
    static GoogleEnterLayer* create() { return createRef<GoogleEnterLayer>(); }
    const char* className() const override { return "GoogleEnterLayer"; }
    bool init() override;
    void onEnter() override;

private:
    void initElemShow();
    void addSignIn(const char* name, int kind);

    Node* background = nullptr;
};
