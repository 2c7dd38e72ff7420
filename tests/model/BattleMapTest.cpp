/*
 * Checks what History knows of the battlefield: loading terrain, scrolling, finding a free cell
 * and the cost of barriers. The tests write straight into the shared history and read its fields
 * back, so whatever they add to it must be taken out again. Scrolling is counted in points, 60 to
 * a cell; everything else in cells.
 */
#include "battle/view/MapElem.h"
#include "core/ChessViewTool.h"
#include "tests/model/ModelTest.h"

namespace {

class BattleMap : public ModelTest {
protected:
    using Cell = std::pair<unsigned short, unsigned short>;

    // Done in the destructor, so the barriers leave the shared history even when an assertion has
    // ended the test early.
    ~BattleMap() override { history->mapElems.removeAllElements(); }
};

TEST_F(BattleMap, AnswersItsTerrain) {
    history->GenerateMapArray(0);
    EXPECT_EQ(history->mapWidth, 22);
    EXPECT_EQ(history->mapHeight, 13);
    EXPECT_EQ(history->terrainGrid[0][0], 2);   // woods
    // The row comes first: this is x 19, y 6 on a map 22 wide and 13 high.
    EXPECT_EQ(history->terrainGrid[6][19], 16); // the road
    EXPECT_EQ(history->terrainGrid[3][8], 23);
    EXPECT_EQ(history->fogGrid[12][19], 0);
    setLogSink([](const std::string&) {});
    history->GenerateMapArray(998);
    setLogSink(nullptr);
    EXPECT_EQ(history->mapWidth * history->mapHeight, 0);
    EXPECT_TRUE(history->terrainGrid.empty());
}

TEST_F(BattleMap, ScrollsNoFurtherThanNeeded) {
    ChessViewTool::getInstance()->setScreenFullSize();
    const int width = static_cast<int>(ChessViewTool::getInstance()->getScreenSize().width);
    history->mapWidth = history->mapHeight = 40;
    history->mapScrollX = 600;
    // The cases build on each other, as each starts from the scroll that the last one left. At 600
    // the first visible cell is 10. Cell 11 has its neighbour 10 in view, so nothing moves; cell
    // 10 needs cell 9, at 9 * 60 = 540. Cell 25 is still in view after 39 and changes nothing.
    const struct {
        int x, scroll;
    } cases[] = {
        {11, 600}, // the cell before it is just on the screen
        {10, 540},
        {0, 0},
        {39, 40 * 60 - width}, // the map's end
        {25, 40 * 60 - width},
    };
    for (const auto& c : cases) {
        history->CheckPos(c.x, 5);
        EXPECT_EQ(history->mapScrollX, c.scroll) << c.x;
    }
    history->CenterPos(20, 20);
    // The middle of cell 20 lies at 1230, and half a screen to its left the view begins.
    EXPECT_EQ(history->mapScrollX, 20 * 60 + 30 - width / 2);
    // Three cells are 180 wide, less than the screen, so the scroll must stop at 0 and not turn
    // negative.
    history->mapWidth = 3;
    history->CenterPos(2, 2);
    EXPECT_EQ(history->mapScrollX, 0);
}

TEST_F(BattleMap, FindsTheNearestFreeCell) {
    drawMap({
        ".....",
        ".###.",
        ".###.",
        ".###.",
        ".....",
    });
    HistoryActor& walker = field(1, 0, 2, 2);
    unsigned short x = 2, y = 2;
    history->FindNearestBlackPosInit(&walker, x, y); // he himself is not in his way
    EXPECT_EQ(Cell(x, y), Cell(2, 2));
    // Without Init his own cell counts as taken. Four open cells lie two steps away, at (2,0),
    // (2,4), (0,2) and (4,2); the top one is preferred, and the bottom one once somebody stands on
    // the top.
    history->FindNearestBlackPos(&walker, x, y);
    EXPECT_EQ(Cell(x, y), Cell(2, 0));
    field(2, 2, 2, 0);
    x = y = 2;
    history->FindNearestBlackPos(&walker, x, y);
    EXPECT_EQ(Cell(x, y), Cell(2, 4));
    x = 9;
    history->FindNearestBlackPos(&walker, x, y);
    EXPECT_EQ(x, 9); // off the map
}

TEST_F(BattleMap, BarriersCostWhatTheirTerrainCosts) {
    const short job = static_cast<short>(fresh(1).getJobId());
    auto* element = new MapElem(3, 4);
    history->mapElems.addElement(element);
    element->terrainKind = 0;
    EXPECT_FALSE(history->HasElem(3, 4, job));
    EXPECT_EQ(history->getBarrierMoveSpend(job, 3, 4), vxData->m_ppJobWalk[job][0]);
    // Cost 0 comes with HasElem being true here, so it must not be read as a free step.
    for (const int terrain : {15, 200}) { // a wall, and nothing known
        element->terrainKind = terrain;
        EXPECT_TRUE(history->HasElem(3, 4, job));
        EXPECT_EQ(history->getBarrierMoveSpend(job, 3, 4), 0);
    }
    EXPECT_FALSE(history->HasElem(4, 4, job));
}

} // namespace
