// The commands that only a story knows: its backgrounds, banners and menu, and the faces
// that travel over the chart of the realm.
#include "core/VxImage.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/scenes/RedeLayer.h"
#include "script/scenes/RedeScreen.h"
#include "script/scenes/StoryCast.h"

namespace {

constexpr int kFaceFadingFrames = 18;

class ScriptMenuVisible : public Script {
public:
    void initPara(ScriptReader& in) override { visible = in.shortValue() != 0; }

    int HandleRScript(RedeScreen* screen) override {
        screen->setMenuVisible(visible);
        return kDone;
    }

private:
    bool visible = false;
};

class ScriptFreeMove : public Script {
public:
    void initPara(ScriptReader& in) override { mode = in.shortValue(); }

    int HandleRScript(RedeScreen* screen) override {
        history->storyMenuMode = history->freeMoveMode = mode;
        // Mode 0 does not hide the menu: one that is shown is set visible again, and one that is
        // hidden stays so.
        if (mode != 0 || screen->GetMenuVisible()) screen->setMenuVisible(true);
        return kDone;
    }

private:
    int mode = 0;
};

class ScriptBGSet : public Script {
public:
    // All five numbers must be read in order, also the two that are thrown away, or the reader
    // would stand wrong for what follows.
    void initPara(ScriptReader& in) override {
        kind = in.shortValue();
        outdoorPicture = in.shortValue();
        in.shortValue();
        indoorPicture = in.shortValue();
        in.shortValue(); // the battle's map, which only the scan reads
    }

    int HandleRScript(RedeScreen* screen) override {
        // Must look at storyMapId before it is replaced below, to know whether the chart is being
        // left.
        if (history->storyMapId == kChartPicture) screen->leaveChart();
        screen->storyState = kind == kChart ? RedeScreen::kChartShown : RedeScreen::kRunning;
        history->storyMapId = pictureNumber();
        DelImage(history->storyBackground);
        history->storyBackground = CreateImage(Fmt("img/Mmap/%d", history->storyMapId).c_str(), 1);
        if (history->storyMenuMode) screen->setMenuVisible(true);
        return kDone;
    }

private:
    enum { kOutdoors, kChart, kIndoors };
    static constexpr int kFirstOutdoors = 1, kFirstIndoors = 41, kChartPicture = 115;

    // Numbers count from 1 outdoors and from 41 indoors: with no shift, outdoor picture 4 gives 5
    // and indoor picture 2 gives 43. The chart takes no shift, and an unknown kind keeps the
    // number that is set.
    int pictureNumber() const {
        const int shift = secondSetShift(scriptVariable(kSecondSetVariable));
        switch (kind) {
        case kOutdoors: return kFirstOutdoors + outdoorPicture + shift;
        case kChart: return kChartPicture;
        case kIndoors: return kFirstIndoors + indoorPicture + shift;
        default: return history->storyMapId;
        }
    }

    int kind = 0;
    int outdoorPicture = 0;
    int indoorPicture = 0;
};

class ScriptChapterName : public Script {
public:
    void initPara(ScriptReader& in) override {
        number = in.intValue();
        name = in.text();
    }

    int HandleRScript(RedeScreen* screen) override {
        if (isFirstCall()) {
            holdFrames = kShownFrames;
            screen->chapterNumber = number;
            screen->chapterText = name;
            screen->storyState = RedeScreen::kRunning;
            // The pointer is set to null along with the deletion, so nothing can go on using the
            // old image through it.
            DelImage(std::exchange(history->storyBackground, nullptr));
        }
        if (callCount == holdFrames) screen->chapterText.reset();
        return countDown();
    }

private:
    static constexpr int kShownFrames = 100;

    int number = 0;
    std::string name;
};

// How many generals may go into the coming battle, who must, and who must not.
class ScriptForceLimit : public Script {
public:
    void initPara(ScriptReader& in) override {
        in.shortValue();
        most = in.intValue();
        for (short& actorId : required) actorId = in.shortValue();
        for (short& actorId : excluded) actorId = in.shortValue();
    }

    int HandleRScript(RedeScreen*) override {
        // A size in variable 5005 counts only while the other variable is 1 and only above 16, and
        // then replaces the script's number: 30 gives 30, but 10 leaves the smaller of most and
        // 16.
        const int largeForce = scriptVariable(kLargeForceVariable) == 1 ? scriptVariable(kForceSizeVariable) : 0;
        history->forceMaxCount = largeForce > kUsualMost ? largeForce : std::min(most, kUsualMost);
        fill(history->requiredGenerals, required, true);
        fill(history->excludedGenerals, excluded, false);
        return kDone;
    }

private:
    using Five = std::array<short, 5>;
    static constexpr int kUsualMost = 16, kForceSizeVariable = 5005;
    static constexpr short kFree = -1;

