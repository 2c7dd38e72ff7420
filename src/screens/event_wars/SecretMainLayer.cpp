/*
 * Shows the trial tower and the event wars as pages in a few slots that two arrows move along. The
 * tower has a page of its own, and any other page stands for events[page - 1]. updataShow() fills
 * the slots from firstPage on, and showOpen() notes in each slot whether its page is open, which
 * clickSlot() goes by. A tap on an event leads through setNextLayer() to openEvent(), which
 * prepares the battle and opens the screen of its kind.
 */
#include "screens/event_wars/SecretMainLayer.h"

#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "screens/event_wars/ActivityBoxWarLayer.h"
#include "screens/event_wars/ActivityPvpWarLayer.h"
#include "screens/event_wars/ActivtiesWarRank.h"
#include "screens/story_hall/RomanceContentLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kTowerPicture = 1; // an event's picture is its kind
constexpr float kSlotStep = 280;
constexpr Color3B kStateColor{201, 170, 116}, kClosedColor{255, 50, 50}, kTimeColor{240, 240, 240};

std::string countdownText(int seconds) { return titledDaysText("djs", seconds); }

} // namespace

bool SecretMainLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    // The records are shared, so the screen opened for an event works on the same one as this
    // list.
    for (const Json::Value& event : jsonMember(result, "arr"))
        events.push_back(std::make_shared<ActivitiesWarBaseData>(event));

    addBlurBackground();
    Sprite* background = addPicture(this, "img_ui/yyt/new/bg.png", uiScreenCentre());
    addHallBar(background, "img_ui/event/new/text_5_1.png", [this] { removeFromParent(); });
    const int shown = std::min(pageCount(), kSlots);
    // Centres the row whatever its length: three slots stand at -280, 0 and 280 from the middle,
    // two at -140 and 140.
    for (int place = 0; place < shown; ++place)
        addSlot(background,
                middleOf(background) + Vec2(kSlotStep * (static_cast<float>(place) - (shown - 1) / 2.0f), -20));
    addArrows(background);
    updataShow();
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendActivityWarRequest(0); });
    return true;
}

void SecretMainLayer::addSlot(Node* background, const Vec2& place) {
    // This is the place on the screen and not the page. clickSlot() adds firstPage at the tap, so
    // the callback stays right after paging.
    const int index = static_cast<int>(slots.size());
    Slot& slot = slots.emplace_back();
    // The tower's picture only gives the button a face to begin with; showOpen() sets that of the
    // page.
    slot.picture = addButton(background, Fmt("elem%d", index + 1),
                             {.picture = Fmt("img_ui/event/secret/pic%d.png", kTowerPicture), .sound = kSilent}, place,
                             [this, index] { clickSlot(index); });
    const Vec2 middle = middleOf(slot.picture);
    addPicture(slot.picture, "img_ui/yyt/new/frame_1.png", middle);
    slot.numLab = addLabel(slot.picture, "", {.size = 16, .outline = Color4B::BLACK}, {middle.x, 26});
    slot.readLab = addLabel(slot.picture, LL("jingqingqidai"),
                            {.size = 22, .color = kClosedColor, .outline = Color4B::BLACK}, middle);
    slot.timeLab = addLabel(background, "", {.size = 16, .color = kTimeColor, .outline = Color4B::BLACK},
                            place - Vec2(0, middle.y + 24));
    slot.countdown = Countdown::on(slot.timeLab, countdownText);
}

void SecretMainLayer::addArrows(Node* background) {
    const Size size = background->getContentSize();
    ButtonLook look{.picture = "img_ui/actor_info/0_0005_left.png", .press = Press::tint, .anchor = kAtLeft};
    leftArrow = addButton(background, "arrowLMenuItem", look, {5, size.height / 2}, [this] { clickArrowBack(-1); });
    look.anchor = kAtRight;
    rightArrow =
        addButton(background, "arrowRMenuItem", look, {size.width - 5, size.height / 2}, [this] { clickArrowBack(1); });
    rightArrow->getFace()->setFlippedX(true);
    // With no more pages than slots there is nowhere to move, so both arrows are hidden.
    for (PictureButton* arrow : {leftArrow, rightArrow}) arrow->setVisible(pageCount() > kSlots);
}

// --- the pages in sight -------------------------------------------------------

