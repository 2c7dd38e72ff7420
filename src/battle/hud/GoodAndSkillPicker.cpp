/*
 * Builds the window around a GoodAndSkillList, shows the details of the selected entry and hands
 * the final choice to the battle controller. build has to come first, because addChoices, the
 * closing buttons and updateRTDate all use the panel, labels or use button that it makes. After
 * that each report of the list arrives in updateRTDate, which remembers the id and the copied
 * flag, refreshes the right half and switches the use button. The use button and the battle close
 * button both leave through closeWith, the one with the remembered choice, the other with none.
 */
#include "battle/hud/GoodAndSkillPicker.h"

#include "battle/hud/HudParts.h"
#include "battle/view/BattleScreen.h"

namespace {

constexpr Vec2 kButtonPlace{670, 30};
constexpr float kHitAreaX = 70, kEffectAreaX = 210, kAreaY = 220;
constexpr float kInfoWidth = 256;
constexpr int kNothing = 0; // as an id

// What differs between the plain and the battle style: the pictures, the bottom left corner of the
// left picture, and the height at which the plates over the two area pictures stand.
struct Skin {
    const char* ground;
    const char* left;
    const char* right;
    const char* foot;
    const char* button;
    const char* itemTitle;
    const char* strategyTitle;
    Vec2 leftPlace;
    float plateY;
};

constexpr Skin kPlainSkin{.ground = "img_ui/bg/bg5.png",
                          .left = "img_ui/bg/bg4.png",
                          .right = "img_ui/bg/bg3.png",
                          .foot = "img_ui/bg/bg7.png",
                          .button = kRedButton,
                          .itemTitle = "img_ui/text/text58.png",
                          .strategyTitle = "img_ui/text/text57.png",
                          .leftPlace = {0, 0},
                          .plateY = 295};
constexpr Skin kBattleSkin{.ground = "img_ui/war_ui/war_hero_bg7.png",
                           .left = "img_ui/war_ui/war_border3.png",
                           .right = "img_ui/war_ui/war_hero_bg8.png",
                           .foot = "img_ui/war_ui/war_border1.png",
                           .button = "img_ui/war_ui/war_btn12.png",
                           .itemTitle = "img_ui/war_ui/war_text2.png",
                           .strategyTitle = "img_ui/war_ui/war_text1.png",
                           .leftPlace = {2, 410},
                           .plateY = 293};

const Skin& skinOf(bool battleStyle) { return battleStyle ? kBattleSkin : kPlainSkin; }

// Returns the node with its own type, so that a part can be created, named and stored in one
// expression.
template <class T>
T* named(const char* name, T* node) {
    node->setName(name);
    return node;
}

void showArea(Sprite* sprite, const char* pattern, int number) {
    uiSetTexture(sprite, ITools::getInstance()->getTextureWithPath(Fmt(pattern, number)));
}

} // namespace

// --- building -------------------------------------------------------------

void GoodAndSkillPicker::build(BattleControler* controler, int pickerKind, bool isBattleStyle, const Design& design) {
    screen = controler ? controler->screen : nullptr;
    // Kind and style must be set before the parts are added, since these choose their pictures,
    // captions and labels by them. addFrame goes first because it makes panel and rightPanel, the
    // parents of the rest.
    kind = pickerKind;
    battleStyle = isBattleStyle;
    addFrame();
    addSummary(design);
    if (kind == kPicksItems)
        addItemPart(design);
    else
        addStrategyPart(design);

    const ButtonLook look{.picture = buttonPicture(),
                          .caption = LL(kind == kPicksItems ? "shiyongdaoju" : "shiyongcelue"),
                          .press = Press::tint,
                          .sound = design.useSound};
    useButton = addButton(panel, "usedMenuItem", look, kButtonPlace, [this] { callbackUsed(); });
    useButton->setEnabled(false); // and stays so when the list is empty
}

const char* GoodAndSkillPicker::buttonPicture() const { return skinOf(battleStyle).button; }

void GoodAndSkillPicker::addFrame() {
    const Skin& skin = skinOf(battleStyle);
    addBlackBackground();
    panel = addPicture(this, skin.ground, uiScreenCentre());
    // Order 1 draws this picture over its siblings of order 0, even those that are added to the
    // panel later.
    addCentred(panel, uiPicture("img_ui/bg/bg_light3.png"))->setLocalZOrder(1);
    addPicture(panel, skin.left, skin.leftPlace, kAtBottomLeft);
    addPicture(panel, kind == kPicksItems ? skin.itemTitle : skin.strategyTitle, {265, 432});
    rightPanel = addPicture(panel, skin.right, {810, 0}, kAtBottomRight);
    if (battleStyle) addPicture(panel, "img_ui/war_ui/war_border2.png", {808, 410}, kAtBottomRight);
}

