// The pictures that show a general.
#include "core/ChessFile.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"

namespace {

constexpr int kLastCopiedActor = 2988;
constexpr int kOwnSheets = 400; // from here on a sheet is one general's, with a look for each stage

int outfitImage(int heroId, int goodsId) { return vxData->m_mShiZhuangImg[heroId][goodsId]; }

int lookOf(const HistoryActor& general, int image) {
    if (image < kOwnSheets) return general.camp;
    const OccupationAttr* job = vxData->m_mOccupationAttr[general.getJobId()];
    const ActorTurn* turn = vxData->m_mActorTurn[general.actorId];
    const int stage = job && job->jobClass ? general.getJobId() - job->jobClass->jobid : 0;
    return std::clamp(stage, 0, std::max(turn ? turn->turn - 1 : 0, 0));
}

std::string sheetPath(int image, int variant, const char* kind) {
    return "img/UnitS/" + std::to_string(image) + "_" + std::to_string(variant + 1) + "_" + kind + ".png";
}

// The sheet of that variant, or the nearest one below it that there is.
std::string findSheet(const HistoryActor& general, int image, int variant, const char* kind) {
    int look = variant < 0 ? lookOf(general, image) : variant;
    while (look > 0 && !ChessFile::isFileExist(getRespath(sheetPath(image, look, kind).c_str(), 0, 0))) --look;
    return sheetPath(image, look, kind);
}

} // namespace

std::string HistoryActor::getBigFacePath() { return "img/Face/" + std::to_string(face + 1) + ".png"; }

int HistoryActor::getHistoryImageFight(bool outfit) {
    const HistoryGoods* worn = equipSlots[kOutfitSlot];
    if (!outfit || fashionState != 0 || !worn->isGoods()) return imageFight;
    const int heroId = (copyId >= 0 && copyId <= kLastCopiedActor ? copyId : actorId) + 1;
    const int shown = outfitImage(heroId, worn->getGoodsId());
    return shown > 0 ? shown : imageFight;
}

std::string HistoryActor::getActorSImgPath(const char* kind, int variant, bool) {
    return findSheet(*this, getHistoryImageFight(true), variant, kind);
}

std::string HistoryActor::getThousandActorSImgPath(const char* kind, int variant) {
    return findSheet(*this, imageFight, variant, kind);
}

std::string HistoryActor::getTowerActorSImgPath(const char* kind, int variant, bool outfit) {
    const auto worn = history->outfitGoodsMap.find(actorId + 1);
    const int shown = outfit && worn != history->outfitGoodsMap.end() ? outfitImage(worn->first, worn->second) : 0;
    return findSheet(*this, shown > 0 ? shown : imageFight, variant, kind);
}
