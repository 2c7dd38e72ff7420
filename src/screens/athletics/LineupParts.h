// How the athletics arena's screens show line-ups and fights.
#pragma once

#include "ui/kit/Labels.h"

std::string lineupName(int number);
// Each of the three has a colour of its own.
TextLook lineupLook(int number, const Vec2& anchor);
// Empty for one that the tables lack.
std::string formationName(const std::vector<int>& formations, int number);
enum FaceFrame { kSmallFrame = 1, kMiddleFrame = 2 };
// From the left, with the middle of their left edge at the place.
void addLineupFaces(Node* row, const std::vector<int>& heroIds, FaceFrame frame, const Vec2& place, float gap);

// Who is who in a fight, for the player who reads of it.
struct AthleticsFight {
    explicit AthleticsFight(const Json::Value& fight);

    const Json::Value &own, &other; // its sides
    bool isAttacker;
    int outcome; // for him: -1 when he has lost
};
