// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The player's mails.
class MailLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "MailLayer"; }
};
