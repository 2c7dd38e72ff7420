/*
 * Reads the fights of a reply into PvpDataElem records and shows them as the rows of a list in a
 * framed window over a dimmed screen. openFightRecords() opens the window only for a list with
 * fights in it. init() must read the fights before it builds the list, because the row count and
 * the cells both draw on the map that initElemData() fills. A cell creates its nodes empty in
 * init(), and show() fills them from the fight with the given index, so it has to set whatever an
 * earlier fight may have left there.
 */
#include "screens/pvp/PvpRecodeTableView.h"

#include "model/JsonFields.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kRow{634, 100};
constexpr int kPlaces = 5, kSmallFrame = 1;
constexpr float kNameWidth = 92, kGap = 10; // so that a long name leaves room for the score
constexpr int kMinute = 60, kHour = 3600;
constexpr Color3B kTextColor{240, 240, 240}, kNameColor{227, 169, 56};
const std::string kFolder = "img_ui/pvp/sub_interface/battle__log/";

// The score is passed in because it does not stand in the side's own object: loadJson() picks it
// by who won.
PvpDataElem::Side sideOf(const Json::Value& side, int score) {
    return {jsonText(side, "nickname"), jsonInt(side, "type"), score, jsonIds(jsonMember(side, "pos"))};
}

// A player's part of a row: his name, his formation, what his score has gained or lost, his generals.
class SideShow {
public:
    // Creates the nodes with empty texts; show() fills and places them. The names prefix makes
    // node names such as "ownName" and "ownScore". With left = 10 the faces stand at 10, 54, 98,
    // 142 and 186.
    void build(Node* row, float left, const char* names) {
        x = left;
        name = addLabel(row, "", {.color = kNameColor, .outline = Color4B(24, 16, 1, 255), .anchor = kAtBottomLeft},
                        {x, 63});
        name->setName(Fmt("%sName", names));
        formation = addLabel(row, "", {.size = 16, .color = kTextColor, .anchor = kAtBottomLeft}, {x, 63});
        arrow = addPicture(row, kFolder + "icon_2_1.png", {x, 63}, kAtBottomLeft);
        // The score is a child of the arrow, so it moves and hides together with it.
        score = addLabel(arrow, "", {.size = 14, .anchor = kAtLeft}, {12, middleOf(arrow).y});
        score->setName(Fmt("%sScore", names));
        for (int place = 0; place < kPlaces; ++place) {
            faces[place] = SmallFaceSprite::create(1, kSmallFrame, false);
            uiAdd(row, faces[place], {x + 44 * static_cast<float>(place), 11}, kAtBottomLeft);
        }
    }

    // The order matters: the formation is placed by the width of the finished name, and the arrow
    // by the width of the finished formation text.
    void show(const PvpDataElem::Side& side) {
        // Null for a formation without an entry, which then reads "---".
        const NetPvpFormation* known = vxData->m_mPvpFormation[side.formation];
        name->setString(side.name);
        shrinkToWidth(name, kNameWidth);
        formation->setString(known ? known->name : "---");
        // The bounding box includes a node's scale, which getContentSize() leaves out, so the gap
        // stays right for a name that was scaled down. At x = 10, a name 92 wide puts the
        // formation at 10 + 92 + 10 = 112.
        formation->setPositionX(x + name->getBoundingBox().size.width + kGap);
        showScore(side.score);
        for (int place = 0; place < kPlaces; ++place) {
            const auto general = side.team.find(place);
            // A place missing from the map and one with an id of 0 or less both count as empty.
            // The sprite is then updated with id 1 and its face hidden, so that no hero of an
            // earlier fight stays in view.
            const bool isTaken = general != side.team.end() && general->second > 0;
            faces[place]->updateShowByid(isTaken ? general->second : 1);
            faces[place]->setFaceVisible(isTaken);
        }
    }

private:
    // The sign only chooses picture and colours, and the number is written without it: -12 reads
    // "12" in red, 12 reads "12" in green. A change of 0 hides the arrow, and the score with it.
    void showScore(int change) {
        arrow->setVisible(change != 0);
        arrow->setPositionX(formation->getPositionX() + formation->getContentSize().width + kGap);
        uiSetPicture(arrow, kFolder + (change < 0 ? "icon_2_1.png" : "icon_2_2.png"));
        score->setString(std::to_string(std::abs(change)));
        score->setTextColor(change < 0 ? Color4B(218, 33, 54, 255) : Color4B(86, 218, 100, 255));
        score->enableOutline(change < 0 ? Color4B(39, 2, 6, 255) : Color4B(1, 31, 4, 255), 1);
    }

    float x = 0;
    Label *name = nullptr, *formation = nullptr, *score = nullptr;
    Sprite* arrow = nullptr;
    SmallFaceSprite* faces[kPlaces] = {};
};

class PvpRecodeCell : public ListCell {
public:
    using ListCell::init;
    // The cell keeps a plain pointer to its owner and asks it for the fight at each show().
    bool init(const PvpRecodeTableView* owner) {
        list = owner;
        Sprite* row = addPicture(this, kFolder + "cont_1.png", {}, kAtBottomLeft);
        const float width = row->getContentSize().width;
        own.build(row, 10, "own");
        enemy.build(row, width - 230, "enemy");
        // The first sign belongs to the player's side, the second to the other's. show() passes
        // them opposite flags, so exactly one is visible.
        attacks[0].build(row, {230, 72}, kAtLeft, 260);
        attacks[1].build(row, {width - 230, 72}, kAtRight, 370);
        result = addPicture(row, kFolder + "icon_defeat.png", middleOf(row));
        resultText = addPicture(result, "img_ui/pvp/icon_3_1.png", middleOf(result));
        time = addLabel(result, "", {.size = 14, .color = kNameColor, .anchor = kAtBottom}, {middleOf(result).x, 6});
        return true;
    }

