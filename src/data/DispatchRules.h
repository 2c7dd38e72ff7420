#pragma once

#include "data/TableMap.h"

struct DispatchDate;

// What a dispatch task asks of the generals whom it takes. The client offers those who fit, and the
// server lets nobody else go.
struct DispatchTerms {
    struct Traits {
        int level, camp, jobClass, gender;
    };

    // The lists as the table's columns have them, each by position.
    DispatchTerms(int level, const IntMap& camps, const IntMap& classes, const IntMap& genders, const IntMap& named);
    explicit DispatchTerms(const DispatchDate& task);

    bool admits(const Traits& general) const;

    int level;
    std::set<int> camps, classes, genders; // empty: any
    std::set<int> named;                   // hero ids of those who must go
};
