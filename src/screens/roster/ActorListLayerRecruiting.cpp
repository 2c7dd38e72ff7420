// What the panel offers of a general who may be recruited: his effects, and his price.
#include "screens/roster/ActorListLayer.h"

#include "model/Loans.h"
#include "screens/general_detail/ActorEffectData.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kSlotsInRow = ActorEffectData::kSlots;
constexpr float kLeftButtonX = 76, kMiddleButtonX = 160, kRightButtonX = 226;
constexpr float kCoinX = 64, kPriceX = 78;
enum PriceLine { kFirstPrice = 1, kSecondPrice };

// Coin and number hang at one height, rise points off the button's middle. The tag is what lets
// showPrice find the number again, and showRecruitPrices later replaces the text set here. The
// coin is scaled with the type: size 14 gives 14 * 0.055 = 0.77, size 12 gives 0.66.
void addPrice(Node* button, PriceLine line, const char* coin, float size, float rise) {
    constexpr float kCoinScalePerPoint = 0.055f;
    const float y = middleOf(button).y + rise;
    addPicture(button, coin, {kCoinX, y})->setScale(size * kCoinScalePerPoint);
    addLabel(button, "3000", {.size = size, .anchor = kAtLeft}, {kPriceX, y})->setTag(line);
}

void showPrice(PictureButton* button, PriceLine line, const std::string& price) {
    // The cast is unchecked and getChildByTag returns null for an unknown tag, so ask only for a
    // line that addPrice has put on this button. The silver button has both lines, the gold one
    // has kFirstPrice alone.
    static_cast<Label*>(button->getFace()->getChildByTag(line))->setString(price);
}

} // namespace

// --- effects --------------------------------------------------------------

void ActorListLayer::addEffectSlots(Node* box) {
    const float height = box->getContentSize().height;
    for (int slot = 0; slot < 2 * kSlotsInRow; ++slot) {
        // The general's own effects fill the upper row and his job's the lower. Slot 0 stands at x
        // 75 and 0.75 of the height; slot kSlotsInRow starts again at x 75, at 0.25 of the height.
        const Vec2 place(75 * (slot % kSlotsInRow + 1), height * (slot < kSlotsInRow ? 0.75f : 0.25f));
        Sprite* frame = keep(Fmt("bgSpSeid%d", slot), addPicture(box, "img_ui/bg_frame/se_frame60.png", place));
        // Icon and mask are children of the frame, so hiding it hides both, whatever their own
        // flags say.
        frame->setVisible(false);
        keep(Fmt("iconSpSeid%d", slot), addCentred(frame, ITools::getInstance()->getSpriteWithPath("img/Seid/1.png")));
        keep(Fmt("maskSpSeid%d", slot), addCentred(frame, uiPicture("img_ui/new_actor_info/actor_info_cont_4.png")))
            ->setVisible(false);
    }
}

void ActorListLayer::initHeroSeidData(int heroId) {
    HistoryActor& general = *generalOf(heroId);
    // None of his own is locked here, so that each can be read before he is paid for.
    ActorEffectData rows[] = {ActorEffectData::ofGeneral(general, serverHeroId(heroId), {{0, 1}}),
                              ActorEffectData::ofJob(general)};
    for (ActorEffectData& row : rows) {
        row.setActorId(heroId);
        // Each row is copied to the heap and replaces the one kept under the same type, so what an
        // earlier general had there is gone.
        m_mapEffectData[row.getType()] = std::make_unique<ActorEffectData>(row);
    }
}

// Fills one row of slots, so it takes one call for the general's own effects and another for his
// job's.
void ActorListLayer::updateHeroSeidShow(ActorEffectData* data) {
    const bool isOfJob = data->getType() == ActorEffectData::kOfJob;
    for (int index = 0; index < kSlotsInRow; ++index) {
        // The data counts its slots from 0 in both rows, while the names of the sprites run on:
        // index 0 of the job is sprite kSlotsInRow.
        const int slot = index + (isOfJob ? kSlotsInRow : 0);
        const Seid* effect = effectInSlot(entryOf(data->slotSeid, index));
        Sprite* icon = element<Sprite>(Fmt("iconSpSeid%d", slot));
        icon->setVisible(effect != nullptr);
        // Without an effect there is no picture number to read. The old texture then stays on the
        // icon, which has just been hidden.
        if (effect) uiSetTexture(icon, ITools::getInstance()->getTextureWithPath(Fmt("img/Seid/%d.png", effect->img)));
        Sprite* mask = element<Sprite>(Fmt("maskSpSeid%d", slot));
        uiSetPicture(mask, isOfJob ? "img_ui/actor_info/biography/pic_1.png" : "img_ui/bg_frame/lock_frame60.png");
        // An empty slot is masked just like a closed one. The mask goes away only where there is
        // an effect and its slotOpen entry is not 0.
        mask->setVisible(!effect || entryOf(data->slotOpen, index) == 0);
    }
}

// --- buttons --------------------------------------------------------------

