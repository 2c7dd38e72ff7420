#pragma once

#include "data/GameIds.h"

// Says whether he fights with strategies, with weapons, or with both.
inline const char* jobKindPicture(HistoryActor& general) {
    const OccupationType* jobs = general.getOccupationType();
    switch (jobs ? jobs->job_type : 0) {
    case kCasterJobs: return "img_ui/text/text20.png";
    case kOtherJobs: return "img_ui/text/text22.png";
    default: return "img_ui/text/text21.png";
    }
}
