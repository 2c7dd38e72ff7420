/*
 * Switches one screen between several ranking lists and a separate page for the cross-server war.
 * initDataElem sorts the reply into maps by kind, and initElemShow builds the widgets that read
 * them. A choice in the menu comes in through childCallBack and becomes a kind, which showRanking
 * puts on display. For the cross-server page it first fetches the rounds; their reply selects the
 * menu entry again and so comes back to showRanking. Rounds already fetched are kept in
 * highRankRounds and shown without another request.
 */
#include "screens/rankings/AllRankBgLayer.h"

#include "core/NumberText.h"
#include "net/ServerTool.h"
#include "screens/rankings/AllRankMenuLayer.h"
#include "screens/rankings/AllRankTableView.h"
#include "screens/rankings/RankLine.h"
#include "screens/rankings/WorldPvpRankLayer.h"
#include "ui/kit/Kit.h"

namespace {

// Each row ties a kind to the reply's keys for its list and the player's own entry, and to its
// four column titles. kCrossServerRanking has no row here, so it gets no titles, and showRanking
// tells it from a list by that.
constexpr struct {
    RankKind kind;
    const char *listKey, *ownKey;
    std::array<const char*, 4> titles;
} kLists[] = {
    {kPowerRanking, "playerCERank", "playerCERankMy", {"shishipaiming", "junzhuming", "dengkji", "zongzhanli"}},
    {kGuildRanking, "guildCERank", "guildCERankMy", {"shishipaiming", "junktuan", "dengkji", "zongzhanli"}},
    {kSevenStarRanking,
     "sevenStarCountRank",
     "sevenStarCountRankMy",
     {"shishipaiming", "junzhuming", "dengkji", "baowushu"}},
    {kPeakRanking, "dfsqCountRank", "dfsqCountRankMy", {"shishipaiming", "junzhuming", "dengkji", "shenqishu"}},
    {kSpiritRanking, "lwsqCountRank", "lwsqCountRankMy", {"shishipaiming", "junzhuming", "dengkji", "shenqishu"}},
    {kArenaRanking, "arenaRank", "arenaRankMy", {"shangzhoupaihang", "junzhuming", "zhanji", "jikfen"}},
    {kSecondPowerRanking, "playerCERank2", "playerCERankMy2", {"shishipaiming", "junzhuming", "dengkji", "zongzhanli"}},
    {kGloriousRanking, "gloriousRank", "gloriousRankMy", {"shangzhoupaihang", "junzhuming", "zhanji", "jikfen"}},
    {kOutfitRanking,
     "fashionCountRank",
     "fashionCountRankMy",
     {"shishipaiming", "junzhuming", "dengkji", "shizhuangshu"}},
};

constexpr int kContestGroup = 1, kCrossServerEntry = 2;
// Group and entry are positions in the menu, so the numbers here depend on the order in which
// AllRankMenuLayer adds its groups and entries. Power, guild and second power rankings have no row
// and are reached through showRanking alone.
constexpr struct {
    int group, entry;
    RankKind kind;
} kMenuChoices[] = {
    {0, 0, kSevenStarRanking},
    {0, 1, kPeakRanking},
    {0, 2, kSpiritRanking},
    {0, 3, kOutfitRanking},
    {kContestGroup, 0, kArenaRanking},
    {kContestGroup, 1, kGloriousRanking},
    {kContestGroup, kCrossServerEntry, kCrossServerRanking},
};

constexpr int kLevelColumn = 2, kScoreColumn = 3;
constexpr float kOutfitTitleX = 412;

} // namespace

bool AllRankBgLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    initDataElem(result);
    initElemShow();
    return true;
}

void AllRankBgLayer::initDataElem(const Json::Value& result) {
    for (const auto& list : kLists) {
        addRankEntries(rankLists[list.kind], jsonMember(result, list.listKey), list.kind);
        rankLists[list.kind][kOwnEntry] = readRankEntry(jsonMember(result, list.ownKey), list.kind);
        for (const char* title : list.titles) titleTexts[list.kind].push_back(LL(title));
        listOffsets[list.kind] = AllRankTableView::kNoOffset;
    }
    addRankEntries(rankLists[kCrossServerRanking], jsonMember(result, "highRank"), kCrossServerRanking);
}

