// The floors at the left, and what the panel asks of the hub.
#include "screens/activity_hub/DigTreasureChestLayer.h"

#include "screens/activity_hub/DigChooseGoodLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kFloor{294, 56};
constexpr int kIcons = 4; // of a row's page
constexpr int kRulesPage = 106;
constexpr float kGap = 7; // between the halves

const SignsInPanel<DigTreasureChestLayer> kPanel("DigBoxLayer", {{kBothHubs, ActivityType::digging, kStatusRequest}});

// A floor with its chosen goods, four at a time, or the button that opens the choice.
class DigTreasureChestCell : public ListCell {
public:
    using ListCell::init;
    bool init(DigTreasureChestLayer* owner) {
        panel = owner;
        const float middle = kFloor.height / 2;
        Sprite* line = addPicture(this, "img_ui/activity/dig/line_1.png", {kFloor.width / 2, 0}, kAtBottom);
        Sprite* badge = addPicture(line, "img_ui/activity/dig/rank.png", {6, middle}, kAtLeft);
        number = addLabel(badge, "", {.size = 14, .color = {228, 241, 250}, .outline = Color4B(79, 4, 6, 255)},
                          middleOf(badge));
        // The four icons stand 44 apart, at 64, 108, 152 and 196. They are made once, and each
        // page fills them anew.
        for (int i = 0; i < kIcons; ++i) addIcon(line, {64 + 44 * static_cast<float>(i), middle});
        cover = addPicture(line, "img_ui/activity/dig/mask_2.png", {middleOf(line).x, 2}, kAtBottom);
        cover->setName("maskSp");
        pageArrow = addButton(line, "leftMenu", {.picture = "img_ui/event/paiqian/icon_6.png"}, {264, middle},
                              [this] { turnPage(); });
        chooseButton = addButton(
            line, "openSp", {.picture = "img_ui/actor_info/btn_1.png", .caption = LL("kaiqi"), .text = {.spacing = 6}},
            {228, middle}, [this] { panel->updateByIndex(getIndex()); });
        return true;
    }

    void show(int index) override {
        // Points into the panel's floors and is not a copy. After the floors are read again the
        // rows must be reloaded before they are used, as refresh and claimed do.
        floor = &panel->getDatabyIndex(index);
        setName(Fmt("floor%d", index));
        number->setString(std::to_string(index + 1));
        cover->setVisible(floor->isAllFound());
        pageArrow->setVisible(std::ssize(floor->chosenGoods) > kIcons);
        // The button stands where goods would be, so it goes as soon as some are chosen. While the
        // floor's turn has not come it shows but is disabled.
        chooseButton->setVisible(floor->chosenGoods.empty());
        chooseButton->setEnabled(panel->isChoiceOpen(index));
        // A cell may have shown another floor on a later page, so it starts over with the first.
        showPage(0);
    }

private:
    struct Icon {
        HumbleGoodsSprite* goods = nullptr;
        Sprite *shadow = nullptr, *done = nullptr, *unknown = nullptr;
    };

    void addIcon(Node* line, const Vec2& place) {
        constexpr float kScale = 0.9f;
        Icon icon{.goods = uiAdd(line, HumbleGoodsSprite::create(0, 0, 0.7f, false, false), place, kAtLeft)};
        icon.goods->setScale(kScale);
        icon.shadow = addCentred(icon.goods, uiPicture("img_ui/bg_frame/se_mask48.png"));
        icon.shadow->setScale(kScale);
        icon.done = addCentred(icon.goods, uiPicture("img_ui/book_ui/icon1.png"));
        icon.unknown = addCentred(icon.goods, uiPicture("img_ui/jingjichang/icon_wenhao2.png"));
        icon.unknown->setScale(0.7f);
        icons.push_back(icon);
    }

    // Goes round: with six goods, page 0 leads to page 1, as 4 < 6, and page 1 back to 0, as 8 is
    // not.
    void turnPage() { showPage((page + 1) * kIcons < std::ssize(floor->chosenGoods) ? page + 1 : 0); }

