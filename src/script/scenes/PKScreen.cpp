/*
 * Plays a duel over a battle by letting the battle's script run only while nothing is being shown.
 * Commands such as a blow or a speech set a phase and a countdown through wait; handleTimer counts
 * down and then runs the script again, which gives the next command. The fighters are painted into
 * the frame buffer, while faces and speech are nodes of PKLayer. The constructor hides the map and
 * changes the battle's state; onRemove shows the map again, but only PKEnd restores the state and
 * changes the music.
 */
#include "script/scenes/PKScreen.h"

#include "battle/view/BattleScreen.h"
#include "battle/view/MapView.h"
#include "core/Chess.h"
#include "core/DBufferGraphics.h"
#include "script/Forces.h"

namespace {

constexpr int kIntroductionFrames = 60, kSpeechFrames = 10, kFallFrames = 10, kKnockOutFrames = 30;
constexpr int kDuelMusic = 10;

// Numbers count from 0 and the pictures from 1, so number 2 loads logo3. A number without a
// picture falls back to the first one.
VxImage* loadBackground(int number) {
    VxImage* const numbered = CreateImage(Fmt("img/Pkbg/logo%d", number + 1).c_str(), 1);
    return numbered ? numbered : CreateImage("img/Pkbg/logo1", 1);
}

void drawCentred(DBufferGraphics* g, const VxImage* picture, const DRect& view, int flags) {
    if (picture) g->drawImage(picture, (view.width - picture->width) / 2, (view.height - picture->height) / 2, flags);
}

} // namespace

PKScreen::PKScreen(int generalA, int generalB, int backgroundNumber)
    : Screen(kDuelScreen), view(viewRect()), background(loadBackground(backgroundNumber)),
      frameImage(loadMapPicture("img/Pkbg/frame_1.png")), vsImage(loadMapPicture("new_ui/img_global/pk_vs.png")),
      battleScreen(BattleScreen::current()), formerMusicId(history->curMusicId), countdown(kIntroductionFrames) {
    savedFlowState = std::exchange(battleScreen->controler.state, BattleControler::kDuel);
    // Its nodes would lie over the painted duel.
    battleScreen->mapLayer->setVisible(false);

    HistoryActor *left = scriptGeneral(generalB), *right = scriptGeneral(generalA);
    if (right->camp == kEnemyCamp) std::swap(left, right);
    leftActor = std::make_unique<PKActor>(left, PKActor::kLeft);
    rightActor = std::make_unique<PKActor>(right, PKActor::kRight);
    leftActor->setOppPKActor(rightActor.get());
    rightActor->setOppPKActor(leftActor.get());
    leftActor->x = view.width / 2 - 3 * PKActor::kBox;
    rightActor->x = view.width / 2 + PKActor::kBox;
    leftActor->y = rightActor->y = view.height / 2 + 20;

    layer = PKLayer::create(right->actorId, left->actorId);
    openScreen(layer);
    layer->RunSpriteAction();
    // This comes after formerMusicId was read in the initialiser list; the other way round the
    // earlier music would be forgotten.
    ChessPlayMp3(kDuelMusic, false);
}

PKScreen* PKScreen::current() { return dynamic_cast<PKScreen*>(Chess::getInstance()->getScreenByID(kDuelScreen)); }

void PKScreen::onRemove() {
    layer->removeFromParent();
    if (battleScreen) battleScreen->mapLayer->setVisible(true);
}

// --- frames -----------------------------------------------------------------------

int PKScreen::handleTimer() {
    const int frames = Screen::handleTimer();
    if (phase == kSpeaking) {
        // An appearance whose final state lasts 20 frames and whose entry lasts 15 starts at 20 +
        // 15 + 10 = 45. After 25 ticks the count equals switchMark, 20, and the speaker changes to
        // the final state for the rest.
        if (--countdown == switchMark) focusActor->setState(pendingState);
        if (countdown <= 0) phase = kRunning;
        return frames;
    }
    // A wait of n frames skips the script for n ticks and runs it on the next; a wait of 0 costs
    // no extra tick.
    if (phase != kRunning && countdown-- > 0) return frames;
    // This must come before the script runs, because a command may set a new phase that would
    // otherwise be overwritten.
    phase = kRunning;
    // The script may have come to its end without ending the duel.
    if (battleScreen && !battleScreen->controler.scripts.RunScript() && current() == this) PKEnd();
    return frames;
}