void GoodAndSkillPicker::addSummary(const Design& design) {
    const bool isItem = kind == kPicksItems;
    nameLab =
        named("nameLab", addLabel(panel, "", {.size = 16, .color = design.nameColor, .anchor = kAtLeft}, design.name));
    Sprite* frame = addPicture(panel, isItem ? design.itemFrame : "img_ui/bg_frame/se_frame60.png", design.icon);
    icon = named("mySkillSp", addCentred(frame, Sprite::create()));

    // Adds a fixed heading and an empty label for its value, and returns the value label, which is
    // the one that changes with the selection.
    const auto addLine = [this](const char* key, const Caption& caption) {
        addLabel(rightPanel, Fmt("%s:", LL(key)), {.size = 14, .anchor = caption.anchor}, caption.place);
        return addLabel(rightPanel, "", {.size = 14, .anchor = kAtLeft}, caption.value);
    };
    attributeLab = named("skillAttrLab", addLine(isItem ? "zhonglei" : "shuxing", design.attribute));
    amountLab = named("consumeLab", addLine(isItem ? "chiyou" : "xiaohaofalizhi", design.amount));
}

void GoodAndSkillPicker::addItemPart(const Design& design) {
    addLabel(rightPanel, LL("shuoming"), {.size = 16, .color = {255, 182, 9}}, {30, design.itemHeadingY});
    infoLab = named("goodInfoLab", addLabel(rightPanel, "", {.size = 16, .anchor = kAtLeft, .width = kInfoWidth},
                                            {15, design.itemInfoY}));
}

void GoodAndSkillPicker::addStrategyPart(const Design& design) {
    addMpBar(design.mpShift);
    // Plate and area picture share their x, so each picture stands under its own heading. The
    // returned sprite is empty until updateSkillsShow gives it a texture.
    const auto addArea = [&](const char* platePicture, const char* key, float x) {
        Sprite* plate = addPicture(rightPanel, platePicture, {x, skinOf(battleStyle).plateY});
        if (design.plateShade) addCentred(plate, uiPicture(design.plateShade));
        addLabel(plate, LL(key), {.size = 16}, middleOf(plate));
        return uiAdd(rightPanel, Sprite::create(), {x, kAreaY});
    };
    hitArea = named("skillLeftSp", addArea("img_ui/bg/bg6.png", "shizhanfanwei", kHitAreaX));
    effectArea = named("skillRightSp", addArea(design.rightPlate, "xiaoguofanwei", kEffectAreaX));
    learnLevelLab =
        named("actorLvLab", addLabel(rightPanel, "", {.size = 16, .color = Color3B::RED}, {210, design.learnLevelY}));
    learnLevelLab->setVisible(false);
    addLabel(rightPanel, Fmt("[%s]", LL("shuoming")), {.size = 16, .anchor = kAtLeft}, {13, 152});
    // Anchored at its top left, so a longer description grows downwards from the heading instead
    // of over it.
    infoLab = named("skillInfoLab",
                    addLabel(rightPanel, "", {.size = 14, .anchor = kAtTopLeft, .width = kInfoWidth}, {15, 140}));
}

// Lays out the row from one point, a third of the foot's width plus the shift: the sign stands
// there and the trough 100 further right. The bar is anchored at its left end, so that scaling it
// in x empties it from the right.
void GoodAndSkillPicker::addMpBar(float shift) {
    Sprite* foot = addPicture(panel, skinOf(battleStyle).foot, {}, kAtBottomLeft);
    const Vec2 sign = leftMiddleOf(foot, widthOf(foot) / 3 + shift);
    addPicture(foot, "img_ui/actor_info/cont7.png", sign);
    Sprite* trough = addPicture(foot, "img_ui/actor_info/0_0019_cont16.png", sign + Vec2(100, 0));
    mpBar = named("myCurMpSp", addPicture(trough, "img_ui/actor_info/bar_cont7.png", {2, 2}, kAtBottomLeft));
    mpLab = named("myMpBarLab", addLabel(foot, "", {.size = 12, .anchor = kAtLeft}, leftMiddleOf(foot, 365 + shift)));
}

