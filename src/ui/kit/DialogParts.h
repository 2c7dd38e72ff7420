// The former names, until the screens that use them stand on Kit.h.
#pragma once

#include "ui/kit/UiParts.h"

inline Label* uiLabel(const std::string& text, float size, const Color4B& color) {
    Label* label = uiLabel(text, size);
    label->setTextColor(color);
    return label;
}