void PKScreen::onPaint(DBufferGraphics* g) {
    g->fillTransRect_Black(0, 0, view.width, view.height);
    drawCentred(g, background.get(), view, kDrawCopy);
    // The emblem changes from node to painted picture once, at the end of the introduction. Until
    // then its node is still being animated.
    if (!vsCorner && (phase != kIntroduction || countdown <= 1)) takeOverEmblem();
    if (vsCorner) g->drawImage(vsImage.get(), vsCorner->x, vsCorner->y, kDrawTransparent);
    if (phase != kIntroduction) {
        // The left general is painted second and so covers the right one where they meet.
        rightActor->onPaint(g);
        leftActor->onPaint(g);
    }
    drawCentred(g, frameImage.get(), view, kDrawTransparent);
    Screen::onPaint(g);
}

// As a node it would lie over the speech.
void PKScreen::takeOverEmblem() {
    if (!vsImage) return;
    const Vec2 place = layer->GetVSPosition();
    // Nodes count y from the bottom and the frame buffer from the top. In a view 600 high, a
    // centre at 454 and a picture 100 high give 600 - 454 - 50 = 96 for its upper edge.
    vsCorner = DPoint{static_cast<int>(place.x) - vsImage->width / 2 + 1,
                      view.height - static_cast<int>(place.y) - vsImage->height / 2};
    layer->hideEmblem();
}

// --- for the commands -------------------------------------------------------------

void PKScreen::wait(Phase next, int frames) {
    phase = next;
    countdown = frames;
}

void PKScreen::speak(int side, const std::string& text, int frames) {
    focusActor = &actorOn(side);
    layer->updateActorTalkInfo(side, text);
    wait(kSpeaking, frames);
}

void PKScreen::PKActorAppear(int side, int state, const std::string& text) {
    pendingState = state;
    // The final state is set here only to learn its length; the entry state replaces it in the
    // next statement, before anything is painted.
    switchMark = actorOn(side).setState(state);
    speak(side, text, switchMark + actorOn(side).setState(PKActor::kAppearing) + kSpeechFrames);
}

void PKScreen::PKActorTalk(int side, const std::string& text) { speak(side, text, kSpeechFrames); }

void PKScreen::PKActorAction(int side, int state) { wait(kAnimating, actorOn(side).setState(state)); }

void PKScreen::PKActorAttack1(int side, int kind, bool heavy) {
    const PKActor::State reactions[] = {heavy ? PKActor::kStruckHard : PKActor::kStruck, PKActor::kParrying,
                                        PKActor::kDrivenBack, PKActor::kDodging, PKActor::kSlippingBehind};
    // The attacker's animation alone decides how long the script waits; the length of the other's
    // reaction is dropped. An unknown kind leaves the other in the state he had.
    PKActorAction(side, heavy ? PKActor::kStrikingHard : PKActor::kStriking);
    if (kind >= 0 && kind < std::ssize(reactions)) actorOn(!side).setState(reactions[kind]);
}

void PKScreen::PKActorAttack2(int side, int kind, bool heavy) {
    enum { kBlow, kCharge, kPass };
    if (kind == kBlow || kind == kCharge) {
        PKActorAction(side, kind == kBlow ? PKActor::kStriking : PKActor::kCharging);
        actorOn(!side).setState(heavy ? PKActor::kParrying : PKActor::kStruck);
    } else if (kind == kPass) {
        rightActor->setState(PKActor::kPassing);
        PKActorAction(PKActor::kLeft, PKActor::kPassing);
    } else {
        wait(kAnimating, 0);
    }
}

void PKScreen::PKActorDie(int side) {
    (side == 1 ? leftActor : rightActor)->fallen = true;
    wait(kAnimating, kFallFrames);
}

void PKScreen::PKShowKO() { wait(kKnockOut, kKnockOutFrames); }

void PKScreen::PKEnd() {
    if (battleScreen) battleScreen->controler.state = savedFlowState;
    chess->removeScreen(this, 1);
    // Music chosen by a script takes precedence over the piece that played before the duel.
    const bool hadScriptMusic = history->scriptMusicId > 0;
    ChessPlayMp3(hadScriptMusic ? history->scriptMusicId : formerMusicId, hadScriptMusic);
}