void GoodAndSkillPicker::addChoices(GoodAndSkillList* list) {
    panel->addChild(named("myTableView", list));
    choices = list;
    // Items end here because mpLab and mpBar exist only after addStrategyPart. For strategies the
    // numbers are those of the list's general at this moment; later selections don't refresh them.
    // With 30 of 120 MP the bar is scaled to 0.25.
    if (kind == kPicksItems) return;
    mpLab->setString(Fmt("%d/%d", list->getCurMp(), list->getBaseMp()));
    mpBar->setScaleX(filledShare(list->getCurMp(), list->getBaseMp()));
}

void GoodAndSkillPicker::addBattleClose(int sound) {
    addButton(panel, "close",
              {.picture = "img_ui/war_ui/close_ban1.png", .press = Press::tint, .anchor = kAtTopRight, .sound = sound},
              {widthOf(panel), heightOf(panel)}, [this] { closeWith(kNothing, 0); });
}

void GoodAndSkillPicker::addDoneButton(ButtonLook look) {
    // Hidden rather than removed, because updateRTDate goes on calling setEnabled on it with every
    // selection.
    useButton->setVisible(false);
    look.picture = buttonPicture();
    look.press = Press::tint;
    addButton(panel, "confirm", look, kButtonPlace, [this] { removeFromParent(); });
}

// --- the selection --------------------------------------------------------

void GoodAndSkillPicker::updateRTDate(std::map<int, int> selection) {
    // The map is a copy, so operator[] may add to it: a key that the sender left out reads as 0,
    // which means not copied and, for kUsableKey, a disabled button.
    selectedId = selection[GoodAndSkillList::kIdKey];
    selectedCopied = selection[GoodAndSkillList::kCopiedKey];
    if (kind == kPicksItems)
        updateGoodsShow(selectedId);
    else
        updateSkillsShow(selectedId);
    useButton->setEnabled(selection[GoodAndSkillList::kUsableKey] != 0);
}

// The ids count from 0 and the picture files from 1, so atkid 0 shows HitArea/1.png. A derived
// picker can override this to choose other pictures.
GoodAndSkillPicker::Areas GoodAndSkillPicker::areasOf(const SkillAttr& skill) const {
    return {skill.atkid + 1, skill.mpid + 1};
}

void GoodAndSkillPicker::updateSkillsShow(int skillId) {
    const SkillAttr* skill = vxData->skillById(skillId);
    // For an unknown id the details of the previous entry stay as they are.
    if (!skill) return;
    uiSetTexture(icon, skillIcon(*skill));
    nameLab->setString(skill->name);
    attributeLab->setString(skill->eff_txt);
    amountLab->setString(std::to_string(skill->mp_consume));
    infoLab->setString(skill->info);
    const Areas areas = areasOf(*skill);
    showArea(hitArea, "img/HitArea/%d.png", areas.hit);
    showArea(effectArea, "img/EffectArea/%d.png", areas.effect);

    if (kind != kShowsStrategies) return;
    // Needs actor to be set before the list reports its first strategy. The hint appears only
    // while the general is below the level: with a learning level of 15 he sees it at 14 and no
    // longer at 15.
    const int learnLevel = skillLevelsOf(*actor)[skillId];
    learnLevelLab->setString(Fmt("%s%d", LL("xidedengji"), learnLevel));
    learnLevelLab->setVisible(actor->GetActorLv() < learnLevel);
}

void GoodAndSkillPicker::updateGoodsShow(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    if (!item) return;
    uiSetTexture(icon, itemIcon(*item));
    nameLab->setString(item->name);
    attributeLab->setString(item->GetAttributeInfo());
    amountLab->setString(std::to_string(history->getConsumeNum(goodsId)));
    infoLab->setString(item->info);
}

// --- the choice -----------------------------------------------------------

void GoodAndSkillPicker::callbackUsed() { closeWith(selectedId, selectedCopied); }

void GoodAndSkillPicker::closeWith(int id, int copied) {
    // Holds the picker until this method returns, since removeFromParent may give up the last
    // other reference to it. The controller hears of the choice before openLayer is cleared and
    // the picker goes. The weak screen is tested anew at each step because it may be gone after
    // the controller's call. A picker that only shows strategies reports no choice.
    const RefPtr<Node> keep(this);
    if (screen && kind == kPicksItems)
        screen->controler.SelectGood(id == kNothing ? nullptr : vxData->m_mGoodsItem[id]);
    if (screen && kind == kPicksStrategies) screen->controler.SelectSkill(vxData->skillById(id), copied);
    if (screen) screen->openLayer = nullptr;
    removeFromParent();
}
