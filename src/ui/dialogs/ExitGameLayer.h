#pragma once

#include "core/YxLayer.h"

// Asks whether to quit the game. The back key and the channels' services put the one
// dialog on the running scene, above every screen; cancelling ends it.
class ExitGameLayer : public YxLayer {
public:
    // Made when there is none; whoever asks adds it to the scene. Null when it cannot be
    // built.
    static ExitGameLayer* getInstance();
    // Puts it on the running scene unless it is there.
    static void ask();
    const char* className() const override { return "ExitGameLayer"; }

    bool init() override;
    // The buttons.
    void callBackCancel() override;
    void callBackConfirm() override;

private:
    void initControl();

    static inline Weak<ExitGameLayer> m_pInstance;
};
