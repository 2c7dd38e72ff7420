#include "screens/welfare/SignDay.h"

#include "data/GameIds.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

// Days from their VIP level on bring twice as much. The server pays so, but lists them plain.
std::vector<ActiveGoods> calendarOf(const Json::Value& days) {
    std::vector<ActiveGoods> calendar;
    for (const Json::Value& day : jsonNumbered(days)) {
        const int vip = jsonInt(day, "vip");
        const int times = vip != 0 && history->playerInfo->getVIP() >= vip ? 2 : 1;
        calendar.push_back({.goodID = jsonInt(day, "goodID"), .count = jsonCount(day, "count") * times, .level = vip});
    }
    return calendar;
}

} // namespace

ActiveElemData readSignIn(const Json::Value& result) {
    ActiveElemData entry;
    entry.type = ActivityType::signIn;
    entry.titleStr = LL("qiandaofuli");
    entry.num = jsonCount(result, "signNum");
    entry.calendar = calendarOf(jsonMember(result, "dicSign"));
    const Json::Value& today = jsonMember(result, "today");
    if (today.isArray())
        for (const Json::Value& goods : today)
            if (const int id = jsonInt(goods, "goodID"); id > 0)
                entry.today.push_back({.goodID = id, .count = jsonCount(goods, "count")});
    return entry;
}

bool SignDay::init(const SignDayLook& look) {
    countsOnRight = look.countsOnRight;
    slot = addPicture(this, look.ground, {}, kAtBottomLeft);
    const Size size = slot->getContentSize();
    dayLabel = addLabel(slot, "", {.size = 12, .anchor = kAtTopLeft}, {6, size.height - 4});
    icon = uiAdd(slot, HumbleGoodsSprite::create(1, 1, 0.7f, false, false), {size.width / 2, size.height - 16}, kAtTop);
    nameLabel = addLabel(slot, "", {.size = 14}, {size.width / 2, 12});
    vipNode = uiAdd(slot, Node::create(), {size.width / 2 - 6, size.height - 8});
    signedMark = addPicture(slot, look.signedMark, middleOf(slot));
    return Node::init();
}

void SignDay::show(int number, const ActiveGoods& reward, bool isSigned) {
    dayLabel->setString(std::to_string(number));
    const bool isBalance = reward.goodID >= kGold && reward.goodID <= kArenaCoin;
    if (countsOnRight && !isBalance) icon->setNumLabOnTheRight();
    icon->updataShow(reward.goodID, reward.count);
    const GoodsItem* item = vxData->m_mGoodsItem[reward.goodID];
    nameLabel->setString(item ? item->name : "");
    shrinkToWidth(nameLabel, slot->getContentSize().width - 6);
    showVipLevel(reward.level);
    signedMark->setVisible(isSigned);
}

// From that level on the day brings twice as much.
void SignDay::showVipLevel(int level) {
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
