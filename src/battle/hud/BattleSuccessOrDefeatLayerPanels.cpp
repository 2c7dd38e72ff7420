// The panels of victory and defeat.
#include "battle/flow/WayBack.h"
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/hud/HudParts.h"
#include "battle/records/ActorBattleGainData.h"
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "model/BattleTypes.h"
#include "model/HistoryGoods.h"
#include "model/LimitedLoopDataModel.h"
#include "model/LordLevel.h"
#include "screens/limited_events/ActorTrainingLayer.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/BackGroundBlur.h"

namespace {

constexpr int kVictorySound = 998, kDefeatSound = 999;
constexpr int kSilverCeiling = 5006, kSilverIncrease = 5007; // goods ids
constexpr const char* kOnceMore = "img_ui/war_ui/war_text14.png";
constexpr const char* kNextWar = "img_ui/war_ui/war_text15.png";
constexpr Color3B kValueColor{242, 242, 242}, kRisenColor{120, 230, 90};
constexpr float kTapsPassSeconds = 0.7f;

// From left to right.
constexpr struct {
    // Serves as the key in valueLabels and as the label's node name; AddGoodsElem finds it by way
    // of goodsId.
    const char* name;
    float x;
    int goodsId;
} kValues[] = {{"expLab", 67, kLordExp},
               {"featLab", 211, kJadeSeal},
               {"silverLab", 355, kSilver},
               {"silverIncreaseLab", 499, kSilverIncrease},
               {"silverCeilingLab", 643, kSilverCeiling}};

// The position in this table, plus one, is what a tap hands to setFailString, so reordering the
// rows changes what each of them leads to.
constexpr struct {
    const char* text;
    int level; // the lord's, from which it is given
} kAdvice[] = {{"sjwj", 0}, {"zmxwj", 0}, {"azwjtx", 0}, {"jbxlwj", 0}, {"nzyj", 6}, {"hcgjbw", 12}};

// False too when the war or its map has no record; the panels then offer no repetition on this
// ground.
bool isRepeatable() {
    constexpr int kRepeatableMap = 5;
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    const NetMapName* map = war ? vxData->m_mNetMapName[war->mapid] : nullptr;
    return map && map->maptype == kRepeatableMap;
}

// Rankings count it, so it stands in the place of the silver's ceiling.
bool isForDamage() { return isBattleOf({kGuildBossBattle}) || isBossHunt(); }

void addReward(Node* panel, int goodsId, int count, const Vec2& place) {
    GoodsElemSprite* icon = GoodsElemSprite::create(goodsId, 1, 1.0f, true);
    // Goods without an icon are left out, though AddGoodsElem has already moved on, so their place
    // stays empty.
    if (!icon) return;
    uiAdd(panel, icon, place)->setName(Fmt("reward%d", goodsId));
    icon->updateSprite(goodsId, 1, 0);
    icon->setCallback([icon, goodsId](Ref*) { openGoodsInfo(goodsId, orderOfScreen(icon)); });
    if (count < 2) return;
    const TextLook look{.size = 14, .color = kValueColor, .outline = Color4B(17, 17, 17, 255), .anchor = kAtTopRight};
    addLabel(icon, Fmt("x%d", count), look, {68, 68})->setLocalZOrder(10);
}

// A general's exp counts within his level, so the exp of every level passed is added. From level 3
// with 80 to level 5 with 30, where levels 3 and 4 take 100 and 120, he gained 30 - 80 + 100 + 120
// = 170.
int experienceSince(const ActorBattleGainData::Progress& start, const HistoryActor& general) {
    int sum = general.exp - start.exp;
    for (int level = start.level; level < general.GetActorLv(); ++level)
        sum += vxData->getHeroGeneraExpData(general.actorId + 1, level).exp;
    return sum;
}

void addGrowth(Node* panel, const HistoryActor& general, const Vec2& place, float room) {
    const int heroId = general.actorId + 1, level = general.GetActorLv();
    const auto& starts = history->battleStats->atStart;
    const auto start = starts.find(heroId);
    // A general without a record from the start is shown with his present level and no gain.
    const int former = start == starts.end() ? level : start->second.level;
    const int experience = start == starts.end() ? 0 : experienceSince(start->second, general);
    // This table goes by actor id, while the start records and the experience table go by hero id.
    const std::string name = vxData->m_mDicHero[general.actorId]->getActorName();
    const std::vector<Label*> lines = {
        addLabel(panel, level > former ? Fmt("%s Lv%d→%d", name, former, level) : Fmt("%s Lv%d", name, level),
                 {.size = 16, .color = level > former ? kRisenColor : kValueColor}, place),
        addLabel(panel, experience > 0 ? Fmt("%s +%d", LL("jingyanzhi"), experience) : "",
                 {.size = 14, .color = kValueColor}, place - Vec2(0, 21))};
    // Each line is shrunk by itself, so a long name does not make the experience below it smaller.
    for (Label* line : lines)
        if (widthOf(line) > room) scaleToWidth(line, room);
    lines[0]->setName(Fmt("growth%d", heroId));
}

} // namespace

