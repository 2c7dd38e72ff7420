/*
 * Shows a panel on a dimmed screen with a title and paragraphs of two-coloured text, and closes at
 * a tap beside the panel. create() or createRules() makes the panel first; setTitle() and
 * setInfo() then hang their labels on it. Paragraphs are stacked downwards by a running distance
 * from the panel's top.
 */
#include "ui/guide/GuidePopLayer.h"

#include "core/ChessSound.h"
#include "data/CellText.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kPanels[] = {"img_ui/general/picbg_3.png", "img_ui/treasure/Strengthen/cont_6.png",
                                   "img_ui/Defensive_war/pannel_2.png"};
constexpr int kLowPanel = 1;
constexpr Color3B kColors[] = {{240, 240, 240}, {245, 167, 72}};
constexpr float kMargin = 15;
constexpr int kFirstLine = 62; // below the panel's top
constexpr int kGap = 20;

// By the length of the text in bytes, two of which are as wide as a letter is high.
int guessedHeight(const std::string& text, int fontSize, float width) {
    // At least 1, so that a font more than twice as large as the width cannot cause a division by
    // zero.
    const int perLine = std::max(1, static_cast<int>(width * 2 / static_cast<float>(fontSize)));
    const double halves = static_cast<double>(text.size()) / 2;
    return fontSize * static_cast<int>(std::ceil(halves / perLine));
}

} // namespace

GuidePopLayer* GuidePopLayer::create(int type) { return createRef<GuidePopLayer>(type); }

GuidePopLayer* GuidePopLayer::createRules(const std::string& key, int paragraphs) {
    std::map<int, std::string> texts;
    // The key "slgz" with 2 paragraphs reads "slgz1" and "slgz2", stored under 0 and 1; the bare
    // key is the title.
    for (int i = 0; i < paragraphs; ++i) texts[i] = LL((key + std::to_string(i + 1)).c_str());
    GuidePopLayer* rules = create(kLowPanel);
    rules->setTitle(LL(key.c_str()), Color3B::WHITE);
    rules->setInfo(texts, 16);
    return rules;
}

bool GuidePopLayer::init(int type) {
    if (!YxLayer::init()) return false;
    centre = uiScreenCentre();
    addChild(LayerColor::create(kGuideVeil));
    const bool known = type >= 0 && type < static_cast<int>(std::size(kPanels));
    // A type outside the list, such as -1 or 3, gets panel 1.
    panel = addPicture(this, kPanels[known ? type : 1], centre);
    return true;
}

void GuidePopLayer::setTitle(std::string text, Color3B color) {
    const Size size = panel->getContentSize();
    addLabel(panel, text, {.size = 20, .color = color, .outline = Color4B::BLACK, .anchor = kAtTop},
             {size.width / 2, size.height - 14});
}

void GuidePopLayer::setInfo(std::string text, int fontSize) { addParagraph(text, fontSize, kFirstLine); }

void GuidePopLayer::setInfo(std::map<int, std::string> paragraphs, int fontSize) {
    int fromTop = kFirstLine;
    // A number that is left out counts as an empty paragraph, and the subscript adds it.
    for (int i = 0; i < static_cast<int>(paragraphs.size()); ++i) {
        // Each added number also raises size(), so later ones are still reached: with 0 and 2
        // given, 1 is added, the size becomes 3 and 2 is shown.
        const std::string& text = paragraphs[i];
        const RichText* block = addParagraph(text, fontSize, fromTop);
        const int height = guessedHeight(text, fontSize, block->getContentSize().width);
        // Chinese letters take more room than their bytes tell.
        fromTop += std::max(height, static_cast<int>(std::ceil(block->getVirtualRendererSize().height))) + kGap;
    }
}

RichText* GuidePopLayer::addParagraph(const std::string& text, int fontSize, int fromTop) {
    const Size size = panel->getContentSize();
    RichText* block = uiRichText(size.width - 2 * kMargin);
    // Pieces between the bars change colour by their number: even ones are light grey, odd ones
    // orange.
    for (const auto& [number, piece] : CellText::getStringMap(text, '|'))
        block->pushBackElement(
            RichElementText::create(number, kColors[number % 2], 255, piece, uiFont(), static_cast<float>(fontSize)));
    // Anchored at its top, a block grows downwards: one 40 high at 62 puts the next at 62 + 40 +
    // 20 = 122.
    return uiAdd(panel, block, {kMargin, size.height - static_cast<float>(fromTop)}, kAtTopLeft);
}

bool GuidePopLayer::onTouchBegan(Touch* touch, Event*) {
    // Decided where the finger goes down; where it is lifted does not matter.
    closeArmed = panel->isVisible() && !isTouched(panel, touch);
    return true;
}

void GuidePopLayer::onTouchEnded(Touch*, Event*) {
    if (!closeArmed) return;
    PlayEffect(kCloseSound);
    runAction(RemoveSelf::create());
}