// --- building -------------------------------------------------------------------

void AllRankBgLayer::initElemShow() {
    addChild(LayerColor::create({0, 0, 0, 180}));
    board = addRankBoard(this, uiScreenCentre() + Vec2(38, 0));
    adornRankBoard(board);
    addMenu();
    addTitlesAndOwnLine();

    // The list starts with curType, whose initial value is the kind of group 0, entry 0. The menu
    // marks that same entry at its start without sending a message, so the two defaults must
    // agree.
    rankTable = uiAdd(board.panel, AllRankTableView::create(rankLists[curType], this), board.listPlace, kAtBottomLeft);
    if (history->playerInfo->getisHighOpen()) {
        highPage = WorldPvpRankLayer::create(rankLists[kCrossServerRanking], this);
        uiAdd(board.panel, highPage, board.listPlace, kAtBottomLeft)->setVisible(false);
    }
    updateTitleShow(curType);
}

void AllRankBgLayer::addMenu() {
    menu = AllRankMenuLayer::create(this);
    const Size view(AllRankMenuLayer::kWidth, board.panel->getContentSize().height - 67);
    scrollView = uiAdd(board.panel, ScrollView::create(view, menu), {1, 11}, kAtBottomLeft);
    scrollView->setName("scrollView");
    scrollView->setDirection(ScrollView::Direction::VERTICAL);
    // This offset puts the menu's top edge at the top of the view: a menu 150 high in a view of
    // 400 gets 400 - 150 = 250.
    scrollView->setContentOffset({0, view.height - menu->getContentSize().height});
}

void AllRankBgLayer::addTitlesAndOwnLine() {
    const float y = middleOf(board.titleStrip).y;
    for (const float x : RankLine::kColumnX) {
        titles.push_back(addLabel(board.titleStrip, "", kRankColumnTitle, {x, y}));
        titles.back()->setName(Fmt("titleTxt%d", static_cast<int>(titles.size())));
    }
    ownLine = createRef<RankLine>(RankLine::NodeNames{"downTxt1", "downTxt2", "downTxt3", "downTxt4"});
    uiAdd(board.ownStrip, ownLine, {0, y + 5});
    listenToTaps(ownLine, [this](Touch* touch) {
        if (ownLine->isFaceTouched(touch))
            openPlayerCard(this, history->playerInfo->getName(),
                           std::to_string(ServerTool::getInstance()->getOriginServerID()));
    });
}

// Rows are placed upward from the menu's lower edge, so unfolding lifts those above, and the
// offset drops by the same amount. If a menu of 150 at offset 250 grows by 102, its top row moves
// from 150 to 252 and the offset to 148; both give 400 in the view. Folding passes a negative
// delta.
void AllRankBgLayer::setContentOffset(int height, int delta) {
    const float offset = scrollView->getContentOffset().y;
    menu->setContentSize({menu->getContentSize().width, static_cast<float>(height)});
    scrollView->setContentOffset({0, offset - static_cast<float>(delta)});
}

// --- the lists ------------------------------------------------------------------

void AllRankBgLayer::childCallBack(Json::Value message) {
    for (const auto& choice : kMenuChoices)
        if (choice.group == jsonInt(message, "select") && choice.entry == jsonInt(message, "index"))
            showRanking(choice.kind);
}

void AllRankBgLayer::showRanking(int kind) {
    const bool isList = titleTexts.contains(kind);
    // This drops the kind already shown, kinds without titles, and the cross-server page while
    // highPage is null.
    if (kind == curType || (!isList && !(kind == kCrossServerRanking && highPage))) return;
    // The first wish for the cross-server page just sends the request and leaves the present list
    // up. requestRounds sets highRequested, so when its reply selects the menu entry, the call
    // passes this line and opens the page.
    if (!isList && !highRequested) return requestRounds();

    // The position must be saved before curType changes, and just while the table is visible: on
    // the cross-server page curType names no list of the table.
    if (rankTable->isVisible()) listOffsets[curType] = rankTable->getTbvOffsetY();
    curType = kind;
    if (highPage) highPage->setVisible(!isList);
    for (Node* part : std::array<Node*, 3>{rankTable, board.titleStrip, board.ownStrip}) part->setVisible(isList);
    if (!isList) return;
    updateTitleShow(kind);
    rankTable->updateTbvShow(rankLists[kind], listOffsets[kind]);
}

