// What the wars between players' line-ups share on their screens.
#pragma once

// Of an opening reply's "heroLimit", a grade for each place of a line-up: the roster keeps to it.
void limitGrades(const Json::Value& grades);

struct BattlefieldLook {
    Vec2 name, picture; // the middles of their upper edges
    float nameSize = 20;
    float scale = 1; // of the picture
};
// The name and the picture of the field on which the fights take place; nothing for a war that is not there.
void addBattlefield(Node* panel, int warId, const BattlefieldLook& look);

// Of the reply to "getFightCurRound": whether the arena or the glorious war is open now.
void takeOpenKinds(const Json::Value& round);
