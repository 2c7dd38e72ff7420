/*
 * Shows rankings by tab, with the player's own standing under the list. choose lights a tab and
 * either shows its stored ranking or calls askFor; the subclass then passes the reply to
 * takeRanking and after that calls showTab. rankings holds what was received by tab index, and
 * shownTab says which of them the list and the own row read. The lit tab can be ahead of shownTab
 * while a reply is awaited.
 */
#include "screens/defence_wars/WarRankLayer.h"

#include "core/ChessSound.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ServerTool.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kNotRanked = 99999;
constexpr float kRowMiddle = 18, kOwnRowMiddle = 25;
constexpr Size kTabView{184, 380};

class WarRankCell : public ListCell {
public:
    using ListCell::init;
    bool init(const WarRankLayer* owner) {
        list = owner;
        content = uiAdd(this, Node::create(), {});
        addPicture(content, "img_ui/rank/line_1.png", {kRankListWidth / 2, 0}, kAtBottom);
        row = RankRow(content, owner->getLook().columns, kRowMiddle);
        return true;
    }
    void show(int index) override {
        const WarRankData& entry = *list->cellUpdateByIndex(index);
        // An entry of rank 0 keeps its row, but the row is left blank where the look says so.
        content->setVisible(entry.rankId != 0 || !list->getLook().hidesRankZero);
        showRank(row.rank, row.name, entry.rankId);
        row.name->setString(entry.name);
        row.score->setString(std::to_string(entry.num));
        if (row.extra) row.extra->setString(std::to_string(entry.level));
        row.avatar.frame->setVisible(entry.face >= 1);
        row.avatar.show(entry.face, entry.faceBg);
    }
    bool takesTap(const Touch* touch) const override {
        // A hidden frame takes no tap, whether it is hidden for a face below 1 or along with the
        // whole content, so a blank row opens no card.
        return row.avatar.frame->isVisibleInTree() && isTouched(row.avatar.frame, touch);
    }

private:
    const WarRankLayer* list = nullptr;
    Node* content = nullptr;
    RankRow row;
};

// Puts the ending before the last dot: btn_2.png becomes btn_2_selected.png. The name needs a dot,
// as insert throws without one.
std::string chosenPicture(std::string picture) { return picture.insert(picture.rfind('.'), "_selected"); }

} // namespace

bool WarRankLayer::init(const std::vector<Tab>& wanted, int chosen, const Json::Value& result) {
    if (!ListLayer::init()) return false;
    tabs = wanted;
    shownTab = chosen;
    addChild(LayerColor::create({0, 0, 0, 150}));
    const RankBoard board = addRankBoard(this, uiScreenCentre());
    addTabs(board.side);
    const float y = middleOf(board.titleStrip).y;
    const RankColumns& columns = look.columns;
    for (const auto& [key, x] :
         {std::pair{look.rankTitle, columns.rank}, {"junzhuming", columns.name}, {look.numTitle, columns.score}})
        addLabel(board.titleStrip, LL(key), kRankColumnTitle, {x, y});
    if (columns.extra) addLabel(board.titleStrip, LL("dengji"), kRankColumnTitle, {*columns.extra, y});
    addOwnRow(board.ownStrip);
    // Must come before addList and showOwnRow: itemCount and the own row read the ranking of
    // shownTab, and rankings.at throws while there is none.
    takeRanking(chosen, result);
    addList(board.panel, {.view = {kRankListWidth, kRankListHeight}, .cell = {kRankListWidth, kRankRowHeight}},
            board.listPlace);
    showOwnRow();
    return true;
}

// --- the tabs ----------------------------------------------------------------------

void WarRankLayer::addTabs(Node* side) {
    // No lower than the view, so that a few tabs still start at its top. With a step of 36, 10
    // tabs need 360 and get 380, while 12 get 432.
    const float height = std::max(kTabView.height, look.tabStep * static_cast<float>(tabs.size()));
    ScrollView* view = uiAdd(side, ScrollView::create(kTabView),
                             {(side->getContentSize().width - kTabView.width) / 2, 14}, kAtBottomLeft);
    view->setName("stateScrollView");
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setContentSize(Size(kTabView.width, height));
    // The offset places the content's foot, so the top is in view at first: 380 - 432 = -52 for
    // those 12 tabs.
    view->setContentOffset({0, kTabView.height - height});
    for (int tab = 0; tab < std::ssize(tabs); ++tab) {
        const TextLook text{.size = look.tabSize, .color = {134, 139, 151}},
            chosen{.size = look.tabSize, .color = {245, 235, 199}};
        PictureButton* button = addButton(view, Fmt("tab%d", tab),
                                          {.picture = look.tabPicture,
                                           .caption = tabs[tab].name,
                                           .text = text,
                                           .press = Press::none,
                                           .anchor = kAtTop,
                                           .sound = kSilent},
                                          {kTabView.width / 2, height - look.tabStep * static_cast<float>(tab)},
                                          [this, tab] { choose(tab); });
        // Lies over the button with its own caption, so a choice only has to show or hide it.
        // showTab also reads its visibility.
        Sprite* light = addCentred(button, uiPicture(chosenPicture(look.tabPicture)));
        addLabel(light, tabs[tab].name, chosen, middleOf(light));
        light->setVisible(tab == shownTab);
        chosenLooks.push_back(light);
    }
}

