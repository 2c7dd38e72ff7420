#include "screens/general_detail/AscendPage.h"

#include "core/ChessApplication.h"
#include "model/GeneralLimits.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/general_growth/ActorRecruitOrJobUpLayer.h"
#include "screens/general_growth/GrowthPrices.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "screens/roster/RosterMode.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kFirstOwnFigure = 400; // figures below it are those of the jobs
constexpr int kMoveWithStates = 1;
constexpr Color3B kNameColor{255, 255, 166};

int wearingLevel(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return item ? item->fit_lv : 0;
}

void promote(HistoryActor& general, const Json::Value& result) {
    const int heroId = general.actorId + 1;
    general.setHeroCE(jsonCount(result, "CE", general.getHeroCE()));
    history->qualityIndex[general.grade].erase(heroId);
    general.updateJobId(++general.grade);
    general.UpdataGoodEffect(1); // the job's effects, and those that the quality opens
    general.InitFiveAllAbility();
    history->qualityIndex[general.grade][heroId] = 1;
    if (general.getHistoryImageFight(false) >= kFirstOwnFigure) return;
    general.setHistoryImageFight(vxData->m_pJobImgIds[general.getJobId()]);
    history->LoadBattleActorImage(static_cast<short>(general.actorId));
}

void addNote(Node* question, const std::string& text) {
    addLabel(question, text, {.size = 16, .color = kNameColor}, uiScreenCentre() - Vec2(0, 48));
}

} // namespace

// --- building -------------------------------------------------------------------

bool AscendPage::init() {
    Sprite* ground = addPicture(this, "img_ui/actor_info/bg7.png", {getContentSize().width - 4, 4}, kAtBottomRight);
    for (int slot = kWeaponSlot; slot <= kAccessorySlot; ++slot) gear[slot] = addGear(ground, slot);
    levelCondition = addCondition(ground, 1, 150);
    strengthCondition = addCondition(ground, 2, 94);

    const float middle = middleOf(ground).x;
    transferMenuItem =
        addButton(ground, "transferMenuItem", {.picture = "img_ui/actor_info/menu_btn13.png", .press = Press::tint},
                  {middle, 34}, [this] { askToAscend(); });
    const float y = middleOf(transferMenuItem).y;
    addPicture(transferMenuItem, "img_ui/actor_info/price_silver.png", {173, y});
    currNumLab = addLabel(transferMenuItem, "", {.size = 16}, {213, y});
    maxGrade = addPicture(ground, "img_ui/actor_info/text10.png", {middle, 37});
    maxGrade->setName("maxGrade");
    return true;
}

AscendPage::Gear AscendPage::addGear(Node* ground, int slot) {
    const float x = 81 + 142.f * static_cast<float>(slot - kWeaponSlot);
    Gear added;
    added.icon = uiAdd(ground, GearSlotSprite::create(nullptr, 1.f), {x, 317});
    added.icon->setName(Fmt("gear%d", slot));
    added.icon->setDelegate(&screen);
    added.icon->setCallback([this, slot](Ref*) {
        if (itemIn(slot).isGoods())
            openScreen(GoodsInfoDialogLayer::create(&itemIn(slot), GoodsInfoDialogLayer::kViewOnly));
    });
    added.name = addLabel(ground, "", {.size = 16, .color = kNameColor}, {x, 372});
    added.advance =
        addButton(ground, Fmt("advance%d", slot), {.picture = "img_ui/actor_info/menu_btn12.png", .press = Press::tint},
                  {x, 243}, [this, slot] { askToAdvance(slot); });
    added.upgrade =
        addButton(ground, Fmt("upgrade%d", slot), {.picture = "img_ui/actor_info/menu_btn34.png", .press = Press::tint},
                  {x, 243}, [this, slot] { askToUpgrade(slot); });
    added.topMark = addPicture(ground, "img_ui/actor_info/icon4.png", {x, 243});

    // Elsewhere the tag's picture is a button: here it has a narrow gap to fit, under red letters.
    Node* tag = uiAdd(ground, Node::create(), {x, 273});
    Sprite* plate = addPicture(tag, "img_ui/actor_info/cont11.png", {});
    plate->setScale(0.9f, 0.6f);
    plate->setColor(Color3B::BLACK);
    added.requirement = addLabel(tag, "", {.size = 12, .color = {224, 17, 11}}, {});
    return added;
}

