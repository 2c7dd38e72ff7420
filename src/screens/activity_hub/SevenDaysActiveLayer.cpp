#include "screens/activity_hub/SevenDaysActiveLayer.h"

#include "core/Lookup.h"
#include "screens/activity_hub/ClaimCell.h"
#include "screens/activity_hub/PanelBanner.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kDay{594, 80};

class SevenDayCell : public ClaimCell {
public:
    using ClaimCell::init;
    bool init(SevenDaysActiveLayer* owner) {
        panel = owner;
        Sprite* ground = addPicture(this, "img_ui/recharge/cont_15.png", {kDay.width / 2, kDay.height / 2});
        const float middle = middleOf(ground).y;
        const Label* word =
            addLabel(ground, LL("ditian"), {.size = 20, .color = {136, 146, 173}, .anchor = kAtLeft}, {35, middle});
        number = addLabel(ground, "", {.size = 22, .color = {255, 255, 166}}, {35 + middleOf(word).x, middle});
        return init(ground, {176, middle}, [this] { panel->claim(getIndex()); });
    }

    void show(int index) override {
        const ActiveElemGoodsData& day = panel->getDay(index);
        setName(Fmt("day%d", day.gid));
        number->setString(std::to_string(day.gid));
        showReward(day.goods, panel->isReceived(day)  ? State::received
                              : panel->isReached(day) ? State::claimable
                                                      : State::locked);
    }

private:
    SevenDaysActiveLayer* panel = nullptr;
    Label* number = nullptr;
};

const SignsInPanel<SevenDaysActiveLayer> kPanel("SevenDaysLayer", {{kBothHubs, ActivityType::signInDays, kNoRequest}});

} // namespace

bool SevenDaysActiveLayer::init() {
    if (!ListLayer::init()) return false;
    timeLeft = addBannerTime(addPanelBanner(this, "img_ui/recharge/text_18.png"));
    addList(this, {.view = {kDay.width, 262}, .cell = kDay}, {11, 8});
    return true;
}

ListCell* SevenDaysActiveLayer::makeCell() { return createRef<SevenDayCell>(this); }

bool SevenDaysActiveLayer::isReached(const ActiveElemGoodsData& day) const {
    return entryOf(history->playerInfo->activitySignCounts, entry->activeId) >= day.price;
}

void SevenDaysActiveLayer::refresh(ActiveElemData& shown, const HubState& state) {
    entry = &shown;
    countToClaimEnd(timeLeft, shown);
    state.keepsPlace ? reloadKeepingPlace() : reloadFromStart();
    tellClaimable();
}

void SevenDaysActiveLayer::claimed(int, const Json::Value&) {
    reloadKeepingPlace();
    tellClaimable();
}

void SevenDaysActiveLayer::tellClaimable() {
    host->setClaimable(std::ranges::any_of(
        entry->rows, [this](const ActiveElemGoodsData& day) { return !isReceived(day) && isReached(day); }));
}
