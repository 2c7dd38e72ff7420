/*
 * Lets the player pick goods group by group and hands the chosen numbers to a callback. The goods
 * of all groups lie in one list, rewardGoods, and are known by their number in it, counted from 1,
 * so each access subtracts 1. A tap changes picks, and the marks, the list of picks and the
 * confirm button are then redrawn from it. Turning to another group rebuilds the goods above and
 * leaves the picks alone.
 */
#include "screens/activity_hub/DigChooseGoodLayer.h"

#include "ui/dialogs/Question.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr Color3B kTitleColour{241, 203, 86};
constexpr const char* kSlot = "img_ui/recharge/fuli/icon3_2.png";
constexpr float kStep = 74;
constexpr int kMostInSight = 7;

Label* addCount(Node* slot) {
    return addLabel(slot, "", {.size = 12, .outline = Color4B(17, 17, 17, 255), .anchor = kAtBottom},
                    {middleOf(slot).x, 1});
}

Sprite* addGoodsPicture(Node* slot, int goodsId) {
    Sprite* picture = addCentred(slot, itemSprite(goodsId));
    picture->setScale(0.8f);
    return picture;
}

// One place in the row of picks. It asks the dialog for its goods each time it is shown and keeps
// none itself.
class PickCell : public ListCell {
public:
    using ListCell::init;
    bool init(const DigChooseGoodLayer* owner) {
        dialog = owner;
        Sprite* slot = addPicture(this, kSlot, {kStep / 2, 30});
        // Goods 0 is just a start, so that there is a sprite for show to give another picture.
        picture = addGoodsPicture(slot, 0);
        count = addCount(slot);
        return true;
    }
    void show(int index) override {
        const ActiveGoods* goods = dialog->getPick(index);
        picture->setVisible(goods);
        count->setVisible(goods && goods->count > 1);
        // A free place has both parts hidden by now, and there are no goods to read from.
        if (!goods) return;
        showItem(picture, goods->goodID);
        count->setString(std::to_string(goods->count));
    }

private:
    const DigChooseGoodLayer* dialog = nullptr;
    Sprite* picture = nullptr;
    Label* count = nullptr;
};

} // namespace

bool DigChooseGoodLayer::init(const std::vector<ActiveGoods>& goods, const std::vector<DigGroup>& groups,
                              Chosen chosen) {
    if (!ListLayer::init()) return false;
    rewardGoods = goods;
    // Must be set before addPickFrame, which takes the width of the list from the number of wanted
    // picks.
    picks = GoodsPicks(groups);
    onChosen = std::move(chosen);
    addChild(LayerColor::create(kDialogVeil));
    ground = addPicture(this, "img_ui/city_battle/pannel_4.png", uiScreenCentre());
    addLabel(ground, LL("xuandingjiangli"), {.size = 24, .color = {255, 222, 150}},
             {middleOf(ground).x, ground->getContentSize().height - 25});
    addGroupFrame();
    addPickFrame();
    addFoot();
    // Both updates come after the frames: the first fills goodsNode and the labels of the group
    // frame, the second needs the list and mallItem.
    updateGoodShow();
    updateRewardShow();
    return true;
}

void DigChooseGoodLayer::addGroupFrame() {
    const Size size = ground->getContentSize();
    groupFrame = addPicture(ground, "img_ui/recharge/fuli/pannel3_2.png", {size.width / 2, size.height - 60}, kAtTop);
    const Size frame = groupFrame->getContentSize();
    const Vec2 title(frame.width / 2, frame.height - 20);
    addPicture(groupFrame, "img_ui/recharge/fuli/icon3_1.png", title);
    upTitleLab = addLabel(groupFrame, "", {.size = 17, .color = kTitleColour}, title);
    upTipLab = addLabel(groupFrame, "", {.size = 13}, {frame.width * 0.75f + 30, frame.height - 20});
    // A node of its own for the group's goods, so that updateGoodShow can remove them all and
    // leave the frame's title and labels.
    goodsNode = uiAdd(groupFrame, Node::create(), {}, kAtBottomLeft);
    const ButtonLook arrow{.picture = "img_ui/event/new/btn_1.png"};
    addButton(ground, "nextGroup", arrow, {size.width - 60, 258}, [this] { clickChooseMenu(1); });
    addButton(ground, "formerGroup", arrow, {60, 258}, [this] { clickChooseMenu(-1); })->getFace()->setFlippedX(true);
}

void DigChooseGoodLayer::addPickFrame() {
    const Size size = ground->getContentSize();
    Sprite* frame =
        addPicture(ground, "img_ui/recharge/fuli/pannel3_1.png", {size.width / 2, size.height - 250}, kAtTop);
    const Vec2 title(middleOf(frame).x, frame->getContentSize().height - 16);
    addPicture(frame, "img_ui/recharge/fuli/icon3_1.png", title);
    addLabel(frame, LL("wodexuanze"), {.size = 17, .color = kTitleColour, .spacing = 3}, title);
    // Up to seven places the frame is as wide as the picks, so that they stand centred: three make
    // 222. Beyond that it stays at 518 and the rest is reached by scrolling.
    const float width = kStep * static_cast<float>(std::min(picks.wantedCount(), kMostInSight));
    addList(frame, {.view = {width, 60}, .cell = {kStep, 60}, .horizontal = true}, {middleOf(frame).x - width / 2, 18});
}

