/*
 * Runs the main screen of the arena and of the glorious war with the same code; a table row
 * supplies the pictures, server functions and rosters in which they differ. init keeps the
 * server's reply in info, from which the panels are built and to which later taps return. The
 * chosen card decides which opponent a roster is opened against. Replies about saved line-ups flow
 * back into info, and those about bought challenges into the counters and their label. Touches on
 * the cards go through began, moved and ended, which share pressedCard.
 */
#include "screens/pvp/PvpMainLayer.h"

#include "data/ArenaRules.h"
#include "model/AthleticsDataManager.h"
#include "net/GetNetDateTool.h"
#include "net/NetForm.h"
#include "screens/pvp/Divisions.h"
#include "screens/pvp/PvpParts.h"
#include "screens/pvp/PvpPracticeLayer.h"
#include "screens/pvp/PvpRankInfoLayer.h"
#include "screens/pvp/PvpRankListLayer.h"
#include "screens/pvp/PvpRecodeTableView.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/RosterMode.h"
#include "screens/shops/AllShopLayer.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/generals/TrainingBall.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

// What differs between the two.
struct Mode {
    const char *title, *rewardIcon, *rules;
    const char *formation, *buy, *records; // the server's functions
    const char *formationTag, *buyTag, *recordsTag;
    int battleType, defenceRoster, attackRoster;
};
// The order matters: modeOf takes the first row for the arena and the second for the glorious war.
constexpr Mode kModes[] = {
    {"img_ui/pvp/text_1.png", "img_ui/pvp/sub_interface/red_smallcoin.png", "dfjjgz", "arenaGetFormation",
     "arenaBuyCount", "arenaGetFightRecord", "GetFormationData_Request", "Buy_FightCount",
     "arenaGetFightRecord_Request", kArenaBattle, kArenaDefenceRoster, kArenaAttackRoster},
    {"img_ui/pvp/text_2.png", "img_ui/pvp/icon4_20.png", "ryjjgz", "gloriousGetFormation", "gloriousBuyCount",
     "gloriousGetFightRecord", "gloriousGetFormation_Request", "gloriousBuyCount_Request",
     "gloriousGetFightRecord_Request", kGloriousBattle, kGloriousDefenceRoster, kGloriousAttackRoster}};
// The comparison gives 0 or 1, so the index stays within the table, and a kind other than
// kGloriousWar falls back to the arena.
const Mode& modeOf(int kind) { return kModes[kind == PvpMainLayer::kGloriousWar]; }

constexpr int kShownPlaces = 5, kMiddleFrame = 2;
constexpr int kBallTapped = 2;
constexpr int kRuleParagraphs = 4;

constexpr Color3B kCaptionColor{132, 148, 168}, kValueColor{240, 240, 240}, kNameColor{227, 169, 56};
constexpr Color4B kNameOutline{24, 16, 1, 255};
constexpr TextLook kValue{.color = kValueColor, .anchor = kAtBottomLeft};

// Behind the last one in a line.
template <class Shown>
Shown* follow(Node* line, float& x, float gap, Shown* next) {
    // x is the end of the line so far and is moved on for the next call. The bounding box includes
    // the scale: from x 80 with a gap of 6, a picture 40 wide at scale 0.8 is placed at 86 and
    // leaves x at 118.
    uiAdd(line, next, {x + gap, middleOf(line).y}, kAtLeft);
    x += gap + next->getBoundingBox().size.width;
    return next;
}

} // namespace

bool PvpMainLayer::init(Json::Value result, int wantedKind) {
    if (!YxLayer::init()) return false;
    // Kept whole and stored before anything is built, since the panels and the later taps read the
    // score, the war and the opponents from it.
    info = std::move(result);
    kind = wantedKind;
    limitGrades(jsonMember(info, "heroLimit"));
    initElemShow();
    // Captures just the kind, so the request can be sent without touching this layer.
    reopenOnNewDay(this, [wantedKind] { GetNetDateTool::getInstance()->sendPvpRequest(wantedKind); });
    return true;
}

// --- building -----------------------------------------------------------------

