#include "screens/roster/BottomButtons.h"

#include "screens/roster/ActorListLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kLargeButton = "img_ui/actor_info/0_0008_btn5.png";
constexpr const char* kDetailsCaption = "img_ui/text/text108.png";
constexpr float kButtonY = 26, kLeftButtonX = 76, kMiddleButtonX = 160, kRightButtonX = 226;
enum PriceLine { kFirstPrice = 1, kSecondPrice };

const char* confirmCaption(int mode) {
    switch (mode == kSpareTeamRoster ? RosterButton::details : rosterRules(mode).button) {
    case RosterButton::dispatch:
    case RosterButton::enterAlone: return "img_ui/text/text7.png";
    case RosterButton::handOverTeam:
    case RosterButton::handOverGeneral: return "img_ui/text/text37.png";
    case RosterButton::showcase: return "img_ui/text/text122.png";
    default: return kDetailsCaption;
    }
}

void addPrice(Node* button, PriceLine line, const char* coin, float size, float rise) {
    constexpr float kCoinScalePerPoint = 0.055f, kCoinX = 64, kPriceX = 78;
    const float y = middleOf(button).y + rise;
    addPicture(button, coin, {kCoinX, y})->setScale(size * kCoinScalePerPoint);
    addLabel(button, "", {.size = size, .anchor = kAtLeft}, {kPriceX, y})->setTag(line);
}

void showPrice(PictureButton* button, PriceLine line, int price) {
    static_cast<Label*>(button->getFace()->getChildByTag(line))->setString(std::to_string(price));
}

} // namespace

bool BottomButtons::init(ActorListLayer* owner, float middle) {
    if (!Node::init()) return false;
    roster = owner;
    const ButtonLook own{.picture = kLargeButton, .captionPicture = confirmCaption(roster->getMode())};
    const bool choosesGeneral = roster->getMode() == kPostRoster;
    confirm = roster->addMenuButton(this, "battleBtn", own, {middle, kButtonY},
                                    choosesGeneral ? ActorListLayer::kChooseButton : ActorListLayer::kConfirmButton);

    forGold = addPriceButton("recuritMenuItem1", "img_ui/actor_info/menu_btn23.png", kLeftButtonX,
                             ActorListLayer::kGoldButton);
    addPrice(forGold, kFirstPrice, "img_ui/event/_0004_icon_gold.png", 14, 0);
    forSilver = addPriceButton("recuritMenuItem2", "img_ui/actor_info/menu_btn22.png", kRightButtonX,
                               ActorListLayer::kSilverButton);
    addPrice(forSilver, kFirstPrice, "img_ui/event/_0007_icon_sliver.png", 12, 9);
    addPrice(forSilver, kSecondPrice, "img_ui/event/_0002_icon_yuxi.png", 12, -9);

    const Vec2 place{kMiddleButtonX, kButtonY};
    if (roster->rules().has(kOffersRecruits)) {
        priceless = addButton(this, "recuritMenuItem_un", {.picture = "img_ui/actor_info/menu_btn40.png"}, place, {});
        priceless->setEnabled(false);
    }
    const ButtonLook look{.picture = kLargeButton, .captionPicture = kDetailsCaption, .press = Press::tint};
    details = addButton(this, "recuritMenuItem3", look, place, [this] { roster->addActorDetailsLayer(); });
    return true;
}

PictureButton* BottomButtons::addPriceButton(const char* name, const char* picture, float x, int tag) {
    const ButtonLook look{.picture = picture, .caption = LL("zhaomu"), .captionShift = {-40, 0}};
    return roster->addMenuButton(this, name, look, {x, kButtonY}, tag);
}

void BottomButtons::show() {
    const int heroId = roster->getCurActorId();
    const bool isInFocus = heroId >= 1, isOwned = history->isOwnActor(heroId);
    const bool isOnOffer = isInFocus && !isOwned && roster->infoOf(ActorListLayer::kInfoOwned) == 0;
    const bool recruits = roster->getMode() == kRecruitRoster, recruitsOnTheSpot = priceless != nullptr;
    const bool hasGoldPrice = roster->infoOf(ActorListLayer::kInfoGold) > 0;

    const bool isForSale = isOnOffer && !roster->isRecruitBarred() && (recruits || (recruitsOnTheSpot && hasGoldPrice));
    showPrices(isForSale);
    // Before a stage only the arms challenge takes gold.
    if (recruitsOnTheSpot && roster->getMode() != kArmsChallengeRoster) forGold->setVisible(false);
    if (priceless) priceless->setVisible(isOnOffer && !isForSale);
    details->setVisible(recruits && isInFocus && !isForSale);
    confirm->setVisible(!recruits && !(recruitsOnTheSpot && isInFocus && !isOwned));
}

void BottomButtons::showPrices(bool shown) {
    const int silver = roster->infoOf(ActorListLayer::kInfoSilver);
    const int seals = roster->infoOf(ActorListLayer::kInfoJadeSeal);
    const bool takesSilver = silver != 0 || seals != 0;
    forGold->setVisible(shown);
    forGold->setPositionX(takesSilver ? kLeftButtonX : kMiddleButtonX);
    showPrice(forGold, kFirstPrice, roster->infoOf(ActorListLayer::kInfoGold));
    forSilver->setVisible(shown && takesSilver);
    showPrice(forSilver, kFirstPrice, silver);
    showPrice(forSilver, kSecondPrice, seals);
}
