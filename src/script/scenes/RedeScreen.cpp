/*
 * Runs a story's script tick by tick and draws the stage it sets up. handleTimer is the centre: by
 * storyState it runs the script, counts down a pause, serves the menu or moves the walkers, and an
 * open dialogue or choice box holds all of that. Commands change storyState and the public fields,
 * which later ticks and paints read. The generals on the stage are the shared ones of history, so
 * their stances are copied at the start and put back on removal. Taps only leave a note, which the
 * next tick acts on.
 */
#include "script/scenes/RedeScreen.h"

#include "battle/view/ActionLayer.h"
#include "battle/view/MapView.h"
#include "core/Chess.h"
#include "core/DBufferGraphics.h"
#include "core/Host.h"
#include "core/Message.h"
#include "data/GameIds.h"
#include "model/BattleStart.h"
#include "script/scenes/ActorTalkLayer.h"
#include "script/scenes/StoryCast.h"
#include "ui/dialogs/MenuBarLayer.h"
#include "ui/dialogs/RedeMenuLayer.h"
#include "ui/kit/Kit.h"

namespace {

enum MenuGroups { kNoGroup, kMainGroup, kBothGroups };
enum WalkSetting { kJumps = 0, kWalksSlowly = 2 };

constexpr int kMenuOpeningFrames = 10;
constexpr int kAnsweredYes = 220;
constexpr int kHandCursor = 3;

// The tuple holds references, so the same function serves both ways: copied into a Stance it saves
// the fields, and assigned from one it writes them back. The order must match the types of Stance.
auto stanceOf(HistoryActor& general) {
    return std::tie(general.cellX, general.cellY, general.facing, general.battleState, general.aiType,
                    general.aiTargetX, general.aiTargetY, general.actionPose);
}

// One cell along the way he faces; where that way ends he takes a frame to turn.
void stepTowards(HistoryActor& general, const DPoint& goal) {
    // The value alternates between 1 and 2 on every step, also while he turns; walk sets it to 0
    // on arrival.
    general.battleState = general.battleState == 1 ? 2 : 1;
    const int right = goal.x - general.cellX, down = goal.y - general.cellY;
    // From cell (2,3), facing right, with the goal (4,4), he steps to (3,3) and (4,3), turns down,
    // and steps to (4,4): four calls. Had he faced down at first, he would have gone down before
    // going right.
    const short across = right > 0 ? kFacingRight : kFacingLeft, along = down > 0 ? kFacingDown : kFacingUp;
    if (right != 0 && general.facing == across)
        general.cellX += right > 0 ? 1 : -1;
    else if (down != 0 && general.facing == along)
        general.cellY += down > 0 ? 1 : -1;
    else if (right != 0 || down != 0)
        general.facing = right != 0 ? across : along;
}

// True when he has arrived.
bool walk(HistoryActor& general) {
    // A negative target counts as 0 here, and the test for arrival uses the same clamped goal;
    // against the raw value he would never arrive.
    const DPoint goal{std::max<int>(general.aiTargetX, 0), std::max<int>(general.aiTargetY, 0)};
    if (history->settingFlags[kWalkSetting] == kJumps) {
        general.cellX = static_cast<unsigned short>(goal.x);
        general.cellY = static_cast<unsigned short>(goal.y);
    } else {
        stepTowards(general, goal);
    }
    if (general.cellX != goal.x || general.cellY != goal.y) return false;
    // On arrival aiType gives the direction he is to face; a negative one leaves him as he walked.
    if (general.aiType >= 0) general.facing = general.aiType;
    general.battleState = 0;
    return true;
}

void clearStage() {
    history->storyActorCount = history->storyMenuMode = history->freeMoveMode = 0;
    history->shakeActor = -1;
    // The pointer in history is cleared as its old value is handed over, so it does not go on
    // naming a deleted picture.
    DelImage(std::exchange(history->storyBackground, nullptr));
}

} // namespace

// --- life -------------------------------------------------------------------------

RedeScreen::RedeScreen()
    : Screen(kStoryScreen), storyLayer(RedeLayer::create()), markImage(loadMapPicture("Mark/11.png")) {
    const NetWarInfo* const war = vxData->m_mNetWarInfo[history->curWarId];
    handler.LoadRFileName(war ? war->scenes[0].c_str() : "");
    history->activeScreenId = kStoryScene;
    history->choiceMade = 0;
    clearStage();
    // The copy must be taken before the script first runs, since its commands move and turn the
    // generals.
    keepStances();

    if (ChessApplication::getInstance()) openScreen(storyLayer);
    storyLayer->addChild(menuLayer = RedeMenuLayer::create(this));
    storyLayer->addChild(menuBar = MenuBarLayer::create(this));
    menuBar->setVisible(false);
    // This call uses menuLayer, so it has to follow the creation of the menus.
    setMenuVisible(false);
    ChessSetWindowSize(1);
}

