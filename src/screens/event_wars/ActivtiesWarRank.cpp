/*
 * Shows the current floor of the ranked event war with its boss, effects and rewards, and buttons
 * for reviving, fighting, resetting and the ranking. init picks the floor and its army, and then
 * builds the frame part by part. Whether a fight is possible is answered in one place, whyNoFight,
 * which the buttons share. The event record is shared as well: it is passed on to the screens
 * opened from here, and the reply with the ranking writes the player's rank into it.
 */
#include "screens/event_wars/ActivtiesWarRank.h"

#include "model/Armies.h"
#include "model/Equipment.h"
#include "screens/challenges/ThousandActorElem.h"
#include "screens/defence_wars/FightInfo.h"
#include "screens/event_wars/ActivitiesRankLayer.h"
#include "screens/event_wars/ActivitiesRanklRewardLayer.h"
#include "screens/event_wars/ActivitiesReliveHeroLayer.h"
#include "screens/event_wars/EventFight.h"
#include "screens/roster/RosterMode.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/Countdown.h"

namespace {

constexpr Color4B kOutline{26, 19, 5, 255};
constexpr Color3B kPaleGold{227, 213, 165};
constexpr Rect kFaceRect{74, 9, 136, 176};
constexpr float kBossScale = 1.3f;
constexpr int kRuleParagraphs = 4;
constexpr int kResetPrice = 1000;

} // namespace

bool ActivtiesWarRank::init(const EventWarRecord& event) {
    if (!YxLayer::init()) return false;
    warData = event;
    // After the last floor it shows that one.
    const int warId = vxData->m_mNetWarInfo[warData->curWarid] ? warData->curWarid : warData->curWarid - 1;
    // If the table ends at 130, a current id of 131 finds nothing and 130 is shown. Without a
    // floor or an army init fails here, before any node is added.
    const NetWarInfo* floor = vxData->m_mNetWarInfo[warId];
    const Json::Value army = readArmy(warId);
    if (!floor || army.empty()) return false;

    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/qianlixing/new/frame_2.png", uiScreenCentre());
    addHeader(frame, *floor);
    addBoss(frame, warId, army);
    addDetails(frame, warId);
    addButtons(frame);
    return true;
}

int ActivtiesWarRank::secondsOpen() const {
    // The last part of the event is kept for claims and does not count as open. With 500 seconds
    // left and a claim time of 600 the difference is -100, which is raised to 0.
    return static_cast<int>(std::max<int64_t>(warData->secondsLeft() - ActivitiesWarBaseData::kClaimSeconds, 0));
}

// Returns the key of the message to show, or null if a fight is possible. The end of the open time
// is tested first, so it is the reason given even to a player who has passed the last floor.
const char* ActivtiesWarRank::whyNoFight() const {
    if (secondsOpen() == 0) return "paihangbanglingqushijian";
    return vxData->m_mNetWarInfo[warData->curWarid] ? nullptr : "yitongguan";
}

// --- what it shows ------------------------------------------------------------------

void ActivtiesWarRank::addHeader(Sprite* frame, const NetWarInfo& floor) {
    const auto [width, height] = frame->getContentSize();
    addButton(frame, "help", {.picture = "img_ui/guide/explain_hero_sign.png"}, {30, height - 27},
              [this] { explain(); });
    addLabel(frame, titledDaysText("guanqiajieshushijian", secondsOpen()),
             {.size = 16, .color = kPaleGold, .outline = kOutline, .anchor = kAtLeft}, {54, height - 27});
    addLabel(frame, Fmt("%s%d%s", LL("di"), floor.id, LL("ceng")), kFightTitle, {width / 2, height - 12})
        ->setName("floor");
    addButton(frame, "close", {.picture = kCross, .press = Press::tint}, {width - 28, height - 27},
              [this] { removeFromParent(); });
    constexpr float kY = 421;
    addLabel(frame, floor.name,
             {.size = 24, .color = {72, 213, 234}, .outline = Color4B(2, 28, 17, 255), .anchor = kAtLeft}, {252, kY});
    // A floor without a level demand has 0 here and shows no label.
    if (floor.allow_lv > 0)
        addLabel(frame, Fmt("%s:%d", LL("kscddj"), floor.allow_lv), {.color = {255, 80, 60}, .anchor = kAtRight},
                 {width - 24, kY});
}

