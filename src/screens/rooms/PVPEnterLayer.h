#pragma once

#include "core/YxLayer.h"

// The entrance to the real-time rooms. It opens the message channel, and closes it when the
// player leaves.
class PVPEnterLayer : public YxLayer {
public:
    static PVPEnterLayer* create() { return createRef<PVPEnterLayer>(); }
    ~PVPEnterLayer() override { m_mIsCloseSocket = true; }
    const char* className() const override { return "PVPEnterLayer"; }
    bool init() override;

    // Whether the list of rooms closes the channel, since no entrance lies below it.
    inline static bool m_mIsCloseSocket = true;
};
