#include "battle/hud/ActorTalkCell.h"

#include "data/GameIds.h"
#include "ui/kit/Labels.h"

namespace {

constexpr int kLineHeight = 24, kLinesPerPage = 3;
constexpr Size kSpeechWindow{327, 70}, kPlainWindow{320, 71};
const Rect kFacePart(75, 18, 132, 132);

// A text behind a window, which is its parent.
Label* addPagedText(Node* parent, const Size& window, TextLook look) {
    DrawNode* stencil = DrawNode::create();
    stencil->drawSolidRect({}, {window.width, window.height}, Color4B::WHITE);
    Node* clip = ClippingNode::create(stencil);
    parent->addChild(clip);
    look.anchor = kAtTopLeft;
    look.width = window.width;
    Label* text = addLabel(clip, "", look, {});
    text->setLineHeight(kLineHeight);
    return text;
}

void showPage(Label* text, const Size& window, TalkLabel& speech, int page) {
    if (page == 1) {
        text->setString(speech.content);
        const int lines = static_cast<int>(text->getContentSize().height) / kLineHeight;
        speech.totalPage = (lines - 1) / kLinesPerPage + 1;
    }
    text->setPosition(0, window.height + static_cast<float>((page - 1) * kLinesPerPage * kLineHeight));
}

} // namespace

bool ActorTalkCell::init() {
    if (!Sprite::init()) return false;
    dialogBg = addPicture(this, "new_ui/battle/dialog_bg.png", {});
    nameLabel = addLabel(dialogBg, "", {.color = Color3B::BLACK}, {});
    faceSprite = uiAdd(dialogBg, Sprite::create(), {});
    contentLabel = addPagedText(dialogBg, kSpeechWindow, {});
    textClip = contentLabel->getParent();
    return true;
}

void ActorTalkCell::updateSprite(TalkLabel* label, int page, bool noCentre) {
    const auto speaker = history->actorMap.find(label->actorId);
    if (speaker == history->actorMap.end()) return;
    if (page == 1) {
        showSpeaker(*speaker->second, label->title);
        if (!noCentre) history->CenterActor(speaker->second);
    }
    showPage(contentLabel, kSpeechWindow, *label, page);
    setVisible(true);
}

// Two who face each other speak from opposite corners.
void ActorTalkCell::showSpeaker(HistoryActor& speaker, const std::string& name) {
    const bool onTop = speaker.facing == kFacingDown || speaker.facing == kFacingLeft;
    const Vec2 centre = uiScreenCentre();
    const float half = std::floor(dialogBg->getContentSize().height / 2);
    dialogBg->setFlippedX(!onTop);
    dialogBg->setPosition(centre.x, onTop ? std::floor(2 * centre.y - 50 - half) : half + 10);
    nameLabel->setString(name);
    nameLabel->setPosition(onTop ? 161 : 435, 101);
    uiSetTexture(faceSprite, ITools::getInstance()->getTextureWithPath(speaker.getBigFacePath()));
    faceSprite->setTextureRect(kFacePart);
    faceSprite->setFlippedX(onTop);
    faceSprite->setPosition(onTop ? 506 : 60, 74);
    textClip->setPosition(onTop ? 95 : 135, 7);
}

bool LabelCell::init() {
    if (!Sprite::init()) return false;
    addPicture(this, "new_ui/battle/battle_sbg2_1.png", uiScreenCentre());
    contentLabel = addPagedText(this, kPlainWindow, {.size = 16, .color = {102, 51, 0}});
    contentLabel->getParent()->setPosition(uiScreenCentre() - Vec2(160, 35));
    return true;
}

void LabelCell::updateSprite(TalkLabel* label, int page) {
    showPage(contentLabel, kPlainWindow, *label, page);
    setVisible(true);
}
