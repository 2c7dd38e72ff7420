/*
 * Writes an effect's name, a fixed caption and its description at fixed points of a panel; title
 * gives the first two their common size and outline, while the caller chooses the size of the
 * description.
 */
#include "ui/generals/SeidDescription.h"

#include "core/Texts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kTitleSize = 16;
constexpr float kTextWidth = 242;
constexpr Color4B kNameColor{150, 255, 40, 255}, kNameOutline{13, 25, 0, 255};
constexpr Color4B kCaptionColor{255, 255, 166, 255}, kCaptionOutline{0, 0, 0, 100};

Label* title(const std::string& text, const Color4B& color, const Color4B& outline) {
    Label* label = makeLabel(text, {.size = kTitleSize});
    label->setTextColor(color);
    label->enableOutline(outline, 1);
    return label;
}

} // namespace

void addSeidDescription(Node* panel, const std::string& name, const std::string& text, float textSize) {
    uiAdd(panel, title(name, kNameColor, kNameOutline), Vec2(93, 210), kAtTopLeft);
    uiAdd(panel, title(LL("shuoming"), kCaptionColor, kCaptionOutline), Vec2(16, 146), kAtTopLeft);
    // Hung by its top left corner, the text keeps its first line in place however long it gets.
    addLabel(panel, text, {.size = textSize, .anchor = kAtTopLeft, .width = kTextWidth}, Vec2(16, 120));
}
