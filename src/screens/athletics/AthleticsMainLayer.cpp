#include "screens/athletics/AthleticsMainLayer.h"

#include "data/GameIds.h"
#include "model/AthleticsDataManager.h"
#include "net/GetNetDateTool.h"
#include "net/NetData.h"
#include "screens/athletics/AthleticsCutLayer.h"
#include "screens/athletics/AthleticsEnemyLayer.h"
#include "screens/athletics/LineupParts.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"
#include "ui/kit/RoundFace.h"

namespace {

constexpr int kLineups = AthleticsDataManager::kLineups;
constexpr int kRules = 104;
constexpr int kWon = 1;
constexpr int kChangePrice = 200, kChangePause = 180, kPayEvery = 24 * 60 * 60;
constexpr Color3B kPlain{240, 240, 240}, kSand{238, 227, 133};
constexpr Color4B kDark{20, 23, 30, 255};
constexpr const char* kRankFont = "img_ui/num/num_rank.fnt";
constexpr const char* kPowerFont = "img_ui/num/num_fight.fnt";

AthleticsDataManager& athletics() { return *AthleticsDataManager::getInstance(); }

float right() { return 2 * uiScreenCentre().x; }
float top() { return 2 * uiScreenCentre().y; }

std::string minutesText(int seconds) { return Fmt("%02d:%02d", seconds / 60, seconds % 60); }

Label* addNumber(Node* parent, const char* font, const Vec2& place) {
    Label* number = uiAdd(parent, Label::createWithBMFont(getRespath(font, 0, 1), ""), place, kAtTopRight);
    number->setScale(0.8f); // six digits fit
    return number;
}

} // namespace

bool AthleticsMainLayer::init(Json::Value info) {
    if (!YxLayer::init()) return false;
    result = std::move(info);
    addChild(LayerColor::create({0, 0, 0, 200}));
    addPicture(this, "img_ui/jingjichang/bg_1.png", uiScreenCentre());
    addButton(this, "close", {.picture = "img_ui/jingjichang/btn_1.png", .anchor = kAtTopLeft}, {10, top() - 6},
              [this] { removeFromParent(); });
    addPicture(this, "img_ui/jingjichang/text_1.png", {right(), top()}, kAtTopRight);
    initTop();
    initBottom();
    initData();
    runCountdowns();
    updateControl();
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendAthleticsRequest(); });
    for (const char* event :
         {"AthleticsMainLayer_freshCount", "AthleticsMainLayer_successed", "AthleticsMainLayer_updateMain",
          "AthleticsMainLayer_failed", "AthleticsMainLayer_defensive", "AthleticsMainLayer_freshBattleNumber"})
        Director::getInstance()->getEventDispatcher()->addListener(
            CustomListener::create(event,
                                   [this](EventCustom* news) {
                                       onEvent(news->getEventName(),
                                               static_cast<NetData*>(news->getUserData())->payload);
                                   }),
            this);
    return true;
}

void AthleticsMainLayer::initData() {
    challengesLeft = jsonInt(result, "leftCount");
    myRank = jsonInt(result, "myRank");
    combatPower = jsonInt(result, "CE");
    rankReward = jsonInt(result, "rankRewardCount");
    athletics().loadData(result);
    if (const Json::Value& offersReplays = jsonMember(result, "isRecord"); offersReplays.isBool())
        history->isRecord = offersReplays.asBool();
    history->setGold(jsonCount(result, "gold", history->getGold()));
}

// --- the upper part -----------------------------------------------------------

void AthleticsMainLayer::initTop() {
    for (const auto& [index, key] : {std::pair(0, "zhandouli"), {1, "paiming"}, {2, "jiangli"}, {3, "jiesuanshijian"}})
        standing[index] = addStanding(index, key);
    toPay = Countdown::on(standing[3], hoursText);
    for (int number = 1; number <= std::ssize(cards); ++number) addCard(number);

    const float line = top() - 92;
    Label* caption = addLabel(this, Fmt("%s%s:", LL("jinri"), LL("tiaozhancishu")),
                              {.size = 18, .color = kSand, .outline = kDark, .anchor = kAtTopLeft}, {178, line});
    challenges = addLabel(this, "", {.size = 18, .color = kPlain, .anchor = kAtTopLeft},
                          {caption->getContentSize().width + 181, line});
    challengePause = addLabel(this, Fmt("%s:", LL("lengqueshijian")),
                              {.size = 16, .color = kSand, .outline = kDark, .anchor = kAtTopLeft}, {668, line});
    Label* left = addLabel(challengePause, "", {.size = 16, .color = {11, 233, 21}, .anchor = kAtBottomLeft},
                           {challengePause->getContentSize().width + 6, 0});
    toChallenge = Countdown::on(left, minutesText);
}

