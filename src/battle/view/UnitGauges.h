#pragma once

#include "core/Geometry.h"

class BattleActor;
class DBufferGraphics;
class VxImage;

// What is read off one unit: his HP and MP bars, the chances of the action that is being chosen,
// and his shields. Bars are painted; figures are labels on the screen's map layer, each made
// when it is first needed.
class UnitGauges {
public:
    explicit UnitGauges(BattleActor& unit);
    ~UnitGauges();

    // The HP bar of a standing unit, if his side shows them now.
    void paintAtRest(DBufferGraphics* g) const;
    // The same while a target is chosen, with what he would lose or gain.
    void paintPreview(DBufferGraphics* g) const;
    // The bars run by the unit's figures, which are cut to what he can lose or gain.
    void DrawBarGainText(DBufferGraphics* g, bool withMp);
    void forgetChange() { hpChange = mpChange = {}; }

    void showRates(bool isChoice, bool withSkill);
    void paintShields(DBufferGraphics* g);
    void hideLabels();

private:
    struct Pictures;

    // The figures float up in one frame, but the bar needs four, and must then stay until the
    // general's own value has followed.
    struct Change {
        int from = 0;
        int by = 0;
    };

    struct Figure {
        Weak<Label> label;
        int value = 0;
    };
    enum FigureKind { kHitRate, kSecondRate, kShields, kTimes, kFigures };

    const VxImage* getHpBarImage() const;
    int shownValue(Change& change, int& figure, int current, int maximum) const;
    void show(FigureKind kind, bool shown, int value);

    BattleActor& unit;
    HistoryActor& general;
    std::shared_ptr<const Pictures> pictures; // all units have the same
    int barSide = -1;                         // the camp that shows its bars; -1: whose turn it is
    Change hpChange, mpChange;
    Figure figures[kFigures];
};