// Draws the card of the floor's boss. If the floor has no boss, or no general is found for it, the
// place stays empty.
void ActivtiesWarRank::addBoss(Sprite* frame, int warId, const Json::Value& army) const {
    const std::vector<ThousandActorElem> enemies = listStageEnemies(history->getBoosWarID(warId), army);
    // Searches from the back, so the last boss counts: with bosses in places 2 and 5 it is the one
    // in 5.
    const auto boss = std::find_if(enemies.rbegin(), enemies.rend(), std::mem_fn(&ThousandActorElem::IsBoss));
    HistoryActor* general = boss == enemies.rend() ? nullptr : actorOfHero(boss->ActorId);
    if (!general) return;
    Sprite* card = addPicture(frame, "img_ui/bg_frame/fc_frameBig.png", {24, 130}, kAtBottomLeft);
    // The scale carries over to the children, so the places below are given in the card's own
    // unscaled measure.
    card->setScale(kBossScale);
    const auto [width, height] = card->getContentSize();
    addPicture(card, general->getBigFacePath(), {width / 2, height - 10}, kAtTop)->setTextureRect(kFaceRect);
    Sprite* plate = addPicture(card, "img_ui/bg_frame/fc_frameBigw_5_1.png", {width / 2, 4}, kAtBottom);
    const float middle = middleOf(plate).x;
    addLabel(plate, Fmt("%d %s", boss->Level, LL("ji")), {.size = 12, .color = {240, 240, 240}}, {middle, 12})
        ->setName("bossLevel");
    // Hero ids are one ahead of the table's index: id 7 reads entry 6.
    addLabel(plate, vxData->m_mDicHero[boss->ActorId - 1]->getActorName(), {}, {middle, 29})->setName("bossName");
}

void ActivtiesWarRank::addDetails(Sprite* frame, int warId) {
    const FightDetails details = addFightDetails(frame, {252, 394}, LL("zctx"), LL("stjl"));
    // Kept because askReset has the effects drawn again in this box.
    effectBox = details.effectBox;
    showFightEffects(effectBox, effectsOfEventWar(), true);
    if (const auto war = warData->warGoods.find(warId); war != warData->warGoods.end())
        showFightRewards(details.lowerBox, war->second);
}

void ActivtiesWarRank::addButtons(Sprite* frame) {
    const auto wide = [](const char* picture, const char* caption) {
        return ButtonLook{
            .picture = picture, .caption = LL(caption), .text = {.size = 20, .spacing = 10}, .captionShift = {5, 0}};
    };
    constexpr float kY = 62;
    addButton(frame, "revive", wide(kBronzeButton, "fuhuo"), {330, kY}, [this] {
        // Asked at the tap, since the open time may run out while the layer is on screen.
        if (const char* reason = whyNoFight()) return toast(LL(reason));
        openScreen(ActivitiesReliveHeroLayer::create(warData));
    });
    addButton(frame, "fight", wide(kBrownButton, "fight"), {490, kY}, [this] {
        // The button is enabled only if whyNoFight gives no reason when the layer is built.
        clickBattleMenu();
    })->setEnabled(!whyNoFight());
    addButton(frame, "ranking", {.picture = "img_ui/city_battle/icon_rank.png"}, {620, kY}, [this] { showRanking(); });
    addButton(frame, "floorRewards", {.picture = "img_ui/Defensive_war/icon_1.png"}, {690, kY},
              [this] { openScreen(ActivitiesRanklRewardLayer::create(warData)); });
    addButton(frame, "reset",
              {.picture = "img_ui/jingjichang/btn_7_1.png",
               .pressedPicture = "img_ui/jingjichang/btn_7_2.png",
               .caption = LL("chongzhi"),
               .text = {.size = 16}},
              {680, 378}, [this] { askReset(); });
}

void ActivtiesWarRank::explain() { openScreen(GuidePopLayer::createRules("paihangfuben", kRuleParagraphs)); }

// --- what the buttons do --------------------------------------------------------------

void ActivtiesWarRank::clickBattleMenu() {
    history->setActivityWarId(warData->aid);
    // Takes the current id, not the floor shown. The two differ only after the last floor, when
    // the fight button is disabled.
    chooseFighters(warData->curWarid, kRankBattle, kStageRoster);
}

void ActivtiesWarRank::askReset() {
    if (const char* reason = whyNoFight()) return toast(LL(reason));
    // The price is the same on each floor, unlike in the war against other players' teams, where a
    // stage may set its own. The callback redraws the effects in the box kept by addDetails.
    askEnemyReset(this, warData, "sfxzxhcz2", kResetPrice,
                  [this] { showFightEffects(effectBox, effectsOfEventWar(), true); });
}

void ActivtiesWarRank::showRanking() {
    const auto onReply = [this](const Json::Value& result) {
        // A reply without a rank keeps the old one. The record is updated before the ranking
        // opens, as that screen is given the same record.
        warData->rank = jsonInt(result, "rank", warData->rank);
        openScreen(ActivitiesRankLayer::create(result, warData));
        // Rewards are shown after the ranking is opened, and only if the reply brings goods.
        if (!jsonMember(result, "goods").isNull()) showRewards(result);
    };
    ITools::getInstance()->call("getActivitiesRank", NetForm::ofPlayer().add("aid", warData->aid), this, onReply,
                                {.tag = "Post_getActivitiesRank"});
}
