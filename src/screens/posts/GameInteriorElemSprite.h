#pragma once

#include "screens/posts/GameInteriorElemData.h"

// The icon of a line of research, with its level below: one for each line on the grid, and a
// large one beside the description.
class GameInteriorElemSprite : public Sprite {
public:
    enum Size { kOfGrid = 48, kLarge = 60 };

    // On the grid it stands where the table has it, and shows whether its line is still locked.
    static GameInteriorElemSprite* create(const GameInteriorElemData& line, bool onGrid, Size size) {
        return createRef<GameInteriorElemSprite>(line, onGrid, size);
    }
    using Sprite::init;
    bool init(const GameInteriorElemData& line, bool onGrid, Size size);

    void updateShow(const GameInteriorElemData& line);
    void setSelectSpVisible(bool visible) { selectSp->setVisible(visible); }

private:
    void initShowElem(Size size);

    bool isOnGrid = false;
    Sprite* imgSp = nullptr;
    Sprite* lockSp = nullptr;
    Sprite* selectSp = nullptr;
    Label* numLab = nullptr;
};
