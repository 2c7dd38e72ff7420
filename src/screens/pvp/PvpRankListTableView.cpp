/*
 * Lists either ranked players or the rewards for places, each kept in a vector of its own. Rewards
 * are read from the local tables at once; players arrive with the server's reply. shownTab selects
 * the vector that itemCount and getElemByIndex use, and a cell fetches its row from the list
 * whenever it is shown. A change of rows or tab therefore has to be followed by reloadFromStart,
 * or the screen keeps the old content.
 */
#include "screens/pvp/PvpRankListTableView.h"

#include "net/NetForm.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"

namespace {

const std::string kFolder = "img_ui/pvp/sub_interface/rank/";
constexpr int kMedals = 3, kShownGoods = 2;
constexpr int kFirstPage = 1, kPageSize = 50;
constexpr Size kRow{582, 72};

constexpr Color3B kTextColor{240, 240, 240}, kPlaceColor{233, 195, 80};
constexpr Color4B kPlaceOutline{88, 66, 7, 255}, kPlainOutline{52, 79, 114, 255};
constexpr Color4B kMedalOutlines[kMedals] = {{109, 92, 6, 255}, {68, 81, 132, 255}, {111, 74, 18, 255}};

// One cell serves both tabs: it builds the parts of a player and of a reward once, under two
// nodes, and show reveals one of them. As show may come again with another index or tab, it sets
// whatever depends on these, including outlines and medals that an earlier row left behind.
class PvpRankListCell : public ListCell {
public:
    using ListCell::init;
    bool init(const PvpRankListTableView* owner) {
        list = owner;
        ground = addPicture(this, kFolder + "cont_1_2.png", {}, kAtBottomLeft);
        const float y = middleOf(ground).y;
        medal = addPicture(ground, kFolder + "icon_1_1.png", {48, y});
        addPlayer(y);
        addReward(y);
        return true;
    }

    void show(int index) override {
        const PvpRankListData* row = list->getElemByIndex(index);
        // An index beyond the rows leaves the cell as it was.
        if (!row) return;
        const bool hasMedal = index < kMedals, isReward = list->showsRewards();
        // Only the first three rows have a medal, and the outline table has just as many entries,
        // so it is read by index only when hasMedal holds.
        for (Label* label : {name, record, scoreText, score, rewardCaption})
            label->enableOutline(hasMedal ? kMedalOutlines[index] : kPlainOutline, 1);
        // Rows 0 to 2 take pictures 1 to 3; from row 3 on the min holds the number at 4.
        uiSetPicture(ground, kFolder + Fmt("cont_1_%d.png", std::min(index, kMedals) + 1));
        medal->setVisible(hasMedal);
        if (hasMedal) uiSetPicture(medal, kFolder + Fmt("icon_%d_%d.png", isReward ? 2 : 1, index + 1));
        // The medal stands where the number or the places would be, so these give way to it. They
        // also hang in the player and reward nodes, whose visibility is set apart from theirs.
        number->setVisible(!hasMedal);
        places->setVisible(!hasMedal);
        player->setVisible(!isReward);
        reward->setVisible(isReward);
        if (isReward) return showReward(*row);
        number->setString(std::to_string(index + 1));
        name->setString(row->nickName);
        record->setString(LF("shengfu", row->winNum, row->defeatNum));
        score->setString(std::to_string(row->score));
    }

private:
    // One framed piece of goods. Its id is kept for the tap, which comes long after the row was
    // filled.
    struct Goods {
        PictureButton* frame = nullptr;
        Sprite* picture = nullptr;
        Label* count = nullptr;
        int id = 0;
    };

    void addPlayer(float y) {
        const TextLook look{.size = 20, .color = kTextColor, .outline = kPlainOutline, .anchor = kAtLeft};
        TextLook right = look;
        right.anchor = kAtRight;
        player = uiAdd(ground, Node::create(), {});
        number = addLabel(player, "", {.size = 32, .color = kPlaceColor, .outline = kPlaceOutline}, {48, y});
        name = addLabel(player, "", look, {102, y});
        record = addLabel(player, "", right, {332, y});
        scoreText = addLabel(player, LL("rankscore"), look, {418, y});
        score = addLabel(player, "", look, {476, y});
    }

    void addReward(float y) {
        reward = uiAdd(ground, Node::create(), {});
        places = addLabel(reward, "", {.size = 26, .color = kPlaceColor, .outline = kPlaceOutline}, {52, y});
        rewardCaption = addLabel(reward, Fmt("%s:", LL("jiangli")), {.size = 24, .anchor = kAtLeft}, {240, y});
        for (int group = 0; group < kShownGoods; ++group) {
            Goods& shown = goods[group];
            // The tap looks up the id through group when it happens, not when the button is built,
            // because the cell's goods change with its row. The two frames stand at 408 and 470.
            shown.frame =
                addButton(reward, Fmt("iconFrame%d", group),
                          {.picture = "img_ui/bg_frame/eq_frame48.png",
                           .press = Press::none,
                           .anchor = kAtLeft,
                           .sound = kSilent},
                          {408 + 62 * static_cast<float>(group), y}, [this, group] { tell(goods[group].id); });
            shown.frame->getFace()->setOpacity(204);
            const Vec2 middle = middleOf(shown.frame);
            // This picture only gives the sprite something to start with; showReward puts in that
            // of the goods.
            shown.picture = addPicture(shown.frame, "img/Items/1.png", middle);
            addPicture(shown.frame, "img_ui/bg_frame/eq_frame48w.png", middle);
            shown.count = addLabel(shown.frame, "", {.size = 12, .outline = Color4B(17, 17, 17, 255)}, {middle.x, 10});
        }
    }

