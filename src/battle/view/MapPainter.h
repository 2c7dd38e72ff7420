#pragma once

#include "battle/view/BattleScreen.h"

class VxImage;

// Paints one frame of the battle for its screen: the map, what lies on its cells, the ranges of
// the controller's present state, the units and the fog. A picture that is missing is left out.
class MapPainter {
public:
    explicit MapPainter(BattleScreen& screen);
    ~MapPainter();

    void paint(DBufferGraphics* graphics);

private:
    using Picture = std::unique_ptr<VxImage>;

    void paintBG();
    void paintMapElem();
    void paintRanges();
    void paintMoveRegion(bool waysOnly);
    void paintAttackRegion();
    void paintSkillRange(const SkillAttr& skill);
    void paintAttackArea();
    void paintAttackGainRegion();
    void paintOnlineMoveRegion();
    void paintOnlineAttackRegion();
    void paintBlinking();
    void paintActor();
    void paintBossIcon();
    void paintActionGain();
    void paintSkillArea(const SkillAttr& skill);
    void paintDenseFogRegion();

    const Picture& wayPicture() const;
    void cover(const Picture& picture, DPoint cell);
    void cover(const Picture& picture, const RangeData& range, DPoint around, int skipped = 0);
    void cover(const Picture& picture, const BattleScreen::CellSet& offsets, DPoint around = {});
    void coverAllButGeneral(const Picture& picture);

    BattleScreen& screen;
    BattleControler& controler;

    // Of the frame that is being painted.
    DBufferGraphics* g = nullptr;
    HistoryActor* general = nullptr; // the current one, or null
    DPoint home;                     // his cell

    Picture cursor, ownWay, otherWay, attack, skillRange, area, target, pincerTarget, regionMark, boss;
    std::vector<Picture> fog; // by the number in the fog grid
};
