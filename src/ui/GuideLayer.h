// Placeholder
#pragma once

// The older tutorial over the screens.
class GuideLayer {
public:
    static GuideLayer* getInstance() {
        static GuideLayer instance;
        return &instance;
    }
    void updateGuide() {}
};
