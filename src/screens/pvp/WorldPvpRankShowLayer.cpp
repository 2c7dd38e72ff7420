/*
 * Shows a ranking in a scrolling list, with a title strip above it and the player's own place
 * below, and refreshes it from the server. Every load runs initDate, which replaces the stored
 * data, and then showAll, which redraws the list, titles, own line and countdown from it. The mode
 * decides what the columns hold, which titles they bear and whether the own line appears, so it is
 * set before showAll runs. A timer sends the request, and takeNews either repeats those two steps
 * on the reply or drops it.
 */
#include "screens/pvp/WorldPvpRankShowLayer.h"

#include "net/ServerTool.h"
#include "screens/pvp/WorldPvpRankInfoLayer.h"
#include "screens/rankings/RankBoard.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kHelp = 50;
constexpr float kRefreshSeconds = 60;
constexpr float kHeadingX = 105; // beside the buttons
constexpr Size kLine{786, kRankRowHeight};
constexpr float kColumnX[] = {96, 256, 416, 546, 676};
constexpr int kColumns = std::size(kColumnX);
// The first index is the Mode, so the rows stand in the order of the enum: kClosed, then
// kWatching. Line::show picks its figures by the same two layouts, so the two must be changed
// together.
constexpr const char* kTitles[][kColumns] = {
    {"shishipaiming", "junzhuming", "qufuming", "wincount", "zongjifen"},
    {"shishipaiming", "junzhuming", "shengfushu", "zonghuihe", "zongshijian"},
};

// The entry's figures in the columns, with the caption of a missing rank before them. Its origin is the
// left edge, at the height of the texts.
class Line : public Node {
public:
    using Node::init;
    // Names count from 1 while columns count from 0: with "lineTxt%d" the rank mark is lineTxt1,
    // the four labels are lineTxt2 to lineTxt5, and the caption for a missing rank is lineTxt6.
    // texts[0] stays null, because the rank mark takes the first column.
    bool init(const char* namePattern) {
        rank = addRankMark(this, {kColumnX[0], -2});
        for (int column = 1; column < kColumns; ++column) {
            const TextLook look{.color = column < 3 ? kRankTextColor : kRankScoreColor};
            texts[column] = addLabel(this, "", look, {kColumnX[column], 0});
            texts[column]->setName(Fmt(namePattern, column + 1));
        }
        rank->setName(Fmt(namePattern, 1));
        unranked = addLabel(this, LL("weishangbang"), {.color = kRankScoreColor}, {kColumnX[0], 0});
        unranked->setName(Fmt(namePattern, kColumns + 1));
        return true;
    }

    void show(const WorldPvpRankData& player, int mode) {
        const bool isClosed = mode == WorldPvpRankShowLayer::kClosed;
        showRank(rank, texts[1], player.rank);
        // The mark and the caption share one spot, so exactly one of them is visible: rank 3 shows
        // the mark, rank 0 the caption.
        rank->setVisible(player.rank > 0);
        unranked->setVisible(player.rank <= 0);
        texts[1]->setString(player.name);
        texts[2]->setString(isClosed ? player.server : victoriesText(player));
        texts[3]->setString(std::to_string(isClosed ? player.win : player.round));
        texts[4]->setString(isClosed ? std::to_string(player.num) : clockText(player.time));
    }

private:
    Label* rank = nullptr;
    Label* unranked = nullptr;
    std::array<Label*, kColumns> texts{};
};

class WorldPvpRankShowCell : public ListCell {
public:
    using ListCell::init;
    bool init(const WorldPvpRankShowLayer* owner) {
        view = owner;
        seen = uiAdd(this, Node::create(), {});
        line = uiAdd(seen, createRef<Line>("lineTxt%d"), {0, kLine.height / 2});
        addPicture(seen, "img_ui/rank/line_1.png", {kLine.width / 2, 0}, kAtBottom)->setScaleX(1.36f);
        return true;
    }
    void show(int index) override {
        // The record is null for a watcher's extra line. Hiding the common parent then blanks the
        // whole cell, and the line keeps its former texts unseen.
        const WorldPvpRankData* player = view->getDataByIndex(index);
        seen->setVisible(player != nullptr);
        if (player) line->show(*player, view->getMode());
    }

private:
    const WorldPvpRankShowLayer* view = nullptr;
    Node* seen = nullptr;
    Line* line = nullptr;
};

Node* addStrip(Node* panel, const char* picture, float height, float y) {
    auto* strip = Scale9Sprite::create(getRespath(picture, 0, 1), Rect(10, 10, 20, 20));
    strip->setContentSize({kLine.width, height});
    return uiAdd(panel, strip, {middleOf(panel).x, y}, kAtBottom);
}

} // namespace

bool WorldPvpRankShowLayer::init(const Json::Value& season, int wanted) {
    if (!ListLayer::init()) return false;
    // Any value but kWatching counts as kClosed, so mode is a valid index into kTitles.
    mode = wanted == kWatching ? kWatching : kClosed;
    initDate(season);
    initShow();
    showAll();
    schedule(
        "refresh", [this](float) { sendRequest(); }, kRefreshSeconds);
    return true;
}

void WorldPvpRankShowLayer::initDate(const Json::Value& season) {
    // This runs again for each accepted reply, so the former data goes first; otherwise the new
    // ranking would be appended to the old one. If "myRank" is no object, own stays empty, and if
    // "arr" is no array, the ranking does.
    own.reset();
    ranking.clear();
    if (const Json::Value& entry = jsonMember(season, "myRank"); entry.isObject()) own.emplace().loadJson(entry);
    if (const Json::Value& list = jsonMember(season, "arr"); list.isArray())
        for (const Json::Value& entry : list) ranking.emplace_back().loadJson(entry);
    clock.load(season);
}