// Has to be called before the panel is added: children of equal order are drawn as they were
// added, and the veil and background belong underneath.
void BattleSuccessOrDefeatLayer::addBackdrop(int sound) {
    ChessPlayNetSound(sound, nullptr);
    addChild(LayerColor::create(kDialogVeil));
    addPaintedBackground(this);
}

void BattleSuccessOrDefeatLayer::addButtons(Node* ground, float y, const char* againCaption) {
    const auto look = [](const char* caption, int sound) {
        return ButtonLook{
            .picture = "img_ui/war_ui/war_btn12.png", .captionPicture = caption, .press = Press::tint, .sound = sound};
    };
    // With two buttons each stands 80 from the middle; confirm alone stands in the middle itself.
    const float middle = middleOf(ground).x, shift = againCaption ? 80 : 0;
    addButton(ground, "confirm", look("img_ui/war_ui/war_text13.png", kSilent), {middle - shift, y},
              [this, ground] { removeLayer(ground->getChildByName("confirm")); });
    if (againCaption)
        addButton(ground, "again", look(againCaption, kCloseSound), {middle + shift, y}, [this] { clickAgainMenu(); });
    // They lie where a player in a hurry has just tapped the last speech away.
    for (const char* name : {"confirm", "again"})
        if (Node* button = ground->getChildByName(name)) {
            // onTouchBegan reads the confirm button's visibility, so this delay holds back the
            // advice rows of the defeat panel as well.
            button->setVisible(false);
            button->runAction(Sequence::create(DelayTime::create(kTapsPassSeconds), Show::create()));
        }
}

// No panel offers it.
void BattleSuccessOrDefeatLayer::addStatisticsButton(Node* ground, const Vec2& place) {
    const ButtonLook look{
        .picture = "img_ui/button/button11.png", .caption = LL("shtj"), .text = {.size = 20}, .press = Press::tint};
    PictureButton* button = addButton(ground, "statistics", look, place, [this] { getHurtListLayer(); });
    button->getCaption()->setLetterSpacing(2);
    button->setVisible(false);
}

// Grey is a picture of its own that replaces the lit one.
void BattleSuccessOrDefeatLayer::addSpriteGray(Sprite* sprite) { uiSetPicture(sprite, "img_ui/war_ui/war_star2.png"); }

// --- victory ----------------------------------------------------------------