void SecretMainLayer::updataShow() {
    leftArrow->setEnabled(firstPage > 0);
    rightArrow->setEnabled(firstPage + kSlots < pageCount());
    int page = firstPage;
    for (Slot& slot : slots) showPage(slot, page++);
}

void SecretMainLayer::showPage(Slot& slot, int page) {
    // The slot may have shown another event before, and its countdown would go on writing to the
    // label. Everything optional is hidden first, and each case turns on what it needs.
    slot.countdown->stop();
    slot.timeLab->setVisible(false);
    slot.readLab->setVisible(false);
    if (page == kTowerPage) {
        slot.numLab->setString(Fmt(LL("junzhudengjidyishang"), towerLevel()));
        return showOpen(slot, kTowerPicture, history->getMasterLv() >= towerLevel());
    }
    const ActivitiesWarBaseData& event = *events[page - 1];
    // An event is in one of three states: not yet known, with the red notice and no state text;
    // running, with a countdown; or over, with the closed text.
    const bool isKnown = event.img != ActivitiesWarBaseData::kNotYetOpen;
    const bool isOpen = isKnown && event.secondsLeft() > 0;
    slot.readLab->setVisible(!isKnown);
    slot.numLab->setString(isKnown ? LL(isOpen ? "xskq" : "hdwkq") : "");
    if (isOpen) {
        slot.timeLab->setVisible(true);
        // When the time runs out, the redraw finds secondsLeft() at 0 and shows the event as
        // closed.
        slot.countdown->runUntil(event.endTime, [this] { updataShow(); });
    }
    showOpen(slot, event.img, isOpen);
}

void SecretMainLayer::showOpen(Slot& slot, int picture, bool isOpen) {
    slot.isOpen = isOpen;
    slot.picture->setPicture(Fmt("img_ui/event/secret/pic%d.png", picture));
    // A picture that already stands for "not yet open" keeps its colours; others are greyed while
    // closed.
    const bool isGrey = !isOpen && picture != ActivitiesWarBaseData::kNotYetOpen;
    slot.picture->getFace()->setColor(isGrey ? Color3B::GRAY : Color3B::WHITE);
    slot.numLab->setTextColor(Color4B(isOpen ? kStateColor : kClosedColor));
}

void SecretMainLayer::clickArrowBack(int step) {
    // Moves by one page at a time. The upper bound is kept from going below 0, since std::clamp
    // needs its bounds in order.
    firstPage = std::clamp(firstPage + step, 0, std::max(pageCount() - kSlots, 0));
    updataShow();
}

// --- opening ------------------------------------------------------------------

int SecretMainLayer::towerLevel() const {
    // Without an entry for the tower in the table, level 1 is enough.
    const IntMap& places = vxData->m_mOpenLevelIndex;
    return places.count(CityFunction::trialTower)
               ? vxData->m_mOpenLevelList[places[CityFunction::trialTower]]->openlevel
               : 1;
}

void SecretMainLayer::clickSlot(int index) {
    const int page = firstPage + index;
    if (!slots[index].isOpen)
        toast(page == kTowerPage ? Fmt(LL("junzhudengjidyishang"), towerLevel()) : std::string(LL("hdwkq")));
    else if (page == kTowerPage)
        GetNetDateTool::getInstance()->sendGetTrailTowerRequestInfo();
    else
        setNextLayer(events[page - 1]->img);
}

void SecretMainLayer::setNextLayer(int kind) {
    // Searches from the end, so of several events of one kind the last in the list is opened.
    const auto event =
        std::find_if(events.rbegin(), events.rend(), [kind](const auto& one) { return one->img == kind; });
    if (event == events.rend()) return;
    (*event)->secondsLeft() > 0 ? openEvent(*event) : toast(LL("hdwkq"));
}

// The roster and the battle learn of no other event's wounds, effects and opponents.
void SecretMainLayer::openEvent(const EventWarRecord& event) {
    // Done before the screen is made, so that the screen already finds this event's state in
    // place.
    event->prepareBattle();
    switch (event->img) {
    case ActivitiesWarBaseData::kStarBoxWar: return openScreen(ActivityBoxWarLayer::create(event));
    case ActivitiesWarBaseData::kPvpWar: return openScreen(ActivityPvpWarLayer::create(event));
    case ActivitiesWarBaseData::kRankWar: return openScreen(ActivtiesWarRank::create(event));
    }
}