    void showPage(int wanted) {
        constexpr int kUnknownIcons = 2; // they stand beside the button of the choice
        page = wanted;
        for (int i = 0; i < kIcons; ++i) {
            // Place counts through all pages from 0: the second icon of page 1 is place 5.
            const int place = page * kIcons + i;
            const bool isChosen = place < std::ssize(floor->chosenGoods);
            // Found goods are asked for by their number from 1, hence the added 1. Once all are
            // found the ticks go, as the cover over the whole row tells it.
            const bool isTicked = isChosen && !floor->isAllFound() && floor->isFound(place + 1);
            const Icon& icon = icons[i];
            // With goods chosen, icons past the last one are hidden. With none, the first two stay
            // as question marks, and the other two give way to the button.
            icon.goods->setVisible(isChosen || (floor->chosenGoods.empty() && i < kUnknownIcons));
            icon.goods->touchEnabled = isChosen;
            // Empty goods for a free place wipe what the icon showed before, and the line above
            // keeps it from being tapped.
            const ActiveGoods goods = isChosen ? floor->chosenGoods[place] : ActiveGoods();
            icon.goods->updataShow(goods.goodID, goods.count);
            icon.unknown->setVisible(!isChosen);
            icon.shadow->setVisible(isTicked);
            icon.done->setVisible(isTicked);
        }
    }

    DigTreasureChestLayer* panel = nullptr;
    const DigTreasureData* floor = nullptr; // the panel's
    int page = 0;
    Label* number = nullptr;
    std::vector<Icon> icons;
    Sprite* cover = nullptr;
    PictureButton* pageArrow = nullptr;
    PictureButton* chooseButton = nullptr;
};

} // namespace

bool DigTreasureChestLayer::init() {
    if (!ListLayer::init()) return false;
    Sprite* left = addPicture(this, "img_ui/activity/dig/reward_bg.png", {}, kAtBottomLeft);
    const Size size = left->getContentSize();
    addPicture(left, "img_ui/activity/dig/text_1.png", {size.width / 2, size.height - 8}, kAtTop);
    endTimeLab = addLabel(
        left, "", {.size = 16, .color = {228, 241, 250}, .outline = Color4B(17, 17, 17, 205), .anchor = kAtBottomLeft},
        {8, 8});
    addButton(left, "rules", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopRight},
              {size.width - 3, size.height - 4}, [] { openScreen(ActorDetailGuideLayer::create(kRulesPage)); });
    addList(left, {.view = {kFloor.width, 278}, .cell = kFloor}, {0, 38});
    const Vec2 right(size.width + kGap, 0);
    // Box and board share one place, right of the left half's picture. upDateBigShow makes at most
    // one of them visible.
    addBox(right);
    addBoard(right);
    return true;
}

ListCell* DigTreasureChestLayer::makeCell() { return createRef<DigTreasureChestCell>(this); }

void DigTreasureChestLayer::refresh(ActiveElemData& entry, const HubState& state) {
    countToEnd(endTimeLab, entry);
    // Cleared before reading, so that nothing of an earlier reply stays.
    floors.clear();
    floors.read(state.result);
    // An index equal to digCount() is the box and remains valid, so just a greater one falls back
    // to the first floor. This needs the floors that were read above.
    if (!state.keepsPlace || curFloor > floors.digCount()) curFloor = 0;
    // Comes after the reading, because the rows point into the floors.
    state.keepsPlace ? reloadKeepingPlace() : reloadFromStart();
    upDateBigShow();
    tellClaimable();
}

void DigTreasureChestLayer::claimed(int, const Json::Value& result) {
    // Unlike refresh, this reads without clearing first and leaves curFloor as it is, so the
    // player stays on the floor where he dug. The row's number is not needed, as the list and the
    // right half are redrawn whole.
    floors.read(result);
    reloadKeepingPlace();
    upDateBigShow();
    tellClaimable();
}

void DigTreasureChestLayer::tellClaimable() {
    // The box comes right after the last floor: with three floors, 0 to 2, it is number 3. Without
    // floors the count is 0, and nothing is claimable.
    const int box = floors.digCount();
    host->setClaimable(box > 0 && floors.isReached(box) && !floors.isBoxOpened());
}

// Reached from a row's button and from goToFloor. The dialog copies goods and groups in its init,
// so the reference need not outlive this call.
void DigTreasureChestLayer::updateByIndex(int floor) {
    const DigTreasureData& shown = floors.at(floor);
    // The dialog is a screen of its own and can outlast the panel, so the answer is dropped if the
    // panel is gone. The gid is copied, as the floors may have been read anew by then.
    const auto chosen = [this, alive = Weak<Node>(this), gid = shown.gid](const std::vector<int>& numbers) {
        if (alive) host->claim(gid, {.idArr = numbers});
    };
    openScreen(DigChooseGoodLayer::create(shown.rewardGoods, shown.totalGroups, chosen));
}