Label* AthleticsMainLayer::addStanding(int index, const char* captionKey) {
    const char* const ground = "img_ui/jingjichang/icon_1_0.png";
    const auto [width, height] = uiPicture(ground)->getContentSize();
    Sprite* frame = addPicture(this, ground, {178 + static_cast<float>(index) * (width + 86), top() - 10}, kAtTopLeft);
    addCentred(frame, uiPicture(Fmt("img_ui/jingjichang/icon_1_%d.png", index + 1)));
    addLabel(frame, LL(captionKey), {.size = 16, .color = {239, 227, 133}, .outline = kDark, .anchor = kAtTopLeft},
             {width + 8, height});
    Label* value = addLabel(frame, "", {.size = 16, .color = kPlain, .anchor = kAtBottomLeft}, {width + 8, 0});
    value->setName(Fmt("topTxt%d", index));
    return value;
}

void AthleticsMainLayer::addCard(int number) {
    const char* const ground = "img_ui/jingjichang/frame_2.png";
    const auto [width, height] = uiPicture(ground)->getContentSize();
    Card& card = cards[number - 1];
    card.ground =
        addPicture(this, ground,
                   {uiScreenCentre().x - 303 + static_cast<float>(number - 1) * (width + 26), top() - 120}, kAtTopLeft);
    card.ground->setName(Fmt("enemyFrameBg%d", number - 1));
    addButton(card.ground, "opponent", {.size = {width, height}, .press = Press::none, .sound = kSilent},
              {width / 2, height / 2}, [this, number] { openScreen(AthleticsEnemyLayer::create(opponent(number))); });

    Sprite* ring = addPicture(card.ground, "img_ui/jingjichang/frame_1_2.png", {width / 2, height - 39}, kAtTop);
    Sprite* faceGround = addPicture(card.ground, "img_ui/jingjichang/frame_1_1.png", {width / 2, height - 59}, kAtTop);
    card.face = addRoundFace(faceGround, {.middle = middleOf(faceGround), .radius = 42, .top = 65, .scale = 0.6f});
    card.name =
        addLabel(card.ground, "", {.size = 18, .color = kSand, .outline = Color4B(26, 22, 1, 255), .anchor = kAtTop},
                 {width / 2, height - 10});

    const float rankLine = height - 45 - ring->getContentSize().height;
    Sprite* rankCaption = addPicture(card.ground, "img_ui/jingjichang/text_2.png", {20, rankLine}, kAtTopLeft);
    const float powerLine = rankLine - 6 - rankCaption->getContentSize().height;
    addPicture(card.ground, "img_ui/jingjichang/text_3.png", {20, powerLine}, kAtTopLeft);
    card.rank = addNumber(card.ground, kRankFont, {width - 20, rankLine});
    card.power = addNumber(card.ground, kPowerFont, {width - 20, powerLine});
    addButton(card.ground, "challenge", {.picture = "img_ui/jingjichang/btn_2.png", .anchor = kAtBottom},
              {width / 2, 10}, [this, number] { challenge(number); });
}

// --- the lower part -----------------------------------------------------------

void AthleticsMainLayer::initBottom() {
    addMenu();
    addPicture(this, "img_ui/jingjichang/text_4.png", {right() - 232, 40}, kAtBottomRight);
    for (int number = kLineups; number >= 1; --number) addSlot(number);
    addButton(this, "switch",
              {.picture = "img_ui/jingjichang/btn_8.png",
               .caption = LL("qiehuan"),
               .text = {.size = 14, .color = {253, 253, 248}, .outline = Color4B(143, 111, 27, 255)},
               .anchor = {1.2f, 0.5f},
               .sound = kSilent},
              {right() - 232, 22}, [this] { openScreen(AthleticsCutLayer::create(this)); });
    addChange();
}

