// The sheets from which the generals are painted on the battle map.
#include "core/ChessFile.h"
#include "core/VxImage.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/UnitColour.h"

namespace {

// Each kind is a key of unitSheets and also goes into the path of the picture.
constexpr const char* kSheets[] = {"mov", "atk", "spc"};
constexpr int kSlotsOfImage = 8; // so that the colours fit between two images
constexpr int kColours = 7;

} // namespace

// Variants count from 1 and colours from 0: variant 3 gives colour 2. Outside 1 to 7 the result is
// -1, no colour of his own.
int ownColourOf(const HistoryActor& general) {
    return general.imageVariant >= 1 && general.imageVariant <= kColours ? general.imageVariant - 1 : -1;
}

// His own colour comes before everything else. Next, a general with control rounds left is shown
// in the enemy's colour whatever his camp, and only then does the camp decide.
int colourOf(const HistoryActor& general) {
    const int own = ownColourOf(general);
    if (own >= 0) return own;
    return general.controlRounds > 0 ? kEnemyCamp : std::clamp<int>(general.camp, kOwnCamp, kEnemyCamp);
}

// The first slot of his image: image 12 starts at 96, and the colour added to it has to stay below
// 8 or it would reach the slots of image 13. An unknown general gives 0.
int History::getBattleActorImageId(short actorId) {
    const auto found = actorMap.find(actorId);
    return found == actorMap.end() ? 0 : found->second->getHistoryImageFight(true) * kSlotsOfImage;
}

// In the colour that he has now.
void History::LoadBattleActorImage(short actorId) {
    const auto found = actorMap.find(actorId);
    if (found == actorMap.end()) return;
    HistoryActor& general = *found->second;
    loadSheets(&general, isColoured(general) ? colourOf(general) : ownColourOf(general),
               getBattleActorImageId(actorId) + sheetColourOf(general));
}

void History::loadSheets(HistoryActor* general, int variant, int slot) {
    for (const char* kind : kSheets) {
        // A reference into the map, so that the new sheet lands in it; a slot asked for the first
        // time starts as null.
        VxImage*& sheet = unitSheets[kind][slot];
        // Generals who share image and colour share the sheet, unless this one's image has
        // changed, which forces a reload.
        if (sheet && !general->imageChanged) continue;
        delete sheet;
        sheet = VxImage::CreateByFileName(general->getActorSImgPath(kind, variant, true).c_str(), 0);
    }
}

// The map owns the sheets, so pointers taken from it earlier must not be used after this.
void History::clearSImage() {
    for (const auto& [kind, sheets] : unitSheets)
        for (const auto& [slot, sheet] : sheets) delete sheet;
    unitSheets.clear();
}

VxImage* History::GetActorScaleImage(short actorId, const char* kind, float scale) {
    const auto found = actorMap.find(actorId);
    if (found == actorMap.end()) return nullptr;
    return CreateScaleImage(found->second->getActorSImgPath(kind, -1, true).c_str(), scale, 0);
}

// Steps down until a picture exists: variant 3 tries the names with 4, 3 and 2, then returns the
// one with 1 without looking for it. An unknown job gives an empty path.
std::string History::getActorSImgPathByJobId(const char* kind, int jobIndex, int variant) {
    if (!vxData->m_mOccupationAttr[jobIndex]) return "";
    const std::string image = "img/UnitS/" + std::to_string(vxData->m_pJobImgIds[jobIndex]) + "_";
    const auto path = [&] { return image + std::to_string(variant + 1) + "_" + kind + ".png"; };
    while (variant > 0 && !ChessFile::isFileExist(getRespath(path().c_str(), 0, 0))) --variant;
    return path();
}
