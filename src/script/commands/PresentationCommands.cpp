/*
 * Shows and plays what a script presents: talk, banners, texts of victory and defeat, sound, the
 * view, map elements and the pictures of units. Commands read their parameters in initPara and
 * then act in HandleScript on the battle map or in HandleRScript in a story. Those that take time
 * act once and go on returning a hold from holdOnce or countDown; the others return kDone at once.
 * ScriptCommonInfo serves six codes and chooses by code what to show and which text to keep in the
 * history. The table at the end ties the codes to the classes.
 */
#include "script/commands/PresentationCommands.h"

#include "battle/hud/BattleIntelligenceLayer.h"
#include "battle/hud/TalkLayer.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"
#include "battle/view/MapElem.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/commands/FieldCommands.h"
#include "script/commands/FlowCommands.h"
#include "script/scenes/RedeScreen.h"

void ScriptActorTalk::initPara(ScriptReader& in) { text = in.text(); }

int ScriptActorTalk::HandleScript() {
    // An empty text ends the command at once, without the frame that holdOnce would take.
    if (text.empty()) return kDone;
    // The window is opened on the first call alone. Without a battle screen nothing is shown, but
    // the command still holds as usual.
    if (BattleScreen* screen = isFirstCall() ? battleScreen() : nullptr) {
        if (speaker < 0)
            screen->talkLayer->updateLayer(text);
        else
            screen->talkLayer->updateLayer(text, speaker, talkFlag1, talkFlag2);
    }
    return holdOnce();
}

int ScriptActorTalk::HandleRScript(RedeScreen* screen) {
    if (text.empty()) return kDone;
    if (isFirstCall()) {
        // Only a general tapped while the story is in its menu state is turned for the talk. One
        // who faces neither left nor right stays as he is.
        HistoryActor* const spokenTo = screen->storyState == RedeScreen::kMenu ? screen->clickedActor : nullptr;
        if (spokenTo && (spokenTo->facing == kFacingLeft || spokenTo->facing == kFacingRight))
            spokenTo->facing = kFacingDown;
        screen->openDialogue(text);
    }
    return holdOnce();
}

void ScriptCommonInfo::initPara(ScriptReader& in) { text = in.text(); }

int ScriptCommonInfo::HandleScript() {
    if (text.empty()) return kDone;
    if (isFirstCall()) {
        // Comes before the search for a screen, so the text is kept even when there is none to
        // show it.
        keepText();
        if (BattleScreen* const screen = battleScreen()) showOn(*screen);
    }
    return holdOnce();
}

int ScriptCommonInfo::HandleRScript(RedeScreen* screen) {
    if (text.empty()) return kDone;
    // In a story the title names the screen and is not kept in the history, while the subtitle is
    // kept and not shown. The other kinds only hold.
    if (isFirstCall() && code == kTitle) screen->SetScreenName(text);
    if (isFirstCall() && code == kSubtitle) keepText();
    return holdOnce();
}

void ScriptCommonInfo::keepText() const {
    // The limits are in bytes, and each kind has its own place in the history. Banners, objectives
    // and asides leave all three texts alone.
    constexpr size_t kSubtitleBytes = 29, kTitleBytes = 59, kSynopsisBytes = 499;
    if (code == kSubtitle) history->scriptText1 = cutText(text, kSubtitleBytes);
    if (code == kTitle) history->scriptText2 = cutText(text, kTitleBytes);
    if (code == kSynopsis) history->scriptText3 = cutText(text, kSynopsisBytes);
}

void ScriptCommonInfo::showOn(BattleScreen& screen) const {
    constexpr float kShownSeconds = 0.8f;
    constexpr std::string_view kOnlyKeepsTexts = "&quiet"; // for battles whose start shall not wait for the panel
    if (code == kTitle || code == kSubtitle) {
        screen.tipBox->updateSprite(text, LabelSprite::kRibbon, 0);
    } else if (code == kBanner && plainBanner) {
        screen.tipBox->updateSprite(text, LabelSprite::kPage, 0);
    } else if (code == kBanner) {
        // Only this kind of banner passes a time and a style of its own; the other calls pass 0
        // seconds.
        screen.tipBox->updateSprite(text, bannerStyle, kShownSeconds);
        screen.tipBox->setClickHide(!tapKeeps);
    } else if (code == kObjectives) {
        // The lists are emptied first because GenerateTalkList numbers new lines from the current
        // size, so old lines would stay in front of the new ones.
        screen.winTexts.clear();
        screen.loseTexts.clear();
        GenerateTalkList(text.c_str(), &screen);
        // Checked after the lists are filled, so a quiet text still replaces the objectives and
        // only the panel is left out.
        if (text.starts_with(kOnlyKeepsTexts)) return;
        const int type = history->battleType;
        // These kinds of battle get their texts as well but no panel.
        if (type == kAthleticsReplay || type == kCityWarReplay || type == kRoomBattle) return;
        screen.openLayer = BattleIntelligenceLayer::create(&screen, true);
        openScreen(screen.openLayer);
    }
}

