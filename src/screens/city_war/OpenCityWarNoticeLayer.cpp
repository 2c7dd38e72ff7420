/*
 * Puts a text on the city war's notice panel and tints the letters that tell when the war opens.
 */
#include "screens/city_war/OpenCityWarNoticeLayer.h"

#include "screens/city_war/CityWarNotice.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kFirstTinted = 8, kLastTinted = 10; // letters of the text: when it opens
constexpr Color3B kTint{255, 255, 166};

} // namespace

bool OpenCityWarNoticeLayer::init() {
    if (!YxLayer::init()) return false;
    initControl();
    return true;
}

void OpenCityWarNoticeLayer::initControl() {
    Sprite* panel = addCityWarNotice(this, {.title = "text_1", .captions = {.spacing = 10}, .confirmPlace = {447, 40}});
    const Size size = panel->getContentSize();
    Label* text = addLabel(panel, LL("opencityWarNotice"), {.anchor = kAtBottomLeft, .width = size.width - 192 - 30},
                           {192, size.height - 134});
    text->setLineHeight(25);
    // Indexes count from 0, so these are the ninth to the eleventh letter. getLetter() may give
    // null, as for a blank, and that one is skipped.
    for (int letter = kFirstTinted; letter <= kLastTinted; ++letter)
        if (Sprite* sign = text->getLetter(letter)) sign->setColor(kTint);
}
