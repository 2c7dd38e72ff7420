/*
 * Shows one line of stages at a time, with the details of the selected stage beside it and the
 * star chests of that line above. A change of line goes through clickChangeType, which stores the
 * line in warKind and hands it to the stage list. The list holds updateRTDate as a callback, and
 * this redraws the detail panel, the rewards, the star total and the chests from the shared event
 * record. Fights start in clickFightMenu, while chests are claimed from the server in
 * senderRequest, whose reply updates the record before the chests are drawn again.
 */
#include "screens/event_wars/ActivityBoxWarLayer.h"

#include "core/ChessSound.h"
#include "core/Lookup.h"
#include "screens/defence_wars/FightInfo.h"
#include "screens/event_wars/BoxContentLayer.h"
#include "screens/event_wars/GetStarLayer.h"
#include "screens/guild/GuildTributeBoxLayer.h"
#include "screens/roster/RosterMode.h"
#include "screens/story_hall/RomanceContentLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/ChestBar.h"
#include "ui/kit/GoodsStrip.h"

namespace {

// chestTable counts on from here by line: 9998 + 1 - 1 = 9998 for the normal stages and 9998 + 2 -
// 1 = 9999 for the elite ones. The same number finds the chest goods, finds the claims and names
// the chests to the server.
constexpr int kFirstChestTable = 9998; // that of the normal stages
constexpr int kMostStars = 3;
constexpr Size kMap{142, 86}, kRewardView{270, 56};
constexpr TextLook kCaption{.size = 16, .color = {241, 207, 150}, .outline = Color4B::BLACK};
constexpr TextLook kFact{.size = 16, .color = {227, 245, 255}, .anchor = kAtLeft};

std::string secretPicture(const char* name, int number) { return Fmt("img_ui/event/secret/%s_%d.png", name, number); }

} // namespace

// Opens on the stage fought last if it belongs to this event and its line is open, otherwise on
// the normal line with 0 for no particular stage. initShow has to come before clickChangeType,
// which uses the button, the picture and the list made there.
bool ActivityBoxWarLayer::init(const EventWarRecord& event) {
    if (!YxLayer::init()) return false;
    warData = event;
    initShow();
    const auto fought = warData->warGoods.find(history->curWarId);
    const bool isStage = fought != warData->warGoods.end() && isLineOpen(fought->second.type);
    isStage ? clickChangeType(fought->second.type, fought->first) : clickChangeType(kNormal, 0);
    return true;
}

void ActivityBoxWarLayer::initShow() {
    addBlurBackground();
    background = addPicture(this, "img_ui/bg/full_scr_bg.png", uiScreenCentre());
    warElemBg = addPicture(background, secretPicture("pic_box", kNormal), {}, kAtBottomLeft);
    // Closing takes back the event id that clickFightMenu stored in the history.
    const auto close = [this] {
        history->setActivityWarId(0);
        removeFromParent();
    };
    addHallBar(background, "img_ui/event/secret/box_title.png", close, kBackSound);
    addDetailPanel();
    stages = uiAdd(background,
                   BoxContentLayer::create(
                       {[this] { updateRTDate(); },
                        [](int warId) { openScreen(GetStarLayer::create(warId, GetStarLayer::kConditions)); }}),
                   {}, kAtBottomLeft);
    addStarPanel();
    addSideButtons();
}

void ActivityBoxWarLayer::addStarPanel() {
    constexpr float kY = 443;
    Label* caption = addLabel(background, Fmt("%s:", LL("yhd")), kFact, {14, kY});
    // The star follows the measured width of the caption, so a translation of another length does
    // not run into it. A caption 50 wide puts the star at 14 + 50 + 18 = 82 and the number at 98.
    const float x = 14 + caption->getContentSize().width + 18;
    addPicture(background, "img_ui/event/_0041_star3.png", {x, kY})->setScale(0.8f);
    starNumlab = addLabel(background, "", kFact, {x + 16, kY});
    starNumlab->setName("starNumlab");
    chests = uiAdd(background, ChestBar::create([this](int place) { clickBox(place); }), {160, kY});
}

