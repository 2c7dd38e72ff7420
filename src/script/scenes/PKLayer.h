#pragma once

// The nodes of a duel: the two faces with their names, what each has said last, and the
// emblem between them. It keeps every touch from the battle below.
class PKLayer : public YxLayer {
public:
    static PKLayer* create(int rightActorId, int leftActorId) { return createRef<PKLayer>(rightActorId, leftActorId); }
    const char* className() const override { return "PKLayer"; }
    bool init(int rightActorId, int leftActorId);

    // The emblem falls into its place.
    void RunSpriteAction();
    Vec2 GetVSPosition() const { return vsSprite->getPosition(); }
    void hideEmblem() { vsSprite->setVisible(false); }
    // Side 1 is the right general, any other the left.
    void updateActorTalkInfo(int side, const std::string& text);

private:
    struct Bubble {
        Scale9Sprite* frame = nullptr;
        Label* label = nullptr;
    };

    Sprite* addFace(HistoryActor& general, const Vec2& place, const Vec2& anchor);
    Bubble addBubble(const char* picture, const Vec2& place, const Vec2& anchor, TextHAlignment alignment);

    Sprite* vsSprite = nullptr;
    Bubble leftBubble, rightBubble;
};
