/*
 * Shows the pool or the war cards as a grid, keeps the choice in the cards' flags and hands it to
 * the opener as a map of numbers. init copies the cards out of the shared history before it builds
 * the window, because the cells and the right side read that copy. A tap goes through
 * cellTouchBack, which changes the marks and then the right side; the action button asks first,
 * then reports and closes. In the kinds with a single choice, the marked card is the one at
 * iCurIdx.
 */
#include "screens/challenges/GameBattleSelectSeidLayer.h"

#include "data/TowerCards.h"
#include "screens/challenges/GameBattleSelectSeidInfo.h"
#include "screens/challenges/TowerParts.h"
#include "ui/dialogs/Question.h"

namespace {

// Text keys, by the list's kind.
struct Wording {
    const char* title;
    const char* action;
    const char* question;
};
// One row for each Kind in the order of that enum, since iKind is the index. A null action means
// no action button, so the question is not read either.
constexpr Wording kWordings[] = {{"ewxg", "biangeng", "sfxzdqjnp"},
                                 {"fjtxjc", "baocun", "sfxzdqjnp2"},
                                 {"ewxg", "fugai", "sfxzdqjnp1"},
                                 {"dqjnp", nullptr, nullptr}};

class GameBattleSelectSeidCell : public ListCell {
public:
    using ListCell::init;
    bool init(const GameBattleSelectSeidLayer* owner) {
        list = owner;
        bgSp = addPicture(this, "img_ui/general/actor/select_bg.png", {56, 57});
        const float x = middleOf(bgSp).x;
        iconSp = uiAdd(bgSp, Sprite::create(), {x, 65});
        addPicture(bgSp, kCardFrame, {x, 65});
        seidName = addCardName(bgSp, 13, {x, 22}, kAtCentre);
        selectSp = addCentred(bgSp, uiPicture("img_ui/general/actor/select.png"));
        return true;
    }
    void show(int index) override {
        const GameBattleSelectSeidData& card = *list->getElemDataByIndex(index);
        bgSp->setName(Fmt("card%d", index));
        showCard(card.iSeid, iconSp, seidName);
        selectSp->setVisible(card.iIsSelected);
    }
    bool takesTap(const Touch* touch) const override { return isTouched(bgSp, touch); }

private:
    const GameBattleSelectSeidLayer* list = nullptr;
    Sprite* bgSp = nullptr;
    Sprite* iconSp = nullptr;
    Label* seidName = nullptr;
    Sprite* selectSp = nullptr;
};

} // namespace

bool GameBattleSelectSeidLayer::init(int value, EventDelegate* delegate, int kind) {
    if (!ListLayer::init()) return false;
    const bool isKnown = kind >= kForSlot && kind <= kViewPool;
    iValue = value;
    iKind = isKnown ? kind : kViewPool;
    opener = delegate;
    // An unknown kind becomes kViewPool with an empty list, as no cards are loaded for it.
    if (isKnown) initBaseData();
    initBaseShow();
    return true;
}

void GameBattleSelectSeidLayer::initBaseData() {
    // cards.empty() holds only for the first card taken, which therefore starts out marked and
    // agrees with iCurIdx 0. With {1: 0, 2: 31, 3: 45}, key 1 is skipped, 31 is marked and 45 is
    // not.
    for (const auto& [key, seid] : iKind == kNewPool ? history->warSeidMap : history->poolSeidMap)
        if (seid > 0) cards.push_back({key, seid, cards.empty()});
}

void GameBattleSelectSeidLayer::initBaseShow() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* window = addPicture(this, "img_ui/actor_info/bg8.png", uiScreenCentre());
    addList(window, {.view = {472, 395}, .cell = {112, 115}, .columns = 4}, {4, 10});
    infoPanel =
        uiAdd(window, GameBattleSelectSeidInfo::create(), {window->getContentSize().width - 280, 0}, kAtBottomLeft);
    addHeader(window);
    addCentred(window, uiPicture("img_ui/bg/bg_frame2.png"));
    updateRightShow();
}

