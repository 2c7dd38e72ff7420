#include "screens/main_page/ActivityPackLayer.h"

#include "core/ChessSound.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "screens/main_page/CityParts.h"
#include "screens/paid_events/SysActivityLayer.h"
#include "ui/kit/Countdown.h"

namespace {

constexpr const char* kGrowthFund = "QDRMB5"; // the only pack that has its button here
constexpr Vec2 kFromUpperLeft{50, -336};      // below the lines of side buttons
constexpr float kClockY = -10;

} // namespace

bool ActivityPackLayer::init() {
    if (!YxLayer::init()) return false;
    setSwallow(false);
    updateState();
    // The fund may be bought while the city is open.
    const auto changed = [this](EventCustom*) { updateState(); };
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create("GameMainPage_updatePosition", changed), this);
    return true;
}

void ActivityPackLayer::onEnter() {
    YxLayer::onEnter();
    history->addMoneyShow(this);
}

void ActivityPackLayer::onExit() {
    YxLayer::onExit();
    history->removeMonyShow(this);
}

void ActivityPackLayer::initControl() {
    const ActivityData* pack = vxData->m_mActivityData[kGrowthFund];
    if (!pack || pack->goods.empty() || receivedPacks.count(pack->id) == 0 || isPaidOut(*pack)) return;
    const std::string number = pack->img >= 1 ? std::to_string(pack->img) : "";
    const Vec2 place = Vec2(0, Director::getInstance()->getVisibleSize().height) + kFromUpperLeft;
    PictureButton* item =
        addButton(this, pack->id, {.picture = "img_ui/main/menu_activity" + number + ".png", .sound = kBackSound},
                  place, [this, id = pack->id] { callBackClick(id); });
    button = item;
    redPoint = addRedPoint(item, false);
    addCountdown(item);
}

void ActivityPackLayer::addCountdown(Node* item) {
    Sprite* background = addClock(item, kClockY);
    const int left = history->playerInfo->getczjjTime();
    background->setVisible(left > 0);
    clock = background;
    Label* text = addClockText(background, daysText(left));
    schedule(
        "time",
        [text](float) {
            const int rest = history->playerInfo->getczjjTime() - 1;
            history->playerInfo->setczjjTime(rest);
            text->setString(daysText(rest));
        },
        1);
}

bool ActivityPackLayer::isPaidOut(const ActivityData& pack) const {
    const auto received = receivedPacks.find(pack.id);
    return received != receivedPacks.end() &&
           std::all_of(pack.goods.begin(), pack.goods.end(),
                       [&](const auto& reward) { return received->second.count(reward.second["condition"]) != 0; });
}

// The time is that of the offer: who has bought the pack no longer sees it.
void ActivityPackLayer::updateState() {
    receivedPacks = history->playerInfo->conditionalPackages;
    if (!button) initControl();
    if (!button) return;
    if (isPaidOut(*vxData->m_mActivityData[kGrowthFund])) button->setVisible(false);
    if (receivedPacks.count(kGrowthFund)) clock->setVisible(false);
}

void ActivityPackLayer::updateMoneyShow(std::string key) {
    if (key == "AllRedPointShow" && redPoint) redPoint->setVisible(true);
}

void ActivityPackLayer::callBackClick(const std::string& packId) {
    openScreen(SysActivityLayer::create(this, packId));
    redPoint->setVisible(false);
}
