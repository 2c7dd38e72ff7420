#pragma once

// A notice that the server wants shown again and again within a time span. Times are
// seconds on the server's clock.
struct SystemNoticElem {
    // Takes over what the server says, and begins anew.
    void load(const Json::Value& entry, double now);
    bool isDue(double now) const;

    double startTime = 0;
    double endTime = 0;
    int interval = 0;      // only kept
    int frontInterval = 0; // from its arrival to its first showing
    int doActionTime = 0;  // from showing to showing
    std::string text;
    double locaTime = 0;    // when it arrived or changed
    double preShowTime = 0; // when it was last shown; 0 not yet
};
