// Placeholder
#pragma once

#include "core/ChessApplication.h"
#include "screens/challenges/TrialLayer.h"

// The trials and who was first to pass them.
class TrialData {
public:
    static TrialData* getInstance() {
        static TrialData instance;
        return &instance;
    }

    // The reply opens the trial screen.
    void SendNetRequest() { ChessApplication::getInstance()->AddFunctionLayer(TrialLayer::create()); }
};
