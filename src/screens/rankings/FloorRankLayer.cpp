#include "screens/rankings/FloorRankLayer.h"

#include "core/ChessSound.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "screens/rankings/RankBoard.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr float kRankX = 48, kFaceX = 208, kNameX = 260, kLastX = 492;
constexpr float kFloorBeforeRoundsX = 422, kRoundX = 512;

float floorX(bool hasRounds) { return hasRounds ? kFloorBeforeRoundsX : kLastX; }

// The columns of a row, in the list and below it.
struct RankRow {
    RankRow() = default;
    RankRow(Node* strip, float y, bool hasRounds)
        : rank(addRankMark(strip, {kRankX, y})), name(addLabel(strip, "", {.color = kRankTextColor}, {kNameX, y})),
          floor(addLabel(strip, "", {.color = kRankScoreColor}, {floorX(hasRounds), y})),
          round(addLabel(strip, "", {.color = kRankScoreColor}, {kRoundX, y})), avatar(strip, {kFaceX, y}) {
        round->setVisible(hasRounds);
    }
    void showClimb(const FloorClimber& entry) const {
        floor->setString(std::to_string(entry.num));
        round->setString(std::to_string(entry.round));
    }

    Label* rank = nullptr;
    Label* name = nullptr;
    Label* floor = nullptr;
    Label* round = nullptr;
    RankFace avatar;
};

class FloorRankCell : public ListCell {
public:
    using ListCell::init;
    bool init(const FloorRankLayer* owner, bool hasRounds) {
        list = owner;
        content = uiAdd(this, Node::create(), {});
        addPicture(content, "img_ui/rank/line_1.png", {kRankListWidth / 2, 0}, kAtBottom);
        row = RankRow(content, 18, hasRounds);
        return true;
    }
    void show(int index) override {
        const FloorClimber& entry = *list->cellUpdateByIndex(index);
        content->setVisible(entry.rankId != 0);
        showRank(row.rank, row.name, entry.rankId);
        row.name->setString(entry.name);
        row.showClimb(entry);
        row.avatar.show(entry.face, entry.faceBg);
        row.avatar.frame->setName(Fmt("face%d", index));
    }
    bool takesTap(const Touch* touch) const override {
        return row.avatar.face->isVisibleInTree() && isTouched(row.avatar.frame, touch);
    }

private:
    const FloorRankLayer* list = nullptr;
    Node* content = nullptr;
    RankRow row;
};

} // namespace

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
    for (const Json::Value& entry : jsonMember(result, "arr")) ranks.emplace_back().loadJson(entry);
    if (const Json::Value& own = jsonMember(result, "myRank"); !own.isNull()) myRank.emplace().loadJson(own);
}

void FloorRankLayer::initBaseShow() {
    addChild(LayerColor::create(kVeil));
    const RankBoard board = addRankBoard(this, uiScreenCentre());
    panel = board.panel;
    addPicture(board.side, "img_ui/rank/role.png", {}, kAtBottomLeft);
    const auto addTitle = [&board](const char* key, float x) {
        addLabel(board.titleStrip, LL(key), kRankColumnTitle, {x, middleOf(board.titleStrip).y});
    };
    addTitle("shishipaiming", kRankX);
    addTitle("junzhuming", kNameX);
    addTitle("ggcs", floorX(hasRounds));
    if (hasRounds) addTitle("huiheshu", kRoundX);
    addOwnRow(board.ownStrip);
    addList(panel, {.view = {kRankListWidth, kRankListHeight}, .cell = {kRankListWidth, kRankRowHeight}},
            board.listPlace);
}

void FloorRankLayer::addOwnRow(Node* strip) {
    constexpr float kY = 25;
    const PlayerInfo& player = *history->playerInfo;
    RankRow row(strip, kY, hasRounds);
    row.avatar.show(player.getFaceID(), player.getFaceCircleID());
    row.avatar.frame->setName("ownFace");
    row.name->setString(player.getName());
    row.showClimb(myRank.value_or(FloorClimber()));
    if (getOwnRank() != kNotRanked)
        row.rank->setString(std::to_string(getOwnRank()));
    else
        addLabel(strip, LL("weishangbang"), {.color = kRankTextColor}, {kRankX, kY});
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
