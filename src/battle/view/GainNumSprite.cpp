/*
 * Turns a value into a row of digit pictures, or shows one fixed picture for a miss, and starts
 * moving the whole up by a cell at once. The value's sign and the unit's marks pick the digit set.
 */
#include "battle/view/GainNumSprite.h"

#include "battle/view/BattleActor.h"
#include "battle/view/MapView.h"
#include "ui/kit/Pictures.h"

namespace {

enum Digits { kStrongDigits = 4, kLossDigits = 5, kGainDigits = 6 };

// markedGain goes before strongStyle: with both set, a value above zero still gets the gain
// digits.
Digits styleOf(int value, const BattleActor& unit) {
    if (unit.markedGain) return value > 0 ? kGainDigits : kStrongDigits;
    if (unit.strongStyle) return kStrongDigits;
    return value > 0 ? kGainDigits : kLossDigits;
}

} // namespace

bool GainNumSprite::init(int value, const BattleActor& unit, float seconds) {
    if (!Sprite::init()) return false;
    setName("gainFigure");
    if (unit.missShown)
        addPicture(this, "new_ui/battle/wars_txt1.png", {});
    else
        addDigits(value, styleOf(value, unit));
    runAction(MoveBy::create(seconds, {0, kCellPixels}));
    return true;
}

void GainNumSprite::addDigits(int value, int style) {
    const std::string digits = std::to_string(std::llabs(value));
    // Centres the row: three digits take places -1, 0 and 1, two take -0.5 and 0.5.
    float place = -static_cast<float>(digits.size() - 1) / 2;
    for (const char digit : digits) {
        Sprite* picture = addPicture(this, Fmt("new_ui/img_number/num%d_%c.png", style, digit), {});
        picture->setPositionX(place++ * picture->getContentSize().width);
    }
}
