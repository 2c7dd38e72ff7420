// The stage selection's star boxes, and its way to the awards for cleared chapters.
#include "screens/campaign/WarSelectLayer.h"

#include "model/PassInfoTool.h"
#include "screens/campaign/StageAwards.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/WarGetItemsLayer.h"
#include "screens/welfare/AccumulateShowReward.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kStarsPerBox = 6;
constexpr Vec2 kBoxPointBeyondCorner{7, 14};
constexpr Vec2 kRewardPointPlace{50, 55};

// Box 0 asks for 6 stars, box 1 for 12 and box 2 for 18. The same number identifies a box in the
// received record and in the request to the server.
int starsForBox(int box) { return (box + 1) * kStarsPerBox; }
int starsOfMap(int mapId) { return PassInfoTool::getInstance()->getMapAllPassWarStar(mapId); }

} // namespace

void WarSelectLayer::initStarBoxes() {
    starPanel = bg->getChildByName("img_getItems");
    for (int i = 0; i < kStarBoxes; ++i) {
        StarBox& box = starBoxes[i];
        // The layout counts its boxes from 1, the code from 0.
        box.closed = starPanel->getChildByName<Widget>(Fmt("btn_%d", i + 1));
        box.opened = starPanel->getChildByName(Fmt("btn_un_%d", i + 1));
        const Node* mark = starPanel->getChildByName(Fmt("img_star_icon_%d", i + 1));
        mark->getChildByName<Text>("Text_1")->enableOutline(Color4B::BLACK, 1);
        const Size size = box.closed->getContentSize();
        // As a child of the closed box the red point vanishes with it when the box is shown as
        // opened.
        box.redPoint =
            uiAdd(box.closed, redPoints.play(), Vec2(size.width, size.height) + kBoxPointBeyondCorner, kAtTopRight);
        box.redPoint->setName("red_point");
        addBtnEvent(box.closed, [this, i] { previewStarBox(i); });
    }
}

void WarSelectLayer::reloadGetItems() {
    starPanel->setVisible(mode == kNormalTab);
    if (mode != kNormalTab) return;
    const int most = starsForBox(kStarBoxes - 1);
    // Stars beyond the last box's need are cut off, so the bar ends at 100 percent. With three
    // boxes the most is 18, and 9 stars fill half of it.
    const int stars = std::min(starsOfMap(shownMapId()), most);
    starPanel->getChildByName("img_jd")->getChildByName<LoadingBar>("load_jd")->setPercent(100.0f * stars / most);
    starPanel->getChildByName<Text>("tex_star")->setString(std::to_string(stars));
    const std::map<int, int> received = PassInfoTool::getInstance()->getWarStarItemRecord(shownMapId());
    for (int i = 0; i < kStarBoxes; ++i) {
        // The record is searched by the box's star count, 6 for the first, and not by its index.
        const bool isOpened = received.count(starsForBox(i)) != 0;
        starBoxes[i].closed->setVisible(!isOpened);
        starBoxes[i].opened->setVisible(isOpened);
        // Marks a box that is earned but not yet taken: with 13 stars and the first box taken,
        // only the second one gets the point.
        starBoxes[i].redPoint->setVisible(!isOpened && stars >= starsForBox(i));
    }
}

void WarSelectLayer::previewStarBox(int box) {
    const NetMapName* map = vxData->m_mNetMapName[shownMapId()];
    if (!map) return;
    // Remembered for getItemViewTouch, which has no box of its own to go by and claims the one
    // previewed last.
    boxStars = starsForBox(box);
    const GroupMap* const contents[kStarBoxes] = {&map->reward1, &map->reward2, &map->reward3};
    std::map<int, int> goods;
    // Each reward is a pair of goods id and count. Should an id occur twice, the later count
    // replaces the earlier one.
    for (const auto& [place, reward] : *contents[box]) goods[reward[0]] = reward[1];
    openScreen(AccumulateShowReward::create(goods, true, starsOfMap(map->mapid) < boxStars));
}

void WarSelectLayer::getItemViewTouch() {
    // The stars are counted again at the claim, against the box that previewStarBox stored.
    if (starsOfMap(shownMapId()) < boxStars) return toast(LL("xjtjbmz"));
    SendGetItemsNetRequest(shownMapId(), boxStars);
}

void WarSelectLayer::SendGetItemsNetRequest(int mapId, int star) {
    // The map and stars are captured by value, so the reply is booked for the box that was asked
    // for, even if another chapter is shown by then.
    const auto opened = [this, mapId, star](const Json::Value& result) {
        openScreen(TakeGoodsLayer::create(this, bookStageRewards(result, "CampaignLayer"), false));
        // Has to precede reloadGetItems, which reads this record to decide which boxes stand open.
        PassInfoTool::getInstance()->addWarStarItemRecord(mapId, star);
        reloadGetItems();
    };
    ITools::getInstance()->call("warWorldTreasureBox", NetForm::ofPlayer().add("mapID", mapId).add("star", star), this,
                                opened);
}

void WarSelectLayer::initRewardBoxButton() {
    rewardBoxButton = bg->getChildByName<ImageView>("btn_get_item");
    addBtnEvent(rewardBoxButton, ButtonClickEffect::NONE, [this] { openScreen(WarGetItemsLayer::create(mode)); });
    // The click effect is off for this button, so the scaling is what answers the press.
    scaleWhilePressed(rewardBoxButton, rewardBoxButton);
    uiAdd(rewardBoxButton, redPoints.play(), kRewardPointPlace)->setName("red_point");
}

void WarSelectLayer::redPointShow() {
    bool isWaiting = false;
    // One claimable stage is enough, and the rest are then no longer asked. Without awards for
    // this mode the point is hidden.
    if (const WarGetItemAwardData* awards = vxData->m_mWarGetItemAward[mode])
        for (const auto& [place, stage] : awards->stages) isWaiting = isWaiting || hasAwardToClaim(*stage);
    rewardBoxButton->getChildByName("red_point")->setVisible(isWaiting);
}
