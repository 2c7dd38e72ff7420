// What the screens of the trial tower, the battle tower and the expedition's rounds have in common.
#pragma once

#include "ui/kit/Kit.h"

inline constexpr Color4B kTowerVeil{0, 0, 0, 150};
inline constexpr TextLook kTowerTitle{
    .size = 24, .color = {227, 213, 165}, .outline = Color4B(26, 19, 5, 255), .anchor = kAtTop};
inline constexpr Color3B kTowerGreen{150, 255, 40}; // of the names of enemies and cards

std::string towerBackdrop(int tier);
// Lays the title bar and the frame on a backdrop. Answers the title, which is empty.
Label* frameTower(Sprite* backdrop);
// In the panel's upper right corner, so far inside it.
PictureButton* addCornerClose(Node* panel, float inset, std::function<void()> close);
// Below the close button.
PictureButton* addRulesButton(Node* panel, std::function<void()> explain);
// A wide button with a spaced caption.
ButtonLook towerButton(const char* picture, const char* captionKey, const Vec2& anchor = kAtCentre);

// A picture of a mode that one enters by a tap, with a shade and a plate that names it.
struct TowerCard {
    PictureButton* button;
    Sprite* shade;
    Sprite* plate;
};
TowerCard addTowerCard(Node* panel, const std::string& name, const std::string& picture, int place,
                       const std::string& caption, const Color3B& color, std::function<void()> onTap);
// Greys it, and says that its mode is closed.
void markClosed(const TowerCard& card);

// Which of the generals (hero ids, as keys) wear an outfit among these goods records. The game's
// state learns which one, since their pictures ask there.
std::map<int, int> takeEnemyOutfits(const Json::Value& goods, const std::map<int, int>& generals);

// The five who hold a floor, standing on guard with their names below them.
class TowerEnemies : public Node {
public:
    // lineUp: place from 0 to hero id. dressed: the hero ids of those in an outfit.
    void show(const std::map<int, int>& lineUp, const std::map<int, int>& dressed);
};