void ActorListLayer::addRecruitButtons(Node* page) {
    const auto addRecruitButton = [&](const char* name, const char* picture, float x, int tag) {
        const ButtonLook look{.picture = picture, .caption = LL("zhaomu"), .captionShift = {-40, 0}};
        PictureButton* button = addMenuButton(page, name, look, {x, kLargeButtonY}, tag);
        button->setVisible(false);
        return button;
    };
    Node* gold = addRecruitButton("recuritMenuItem1", "img_ui/actor_info/menu_btn23.png", kLeftButtonX, kGoldButton);
    addPrice(gold, kFirstPrice, "img_ui/event/_0004_icon_gold.png", 14, 0);
    Node* silver =
        addRecruitButton("recuritMenuItem2", "img_ui/actor_info/menu_btn22.png", kRightButtonX, kSilverButton);
    // The two prices share one button, 9 above and 9 below its middle, hence the smaller type.
    addPrice(silver, kFirstPrice, "img_ui/event/_0007_icon_sliver.png", 12, 9);
    addPrice(silver, kSecondPrice, "img_ui/event/_0002_icon_yuxi.png", 12, -9);

    const Vec2 middle{kMiddleButtonX, kLargeButtonY};
    if (rules().has(kOffersRecruits)) {
        // This button exists only under kOffersRecruits, so whoever looks it up must test the same
        // rule first, as showBottomButtons does. It shares its place with the lone gold button,
        // and the two are shown in turn.
        PictureButton* priceless = addMenuButton(page, "recuritMenuItem_un",
                                                 {.picture = "img_ui/actor_info/menu_btn40.png"}, middle, kGoldButton);
        priceless->setEnabled(false);
        priceless->setVisible(false);
    }
    const ButtonLook look{.picture = kLargeButton, .captionPicture = "img_ui/text/text108.png", .press = Press::tint};
    keep("recuritMenuItem3", addButton(page, "", look, middle, [this] { addActorDetailsLayer(); }))->setVisible(false);
}

void ActorListLayer::setRecuritInfo(int isOpen, int pedigreeId) {
    const NetPedigree* pedigree = vxData->m_mPedigree[pedigreeId];
    // The label's visibility doubles as the record of a locked pedigree: showBottomButtons reads
    // it back. It must therefore be set before that call, and hiding the label for another reason
    // would put the general up for sale.
    Label* note = element<Label>("recuritText");
    note->setString(!isOpen && pedigree ? pedigree->open_info : "");
    note->setVisible(!isOpen);
    showBottomButtons();
}

// Decides every button from the general in focus, the mode and the lock note, so call it again
// whenever one of these changes. In the recruiting roster a general on offer shows his prices if
// his pedigree is open, and otherwise the button for his details.
void ActorListLayer::showBottomButtons() {
    const bool isInFocus = m_iCurActorId >= 1;
    const bool isOwned = history->isOwnActor(m_iCurActorId);
    const bool isOnOffer = isInFocus && !isOwned && entryOf(m_mapCurActorInfo, kInfoOwned) == 0;
    const bool recruits = m_iMode == kRecruitRoster, recruitsOnTheSpot = rules().has(kOffersRecruits);
    const bool hasGoldPrice = entryOf(m_mapCurActorInfo, kInfoGold) > 0;
    const bool isPedigreeLocked = element("recuritText")->isVisible();

    // The recruiting roster asks only about the pedigree and lets a gold price of 0 pass.
    // Elsewhere the mode must offer recruits and the gold price must be above 0.
    const bool isForSale = isOnOffer && (recruits ? !isPedigreeLocked : recruitsOnTheSpot && hasGoldPrice);
    // This must come before the next lines, since it may show the gold button that one of them
    // hides again.
    showRecruitPrices(isForSale);
    // Before a stage only the arms challenge takes gold.
    if (recruitsOnTheSpot && m_iMode != kArmsChallengeRoster) element("recuritMenuItem1")->setVisible(false);
    if (recruitsOnTheSpot) element("recuritMenuItem_un")->setVisible(isOnOffer && !hasGoldPrice);
    element("recuritMenuItem3")->setVisible(recruits && isInFocus && !isForSale);
    m_dicMenuItem->setVisible(!recruits && !(recruitsOnTheSpot && isInFocus && !isOwned));
}

void ActorListLayer::showRecruitPrices(bool shown) {
    const int silverPrice = entryOf(m_mapCurActorInfo, kInfoSilver);
    const int sealPrice = entryOf(m_mapCurActorInfo, kInfoJadeSeal);
    const bool takesSilver = silverPrice != 0 || sealPrice != 0;

    PictureButton* gold = element<PictureButton>("recuritMenuItem1");
    gold->setVisible(shown);
    // With silver or seals to pay, gold moves left to x 76 beside the silver button at 226; alone
    // it takes the middle at 160.
    gold->setPositionX(takesSilver ? kLeftButtonX : kMiddleButtonX);
    showPrice(gold, kFirstPrice, std::to_string(entryOf(m_mapCurActorInfo, kInfoGold)));

    PictureButton* silver = element<PictureButton>("recuritMenuItem2");
    // Either silver or seals is enough to show the button, so one of its two lines may read 0.
    silver->setVisible(shown && takesSilver);
    showPrice(silver, kFirstPrice, std::to_string(silverPrice));
    showPrice(silver, kSecondPrice, std::to_string(sealPrice));
}