void ActivityBoxWarLayer::addDetailPanel() {
    Sprite* panel = addPicture(background, "img_ui/event/secret/box_info.png", {960, 0}, kAtBottomRight);
    const auto [width, height] = panel->getContentSize();
    const float middle = width / 2;
    warTitle = addLabel(panel, "", {.size = 22, .color = {245, 220, 120}, .outline = Color4B::BLACK}, {middle, 466});
    warTitle->setName("warTitle");
    addPicture(panel, "img_ui/event/secret/map_frame.png", {middle, 400});
    // This picture only holds the place: updateRTDate swaps in the map of the selected stage and
    // hides the sprite when none is selected.
    miniMap = addPicture(panel, "img/HM/1.jpg", {middle, 400});
    allowLv = addLabel(panel, "", kFact, {20, 338});
    scriptLab = addLabel(panel, "", kFact, {20, 314});
    scriptLab->setName("scriptLab");
    // The stage is looked up at the tap, not when the button is made, so the button follows the
    // selection.
    addButton(panel, "progress",
              {.picture = "img_ui/jingjichang/btn_7_1.png", .caption = LL("jindu"), .text = {.size = 16}}, {266, 326},
              [this] { openScreen(GetStarLayer::create(selectedWarId(), GetStarLayer::kProgress)); });

    // Puts a title at the given height and hangs the picture by its top edge 14 below it, so the
    // story box with its title at 286 begins at 272. The picture is returned for the caller to
    // fill.
    const auto addBox = [&](const char* title, const char* picture, float top) {
        addLabel(panel, LL(title), kCaption, {middle, top});
        return addPicture(panel, picture, {middle, top - 14}, kAtTop);
    };
    Sprite* story = addBox("miaosu", "img_ui/event/secret/box_text.png", 286);
    infoLab = addLabel(story, "", {.size = 14, .color = {227, 245, 255}, .anchor = kAtTopLeft, .width = 270},
                       {10, story->getContentSize().height - 8});
    Sprite* rewards = addBox("stjl", "img_ui/event/secret/box_goods.png", 176);
    // The node stands where the lower left corner of a centred view belongs: half of 270 by 56,
    // that is 135 to the left of the middle and 28 below it.
    rewardNode = uiAdd(rewards, Node::create(), middleOf(rewards) - Vec2(kRewardView.width, kRewardView.height) / 2);
    rewardNode->setName("rewards");
    addButton(panel, "fightItem",
              {.picture = "img_ui/actor_info/0_0008_btn5.png", .captionPicture = "img_ui/text/text7.png"}, {middle, 48},
              [this] { clickFightMenu(); });
}

void ActivityBoxWarLayer::addSideButtons() {
    changeItem = addButton(background, "changeItem", {.picture = secretPicture("icon_2", kNormal)}, {580, 340},
                           [this] { clickChangeMenu(); });
    addButton(background, "help", {.picture = "img_ui/guide/explain_hero_sign.png"}, {580, 270}, [this] { explain(); });
}

void ActivityBoxWarLayer::explain() { openScreen(GuidePopLayer::createRules("boxgz", 4)); }

// --- the selected stage -----------------------------------------------------------

int ActivityBoxWarLayer::selectedWarId() const {
    // Without a selection the id is 0.
    const BoxContentLayer::Stage* stage = stages->selectedStage();
    return stage ? stage->war->warid : 0;
}

// Must cope with no selection: the texts are then blank, level and progress read 0 and the map is
// hidden. Progress is worked out from the stars of a won stage alone; other stages show 0%.
void ActivityBoxWarLayer::updateRTDate() {
    const BoxContentLayer::Stage* stage = stages->selectedStage();
    const bool isWon = stage && stage->openState == BoxContentLayer::kWon;
    warTitle->setString(stage ? stage->war->name : "");
    infoLab->setString(stage ? stage->war->describe : "");
    allowLv->setString(Fmt("%s: Lv.%d", LL("tjdj"), stage ? stage->war->greatLv : 0));
    scriptLab->setString(Fmt("%s: %d%%", LL("jindu"), isWon ? stageProgress(stage->stars) : 0));
    miniMap->setVisible(stage != nullptr);
    if (stage) {
        uiSetTexture(miniMap, ITools::getInstance()->getTextureWithPath(Fmt("img/HM/%d.jpg", stage->war->map)));
        // The size is read after the texture is changed, since the maps may differ in size. Each
        // axis gets its own scale to fill 142 by 86, so a map 284 wide and 172 high is scaled by
        // 0.5 both ways.
        const Size size = miniMap->getContentSize();
        miniMap->setScaleX(kMap.width / size.width);
        miniMap->setScaleY(kMap.height / size.height);
    }
    showStageRewards(selectedWarId(), isWon);
    updateBoxShow();
}

// Builds the strip anew for each call, and leaves it out if the event has no goods for the stage.
// On a won stage each icon is covered with a mask and a mark.
void ActivityBoxWarLayer::showStageRewards(int warId, bool isWon) {
    rewardNode->removeAllChildren();
    const auto war = warData->warGoods.find(warId);
    if (war == warData->warGoods.end()) return;
    GoodsStrip* strip = GoodsStrip::create({.view = kRewardView});
    rewardNode->addChild(strip);
    for (const ActivityWarGoodsData::Row& row : war->second.goodsRows) {
        // Rows without a type and those with a type above 0 are not shown here.
        if (!row.type || *row.type > 0) continue;
        Node* icon = strip->add(row.goodsId, row.count);
        if (!isWon) continue;
        addCentred(icon, uiPicture("img_ui/bg_frame/se_mask48.png"))->setScale(0.9f);
        addCentred(icon, uiPicture("img_ui/book_ui/icon1.png"));
    }
}

