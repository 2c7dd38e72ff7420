/*
 * Draws one row of the stage list and runs its countdown. init builds the parts once; show then
 * fills them for a row, asking ownerLayer for the stage and its records and vxData for name and
 * rewards. What is visible follows from the status, the stars and the team, none of which the cell
 * keeps itself. When a countdown ends, the cell calls the owner's showStatus, which draws the
 * whole list again.
 */
#include "screens/dispatch/HangUpMachineTableViewCell.h"

#include "data/HangUpRules.h"
#include "model/PassInfoTool.h"
#include "screens/campaign/Sweeps.h"
#include "screens/dispatch/HangUpMachineLayer.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kMiddle{160, 46};
constexpr Color3B kStateColor{225, 225, 225};

// Gives each goods id once with the count 1, so rewards with the ids 7, 9 and 7 come out as 7 to 1
// and 9 to 1. Only the first number of a reward is read.
std::map<int, int> rewardsOf(int warId) {
    std::map<int, int> goods;
    for (const auto& [_, reward] : vxData->m_mNetWarInfo[warId]->reward) goods[reward[0]] = 1;
    return goods;
}

} // namespace

bool HangUpMachineTableViewCell::init(HangUpMachineLayer* owner) {
    ownerLayer = owner;
    cityBg = addPicture(this, "img_ui/event/paiqian/frame_1_1.png", kMiddle);
    const float height = cityBg->getContentSize().height;
    nameLabel = addLabel(cityBg, "", {.size = 16, .color = {254, 254, 254}, .anchor = kAtTopLeft}, {14, height - 10});
    timeLabel = addLabel(cityBg, "", {.size = 16, .color = {182, 194, 224}, .anchor = kAtTopLeft}, {190, height - 10});
    addRewards();
    // Parts added later are drawn on top: the shadow darkens the frame, while the signs and the
    // selection mark lie over the shadow.
    shadowLayer = LayerColor::create({0, 0, 0, 150}, 312, 92);
    shadowLayer->setPosition(3, 1);
    addChild(shadowLayer);
    timeNow = addLabel(shadowLayer, "", {.size = 16, .color = kStateColor}, middleOf(shadowLayer));
    cantFight =
        addLabel(shadowLayer, LL("paiqiantiaojianbugou"), {.size = 16, .color = kStateColor}, middleOf(shadowLayer));
    // Bound to timeNow, so that label has to exist first.
    countdown = Countdown::on(timeNow, hoursText);
    rewardSp = addPicture(this, "img_ui/event/paiqian/sign_2_1.png", kMiddle);
    const Size sign = rewardSp->getContentSize();
    addPicture(rewardSp, "img_ui/event/paiqian/icon_3.png", {sign.width + 30, sign.height + 30}, kAtTopRight);
    doneSp = addPicture(this, "img_ui/event/paiqian/sign_1_1.png", kMiddle);
    maskSp = addPicture(this, "img_ui/event/paiqian/frame_1_2_checkbox.png", kMiddle);
    return true;
}

void HangUpMachineTableViewCell::addRewards() {
    Node* goodNode = uiAdd(cityBg, Node::create(), {13, 11}, kAtBottomLeft);
    for (int i = 0; i < std::ssize(icons); ++i) {
        // The silver is a filler until showRewards sets the stage's goods.
        icons[i] = HumbleGoodsSprite::create(kSilver, 1, 0.7f, false, true);
        uiAdd(goodNode, icons[i], {(icons[i]->getContentSize().width + 4) * static_cast<float>(i), 0}, kAtBottomLeft);
    }
    otherGood = addButton(goodNode, "otherGood", {.picture = "img_ui/event/paiqian/icon_6.png", .anchor = kAtLeft},
                          {192, 22}, [this] { openRewards(); });
    isAddSp = addPicture(goodNode, "img_ui/event/paiqian/sign_4.png", {cityBg->getContentSize().width - 26, 0},
                         kAtBottomRight);
}

