#include "screens/roster/ActorListCell.h"

#include "core/SpriteGray.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/PlayerInfo.h"
#include "model/ViceGenerals.h"
#include "net/ITools.h"
#include "screens/roster/ActorListTableView.h"
#include "screens/roster/RosterMode.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kCardPlace{40, 51};
constexpr Color3B kNameColor{255, 255, 166}, kLentNameColor{166, 166, 166};
constexpr Color3B kSortTextColor{150, 255, 40}, kRoleColor{255, 210, 129};
constexpr Color4B kSortTextOutline{11, 22, 0, 255};
constexpr float kFigureLift = 12; // clear of the two lines of text
constexpr int kGrades = 5;
constexpr const char* kRecruitedStamp = "img_ui/actor_info/icon18.png";

// Shows the picture, or hides the sprite.
void showIf(bool shown, Sprite* sprite, const std::string& picture) {
    sprite->setVisible(shown);
    if (shown) uiSetPicture(sprite, picture);
}

void setGrey(Node* node, bool grey) { (grey ? addSpriteGray : removeSpriteGray)(node); }

} // namespace

bool ActorListCell::init(const ActorListTableView* owner) {
    m_pActorListTbv = owner;
    bgSp = uiPicture("img_ui/actor_info/select_bg1.png");
    bgSp->setName("highlight");
    card = Node::create();
    card->setContentSize(bgSp->getContentSize());
    uiAdd(this, card, kCardPlace);
    groundSp = addCentred(card, Sprite::create());
    addCentred(card, bgSp);
    imgSp = uiAdd(card, Sprite::create(), middleOf(card) + Vec2(0, kFigureLift));
    addTexts();
    addMarks();
    return true;
}

void ActorListCell::addTexts() {
    const auto [width, height] = card->getContentSize();
    nameLab = addLabel(card, "", {.size = 16, .outline = Color4B::BLACK}, {width / 2, 14});
    infoLab = addLabel(card, "", {.size = 12, .color = kSortTextColor, .outline = kSortTextOutline}, {width / 2, 30});
    collectionSp = addPicture(card, "img_ui/actor_info/icon9.png", {0, height - 24}, kAtTopLeft);
    Sprite* costBadge =
        addPicture(card, "img_ui/actor_info/icon11.png", {collectionSp->getContentSize().width / 2, height}, kAtTop);
    costLab = addLabel(costBadge, "", {.size = 12}, middleOf(costBadge));
}

void ActorListCell::addMarks() {
    const auto [width, height] = card->getContentSize();
    selectedSp = addPicture(card, "img_ui/jingjichang/frame_10.png", middleOf(card));
    selectedSp->setName("taken");
    fixSp = addStamp("forced", "img_ui/actor_info/icon15.png");
    avoidSp = addStamp("barred", "img_ui/actor_info/icon16.png");
    recruitSp = addStamp("recruit", kRecruitedStamp);
    deadSp = addStamp("fallen", "img_ui/actor_info/icon18_2.png");
    hadDefSp = addStamp("away", "img_ui/event/paiqian/sign_3.png");
    showSp = addStamp("onCard", "img_ui/actor_info/icon24.png");
    defensiveSp = addStamp("holder", "img_ui/jingjichang/sign_1_1.png");

    isGreatSp = addPicture(card, "new_ui/buff/119.png", middleOf(card) + Vec2(-9, 49), kAtTop);
    isGreatSp->setScale(0.25f);
    const Vec2 corner{width - 5, height - 4};
    generalLab = addLabel(card, LL("fu"),
                          {.size = 14, .color = kRoleColor, .outline = Color4B::BLACK, .anchor = kAtTopRight}, corner);
    generalSp = addPicture(card, "img_ui/actor_info/biography/cont_1.png", corner, kAtTopRight);
    disIndexBgSp = addPicture(card, "img_ui/actor_info/dispatch_index_bg.png", {width, height - 12}, kAtRight);
    disIndexLab = addLabel(disIndexBgSp, "", {.size = 12, .outline = Color4B::BLACK}, middleOf(disIndexBgSp));
    disIndexLab->setName("slot");
}

Sprite* ActorListCell::addStamp(const char* name, const char* picture) {
    Sprite* stamp = addPicture(card, picture, middleOf(card));
    stamp->setName(name);
    return stamp;
}