void ActivityBoxWarLayer::clickFightMenu() {
    const BoxContentLayer::Stage* stage = stages->selectedStage();
    // Only a locked stage or a missing selection is turned away, so a won stage can be fought
    // again.
    if (!stage || stage->openState == BoxContentLayer::kLocked) return toast(LL("zanweikaiqi"));
    // The event id goes into the history before the choice of fighters opens, so that the fight is
    // tied to this event.
    history->setActivityWarId(warData->aid);
    chooseFighters(stage->war->warid, kBoxBattle, kStageRoster);
}

// --- the two lines ------------------------------------------------------------------

bool ActivityBoxWarLayer::isLineOpen(int line) const {
    // The elite line opens when no normal stage is left unwon; with no normal stages at all,
    // all_of holds and it is open too. A line that is neither of the two counts as closed, which
    // sends init back to the normal line.
    const std::map<int, int>& normal = warData->warState[kNormal];
    const auto isWon = [](const auto& stage) { return stage.second == ActivitiesWarBaseData::kWon; };
    return line == kNormal || (line == kElite && std::ranges::all_of(normal, isWon));
}

void ActivityBoxWarLayer::clickChangeMenu() {
    // Only the way to the elite line can be barred; the way back to the normal one is free.
    if (warKind == kNormal && !isLineOpen(kElite)) return toast(LL("qxwcgq"));
    clickChangeType(warKind == kNormal ? kElite : kNormal, 0);
    // warKind has changed by now, so the message names the line just entered.
    toast(LL(warKind == kElite ? "qhzjygq" : "qhzpugq"), News::good);
}

void ActivityBoxWarLayer::clickChangeType(int line, int warId) {
    // Set before the list is updated, because the list's callback reaches updateBoxShow, which
    // picks the stars and chests by warKind.
    warKind = line;
    changeItem->setPicture(secretPicture("icon_2", line));
    uiSetPicture(warElemBg, secretPicture("pic_box", line));
    stages->updateWarListShow(*warData, line, warId);
}

// --- the chests ---------------------------------------------------------------------

int ActivityBoxWarLayer::chestTable() const { return kFirstChestTable + warKind - kNormal; }

// Gathers the chest goods by the stars they need; rows with the same stars and goods are added
// together. The map keeps its keys in rising order, and the chests are shown in that order, on
// which clickBox relies.
void ActivityBoxWarLayer::updateBoxShow() {
    boxRewards.clear();
    if (const auto table = warData->warGoods.find(chestTable()); table != warData->warGoods.end())
        for (const ActivityWarGoodsData::Row& row : table->second.goodsRows)
            if (row.star) boxRewards[*row.star][row.goodsId] += row.count;

    // Both sums cover the stages of the shown line, at three stars a stage: ten stages make 30 the
    // most.
    stars = 0;
    int most = 0;
    for (const auto& [warId, _] : warData->warState[warKind]) {
        stars += entryOf(warData->warStar, warId);
        most += kMostStars;
    }
    starNumlab->setString(Fmt("%d/%d", stars, most));
    const std::map<int, int>& claimed = warData->rewardStar[chestTable()];
    std::vector<ChestBar::Chest> shown;
    // With 12 stars and chests at 6, 12 and 18, of which the first is claimed, they come out
    // opened, ready and locked. Too few stars are tested first, before the claims.
    for (const auto& [star, _] : boxRewards) {
        using enum ChestBar::State;
        shown.push_back({star, stars < star ? locked : claimed.count(star) ? opened : ready});
    }
    // A line without stages has no stars to win, and the bar then gets 0 instead of a division by
    // zero.
    chests->show(most ? static_cast<float>(stars) / static_cast<float>(most) : 0, shown);
}

void ActivityBoxWarLayer::clickBox(int place) {
    // Places count from 1, so place 2 moves one step from the start, to the chest with the second
    // lowest stars. The place must come from the chests last shown, or the step would leave the
    // map.
    const auto& [star, goods] = *std::next(boxRewards.begin(), place - 1);
    // Enough stars ask the server for the chest; too few open a look at its goods.
    star <= stars ? senderRequest(star) : openScreen(GuildTributeBoxLayer::create(goods));
}

// The chest table is sent where a war id is expected, which tells the server whose line the chest
// belongs to.
void ActivityBoxWarLayer::senderRequest(int star) {
    const NetForm form = NetForm::ofPlayer().add("star", star).add("aid", warData->aid).add("warID", chestTable());
    ITools::getInstance()->call("getActivitiesReward", form, this,
                                [this](const Json::Value& result) {
                                    showRewards(result);
                                    const Json::Value& claimed = jsonMember(result, "reward_star");
                                    // The claims are loaded before the redraw so that the chest
                                    // turns to opened. A reply without them leaves the record as
                                    // it was.
                                    if (claimed.isObject()) warData->loadRewardStar(claimed);
                                    updateBoxShow();
                                },
                                {.tag = "Post_getActivitiesReward"});
}
