/*
 * Holds the overlay nodes of a story and changes them on request. init builds the banner and the
 * narrator's band once and hides them; the later calls fill, show or hide them. Faces are made on
 * demand and kept in a map by general, which is also how the scene learns whom it should not paint
 * as a figure.
 */
#include "script/scenes/RedeLayer.h"

#include "battle/view/MapView.h"
#include "script/scenes/StoryCast.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Rect kFacePart{75, 18, 132, 132};
constexpr float kFaceScale = 0.5f;
constexpr float kTellHeight = 62;

// Durations come in frames, 60 to a second: 30 frames make half a second.
float secondsOf(int frames) { return static_cast<float>(frames) / 60; }

Vec2 placeOf(DPoint cell) { return nodePoint(stagePoint(cell.x, cell.y)); }

} // namespace

bool RedeLayer::init() {
    if (!YxLayer::init()) return false;
    setSwallow(false);
    // It is added first, so that the faces lie below the banner and the band.
    faceGround = uiAdd(this, Node::create(), {});

    chapterBanner = uiAdd(this, Node::create(), uiScreenCentre());
    chapterHeading = addLabel(chapterBanner, "", {.size = 24, .anchor = kAtBottom}, {0, 18});
    addPicture(chapterBanner, "img_ui/story/chapter_line.png", {0, 8});
    chapterName = addLabel(chapterBanner, "", {.size = 38, .anchor = kAtTop}, {0, -2});
    chapterBanner->setVisible(false);

    tellBand = addPicture(this, "img_ui/story/tell_bg.png", {uiScreenCentre().x, kTellHeight});
    tellText = addLabel(tellBand, "", {.size = 22, .align = TextHAlignment::CENTER}, middleOf(tellBand));
    tellBand->setVisible(false);
    return true;
}

void RedeLayer::showChapter(int number, const std::optional<std::string>& name) {
    chapterBanner->setVisible(name.has_value());
    if (!name) return;
    chapterHeading->setString(LF("didzhang", number + 1));
    chapterName->setString(*name);
}

void RedeLayer::showTellLines(const std::vector<std::string>& lines) {
    std::string text;
    for (const std::string& line : lines) text += (text.empty() ? "" : "\n") + line;
    tellBand->setVisible(!text.empty());
    tellText->setString(text);
}

void RedeLayer::showFace(HistoryActor& general, int frames) {
    // The reference points into the map, so a second call for the same general removes his old
    // node and stores the new one in the same entry.
    Node*& token = faces[&general];
    if (token) token->removeFromParent();
    token = addPicture(faceGround, "img_ui/story/face_bg.png", placeOf({general.cellX, general.cellY}));
    Sprite* const face = addCentred(token, ITools::getInstance()->getSpriteWithPath(general.getBigFacePath()));
    face->setTextureRect(kFacePart);
    face->setScale(kFaceScale);
    // Without this the fade would act on the background picture alone and the face on it would
    // show at once.
    token->setCascadeOpacityEnabled(true);
    token->setOpacity(0);
    token->runAction(FadeIn::create(secondsOf(frames)));
}

void RedeLayer::moveFace(const HistoryActor& general, DPoint cell, int frames) {
    runOnFace(general, MoveTo::create(secondsOf(frames), placeOf(cell)));
}

// The faded face stays in the map, so hasFace still holds and the general is not painted as a
// figure either. Only dropFacesOfAbsent removes the entry.
void RedeLayer::fadeFace(const HistoryActor& general, int frames) {
    runOnFace(general, FadeOut::create(secondsOf(frames)));
}

void RedeLayer::runOnFace(const HistoryActor& general, Action* action) {
    // A general without a face is skipped, as at would throw for him.
    if (hasFace(general)) faces.at(&general)->runAction(action);
}

void RedeLayer::dropFacesOfAbsent() {
    const std::span<HistoryActor*> cast = storyCast();
    std::erase_if(faces, [cast](const auto& face) {
        const bool isAbsent = std::find(cast.begin(), cast.end(), face.first) == cast.end();
        if (isAbsent) face.second->removeFromParent();
        return isAbsent;
    });
}