void GameBattleSelectSeidLayer::addHeader(Node* window) {
    const Wording& wording = kWordings[iKind];
    Sprite* header =
        addPicture(window, "img_ui/actor_info/cont10.png", {0, window->getContentSize().height}, kAtTopLeft);
    const Vec2 middle = middleOf(header);
    addPicture(header, "img_ui/book_ui/cont_Shadow2.png", middle - Vec2(0, 2));
    TextLook title = kTowerTitle;
    title.anchor = kAtCentre;
    addLabel(header, LL(wording.title), title, {230, middle.y})->setName("titleSp");
    addButton(header, "close", {.picture = kCross, .press = Press::tint, .sound = kCloseSound},
              middle * 2 - Vec2(25, 30), [this] { removeFromParent(); });
    if (!wording.action) return;
    ButtonLook action = towerButton(kRedButton, wording.action);
    action.text.size = 18;
    action.press = Press::tint;
    // The place counts from the header's lower left corner, so the negative y puts the button far
    // below the header.
    addButton(header, "action", action, {598, -371}, [this] { askToReport(); });
}

ListCell* GameBattleSelectSeidLayer::makeCell() { return createRef<GameBattleSelectSeidCell>(this); }

const GameBattleSelectSeidData* GameBattleSelectSeidLayer::getElemDataByIndex(int index) const {
    return index >= 0 && index < itemCount() ? &cards[index] : nullptr;
}

void GameBattleSelectSeidLayer::setCurSeidShow(int seid) { infoPanel->setCurSeidShow(seid); }

void GameBattleSelectSeidLayer::updateRightShow() {
    const GameBattleSelectSeidData* card = getElemDataByIndex(iCurIdx);
    infoPanel->updataShowSeid(card ? card->iSeid : 0);
}

// --- choosing -------------------------------------------------------------------

void GameBattleSelectSeidLayer::mark(int index, bool chosen) {
    cards[index].iIsSelected = chosen;
    refreshItem(index);
}

void GameBattleSelectSeidLayer::cellTouchBack(int index) {
    if (!getElemDataByIndex(index)) return;
    // With a single choice the old mark goes first, so a second tap on the same card marks it
    // again. For the new pool the marks stay, and a second tap takes one away.
    if (iKind != kNewPool) mark(iCurIdx, false);
    const bool chooses = !cards[index].iIsSelected;
    // Only a new mark can be refused, not a removal. A refusal leaves iCurIdx and the right side
    // as they were.
    if (chooses && std::ranges::count(cards, true, &GameBattleSelectSeidData::iIsSelected) >= kFullCardPool)
        return toast(LL("kxjnpydsx"));
    mark(index, chooses);
    iCurIdx = index;
    updateRightShow();
}

void GameBattleSelectSeidLayer::askToReport() {
    if (!opener.get()) return;
    // A new pool may be confirmed without a mark; the other kinds need a card, since report reads
    // cards[iCurIdx].
    if (iKind != kNewPool && cards.empty()) return toast(LL("qxzjnp"));
    askQuestion(this, LL(kWordings[iKind].question), [this] {
        // The reference keeps this layer alive for removeFromParent even if the opener's callback
        // closes it. The opener is tested again because it may be gone by the time the player
        // answers.
        const RefPtr<Node> keep(this);
        if (EventDelegate* listener = opener) listener->connectingCallBack(report());
        removeFromParent();
    });
}

std::map<int, int> GameBattleSelectSeidLayer::report() const {
    if (iKind != kNewPool)
        return {{0, iKind == kForSlot ? kGiveCardToSlot : kTakeOfferedCard}, {1, iValue}, {2, cards[iCurIdx].iSeid}};
    // Key 0 is taken by the action, so size() gives the marked cards the keys 1, 2, 3 and so on
    // without gaps.
    std::map<int, int> chosen{{0, kResetCardPool}};
    for (const GameBattleSelectSeidData& card : cards)
        if (card.iIsSelected) chosen.emplace(chosen.size(), card.iIndex);
    return chosen;
}
