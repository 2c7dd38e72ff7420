#pragma once

// Begins and continues the tutorial's steps when something happens to a screen. The model
// decides what an event means; the overlay shows the step.
class GuideManager {
public:
    static GuideManager* getInstance();

    // place: "onEnter", "onExit", or "Script" with the same class name.
    void onGuide(std::string className, std::string place);
    // The player is done with a step: the next one begins unless it waits for an event.
    void endStep();
};
