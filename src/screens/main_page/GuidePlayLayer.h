// Placeholder
#pragma once

// The tutorial's overlay: points at what to tap next, over whatever is open.
class GuidePlayLayer {
public:
    static GuidePlayLayer* getInstance() {
        static GuidePlayLayer instance;
        return &instance;
    }
};
