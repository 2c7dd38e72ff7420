/*
 * Draws a table of outcomes as columns of equal width across one panel. init makes the panel
 * before it calls updateShow, which fills it for table 1; each later call clears the panel and
 * builds all columns again.
 */
#include "screens/treasure_strengthening/TreasureDecomposeProbabilityLayer.h"

#include "data/MakingRules.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kFrame = "img_ui/treasure/frame_bg.png";
constexpr const char* kColours[] = {"green", "orange", "red", "purple"}; // from the last column on
constexpr float kChanceY = 18, kIconY = 72, kTitleRise = 18;
constexpr int kUnknownTreasure = 2;

} // namespace

bool TreasureDecomposeProbabilityLayer::init() {
    if (!Layer::init()) return false;
    panel = addPicture(this, kFrame, {}, kAtBottomLeft);
    addPicture(this, kFrame, {}, kAtBottomLeft);
    const Size size = panel->getContentSize();
    Sprite* strip = addPicture(this, "img_ui/treasure/bg_text1.png", {size.width / 2, size.height + kTitleRise});
    addCentred(strip, uiPicture("img_ui/treasure/text11.png"));
    // The title strip rises above the frame, so the height reaches to its top edge and whoever
    // places the layer can reckon with the whole of it.
    setContentSize({size.width, strip->getBoundingBox().getMaxY()});
    updateShow(1);
    return true;
}

void TreasureDecomposeProbabilityLayer::updateShow(int tableId) {
    panel->removeAllChildren();
    const std::span<const DecomposeOutcome> outcomes = decomposeOutcomes(tableId);
    const int count = static_cast<int>(outcomes.size());
    for (int column = 0; column < count; ++column) {
        const float width = panel->getContentSize().width / count;
        // Colours are counted from the right: three outcomes give red, orange and green from left
        // to right. A table may hold at most four outcomes, as there are four colours. An empty
        // one skips the loop and its division.
        addColumn(outcomes[column], count - 1 - column, {column * width, 0, width, panel->getContentSize().height});
    }
}

void TreasureDecomposeProbabilityLayer::addColumn(const DecomposeOutcome& outcome, int colour, const Rect& area) {
    Sprite* ground =
        addPicture(panel, Fmt("img_ui/treasure/color_%s.png", kColours[colour]), area.origin, kAtBottomLeft);
    ground->setScaleX(area.size.width / ground->getContentSize().width);
    addLabel(panel, Fmt("%d%%", outcome.chance), {}, {area.getMidX(), kChanceY});

    std::vector<TreasureBoxSprite*> icons;
    for (const int stars : outcome.stars) icons.push_back(TreasureBoxSprite::create(kUnknownTreasure, stars, false));
    for (const auto& [goodsId, count] : outcome.materials) icons.push_back(TreasureBoxSprite::create(goodsId, count));
    // Each icon stands in the middle of its share: two icons in a column 120 wide lie 30 and 90
    // from its left edge.
    const float step = area.size.width / icons.size();
    for (size_t i = 0; i < icons.size(); ++i) uiAdd(panel, icons[i], {area.getMinX() + step * (i + 0.5f), kIconY});
}
