/*
 * Shows a round of the cross-server war from one reply and leads on to the line-up, the fight
 * records and the challenges. initData() must run before initBaseShow(): it loads the clock and
 * the players and derives the opponents and the ranking, which are pointers into the players and
 * feed the two tables. Line-up and records are first requested from the server, while a challenge
 * is checked against the attempts and the clock and then uses the season already held. The roster
 * answers through childCallBack() and updateRTDate(), whose news is kept for the next roster.
 */
#include "screens/pvp/WorldPvpMainLayer.h"

#include "data/GameIds.h"
#include "model/AthleticsDataManager.h"
#include "model/LoginInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/pvp/PvpParts.h"
#include "screens/pvp/PvpRecodeTableView.h"
#include "screens/pvp/WorldPvpRankInfoLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

constexpr int kHelp = 50; // the page's number and the first visit's mark
constexpr Color3B kFigureColor{240, 240, 240};
constexpr float kGap = 6;

Label* addFigure(Node* parent, const std::string& text, const Vec2& place, const Vec2& anchor) {
    return addLabel(parent, text, {.color = kFigureColor, .anchor = anchor}, place);
}

// A caption, and its figure to the right of it.
void addFigureLine(Node* frame, const char* caption, const std::string& figure, float top) {
    // A caption 60 wide puts its figure at 12 + 60 + 6 = 78.
    const Label* title = addFigure(frame, LL(caption), {12, top}, kAtTopLeft);
    addFigure(frame, figure, {12 + title->getContentSize().width + kGap, top}, kAtTopLeft);
}

} // namespace

bool WorldPvpMainLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    setName(kName);
    // Kept for the screen's whole life: the attempts, the war's id and the heroes are read from it
    // later, and childCallBack() writes a new line-up into it.
    season = result;
    initData();
    initBaseShow();
    limitGrades(jsonMember(season, "heroLimit"));
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendEnterPVPRequest(); });
    return true;
}

// --- the players --------------------------------------------------------------

void WorldPvpMainLayer::initData() {
    clock.load(season);
    const Json::Value& team = jsonMember(season, "heroes");
    hasLineUp = team.isArray() && !team.empty();
    std::set<std::string> beaten;
    if (const Json::Value& names = jsonMember(season, "winArr"); names.isArray())
        for (const Json::Value& name : names)
            if (name.isString()) beaten.insert(name.asString());

    const Json::Value& list = jsonMember(season, "arr");
    if (!list.isArray()) return;
    for (const Json::Value& entry : list) {
        WorldPvpData& player = players.emplace_back();
        player.loadJson(entry);
        // The position in the reply's list. It stays with the player when the opponents are
        // reordered, and a challenge passes it on.
        player.id = static_cast<int>(players.size()) - 1;
        // Beaten players are matched by name alone, as "winArr" is read as a list of names.
        player.done = beaten.contains(player.name);
    }
    std::map<int, const WorldPvpData*> byRank; // of two with one rank the later stays
    const std::string ownName = history->playerInfo->getName();
    // Pointers are taken only now that the vector is complete: growing it could move the players
    // and leave the pointers dangling. For the same reason nothing may be added to it afterwards.
    for (const WorldPvpData& player : players) {
        byRank[player.rank] = &player;
        // The server finds an opponent by his name alone.
        if (player.name != ownName) opponents.push_back(&player);
    }
    // Those not yet beaten come first, and both groups keep the reply's order: A (beaten), B, C
    // (beaten), D becomes B, D, A, C.
    std::stable_partition(opponents.begin(), opponents.end(),
                          [](const WorldPvpData* opponent) { return !opponent->done; });
    // The map is sorted by its key, so the ranking runs upwards from the lowest rank number.
    for (const auto& [rank, player] : byRank) ranking.push_back(player);
}

const WorldPvpData* WorldPvpMainLayer::ownEntry() const {
    const auto own = std::ranges::find_if(players, &WorldPvpData::isOwn);
    return own == players.end() ? nullptr : &*own;
}

// --- building -----------------------------------------------------------------

void WorldPvpMainLayer::initBaseShow() {
    addBlurBackground();
    Sprite* backdrop = addPicture(this, "img_ui/pvp/bg_1.png", uiScreenCentre());
    const float top = backdrop->getContentSize().height;
    uiAdd(backdrop, TitleShowSprite::create(false, "img_ui/pvp/text_11.png"), {0, top}, kAtTopLeft)->setLocalZOrder(1);
    const ButtonLook back{
        .picture = "img_ui/event/_0009_button5.png", .press = Press::tint, .anchor = kAtTopLeft, .sound = kCloseSound};
    addButton(backdrop, "close", back, {10, top - 4}, // over the face in the bar
              [this] { removeFromParent(); })
        ->setLocalZOrder(2);
    addRanking(backdrop);
    addOpponents(backdrop);
    addButton(backdrop, "help", {.picture = "img_ui/event/paiqian/icon_2.png", .anchor = kAtTopLeft}, {503, top - 65},
              [] { openScreen(ActorDetailGuideLayer::create(kHelp)); })
        ->setLocalZOrder(1);
}

