// What the rankings of all modes are put together from.
#pragma once

#include "ui/kit/Labels.h"

inline constexpr float kRankListWidth = 574, kRankListHeight = 318, kRankRowHeight = 38;
inline constexpr Color3B kRankTextColor{254, 254, 254}, kRankScoreColor{255, 255, 166};
inline constexpr TextLook kRankColumnTitle{.color = {164, 202, 250}};

// The ground of every ranking. Its button "close" removes the screen.
struct RankFrame {
    Sprite* panel;
    Sprite* heading; // the light behind the title
};
RankFrame addRankFrame(Node* screen, const Vec2& middle, float headingX = -2);

// The frame of a ranking with a menu beside it. The strips and the side lie on the panel.
struct RankBoard {
    Sprite* panel;
    Sprite* side;
    Sprite* titleStrip; // above the list
    Sprite* ownStrip;   // below it
    Vec2 listPlace;     // in the panel
};
RankBoard addRankBoard(Node* screen, const Vec2& middle);
// A flag beside it, and embers that rise from its lower edge.
void adornRankBoard(const RankBoard& board);

// The place of an entry: a medal for the first three, else the number.
Label* addRankMark(Node* parent, const Vec2& place);
std::string rankText(int rank); // in the mark's font
void showRank(Label* mark, Label* name, int rank);
Color3B rankColor(int rank);

// A player's small avatar in a line of a ranking; the place is the middle of its right edge.
struct RankFace {
    RankFace() = default;
    RankFace(Node* parent, const Vec2& place);
    // A face below 1 leaves the frame empty.
    void show(int faceId, int frameId) const;

    Sprite* frame = nullptr;
    Sprite* face = nullptr;
};

// Where the columns stand; some rankings have a fifth.
struct RankColumns {
    float rank, face, name, score;
    std::optional<float> extra{};
};

// A line with a player: an entry, or his own below the list.
struct RankRow {
    RankRow() = default;
    RankRow(Node* parent, const RankColumns& columns, float y);

    Label* rank = nullptr;
    Label* name = nullptr;
    Label* score = nullptr;
    Label* extra = nullptr; // null without that column
    RankFace avatar;
};

// Asks the server for that player, and opens his card if the screen still lives.
void openPlayerCard(YxLayer* screen, const std::string& nickname, const std::string& serverId);