AscendPage::Condition AscendPage::addCondition(Node* ground, int number, float y) {
    Sprite* row = addPicture(ground, "img_ui/actor_info/cont4.png", {middleOf(ground).x, y});
    const Vec2 icon(35, middleOf(row).y);
    addPicture(row, Fmt("img_ui/actor_info/icon%d.png", number), icon)->setScale(0.7f);
    addPicture(row, "img_ui/bg_frame/se_frame42.png", icon);
    const Vec2 text = icon + Vec2(39, 0);
    return {addLabel(row, "", {.size = 16, .outline = Color4B(0, 0, 0, 100), .anchor = kAtLeft}, text),
            addLabel(row, "", {.size = 16, .color = kNameColor, .anchor = kAtLeft}, text + Vec2(184, 0)),
            uiAdd(row, Sprite::create(), {row->getContentSize().width - 12, icon.y}, kAtRight)};
}

// --- showing --------------------------------------------------------------------

HistoryGoods& AscendPage::itemIn(int slot) const { return *general().equipSlots.at(slot); }

void AscendPage::refresh() {
    for (const auto& [slot, shownGear] : gear) showGear(slot, shownGear);
    showAscension();
}

void AscendPage::showGear(int slot, const Gear& shownGear) {
    HistoryGoods& item = itemIn(slot);
    shownGear.icon->updateSprite(item.isGoods() ? &item : nullptr);
    shownGear.icon->setAttribute(shown().actorId, slot);
    shownGear.name->setString(item.isGoods() ? Fmt("%s Lv%d/%d", item.GetGoodsName(0), item.level, item.GetMaxLv())
                                             : "");

    int next = item.GetNetStrengGoodsId();
    if (next == 0 && vxData->isExHero(shown().actorId)) next = item.GetNetStrengExGoodsId();
    const bool advances = next > 0, isGrown = item.GetLvIsMax();
    const bool isTooYoung = general().GetActorLv() < wearingLevel(next);
    const bool isDefence = shown().openMode == kArenaDefenceRoster || shown().openMode == kAthleticsDefenceRoster;
    shownGear.topMark->setVisible(!advances);
    shownGear.advance->setVisible(advances);
    shownGear.advance->setEnabled(isGrown && !isTooYoung && !shown().isLocked());
    shownGear.upgrade->setVisible(advances && !isGrown && !isDefence);
    shownGear.upgrade->setEnabled(!shown().isLocked());
    shownGear.requirement->setString(LF("xuyaowujiangdadaolvd", wearingLevel(next)));
    shownGear.requirement->getParent()->setVisible(advances && isGrown && isTooYoung);
}

bool AscendPage::Condition::show(const std::string& wording, int reached, int needed) const {
    text->setString(wording);
    progress->setString(Fmt("%d/%d", reached, needed));
    uiSetPicture(mark, reached < needed ? "img_ui/actor_info/icon6.png" : "img_ui/actor_info/icon5.png");
    return reached >= needed;
}