void AthleticsMainLayer::addMenu() {
    struct Entry {
        const char *name, *picture;
        std::function<void()> open;
    };
    const Entry entries[] = {
        {"rules", "img_ui/jingjichang/btn_4.png", [] { openScreen(ActorDetailGuideLayer::create(kRules)); }},
        {"records", "img_ui/jingjichang/btn_5.png",
         [] { athletics().onHttpRequest(AthleticsDataManager::kOpenRecords, nullptr); }},
        {"shop", "img_ui/pvp/btn_3.png", [] { athletics().onHttpRequest(AthleticsDataManager::kOpenShop, nullptr); }},
    };
    float x = 22;
    for (const auto& [name, picture, open] : entries)
        x += addButton(this, name, {.picture = picture, .anchor = kAtBottomLeft}, {x, 10}, open)
                 ->getContentSize()
                 .width +
             22;
}

void AthleticsMainLayer::addSlot(int number) {
    const char* const ground = "img_ui/jingjichang/frame_4_1.png";
    const auto [width, height] = uiPicture(ground)->getContentSize();
    const Vec2 middle(right() - 30 - static_cast<float>(kLineups - number) * (width + 8) - width / 2, 12 + height / 2);
    PictureButton* button =
        addButton(this, Fmt("defence%d", number), {.picture = ground}, middle, [this, number] { openDefence(number); });
    Slot& slot = slots[number - 1];
    slot.empty = addCentred(button, uiPicture("img_ui/jingjichang/frame_4_2.png"));
    addLabel(slot.empty, lineupName(number),
             {.size = 18, .color = kPlain, .width = 40, .align = TextHAlignment::CENTER}, middleOf(slot.empty));
    slot.face = addCentred(button, SmallFaceSprite::create(1, 2, false));
    Sprite* rim = addCentred(slot.face, uiPicture("img_ui/jingjichang/frame_4_1_1.png"));
    const auto [rimWidth, rimHeight] = rim->getContentSize();
    addLabel(rim, lineupName(number), {.size = 16, .color = kPlain, .outline = kDark, .anchor = kAtBottom},
             {rimWidth / 2, rimHeight + 4});
}

void AthleticsMainLayer::addChange() {
    const float middle = uiScreenCentre().x;
    Sprite* panel = addPicture(this, "img_ui/jingjichang/frame_3.png", {middle, 120}, kAtTop);
    const float centre = middleOf(panel).x, height = panel->getContentSize().height;
    changeButton = addButton(panel, "switchItem",
                             {.picture = "img_ui/jingjichang/btn_3.png",
                              .caption = LL("huanyipi"),
                              .text = {.size = 18, .color = {255, 254, 39}, .outline = Color4B(103, 0, 12, 255)},
                              .anchor = kAtTop},
                             {centre, height}, [this] { changeOpponents(); });
    Sprite* gold = uiAdd(panel, ITools::getInstance()->getSpriteWithPath(itemPicture(kGold)), {centre - 26, 50});
    gold->setScale(26 / std::max(gold->getContentSize().width, 1.0f));
    changePrice = addLabel(panel, "", {.size = 14, .color = kPlain, .anchor = kAtLeft}, {centre - 8, 50});

    changePause =
        addLabel(panel, Fmt("%s:", LL("shengyu")),
                 {.size = 14, .color = kPlain, .outline = Color4B(77, 75, 75, 255), .anchor = kAtRight}, {centre, 24});
    Label* left =
        addLabel(changePause, "",
                 {.size = 14, .color = {235, 59, 43}, .outline = Color4B(77, 45, 45, 255), .anchor = kAtBottomLeft},
                 {changePause->getContentSize().width + 6, 0});
    toChange = Countdown::on(left, minutesText);
}

// --- what it shows ------------------------------------------------------------

const Json::Value& AthleticsMainLayer::opponent(int number) const {
    return jsonMember(jsonMember(result, "enemy"), std::to_string(number).c_str());
}

void AthleticsMainLayer::showCard(int number) {
    const Json::Value& enemy = opponent(number);
    const Card& card = cards[number - 1];
    card.ground->setVisible(enemy.isObject());
    if (!enemy.isObject()) return;
    card.name->setString(jsonText(enemy, "name"));
    card.rank->setString(std::to_string(jsonInt(enemy, "rank")));
    card.power->setString(std::to_string(jsonInt(enemy, "CE")));
    const std::vector<int> first = numbersOf(jsonMember(jsonMember(enemy, "heroObj"), "1"));
    const ActorAttr* leader = vxData->m_mDicHero[first.empty() ? 0 : first.front() - 1];
    showRoundFace(card.face, leader ? leader->face + 1 : 1);
}

