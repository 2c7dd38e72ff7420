/*
 * Shows the player's level, the experience towards the next one and the rewards of two tracks, and
 * lets the player claim them or buy the high track. All of it is drawn from battleData: a claim's
 * reply or a finished payment changes that record first, then updateShow() redraws the bar and the
 * buy button, and reloadKeepingPlace() the rows. The tabs change only curTrack, through which the
 * list finds its rows.
 */
#include "screens/event_wars/NewActivityBattleLayer.h"

#include "platform/PaymentTool.h"
#include "screens/event_wars/ActivityBattleMainLayer.h"
#include "screens/event_wars/ActivityBattleRewardBuyLayer.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150}, kSoftOutline{0, 0, 0, 150};
constexpr Size kRewardPanel{538, 260}, kRow{522, 98}, kRowGround{522, 90};
// Sent as `type` in place of a track's index when the one-key box is ticked.
constexpr int kAllTracks = 2;

Node* sliced(const char* picture, const Size& size) {
    Scale9Sprite* ground = Scale9Sprite::create(getRespath(picture, 0, 1), {20, 20, 540, 50});
    ground->setContentSize(size);
    return ground;
}

class TrackCell : public ListCell {
public:
    using ListCell::init;
    bool init(NewActivityBattleLayer* owner) {
        list = owner;
        Node* ground = uiAdd(this, sliced("img_ui/recharge/cont_2.png", kRowGround), {0, 4}, kAtBottomLeft);
        level = addLabel(ground, "", {.color = {255, 215, 0}, .anchor = kAtBottomLeft}, {15, 64});
        icons = uiAdd(ground, Node::create(), {});
        const Vec2 right(kRowGround.width - 21, kRowGround.height / 2);
        // The button is made once for the cell, so the callback asks for the index at the tap and
        // claims whatever row is shown then.
        button = addButton(ground, "claim",
                           {.picture = "img_ui/recharge/btn_clickable.png",
                            .caption = LL("lingqu"),
                            .text = {.size = 20},
                            .anchor = kAtRight},
                           right, [this] { list->claim(getIndex()); });
        stamp = addPicture(ground, "img_ui/text/text70.png", right, kAtRight);
        return true;
    }
    void show(int index) override {
        const ActivityBattleRewardData& track = list->shownTrack();
        // `index` is the place in the ordered map and not its key; claim() finds the level in the
        // same way, so the two must stay alike.
        const ActivityBattleRewardData::Level& row = std::next(track.levels.begin(), index)->second;
        level->setString(Fmt("lv.%d", row.showLevel));
        button->setName(Fmt("claim%d", index));
        // A row is in one of three states: received shows the stamp in the button's place,
        // reachable a live button, and anything else a disabled one.
        button->setVisible(!row.isReceived);
        button->setEnabled(row.isReachable);
        stamp->setVisible(row.isReceived);
        // The icons of the row shown before are dropped, or the new ones would lie on top of them.
        icons->removeAllChildren();
        float x = 40;
        for (const auto& [goodsId, count] : row.goods) {
            HumbleGoodsSprite* icon = HumbleGoodsSprite::create(goodsId, count, 0.8f, false, true);
            icon->setNumIsFold();
            icon->updataShow(goodsId, count);
            uiAdd(icons, icon, {x, 5}, kAtBottomLeft);
            // The lock only marks the goods of a track that is not open. The button beside them
            // goes by isReachable.
            if (!track.isOpen) addCentred(icon, uiPicture("img_ui/bg_frame/lock_frame48.png"));
            x += 60;
        }
    }

private:
    NewActivityBattleLayer* list = nullptr;
    Label* level = nullptr;
    Node* icons = nullptr;
    PictureButton* button = nullptr;
    Sprite* stamp = nullptr;
};

} // namespace

bool NewActivityBattleLayer::init(const Json::Value& event) {
    // The record has to be there before the list is set up, since itemCount() and the cells read
    // their track from it. Without a record, init() fails.
    battleData = ActivityBattleData::of(event);
    if (!battleData || !ListLayer::init()) return false;
    addChild(LayerColor::create(kVeil));
    Sprite* panel = addPicture(this, "img_ui/event/paiqian/pannel_1_new.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addLabel(panel, LL("boxbattle"),
             {.size = 24, .color = {236, 226, 178}, .outline = Color4B::BLACK, .anchor = kAtTop},
             {width / 2, height - 10});
    addButton(panel, "close", {.picture = kCross, .anchor = kAtTopRight, .sound = kCloseSound}, {width - 6, height - 2},
              [this] { removeFromParent(); });
    addLabel(panel, timeLeftText(battleData->time), {.size = 16, .outline = kSoftOutline, .anchor = kAtBottomRight},
             {width - 20, 4});
    addLevelBar(panel);
    addWays(panel);
    addRewards(panel);
    // Comes after the three add methods, because it writes to the labels, the bar and the button
    // that they make.
    updateShow();
    return true;
}

void NewActivityBattleLayer::addLevelBar(Sprite* panel) {
    Sprite* badge = addPicture(panel, "img_ui/shop/icon_8.png", {149, 328}, kAtBottomLeft);
    const float middle = middleOf(badge).y;
    lvLab = addLabel(badge, "", {.anchor = kAtLeft}, {10, middle});
    Sprite* frame = addPicture(badge, "img_ui/bar/bar_bg6.png", {badge->getContentSize().width + 25, middle}, kAtLeft);
    barSp = addPicture(frame, "img_ui/bar/bar6.png", {2, middleOf(frame).y}, kAtLeft);
    numLab = addLabel(frame, "", {.size = 16, .outline = kSoftOutline}, middleOf(frame));
    numLab->setName("numLab");
}

