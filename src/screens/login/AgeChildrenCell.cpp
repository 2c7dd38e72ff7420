/*
 * Splits the notice into paragraphs, stacks their labels downwards from zero and then lifts the
 * whole stack by its height. The cell's height is known only after that.
 */
#include "screens/login/AgeChildrenCell.h"

#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kTextWidth = 430;
constexpr int kGap = 8, kBelow = 15;

// Each ends at a "&"; a last one may do without.
std::vector<std::string> paragraphsOf(const std::string& text) {
    std::vector<std::string> paragraphs;
    // Text without any "&" gives no paragraphs. "a&b" and "a&b&" both give two, as getline adds no
    // empty piece after a final "&".
    if (text.find('&') == std::string::npos) return paragraphs;
    std::istringstream all(text);
    for (std::string paragraph; std::getline(all, paragraph, '&');) paragraphs.push_back(paragraph);
    return paragraphs;
}

} // namespace

bool AgeChildrenCell::init() {
    if (!ListCell::init()) return false;
    initControl();
    return true;
}

void AgeChildrenCell::initControl() {
    Layer* holder = Layer::create();
    int offset = 1;
    for (const std::string& text :
         paragraphsOf(funConst->MiChannel ? LL("morvaneshilingertInfo16") : LL("morvaneshilingertInfo"))) {
        const Label* label = addLabel(holder, text, {.size = 16, .anchor = kAtTopLeft, .width = kTextWidth},
                                      {5, static_cast<float>(-offset)});
        offset = static_cast<int>(static_cast<float>(offset) + label->getContentSize().height + kGap);
    }
    // Labels 20 and 40 high start at -1 and -29; the offset ends at 77 and the cell is 92 high.
    cellHeight = static_cast<float>(offset + kBelow);
    holder->setPosition(0, cellHeight);
    addChild(holder);
}