void PvpMainLayer::initElemShow() {
    addBlurBackground();
    Sprite* ground = addPicture(this, "img_ui/pvp/bg_1.png", uiScreenCentre());
    const Size size = ground->getContentSize();
    uiAdd(ground, TitleShowSprite::create(false, modeOf(kind).title), {0, size.height}, kAtTopLeft)->setLocalZOrder(1);
    addButton(
        ground, "close",
        {.picture = "img_ui/event/_0009_button5.png", .press = Press::tint, .anchor = kAtTopLeft, .sound = kCloseSound},
        Vec2(10, size.height - 4), [this] { removeFromParent(); })
        ->setLocalZOrder(2); // over the face in the bar
    addDivision(addPicture(ground, "img_ui/pvp/left_frame.png", {}, kAtBottomLeft));

    Sprite* panel = addPicture(ground, "img_ui/pvp/right_frame.png", {size.width, 0}, kAtBottomRight);
    addOpponents(panel);
    addOwnRecord(panel);
    addFunctions(panel);
}

void PvpMainLayer::addDivision(Node* panel) {
    constexpr TextLook kCaption{.size = 16, .color = kCaptionColor, .anchor = kAtTop};
    const Division division = divisionOf(kind, jsonInt(info, "myScore"));
    const Size size = panel->getContentSize();
    const Vec2 top{size.width / 2, size.height - 10};
    // Ranks count from 1 and the pictures from 0, so rank 1 shows division_1_0 and text_2_0.
    Sprite* emblem = addPicture(panel, Fmt("img_ui/pvp/division_1_%d.png", division.rank - 1), top, kAtTop);
    Sprite* name = addPicture(panel, Fmt("img_ui/pvp/text_2_%d.png", division.rank - 1),
                              top - Vec2(0, emblem->getContentSize().height), kAtTop);
    const Vec2 firstRow = name->getPosition() - Vec2(0, name->getContentSize().height + 6);
    // In the highest division there is no next limit to measure against. A single caption then
    // replaces both rows, the distance and the reward.
    if (!division.toNext) {
        addLabel(panel, LL("zgdw"), kCaption, firstRow);
    } else {
        const auto addRow = [&](const char* key, const Vec2& place) {
            Node* row = uiAdd(panel, Node::create(), place, kAtTop);
            Label* caption = makeLabel(LL(key), kCaption);
            row->setContentSize(caption->getContentSize());
            uiAdd(row, caption, middleOf(row));
            return row;
        };
        // The caption and what follows it stand in the middle together.
        const auto centre = [](Node* row, float width) {
            // The row keeps the width of its caption, with the rest sticking out to the right. For
            // a caption of 60 in a line of 100 the row moves left by 20, which puts the whole line
            // in the middle.
            row->setPositionX(row->getPositionX() - (width - row->getContentSize().width) / 2);
        };
        const TextLook value{.size = 16, .color = kValueColor};
        Node* distance = addRow("jlxydw", firstRow);
        float x = distance->getContentSize().width;
        follow(distance, x, 6, makeLabel(std::to_string(*division.toNext), value));
        centre(distance, x);
        // Measured from firstRow and not from the distance row, which centre has already moved
        // sideways.
        Node* reward = addRow("dqdwjl", firstRow - Vec2(0, distance->getContentSize().height + 4));
        x = reward->getContentSize().width;
        follow(reward, x, 6, uiPicture(modeOf(kind).rewardIcon));
        follow(reward, x, 10, makeLabel(Fmt("x%d", division.reward), value));
        centre(reward, x);
    }
    addBattlefield(panel, jsonInt(info, "warID"),
                   {.name = {size.width / 2, size.height - 224}, .picture = {size.width / 2, size.height - 257}});
    addButton(panel, "divisions", {.picture = "img_ui/pvp/icon_1.png", .anchor = kAtTop},
              {size.width - 22, size.height - 7},
              [this] { openScreen(PvpRankInfoLayer::create(jsonInt(info, "myScore"), kind)); });
}

void PvpMainLayer::addOpponents(Node* panel) {
    const Size size = panel->getContentSize();
    buyCount = jsonLevel(info, "buyCount"); // the price is a product of it
    basicCount = jsonInt(info, "basicCount");
    dayLeftCount = jsonInt(info, "dayLeftCount");
    countLabel = addLabel(panel, "", {.color = kValueColor, .anchor = kAtTopLeft}, {15, size.height - 18});
    countLabel->setName("challengesLeft");
    // Fills the label before the buy button is placed, because the button takes its height on the
    // panel from the size of the label. The two day counters must be set by then.
    showChallengesLeft();
    addPicture(panel, "img_ui/pvp/text_7.png", {size.width - 15, size.height - 18}, kAtTopRight);
    addButton(panel, "buy", {.picture = "img_ui/pvp/icon_2.png", .anchor = kAtLeft},
              {176, countLabel->getPositionY() - countLabel->getContentSize().height / 2},
              [this] { openScreen(GuildPopLayer::create(this, "")); });
    for (int index = 0; index < kCards; ++index) addOpponent(panel, index);
}