RedeScreen* RedeScreen::current() {
    return dynamic_cast<RedeScreen*>(Chess::getInstance()->getScreenByID(kStoryScreen));
}

void RedeScreen::onRemove() {
    restoreStances();
    clearStage();
    history->clearSceneData();
    history->battleEntered = 0;
    storyLayer->removeFromParent();
    if (titleSprite) titleSprite->removeFromParent();
}

void RedeScreen::keepStances() {
    for (const auto& [actorId, general] : history->actorMap) stances[actorId] = stanceOf(*general);
}

// A general who joined the map during the story has no kept stance and stays as he is.
void RedeScreen::restoreStances() const {
    for (const auto& [actorId, general] : history->actorMap)
        if (const auto kept = stances.find(actorId); kept != stances.end()) stanceOf(*general) = kept->second;
}

// --- for the commands -------------------------------------------------------------

void RedeScreen::setMenuVisible(bool visible) {
    storyState = visible ? kMenuOpening : kRunning;
    menuFlag = visible;
    if (visible) {
        menuOpeningFrames = kMenuOpeningFrames;
        // The script is to run once as soon as the menu has opened; only after that does the menu
        // wait for a tap.
        awaitsTap = false;
    }
    menuLayer->setLayerVisible(!visible ? kNoGroup : history->storyMenuMode ? kMainGroup : kBothGroups);
}

bool RedeScreen::GetMenuVisible() const { return menuLayer->groupB->isVisible(); }

void RedeScreen::SetScreenName(std::string name) {
    if (!titleSprite) {
        const Vec2 top{uiScreenCentre().x, 2 * uiScreenCentre().y};
        // The title hangs on the application's action layer and not on storyLayer, which is why
        // onRemove has to take it away separately.
        titleSprite =
            addPicture(ChessApplication::getInstance()->GetActionLayer(), "img_ui/img_global/r_bg1.png", top, kAtTop);
        titleLabel = addLabel(titleSprite, "", {.size = 20}, middleOf(titleSprite));
    }
    titleLabel->setString(name);
}

void RedeScreen::openDialogue(const std::string& script) {
    dialogueLayer = ActorTalkChildLayer::create(script, this);
    openScreen(dialogueLayer);
}

void RedeScreen::InitActorQueue() {
    actorQueue.assign(storyCast().begin(), storyCast().end());
    // Sorted by row and then by column, lower figures are painted later and cover those behind:
    // cell (5,2) comes before (1,3). Being stable, the sort keeps the order of the cast for two on
    // the same cell, so they do not flicker.
    std::stable_sort(actorQueue.begin(), actorQueue.end(), [](const HistoryActor* a, const HistoryActor* b) {
        return std::tie(a->cellY, a->cellX) < std::tie(b->cellY, b->cellX);
    });
    storyLayer->dropFacesOfAbsent();
}

void RedeScreen::leaveChart() {
    // The count goes first, because rebuilding the queue also drops the faces of those no longer
    // in the cast.
    history->storyActorCount = 0;
    InitActorQueue();
    tellLines.clear();
    tellFrames = 0;
}

// --- frames -----------------------------------------------------------------------

int RedeScreen::handleTimer() {
    const int frames = Screen::handleTimer();
    // While either is open the script, the walkers and the narrator's pause all stand still; only
    // the base class has had its tick.
    if (dialogueLayer || choiceBox) return frames;
    // When the pause ends, the script goes on within this same tick.
    if (storyState == kTelling && --tellFrames <= 0) storyState = kRunning;

    if (storyState == kMenuOpening) {
        if (--menuOpeningFrames <= 0) storyState = kMenu;
    } else if (storyState == kMenu) {
        runMenu();
    } else if (storyState != kWalking && storyState != kTelling) {
        runScript();
    }

    // This is a separate test and not another else, so a walk that the script has just ordered
    // starts in the same tick.
    if (storyState == kWalking) {
        // Commands are taken until the handler stops, so that several generals ordered one after
        // another walk together.
        while (handler.RunRScript(this)) {
        }
        // At the slow setting only even frames move the walkers, which halves their speed.
        if (frames % 2 == 0 || history->settingFlags[kWalkSetting] != kWalksSlowly) handleActorMove();
    }
    return frames;
}

void RedeScreen::runScript() {
    if (handler.RunRScript(this)) return;
    // A scene with a menu that ends without choosing a battle returns to the menu. Otherwise the
    // end of the script leads to the battlefield.
    if (menuFlag && history->battleType == kNoBattle) {
        releaseClickedActor();
        storyState = kMenu;
        menuLayer->setLayerVisible(kBothGroups);
        return;
    }
    // In this order, since leaving clears the data of the scene.
    chess->removeScreen(this, 0);
    openBattlefield();
}

void RedeScreen::runMenu() {
    menuLayer->groupB->setVisible(true);
    if (awaitsTap || handler.RunRScript(this)) return;
    releaseClickedActor();
    // If the script has just opened the menu anew, the state is kMenuOpening and the scene must
    // run once more without a tap. In the other cases the menu now waits for one.
    awaitsTap = storyState != kMenuOpening;
}

