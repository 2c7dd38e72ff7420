/*
 * Fits the design size to the device's frame and passes the result on to the painted screens.
 * computeFullSize has to run before setScreenFullSize, which copies its result.
 */
#include "core/ChessViewTool.h"

#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "core/DBufferGraphics.h"

ChessViewTool* ChessViewTool::s_instance = nullptr;

ChessViewTool* ChessViewTool::getInstance() {
    if (!s_instance) s_instance = new ChessViewTool;
    return s_instance;
}

// One side only ever grows: a frame of 2400 x 1080 gives 1200 x 540, one of 1024 x 768 gives 960 x
// 720.
void ChessViewTool::computeFullSize(float frameWidth, float frameHeight) {
    const float frame = frameHeight / frameWidth;
    const float design = designSize.height / designSize.width;
    fullSize = frame > design ? DSizeF(designSize.width, designSize.height * (frame / design))
                              : DSizeF(designSize.width * (design / frame), designSize.height);
}

void ChessViewTool::setScreenFullSize() {
    screenSize = fullSize;
    if (ChessApplication* application = ChessApplication::getInstance()) {
        application->setChessLayerPointX(0);
        application->setChessLayerPointY(0);
    }
    setScreenSize(fullSize.width, fullSize.height);
}

// The size is ignored, and without a frame buffer nothing happens.
void ChessViewTool::setScreenSize(float, float) {
    if (DBufferGraphics* graphics = Chess::getInstance()->getGraphics()) graphics->resetClip();
}

DPointF ChessViewTool::screen2GL(const DPointF& point) const { return Director::getInstance()->convertToGL(point); }

// Turning the y axis over swaps the edges, so the new origin comes from getTop.
DRectF ChessViewTool::screen2GL(const DRectF& rect) const {
    const DPointF origin = screen2GL(DPointF(rect.x, rect.getTop()));
    return {origin.x, origin.y, rect.width, rect.height};
}