void DigChooseGoodLayer::addFoot() {
    const Size size = ground->getContentSize();
    const TabLook look{.picture = "img_ui/treasure/new/1/cont_5.png",
                       .chosenPicture = "img_ui/activity/dig/check_1.png",
                       .step = {140, 0}};
    // The second tab turns taps into a look at the goods, the first lets them pick. Picks made
    // before survive the switch.
    TabBar* modes = uiAdd(ground, TabBar::create(look, [this](int mode) { viewMode = mode == 1; }), {45, 29});
    for (const char* caption : {"dianjixz", "dianjick"}) {
        PictureButton* box = modes->addTab(caption, "");
        addLabel(box, LL(caption), {.size = 16, .anchor = kAtLeft}, {box->getContentSize().width + 5, middleOf(box).y});
    }
    modes->choose(0);
    const ButtonLook confirmLook{.picture = "img_ui/actor_info/0_0007_btn6.png",
                                 .caption = LL("select"),
                                 .text = {.size = 20, .spacing = 14},
                                 .captionShift = {7, 0},
                                 .anchor = kAtBottom};
    mallItem = addButton(ground, "mallItem", confirmLook, {size.width / 2 + 100, 5}, [this] { confirm(); });
    addButton(ground, "close",
              {.picture = "img_ui/actor_info/0_0003_icon_close.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 10, size.height - 6}, [this] { removeFromParent(); });
}

ListCell* DigChooseGoodLayer::makeCell() { return createRef<PickCell>(this); }

// --- the group ----------------------------------------------------------------------

void DigChooseGoodLayer::updateGoodShow() {
    constexpr float kUpperRow = 72, kLowerRow = 10;
    goodsNode->removeAllChildren();
    // The sprites in it went with the children of goodsNode, so the pointers must go as well.
    pickMarks.clear();
    if (picks.groupCount() == 0) return;
    upTitleLab->setString(Fmt(LL("swpxz"), LL(Fmt("cn%d", curGroup + 1).c_str())));
    upTipLab->setString(Fmt(LL("dwpxz"), picks.group(curGroup).num));
    // An odd one goes to the lower row: of five goods two stand above and three below, and a
    // single one stands below.
    const int total = picks.group(curGroup).total, inUpperRow = total / 2;
    const float middle = middleOf(groupFrame).x;
    for (int place = 0; place < total; ++place) {
        const bool isUpper = place < inUpperRow;
        const int inRow = isUpper ? inUpperRow : total - inUpperRow;
        const int column = isUpper ? place : place - inUpperRow;
        // Centres each row by itself. Three goods stand at -74, 0 and 74 from the middle, two at
        // -37 and 37.
        const float x = middle + kStep * (static_cast<float>(column) - static_cast<float>(inRow - 1) / 2);
        // Place counts within the group; adding the group's first number gives the number among
        // all goods.
        addGoods(picks.firstOf(curGroup) + place, {x, isUpper ? kUpperRow : kLowerRow});
    }
}

void DigChooseGoodLayer::addGoods(int number, const Vec2& place) {
    // A group may claim more goods than the list holds. Such numbers get no slot, so tapGoods
    // cannot be called with one and read past the end.
    if (number > std::ssize(rewardGoods)) return;
    const ActiveGoods& goods = rewardGoods[number - 1];
    PictureButton* slot =
        addButton(goodsNode, Fmt("goodBg%d", number), {.picture = kSlot, .press = Press::none, .anchor = kAtBottom},
                  place, [this, number] { tapGoods(number); });
    addGoodsPicture(slot, goods.goodID);
    addCount(slot)->setString(std::to_string(goods.count));
    Sprite* mark = addCentred(slot, uiPicture("img_ui/actor_info/select_bg4.png"));
    mark->setVisible(picks.isPicked(number));
    // Kept by number, so that a tap can switch one mark without rebuilding the group.
    pickMarks[number] = mark;
}

void DigChooseGoodLayer::tapGoods(int number) {
    if (viewMode) return openGoodsInfo(rewardGoods[number - 1].goodID);
    // Unpicking is tried first, so that a complete choice can still be changed. The last condition
    // does the picking itself, and its toast tells of a refusal.
    if (picks.isPicked(number))
        picks.unpick(number);
    else if (picks.isComplete())
        toast(LL("bkdx"));
    else if (!picks.pick(number))
        toast(LL("gpzwpdsx"));
    // Asks picks again instead of assuming success, so the mark is right after a refused pick too.
    pickMarks[number]->setVisible(picks.isPicked(number));
    updateRewardShow();
}

void DigChooseGoodLayer::clickChooseMenu(int step) {
    const int groups = picks.groupCount();
    if (groups == 0) return;
    // Holds in both directions: the player can't leave a group before its picks are full.
    if (!picks.isGroupFull(curGroup)) return toast(LL("qwcddqdwwpxz"));
    // Adding groups keeps the sum from going below zero: of three groups, a step back from 0 gives
    // (0 - 1 + 3) % 3 = 2, the last one.
    curGroup = (curGroup + step + groups) % groups;
    updateGoodShow();
}

// --- the picks ----------------------------------------------------------------------

const ActiveGoods* DigChooseGoodLayer::getPick(int place) const {
    const std::vector<int>& picked = picks.getPicked();
    // The pointer leads into rewardGoods, which is set once in init, so it holds as long as the
    // dialog does.
    return place < std::ssize(picked) ? &rewardGoods[picked[place] - 1] : nullptr;
}

void DigChooseGoodLayer::updateRewardShow() {
    // Keeps the scrolled place, since this runs after each pick and a jump to the start would hide
    // what was just added.
    reloadKeepingPlace();
    mallItem->setEnabled(picks.isComplete());
}

void DigChooseGoodLayer::confirm() {
    askQuestion(this, LL("xzjinggao"), [this] {
        // Both are copied before the dialog removes itself, as that can destroy it together with
        // its members. After that line nothing of the dialog may be used.
        const Chosen chosen = onChosen;
        const std::vector<int> numbers = picks.getPicked();
        removeFromParent();
        chosen(numbers);
    });
}