void PvpMainLayer::addOpponent(Node* panel, int index) {
    // The reply numbers opponents from 1 and the cards count from 0: card 0 shows "step1", and its
    // gain below comes from "stepScore1".
    const Json::Value& opponent = jsonMember(info, Fmt("step%d", index + 1).c_str());
    Sprite* card = cards[index] =
        addPicture(panel, "img_ui/pvp/cont_1.png",
                   {12, panel->getContentSize().height - 62 - 92 * static_cast<float>(index)}, kAtTopLeft);
    card->setName(Fmt("opponent%d", index + 1));
    cardMarks[index] = addPicture(card, "img_ui/pvp/cont_1_selected.png", middleOf(card));
    cardMarks[index]->setVisible(index == selectedCard);

    const float height = card->getContentSize().height;
    const Label* name =
        addLabel(card, jsonText(opponent, "nickname"),
                 {.color = kNameColor, .outline = kNameOutline, .anchor = kAtTopLeft}, {20, height - 12});
    // For a type that the table does not know, the line stays empty and the card is still built.
    const NetPvpFormation* formation = vxData->m_mPvpFormation[jsonInt(opponent, "type")];
    addLabel(card, formation ? formation->name : "", {.anchor = kAtTopLeft},
             name->getPosition() - Vec2(0, name->getContentSize().height + 16));

    // A copy of its own, because operator[] in the loop below enters a 0 for each place that the
    // reply leaves out. Such a place then counts as not taken.
    std::map<int, int> team = jsonIds(jsonMember(opponent, "pos"));
    for (int place = 0; place < kShownPlaces; ++place) {
        const bool isTaken = team[place] > 0;
        // An empty place is built with id 1 just to have a sprite; its face is hidden right after,
        // so the row still has five places.
        SmallFaceSprite* face = SmallFaceSprite::create(isTaken ? team[place] : 1, kMiddleFrame, false);
        uiAdd(card, face, {170 + 58 * static_cast<float>(place), height - 28}, kAtTopLeft);
        face->setFaceVisible(isTaken);
    }

    // The bonus and the defender's loss follow from the position of the card, while the gain is
    // read from the reply.
    const ArenaStake stake = arenaStake(index + 1);
    const int gain = jsonInt(info, Fmt("stepScore%d", index + 1).c_str());
    const struct {
        const char* key;
        std::string value;
        float y;
    } rows[] = {{"shuxing", Fmt("+%d%%", stake.bonusPercent), 25},
                {"wofang", Fmt("+%d%s", gain, LL("fen")), 0},
                {"dingfang", Fmt("-%d%s", stake.defendersLoss, LL("fen")), -25}};
    // The three lines stand 25 above, on and 25 below the middle of the card.
    for (const auto& row : rows) {
        const float y = height / 2 + row.y;
        addLabel(card, LL(row.key),
                 {.size = 16, .color = {159, 186, 255}, .outline = Color4B(2, 21, 69, 255), .anchor = kAtLeft},
                 {500, y});
        addLabel(card, row.value, {.size = 16, .color = kValueColor, .anchor = kAtLeft}, {535, y});
    }
}

void PvpMainLayer::addOwnRecord(Node* panel) {
    constexpr TextLook kLine{.color = kValueColor, .anchor = kAtTopLeft};
    const float top = panel->getContentSize().height;
    Label* name =
        addLabel(panel, history->playerInfo->getName(),
                 {.size = 20, .color = kNameColor, .outline = kNameOutline, .anchor = kAtTopLeft}, {12, top - 348});
    // A child of the name label, so it begins 10 behind the name however long that is.
    addLabel(name, Fmt("%d%s", history->getMasterLv(), LL("ji")),
             {.size = 16, .color = kValueColor, .anchor = kAtBottomLeft}, {name->getContentSize().width + 10, 0});

    Label* week = addLabel(panel, LL("benzhouzhanji"), kLine, {12, top - 384});
    float x = week->getContentSize().width;
    // Each pair joins an icon with a member of the reply. The member's name also becomes the name
    // of the label, so the figure can be found by the same key.
    for (const auto& [icon, count] :
         {std::pair{"img_ui/pvp/icon_3_1.png", "winCount"}, {"img_ui/pvp/icon_3_2.png", "failCount"}}) {
        Sprite* picture = uiPicture(icon);
        // Scaled before follow measures it; otherwise the count would stand too far to the right.
        picture->setScale(0.8f);
        follow(week, x, 6, picture);
        follow(week, x, 6, makeLabel(std::to_string(jsonInt(info, count)), kValue))->setName(count);
    }
    Label* score = addLabel(panel, LL("dangqianjifen"), kLine, {12, top - 410});
    x = score->getContentSize().width;
    follow(score, x, 6, makeLabel(std::to_string(jsonInt(info, "myScore")), kValue))->setName("myScore");
}