    void show(int index) override {
        const PvpDataElem* fight = list->getElemByIndex(index);
        // The row's index is looked up as the fight's "indx". Without such a fight the row is left
        // as it is.
        if (!fight) return;
        own.show(fight->own);
        enemy.show(fight->enemy);
        attacks[0].show(*fight, !fight->isEnemy);
        attacks[1].show(*fight, fight->isEnemy);
        uiSetPicture(result, kFolder + (fight->isWin ? "icon_victory.png" : "icon_defeat.png"));
        uiSetPicture(resultText, fight->isWin ? "img_ui/pvp/icon_3_1.png" : "img_ui/pvp/icon_3_2.png");
        time->setString(fight->time);
    }

private:
    // Beside the one who attacked: a sign, and how long the fight took.
    struct Attack {
        void build(Node* row, const Vec2& place, const Vec2& anchor, float x) {
            sign = addPicture(row, kFolder + "icon_1.png", place, anchor);
            const TextLook look{.size = 14, .color = kTextColor, .anchor = kAtBottom};
            rounds = addLabel(row, "", look, {x, 42});
            seconds = addLabel(row, "", look, {x, 26});
        }
        void show(const PvpDataElem& fight, bool attacked) const {
            sign->setVisible(attacked);
            // A fight with no rounds counted shows the attacker's sign alone, without rounds or
            // duration.
            for (Label* label : {rounds, seconds}) label->setVisible(attacked && fight.round >= 1);
            rounds->setString(Fmt("%d%s", fight.round, LL("huih")));
            // For example, 3725 seconds give 3725 / 3600 = 1, 62 % 60 = 2 and 3725 % 60 = 5,
            // written "1:02:05".
            seconds->setString(Fmt("%d:%02d:%02d", fight.times / kHour, fight.times / kMinute % 60, fight.times % 60));
        }
        Sprite* sign = nullptr;
        Label *rounds = nullptr, *seconds = nullptr;
    };

    const PvpRecodeTableView* list = nullptr;
    SideShow own, enemy;
    Attack attacks[2];
    Sprite *result = nullptr, *resultText = nullptr;
    Label* time = nullptr;
};

} // namespace

// The reply tells a fight by attacker and defender; this turns it into the player's view, own and
// enemy.
void PvpDataElem::loadJson(const Json::Value& fight, int failBasicScore) {
    index = jsonInt(fight, "indx", index);
    if (const Json::Value& ago = jsonMember(fight, "updatedAt"); ago.isNumeric())
        time = timeAgoText(static_cast<int>(std::clamp(ago.asDouble(), 0.0, 1e9)));
    const bool hasAttacked = jsonBool(fight, "fighterIsMe");
    const bool attackerWon = jsonInt(fight, "statu") > 0;
    isEnemy = !hasAttacked;
    // He wins as an attacker who won or as a defender whose attacker lost. Defending (false)
    // against a lost attack (false) compares equal, so it is a victory.
    isWin = hasAttacked == attackerWon;
    const Side attacker =
        sideOf(jsonMember(fight, "fighterF"), attackerWon ? jsonInt(fight, "winScore") : failBasicScore);
    const Side defender = sideOf(jsonMember(fight, "defenderF"), attackerWon ? jsonInt(fight, "failScore") : 0);
    own = hasAttacked ? attacker : defender;
    enemy = hasAttacked ? defender : attacker;
    round = jsonCount(fight, "round");
    times = jsonCount(fight, "time");
}

bool PvpRecodeTableView::init(Json::Value result) {
    if (!ListLayer::init()) return false;
    initElemData(result);
    initShowElem();
    return true;
}

void PvpRecodeTableView::initElemData(const Json::Value& result) {
    const int failBasicScore = jsonInt(result, "failBasicScore");
    const Json::Value& list = jsonMember(result, "list");
    // Without an array the map stays empty and the list has no rows.
    if (!list.isArray()) return;
    for (const Json::Value& fight : list) {
        PvpDataElem elem;
        elem.loadJson(fight, failBasicScore);
        // std::move() is only a cast, so the index is still read before the assignment moves the
        // element. Of two fights with one index the later stays.
        fights[elem.index] = std::move(elem);
    }
}

void PvpRecodeTableView::initShowElem() {
    addChild(LayerColor::create({0, 0, 0, 180}));
    Sprite* frame = addPicture(this, kFolder + "frame_1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, kFolder + "text_1.png", {size.width / 2, size.height - 14}, kAtTop);
    addButton(frame, "close", {.picture = kCross, .sound = kCloseSound}, {size.width - 27, size.height - 30},
              [this] { removeFromParent(); });
    // A view 360 high shows three rows of 100 and part of a fourth.
    addList(frame, {.view = {kRow.width, 360}, .cell = kRow}, {11, 8});
}

ListCell* PvpRecodeTableView::makeCell() { return createRef<PvpRecodeCell>(this); }

// The pointer goes into the map and stays good while the map is unchanged; only initElemData()
// fills it.
const PvpDataElem* PvpRecodeTableView::getElemByIndex(int index) const {
    const auto found = fights.find(index);
    return found == fights.end() ? nullptr : &found->second;
}

void openFightRecords(const Json::Value& result) {
    const Json::Value& list = jsonMember(result, "list");
    if (list.isArray() && !list.empty())
        openScreen(PvpRecodeTableView::create(result));
    else
        toast(LL("wujilu"));
}
