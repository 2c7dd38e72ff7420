/*
 * Fills one reusable box with the facts of a map cell and places it beside that cell. The terrain
 * shown comes from fog first, then from a map element, then from the map itself; its attributes
 * supply the name, the skill marks and the recovery figures. init must have built the child nodes
 * before updateSprite changes them.
 */
#include "battle/view/LandInfoSprite.h"

#include "battle/rules/Figures.h"
#include "battle/view/MapElem.h"
#include "battle/view/MapView.h"
#include "model/BattleField.h"
#include "ui/kit/Labels.h"

namespace {

constexpr int kFogTerrain = 33;
constexpr int kFirstSkillType = 900, kSkillTypes = 4;
constexpr float kShownSeconds = 3;
constexpr float kCellScale = 0.8f;
constexpr Vec2 kCellPlace{41, 88};

// The cell must be on the map, because the fog grid is read without a check, row first. When
// several elements share the cell, the first in the list decides.
int shownTerrain(int x, int y) {
    if (history->fogGrid[y][x]) return kFogTerrain;
    for (int i = 0; i < history->mapElems.size(); ++i) {
        const MapElem* element = history->mapElems.elementAt(i);
        if (element->x == x && element->y == y) return static_cast<int>(element->terrainKind);
    }
    return terrainAt(x, y);
}

// A percentage above zero hides the points: 20 points with 5 percent reads "5%", with 0 percent
// "20".
std::string recoveryText(int points, int percent) { return percent > 0 ? Fmt("%d%%", percent) : Fmt("%d", points); }

} // namespace

bool LandInfoSprite::init() {
    if (!Sprite::init()) return false;
    background = addPicture(this, "img_ui/war_ui/terrain_bg.png", {}, kAtBottomLeft);
    nameLabel = addLabel(this, "", {.size = 16}, {98, 102});
    cellPicture = uiAdd(this, Sprite::create(), kCellPlace);
    shadow = addPicture(this, "new_ui/Range/shadow.png", kCellPlace);
    for (Sprite* picture : {cellPicture, shadow}) picture->setScale(kCellScale);
    // Anchored at its right end, the text grows leftwards from the box's edge. The background has
    // to exist by now, since its width sets the place.
    placeLabel =
        addLabel(this, "[0,0]", {.size = 14, .anchor = kAtRight}, {background->getContentSize().width - 15, 102});
    for (int i = 0; i < kSkillTypes; ++i) {
        const Vec2 place(27 + 43 * static_cast<float>(i), 32);
        addPicture(this, Fmt("img_ui/war_ui/terrain_icon90%d.png", i), place);
        // The mark is added between icon and frame, so it darkens the icon but stays under the
        // frame. Its key runs from 900 to 903.
        barredMarks[kFirstSkillType + i] = addPicture(this, "img_ui/war_ui/terrain_iconBlackBg.png", place);
        addPicture(this, "img_ui/war_ui/terrain_frame.png", place);
    }
    hpLabel = addValue("img_ui/actor_info/cont6.png", 70);
    mpLabel = addValue("img_ui/actor_info/cont7.png", 130);
    return true;
}

// Puts the figure directly after its icon, whatever the icon's width. The text is a placeholder
// until updateSprite replaces it.
Label* LandInfoSprite::addValue(const char* icon, float x) {
    constexpr float kRow = 78;
    const float width = addPicture(this, icon, {x, kRow}, kAtLeft)->getContentSize().width;
    return addLabel(this, "999", {.size = 12, .anchor = kAtLeft}, {x + width, kRow});
}

void LandInfoSprite::updateSprite(int x, int y) {
    const LandformAttr* land = isOnMap(x, y) ? vxData->m_mLandformAttr[shownTerrain(x, y)] : nullptr;
    // A cell off the map, or terrain without attributes, leaves the box as it was.
    if (!land) return;

    const DPoint corner = cellCorner(x, y);
    const Size size = background->getContentSize();
    const DRect view = viewRect();
    // The box opens towards the roomier side: left of a cell in the right half of the view,
    // otherwise right of it.
    setPosition(nodePoint(corner, corner.x > view.width / 2 ? -static_cast<int>(size.width) : kCellPixels,
                          corner.y > view.height / 2 ? kCellPixels : static_cast<int>(size.height)));

    uiSetTexture(cellPicture, ITools::getInstance()->getTextureWithPath(Fmt("img/HM/%d.jpg", history->storyMapId)));
    // Cuts the cell's own square out of the picture of the whole map.
    cellPicture->setTextureRect(
        Rect(static_cast<float>(x * kCellPixels), static_cast<float>(y * kCellPixels), kCellPixels, kCellPixels));
    shadow->setVisible(history->fogGrid[y][x] != 0);
    nameLabel->setString(land->name);
    placeLabel->setString(Fmt("(%d,%d)", x, y));
    for (const auto& [skillType, mark] : barredMarks) mark->setVisible(!land->default_skilltype.count(skillType));
    hpLabel->setString(recoveryText(land->int_hp, land->percent_hp));
    mpLabel->setString(recoveryText(land->int_mp, land->percent_mp));

    scheduleOnce(&LandInfoSprite::hideSprite, kShownSeconds);
    setVisible(true);
}
