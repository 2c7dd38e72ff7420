#pragma once

#include "core/Geometry.h"
#include "core/Screen.h"
#include "script/scenes/PKActor.h"
#include "script/scenes/PKLayer.h"

class BattleScreen;

// A duel above a battle. It has no script of its own: between its animations it runs the
// battle's, whose commands call the operations below and at last close it.
class PKScreen : public Screen {
public:
    // A battle must be open, and both actor ids must name generals. An enemy as the first stands
    // on the left; otherwise the second does.
    PKScreen(int generalA, int generalB, int backgroundNumber);
    // The one on the kernel's stack, or null.
    static PKScreen* current();

    void onRemove() override;
    int handleTimer() override;
    void onPaint(DBufferGraphics* g) override;

    // Side 0 is the left general. Each holds the script until it is played.
    void PKActorAppear(int side, int state, const std::string& text);
    void PKActorTalk(int side, const std::string& text);
    void PKActorAction(int side, int state);
    // The other is hit, parries, is driven back, dodges, or slips behind him: kinds 0 to 4.
    void PKActorAttack1(int side, int kind, bool heavy);
    // A blow, a charge, or both ride past each other: kinds 0 to 2. A heavy one is parried.
    void PKActorAttack2(int side, int kind, bool heavy);
    // Here side 1 is the left general.
    void PKActorDie(int side);
    void PKShowKO();
    void PKEnd();

    std::unique_ptr<PKActor> leftActor, rightActor;

private:
    enum Phase { kRunning, kIntroduction, kSpeaking, kKnockOut, kAnimating = 6 };

    PKActor& actorOn(int side) const { return side == PKActor::kLeft ? *leftActor : *rightActor; }
    void speak(int side, const std::string& text, int frames);
    void wait(Phase next, int frames);
    void takeOverEmblem();

    const DRect view;
    std::unique_ptr<VxImage> background, frameImage, vsImage;
    std::optional<DPoint> vsCorner; // once the frame buffer shows the emblem
    RefPtr<PKLayer> layer;
    Weak<BattleScreen> battleScreen;
    int savedFlowState = 0;
    int formerMusicId = 0;

    Phase phase = kIntroduction;
    int countdown = 0;
    // When so many frames of a speech are left, the speaker takes that state.
    int switchMark = 0;
    int pendingState = PKActor::kStanding;
    PKActor* focusActor = nullptr;
};