    // Each free slot uses up one id, also one that it refuses since the list has it.
    static void fill(std::span<short> slots, const Five& ids, bool secondZeroIsFree) {
        auto next = ids.begin();
        bool hasZero = false;
        for (short& slot : slots) {
            if (next == ids.end()) return;
            // The first 0 in the list counts as a real id, and later ones are free if the caller
            // says so. In that case slots 0, 0, -1 and ids 5, 5, 7 put 5 in the second slot; the
            // third refuses the repeated 5 and stays -1, and 7 is never tried.
            const bool isFree = slot == kFree || (slot == 0 && std::exchange(hasZero, true) && secondZeroIsFree);
            if (!isFree) continue;
            const short actorId = *next++;
            if (std::find(slots.begin(), slots.end(), actorId) == slots.end()) slot = actorId;
        }
    }

    int most = 0;
    Five required{};
    Five excluded{};
};

// What the three commands for a face share: the first call starts it, the others wait.
class FaceCommand : public Script {
public:
    // An id without a general ends the command at once. countDown runs on the first call too,
    // after start, so start has to set holdFrames.
    int HandleRScript(RedeScreen* screen) override {
        HistoryActor* const general = scriptGeneral(actorId);
        if (!general) return kDone;
        if (isFirstCall()) {
            screen->clickedActor = general;
            screen->frameCount = 0;
            start(*screen, *general);
        }
        return countDown();
    }

protected:
    virtual void start(RedeScreen& screen, HistoryActor& general) = 0;

    // Goes to the lookup as it is, so it is an actor id and not a hero id.
    int actorId = 0;
};

class PlacedFaceCommand : public FaceCommand {
public:
    void initPara(ScriptReader& in) override {
        actorId = in.shortValue();
        // Braces fix the order of evaluation, so x is read before y.
        cell = {in.lowHalf(), in.lowHalf()};
    }

protected:
    DPoint cell;
};

class ScriptMapFaceAppear : public PlacedFaceCommand {
    void start(RedeScreen& screen, HistoryActor& general) override {
        screen.storyState = RedeScreen::kFaceAppearing;
        holdFrames = kFaceFadingFrames;
        enterStory(general, cell.x, cell.y);
        screen.storyLayer->showFace(general, holdFrames);
        screen.InitActorQueue();
    }
};

// Only the face travels: the general keeps his cell.
class ScriptMapFaceMove : public PlacedFaceCommand {
    void start(RedeScreen& screen, HistoryActor& general) override {
        screen.storyState = RedeScreen::kFaceMoving;
        general.aiTargetX = static_cast<short>(cell.x);
        general.aiTargetY = static_cast<short>(cell.y);
        // Half the longer distance plus one, so never 0: from 2,3 to 9,5 it is 7 / 2 + 1 = 4. It
        // is measured from his own cell, which an earlier move of the face left unchanged.
        holdFrames = std::max(std::abs(cell.x - general.cellX), std::abs(cell.y - general.cellY)) / 2 + 1;
        screen.storyLayer->moveFace(general, cell, holdFrames);
    }
};

class ScriptMapFaceDisAppear : public FaceCommand {
public:
    void initPara(ScriptReader& in) override { actorId = in.shortValue(); }

    int HandleRScript(RedeScreen* screen) override {
        // He leaves the story on the call where callCount is 17, near the end of the 18 frames, so
        // he is still part of it while his face fades.
        if (callCount == kFaceFadingFrames - 1) {
            leaveStory(scriptGeneral(actorId));
            screen->clickedActor = nullptr;
            screen->InitActorQueue();
        }
        return FaceCommand::HandleRScript(screen);
    }

private:
    void start(RedeScreen& screen, HistoryActor& general) override {
        screen.storyState = RedeScreen::kFaceLeaving;
        holdFrames = kFaceFadingFrames;
        screen.storyLayer->fadeFace(general, holdFrames);
    }
};

// The narrator's words.
class ScriptMapTellInfo : public Script {
public:
    void initPara(ScriptReader& in) override {
        text = in.text();
        keepsLines = in.shortValue() != 0;
        startsLine = in.shortValue() != 0;
        duration = in.shortValue();
    }

    int HandleRScript(RedeScreen* screen) override {
        if (isFirstCall()) {
            std::vector<std::string>& lines = screen->tellLines;
            // At most one earlier line is kept, so this command leaves two at most: after A and B
            // on separate lines, a third text starts afresh even if it asks to keep them.
            if (!keepsLines || lines.size() > 1) lines.clear();
            // An empty list needs a line too, or back() below would have nothing to add to.
            if (startsLine || lines.empty()) lines.emplace_back();
            lines.back() += text;
            screen->storyState = RedeScreen::kTelling;
            screen->tellFrames = duration * kFramesPerUnit;
        }
        return holdOnce();
    }

private:
    static constexpr int kFramesPerUnit = 100;

    std::string text;
    bool keepsLines = false;
    bool startsLine = false;
    int duration = 0;
};

// Ties each command's number to the class that reads and runs it; a new command is not part of
// this family until it has an entry here.
const CommandFamily kFamily{
    command<ScriptForceLimit>(6),        command<ScriptMenuVisible>(8),    command<ScriptBGSet>(Script::kBackground),
    command<ScriptFreeMove>(40),         command<ScriptMapFaceAppear>(41), command<ScriptMapFaceMove>(42),
    command<ScriptMapFaceDisAppear>(43), command<ScriptMapTellInfo>(44),   command<ScriptChapterName>(103),
};

} // namespace
