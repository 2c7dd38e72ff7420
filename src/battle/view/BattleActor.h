#pragma once

#include "battle/rules/MovePath.h"

class DBufferGraphics;
class SkillAttr;
class UnitGauges;
class VxImage;

// A general as the battle shows him: his poses with their sounds and their ends, his walk, his
// bars and the figures that float up from him. The controller keeps one for each general of the
// three armies. Time passes for a unit as it is painted.
class BattleActor {
public:
    // Kept in HistoryActor::battleState. Scripts name them by number.
    enum State {
        kStanding = 0,
        kArmsUp = 1,
        kGuarding = 2,
        kBeingAttacked = 3,
        kWeak = 4,
        kPreparing = 5,
        kAttacking = 6,
        kAttackingTwice = 7,
        kTurning = 8,
        kPanting = 9,
        kFlinching = 10,
        kSpinning = 11,
        kSpinningToo = 12,
        kWalking = 13,
        kDying = 14, // this and the next two are final
        kLeaving = 15,
        kFadingAway = 16,
        kStruck = 17,
        kChargingDeadly = 18,
        kStriking = 19,
        kUsingItem = 20,
        kReceivingItem = 21,
        kCasting = 22,
        kWindingUp = 23,
        kDodging = 24,
        kCheering = 25,
        kRaisingItem = 26,
        kUnseen = 27, // for `length` frames
        kDrinking = 28,
        kCastingDeadly = 29,
    };

    explicit BattleActor(HistoryActor* actor);
    ~BattleActor();
    BattleActor(const BattleActor&) = delete;
    BattleActor& operator=(const BattleActor&) = delete;

    // Also brings him onto the field and into view, and forgets the figures: set them afterwards.
    // Returns the frames to wait for it; 0, and nothing changes, for one who is dying.
    int setState(int state, int length = 0);
    // One frame: advance(), then the picture.
    void paint(DBufferGraphics* g, int controllerState, SkillAttr* selectedSkill);
    // The way to that cell becomes the only one of the move list.
    void GenerateDefaultMove(int x, int y);
    void clearPreview();

    static void clearMoveList();
    static void setMoveIndex(int index) { move_index = index; }
    static void setMoveList(DList<MovePath>* ways);
    // The way of `move_index`, or null.
    static MovePath* chosenWay();
    // How far from his cell the walker is drawn, in pixels.
    static DPoint walkOffset();
    static void SetGoodImage(int imageId);
    // The sound of his step on plain ground.
    static void playStepOfJob(HistoryActor& general);

    HistoryActor* const actor;

    // What floats up at the next paint. A gain is positive, unlike in the commands' figures.
    int hpGain = 0;
    int mpGain = 0;
    int extraGain = 0;  // shown before all others
    int markedGain = 0; // has digits of its own
    int otherGain = 0;
    bool strongStyle = false;
    bool missShown = false;

    // What the action that is being chosen would do to him; a gain is positive.
    int hpPreview = 0;
    int mpPreview = 0;
    int hitRate = -1; // percent, -1 none
    int secondRate = -1;

    int frameCount = 0; // paints since the state began

    // The ways of the general that is being commanded; owned, null when there are none.
    inline static DList<MovePath>* moveList = nullptr;
    inline static int move_index = 0;
    inline static int is_default_move = 0;     // the list goes when the walk ends
    inline static int move_end_direction = -1; // the facing after the walk, -1 as he comes
    inline static int normal_frame = 0;        // the controller counts it; all breathe by it
    inline static int PIXEL_PER_FRAME = 60;
    inline static int move_x = 0; // how far the walker has come, in 48ths of a cell
    inline static int move_y = 0;
    inline static int move_step = 0;
    inline static VxImage* goodImg = nullptr; // the game state's

private:
    void advance();
    void playSounds() const;
    int lastFrame() const;
    void leaveField();
    void DrawGainText();

    // BattleActorWalk.cpp
    int startWalk();
    void walk();
    void enterNextCell();
    void endWalk();
    void playFootstep() const;
    bool isInFirstHalfOfCell() const;

    // BattleActorPainting.cpp
    void paintFigure(DBufferGraphics* g) const;
    void paintItem(DBufferGraphics* g) const;
    void paintBars(DBufferGraphics* g, int controllerState, bool withSkill);

    int customLength = 0;
    Weak<Node> numSprite;
    Weak<Node> otherNumSprite;
    std::unique_ptr<UnitGauges> gauges;
};