void HangUpMachineTableViewCell::show(int row) {
    // All parts are set anew, since the cell may have shown another stage or status before.
    const int warId = ownerLayer->getWarId(row);
    setName(Fmt("stage%d", warId));
    nameLabel->setString(vxData->m_mNetWarInfo[warId]->name);
    showTime(warId);
    showRewards(warId);
    showShare(warId);
    showState(warId);
}

void HangUpMachineTableViewCell::showSelected(bool selected) {
    uiSetPicture(cityBg, selected ? "img_ui/event/paiqian/frame_1_2.png" : "img_ui/event/paiqian/frame_1_1.png");
    maskSp->setVisible(selected);
}

void HangUpMachineTableViewCell::showTime(int warId) {
    // Chosen but unsent generals count too, so the time changes with the choice. Nobody, as on a
    // settled stage, gives dashes.
    const auto generals = static_cast<int>(ownerLayer->getStages().getTeam(warId).size());
    const int percent = vxData->m_mVipPressTime[history->playerInfo->getVIP()];
    const std::string time = generals == 0 ? "--:--:--" : hoursText(hangUpSeconds(generals, percent));
    timeLabel->setString(Fmt("%s:%s", LL("shijian"), time));
}

void HangUpMachineTableViewCell::showRewards(int warId) {
    const GroupMap& rewards = vxData->m_mNetWarInfo[warId]->reward;
    size_t place = 0;
    // Hidden first, or a stage with two rewards would keep icons of one with four. Of six rewards
    // the first four are shown and otherGood appears; with exactly four it stays away.
    for (HumbleGoodsSprite* icon : icons) icon->setVisible(false);
    for (const auto& [_, reward] : rewards) {
        if (place == icons.size()) break;
        icons[place]->setVisible(true);
        icons[place++]->updataShow(reward[0], 1);
    }
    otherGood->setVisible(rewards.size() > icons.size());
}

void HangUpMachineTableViewCell::openRewards() {
    DJPopLayer* dialog = DJPopLayer::create();
    // The row is asked for at the tap, so the dialog fits the stage that the cell shows then.
    dialog->addGoodsListView(LL("kehuodedejiangli"), rewardsOf(ownerLayer->getWarId(getIndex())));
    dialog->setConfirmVisible();
    openScreen(dialog);
}

void HangUpMachineTableViewCell::showShare(int warId) {
    const HangUpStages& stages = ownerLayer->getStages();
    const HangUpShare share = hangUpShare(stages.getBestGrade(warId), stages.usesTicket(warId));
    isAddSp->setVisible(share != kWholeShare);
    if (share != kWholeShare)
        uiSetPicture(isAddSp,
                     share == kDoubleShare ? "img_ui/event/paiqian/sign_4.png" : "img_ui/event/paiqian/sign_5.png");
}

void HangUpMachineTableViewCell::showState(int warId) {
    const HangUpStages& stages = ownerLayer->getStages();
    const HangUpStages::Status status = stages.getStatus(warId);
    const bool isRunning = status == HangUpStages::kRunning;
    // Missing stars matter only on a free stage. So isRunning and lacksStars never hold together,
    // and of the two labels in the middle of the shadow at most one is seen.
    const bool lacksStars =
        status == HangUpStages::kFree && PassInfoTool::getInstance()->getWarStarNumByWarId(warId) < kStarsToSweep;
    doneSp->setVisible(status == HangUpStages::kSettled);
    rewardSp->setVisible(status == HangUpStages::kFinished);
    shadowLayer->setVisible(isRunning || lacksStars);
    timeNow->setVisible(isRunning);
    cantFight->setVisible(lacksStars);
    otherGood->setEnabled(status == HangUpStages::kFree && !lacksStars);
    // A tap on the signs over them is for the stage.
    for (HumbleGoodsSprite* icon : icons) icon->touchEnabled = otherGood->isEnabled();
    // Without the stop, a countdown begun for an earlier stage or status would go on in this cell.
    // At the end getStatus answers kFinished, and showStatus brings up the reward sign.
    if (isRunning)
        countdown->runUntil(stages.getEnd(warId), [this] { ownerLayer->showStatus(); });
    else
        countdown->stop();
}
