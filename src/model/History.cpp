#include "model/History.h"

#include "data/ChessData.h"

History* history = new History;

Texture2D* History::getGoodsTexture(int goodsId) {
    return Director::getInstance()->getTextureCache()->addImage(vxData->getItemImgTexture(goodsId));
}
