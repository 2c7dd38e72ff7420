#pragma once

#include "screens/roster/Formations.h"

class SmallFaceSprite;

// The strip under the roster's table that shows whom the team is to fight: his generals in a
// row, and his formation on a small board. What stands at its left differs from war to war.
class OpponentPanel : public Sprite {
public:
    // Where the ladders write his formation's level in a colour of its own.
    static constexpr Color3B kPlainColor{240, 240, 240}, kLevelColor{255, 255, 187};

    // Lies in the lower left corner of the roster's ground.
    static OpponentPanel* addTo(Node* ground);
    bool init() override;

    // "caption: text" in the first or second line. Answers the text's label.
    Label* addLine(const char* captionKey, const std::string& text, float x, int line = 0);
    void addPower(int power);
    // What a challenge at that step of the arena's ladder is fought for.
    void addStakes(int step, int winScore);

    void showFormation(int formationId, int level, const Color3B& levelColor);
    // By place; 0 leaves one empty. After showFormation.
    void showTeam(const std::vector<int>& heroIds);
    // The same, with a question mark in each place behind the last general.
    void showTeamSoFar(const std::vector<int>& heroIds);
    void conceal();

private:
    void clearTeam();
    void markPlace(int place);
    void showCaption(const std::string& name, const std::string& level, const Color3B& levelColor);

    const NetPvpFormation* formation = nullptr;
    Sprite* board = nullptr;
    Label* nameLabel = nullptr;
    Label* levelLabel = nullptr;
    SmallFaceSprite* faces[kFormationPlaces] = {};
};