void PvpMainLayer::addFunctions(Node* panel) {
    const struct {
        const char *name, *picture, *caption;
        Vec2 place;
        std::function<void()> run;
    } functions[] = {
        {"rankings",
         "img_ui/pvp/btn_2.png",
         "img_ui/pvp/text_6.png",
         {12, 10},
         [this] { openScreen(PvpRankListLayer::create(kind)); }},
        {"shop", "img_ui/pvp/btn_3.png", "", {250, 10}, [this] { openShop(); }},
        {"defence", "img_ui/recharge/btn_2.png", "img_ui/pvp/text_4.png", {366, 10}, [this] { openDefence(); }},
        {"challenge", kBrownButton, "img_ui/pvp/text_5.png", {490, 10}, [this] { challenge(); }},
        {"records",
         "img_ui/pvp/sub_interface/battle__log/btn_4.png",
         "img_ui/pvp/sub_interface/battle__log/text_8.png",
         {514, 100},
         [this] { openRecords(); }}};
    for (const auto& function : functions)
        addButton(panel, function.name,
                  {.picture = function.picture, .captionPicture = function.caption, .anchor = kAtBottomLeft},
                  function.place, function.run);
    // Apart from the table above because its caption is a text with its own spacing, not a
    // picture.
    addButton(panel, "rules",
              {.picture = "img_ui/pvp/sub_interface/battle__log/btn_4.png",
               .caption = LL("jjgz"),
               .text = {.spacing = 1},
               .anchor = kAtBottomLeft},
              {390, 100}, [this] { openRules(); });

    // The ball gets this screen as its listener, and updateShow answers its tap by opening the
    // practice screen.
    TrainingBall* ball = uiAdd(panel, TrainingBall::create(1, this, 1), {160, 10}, kAtBottomLeft);
    ball->setScale(0.28f);
    ball->updateShowByType(history->playerInfo->getGeneralIsOpen());
}

void PvpMainLayer::showChallengesLeft() { countLabel->setString(LF("pvpentertimes", dayLeftCount, basicCount)); }

// --- challenges ---------------------------------------------------------------

void PvpMainLayer::openRoster(int mode, const Json::Value& own) {
    // May give no roster, in which case nothing is opened and the screen stays as it is.
    ActorListLayer* roster = ActorListLayer::createForBattle(mode, modeOf(kind).battleType, jsonInt(info, "warID"));
    if (!roster) return;
    roster->setFormationDelegate(this);
    // Without this, a later challenge would start from the line-up that the screen was opened
    // with, because challenge hands info to the roster. The weak reference covers a roster that
    // outlives this screen, and members that the reply lacks keep their old value.
    roster->onLineUpSaved = [main = Weak<PvpMainLayer>(this)](const Json::Value& reply) {
        for (const char* member : {"fightHeroes", "type"}) // with which a challenge begins
            if (main && reply.isMember(member)) main->info[member] = reply[member];
    };
    // Both calls take the same arguments. Opponents are numbered from 1 here as in the reply, so
    // the first card is passed as 1. The roster is filled before it is opened.
    if (kind == kGloriousWar)
        roster->newChildCallBack(own, info, selectedCard + 1, formationLevels);
    else
        roster->childCallBack(own, info, selectedCard + 1, formationLevels);
    openScreen(roster);
}

void PvpMainLayer::openDefence() {
    const auto open = [this](const Json::Value& result) {
        // The equipment from the reply is loaded before the roster is built, so that the roster
        // can draw on it. Unlike a challenge, which passes info, the defence passes this fresh
        // reply as the player's own line-up.
        AthleticsDataManager::getInstance()->loadNetActorEquip(jsonMember(result, "goodObj"));
        openRoster(modeOf(kind).defenceRoster, result);
    };
    ITools::getInstance()->call(modeOf(kind).formation, NetForm::ofPlayer(), this, open,
                                {.tag = modeOf(kind).formationTag});
}