// At the top the conditions of his last ascension stay, as met.
void AscendPage::showAscension() {
    const int quality = general().grade;
    const bool isTop = quality >= vxData->getMaxHeroQuality(shown().actorId) || !vxData->m_mHeroGradeup[quality + 1];
    const NetHeroGradeup* row = vxData->m_mHeroGradeup[isTop ? quality : quality + 1];
    const NetHeroGradeup grade = row ? *row : NetHeroGradeup();
    const std::string name = vxData->m_mDicHero[shown().actorId - 1]->getActorName();

    const bool hasLevel =
        levelCondition.show(LF("dadaosdji", name, grade.lv), isTop ? grade.lv : general().GetActorLv(), grade.lv);
    const bool hasStrength = strengthCondition.show(LF("sqianghuadaodji", name, grade.stage),
                                                    isTop ? grade.stage : general().getActorStrengLv(), grade.stage);
    transferMenuItem->setVisible(!isTop);
    transferMenuItem->setEnabled(!isTop && hasLevel && hasStrength && !shown().isLocked());
    currNumLab->setString(std::to_string(grade.consume));
    maxGrade->setVisible(isTop);
}

// --- asking and sending ---------------------------------------------------------

// Where a special general's gear has two ways to go, the button is offered for the
// ordinary one, and he takes his own.
void AscendPage::askToAdvance(int slot) {
    screen.selectEquipSlot(slot);
    const HistoryGoods& item = itemIn(slot);
    const int neededLevel = wearingLevel(advancedGear(shown().actorId, item));
    if (!item.GetLvIsMax()) return toast(LF("qtszbddj", item.GetMaxLv()));
    if (general().GetActorLv() < neededLevel) return toast(LF("qtswjddj", neededLevel));
    const std::map<int, int> price = gearAdvancePrice(shown().actorId, item);
    if (price.empty()) return;
    HistoryGoods next = item;
    next.goodsId = advancedGear(shown().actorId, item);
    next.good = vxData->m_mGoodsItem[next.goodsId];
    next.level = 1;
    ActorPopLayer* question = ActorPopLayer::create(kAscendPop, &screen, price);
    if (next.good)
        addNote(question, LF("gearbecomes", item.GetGoodsName(0), item.GetPrimaryAbility(), next.GetGoodsName(0),
                             next.GetPrimaryAbility()));
    openScreen(question);
}

void AscendPage::askToUpgrade(int slot) {
    screen.selectEquipSlot(slot);
    const int price = gearLevelPrice(shown().actorId, itemIn(slot));
    HistoryGoods next = itemIn(slot);
    ++next.level;
    ActorPopLayer* question = ActorPopLayer::create(kItemLevelUpPop, &screen, {{ActorPopLayer::kJadeSealPrice, price}});
    addNote(question, LF("geargrows", next.level, itemIn(slot).GetPrimaryAbility(), next.GetPrimaryAbility()));
    openScreen(question);
}

void AscendPage::askToAscend() {
    const int price = vxData->m_mHeroGradeup[general().grade + 1]->consume;
    ActorPopLayer* question =
        ActorPopLayer::create(kGradeUpPop, &screen, shown().actorId, ActorPopLayer::kSilverPrice, price);
    // A team that just fitted may no longer do so.
    const int cost = general().getActorCost(), rise = gradeCost(general().grade + 1) - gradeCost(general().grade);
    if (rise > 0) addNote(question, LF("ascentcosts", cost, cost + rise));
    openScreen(question);
}

void AscendPage::sendQualityUp() {
    const auto onReply = [this, who = shown()](const Json::Value& result) {
        HistoryActor& risen = who.general();
        const int formerMove = risen.GetActorSpeed(kMoveWithStates);
        const size_t formerReach = risen.getAttackAreaPoint().size();
        for (HistoryActor* each : who.withSource()) promote(*each, result);
        history->setMoney(jsonCount(result, "silver", history->getMoney()));
        screen.showSuccess();
        openScreen(ActorRecruitOrJobUpLayer::create(who.actorId, risen.getAttackAreaPoint().size() > formerReach,
                                                    risen.GetActorSpeed(kMoveWithStates) > formerMove));
    };
    ITools::getInstance()->call("qualityUp", shown().form(), this, onReply, {.tag = "ACTOR_QUALITY_UP"});
}