// The kind must be one from kLists. For another one, titleTexts[kind] would create an empty
// vector, be read past its end, and make showRanking take the kind for a list.
void AllRankBgLayer::updateTitleShow(int kind) {
    for (size_t column = 0; column < titles.size(); ++column) titles[column]->setString(titleTexts[kind][column]);
    titles[kLevelColumn]->setVisible(kind != kOutfitRanking);
    titles[kScoreColumn]->setPositionX(kind == kOutfitRanking ? kOutfitTitleX : RankLine::kColumnX[kScoreColumn]);

    // This is a copy, so the current face and frame go into the line without altering the stored
    // entry.
    RankDataElem own = *rankLists[kind][kOwnEntry];
    own.setFace(history->playerInfo->getFaceID());
    own.setFaceBg(history->playerInfo->getFaceCircleID());
    ownLine->show(own);
}

void AllRankBgLayer::updateRTDate(std::map<int, std::string> player) { openPlayerCard(this, player[0], player[1]); }

// --- the rounds of the cross-server war -------------------------------------------

void AllRankBgLayer::updateShow(int direction) {
    const int latest = curRound - 1;
    // The round being fought is left out, and the arrows wrap around the rest. With curRound 5 the
    // latest is 4: going back from 1 leads to 4, and going on from 4 leads to 1.
    if (!highPage || latest < 1) return;
    if (direction == WorldPvpRankLayer::kPreviousRound) showRound = showRound <= 1 ? latest : showRound - 1;
    if (direction == WorldPvpRankLayer::kNextRound) showRound = showRound < latest ? showRound + 1 : 1;
    if (!showKnownRound(isLatestShown())) requestRound(showRound);
}

void AllRankBgLayer::requestRounds() {
    highRequested = true;
    const auto take = [this](const Json::Value& result) {
        curRound = jsonCount(result, "curRound", curRound);
        const Json::Value& info = jsonMember(result, "info");
        if (!info.isObject()) return;
        // The cache is emptied only after the reply has proved usable, so a reply without "info"
        // leaves the fetched rounds in place.
        highRankRounds.clear();
        takeRounds(info);
        if (showKnownRound(true)) menu->setSelectElem(kContestGroup, kCrossServerEntry);
    };
    ITools::getInstance()->call("highGetMothInfo", NetForm::ofPlayer(), this, take, {.tag = "highGetMothInfo_Request"});
}

void AllRankBgLayer::requestRound(int round) {
    const auto take = [this](const Json::Value& result) {
        const Json::Value& info = jsonMember(result, "info");
        if (!info.isObject()) return;
        takeRounds(info);
        if (showKnownRound(isLatestShown())) menu->setSelectElem(kContestGroup, kCrossServerEntry);
    };
    ITools::getInstance()->call("highGetMothInfo", NetForm::ofPlayer().add("needRound", round, kBodyOnly), this, take,
                                {.tag = "OncehighGetMothInfo_Request"});
}

// The last round that has entries is the one to be shown.
void AllRankBgLayer::takeRounds(const Json::Value& info) {
    for (const std::string& name : info.getMemberNames()) {
        const Json::Value& entries = info[name];
        // A round without entries gets no place in highRankRounds. showKnownRound then answers
        // false for it, the page keeps what it showed, and the next visit asks the server again.
        if (!entries.isArray() || entries.empty()) continue;
        showRound = StringToInt(name.c_str());
        addRankEntries(highRankRounds[showRound], entries, kCrossServerRanking);
    }
}

// This needs highPage; both ways here start behind a check for it, in showRanking and in
// updateShow. False means that the round has not been fetched, and the page is left untouched.
bool AllRankBgLayer::showKnownRound(bool praiseOpen) {
    const auto known = highRankRounds.find(showRound);
    if (known == highRankRounds.end()) return false;
    highPage->updateShow(known->second, praiseOpen, showRound);
    return true;
}