void PvpMainLayer::challenge() {
    // With no challenge left the tap ends in a message, and neither a roster nor a request
    // follows.
    if (dayLeftCount <= 0) return toast(Fmt("%s%s", LL("tiaozhancishu"), LL("buzu")));
    openRoster(modeOf(kind).attackRoster, info);
}

// Fills the question about buying challenges. The price is worked out from buyCount at this
// moment, so after a purchase the next question shows the price for the new count.
void PvpMainLayer::SetPopLayerElement(Sprite* question) {
    const Vec2 top(middleOf(question).x, question->getContentSize().height);
    addPicture(question, "img_ui/pvp/sub_interface/text_4.png", top - Vec2(0, 28), kAtTop);
    addLabel(question, LF("qrgmtzcs", kChallengesSold), {.size = 20, .anchor = kAtTop}, top - Vec2(0, 94));
    Sprite* price = addPicture(question, "img_ui/actor_info/cont12.png", top - Vec2(0, 160), kAtTop);
    addPicture(price, "img_ui/main/icon4.png", {0, middleOf(price).y});
    addLabel(price, std::to_string(challengesPrice(buyCount)), {.size = 16, .color = kValueColor}, middleOf(price))
        ->setName("price");
}

void PvpMainLayer::RunFunction(int) {
    const auto take = [this](const Json::Value& result) {
        // Gold is changed only when the reply carries a whole number for it, so a reply without it
        // leaves the player's gold alone.
        if (jsonMember(result, "gold").isIntegral()) history->setGold(jsonCount(result, "gold"));
        // The present values serve as fallbacks here: a member missing from the reply keeps its
        // counter instead of setting it to 0. The label is redrawn after both are up to date.
        buyCount = jsonLevel(result, "buyCount", buyCount);
        dayLeftCount = jsonInt(result, "dayLeftCount", dayLeftCount);
        showChallengesLeft();
        toast(LL("chenggong"), News::good);
    };
    ITools::getInstance()->call(modeOf(kind).buy, NetForm::ofPlayer(), this, take, {.tag = modeOf(kind).buyTag});
}

// --- other screens --------------------------------------------------------------

void PvpMainLayer::openShop() {
    // Both kinds lead to the same shop, so neither the function nor the tag goes through modeOf.
    ITools::getInstance()->call("arenaGetShop", NetForm::ofPlayer(), this,
                                [](const Json::Value& result) { openScreen(AllShopLayer::create(result, kArenaShop)); },
                                {.tag = "arenaGetShop_Request"});
}

void PvpMainLayer::openRecords() {
    ITools::getInstance()->call(modeOf(kind).records, NetForm::ofPlayer(), this, openFightRecords,
                                {.tag = modeOf(kind).recordsTag});
}

void PvpMainLayer::openRules() { openScreen(GuidePopLayer::createRules(modeOf(kind).rules, kRuleParagraphs)); }

void PvpMainLayer::updateShow(int what) {
    // Other values are ignored.
    if (what == kBallTapped) openScreen(PvpPracticeLayer::create());
}

// --- the choice of an opponent ----------------------------------------------------

bool PvpMainLayer::onTouchBegan(Touch* touch, Event*) {
    pressedCard = kNoCard;
    // The card already chosen is passed over, so a tap on it leaves pressedCard at kNoCard and
    // changes nothing.
    for (int index = 0; index < kCards; ++index)
        if (index != selectedCard && isTouched(cards[index], touch)) pressedCard = index;
    // Claims each touch, even one beside the cards; cocos2d sends the moved and ended events just
    // to a listener that returned true here.
    return true;
}

void PvpMainLayer::onTouchMoved(Touch* touch, Event*) {
    // Once dragged, the press is given up for good: moving the finger back onto the card does not
    // choose it.
    if (isDragged(touch)) pressedCard = kNoCard;
}

void PvpMainLayer::onTouchEnded(Touch*, Event*) {
    if (pressedCard == kNoCard) return;
    // The old mark is hidden while selectedCard still names it. With card 0 chosen and 2 pressed,
    // mark 0 goes out, selectedCard becomes 2, pressedCard is cleared for the next touch, and mark
    // 2 appears. A roster opened afterwards is given opponent 3.
    cardMarks[selectedCard]->setVisible(false);
    selectedCard = std::exchange(pressedCard, kNoCard);
    cardMarks[selectedCard]->setVisible(true);
}
