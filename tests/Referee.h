#pragma once

#include "server/RefereeProcess.h"

// A loaded machine may take longer to start a referee, or he to decide, than a player would wait.
inline RefereeProcess::Settings patientSettings() {
    RefereeProcess::Settings settings = RefereeProcess::Settings::ofGame();
    settings.patience = std::chrono::minutes(3);
    return settings;
}

inline std::shared_ptr<RefereeProcess> patientReferee() {
    static const auto referee = std::make_shared<RefereeProcess>(patientSettings());
    return referee;
}