// Splits the text into lines; one that starts with & is a marker and is not stored. "&win", A, B,
// "&lost", C gives A and B the numbers 0 and 1 among the victory texts and C the number 0 among
// the defeat texts. Lines before the first of these two markers are dropped, and another marker
// leaves the current list in use.
void ScriptCommonInfo::GenerateTalkList(const char* text, BattleScreen* screen) {
    std::string_view rest = text, separator = "\n";
    std::map<int, std::string>* list = nullptr;
    while (!rest.empty()) {
        const bool isMarker = rest.starts_with('&');
        // Some scripts spell their line breaks out.
        if (isMarker && rest.find('\n') == rest.npos) separator = "\\n";
        const std::string_view line = rest.substr(0, rest.find(separator));
        // The last line has no separator after it; without the limit, remove_prefix would be asked
        // for more than is left, which is undefined. The line stays valid, since only the view of
        // the rest moves.
        rest.remove_prefix(std::min(line.size() + separator.size(), rest.size()));
        if (line == "&win") list = &screen->winTexts;
        if (line == "&lost") list = &screen->loseTexts;
        // Blank lines below a marker are stored too and take a number.
        if (!isMarker && list) list->emplace(static_cast<int>(list->size()), line);
    }
}

void ScriptSoundSet::initPara(ScriptReader& in) {
    soundId = in.shortValue();
    repeat = in.intValue();
}

int ScriptSoundSet::HandleScript() {
    constexpr int kFightingVoice = 2;
    // A hero's voice is chosen only through the constructor, and then repeat is not used.
    if (heroVoice)
        playHeroSound(soundId, kFightingVoice);
    else
        playSound_Repeat(soundId, repeat);
    return kDone;
}

namespace {

using ScriptLeaveMsgShowOrNot = ScriptWithoutEffect<8>;
using ScriptPaletteSet = ScriptWithoutEffect<0>;
using ScriptActorProperty = ScriptWithoutEffect<34>;

// A line of one general, or of another when he is not in the battle.
class ScriptActorTalk2 : public Script {
public:
    void initPara(ScriptReader& in) override {
        speaker = in.shortValue();
        secondSpeaker = in.shortValue();
        text = in.text();
    }

    int HandleScript() override {
        if (text.empty()) return kDone;
        if (BattleScreen* const screen = isFirstCall() ? battleScreen() : nullptr) {
            // The resolved id is written back, so the lookup and the window below use the same
            // general.
            speaker = static_cast<short>(resolveActorId(speaker));
            // If neither general is in the battle, no window opens and the command merely holds.
            if (history->FindBattleActor(speaker))
                screen->talkLayer->updateLayer(text, speaker, false, false);
            else if (scriptGeneral(secondSpeaker) && history->FindBattleActor(secondSpeaker))
                screen->talkLayer->updateLayer(text, secondSpeaker, false, false);
        }
        return holdOnce();
    }

    // In a story this command is passed over without taking a frame.
    int HandleRScript(RedeScreen*) override { return kDone; }

private:
    short speaker = 0;
    short secondSpeaker = 0;
    std::string text;
};

class ScriptMusicSet : public Script {
public:
    // Script numbers start at 0 and the music ids at 2, so 5 in the script plays 7.
    void initPara(ScriptReader& in) override { musicId = in.shortValue() + kFirstMusic; }

    int HandleScript() override {
        // The function captures a copy of the id instead of the command, so it does not depend on
        // the command still existing when the main thread runs it.
        Director::getInstance()->runOnMainThread([musicId = musicId] {
            ChessPlayMp3(musicId, true);
            history->scriptMusicId = musicId;
        });
        return kDone;
    }

private:
    static constexpr int kFirstMusic = 2;

    int musicId = 0;
};

class ScriptChangeViewPoint : public Script {
public:
    void initPara(ScriptReader& in) override { cell = {in.lowHalf(), in.lowHalf()}; }

