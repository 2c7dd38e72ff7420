// What the panels have in common that tell about a fight before it: the boss war's and the event wars'.
#pragma once

#include "ui/kit/Kit.h"

inline constexpr TextLook kFightHeading{.color = {227, 245, 255}, .outline = Color4B::BLACK, .anchor = kAtLeft};
inline constexpr TextLook kFightTitle{
    .size = 24, .color = {227, 213, 165}, .outline = Color4B(26, 19, 5, 255), .anchor = kAtTop};

// In the middle of the screen, over a veil. Its cross closes the screen.
Sprite* addFightPanel(Node* screen, const std::string& title);
// The panel's left side, with a plate that names the enemy or the stage.
Sprite* addFightSide(Sprite* panel, const std::string& name);
// At the foot of that side.
void addFightDescription(Sprite* side, const std::string& text);
// The ground of the buttons in the panel's lower right corner.
Sprite* addFightButtons(Sprite* panel);

// Two headings, each with a box below it: the upper for effects, the lower for a text or for goods.
struct FightDetails {
    Sprite* effectBox;
    Sprite* lowerBox;
};
FightDetails addFightDetails(Node* panel, const Vec2& topLeft, const std::string& effectHeading,
                             const std::string& lowerHeading);

struct FightEffect {
    int seid = 0;
    int side = 0; // as in History::warSeids; 0 when that goes without saying
};
// Those in force in the coming event war. What the table of effects lacks is left out.
std::vector<FightEffect> effectsOfEventWar();
// A row of icons, in place of what the box showed; a tap on one describes it. With `tellsOne` a single effect is
// described in the box itself.
void showFightEffects(Sprite* effectBox, const std::vector<FightEffect>& effects, bool tellsOne);

// Whether a general has the level that the war asks for. It says so when there is none.
bool hasFighterFor(const NetWarInfo& war);
// Then opens the roster.
void chooseFighters(int warId, int battleType, int rosterMode);
