/*
 * Shows the generals of a DispatchChoice as a grid. The layer keeps no list of its own: the count,
 * the cells and the taps all read the choice, by place. A tap does not change the choice here but
 * goes to the delegate as updateShow, with the place and whether the general is chosen now.
 */
#include "screens/dispatch/DisPatchWaitTableView.h"

#include "ui/kit/Kit.h"

namespace {

class DisPatchWaitCell : public ListCell {
public:
    using ListCell::init;
    bool init(const DisPatchWaitTableView* grid) {
        owner = grid;
        constexpr Vec2 kMiddle{32, 45};
        Sprite* frame = addPicture(this, "img_ui/dispatch/select_bg1.png", kMiddle);
        const auto [width, height] = frame->getContentSize();
        figure = addCentred(frame, Sprite::create());
        addPicture(frame, "img_ui/dispatch/select_shade.png", {width / 2, 2}, kAtBottom); // his name stands on it
        Sprite* costBadge = addPicture(frame, "img_ui/actor_info/icon11.png", {0, height}, kAtTopLeft);
        cost = addLabel(costBadge, "", {.size = 12}, middleOf(costBadge));
        name = addLabel(frame, "", {.size = 16, .color = {255, 255, 166}, .outline = Color4B::BLACK}, {width / 2, 14});
        level = addLabel(frame, "", {.size = 12, .color = {150, 255, 40}, .outline = Color4B(11, 22, 0, 255)},
                         {width / 2, 30});
        orderBadge = addPicture(frame, "img_ui/actor_info/dispatch_index_bg.png", {width, height - 12}, kAtRight);
        order = addLabel(orderBadge, "", {.size = 12}, middleOf(orderBadge));
        chosenFrame = addPicture(this, "img_ui/dispatch/select_bg1_1.png", kMiddle);
        awayMark = addPicture(this, "img_ui/dispatch/sign_3.png", kMiddle);
        return true;
    }

    void show(int place) override {
        const DisPatchWaitInfo& info = owner->getInfo(place);
        HistoryActor& general = *history->actorMap.at(info.actorId);
        // actorId counts from 0 and the node's name from 1: actor 4 is general5.
        setName(Fmt("general%d", info.actorId + 1));
        showUnitFrame(figure, general.getActorSImgPath("mov", -1, true), 0);
        cost->setString(std::to_string(general.getActorCost()));
        name->setString(vxData->m_mDicHero[info.actorId]->getActorName());
        level->setString(Fmt("%d%s", general.GetActorLv(), LL("ji")));
        order->setString(std::to_string(place + 1)); // the chosen ones lead the list
        // The number is written for each general, but seen only on the chosen ones.
        for (Node* mark : {orderBadge, chosenFrame}) mark->setVisible(info.isChosen);
        awayMark->setVisible(info.isAway);
    }

private:
    const DisPatchWaitTableView* owner = nullptr;
    Sprite *figure = nullptr, *orderBadge = nullptr, *chosenFrame = nullptr, *awayMark = nullptr;
    Label *cost = nullptr, *name = nullptr, *level = nullptr, *order = nullptr;
};

} // namespace

bool DisPatchWaitTableView::init(EventDelegate* delegate, const DispatchChoice* shownChoice) {
    if (!ListLayer::init()) return false;
    screen = delegate;
    // Kept as a plain pointer, so the choice must outlive this layer.
    choice = shownChoice;
    // Eight cells of 64 take 512 of the 540 in width; a height of 286 shows three rows of 90 and
    // the edge of a fourth.
    addList(this, {.view = {540, 286}, .cell = {64, 90}, .columns = 8, .emptyText = "dispatchwuren"});
    return true;
}

ListCell* DisPatchWaitTableView::makeCell() { return createRef<DisPatchWaitCell>(this); }

void DisPatchWaitTableView::itemTapped(int place) {
    const DisPatchWaitInfo& info = getInfo(place);
    // Neither can be picked. Being away is tested first for the text, so a general who is both
    // away and named gets that one.
    if (info.isAway || info.isNamed) {
        toast(LL(info.isAway ? "dispatchnowar" : "dispatchyeswar"));
        playSound(0);
    } else if (screen) {
        screen->updateShow(place, info.isChosen);
    }
}
