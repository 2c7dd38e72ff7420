#pragma once

#include "core/YxSprite.h"

// The icon of one special effect, on the screens of generals, items and battles. It can
// also be a locked or an empty place. Once touch is enabled, a tap describes the effect.
//
// A new icon shows its lock and its plus sign: the screen says with the operations below
// what is to be seen.
class SeidElemSprite : public YxSprite {
public:
    // scale: 1 for a frame of 60, 0.7 for one of 42, else one of 48. level: above 0
    // highlights the frame.
    static SeidElemSprite* create(int seidId, float scale, int level);

    using YxSprite::init;
    bool init(int seid, float iconScale, int iconLevel);

    void updateShowById(int seid, int newLevel, bool maskVisible);
    // An effect of a vice general: a tap lists what each level gives.
    void updateSpecialShowById(int seid, int source, int kind, int viceLevel, int value);
    void updateShowByImgId(int imageId);
    // The same; below 1 a lock.
    void setIconTrue(int imageId);

    void setIconVisible(bool on);
    void setMaskVisible(bool on) { mask->setVisible(on); }
    // The plus sign in place of the picture.
    void setAddVisible(bool on);
    void setIconGray(bool on);

    void enableTouch(bool on) { touchEnabled = on; }
    void setActorId(int id) { actorId = id; }
    int getActorId() const { return actorId; }
    // In hundredths, written into the description.
    void setParameter(int value) { parameter = value; }
    // Taps call this instead.
    void setCallback(std::function<void(SeidElemSprite*)> value) { callback = std::move(value); }

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    // What the overview of a vice general's effect asks for.
    struct Special {
        int source = 0, kind = 0, level = 0, value = 0;
    };

    void addParts();
    void showPicture(int imageId);
    void showFrame(bool highlighted);

    int seidId = 0;
    float scale = 1;
    int level = 0;
    int actorId = 0;
    int parameter = 0;
    bool pressed = false;
    bool touchEnabled = false;
    std::optional<Special> special;
    std::function<void(SeidElemSprite*)> callback;
    Sprite* icon = nullptr;
    Sprite* mask = nullptr;
    Sprite* frame = nullptr;
    Sprite* addSign = nullptr;
};