    int HandleScript() override {
        history->CenterPos(cell.x, cell.y);
        return kDone;
    }

private:
    DPoint cell;
};

// There are no films: it only takes a frame.
class ScriptMovieSet : public ScriptWithoutEffect<4> {
public:
    int HandleScript() override { return holdOnce(); }
};

class ScriptAddMapElem : public Script {
public:
    void initPara(ScriptReader& in) override {
        cell = {in.intValue(), in.intValue()};
        removes = in.shortValue() != 0;
        delay = std::max<int>(in.shortValue(), 0);
        framesAfter = std::max<int>(in.shortValue(), 0);
    }

    int HandleScript() override {
        // One frame more than the delay, so that the command is still running when callCount
        // reaches it. With a delay of 10 and 5 frames after, the hold is 11 at first and becomes
        // 15 when the mark is placed.
        if (isFirstCall()) holdFrames = delay + 1;
        if (callCount == delay) {
            if (removes)
                removeMapElem(cell.x, cell.y);
            else
                addMark();
            holdFrames = delay + framesAfter;
        }
        return countDown();
    }

private:
    static constexpr int kFlareSound = 19;

    void addMark() const {
        history->mapElems.addElement(new MapElem(cell.x, cell.y));
        playSound(kFlareSound);
    }

    DPoint cell;
    bool removes = false;
    int delay = 0;
    int framesAfter = 0;
};

class ScriptHeadStateSet : public Script {
public:
    void initPara(ScriptReader& in) override { value = in.shortValue(); }

    int HandleScript() override {
        struct Head {
            int value, actorId, headState;
        };
        static constexpr Head kHeads[] = {{0, 0, 0},     {1, 0, -3},   {2, 0, -2},  {3, 0, -1},   {4, 1, 217},
                                          {16, 35, 207}, {32, 8, 219}, {128, 1, 1}, {255, 35, 35}};
        // A value outside the table changes nobody, and so does an entry whose general is not
        // found. The value 4, for one, gives general 1 the head state 217.
        for (const Head& head : kHeads)
            if (HistoryActor* general = head.value == value ? scriptGeneral(head.actorId) : nullptr)
                general->headState = head.headState;
        return kDone;
    }

private:
    int value = 0;
};

// Gives a unit a figure of its own, a fixed colour, or back what job and camp give it.
class ScriptAssignSImage : public Script {
public:
    void initPara(ScriptReader& in) override {
        actorId = in.shortValue();
        image = in.shortValue();
    }

    int HandleScript() override {
        HistoryActor* const general = scriptGeneral(actorId);
        if (!general) return kDone;
        // The ranges work apart: 450 sets the figure and keeps the variant, 3 sets the variant and
        // keeps the figure, and 0 resets both. From 8 to 400 neither changes, and the pictures are
        // only loaded again.
        if (image > kLastCommonImage) general->setHistoryImageFight(image);
        if (image <= kColours) general->imageVariant = std::max(image, 0);
        if (image == 0) general->setHistoryImageFight(vxData->m_pJobImgIds[general->getJobId()]);
        // Comes last so that the pictures are loaded from the new figure and variant.
        reloadUnitPictures(*general);
        return kDone;
    }

private:
    static constexpr int kColours = 7, kLastCommonImage = 400;

    int actorId = 0;
    int image = 0;
};

const CommandFamily kFamily{
    command<ScriptActorTalk>(ScriptActorTalk::kCode),
    command<ScriptActorTalk2>(21),
    command<ScriptCommonInfo>(ScriptCommonInfo::kBanner),
    command<ScriptCommonInfo>(ScriptCommonInfo::kTitle),
    command<ScriptCommonInfo>(ScriptCommonInfo::kSubtitle),
    command<ScriptCommonInfo>(ScriptCommonInfo::kSynopsis),
    command<ScriptCommonInfo>(ScriptCommonInfo::kObjectives),
    command<ScriptLeaveMsgShowOrNot>(27),
    command<ScriptPaletteSet>(29),
    command<ScriptChangeViewPoint>(31),
    command<ScriptHeadStateSet>(32),
    command<ScriptAddMapElem>(33),
    command<ScriptMovieSet>(34),
    command<ScriptSoundSet>(ScriptSoundSet::kCode),
    command<ScriptMusicSet>(36),
    command<ScriptCommonInfo>(ScriptCommonInfo::kAside),
    command<ScriptActorProperty>(115),
    command<ScriptAssignSImage>(117),
};

} // namespace
