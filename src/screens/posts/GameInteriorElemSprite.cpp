/*
 * Draws one research line as a framed icon with its progress, and with a lock where the line can't
 * be begun yet. init builds the parts once; updateShow then fills them from the line and can be
 * called again when it changes.
 */
#include "screens/posts/GameInteriorElemSprite.h"

#include "data/ChessData.h"
#include "ui/kit/Kit.h"

namespace {

std::string iconOf(int number) { return Fmt("img/interior/%d.png", number); }

} // namespace

bool GameInteriorElemSprite::init(const GameInteriorElemData& line, bool onGrid, Size size) {
    if (!Sprite::init()) return false;
    isOnGrid = onGrid;
    // Has to come before updateShow, which writes to the parts made here.
    initShowElem(size);
    updateShow(line);
    const NetInteriorSeid* first = line.firstLevel();
    if (!onGrid || !first) return true;
    setAnchorPoint(kAtBottomLeft);
    // The place comes from the first level, so it doesn't shift as the player advances.
    setPosition(static_cast<float>(first->x), static_cast<float>(first->y));
    return true;
}

void GameInteriorElemSprite::initShowElem(Size size) {
    Sprite* frame = uiPicture(Fmt("img_ui/bg_frame/se_frame%d.png", size));
    setContentSize(frame->getContentSize());
    const Vec2 middle = middleOf(this);
    // Picture 1 only fills the place until updateShow sets the level's own.
    imgSp = addPicture(this, iconOf(1), middle);
    imgSp->setScale(size == kLarge ? 1 : 0.8f);
    uiAdd(this, frame, middle);
    lockSp = addPicture(this, Fmt("img_ui/bg_frame/lock_frame%d.png", size), middle);
    Sprite* plate = addPicture(this, Fmt("img_ui/bg_frame/interior%d.png", size), {middle.x, 0});
    numLab = addLabel(plate, "", {.size = 12}, middleOf(plate));
    selectSp = addPicture(frame, "img_ui/actor_info/select_bg4.png", middle);
    selectSp->setVisible(false);
}

void GameInteriorElemSprite::updateShow(const GameInteriorElemData& line) {
    const NetInteriorSeid* level = line.shownLevel();
    if (!level) return;
    // Once one level is owned the line counts as unlocked, whatever the next one asks for.
    const bool isLocked = line.getCurIndex() < 1 && !(hasLordLevelFor(*level) && hasResearchFor(*level));
    lockSp->setVisible(isOnGrid && isLocked);
    uiSetPicture(imgSp, iconOf(level->img));
    numLab->setString(Fmt("%d/%d", line.getCurIndex(), level->max_index));
}
