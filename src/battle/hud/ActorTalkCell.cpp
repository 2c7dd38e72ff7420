/*
 * Shows a speech page by page, either beside the speaker's face and name or as plain text in the
 * middle of the screen. Both cells go through showPage, which lays out the text on page 1 only and
 * writes the page count back into the caller's TalkLabel. Page 1 must therefore come first; later
 * pages just turn what is already laid out.
 */
#include "battle/hud/ActorTalkCell.h"

#include "data/GameIds.h"
#include "model/MapScroll.h"
#include "ui/kit/PagedText.h"

namespace {

constexpr int kLineHeight = 24;
constexpr Size kSpeechWindow{327, 70}, kPlainWindow{320, 71};
const Rect kFacePart(75, 18, 132, 132);

void showPage(PagedText* text, TalkLabel& speech, int page) {
    if (page == 1) {
        text->setText(speech.content);
        speech.totalPage = text->pageCount();
    }
    // Callers count pages from 1, PagedText from 0, so page 3 is asked for as 2.
    text->showPage(page - 1);
}

} // namespace

bool ActorTalkCell::init() {
    if (!Sprite::init()) return false;
    dialogBg = addPicture(this, "new_ui/battle/dialog_bg.png", {});
    nameLabel = addLabel(dialogBg, "", {.color = Color3B::BLACK}, {});
    faceSprite = uiAdd(dialogBg, Sprite::create(), {});
    contentLabel = uiAdd(dialogBg, PagedText::create(kSpeechWindow, kLineHeight), {});
    return true;
}

void ActorTalkCell::updateSprite(TalkLabel* label, int page, bool noCentre) {
    const auto speaker = history->actorMap.find(label->actorId);
    // For a speaker who is not on the map nothing changes: the panel keeps its visibility and old
    // text, and totalPage its value.
    if (speaker == history->actorMap.end()) return;
    if (page == 1) {
        showSpeaker(*speaker->second, label->title);
        if (!noCentre) centerUnlessOnScreen(*speaker->second);
    }
    showPage(contentLabel, *label, page);
    setVisible(true);
}

// Two who face each other speak from opposite corners.
void ActorTalkCell::showSpeaker(HistoryActor& speaker, const std::string& name) {
    const bool onTop = speaker.facing == kFacingDown || speaker.facing == kFacingLeft;
    const Vec2 centre = uiScreenCentre();
    const float half = std::floor(dialogBg->getContentSize().height / 2);
    dialogBg->setFlippedX(!onTop);
    // On a screen 640 high with a panel 200 high, half is 100: the upper place is 640 - 50 - 100 =
    // 490, the lower one 110.
    dialogBg->setPosition(centre.x, onTop ? std::floor(2 * centre.y - 50 - half) : half + 10);
    nameLabel->setString(name);
    nameLabel->setPosition(onTop ? 161 : 435, 101);
    uiSetTexture(faceSprite, ITools::getInstance()->getTextureWithPath(speaker.getBigFacePath()));
    // The part is cut out of the texture just set, so it has to come after it.
    faceSprite->setTextureRect(kFacePart);
    faceSprite->setFlippedX(onTop);
    faceSprite->setPosition(onTop ? 506 : 60, 74);
    contentLabel->setPosition(onTop ? 95 : 135, 7);
}

bool LabelCell::init() {
    if (!Sprite::init()) return false;
    addPicture(this, "new_ui/battle/battle_sbg2_1.png", uiScreenCentre());
    contentLabel = uiAdd(this, PagedText::create(kPlainWindow, kLineHeight, {.size = 16, .color = {102, 51, 0}}),
                         uiScreenCentre() - Vec2(160, 35));
    return true;
}

void LabelCell::updateSprite(TalkLabel* label, int page) {
    showPage(contentLabel, *label, page);
    setVisible(true);
}