void RedeScreen::releaseClickedActor() {
    // Clearing the pointer in the same step makes a second call harmless: his facing is put back
    // once.
    if (HistoryActor* const general = std::exchange(clickedActor, nullptr)) general->facing = savedFacing;
}

// Who moves up in the list for one that has arrived waits for the next frame.
void RedeScreen::handleActorMove() {
    for (int i = 0; i < std::ssize(walkers); ++i)
        if (walk(*walkers[i])) walkers.erase(walkers.begin() + i);
    if (!walkers.empty()) return;
    storyState = kRunning;
    // The walkers stand on new cells now, so the order for painting and tapping has to be built
    // again.
    InitActorQueue();
}

void RedeScreen::onPaint(DBufferGraphics* g) {
    paintBackground(g);
    if (!chapterText) paintNormal(g);
    if (pointedActor) ChessSetCursor(kHandCursor);
    Screen::onPaint(g);

    storyLayer->showChapter(chapterNumber, chapterText);
    // The comparison relies on the order of State: the lines show in the three face states and in
    // kTelling. A state inserted between them would show the lines too.
    const bool isTelling = storyState >= kFaceAppearing && storyState <= kTelling;
    storyLayer->showTellLines(isTelling ? tellLines : std::vector<std::string>());
}

// The stage lies in the middle of the picture, as it does of the screen.
void RedeScreen::paintBackground(DBufferGraphics* g) const {
    const DRect view = viewRect();
    const VxImage* const picture = history->storyBackground;
    // A picture smaller than the view leaves margins, which would keep the previous frame if they
    // were not painted black first.
    if (!picture || picture->width < view.width || picture->height < view.height) {
        g->setColor_RGB(0);
        g->fillRect(0, 0, view.width, view.height);
    }
    if (picture)
        g->drawImage(picture, (view.width - picture->width) / 2, (view.height - picture->height) / 2, kDrawCopy);
}

void RedeScreen::paintNormal(DBufferGraphics* g) {
    InitActorQueue(); // walkers pass before and behind each other
    const bool isMarked = storyState == kMenu && awaitsTap && markImage;
    for (const HistoryActor* general : actorQueue) {
        // A general who has a face on the chart is shown by that node alone.
        if (storyLayer->hasFace(*general)) continue;
        figures.paint(g, *general, frameCount, general->actorId == history->shakeActor ? storyShakeOffset : 0);
        if (!isMarked) continue;
        // The mark sits centred on top of the figure: with a body at x 100, 48 wide, and a mark 20
        // wide, it starts at 100 + 14 = 114.
        const DRect body = StoryFigures::bodyOf(*general);
        g->drawImage(markImage.get(), body.x + (body.width - markImage->width) / 2, body.y - markImage->height,
                     kDrawTransparent);
    }
}

void RedeScreen::onMessage(Message* message) {
    if (message->code == kAnsweredYes) chess->askAnswer = 1;
}

// --- taps -------------------------------------------------------------------------

// The foremost.
HistoryActor* RedeScreen::generalAt(int x, int y) const {
    // The queue is in painting order, so the search from its end meets the figure on top first.
    // The right and lower edges do not count: a body at 100, 48 wide, takes x from 100 to 147.
    const auto found = std::find_if(actorQueue.rbegin(), actorQueue.rend(), [x, y](const HistoryActor* general) {
        const DRect body = StoryFigures::bodyOf(*general);
        return x >= body.x && x < body.x + body.width && y >= body.y && y < body.y + body.height;
    });
    return found == actorQueue.rend() ? nullptr : *found;
}

int RedeScreen::pointerPressed(int x, int y) {
    // Clears the general of an earlier press first, so that a press on empty ground or outside the
    // menu leaves none.
    pointerDragged(x, y);
    if (storyState == kMenu) pointedActor = generalAt(x, y);
    return Screen::pointerPressed(x, y);
}

int RedeScreen::pointerDragged(int x, int y) {
    // A press that turns into a drag loses its general, so letting go does not choose him.
    pointedActor = nullptr;
    return Screen::pointerDragged(x, y);
}

int RedeScreen::RpointerPressed(int x, int y) {
    pointerDown = true;
    if (storyState == kMenu) pointedActor = nullptr;
    return Screen::RpointerReleased(x, y);
}

int RedeScreen::pointerClicked(int x, int y) {
    pointerDown = false;
    if (Screen::pointerClicked(x, y)) return 1;
    if (storyState == kMenu && pointedActor) {
        clickedActor = pointedActor;
        // His facing is noted before the script can turn him; releaseClickedActor puts it back
        // when the scene has run.
        savedFacing = clickedActor->facing;
        awaitsTap = false;
    }
    // A tap cuts the pause short: the next tick counts below zero and lets the script go on.
    if (storyState == kTelling) tellFrames = 0;
    return 1;
}
