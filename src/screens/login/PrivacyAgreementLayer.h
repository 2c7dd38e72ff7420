// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The user agreement and the privacy policy.
class PrivacyAgreementLayer : public PlaceholderPanel {
public:
    static PrivacyAgreementLayer* create(EventDelegate*, int) { return createRef<PrivacyAgreementLayer>(); }
    const char* className() const override { return "PrivacyAgreementLayer"; }
};
