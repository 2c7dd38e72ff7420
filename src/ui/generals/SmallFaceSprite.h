#pragma once

// A general's face in a small square frame, wherever generals stand in a row. It only
// shows: a touch goes to what lies below.
class SmallFaceSprite : public Sprite {
public:
    // frameType: 1, 2 or 3, for 42, 48 or 60 pixels. placeholder: a sign for an empty
    // place, which shows while the face is hidden.
    static SmallFaceSprite* create(int generalId, int frameType, bool placeholder);
    // The face alone, for places that have a frame of their own.
    static SmallFaceSprite* create(int generalId, bool);
    bool init(int generalId, int frameType, bool placeholder);
    bool init(int generalId);

    void updateShowByid(int generalId);
    void setFaceVisible(bool visible) { face->setVisible(visible); }

private:
    void addFace(Node* parent);

    int frameType = 0;
    int generalId = 0;
    Sprite* face = nullptr;
};