void AthleticsMainLayer::updateControl() {
    for (int number = 1; number <= std::ssize(cards); ++number) showCard(number);
    changePrice->setString(jsonInt(result, "freshCount") != 0 ? std::to_string(kChangePrice) : LL("shoucimainfei"));
    standing[0]->setString(std::to_string(combatPower));
    standing[1]->setString(std::to_string(myRank));
    standing[2]->setString(std::to_string(rankReward));
    challenges->setString(Fmt("%d/%d", challengesLeft, jsonInt(result, "basicCount")));
    updateState();
}

void AthleticsMainLayer::updateState() {
    for (int number = 1; number <= kLineups; ++number) {
        const std::vector<int>& team = athletics().defenceLineups[number];
        const auto& [empty, face] = slots[number - 1];
        empty->setVisible(team.empty());
        face->setVisible(!team.empty());
        if (!team.empty()) face->updateShowByid(team.front());
    }
}

void AthleticsMainLayer::runCountdowns() {
    // The next day's pay follows at once.
    toPay->runFor(jsonInt(result, "second"), [this] { toPay->runFor(kPayEvery); });
    runPause(toChallenge, challengePause, athletics().fightTime);
    changeButton->setEnabled(athletics().freshTime <= 0);
    runPause(toChange, changePause, athletics().freshTime, [this] { changeButton->setEnabled(true); });
}

void AthleticsMainLayer::runPause(Countdown* countdown, Label* caption, int seconds, std::function<void()> onEnd) {
    caption->setVisible(seconds > 0);
    countdown->runFor(seconds, [caption, onEnd = std::move(onEnd)] {
        caption->setVisible(false);
        if (onEnd) onEnd();
    });
}

// --- what the player does -------------------------------------------------------

void AthleticsMainLayer::challenge(int number) {
    if (challengesLeft <= 0) return toast(LL("dailytimeout"));
    if (toChallenge->secondsLeft() > 0) return toast(LL("lengquezhong"));
    for (int lineup = 1; lineup <= kLineups; ++lineup)
        if (athletics().defenceLineups[lineup].empty()) return toast(Fmt(LL("qingbuzhifangshouzhenrong"), lineup));
    athletics().attackLineupNo = 1;
    athletics().enemyIndex = number;
    result["fightFormation"] = Json::arrayValue; // of the last fight, as the teams are
    for (const int formation : athletics().attackFormations) result["fightFormation"].append(formation);
    ActorListLayer* roster = ActorListLayer::create(kAthleticsAttackRoster, true, 0);
    roster->addAthleticDispatchData(result);
    openScreen(roster);
}

void AthleticsMainLayer::openDefence(int number) {
    athletics().defenceLineupNo = number;
    ActorListLayer* roster = ActorListLayer::create(kAthleticsDefenceRoster, true, 0);
    roster->addAthleticDefensiveData();
    openScreen(roster);
}

void AthleticsMainLayer::changeOpponents() {
    if (challengesLeft <= 0) return toast(LL("dailytimeout")); // nobody could be challenged
    const GoodsItem* gold = vxData->m_mGoodsItem[kGold];
    const std::string price = Fmt("%s%d%s", LL("shoprefresh1"), kChangePrice, gold ? gold->name : "");
    askQuestion(this, jsonInt(result, "freshCount") != 0 ? price : LL("shoucimainfei"),
                [] { athletics().changeEnemies(); });
}

// --- what it hears --------------------------------------------------------------

void AthleticsMainLayer::onEvent(const std::string& name, const Json::Value& news) {
    const bool isChange = name == "AthleticsMainLayer_freshCount";
    if (isChange || name == "AthleticsMainLayer_updateMain") {
        result = news;
        initData();
        if (isChange) athletics().freshTime = kChangePause;
        runCountdowns();
    } else if (name == "AthleticsMainLayer_successed" || name == "AthleticsMainLayer_failed") {
        takeFight(news);
    } else {
        combatPower = jsonInt(news, "CE", combatPower);
    }
    updateControl();
}

void AthleticsMainLayer::takeFight(const Json::Value& fight) {
    challengesLeft = jsonInt(fight, "dayLeftCount", challengesLeft);
    // The other countdowns go on.
    if (jsonInt(fight, "status") != kWon) return runPause(toChallenge, challengePause, jsonInt(fight, "fightTime"));
    const Json::Value& own = AthleticsFight(fight).own;
    myRank = jsonCount(own, "rank") - jsonCount(fight, "rankChange");
    combatPower = jsonInt(own, "CE");
    athletics().onHttpRequest(AthleticsDataManager::kUpdateInfo, nullptr); // other opponents
}
