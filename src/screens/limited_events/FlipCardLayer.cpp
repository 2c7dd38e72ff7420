/*
 * Deals the cards on a board and keeps it in step with AcFlipCardData, which holds the goods, the
 * found pairs, the steps and the games left. The cards report their turns to that model
 * themselves; this screen listens to three notices, for the step count, for cards to remove or
 * turn back, and for a new game. The cells are created once and reused for each later deal.
 */
#include "screens/limited_events/FlipCardLayer.h"

#include "model/AcFlipCardData.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/limited_events/FlipCardCell.h"
#include "screens/limited_events/RewardTierLists.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr int kColumns = 4;

LimitedLoopDataModel& event() { return *LimitedLoopDataModel::getInstance(); }
AcFlipCardData& game() { return *event().getData<AcFlipCardData>(AC_FLIP_CARD); }

} // namespace

// The three observers capture this, so they must go with the screen.
FlipCardLayer::~FlipCardLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool FlipCardLayer::init() {
    if (!event().getData<AcFlipCardData>(AC_FLIP_CARD) || !YxLayer::init()) return false;
    // Must precede initElemShow, since the cards are created there with the goods of their
    // positions.
    game().initData();
    if (!initElemShow()) return false;
    showRewardTiers(rewardBg, game().rewardTiers);
    updateShow();
    listenToGame();
    return true;
}

bool FlipCardLayer::initElemShow() {
    addBlurBackground();
    initCsbNodeAndAction("FlipCardNode.csb");
    ListView* rowModel = nullptr;
    Widget *helpButton = nullptr, *closeButton = nullptr;
    if (!assignUINode(bg, "bg") || !assignUINode(stepBg, "img_stepBg") || !assignUINode(stepText, "text_step") ||
        !assignUINode(restNumBg, "img_restNumBg") || !assignUINode(restNumText, "text_restNum") ||
        !assignUINode(rewardBg, "img_rewardBg") || !assignUINode(endText, "text_end") ||
        !assignUINode(board, "list_card") || !assignUINode(rowModel, "row") || !assignUINode(helpButton, "btn_help") ||
        !assignUINode(closeButton, "btn_close"))
        return false;
    initCardShow(rowModel);
    addBtnEvent(helpButton, [] { openScreen(HelpLayer::createImg(event().acDataMap[AC_FLIP_CARD].tipIcon, "")); });
    addBtnEvent(closeButton, [this] { close(); });
    return true;
}

void FlipCardLayer::initCardShow(ListView* rowModel) {
    rowModel->setVisible(false);
    // The row is emptied as well as the board, because its copies would otherwise bring along
    // whatever the layout put in it.
    for (ListView* list : {board, rowModel}) {
        list->setScrollBarEnabled(false);
        list->removeAllItems();
    }
    for (int position = 0; position < AcFlipCardData::kCards; ++position) {
        // A new row starts at positions 0, 4, 8 and so on, and each card joins the last row:
        // position 6 is the third card of the second row.
        if (position % kColumns == 0) appendCopy(board, rowModel);
        FlipCardCell* cell = FlipCardCell::create(game().goodsAt(position));
        cell->setTag(position);
        cell->setName(Fmt("card%d", position));
        static_cast<ListView*>(board->getItems().back())->pushBackCustomItem(cell);
        cells.push_back(cell);
    }
}

void FlipCardLayer::listenToGame() {
    // Pairs each notice with its handler. The lambda below copies the member pointer, because this
    // table is gone when the method returns.
    const std::pair<const char*, void (FlipCardLayer::*)(Ref*)> notices[] = {
        {"LIMITEDLOOP_FLIPCARD_STEP", &FlipCardLayer::onCallUpdateStep},
        {"LIMITEDLOOP_FLIPCARD_FLIP", &FlipCardLayer::onCallFlipCard},
        {"LIMITEDLOOP_FLIPCARD_UPDATE", &FlipCardLayer::onCallUpdate}};
    for (const auto& [name, hear] : notices)
        NotificationCenter::getInstance()->addObserver(
            this, [this, hear = hear](Ref* sender) { (this->*hear)(sender); }, name);
}

void FlipCardLayer::updateShow() {
    // times is the number of games left. At zero the board and both counters give way to the end
    // text, and the cards are not dealt again.
    const bool isOver = game().times <= 0;
    for (Node* part : {static_cast<Node*>(board), stepBg, restNumBg}) part->setVisible(!isOver);
    endText->setVisible(isOver);
    if (isOver) return;
    // The tag set in initCardShow is the card's position, by which it finds its goods in the new
    // deal.
    for (FlipCardCell* cell : cells) cell->updateShow(game().goodsAt(cell->getTag()));
    updateStepShow();
    restNumText->setString(std::to_string(game().times));
}

void FlipCardLayer::updateStepShow() { stepText->setString(LF("ljbs", game().steps)); }

void FlipCardLayer::onCallUpdate(Ref*) {
    // Prepares the next game first; updateShow then reads its goods, steps and remaining games.
    game().initData();
    updateShow();
}

// Found pairs leave the board, all others turn face down again.
void FlipCardLayer::onCallFlipCard(Ref*) {
    // Cards found earlier are matched too and get reomeOut again, which ignores repeats. The test
    // for face up keeps needless turns out of the queues of cards that lie face down.
    for (FlipCardCell* cell : cells) {
        if (game().isMatched(cell->getTag()))
            cell->reomeOut();
        else if (cell->isFaceUp())
            cell->addFlipCardToQueue(false);
    }
}
