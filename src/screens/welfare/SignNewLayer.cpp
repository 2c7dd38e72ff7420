#include "screens/welfare/SignNewLayer.h"

#include "screens/welfare/CompleteSign.h"
#include "screens/welfare/SignDay.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kCalendarDays = 28, kWeekDays = 7;

const SignsInPanel<SignNewLayer> kPanel("Sign", {{kWelfareHub, ActivityType::signIn, kNoRequest}});

class SignElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(const SignNewLayer* owner) {
        calendar = owner;
        day = uiAdd(this,
                    SignDay::create({.ground = "img_ui/recharge/fuli/pannel2_2.png",
                                     .signedMark = "img_ui/recharge/fuli/icon2_2.png"}),
                    {1, 1});
        return true;
    }
    void show(int index) override {
        const ActiveGoods* reward = calendar->getDataByIndex(index);
        day->setVisible(reward);
        if (reward) day->show(index + 1, *reward, calendar->isSigned(index));
    }

private:
    const SignNewLayer* calendar = nullptr;
    SignDay* day = nullptr;
};

} // namespace

bool SignNewLayer::init() {
    if (!ListLayer::init()) return false;
    addPicture(this, "img_ui/recharge/fuli/pannel2_1.png", {0, 260}, kAtBottomLeft);
    addList(this, {.view = {614, 258}, .cell = {88, 88}, .columns = kWeekDays});
    return true;
}

void SignNewLayer::refresh(ActiveElemData& shown, const HubState&) {
    entry = &shown;
    reloadKeepingPlace();
    const std::vector<ActiveGoods> today = std::exchange(shown.today, {});
    if (today.empty()) return;
    openScreen(CompleteSign::create(today.front().goodID, today.front().count));
    history->updateMoneyShow("AllRedPointShow");
}

int SignNewLayer::itemCount() const { return entry ? kCalendarDays : 0; }

ListCell* SignNewLayer::makeCell() { return createRef<SignElemCell>(this); }

const ActiveGoods* SignNewLayer::getDataByIndex(int day) const {
    if (day < 0 || day >= std::ssize(entry->calendar)) return nullptr;
    const ActiveGoods& reward = entry->calendar[day];
    return reward.goodID != 0 && reward.count != 0 ? &reward : nullptr;
}

bool SignNewLayer::isSigned(int day) const { return day < entry->num % kCalendarDays; }