const WorldPvpRankData* WorldPvpRankShowLayer::getDataByIndex(int index) const {
    // An index just past the ranking is expected, because itemCount may add a line. The index must
    // not be negative.
    return index < std::ssize(ranking) ? &ranking[index] : nullptr;
}

// A watcher who has a place of his own sees an empty line at the end.
int WorldPvpRankShowLayer::itemCount() const {
    // The condition adds 1 or 0: with 20 ranked players, a watcher with an entry of his own gets
    // 21 lines, and index 20 finds no data.
    return static_cast<int>(ranking.size()) + (mode == kWatching && own.has_value());
}

ListCell* WorldPvpRankShowLayer::makeCell() { return createRef<WorldPvpRankShowCell>(this); }

// --- building -----------------------------------------------------------------

void WorldPvpRankShowLayer::initShow() {
    addChild(LayerColor::create({0, 0, 0, 180}));
    const auto [panel, heading] = addRankFrame(this, uiScreenCentre(), kHeadingX);
    heading->setOpacity(110); // the title is no picture, and would drown in it
    const float top = panel->getContentSize().height;
    addLabel(heading, LL(mode == kClosed ? "duiyibang" : "zdxiangqing"),
             {.size = 20, .color = kRankScoreColor, .outline = Color4B(88, 40, 7, 255), .anchor = kAtTop},
             {middleOf(heading).x, heading->getContentSize().height - 40});
    addButton(panel, "help", {.picture = "img_ui/event/paiqian/icon_2.png", .anchor = kAtTopLeft}, {20, top - 12},
              [] { openScreen(ActorDetailGuideLayer::create(kHelp)); });
    addButton(panel, "rewards", {.picture = "img_ui/recharge/small_icon6.png", .anchor = kAtTopLeft}, {60, top - 4},
              [] { openScreen(WorldPvpRankInfoLayer::create(0)); });

    addList(panel, {.view = {784, 315}, .cell = kLine}, {5, 51});
    titleStrip = addStrip(panel, "img_ui/rank/frame_3.png", 42, 368);
    titleStrip->setName("titleBgSp");
    ownStrip = addStrip(panel, "img_ui/rank/frame_4.png", 50, 2);
    Label* time = addLabel(panel, "", {.size = 16, .anchor = kAtTopLeft}, {500, top - 20});
    time->setName("time");
    // The seconds passed in are ignored. timeText reads the clock and the mode on each call, so
    // the label follows when takeNews changes either.
    countdown = Countdown::on(time, [this](int) { return timeText(); });
}

void WorldPvpRankShowLayer::showAll() {
    reloadKeepingPlace();
    showTitles();
    showOwnLine();
    countdown->runUntil(clock.endsAt());
}

void WorldPvpRankShowLayer::showTitles() {
    titleStrip->removeAllChildren();
    for (int column = 0; column < kColumns; ++column)
        addLabel(titleStrip, LL(kTitles[mode][column]), {.size = 20, .color = kRankColumnTitle.color},
                 {kColumnX[column], 21});
}

void WorldPvpRankShowLayer::showOwnLine() {
    ownStrip->removeAllChildren();
    if (mode == kWatching || !own) return;
    // An entry without a rank is replaced by one that carries just the player's name and current
    // server, taken from the client instead of the reply. The other fields fall back to their
    // defaults.
    if (own->rank <= 0) {
        const ServerTool* servers = ServerTool::getInstance();
        *own = {.name = history->playerInfo->getName(), .server = servers->getServerNameById(servers->getCurServer())};
    }
    uiAdd(ownStrip, createRef<Line>("downTxt%d"), {0, 26})->show(*own, mode);
}

std::string WorldPvpRankShowLayer::timeText() const {
    constexpr int kMinute = 60, kHour = 3600, kDay = 86400;
    if (mode == kWatching) return clock.text();
    const int left = clock.untilEnd();
    // Seconds are dropped. With 93784 left, the parts are 93784 / 86400 = 1 day, 7384 / 3600 = 2
    // hours and 184 / 60 = 3 minutes, printed as 1, 02 and 03. At zero or below, hours and minutes
    // are not padded.
    return Fmt(left > 0 ? "%s:%d%s%d%s%d%s" : "%s:%d%s%02d%s%02d%s", LL("xbsshengyushijian"), left / kDay, LL("tian"),
               left % kDay / kHour, LL("xiaoshi"), left % kHour / kMinute, LL("fenzhong1"));
}

// --- news ---------------------------------------------------------------------

void WorldPvpRankShowLayer::sendRequest() {
    ITools::getInstance()->call("highGetInfo", NetForm::ofPlayer(), this,
                                [this](const Json::Value& season) { takeNews(season); },
                                {.tag = "highGetInfo_Request", .waits = false});
}

// Once he can fight himself, the last that he was shown stays, and the next round's ranking follows it.
void WorldPvpRankShowLayer::takeNews(const Json::Value& season) {
    const Json::Value& isOpen = jsonMember(season, "is");
    // A reply without a boolean "is" changes nothing. True is accepted just for a watcher and
    // leads to kWatching; false leads to kClosed.
    if (!isOpen.isBool() || (isOpen.asBool() && !jsonBool(season, "watcher"))) return;
    mode = isOpen.asBool() ? kWatching : kClosed;
    initDate(season);
    showAll();
}
