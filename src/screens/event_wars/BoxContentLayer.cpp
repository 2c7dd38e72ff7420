/*
 * Fills a list with the stages of one war line and keeps track of the selected one.
 * updateWarListShow() turns the event's order and stars into `stages`, and the cells read them by
 * index through stageAt(), so that a cell holds no stage of its own. A tap on a row or on its star
 * badge comes back to the layer, which changes the selection first and calls the listener after
 * it.
 */
#include "screens/event_wars/BoxContentLayer.h"

#include "core/ChessSound.h"
#include "core/SpriteGray.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kView{640, 400}, kRow{640, 156};
constexpr int kMostStars = 3;
constexpr const char* kStrip = "img_ui/yyt/line_1.png";

class StageCell : public ListCell {
public:
    using ListCell::init;
    bool init(BoxContentLayer* owner) {
        list = owner;
        const Vec2 middle(kRow.width / 2, kRow.height / 2);
        // Each strip is cut to half the row, 78 of 156: the upper one covers 78 to 156 and the
        // lower one 0 to 78. Together they join a row to its neighbours, and show() can hide
        // either half.
        stripUp = addStrip(middle);
        stripDown = addStrip({middle.x, 0});
        ground = addPicture(this, "img_ui/yyt/bg_yy1.png", middle);
        const float centre = middleOf(ground).x;
        name = addLabel(ground, "", {.size = 14, .color = {245, 220, 120}}, {centre, 115});
        picture = addPicture(ground, stagePicture(1), {centre, 53});
        lock = addLabel(picture, LL("tgqzgq"), {.outline = Color4B(0, 0, 0, 180)}, middleOf(picture) - Vec2(0, 20));
        shine = addPicture(ground, "img_ui/yyt/select_yy.png", middleOf(ground));
        for (int star = 0; star < kMostStars; ++star) {
            Sprite* empty = addPicture(ground, "img_ui/event/_0049_star2.png", {});
            empty->setPosition(20 + static_cast<float>(star) * empty->getContentSize().width, 85);
            stars[star] = addPicture(ground, "img_ui/event/_0041_star3.png", empty->getPosition());
        }
        addBadge();
        return true;
    }

    void show(int index) override {
        const BoxContentLayer::Stage& stage = list->stageAt(index);
        const bool isLocked = stage.openState == BoxContentLayer::kLocked;
        ground->setName(Fmt("stage%d", stage.war->warid));
        name->setString(stage.war->name);
        uiSetPicture(picture, stagePicture(stage.war->img));
        // Two stars light the pictures 0 and 1 and leave 2 dark, with the empty star seen beneath
        // it.
        for (int star = 0; star < kMostStars; ++star) stars[star]->setVisible(stage.stars > star);
        lock->setVisible(isLocked);
        badge->setEnabled(!isLocked);
        // The grey is taken off as well as put on, since the same cell can be shown again for a
        // stage in another state.
        for (Node* part : {ground, picture}) isLocked ? addSpriteGray(part) : removeSpriteGray(part);
        stripUp->setVisible(index > 0);
        stripDown->setVisible(index + 1 < list->stageCount());
    }
    void showSelected(bool on) override { shine->setVisible(on); }
    bool takesTap(const Touch* touch) const override { return isTouched(ground, touch); }

private:
    static std::string stagePicture(int image) { return Fmt("img_ui/event/secret/boxwar/pic_%d.png", image); }

    Sprite* addStrip(const Vec2& foot) {
        Sprite* strip = addPicture(this, kStrip, foot, kAtBottom);
        strip->setTextureRect(Rect(0, 0, strip->getContentSize().width, kRow.height / 2));
        return strip;
    }
    void addBadge() {
        // The index is asked for at the tap, because the cell gets its stage only in show().
        badge = addButton(ground, "stars", {.size = {42, 18}, .anchor = kAtTopLeft}, {8, 66},
                          [this] { list->showConditions(getIndex()); });
        const Vec2 middle(21, 9);
        addPicture(badge, "img_ui/event/secret/star_badge.png", middle);
        addLabel(badge, LL("duoxing"), {.size = 12, .outline = Color4B::BLACK, .spacing = 2}, middle + Vec2(1, 0));
    }

    BoxContentLayer* list = nullptr;
    Sprite* stripUp = nullptr;
    Sprite* stripDown = nullptr;
    Sprite* ground = nullptr;
    Sprite* picture = nullptr;
    Sprite* shine = nullptr;
    Label* name = nullptr;
    Label* lock = nullptr;
    PictureButton* badge = nullptr;
    std::array<Sprite*, kMostStars> stars{};
};

} // namespace

bool BoxContentLayer::init(Listener wanted) {
    if (!ListLayer::init()) return false;
    listener = std::move(wanted);
    addList(this, {.view = kView, .cell = kRow});
    return true;
}

ListCell* BoxContentLayer::makeCell() { return createRef<StageCell>(this); }

std::string BoxContentLayer::itemId(int index) const { return std::to_string(stages[index].war->warid); }

void BoxContentLayer::updateWarListShow(const ActivitiesWarBaseData& event, int line, int warId) {
    stages.clear();
    int selected = 0, openState = kOpen;
    const auto order = event.warOrder.find(line);
    if (order != event.warOrder.end())
        for (const auto& [_, id] : order->second) {
            const NetWarInfo* war = vxData->m_mNetWarInfo[id];
            if (!war) continue;
            const auto stars = event.warStar.find(id);
            const bool isWon = stars != event.warStar.end();
            // Taken before the push, the count is the index this stage is about to get. Ids
            // without war data are skipped, so it can differ from the place in the order.
            if (id == warId) selected = itemCount();
            stages.push_back({war, isWon ? +kWon : openState, isWon ? stars->second : 0});
            // Only the first stage not won stays open: won, won, not won, not won gives kWon,
            // kWon, kOpen, kLocked.
            if (!isWon) openState = kLocked;
        }
    reloadFromStart();
    select(selected);
    // Scrolls to the stage before the selected one, 3 for 4, so that the way to it is in view; the
    // first stage has none before it.
    scrollToItem(std::max(selected - 1, 0));
    listener.onSelected();
}

// The pointer leads into `stages` and holds only until the next updateWarListShow() clears them.
const BoxContentLayer::Stage* BoxContentLayer::selectedStage() const {
    const int index = selectedIndex();
    return index == kNoItem ? nullptr : &stages[index];
}

void BoxContentLayer::itemTapped(int index) {
    PlayEffect(kClickSound);
    if (stages[index].openState == kLocked) return toast(std::string(LL("tgqzgq")) + LL("kaiqi"));
    select(index);
    listener.onSelected();
}

// Does not look at the lock itself: show() disables the badge of a locked stage.
void BoxContentLayer::showConditions(int index) {
    select(index);
    listener.onSelected();
    listener.onStars(stages[index].war->warid);
}
