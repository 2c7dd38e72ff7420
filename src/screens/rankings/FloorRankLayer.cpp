/*
 * Reads a reply into a vector of climbers and an optional own standing, then builds the board,
 * whose list cells and lower strip both use RankRow. The order in init matters: hasRounds picks
 * the columns for titles, cells and own row alike, and the own row is filled from myRank while it
 * is built. Taps on a face, in the list or below it, end in openPlayerCard.
 */
#include "screens/rankings/FloorRankLayer.h"

#include "core/ChessSound.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "screens/rankings/RankBoard.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr RankColumns kColumns{.rank = 48, .face = 208, .name = 260, .score = 492};
constexpr RankColumns kColumnsWithRounds{.rank = 48, .face = 208, .name = 260, .score = 422, .extra = 512};

const RankColumns& columnsOf(bool hasRounds) { return hasRounds ? kColumnsWithRounds : kColumns; }

// The extra label exists only where the columns have an extra place, so its pointer tells whether
// rounds are shown.
void showClimb(const RankRow& row, const FloorClimber& entry) {
    row.score->setString(std::to_string(entry.num));
    if (row.extra) row.extra->setString(std::to_string(entry.round));
}

class FloorRankCell : public ListCell {
public:
    using ListCell::init;
    bool init(const FloorRankLayer* owner, bool hasRounds) {
        list = owner;
        // All parts of the row hang on this node, so that one call can hide them together.
        content = uiAdd(this, Node::create(), {});
        addPicture(content, "img_ui/rank/line_1.png", {kRankListWidth / 2, 0}, kAtBottom);
        row = RankRow(content, columnsOf(hasRounds), 18);
        return true;
    }
    void show(int index) override {
        const FloorClimber& entry = *list->cellUpdateByIndex(index);
        // An entry whose rank is 0, as when the reply names none, keeps its row in the list but
        // leaves it blank.
        content->setVisible(entry.rankId != 0);
        showRank(row.rank, row.name, entry.rankId);
        row.name->setString(entry.name);
        showClimb(row, entry);
        row.avatar.show(entry.face, entry.faceBg);
        row.avatar.frame->setName(Fmt("face%d", index));
    }
    bool takesTap(const Touch* touch) const override {
        // The face can be hidden alone, for a face below 1, or along with the whole content, so
        // its visibility is asked through the tree. The touch itself is tested against the larger
        // frame.
        return row.avatar.face->isVisibleInTree() && isTouched(row.avatar.frame, touch);
    }

private:
    const FloorRankLayer* list = nullptr;
    Node* content = nullptr;
    RankRow row;
};

} // namespace

// Each number passes its present value as the fallback: without "rank" the rank stays 0, and
// without an "IDCard" face and frame stay 1.
void FloorClimber::loadJson(const Json::Value& entry) {
    name = jsonText(entry, "nickname");
    serverId = jsonText(entry, "serverID");
    rankId = jsonInt(entry, "rank", rankId);
    num = jsonInt(entry, "layer", num);
    round = jsonInt(entry, "round", round);
    face = jsonInt(jsonMember(entry, "IDCard"), "faceID", face);
    faceBg = jsonInt(jsonMember(entry, "IDCard"), "faceBG", faceBg);
}

bool FloorRankLayer::init(const Json::Value& result, bool countsRounds) {
    if (!ListLayer::init()) return false;
    hasRounds = countsRounds;
    initBaseData(result);
    initBaseShow();
    return true;
}

void FloorRankLayer::initBaseData(const Json::Value& result) {
    // The vector is filled here, before the list exists, and does not change afterwards. The
    // pointers that cellUpdateByIndex hands out depend on that, since growth would move the
    // entries.
    for (const Json::Value& entry : jsonMember(result, "arr")) ranks.emplace_back().loadJson(entry);
    // Without "myRank" the optional stays empty. The own row then shows zeros and the text for an
    // unranked player, and a tap on its face does nothing.
    if (const Json::Value& own = jsonMember(result, "myRank"); !own.isNull()) myRank.emplace().loadJson(own);
}

void FloorRankLayer::initBaseShow() {
    addChild(LayerColor::create(kVeil));
    const RankBoard board = addRankBoard(this, uiScreenCentre());
    panel = board.panel;
    addPicture(board.side, "img_ui/rank/role.png", {}, kAtBottomLeft);
    // Titles take their x from the same RankColumns as the cells, so a column moved there moves in
    // both.
    const auto addTitle = [&board](const char* key, float x) {
        addLabel(board.titleStrip, LL(key), kRankColumnTitle, {x, middleOf(board.titleStrip).y});
    };
    const RankColumns& columns = columnsOf(hasRounds);
    addTitle("shishipaiming", columns.rank);
    addTitle("junzhuming", columns.name);
    addTitle("ggcs", columns.score);
    if (columns.extra) addTitle("huiheshu", *columns.extra);
    addOwnRow(board.ownStrip);
    addList(panel, {.view = {kRankListWidth, kRankListHeight}, .cell = {kRankListWidth, kRankRowHeight}},
            board.listPlace);
}

// Face and name come from the local player and are there even without a standing, whereas floors,
// rounds and rank come from the reply.
void FloorRankLayer::addOwnRow(Node* strip) {
    constexpr float kY = 25;
    const PlayerInfo& player = *history->playerInfo;
    const RankRow row(strip, columnsOf(hasRounds), kY);
    row.avatar.show(player.getFaceID(), player.getFaceCircleID());
    row.avatar.frame->setName("ownFace");
    row.name->setString(player.getName());
    showClimb(row, myRank.value_or(FloorClimber()));
    // kNotRanked stands for a missing standing, and a reply that gives 9999 as the rank is treated
    // alike. The text needs a label of its own because the rank's label uses the bitmap font of
    // the rank marks.
    if (getOwnRank() != kNotRanked)
        row.rank->setString(std::to_string(getOwnRank()));
    else
        addLabel(strip, LL("weishangbang"), {.color = kRankTextColor}, {columnsOf(hasRounds).rank, kY});
    // The row is a local that ends with this method, so the listener copies the frame's pointer.
    // It asks for myRank first because the card is requested with the name and server from the
    // reply.
    listenToTaps(row.avatar.frame, [this, frame = row.avatar.frame](Touch* touch) {
        if (myRank && isTouched(frame, touch)) openPlayerCard(this, myRank->name, myRank->serverId);
    });
}

ListCell* FloorRankLayer::makeCell() { return createRef<FloorRankCell>(this, hasRounds); }

const FloorClimber* FloorRankLayer::cellUpdateByIndex(int row) const {
    return row >= 0 && row < itemCount() ? &ranks[row] : nullptr;
}

void FloorRankLayer::itemTapped(int row) {
    PlayEffect(kClickSound);
    openPlayerCard(this, ranks[row].name, ranks[row].serverId);
}
