/*
 * Makes options from a text with one a line, shows them beside the speaker's face and hands the
 * chosen number to the script. Touching an option selects it, sliding off it takes that back, and
 * lifting the finger while one is selected calls answer(). Options count from 0 within the layer,
 * but from 1 in their captions, in history->optionStates and on the kernel's choiceStack.
 */
#include "ui/dialogs/ChoiceBoxLayer.h"

#include "battle/view/BattleScreen.h"
#include "core/Chess.h"
#include "core/ChessSound.h"
#include "core/ChessViewTool.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "net/ITools.h"
#include "script/scenes/RedeScreen.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kNone = -1;
constexpr float kSpeakerX = 315, kPanelX = 550;
constexpr Rect kFaceCrop{75, 18, 132, 132};
constexpr float kPanelWidth = 333, kPanelHeight = 116;
constexpr int kManyOptions = 4; // from here on the panel grows with them
constexpr float kInsetTop = 73, kInsetBottom = 30, kInsetSide = 40;
constexpr float kFirstRow = 30, kRowStep = 32;
constexpr float kFontSize = 18;
constexpr Color4B kOptionColor{225, 225, 225, 255};

float screenMiddle() { return ChessViewTool::getInstance()->getFullSize().height / 2; }

Scale9Sprite* createPanel(int optionCount) {
    const std::string path = getRespath("img_ui/actor_info/talk_bg.png", 0, 1);
    Scale9Sprite* panel = Scale9Sprite::create(path);
    const Size picture = panel->getOriginalSize();
    // Only the part inside the insets stretches, so the border keeps its shape when the panel
    // grows: 40 at either side, 73 above and 30 below.
    panel->setCapInsets(
        Rect(kInsetSide, kInsetTop, picture.width - 2 * kInsetSide, picture.height - kInsetTop - kInsetBottom));
    // Four options give 35 * 4 + 11 = 151; up to three keep the fixed height of 116.
    const float grown = 35.f * static_cast<float>(optionCount) + 11;
    panel->setContentSize(Size(kPanelWidth, optionCount < kManyOptions ? kPanelHeight : grown));
    return panel;
}

} // namespace

ChoiceBoxLayer* ChoiceBoxLayer::create(int speakerId, std::string text) {
    return createRef<ChoiceBoxLayer>(speakerId, std::move(text));
}

bool ChoiceBoxLayer::init(int speaker, std::string optionText) {
    if (!YxLayer::init()) return false;
    speakerId = speaker;
    text = std::move(optionText);
    // The numbers from getStringMap() are not used. Options are numbered by the size of the map so
    // far, which gives keys from 0 without gaps, as the rows need them.
    for (const auto& [number, words] : ChessData::getStringMap(text, '\n')) {
        const auto option = static_cast<int>(options.size());
        options[option] = Fmt("%d. %s", option + 1, words);
    }
    addSpeaker();
    addOptions();
    return true;
}

void ChoiceBoxLayer::addSpeaker() {
    const auto speaker = history->actorMap.find(speakerId);
    // Without a known speaker there is no face and no frame for it, but the options still appear.
    if (speaker == history->actorMap.end()) return;
    Sprite* face = ITools::getInstance()->getSpriteWithPath(speaker->second->getBigFacePath());
    face->setTextureRect(kFaceCrop);
    addPicture(this, "img_ui/actor_info/choice_face_bg.png", {kSpeakerX, screenMiddle()});
    uiAdd(this, face, {kSpeakerX, screenMiddle()});
}

void ChoiceBoxLayer::addOptions() {
    Scale9Sprite* panel = uiAdd(this, createPanel(static_cast<int>(options.size())), {kPanelX, screenMiddle()});
    const Size size = panel->getContentSize();
    for (const auto& [option, words] : options) {
        // Heights count from the panel's lower edge, so later options get smaller ones: on a panel
        // 116 high option 0 is at 86 and option 1 at 54.
        const float y = size.height - kFirstRow - kRowStep * static_cast<float>(option);
        highlights[option] = addPicture(panel, "img_ui/actor_info/choice_bg.png", {size.width / 2 - 10, y});
        highlights[option]->setVisible(false);
        optionLabels[option] =
            addLabel(panel, words, {.size = kFontSize, .anchor = kAtLeft}, {size.width / 2 - 140, y});
        optionLabels[option]->setTextColor(isEnabled(option) ? kOptionColor : Color4B::GRAY);
    }
}

bool ChoiceBoxLayer::isEnabled(int option) const {
    // An option without a state is enabled; only a stored 0 disables it.
    const auto state = history->optionStates.find(option + 1);
    return state == history->optionStates.end() || state->second != 0;
}

bool ChoiceBoxLayer::isOnOption(int option, const Touch* touch) const {
    const Label* label = optionLabels.at(option);
    return Rect({}, label->getContentSize()).containsPoint(label->convertTouchToNodeSpace(touch));
}

void ChoiceBoxLayer::select(int option) {
    // The former option gets the enabled colour back without a check, because onTouchBegan()
    // selects none that is disabled.
    if (selected != kNone) {
        highlights[selected]->setVisible(false);
        optionLabels[selected]->setTextColor(kOptionColor);
    }
    selected = option;
    if (option == kNone) return;
    highlights[option]->setVisible(true);
    optionLabels[option]->setTextColor(Color4B::WHITE);
}

bool ChoiceBoxLayer::onTouchBegan(Touch* touch, Event*) {
    for (const auto& [option, label] : optionLabels) {
        if (!isOnOption(option, touch) || !isEnabled(option)) continue;
        PlayEffect(0);
        select(option);
    }
    return true;
}

void ChoiceBoxLayer::onTouchMoved(Touch* touch, Event*) {
    if (selected != kNone && !isOnOption(selected, touch)) select(kNone);
}

void ChoiceBoxLayer::onTouchEnded(Touch*, Event*) {
    // A touch that ends with nothing selected leaves the question open.
    if (selected != kNone) answer();
}

void ChoiceBoxLayer::answer() {
    // With three options and the second chosen, the stack gains 2, 2, 2.
    Chess* kernel = Chess::getInstance();
    // One for each of the script's cases, which take one off as they compare it.
    kernel->choiceStack.insert(kernel->choiceStack.end(), options.size(), selected + 1);
    // The screen that keeps the box must forget it before the layer goes, or it would hold a
    // pointer to a removed one. The story screen is asked only if there is no battle screen. The
    // casts rely on each id belonging to that class of screen.
    if (auto* battle = static_cast<BattleScreen*>(kernel->getScreenByID(kBattleScreen)))
        battle->choiceBox = nullptr;
    else if (auto* story = static_cast<RedeScreen*>(kernel->getScreenByID(kStoryScreen)))
        story->choiceBox = nullptr;
    // The states hold for this question alone; left in place, they would disable options of the
    // next one.
    history->optionStates.clear();
    removeFromParent();
}