void WorldPvpMainLayer::addRanking(Node* backdrop) {
    Sprite* frame = addPicture(backdrop, "img_ui/pvp/left_frame1.png", {}, kAtBottomLeft);
    const Size size = frame->getContentSize();
    addLabel(frame, LL("paihangbang"), {.size = 24, .color = {245, 242, 196}}, {size.width / 2, size.height - 35});
    uiAdd(frame, WorldPvpRankTableView::create(ranking), {10, 117}, kAtBottomLeft);
    const auto showRewards = [this] {
        const WorldPvpData* own = ownEntry();
        // Looked up when the button is pressed; a player who is not in the list passes rank 0.
        openScreen(WorldPvpRankInfoLayer::create(own ? own->rank : 0));
    };
    addButton(frame, "rewards", {.picture = "img_ui/recharge/small_icon6.png", .anchor = kAtTop},
              {size.width - 40, size.height - 15}, showRewards);
}

void WorldPvpMainLayer::addOpponents(Node* backdrop) {
    Sprite* frame =
        addPicture(backdrop, "img_ui/pvp/right_frame.png", {backdrop->getContentSize().width, 0}, kAtBottomRight);
    const Size size = frame->getContentSize();
    uiAdd(frame, WorldPvpTableView::create(opponents, this), {10, 152}, kAtBottomLeft);
    const int most = jsonCount(season, "basicCount");
    // The attempts left, then the total: a "basicCount" of 10 and a "fightCount" of 3 give 7 and
    // 10.
    addFigure(frame, Fmt(LL("pvpentertimes"), most - jsonCount(season, "fightCount"), most), {15, size.height - 18},
              kAtTopLeft);
    Label* time = addFigure(frame, "", {size.width - 15, size.height - 18}, kAtTopRight);
    time->setName("time");
    // Runs until the end, not the start, because clock.text() changes by itself from the time
    // before the start to the time before the end. The seconds handed to the function are
    // therefore ignored.
    Countdown::on(time, [this](int) { return clock.text(); })->runUntil(clock.endsAt());
    addOwnFigures(frame);
    addBattlefield(frame, jsonInt(season, "warID"),
                   {.name = {size.width / 2, 130}, .picture = {size.width / 2, 110}, .nameSize = 16, .scale = 0.5f});
    addFunctionButtons(frame);
}

void WorldPvpMainLayer::addOwnFigures(Node* frame) {
    const float top = frame->getContentSize().height - 62;
    Label* name =
        addLabel(frame, history->playerInfo->getName(),
                 {.size = 20, .color = {227, 169, 56}, .outline = Color4B(24, 16, 1, 255), .anchor = kAtTopLeft},
                 {12, top - 286});
    // A child of the name's label, placed 10 beyond its width, so it follows a name of any length.
    addLabel(name, Fmt("%d%s", history->getMasterLv(), LL("ji")),
             {.size = 16, .color = kFigureColor, .anchor = kAtBottomLeft}, {name->getContentSize().width + 10, 0});

    Label* record = addFigure(frame, LL("benlunzhanji"), {12, top - 322}, kAtTopLeft);
    // x is the running left edge within the caption's label: each icon and each number pushes it
    // on by its width and a gap.
    float x = record->getContentSize().width + kGap;
    for (const auto& [picture, member] :
         {std::pair{"img_ui/pvp/icon_3_1.png", "winCount"}, {"img_ui/pvp/icon_3_2.png", "failCount"}}) {
        Sprite* icon = addPicture(record, picture, {x, middleOf(record).y}, kAtLeft);
        icon->setScale(0.8f);
        // getContentSize() ignores the scale, so it is multiplied in: an icon 40 wide at 0.8 takes
        // 32, and 38 with the gap.
        x += icon->getContentSize().width * icon->getScale() + kGap;
        x += addFigure(record, std::to_string(jsonInt(season, member)), {x, 0}, kAtBottomLeft)->getContentSize().width +
             kGap;
    }
    // Rounds and time come from his entry in the list, unlike the wins and losses above, which the
    // season itself holds. Without an entry both are 0.
    const WorldPvpData* own = ownEntry();
    addFigureLine(frame, "zonghuihe", std::to_string(own ? own->round : 0), top - 348);
    addFigureLine(frame, "zongshijian", clockText(own ? own->time : 0), top - 374);
}