void WarRankLayer::choose(int tab) {
    // The light changes at once, before a reply comes, and so records the player's last choice.
    for (int i = 0; i < std::ssize(chosenLooks); ++i) chosenLooks[i]->setVisible(i == tab);
    if (rankings.count(tab) && !isAlwaysAsked(tabs[tab].id)) return showTab(tab);
    askFor(tab, tabs[tab].id);
}

// The player may have chosen another tab since he asked.
void WarRankLayer::showTab(int tab) {
    // Only the lit tab's reply moves shownTab. With tab 0 shown and tabs 1 and 2 tapped in turn,
    // the reply for 1 is stored but not shown, and the one for 2 switches the list. A reply for
    // the tab still shown redraws it even when unlit, as its entries were replaced.
    if (chosenLooks[tab]->isVisible()) shownTab = tab;
    if (shownTab != tab) return;
    showOwnRow();
    reloadFromStart();
}

// --- the entries ---------------------------------------------------------------------

void WarRankLayer::takeRanking(int tab, const Json::Value& result) {
    // Starts from an empty ranking, so that asking again does not append to the old entries. A
    // reply without a list still leaves a ranking, which counts as received in choose.
    Ranking& taken = rankings[tab] = {};
    taken.myRank = jsonInt(result, "myRank");
    taken.myNum = jsonInt(result, look.ownNum);
    const Json::Value& entries = jsonMember(result, look.entries);
    if (!entries.isArray()) return;
    for (const Json::Value& entry : entries)
        taken.entries.push_back({.name = jsonText(entry, "name"),
                                 .serverId = jsonText(entry, "serverID"),
                                 .rankId = jsonInt(entry, "rank"),
                                 .level = jsonInt(entry, "lv"),
                                 .num = jsonInt(entry, look.num),
                                 .face = jsonInt(jsonMember(entry, "IDCard"), "faceID", 1),
                                 .faceBg = jsonInt(jsonMember(entry, "IDCard"), "faceBG", 1)});
}

const WarRankData* WarRankLayer::cellUpdateByIndex(int row) const {
    return row >= 0 && row < itemCount() ? &ranking().entries[row] : nullptr;
}

ListCell* WarRankLayer::makeCell() { return createRef<WarRankCell>(this); }

void WarRankLayer::itemTapped(int row) {
    PlayEffect(kClickSound);
    const WarRankData& entry = ranking().entries[row];
    openPlayerCard(this, entry.name, entry.serverId);
}

// --- the player's own line -------------------------------------------------------------

void WarRankLayer::addOwnRow(Node* strip) {
    const PlayerInfo& player = *history->playerInfo;
    const RankRow row(strip, look.columns, kOwnRowMiddle);
    row.avatar.show(player.getFaceID(), player.getFaceCircleID());
    row.avatar.frame->setName("ownFace");
    row.name->setString(player.getName());
    if (row.extra) row.extra->setString(std::to_string(player.getMasterLv()));
    // These two change with the tab, so showOwnRow writes them; the face, name and level are
    // filled in once.
    myRankLabel = row.rank;
    myNumLabel = row.score;
    myNoRankLabel = addLabel(strip, LL("weishangbang"), {.color = kRankTextColor}, {look.columns.rank, kOwnRowMiddle});
    listenToTaps(row.avatar.frame, [this, frame = row.avatar.frame](Touch* touch) {
        if (isTouched(frame, touch))
            openPlayerCard(this, history->playerInfo->getName(),
                           std::to_string(ServerTool::getInstance()->getOriginServerID()));
    });
}

void WarRankLayer::showOwnRow() {
    const int rank = ranking().myRank;
    // 99999 is no rank whatever the look, 0 only where hidesRankZero is set; elsewhere 0 is
    // written out.
    const bool isRanked = rank != kNotRanked && (rank != 0 || !look.hidesRankZero);
    myRankLabel->setVisible(isRanked);
    myRankLabel->setString(std::to_string(rank));
    myNoRankLabel->setVisible(!isRanked);
    myNumLabel->setString(std::to_string(ranking().myNum));
}
