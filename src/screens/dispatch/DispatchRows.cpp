/*
 * Fills the two sideways rows of the dispatch screen, one with rewards and one with places for
 * heroes. Each row copies what it is given and reloads; its cells keep a pointer to the row and
 * read their entry from it when shown. A tap on an empty place goes from the row to the screen,
 * which opens the choice of generals.
 */
#include "screens/dispatch/DispatchRows.h"

#include "ui/generals/SmallFaceSprite.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kRow{356, 80};

class ActGoodsCell : public ListCell {
public:
    using ListCell::init;
    bool init(const ActGoodsTableView* row) {
        owner = row;
        icon = uiAdd(this, HumbleGoodsSprite::create(1, 1, 0.7f, false, false), {28, 48});
        count = addLabel(this, "", {.size = 14, .anchor = kAtTop}, {28, 23});
        return true;
    }
    void show(int place) override {
        const ActGoods& goods = owner->getGoods(place);
        // The icon is always given a count of 1; the real count stands in the label below it.
        icon->updataShow(goods.goodsId, 1);
        count->setString(std::to_string(goods.count));
    }

private:
    const ActGoodsTableView* owner = nullptr;
    HumbleGoodsSprite* icon = nullptr;
    Label* count = nullptr;
};

class DispatchCell : public ListCell {
public:
    using ListCell::init;
    bool init(const DispatchTableView* row) {
        owner = row;
        Sprite* frame = addPicture(this, "img_ui/dispatch/dispatch_bg5.png", {35, 40});
        plus = addCentred(frame, uiPicture("img_ui/dispatch/dispatch_bg5_1.png"));
        face = addCentred(frame, SmallFaceSprite::create(1, false));
        return true;
    }
    void show(int place) override {
        const int heroId = owner->getHero(place);
        setName(Fmt("place%d", place));
        // Plus sign and face lie on top of each other, so both are set each time and exactly one
        // is seen.
        plus->setVisible(heroId == 0);
        face->setVisible(heroId != 0);
        if (heroId != 0) face->updateShowByid(heroId);
    }

private:
    const DispatchTableView* owner = nullptr;
    Sprite* plus = nullptr;
    SmallFaceSprite* face = nullptr;
};

} // namespace

bool ActGoodsTableView::init() {
    if (!ListLayer::init()) return false;
    addList(this, {.view = kRow, .cell = {56, 80}, .horizontal = true});
    return true;
}

ListCell* ActGoodsTableView::makeCell() { return createRef<ActGoodsCell>(this); }

void ActGoodsTableView::updateGoodsMap(std::vector<ActGoods> rewards) {
    goods = std::move(rewards);
    reloadFromStart();
}

bool DispatchTableView::init(EventDelegate* delegate) {
    if (!ListLayer::init()) return false;
    screen = delegate;
    addList(this, {.view = kRow, .cell = {70, 80}, .horizontal = true});
    return true;
}

ListCell* DispatchTableView::makeCell() { return createRef<DispatchCell>(this); }

void DispatchTableView::updateGoodsMap(const std::map<int, int>& heroes, int places) {
    heroIds.clear();
    // An id of 0 means an empty place in getHero, so ids that are not positive are left out.
    for (const auto& [heroId, _] : heroes)
        if (heroId > 0) heroIds.push_back(heroId);
    // Heroes fill the row from the left. With 3 places and 1 hero, places 1 and 2 are empty; with
    // 0 places and 2 heroes, the row still has two, so no hero is cut off.
    placeCount = std::max(places, static_cast<int>(heroIds.size()));
    reloadFromStart();
}

void DispatchTableView::itemTapped(int place) {
    // A place with a hero ignores the tap, and so does a row whose screen is gone.
    if (screen && getHero(place) == 0) screen->callBackListClick(0);
}
