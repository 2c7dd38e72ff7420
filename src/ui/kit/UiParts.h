// The former names, until the screens that use them stand on Kit.h.
#pragma once

#include "core/ChessFile.h"
#include "ui/kit/Kit.h"

inline Label* uiLabel(const std::string& text, float size, float width = 0) {
    return makeLabel(text, {.size = size, .width = width});
}
