// Placeholder
#pragma once

// Begins and continues the tutorial's steps when something happens to a screen.
class GuideManager {
public:
    static GuideManager* getInstance() {
        static GuideManager instance;
        return &instance;
    }

    void onGuide(std::string, std::string) {}
};