void BattleSuccessOrDefeatLayer::SetWinShow() {
    addBackdrop(kVictorySound);
    panel = addPicture(this, "img_ui/war_ui/war_hero_bg14.png", uiScreenCentre() - Vec2(0, 50));
    panel->setName("victory");
    const Size size = panel->getContentSize();
    const float middle = size.width / 2;
    // Has to stand before addTeamGrowth, which looks for this button by name to know how much
    // width is left.
    if (LimitedLoopDataModel::getInstance()->isActivityOpen(AC_ACTOR_TRAINING))
        addButton(panel, "training", {.picture = "img_ui/limitedLoop/Icon_actorTraining.png"},
                  {size.width - 40, size.height - 30}, [] { openScreen(ActorTrainingLayer::create(false)); });
    addPicture(panel, "img_ui/war_ui/war_decorate3.png", {middle, 382});
    addPicture(panel, "img_ui/war_ui/war_decorate2.png", {middle, 392});
    addPicture(panel, isForDamage() ? "img_ui/war_ui/war_border7.png" : "img_ui/war_ui/war_border6.png", {middle, 203});
    // The labels must exist before AddGoodsElem, which writes the rewards into them.
    addValueLabels();
    AddGoodsElem();
    addTeamGrowth();

    const bool isTrial = isBattleOf({kTrialBattle});
    const bool offersAgain = isRepeatable() || (isTrial && nextWarId() != 0);
    // A trial offers its next war and any other battle a repetition, in step with what
    // clickAgainMenu does. A null caption leaves the button out.
    addButtons(panel, -25, !offersAgain ? nullptr : isTrial ? kNextWar : kOnceMore);
    addStatisticsButton(panel, {middle - 280, 280});
    if (!isBattleOf({kTowerBattle, kDefensiveBattle})) addStars();
}

void BattleSuccessOrDefeatLayer::addTeamGrowth() {
    std::vector<const HistoryActor*> team;
    // isOwnActor is asked with the hero id, actorMap with the actor id. at() throws for a missing
    // key, so each own general in a slot must be in the map.
    for (const auto& [slot, actorId] : history->teamSlots)
        if (history->isOwnActor(actorId + 1)) team.push_back(history->actorMap.at(actorId));
    const float corners = panel->getChildByName("training") ? 150 : 40; // its button lies in one
    // With a room of 560, five generals stand 112 apart, while three stand at the limit of 150.
    // The lower bound of 1 keeps an empty team from dividing by zero.
    const float room = widthOf(panel) - corners, step = std::min(room / std::max<float>(team.size(), 1), 150.0f);
    // Centres the row: three generals at a step of 150 begin 150 left of the middle.
    Vec2 place(middleOf(panel).x - step * (static_cast<float>(team.size()) - 1) / 2, 270);
    for (const HistoryActor* general : team) {
        addGrowth(panel, *general, place, step - 8);
        place.x += step;
    }
    // Its rewards wait there for the end of the week.
    if (isBattleOf({kJourneyBattle}))
        addLabel(panel, LL("rewardinchest"), {.size = 16, .color = {255, 182, 9}, .anchor = kAtRight},
                 {widthOf(panel) - 36, 60});
}

void BattleSuccessOrDefeatLayer::addValueLabels() {
    const TextLook look{.size = 14, .color = kValueColor, .outline = Color4B(90, 84, 6, 255)};
    for (const auto& value : kValues) {
        // The "0" stays for any value that neither the war record nor the rewards fill in.
        valueLabels[value.name] = addLabel(panel, "0", look, {value.x, 188});
        valueLabels[value.name]->setName(value.name);
    }
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    if (!war) return;
    // Both come from the war's record; a reward with the same goods id overwrites them later.
    valueLabels["silverIncreaseLab"]->setString(std::to_string(war->silverProduce));
    valueLabels["silverCeilingLab"]->setString(std::to_string(war->inventoryCeiling));
}

