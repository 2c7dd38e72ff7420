// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The player's mails.
class MailLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "MailLayer"; }
};
