#pragma once

#include "core/VxNodeHelper.h"

// The base of widgets that are built from a layout file.
class YxWidget : public Widget, public VxNodeHelper {
protected:
    Node* helpedNode() override { return this; }
};