void NewActivityBattleLayer::addWays(Sprite* panel) {
    buyButton = addButton(panel, "buy",
                          {.picture = "img_ui/event/secret/track_1.png",
                           .disabledPicture = "img_ui/event/secret/track_2.png",
                           .pressedScale = 0.98f,
                           .anchor = kAtBottom},
                          {75, 240}, [this] { buyHighTrack(); });
    addButton(panel, "stages", {.picture = "img_ui/event/secret/track_map.png", .anchor = kAtBottom}, {75, 40}, [this] {
        // The screen of stages is handed battleData and calls back, so that the bar and the rows
        // here follow what has changed there.
        openScreen(ActivityBattleMainLayer::create(battleData, [this] {
            updateShow();
            reloadKeepingPlace();
        }));
    });
}

void NewActivityBattleLayer::addRewards(Sprite* panel) {
    Node* rewards = uiAdd(panel, sliced("img_ui/recharge/cont_1.png", kRewardPanel), {150, 27}, kAtBottomLeft);
    // The list is made before the tabs, whose callback reloads it.
    addList(rewards, {.view = {kRow.width, 244}, .cell = kRow}, {8, 8});
    const TabLook look{.picture = "img_ui/guanjie/frame_5_2.png",
                       .chosenPicture = "img_ui/guanjie/frame_5_1.png",
                       .step = {106, 0},
                       .text = {.size = 16}};
    TabBar* tabs = TabBar::create(look, [this](int track) {
        curTrack = track;
        reloadFromStart();
    });
    uiAdd(rewards, tabs, {55, kRewardPanel.height + 22});
    tabs->addTab("choose0", std::string(LL("jingying")) + LL("jiangli"));
    tabs->addTab("choose1", std::string(LL("jinjie")) + LL("jiangli"));
    tabs->choose(curTrack);

    const Vec2 corner(kRewardPanel.width - 15, kRewardPanel.height + 16);
    Label* caption = addLabel(rewards, LL("yijianlingqu"), {.size = 14, .anchor = kAtRight}, corner);
    // The box is placed by the width of the caption, so a longer translation pushes it to the
    // left. It starts without a callback, because the callback needs the tick, and the tick needs
    // the box as its parent.
    PictureButton* box = addButton(rewards, "oneKey", {.picture = "img_ui/event/secret/check_box.png"},
                                   corner - Vec2(caption->getContentSize().width + 24, 0), nullptr);
    Sprite* tick = addCentred(box, uiPicture("img_ui/event/secret/check_mark.png"));
    tick->setVisible(false);
    box->setCallback([this, tick](Ref*) {
        PlayEffect(kClickSound);
        oneKeyClaim = !oneKeyClaim;
        tick->setVisible(oneKeyClaim);
    });
}

ListCell* NewActivityBattleLayer::makeCell() { return createRef<TrackCell>(this); }

void NewActivityBattleLayer::updateShow() {
    lvLab->setString(Fmt("%s:%d", LL("dangqiandengji"), battleData->lv));
    const std::map<int, int>& levels = battleData->expLevels;
    // The keys are the experience at which the levels end. With keys 100 and 250 and 180 gained in
    // all, `next` is 250 and `last` 100, so the bar shows 80/150. At exactly 250 it is still that
    // level, full at 150/150; above 250 there is no next key and it shows MAX.
    const auto next = levels.lower_bound(battleData->exp);
    const int last = next == levels.begin() ? 0 : std::prev(next)->first;
    const bool isFull = next == levels.end() || next->first <= 0;
    const int gained = battleData->exp - last, needed = isFull ? 0 : next->first - last;
    // `needed` is at least 1 whenever the division is made: `next` is then above 0 and above the
    // key before it.
    barSp->setScaleX(isFull ? 1 : static_cast<float>(gained) / static_cast<float>(needed));
    numLab->setString(isFull ? "MAX" : Fmt("%d/%d", gained, needed));
    buyButton->setEnabled(!battleData->rewardTracks[ActivityBattleData::kHigh].isOpen);
}

void NewActivityBattleLayer::claim(int index) {
    // The server's ids are one above the map's keys: the row with key 4 is claimed as 5. With the
    // one-key box ticked, the row does not matter and the id is 0.
    const int level = std::next(shownTrack().levels.begin(), index)->first + 1;
    const NetForm form =
        NetForm::ofPlayer().add("type", oneKeyClaim ? kAllTracks : curTrack).add("id", oneKeyClaim ? 0 : level);
    const auto onReply = [this](const Json::Value& result) {
        showRewards(result);
        // The record must take in what was received before the reload, or the rows would still
        // offer it.
        battleData->takeReceived(result);
        updateShow();
        reloadKeepingPlace();
    };
    ITools::getInstance()->call("getActivitiesReward", form, this, onReply, {.tag = "Post_getActivitiesReward"});
}

void NewActivityBattleLayer::buyHighTrack() {
    // The purchase screen may outlive this one, so it holds a weak pointer; if this layer is gone,
    // no payment is started.
    openScreen(ActivityBattleRewardBuyLayer::create(*battleData, [screen = Weak<NewActivityBattleLayer>(this)] {
        NewActivityBattleLayer* layer = screen.get();
        if (!layer) return;
        PaymentTool::getInstance()->startPay(layer->battleData->payId, "", layer, 0);
    }));
}

void NewActivityBattleLayer::RunFunction(int outcome) {
    // Goes on only if the payment succeeded; otherwise the track stays closed and can still be
    // bought.
    if (!announcePayment(outcome)) return;
    // Opens the track in the local record at once, so the redraw disables the buy button and takes
    // the locks off the goods.
    battleData->openHighTrack();
    updateShow();
    reloadKeepingPlace();
}
