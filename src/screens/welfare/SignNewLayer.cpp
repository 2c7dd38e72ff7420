#include "screens/welfare/SignNewLayer.h"

#include "screens/welfare/CompleteSign.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kCalendarDays = 28, kWeekDays = 7;

const SignsInPanel<SignNewLayer> kPanel("Sign", {{kWelfareHub, kSignInEntry, kNoRequest}});

class SignElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(const SignNewLayer* owner) {
        calendar = owner;
        slot = addPicture(this, "img_ui/recharge/fuli/pannel2_2.png", {1, 1}, kAtBottomLeft);
        const Size size = slot->getContentSize();
        dayLabel = addLabel(slot, "", {.size = 12, .anchor = kAtTopLeft}, {6, size.height - 4});
        icon = uiAdd(slot, HumbleGoodsSprite::create(1, 1, 0.7f, false, false), {size.width / 2, size.height - 16},
                     kAtTop);
        nameLabel = addLabel(slot, "", {.size = 14}, {size.width / 2, 12});
        vipNode = uiAdd(slot, Node::create(), {size.width / 2 - 6, size.height - 8});
        signedMark = addPicture(slot, "img_ui/recharge/fuli/icon2_2.png", middleOf(slot));
        return true;
    }

    void show(int index) override {
        const ActiveGoods* reward = calendar->getDataByIndex(index);
        slot->setVisible(reward);
        if (!reward) return;
        dayLabel->setString(std::to_string(index + 1));
        icon->updataShow(reward->goodID, reward->count);
        const GoodsItem* item = vxData->m_mGoodsItem[reward->goodID];
        nameLabel->setString(item ? item->name : "");
        shrinkToWidth(nameLabel, slot->getContentSize().width - 6);
        showVipLevel(reward->level);
        signedMark->setVisible(calendar->isSigned(index));
    }

private:
    // From that level on the day brings twice as much.
    void showVipLevel(int level) {
        constexpr float kScale = 0.4f, kFirstDigitX = 24, kDigitStep = 9;
        vipNode->removeAllChildren();
        if (level == 0) return;
        addPicture(vipNode, "img_ui/text/text73.png", {})->setScale(kScale);
        float x = kFirstDigitX;
        for (const char digit : std::to_string(level)) {
            addPicture(vipNode, Fmt("img_ui/num/vip2_%d.png", digit - '0'), {x, 0})->setScale(kScale);
            x += kDigitStep;
        }
        addPicture(vipNode, "img_ui/sign/sign2.png", middleOf(slot) - vipNode->getPosition());
    }

    const SignNewLayer* calendar = nullptr;
    Node* slot = nullptr;
    Label* dayLabel = nullptr;
    HumbleGoodsSprite* icon = nullptr;
    Label* nameLabel = nullptr;
    Node* vipNode = nullptr;
    Node* signedMark = nullptr;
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