    void showReward(const PvpRankListData& row) {
        places->setString(row.ladderRank);
        // Shrinking follows setString, since the width depends on the new text.
        shrinkToWidth(places, 88);
        for (int group = 0; group < kShownGoods; ++group) {
            Goods& shown = goods[group];
            // In each group the first number is the goods' id and the second their count.
            shown.id = row.rankReward[group][0];
            const GoodsItem* item = vxData->m_mGoodsItem[shown.id];
            // Goods missing from the table hide the whole frame, with its picture and count, so
            // that there is nothing to tap: tell reads the item without testing it.
            shown.frame->setVisible(item != nullptr);
            if (!item) continue;
            uiSetPicture(shown.picture, Fmt("img/Items/%d.png", item->image_id));
            shown.count->setString(std::to_string(row.rankReward[group][1]));
        }
    }

    static void tell(int goodsId) {
        ConsumeInfoLayer* layer = ConsumeInfoLayer::create(goodsId, false);
        // What lets the player choose from a chest needs its extra setting before the screen is
        // opened.
        if (!layer) return;
        if (vxData->m_mGoodsItem[goodsId]->canUse == ConsumeInfoLayer::kChooseFromChest)
            layer->setIsCanUse(ConsumeInfoLayer::kChooseFromChest, nullptr, true);
        openScreen(layer);
    }

    const PvpRankListTableView* list = nullptr;
    Sprite *ground = nullptr, *medal = nullptr;
    Node *player = nullptr, *reward = nullptr;
    Label *number = nullptr, *name = nullptr, *record = nullptr, *scoreText = nullptr, *score = nullptr;
    Label *places = nullptr, *rewardCaption = nullptr;
    Goods goods[kShownGoods];
};

} // namespace

// The delegate is stored before the request goes out, as the reply's handler reads it. Rewards are
// loaded here once for the list's whole life.
bool PvpRankListTableView::init(EventDelegate* opener, int kind) {
    if (!ListLayer::init()) return false;
    delegate = opener;
    addList(this, {.view = {kRow.width, 325}, .cell = kRow}, {0, 13});
    loadPvpRewardData(kind);
    sendNetRequest(kind);
    return true;
}

void PvpRankListTableView::sendNetRequest(int kind) {
    const auto take = [this](const Json::Value& result) {
        // The rows are replaced before the reload, which reads them by index. The opener is held
        // weakly and may be gone when the reply comes; the list then still fills itself.
        loadPvpRandData(jsonMember(jsonMember(result, "lst"), "list"));
        if (EventDelegate* opener = delegate.get()) opener->childCallBack(result);
        reloadFromStart();
    };
    // Kind 1 asks for the glorious war, any other for the arena. Just one page is fetched, so the
    // request asks for no more than 50 players.
    ITools::getInstance()->call(kind == 1 ? "gloriousGetRank" : "arenaGetRank",
                                NetForm::ofPlayer().add("page", kFirstPage).add("pageSize", kPageSize), this, take,
                                {.tag = kind == 1 ? "GLORIOUSGETRANK" : "GUILD_MISSION"});
}

void PvpRankListTableView::loadPvpRandData(const Json::Value& list) {
    // Clearing comes before the test, so a reply without a list leaves the ranking empty instead
    // of stale. The server's order is kept, and it matters: a cell shows index + 1 as the player's
    // place.
    rows[kRanking].clear();
    if (!list.isArray()) return;
    for (const Json::Value& entry : list)
        rows[kRanking].push_back({.nickName = jsonText(entry, "nickname"),
                                  .score = jsonInt(entry, "score"),
                                  .winNum = jsonInt(entry, "winc"),
                                  .defeatNum = jsonInt(entry, "losec")});
}

void PvpRankListTableView::loadPvpRewardData(int kind) {
    // Rows are appended without clearing, so a second call would double them. The table's order
    // decides which brackets get the three medals.
    for (const auto& [_, bracket] : kind == 1 ? vxData->m_mGloryReward : vxData->m_mPvpLadderReward)
        rows[kRewards].push_back({.ladderRank = bracket->ladder, .rankReward = bracket->reward});
}

void PvpRankListTableView::updateTbvShow(int tab) {
    // Anything but kRewards becomes kRanking, so shownTab stays a valid index into rows.
    shownTab = tab == kRewards ? kRewards : kRanking;
    reloadFromStart();
}

const PvpRankListData* PvpRankListTableView::getElemByIndex(int index) const {
    // The pointer leads into the vector and holds only until its rows are next replaced, so
    // callers should use it at once and not keep it.
    return index >= 0 && index < itemCount() ? &rows[shownTab][index] : nullptr;
}

// The cell keeps a plain pointer to this list and asks it for rows, so it must not be shown after
// the list is gone.
ListCell* PvpRankListTableView::makeCell() { return createRef<PvpRankListCell>(this); }