void BattleSuccessOrDefeatLayer::AddGoodsElem() {
    addPicture(panel, "img_ui/war_ui/war_border5.png", {middleOf(panel).x, 60});
    float x = 83;
    // Rewards with a label of their own go there and the rest become icons. Only an icon advances
    // x, so they stand without gaps for the labelled ones, at 83, 153, 223 and so on.
    for (const auto& [goodsId, count] : rewardGoods) {
        const auto value = std::ranges::find(kValues, goodsId, [](const auto& shown) { return shown.goodsId; });
        if (value != std::end(kValues))
            valueLabels[value->name]->setString(goodsId == kLordExp ? lordExpText(count) : std::to_string(count));
        else
            addReward(panel, goodsId, count, {std::exchange(x, x + 70), 60});
    }
    if (!isForDamage()) return;
    int64_t damage = history->battleStats->getBossHurt(); // of the hunts; the guild's bosses are counted one by one
    for (const auto& [_, taken] : history->battleStats->getBattleFunData(ActorBattleGainData::kBossDamage))
        damage += taken;
    // Comes after the loop, so the damage replaces whatever a reward or the war record put into
    // this label.
    valueLabels["silverCeilingLab"]->setString(std::to_string(damage));
    valueLabels["silverCeilingLab"]->setPositionX(633);
}

// The first is lit for the victory itself.
void BattleSuccessOrDefeatLayer::addStars() {
    constexpr Vec2 kPlaces[] = {{-90, 325}, {0, 317}, {90, 324}};
    for (int i = 0; i < std::ssize(kPlaces); ++i) {
        Sprite* star = addPicture(panel, "img_ui/war_ui/war_star1.png", kPlaces[i] + Vec2(middleOf(panel).x, 0));
        // A starCount of 2 lights the places 0 and 1 and greys the last; 0 still lights the first.
        const bool isLit = i < std::max(starCount, 1);
        star->setName(isLit ? "litStar" : "greyStar");
        if (!isLit) addSpriteGray(star);
    }
}

// --- defeat -----------------------------------------------------------------

void BattleSuccessOrDefeatLayer::SetFailShow() {
    addBackdrop(kDefeatSound);
    // onTouchBegan takes this entry as the sign that the defeat panel is up, and then expects a
    // child named "confirm" on it, which addButtons provides.
    Node* ground = failNodes["fail_Bg"] = addPicture(this, "img_ui/war_ui/war_pic1.png", uiScreenCentre());
    ground->setName("fail_Bg");
    addAdvice(ground);
    // Being a trial is no ground for an again button here, as it is after a victory:
    // clickAgainMenu would go on to the next war.
    addButtons(ground, 52, isRepeatable() ? kOnceMore : nullptr);
    addStatisticsButton(ground, {middleOf(ground).x - 294, 360});
}

void BattleSuccessOrDefeatLayer::addAdvice(Node* ground) {
    // Where advice cannot be followed, only a caption is shown, nearer the middle because no rows
    // stand below it.
    const bool canFollow = takesAdvice();
    addLabel(ground, LL(canFollow ? "zhanbaijianyi" : "zhanbai"),
             {.size = 20, .color = {255, 243, 214}, .outline = Color4B(17, 17, 17, 255)},
             middleOf(ground) + Vec2(0, canFollow ? 85 : 20));
    for (int row = 0; row < std::ssize(kAdvice); ++row) {
        const Vec2 place = middleOf(ground) + Vec2(0, 42 - 33.0f * static_cast<float>(row));
        // A lord of level 8 gets the first five rows but not the last, which needs 12. The places
        // are fixed, so a row held back leaves its own empty.
        const bool isGiven = canFollow && history->getMasterLv() >= kAdvice[row].level;
        Sprite* marker = addPicture(ground, "img_ui/war_ui/war_pic2.png", place - Vec2(100, 0), kAtRight);
        marker->setName(Fmt("arrow%d", row));
        // Counts from 1 because onTouchBegan passes over a tag of 0, which marks a row not given.
        // It checks the tag and not the visibility, so both must be set.
        marker->setTag(isGiven ? row + 1 : 0);
        marker->setVisible(isGiven);
        failNodes[marker->getName()] = marker;
        addLabel(ground, LL(kAdvice[row].text), {.size = 20, .color = {228, 143, 55}}, place)->setVisible(isGiven);
    }
}
