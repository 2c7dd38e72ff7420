/*
 * Translates between map cells, map pixels, points of the frame buffer and places among the nodes,
 * and loads what is drawn there. The conversions read the scroll offset from the shared history at
 * each call, so a result holds only until the view scrolls. A point for a label goes through
 * generalCorner or cellCorner first and then through nodePoint, which turns y over.
 */
#include "battle/view/MapView.h"

#include "battle/ai/Aiming.h"
#include "battle/rules/Figures.h"
#include "core/ChessFile.h"
#include "core/ChessViewTool.h"

DRect viewRect() {
    const DSizeF& screen = ChessViewTool::getInstance()->getScreenSize();
    return {0, 0, static_cast<int>(screen.width), static_cast<int>(screen.height)};
}

DPoint cellCorner(int x, int y) {
    return {x * kCellPixels - history->mapScrollX, y * kCellPixels - history->mapScrollY};
}

DPoint generalCorner(const HistoryActor& general) {
    return {general.xx() - history->mapScrollX, general.yy() - history->mapScrollY};
}

DPoint cellAt(int px, int py) {
    return {(px + history->mapScrollX) / kCellPixels, (py + history->mapScrollY) / kCellPixels};
}

int groundUnder(const HistoryActor& general) {
    // Only the upper ends are cut: on a map 20 cells wide, cellX 22 reads column 19. A negative
    // cell is passed on as it is.
    return terrainAt(std::min<int>(general.cellX, history->mapWidth - 1),
                     std::min<int>(general.cellY, history->mapHeight - 1));
}

Vec2 nodePoint(DPoint point, int right, int down) {
    // With a screen 640 high, y 100 and down 20 give 520.
    return {static_cast<float>(point.x + right), static_cast<float>(viewRect().height - point.y - down)};
}

int offeredReach(const SkillAttr& skill, HistoryActor& caster) {
    const int row = aiming::reachRowOf(skill, caster);
    return vxData->m_aAtkRange[row].count < 0 ? row : aiming::lengthenedReach(skill, caster, row);
}

std::unique_ptr<VxImage> loadMapPicture(const std::string& path) {
    std::unique_ptr<VxImage> picture(CreateLocalImageFile(path.c_str()));
    if (!picture) log("no picture %s", path.c_str());
    return picture;
}

Armature* playEffect(const char* folder, const std::string& name, const std::string& movement) {
    ArmatureDataManager* files = ArmatureDataManager::getInstance();
    // The manager keeps what it has read under the armature's name, so the file is read for the
    // first effect only. This must come before create, which looks the name up there.
    if (!files->getArmatureData(name))
        files->addArmatureFileInfo(getRespath(Fmt("%s/%s.ExportJson", folder, name).c_str(), 0, 1));
    Armature* armature = Armature::create(name);
    armature->getAnimation()->play(movement);
    return armature;
}