void ActorListCell::show(int index) {
    const ActorListData& entry = *m_pActorListTbv->getDataElemByIndex(index);
    const int mode = m_pActorListTbv->getMode();
    HistoryActor* general = rosterGeneral(entry.actorId);
    setName(Fmt("general%d", entry.actorId));
    card->setVisible(general);
    if (!general) return;
    showGeneral(entry, *general, mode);
    showPlace(entry, mode);
    showStamps(entry, mode);
    showRole(entry.actorId, *general);
}

void ActorListCell::showGeneral(const ActorListData& entry, HistoryActor& general, int mode) {
    ActorAttr* hero = vxData->m_mDicHero[entry.actorId - 1];
    uiSetPicture(groundSp, Fmt("img_ui/actor_info/roster_card_%d.png", std::clamp<int>(hero->quality, 1, kGrades)));
    // The first frame of his walk.
    showUnitFrame(imgSp, general.getActorSImgPath("mov", -1, true), 0);
    for (Sprite* sprite : {groundSp, imgSp}) setGrey(sprite, entry.selected == ActorListData::kShownOnly);

    nameLab->setString(hero->getActorName());
    nameLab->setTextColor(Color4B(mode == kTrialTowerRoster && !general.ownFlag ? kLentNameColor : kNameColor));
    infoLab->setString(entry.sorttext);
    costLab->setString(std::to_string(general.getActorCost()));
    collectionSp->setVisible(entry.collection);
    isGreatSp->setVisible(entry.greatHero);
}

// His place in this team, or who else has him.
void ActorListCell::showPlace(const ActorListData& entry, int mode) {
    const bool isHeld = isHeldElsewhere(entry, mode);
    const bool namesHolder = isHeld && mode != kCityTeamRoster && mode != kHangUpRoster;
    showIf(namesHolder, defensiveSp,
           mode == kPostRoster ? "img_ui/guanjie/sign_2.png"
                               : Fmt("img_ui/jingjichang/sign_1_%d.png", entry.defensiveId));
    hadDefSp->setVisible(isHeld && mode == kHangUpRoster);
    if (mode == kCityTeamRoster)
        selectedSp->setVisible(entry.defId > 0 && !entry.curPrepareId);
    else
        selectedSp->setVisible(mode == kDefensiveWarRoster ? entry.isDead : isHeld);

    bgSp->setVisible((entry.selected == ActorListData::kChosen || entry.fixHid) && !namesHolder);
    const int slot = entry.fixHid ? entry.fixHid : entry.dispatch;
    disIndexBgSp->setVisible(slot != 0);
    if (slot != 0) disIndexLab->setString(std::to_string(slot));
}

void ActorListCell::showStamps(const ActorListData& entry, int mode) {
    fixSp->setVisible(entry.fixHid);
    avoidSp->setVisible(entry.avoidHid);
    deadSp->setVisible(entry.isDead);
    showSp->setVisible(mode == kShowcaseRoster && history->playerInfo->fiveHeroesSet.count(entry.actorId));
    if (entry.selected == ActorListData::kShownOnly)
        showIf(true, recruitSp, "img_ui/actor_info/icon18_1.png");
    else
        showIf(entry.isRecruit && history->battleType != kTrialBattle, recruitSp, kRecruitedStamp);
}

// The badge of a role that he is still earning is grey.
void ActorListCell::showRole(int heroId, const HistoryActor& general) {
    const bool isOpen = history->playerInfo->getGeneralIsOpen();
    const bool hasRole = general.getGeneralType() == kMainGeneral || general.getGeneralType() == kViceGeneral;
    const auto task = history->heroTaskMap.find(heroId);
    const bool hasTask = task != history->heroTaskMap.end();
    const int role = hasRole ? general.getGeneralType() : hasTask ? entryOf(task->second, 0) : 0;

    showIf(isOpen && role > 0, generalSp, Fmt("img_ui/actor_info/biography/cont_%d.png", role));
    setGrey(generalSp, !hasRole);
    generalLab->setVisible(isOpen && !hasRole && !hasTask && vxData->m_mAdjutantOpenByHid.count(heroId));
}
