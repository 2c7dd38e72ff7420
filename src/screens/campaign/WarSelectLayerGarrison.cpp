// The row of the chapter's garrison.
#include "screens/campaign/WarSelectLayer.h"

#include "model/PassInfoTool.h"
#include "screens/campaign/ActorStationSelectLayer.h"
#include "screens/campaign/Garrisons.h"
#include "screens/campaign/WarSelectMap.h"
#include "ui/kit/Kit.h"

namespace {

// Drawn by loadStation while the chapter is locked; refreshStationList uses the other picture for
// a free place once it is unlocked.
constexpr const char* kLockedSlot = "img_ui/dispatch/0_0008_icon11.png";
constexpr const char* kEmptySlot = "img_ui/dispatch/dispatch_bg5_1.png";

// An empty path leaves it blank, and answers null.
Sprite* fillSlot(Node* slot, const std::string& picture) {
    // Pictures go into the slot's "node" child, so emptying it leaves the rest of the slot's
    // layout alone.
    Node* holder = slot->getChildByName("node");
    holder->removeAllChildren();
    return picture.empty() ? nullptr : addPicture(holder, picture, middleOf(slot));
}

void showFace(Node* slot, HistoryActor* general) {
    Sprite* face = fillSlot(slot, general ? general->getBigFacePath() : "");
    if (!face) return;
    face->setName("face");
    // Cuts a square of 96 by 96 out of the big portrait, which the scale then shows as 48 by 48.
    face->setTextureRect({94, 36, 96, 96});
    face->setScale(0.5f);
}

} // namespace

// Builds the row anew: one clone of slotTemplate for each of the record's hid_num places, kept in
// stationSlots in the same order, so that refreshStationList can pair slot i with general i.
// Without a record the row stays empty.
void WarSelectLayer::loadStation() {
    stationList->removeAllItems();
    stationSlots.clear();
    const NetMapName* record = chapters.chapterRecords[chapterIndex + 1];
    // A single stage with 0 stars keeps the whole row locked. An empty stageList passes the test,
    // but a missing record or map does not.
    stationsUnlocked = record && chapterMap && std::ranges::all_of(chapterMap->stageList, [](const auto& stage) {
                           return PassInfoTool::getInstance()->getWarStarNumByWarId(stage.second) > 0;
                       });
    for (int i = 0; record && i < record->hid_num; ++i) {
        Widget* slot = slotTemplate->clone();
        slot->setVisible(true);
        slot->setName(Fmt("station%d", i));
        if (!stationsUnlocked) fillSlot(slot, kLockedSlot);
        // The flag is read at the tap, not when the slot is built.
        addBtnEvent(slot, [this] { stationsUnlocked ? showStationChooseLayer() : toast(LL("bunengzhuzha")); });
        stationList->pushBackCustomItem(slot);
        stationSlots.push_back(slot);
    }
    refreshStationList();
}

void WarSelectLayer::refreshStationList() {
    // The locks that loadStation drew stay in place. Past this line the record exists, because
    // loadStation sets the flag only when it found one.
    if (!stationsUnlocked) return coinGainText->setString(LL("wujiangzhuzha"));
    PlayerInfo* player = history->playerInfo;
    const int mapId = chapters.chapterRecords[chapterIndex + 1]->mapid;
    const std::vector<int>& garrison = player->stationActors[mapId];
    for (size_t i = 0; i < stationSlots.size(); ++i) {
        // With 3 slots and 2 stationed generals, slots 0 and 1 get faces and slot 2 the empty
        // picture.
        if (i < garrison.size())
            showFace(stationSlots[i], stationedGeneral(garrison[i]));
        else
            fillSlot(stationSlots[i], kEmptySlot);
    }
    // Comes before the text, which reads this map's entry in stationGains.
    player->refreshMapStationCoinGain(mapId);
    coinGainText->setString(garrisonIncomeText(player->stationGains[mapId]));
}

void WarSelectLayer::showStationChooseLayer() {
    if (auto* picker = ActorStationSelectLayer::create(chapters.chapterRecords[chapterIndex + 1])) addChild(picker);
}
