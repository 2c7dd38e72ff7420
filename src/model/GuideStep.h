#pragma once

#include "core/VxGameArchitecture.h"

// What a step of the tutorial shows, and whether it holds the player to one place.
enum class GuideStepType { HardHighlight, SoftHint, Dialogue, TouchLimit };

// A line that a general says.
struct GuideDialoguePiece {
    int heroId = 0;
    int direction = 1; // 1 face on the left, 2 on the right, else as before
    std::string text;
};

// One step of a tutorial guide: when it begins, what it shows, and where the player is
// to tap.
class GuideStep : public IData {
public:
    void loadJson(const Json::Value& step);

    // Whether it begins with that event.
    bool onTrigger(const std::string& className, const std::string& place) const;

    // Where the player is to tap, in the world.
    Rect getClickRect();
    Node* getFollowedNode(); // null when it follows none

    void initDialogue() { nextLine = 0; }
    bool hasNextDialoguePiece() const { return dialogue.count(nextLine) != 0; }
    GuideDialoguePiece nextDialoguePiece();

    // The event that begins whatever needs no event of its own.
    static constexpr const char* kAtOnceClass = "IMMEDIATELY_CLASSNAME";
    static constexpr const char* kAtOncePlace = "IMMEDIATELY_CALLPLACE";

    int stepId = 0;
    std::string stepName;
    bool canPass = false; // with a button to skip it
    int triggerType = 1;  // 1: begins at once, too
    std::string triggerLayer;
    std::string triggerPlace;
    std::map<GuideStepType, bool> types;
    std::string softImage;
    Rect storedRect;
    bool followsWidget = false;
    std::string followedClass;
    std::string followedWidget;
    bool isBattleCell = false;
    float battleColumn = 0;
    float battleRow = 0;
    Vec2 dialoguePos; // from the middle of the screen
    std::map<int, GuideDialoguePiece> dialogue;
    int nextLine = 0;

private:
    void setTouchRect(const Json::Value& step);
    void setDialoguePos(const Json::Value& step);
};
