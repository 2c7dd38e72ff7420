/*
 * Builds one row of the achievement list and fills it from the table's data. init creates the
 * pictures, labels and button with placeholder contents, and show later puts a particular row into
 * them, so what depends on the row belongs in show. The row's state and progress come from the
 * owning table, while the texts, target and rewards come from the step that the row points to. A
 * press on the button goes back to the table with the row's index.
 */
#include "screens/achievements/AchievementCell.h"

#include "core/Fmt.h"
#include "data/ChessData.h"
#include "screens/achievements/AchievementTableView.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kOutline{0, 0, 0, 150};
constexpr Color3B kNameColor{255, 255, 166}, kSecretColor{255, 122, 0};
constexpr float kTextX = 82, kButtonX = 634;

std::string iconPicture(int number) { return Fmt("img/achievement/%d.png", number); }

} // namespace

bool AchievementCell::init(AchievementTableView* list) {
    if (!ListCell::init()) return false;
    owner = list;
    Sprite* ground = addPicture(this, "img_ui/bg/bg21.png", {356, 54});
    addCentred(ground, uiPicture("img_ui/bg/shadow1.png"));
    const float middle = middleOf(ground).y;
    icon = addPicture(ground, iconPicture(1), {42, middle});
    icon->setScale(0.8f);
    addPicture(ground, "img_ui/bg_frame/se_frame60.png", {42, middle});
    nameLabel = addLabel(ground, "", {.outline = kOutline, .anchor = kAtTopLeft}, {kTextX, 95});
    infoLabel =
        addLabel(ground, "", {.size = 16, .outline = kOutline, .anchor = kAtTopLeft, .width = 310}, {kTextX, 66});
    addProgress(ground);
    addReward(ground);
    // The index is asked for at the press and not stored in the closure, since the cell is built
    // before it knows its row.
    receiveButton = addButton(ground, "menuItem",
                              {.picture = "img_ui/button/button8.png", .disabledPicture = "img_ui/button/button7.png"},
                              {kButtonX, middle}, [this] { owner->clickReceiveCallBack(getIndex()); });
    receivedStamp = addPicture(ground, "img_ui/text/text70.png", {kButtonX, middle});
    receivedStamp->setName("receivedSp");
    return true;
}

void AchievementCell::addProgress(Node* ground) {
    Sprite* trough = addPicture(ground, "img_ui/bar/bar_bg6.png", {kTextX, 30}, kAtTopLeft);
    // Anchored at its left edge, so that the scaling in show shortens it from the right.
    bar = addPicture(trough, "img_ui/bar/bar6.png", {3, middleOf(trough).y}, kAtLeft);
    countLabel = addLabel(trough, "", {.size = 16, .outline = kOutline}, middleOf(trough));
}

void AchievementCell::addReward(Node* ground) {
    addLabel(ground, LL("jiangli"), {.color = {230, 149, 54}, .outline = kOutline}, {482, 80});
    for (int i = 0; i < std::ssize(rewards); ++i) {
        // The three slots stand at x 431, 481 and 531 and are named goodsSp1 to goodsSp3.
        rewards[i] = uiAdd(ground, HumbleGoodsSprite::create(1, 1, 0.7f, false, false), Vec2(431 + 50 * i, 36));
        rewards[i]->setName(Fmt("goodsSp%d", i + 1));
    }
}

void AchievementCell::show(int row) {
    const AchievementElemData& data = owner->getElemData(row);
    // Both lookups must succeed, as the result is dereferenced at once. The index is a step's id
    // that AchievementLists took from this same table.
    const NetAchievement& step = *vxData->m_mNetAchievement[data.getType()][data.getIndex()];
    setName(Fmt("achievement%d", data.getType()));
    uiSetPicture(icon, iconPicture(step.img));
    nameLabel->setString(step.name);
    nameLabel->setTextColor(Color4B(step.class_ == kSecretAchievement ? kSecretColor : kNameColor));
    infoLabel->setString(step.info);

    // Progress beyond the target is cut off: 7 of 5 is shown as 5/5.
    const int shown = std::min(data.getRateOfProgress(), step.num);
    // With 3 of 4 the bar is scaled to 0.75. A target of 0 gives a full bar instead of a division
    // by zero.
    bar->setScaleX(step.num > 0 ? static_cast<float>(shown) / static_cast<float>(step.num) : 1);
    countLabel->setString(Fmt("%d/%d", shown, step.num));

    const bool isCompleted = data.getEnableReceive() == AchievementElemData::kCompleted;
    // The button and the stamp share one place, so exactly one of them is visible. A step in
    // progress keeps the button, but disabled.
    receiveButton->setVisible(!isCompleted);
    receiveButton->setEnabled(data.getEnableReceive() == AchievementElemData::kClaimable);
    receivedStamp->setVisible(isCompleted);
    showReward(step);
}

void AchievementCell::showReward(const NetAchievement& step) {
    for (int i = 0; i < std::ssize(rewards); ++i) {
        // Rewards are keyed from 0 and a step may have fewer than three. A slot without one is
        // hidden, which also covers what an earlier row left in it.
        rewards[i]->setVisible(step.reward.count(i) != 0);
        if (rewards[i]->isVisible()) rewards[i]->updataShow(step.reward[i][0], step.reward[i][1]);
    }
}
