/*
 * Turns the reply into ranking entries and draws them on a board, with the player's own row below
 * the list. The data must be read before anything is shown, because the own row depends on myRank
 * and the cells on ranks. Each cell fetches its entry by index from the layer and writes it into a
 * RankRow, the same set of columns that the own row uses. A tap on a face, in the list or below
 * it, opens that player's card.
 */
#include "screens/challenges/TrailTowerRankLayer.h"

#include "core/ChessSound.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "screens/challenges/TowerParts.h"
#include "screens/rankings/RankBoard.h"

namespace {

// Shared by the headings, the list's rows and the own row, which keeps the columns in line.
constexpr float kRankX = 48, kFaceX = 208, kNameX = 260, kFloorX = 492;

// The columns of a row, in the list and below it.
struct RankRow {
    // Lets a cell hold an empty row until its init has a node to build the columns on.
    RankRow() = default;
    RankRow(Node* strip, float y)
        : rank(addRankMark(strip, {kRankX, y})), name(addLabel(strip, "", {.color = kRankTextColor}, {kNameX, y})),
          floor(addLabel(strip, "", {.color = kRankScoreColor}, {kFloorX, y})), avatar(strip, {kFaceX, y}) {}

    Label* rank = nullptr;
    Label* name = nullptr;
    Label* floor = nullptr;
    RankFace avatar;
};

class TrailTowerRankCell : public ListCell {
public:
    using ListCell::init;
    bool init(const TrailTowerRankLayer* owner) {
        // A plain pointer: the cell reads the entries through it and does not own the layer.
        list = owner;
        content = uiAdd(this, Node::create(), {});
        addPicture(content, "img_ui/rank/line_1.png", {kRankListWidth / 2, 0}, kAtBottom);
        row = RankRow(content, 18);
        return true;
    }
    void show(int index) override {
        // The index must lie within the list, as cellUpdateByIndex answers null outside it and the
        // result is used unchecked.
        const TrailTowerRankData& entry = *list->cellUpdateByIndex(index);
        // An entry with rank 0 hides its whole row.
        content->setVisible(entry.RankId != 0);
        showRank(row.rank, row.name, entry.RankId);
        row.name->setString(entry.Name);
        row.floor->setString(std::to_string(entry.Num));
        row.avatar.show(entry.Face, entry.FaceBg);
        row.avatar.frame->setName(Fmt("face%d", index));
    }
    // Just the framed face reacts, not the rest of the row. In a hidden row the face is not
    // visible in the tree, so the row takes no tap.
    bool takesTap(const Touch* touch) const override {
        return row.avatar.face->isVisibleInTree() && isTouched(row.avatar.frame, touch);
    }

private:
    const TrailTowerRankLayer* list = nullptr;
    Node* content = nullptr;
    RankRow row;
};

} // namespace

void TrailTowerRankData::loadJson(const Json::Value& entry) {
    Name = jsonText(entry, "nickname");
    ServerId = jsonText(entry, "serverID");
    // The field's present value is passed as the default, so a rank missing from the entry leaves
    // it unchanged. The numbers below work the same way.
    RankId = jsonInt(entry, "rank", RankId);
    Num = jsonInt(entry, "layer", Num);
    Face = jsonInt(jsonMember(entry, "IDCard"), "faceID", Face);
    FaceBg = jsonInt(jsonMember(entry, "IDCard"), "faceBG", FaceBg);
}

bool TrailTowerRankLayer::init(Json::Value result) {
    if (!ListLayer::init()) return false;
    initBaseData(result);
    initBaseShow();
    return true;
}

void TrailTowerRankLayer::initBaseData(const Json::Value& result) {
    // Rows keep the order of the reply, as nothing sorts them here.
    for (const Json::Value& entry : jsonMember(result, "arr")) ranks.emplace_back().loadJson(entry);
    // Without a record of the player myRank stays empty, and the own row shows floor 0 and no
    // rank.
    if (const Json::Value& own = jsonMember(result, "myRank"); !own.isNull()) myRank.emplace().loadJson(own);
}

void TrailTowerRankLayer::initBaseShow() {
    addChild(LayerColor::create(kTowerVeil));
    const RankBoard board = addRankBoard(this, uiScreenCentre());
    addPicture(board.side, "img_ui/rank/role.png", {}, kAtBottomLeft);
    for (const auto& [key, x] : {std::pair{"shishipaiming", kRankX}, {"junzhuming", kNameX}, {"ggcs", kFloorX}})
        addLabel(board.titleStrip, LL(key), kRankColumnTitle, {x, middleOf(board.titleStrip).y});
    addOwnRow(board.ownStrip);
    addList(board.panel, {.view = {kRankListWidth, kRankListHeight}, .cell = {kRankListWidth, kRankRowHeight}},
            board.listPlace);
}

void TrailTowerRankLayer::addOwnRow(Node* strip) {
    constexpr float kY = 25;
    // Name and face come from the game's own state. The reply gives just the rank and the floor.
    const PlayerInfo& player = *history->playerInfo;
    RankRow row(strip, kY);
    row.avatar.show(player.getFaceID(), player.getFaceCircleID());
    row.avatar.frame->setName("ownFace");
    row.name->setString(player.getName());
    row.floor->setString(std::to_string(myRank ? myRank->Num : 0));
    // Both a missing record and the rank kNotRanked put words in place of the number.
    if (myRank && myRank->RankId != TrailTowerRankData::kNotRanked)
        row.rank->setString(std::to_string(myRank->RankId));
    else
        addLabel(strip, LL("weishangbang"), {.color = kRankTextColor}, {kRankX, kY});
    // The row object ends with this method while its nodes live on in the strip, so the frame is
    // captured by itself. Without myRank there is no server id to open a card with, and the tap
    // does nothing.
    listenToTaps(row.avatar.frame, [this, frame = row.avatar.frame](Touch* touch) {
        if (myRank && isTouched(frame, touch)) openPlayerCard(this, myRank->Name, myRank->ServerId);
    });
}

ListCell* TrailTowerRankLayer::makeCell() { return createRef<TrailTowerRankCell>(this); }

const TrailTowerRankData* TrailTowerRankLayer::cellUpdateByIndex(int row) const {
    // The pointer leads into ranks, so it holds only as long as that vector does not grow.
    return row >= 0 && row < itemCount() ? &ranks[row] : nullptr;
}

void TrailTowerRankLayer::itemTapped(int row) {
    PlayEffect(kClickSound);
    openPlayerCard(this, ranks[row].Name, ranks[row].ServerId);
}
