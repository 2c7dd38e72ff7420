/*
 * Shows the damage ranking of a guild boss as a list, with the reward of each place. The reply is
 * first turned into a map keyed by list index, then the frame and the list are built over it. Each
 * cell fetches its entry from the view by index, looks up the reward in the static tables by war
 * and rank, and fills its icons.
 */
#include "screens/guild/GuildBossWarRankTableView.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kView{656, 326}, kRow{656, 64};
constexpr int kPlacesWithIcon = 3;
constexpr float kIconStep = 50;

// The row of rank 0 is for all places without one of their own.
const GroupMap& rewardOf(const GuildBossRankEntry& entry) {
    // The function returns a reference, so the empty reward has to outlive the call.
    static const GroupMap none;
    const RecordMap<NetJtfbReward>& rewards = vxData->m_mJtfbReward[entry.warId];
    // If a war has rows 0 to 3, rank 2 gets row 2 and rank 57 falls back to row 0. Without either
    // row the reward is empty and no icon shows.
    const NetJtfbReward* row = rewards[entry.rank] ? rewards[entry.rank] : rewards[0];
    return row ? row->reward : none;
}

class GuildBossWarRank : public ListCell {
public:
    using ListCell::init;
    bool init(const GuildBossWarRankTableView* owner) {
        list = owner;
        const TextLook text{.size = 16, .color = {240, 240, 240}};
        // Holds everything but the dividing line, so that a row without an entry can be blanked in
        // one step and still keep its line.
        content = uiAdd(this, Node::create(), {});
        rankSp = addPicture(content, "img_ui/guild/duplicate/icon_1.png", {51, 32});
        rankLab = addLabel(content, "", {.size = 20, .color = text.color}, {51, 32});
        nameLab = addLabel(content, "", text, {197, 32});
        hurtLab = addLabel(content, "", text, {361, 32});
        addPicture(this, "img_ui/guild/duplicate/line_1.png", {kRow.width / 2, 0}, kAtBottom);
        for (HumbleGoodsSprite*& icon : icons)
            icon = uiAdd(content, HumbleGoodsSprite::create(1, 1, 0.7f, false, false), {541, 32});
        return true;
    }

    void show(int index) override {
        const GuildBossRankEntry* entry = list->getRankElemByIdx(index);
        content->setVisible(entry);
        if (!entry) return;
        const bool hasIcon = entry->rank <= kPlacesWithIcon;
        rankSp->setVisible(hasIcon);
        rankLab->setVisible(!hasIcon);
        // The first three places show a picture instead of their number. The lower bound keeps a
        // rank below 1 on icon_1.
        if (hasIcon) uiSetPicture(rankSp, Fmt("img_ui/guild/duplicate/icon_%d.png", std::max(entry->rank, 1)));
        rankLab->setString(std::to_string(entry->rank));
        nameLab->setString(entry->nickname);
        hurtLab->setString(std::to_string(entry->hurtHp));
        showReward(rewardOf(*entry));
    }

private:
    void showReward(const GroupMap& reward) {
        const int count = static_cast<int>(reward.size());
        for (int k = 0; k < std::ssize(icons); ++k) {
            icons[k]->setVisible(k < count);
            if (k >= count) continue;
            icons[k]->updataShow(reward[k][0], reward[k][1]);
            // Centres the visible icons around x 541. One icon gives 563 - 22 = 541; two give 516
            // and 566; four run from 466 to 616. Goods beyond the fourth are not shown.
            icons[k]->setPositionX(kIconStep * static_cast<float>(k) + 563 - static_cast<float>((50 * count - 6) / 2));
        }
    }

    const GuildBossWarRankTableView* list = nullptr;
    Node* content = nullptr;
    Sprite* rankSp = nullptr;
    Label* rankLab = nullptr;
    Label* nameLab = nullptr;
    Label* hurtLab = nullptr;
    std::array<HumbleGoodsSprite*, 4> icons{};
};

} // namespace

bool GuildBossWarRankTableView::init(const Json::Value& result, int warId) {
    if (!ListLayer::init()) return false;
    // The entries have to be in place before initShowElem adds the list, whose length comes from
    // them.
    loadJsonData(result, warId);
    initShowElem();
    return true;
}

void GuildBossWarRankTableView::loadJsonData(const Json::Value& result, int warId) {
    for (const Json::Value& row : jsonMember(result, "ranks")) {
        const int rank = jsonInt(row, "rank");
        // Ranks count from 1 and list indices from 0, so rank 1 is stored under 0. If a rank comes
        // twice, the later row replaces the earlier one.
        entries[rank - 1] = {rank, jsonInt(row, "hurtHP"), jsonText(row, "nickname"), warId};
    }
}

void GuildBossWarRankTableView::initShowElem() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/guild/duplicate/frame_2.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/guild/duplicate/text_4.png", {size.width / 2, size.height - 14}, kAtTop);
    Sprite* header = addPicture(frame, "img_ui/guild/duplicate/cont_3.png", {size.width / 2, size.height - 50}, kAtTop);
    // Some headings are set piece by piece, 24 apart, so each piece has its own x.
    const std::pair<std::string, float> headings[] = {
        {LL("ming"), 30},     {LL("ci"), 54},   {Fmt("%s%s", LL("junzhu"), LL("ming")), 170},
        {LL("shang"), 340},   {LL("hai"), 364}, {LL("jiangli1"), 520},
        {LL("jiangli2"), 544}};
    for (const auto& [text, x] : headings)
        addLabel(header, text, {.color = {255, 255, 126}, .anchor = kAtLeft}, {x, middleOf(header).y});
    addList(frame, {.view = kView, .cell = kRow, .emptyText = "noBossRanks"}, {0, 2});
    addButton(frame, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kSilent},
              {size.width - 12, size.height - 10}, [this] { removeFromParent(); });
}

const GuildBossRankEntry* GuildBossWarRankTableView::getRankElemByIdx(int index) const {
    // Looks up without inserting, because an added entry would raise itemCount.
    const auto entry = entries.find(index);
    return entry == entries.end() ? nullptr : &entry->second;
}

ListCell* GuildBossWarRankTableView::makeCell() { return createRef<GuildBossWarRank>(this); }
