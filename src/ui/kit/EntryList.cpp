/*
 * Builds the entries of a hub's list and the lanterns on its frame. Each entry holds an unselected
 * and a selected face with texts of their own; captions are written to both, so that selecting
 * only switches which one is visible.
 */
#include "ui/kit/EntryList.h"

namespace {

constexpr Vec2 kFacePlace{65, 25};
constexpr float kLanternInset = 32, kLanternDrop = 50;

} // namespace

bool EntryCell::init() {
    if (!ListCell::init()) return false;
    addPicture(this, "img_ui/recharge/btn_shadow.png", kFacePlace + Vec2(1, -1));
    normalFace = addFace("img_ui/recharge/btn_unselected.png", {.color = {101, 120, 151}});
    selectedFace =
        addFace("img_ui/recharge/btn_selected.png", {.color = {242, 242, 242}, .outline = Color4B(143, 77, 12, 255)});
    redPoint = uiAdd(this, redPointFile.play(), {120, 40});
    redPoint->setName("redPoint");
    return true;
}

EntryCell::Face EntryCell::addFace(const char* picture, TextLook look) {
    Face face;
    face.picture = addPicture(this, picture, kFacePlace);
    // Both texts are children of the picture, so they appear and vanish with it.
    face.caption = addLabel(face.picture, "", look, {});
    // The look is a copy, so the condition can take over the caption's colour and outline and
    // differ only in size and anchor.
    look.size = 14;
    look.anchor = kAtBottom;
    face.condition = addLabel(face.picture, "", look, {middleOf(face.picture).x, 2});
    return face;
}

void EntryCell::setCaption(const std::string& text, const std::string& condition) {
    for (const Face& face : {normalFace, selectedFace}) {
        const Vec2 middle = middleOf(face.picture);
        face.caption->setString(text);
        // Twice the middle is the face's height, so with a condition the caption moves to 14 below
        // the upper edge: on a face 50 high from 25 up to 36, which leaves room for the second
        // line.
        face.caption->setPosition(condition.empty() ? middle : Vec2(middle.x, middle.y * 2 - 14));
        face.condition->setString(condition);
    }
}

void EntryCell::showSelected(bool selected) {
    normalFace.picture->setVisible(!selected);
    selectedFace.picture->setVisible(selected);
}

void addLanterns(Node* frame) {
    const FigureFile file("denglong");
    const Size size = frame->getContentSize();
    // On a frame 600 wide the lanterns hang at 568 and 32, and each removes itself when its own
    // movement has ended.
    for (const float x : {size.width - kLanternInset, kLanternInset})
        leaveAtEnd(uiAdd(frame, file.play(), {x, size.height - kLanternDrop}));
}
