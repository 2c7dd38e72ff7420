/*
 * Shows the wars of the star-and-track event page by page, with a bar of stars and chests below,
 * and leads into a war. The slots are built once, and upDateShow fills them for the current page
 * from the shared record. Entering a war asks the server first; its reply lends generals and
 * goods, and only then does the roster open. Buying stars and opening chests share one call, whose
 * reply updates the record, tells the opener and redraws the screen.
 */
#include "screens/event_wars/ActivityBattleMainLayer.h"

#include "data/GameIds.h"
#include "model/HistoryGoods.h"
#include "model/Loans.h"
#include "model/ServerRecords.h"
#include "screens/event_wars/ShowActivityWarPopLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/BattleOpening.h"
#include "screens/roster/RosterMode.h"
#include "screens/story_hall/RomanceContentLayer.h"
#include "ui/kit/ChestBar.h"
#include "ui/kit/Kit.h"

namespace {

enum StarCall { kBuyStars, kOpenChest };
constexpr int kStarsOfChest = 3;

// The chests that are still closed, as a start of the star-box war tells them.
Json::Value closedBoxes(const ActivityBattleWarData& war) {
    // Each chest number leads to an array with one entry of goods. With chests 1 to 3, of which 1
    // is opened, the result has the members "2" and "3".
    Json::Value boxes(Json::objectValue);
    for (const auto& [box, goods] : war.boxGoods) {
        if (war.openedBoxes.count(box)) continue;
        Json::Value& content = boxes[std::to_string(box)].append(Json::objectValue);
        content["goodID"] = goods.first;
        content["count"] = goods.second;
    }
    return boxes;
}

} // namespace

bool ActivityBattleMainLayer::init(const EventBattleRecord& record, std::function<void()> whenChanged) {
    if (!YxLayer::init()) return false;
    // Set before anything is built, since the arrows and upDateShow read the wars from it.
    event = record;
    // Must not be empty, as sendStars calls it after a reply without testing it.
    changed = std::move(whenChanged);
    addBlurBackground();
    Sprite* background = addPicture(this, "img_ui/yyt/new/bg.png", uiScreenCentre());
    const auto close = [this] { removeFromParent(); };
    addHallBar(background, "", close, kBackSound);
    for (int place = 0; place < kSlots; ++place) addSlot(background, place);
    addStarBar(background);

    const Size size = background->getContentSize();
    ButtonLook arrow{.picture = "img_ui/actor_info/0_0005_left.png", .press = Press::tint, .anchor = kAtLeft};
    // Arrows show only when there is more than one page. This is settled once, at the opening.
    addButton(background, "left", arrow, {5, size.height / 2}, [this] { turnPage(-1); })->setVisible(pageCount() > 1);
    arrow.anchor = kAtRight;
    PictureButton* right =
        addButton(background, "right", arrow, {size.width - 5, size.height / 2}, [this] { turnPage(1); });
    // Both arrows use the picture of the left one, so this one is mirrored.
    right->getFace()->setFlippedX(true);
    right->setVisible(pageCount() > 1);
    // Comes last, because it writes into the slots, the star bar and the chests made above.
    upDateShow();
    return true;
}

// Builds the fixed parts of one place on the page. The button knows only its place; the war is
// worked out at the tap, so the slot serves each page.
void ActivityBattleMainLayer::addSlot(Node* background, int place) {
    Slot& slot = slots[place];
    slot.ground = addPicture(background, Fmt("img_ui/yyt/new/pic_%d.png", place + 5),
                             {86 + 281 * static_cast<float>(place), 118}, kAtBottomLeft);
    const auto [width, height] = slot.ground->getContentSize();
    // Star 1 stands in the middle, and star 0 is 36 to its left.
    for (int star = 0; star < std::ssize(slot.stars); ++star)
        slot.stars[star] = addPicture(slot.ground, "img_ui/event/_0049_star2.png",
                                      {width / 2 + 36 * static_cast<float>(star - 1), 78});
    slot.badge = addPicture(slot.ground, "img_ui/activity/new/icon_2_1.png", {width - 26, height - 26});
    slot.unopened = addLabel(slot.badge, "", {.size = 20, .outline = Color4B::BLACK}, middleOf(slot.badge));
    addButton(slot.ground, Fmt("menuItem1%d", place), {.picture = "img_ui/yyt/new/btn_1.png", .caption = LL("ruchang")},
              {width / 2, 34}, [this, place] { clickBattleBack(place); });
}

void ActivityBattleMainLayer::addStarBar(Node* background) {
    constexpr float kY = 60;
    const float left = background->getContentSize().width - 530;
    addPicture(background, "img_ui/event/_0041_star3.png", {left - 70, kY});
    starNumlab = addLabel(background, "", {.size = 20, .anchor = kAtLeft}, {left - 48, kY});
    starNumlab->setName("starNumlab");
    // The place of a chest times 3 is the number of stars it needs, so place 2 asks for 6. A tap
    // with fewer stars sends nothing.
    chests = uiAdd(background, ChestBar::create([this](int place) {
                       if (event->starTotal() >= kStarsOfChest * place) sendStars(kStarsOfChest * place, kOpenChest);
                   }),
                   {left, kY});
    addMenu = addButton(background, "addMenu", {.picture = "img_ui/event/secret/add_star.png"}, {left + 500, kY},
                        [this] { clickStarBack(); });
}

// --- what it shows ------------------------------------------------------------------

int ActivityBattleMainLayer::pageCount() const { return (static_cast<int>(event->wars.size()) + kSlots - 1) / kSlots; }

