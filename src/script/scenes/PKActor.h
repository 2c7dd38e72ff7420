#pragma once

#include "core/VxImage.h"

class DBufferGraphics;

// One of the two generals of a duel, at twice his size on the map. He moves as he is painted.
class PKActor {
public:
    // Scripts name them by number.
    enum State {
        kStanding,
        kTurning,
        kRushing,
        kAdvancing,
        kRetiring,
        kArmsUp,
        kGuarding,
        kHurt,
        kPreparing,
        kStriking,
        kStrikingTwice,
        kKneeling,
        kPanting,
        kStrikingHard = 16,
        kCharging,
        kParrying,
        kParryingHard,
        kStruckHard,
        kStruck,
        kPassing,
        kAppearing,
        kDrivenBack,
        kDodging,
        kSlippingBehind,
        kUnseen,
    };
    enum Side { kLeft, kRight }; // where he starts: on the right he faces left

    static constexpr int kBox = 60; // x and y are the corner of a square of this size

    PKActor(HistoryActor* general, int side);

    // Returns the frames that it lasts.
    int setState(int state);
    void updateActorPos(float forward);
    void setOppPKActor(PKActor* other) { opponent = other; }
    void onPaint(DBufferGraphics* g);

    HistoryActor* const general;
    int side;
    int state = kUnseen;
    bool fallen = false;
    int x = 0;
    int y = 0;

private:
    struct Look {
        const VxImage* sheet = nullptr;
        int frame = 0;
        int effect = 0;
    };

    void move();
    void slipBehindOpponent();
    void playSounds() const;
    Look look() const;
    void draw(DBufferGraphics* g, const Look& look, int shift) const;

    int frameCount = 0; // paints in this state
    PKActor* opponent = nullptr;
    std::unique_ptr<VxImage> movSheet, atkSheet, spcSheet;
};
