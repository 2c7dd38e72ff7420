/*
 * Lists the tasks of one entry, each with its progress, its rewards and a button. updataAllShow
 * stores a pointer to the entry, and the row count, the cells and act() all read through it; until
 * then the list is empty. Since nothing is copied, a change to the entry shows after a reload. A
 * press goes from the cell to act(), which either asks the target to claim or follows the task's
 * link and asks it to close.
 */
#include "screens/main_page/OperateManualTableView.h"

#include "screens/main_page/OperateManualLinks.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kRow{592, 98};
constexpr Vec2 kButtonPlace{522, kRow.height / 2};
constexpr Vec2 kFirstReward{300, 70};
constexpr float kRewardStep = 58, kRewardScale = 0.8f;

class OperateManualCell : public ListCell {
public:
    using ListCell::init;
    bool init(OperateManualTableView* owner) {
        pane = owner;
        Sprite* ground = addPicture(this, "img_ui/recharge/cont_2.png", {0, 4}, kAtBottomLeft);
        addPicture(ground, "img_ui/recharge/cont_2_shadow.png", {0, ground->getContentSize().height}, kAtTopLeft);
        text = addLabel(ground, "", {.size = 16, .color = {255, 255, 166}, .anchor = kAtLeft}, {24, 74});
        addProgressBar(ground);
        // An empty holder for the reward icons, so that showGoods can clear them without touching
        // the ground's other children.
        rewards = uiAdd(ground, Node::create(), {});
        button =
            addButton(ground, "receiveItem", {.picture = "img_ui/recharge/btn_clickable.png", .press = Press::tint},
                      kButtonPlace, [this] { pane->act(getIndex()); });
        // A child of the button, so it is hidden along with it once the reward is claimed.
        caption = addPicture(button, "img_ui/recharge/text_3.png", middleOf(button) - Vec2(0, 1));
        stamp = addPicture(ground, "img_ui/text/text70.png", kButtonPlace);
        stamp->setName("areceivedSp");
        return true;
    }

    void show(int position) override {
        const OperateManualData& task = pane->getDataByIdx(position);
        // A task no longer in progress is drawn as full, whatever number came with it. With maxNum
        // 5, a task in progress at 3 shows 3/5 and a bar at 0.6, while a claimed one whose
        // progress is missing shows 5/5 and a whole bar.
        const bool goesOn = task.isInProgress(), isClaimed = task.state == kTaskClaimed;
        setName(Fmt("task%d", task.id));
        text->setString(task.name);
        showGoods(task.goods);
        count->setString(Fmt("%d/%d", goesOn ? task.curNum : task.maxNum, task.maxNum));
        // In progress means curNum is below maxNum, so the share stays under 1. The floors keep a
        // negative count from mirroring the bar and a maxNum of 0 from dividing by zero.
        bar->setScaleX(goesOn ? static_cast<float>(std::max(task.curNum, 0)) / std::max(task.maxNum, 1) : 1);
        button->setPicture(goesOn ? "img_ui/recharge/btn_clickable_2.png" : "img_ui/recharge/btn_clickable.png");
        uiSetPicture(caption, goesOn ? "img_ui/recharge/text_4.png" : "img_ui/recharge/text_3.png");
        button->setVisible(!isClaimed);
        stamp->setVisible(isClaimed);
    }

private:
    void addProgressBar(Node* ground) {
        const Label* word = addLabel(ground, Fmt("%s:", LL("jindu")),
                                     {.size = 16, .color = {240, 240, 240}, .anchor = kAtLeft}, {24, 44});
        // Placed by the measured width of the word, so that a longer text pushes the trough along
        // instead of running into it.
        Sprite* trough = addPicture(ground, "img_ui/bar/bar_bg21.png",
                                    word->getPosition() + Vec2(word->getContentSize().width + 10, 0), kAtLeft);
        // Anchored at the left, so that scaling shortens the bar from its right end. The count is
        // a child of the trough, not of the bar, and so is not squeezed with it.
        bar = addPicture(trough, "img_ui/bar/bar21.png", {2, middleOf(trough).y}, kAtLeft);
        count = addLabel(trough, "", {.size = 14, .outline = Color4B(0, 0, 0, 150)}, middleOf(trough));
    }

    void showGoods(const std::map<int, int>& goods) {
        // A cell can be shown for another task, so the icons of the last one have to go first.
        rewards->removeAllChildren();
        Vec2 place = kFirstReward;
        for (const auto& [goodsId, amount] : goods) {
            uiAdd(rewards, HumbleGoodsSprite::create(goodsId, amount, kRewardScale, false, true), place, kAtTopLeft);
            // The icons follow the order of the goods' ids, at x 300, 358, 416 and so on.
            place.x += kRewardStep;
        }
    }

    OperateManualTableView* pane = nullptr;
    Label* text = nullptr;
    Sprite* bar = nullptr;
    Label* count = nullptr;
    Node* rewards = nullptr;
    PictureButton* button = nullptr;
    Sprite* caption = nullptr;
    Sprite* stamp = nullptr;
};

} // namespace

bool OperateManualTableView::init(EventDelegate* window) {
    if (!ListLayer::init()) return false;
    target = window;
    Sprite* banner = addPicture(this, "img_ui/recharge/bg_3.png", {3, 284}, kAtBottomLeft);
    title = addLabel(
        banner, "",
        {.size = 16, .color = {242, 242, 242}, .outline = Color4B(51, 51, 51, 255), .anchor = kAtLeft, .width = 570},
        {22, middleOf(banner).y});
    addPicture(this, "img_ui/recharge/cont_1.png", {3, 0}, kAtBottomLeft);
    addList(this, {.view = {kRow.width, 260}, .cell = kRow}, {11, 8});
    return true;
}

ListCell* OperateManualTableView::makeCell() { return createRef<OperateManualCell>(this); }

void OperateManualTableView::updataAllShow(const OperateManualTypeData* shown) {
    // Set before the reload, which counts the rows through it. It must not be null, as the title
    // is read from it at once.
    entry = shown;
    title->setString(entry->title);
    reloadFromStart();
}

void OperateManualTableView::act(int position) {
    if (!target) return;
    const OperateManualData& task = getDataByIdx(position);
    // Claims whenever the task is not in progress: when the count is reached, or when the server's
    // state is already past 0 even with a lower count.
    if (!task.isInProgress()) return target->updateShow(task.id);
    // A task that leads nowhere, for instance while the lord's level is too low, ignores the press
    // and the guide stays open.
    if (task.type <= OperateManualData::kNoLink) return;
    followTaskLink(task.type);
    target->RemoveAllParentLayer();
}