void WorldPvpMainLayer::addFunctionButtons(Node* frame) {
    const auto add = [&](const char* name, const char* picture, const char* caption, float y, Request kind) {
        // The button's action copies this and kind, because it runs long after this function and
        // its parameters are gone.
        addButton(frame, name,
                  {.picture = picture, .captionPicture = caption, .captionShift = {0, 5}, .anchor = kAtBottomLeft},
                  {500, y}, [this, kind] { sendRequest(kind); });
    };
    add("lineUp", "img_ui/event/_0021_button2.png", "img_ui/pvp/text_4.png", 10, kLineUp);
    add("records", "img_ui/event/_0022_button1.png", "img_ui/pvp/sub_interface/battle__log/text_8.png", 80, kRecords);
}

// --- the line-up and the records ------------------------------------------------

void WorldPvpMainLayer::setGoFormation() {
    // To hold back the help, this must be set before onEnter() reads it. The help then comes once
    // a line-up has been saved.
    helpComesLater = true;
    sendRequest(kLineUp);
}

void WorldPvpMainLayer::sendRequest(Request kind) {
    const bool wantsLineUp = kind == kLineUp;
    const char* function = wantsLineUp ? "highGetFormation" : "highGetFightRecord";
    const auto show = [this, wantsLineUp](const Json::Value& result) {
        wantsLineUp ? editLineUp(result) : openFightRecords(result);
    };
    ITools::getInstance()->call(function, NetForm::ofPlayer(), this, show,
                                {.tag = wantsLineUp ? "highGetFormation_Request" : "highGetFightRecord_Request"});
}

void WorldPvpMainLayer::editLineUp(const Json::Value& result) {
    // The equipment is loaded before the roster opens, so that it is there for it.
    AthleticsDataManager::getInstance()->loadNetActorEquip(jsonMember(result, "goodObj"));
    openRoster(kCrossServerDefenceRoster, result, 0);
}

// For the line-up, own is the server's reply; for a challenge it is the season. Flags, delegate
// and data are all set before the roster is opened.
void WorldPvpMainLayer::openRoster(int mode, const Json::Value& own, int opponent) {
    ActorListLayer* roster = ActorListLayer::createForBattle(mode, kCrossServerBattle, jsonInt(season, "warID"));
    // Also true for a line-up saved since this screen opened, as childCallBack() sets it.
    roster->m_bHasDefence = hasLineUp;
    // Holds only while the fights have not begun.
    roster->m_bCanDetail = clock.untilStart() > 0;
    roster->setFormationDelegate(this);
    roster->worldPvpCallBack(own, season, opponent, formationLevels);
    openScreen(roster);
}

void WorldPvpMainLayer::updateRTDate(std::map<int, int> levels) {
    // An empty map keeps the levels known so far; any other replaces them as a whole. They go to
    // each roster opened from then on.
    if (!levels.empty()) formationLevels = std::move(levels);
}

void WorldPvpMainLayer::childCallBack(Json::Value news) {
    const std::string type = jsonText(news, "type");
    // Returns at once, because removing the screen may destroy it and its members must not be
    // touched after that.
    if (type == "cantSaveFormation") return removeFromParent();
    if (type != "saveFormation") return;
    hasLineUp = true;
    // The season is changed in place because a challenge hands it to the roster, which so gets the
    // new line-up without another request.
    season["fightHeroes"] = jsonMember(news, "hero"); // with whom a challenge begins
    // Brings the help that setGoFormation() held back, and does nothing if it has been shown
    // before.
    openHelpOnce();
}

// --- a challenge ----------------------------------------------------------------

void WorldPvpMainLayer::updateRTDate(int position) {
    const auto refuse = [](const char* what, const char* why) { toast(Fmt("%s%s", LL(what), LL(why))); };
    if (jsonInt(season, "basicCount") <= jsonInt(season, "fightCount")) return refuse("tiaozhancishu", "buzu");
    if (clock.untilStart() > 0) return refuse("zhandou", "weikaiqi1");
    // untilEnd() stops at 0, so 0 means that the end has been reached or is past.
    if (clock.untilEnd() <= 0) return refuse("zhandou", "isend");
    openRoster(kCrossServerAttackRoster, season, opponents[position]->id);
}

// --- the help -------------------------------------------------------------------

void WorldPvpMainLayer::onEnter() {
    YxLayer::onEnter();
    // onEnter() runs whenever the screen enters a running scene, so openHelpOnce() relies on its
    // stored mark to show the help a single time.
    if (!helpComesLater) openHelpOnce();
}

void WorldPvpMainLayer::openHelpOnce() {
    if (history->loginInfo->getCurGuideState(kHelp)) return;
    // Marked before the page opens, so a further call already finds it set.
    history->loginInfo->setCurGuideState(kHelp);
    openScreen(ActorDetailGuideLayer::create(kHelp));
}
