/*
 * Fills a list row that shows either a tier or a task of the bounty. init sets up the base class's
 * part and the task's nodes once; show then asks the panel which kind its list holds at the
 * moment, hides the one part and fills the other. A cell can therefore change its kind without
 * being rebuilt.
 */
#include "screens/welfare/BattleActivityCell.h"

#include "screens/welfare/NewBattleActivityLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kPale{242, 242, 242}, kYellow{255, 215, 0};

} // namespace

bool BattleActivityCell::init(NewBattleActivityLayer* owner) {
    panel = owner;
    OfferRewardCell::init(owner, {.margin = 5, .gap = 15, .setsPassApart = true});
    buildTask();
    return true;
}

void BattleActivityCell::buildTask() {
    task.ground = addPicture(this, "img_ui/recharge/fuli/pannel1_2.png", {0, 4}, kAtBottomLeft);
    const Size size = task.ground->getContentSize();
    const float middle = size.height / 2;
    addLabel(task.ground, LL("xsl"), {.size = 22, .color = {238, 201, 0}, .outline = Color4B::BLACK, .anchor = kAtLeft},
             {12, 42});
    task.points = addLabel(task.ground, "", {.size = 16, .anchor = kAtLeft}, {20, 18});
    task.title = addLabel(task.ground, "", {.color = kYellow}, {260, 32});
    task.progress =
        addLabel(task.ground, "", {.size = 14, .color = kPale, .anchor = kAtRight}, {size.width - 150, middle});
    task.button = addButton(task.ground, "menuItem",
                            {.picture = "img_ui/city_battle/btn_4_2.png",
                             .caption = LL("quwancheng"),
                             .text = {.size = 16},
                             .anchor = kAtRight},
                            {size.width - 10, middle}, [this] { panel->tapTask(getIndex()); });
    task.stamp = addPicture(task.ground, "img_ui/recharge/fuli/text_2.png", {size.width - 25, middle}, kAtRight);
}

void BattleActivityCell::show(int row) {
    const bool isTier = panel->showsTiers();
    // Called for tasks as well, with kNoTier, so that a tier shown earlier in this cell does not
    // stay behind the task.
    showTier(isTier ? row : kNoTier);
    task.ground->setVisible(!isTier);
    if (!isTier) showTask(row);
}

void BattleActivityCell::showTask(int row) {
    const BountyTask& shown = panel->getTask(row);
    task.points->setString(Fmt("+%d", shown.points));
    task.title->setString(shown.text);
    // A task with a target of 1 shows 0/1 whatever its progress is, while a target of 5 with a
    // progress of 3 shows 3/5.
    task.progress->setString(Fmt("%d/%d", shown.target > 1 ? shown.progress : 0, shown.target));
    task.progress->setVisible(!shown.isDone);
    task.button->setVisible(!shown.isDone);
    // The stamp takes the place of the button and the progress, so it must be visible exactly when
    // they are hidden.
    task.stamp->setVisible(shown.isDone);
}