void ActivityBattleMainLayer::turnPage(int step) {
    // Adding the page count keeps the sum from going negative: from page 0 of 3, a step of -1
    // gives 2. At least one page is needed, which holds because the arrows are hidden otherwise.
    curPage = (curPage + step + pageCount()) % pageCount();
    upDateShow();
}

void ActivityBattleMainLayer::upDateShow() {
    for (int place = 0; place < kSlots; ++place) {
        // The place on the page becomes an index among all wars. On the last page, places beyond
        // the final war are hidden and not filled.
        const size_t index = static_cast<size_t>(curPage * kSlots + place);
        slots[place].ground->setVisible(index < event->wars.size());
        if (index < event->wars.size()) showWar(slots[place], event->wars[index]);
    }
    const int total = event->starTotal(), most = event->mostStars();
    starNumlab->setString(std::to_string(total));
    // Stars can be bought only once every war has at least one of its own.
    addMenu->setVisible(std::ranges::all_of(event->wars, [](const auto& war) { return war.star > 0; }));
    std::vector<ChestBar::Chest> shown;
    // A chest stands at every third star up to the most that can be had, which makes one for each
    // war. With 7 of 12 stars, those at 3 and 6 are ready or opened and those at 9 and 12 locked.
    for (int threshold = kStarsOfChest; threshold <= most; threshold += kStarsOfChest) {
        using enum ChestBar::State;
        const bool isOpened = event->stars.boxStar.count(threshold) != 0;
        // The total is tested first, so a chest shows as opened only while its threshold is
        // reached.
        shown.push_back({threshold, total < threshold ? locked : isOpened ? opened : ready});
    }
    // An event without wars has 0 as its most, so the bar is given 0 instead of a division by it.
    chests->show(most ? static_cast<float>(total) / static_cast<float>(most) : 0, shown);
}

void ActivityBattleMainLayer::showWar(const Slot& slot, const ActivityBattleWarData& war) const {
    for (int star = 0; star < std::ssize(slot.stars); ++star)
        uiSetPicture(slot.stars[star],
                     star < war.star ? "img_ui/event/_0041_star3.png" : "img_ui/event/_0049_star2.png");
    // With 3 chests and 1 opened the badge shows 2. At 0 it is hidden, and the number with it,
    // since the label is its child.
    const int left = static_cast<int>(war.boxGoods.size()) - static_cast<int>(war.openedBoxes.size());
    slot.badge->setVisible(left > 0);
    slot.unopened->setString(std::to_string(left));
}

// --- into a war -----------------------------------------------------------------------

void ActivityBattleMainLayer::clickBattleBack(int slot) {
    // Relies on upDateShow having hidden the places without a war, as the index is not checked
    // here.
    const ActivityBattleWarData& war = event->wars[curPage * kSlots + slot];
    // The callback captures a copy of the war and not the reference, so the reply is handled with
    // the war that was tapped, whatever page is shown by then.
    ITools::getInstance()->call("selectActivitiesWar", NetForm::ofPlayer().add("warID", war.warId), this,
                                [this, war](const Json::Value& result) { takeLoan(result, war); },
                                {.tag = "Post_selectActivitiesWar"});
}

// Everything that the roster and the battle are to use is put in place before the roster opens at
// the end.
void ActivityBattleMainLayer::takeLoan(const Json::Value& result, const ActivityBattleWarData& war) {
    lendGenerals(jsonMember(result, "heroes"));
    // Emptied first, so that goods lent for an earlier war do not remain among the new ones.
    history->eventGoods.removeAllElements();
    for (const Json::Value& item : jsonMember(result, "goods")) {
        GoodsElem record;
        record.loadJson(item);
        history->eventGoods.addElement(new HistoryGoods(&record));
    }
    // Only chests that are still closed are dealt, so an opened one does not pay again.
    dealRewardBoxes(closedBoxes(war));
    openScreen(ActorListLayer::createForBattle(kEventBattleRoster, kEventBattle, war.warId));
}

// --- stars for gold, and their chests ---------------------------------------------------

void ActivityBattleMainLayer::clickStarBack() {
    // When no star is missing, the tap opens nothing. Otherwise the number missing goes to the
    // dialog along with the price of one star.
    const int missing = event->mostStars() - event->starTotal();
    if (missing > 0)
        openScreen(ShowActivityWarPopLayer::create(missing, event->stars.price,
                                                   [screen = Weak<ActivityBattleMainLayer>(this)](int count) {
                                                       // The dialog may outlast this screen, so it holds
                                                       // only a weak reference, and its answer is dropped
                                                       // once the screen has gone.
                                                       if (screen.get()) screen.get()->sendStars(count, kBuyStars);
                                                   }));
}

// The meaning of stars depends on type: for kBuyStars it is how many to buy, for kOpenChest the
// threshold of the chest. The type is sent as its number, 0 or 1, so the order of StarCall must
// stay as it is.
void ActivityBattleMainLayer::sendStars(int stars, int type) {
    const auto onReply = [this](const Json::Value& result) {
        bookQuietly(result, false);
        // The record has to change before changed and upDateShow run, because the redraw reads
        // from it and the opener shares it.
        event->takeStars(result);
        changed();
        upDateShow();
    };
    ITools::getInstance()->call("buyOrRewardActivitiesWarStar",
                                NetForm::ofPlayer().add("star", stars).add("type", type), this, onReply,
                                {.tag = "Post_buyActivitiesWarStar"});
}
