// A player's avatar: a general's face, cut round, in a frame.
#pragma once

struct RoundFaceLook {
    Vec2 middle{40, 40}; // in the frame
    float radius = 33;
    float top = 55; // of the portrait, above the middle
    float scale = 0.65f;
};

std::string faceFramePicture(int frameId);
// Answers the face, which is empty until showRoundFace.
Sprite* addRoundFace(Node* frame, const RoundFaceLook& look);
void showRoundFace(Sprite* face, int faceId);
