/*
 * Shows which reward each stretch of a map's floors pays, in a scrolled list over a dark veil. The
 * floors are first folded into rows of equal neighbouring rewards, and only then is the window
 * built, because the list's count and cells come from those rows. A cell holds no reward data of
 * its own: it keeps a pointer to the view and looks its row up again each time it is shown.
 */
#include "screens/challenges/PracticeRewardTableView.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kView{656, 293}, kRow{656, 64};
constexpr int kMostIcons = 5;
constexpr Vec2 kIconsMiddle{507, 32};
constexpr float kIconStep = 50;

class PracticeReward : public ListCell {
public:
    using ListCell::init;
    // All the icons are built here with placeholder goods, and show only refills, moves or hides
    // them.
    bool init(const PracticeRewardTableView* owner) {
        list = owner;
        floors = addLabel(this, "", {.size = 16, .color = {240, 240, 240}, .anchor = kAtBottom}, {101, 24});
        addPicture(this, "img_ui/guild/duplicate/line_1.png", {kRow.width / 2, 0}, kAtBottom);
        for (int i = 0; i < kMostIcons; ++i) {
            icons[i] = uiAdd(this, HumbleGoodsSprite::create(1, 1, 0.7f, false, false), kIconsMiddle);
            icons[i]->setName(Fmt("goods%d", i + 1));
        }
        return true;
    }

    void show(int index) override {
        // The row is used without a null check, so index must lie below itemCount.
        const PracticeRewardData& row = *list->GetDataByIdx(index);
        floors->setString(row.firstFloor == row.lastFloor ? LF("teshuceng", row.firstFloor)
                                                          : LF("putongceng", row.firstFloor, row.lastFloor));
        // Goods after the fifth are not drawn.
        const int count = std::min(static_cast<int>(row.reward.size()), kMostIcons);
        for (int i = 0; i < kMostIcons; ++i) {
            icons[i]->setVisible(i < count);
            if (i >= count) continue;
            icons[i]->updataShow(row.reward[i][0], row.reward[i][1]);
            // Keeps the group centred on kIconsMiddle whatever its size: three icons stand at x
            // 457, 507 and 557, two at 482 and 532.
            icons[i]->setPositionX(kIconsMiddle.x + static_cast<float>(2 * i + 1 - count) * kIconStep / 2);
        }
    }

private:
    const PracticeRewardTableView* list = nullptr;
    Label* floors = nullptr;
    HumbleGoodsSprite* icons[kMostIcons] = {};
};

// Two characters, set a little apart.
void addHeading(Sprite* bar, const char* firstKey, const char* secondKey, float x) {
    const TextLook look{.color = {255, 255, 126}, .anchor = kAtTopLeft};
    const float y = bar->getContentSize().height / 2 + 9;
    const Label* first = addLabel(bar, LL(firstKey), look, {x, y});
    addLabel(bar, LL(secondKey), look, {x + first->getContentSize().width + 6, y});
}

} // namespace

bool PracticeRewardTableView::init(int mapId) {
    if (!ListLayer::init()) return false;
    LoadData(mapId);
    CreatInterface();
    return true;
}

void PracticeRewardTableView::LoadData(int mapId) {
    for (const auto& [warId, _] : vxData->m_mMapWarIds[mapId]) {
        const NetWarInfo& war = *vxData->m_mNetWarInfo[warId];
        // Only the last row can grow, so a reward that returns after a different one starts a new
        // row. Floors without a reward are skipped until the first one that pays. If floors 1 and
        // 2 pay nothing, 3 and 4 pay the same and 5 pays nothing, the rows are 3 to 4 and 5 to 5.
        if (!rows.empty() && rows.back().reward == war.reward)
            rows.back().lastFloor = war.floor;
        else if (!rows.empty() || !war.reward.empty())
            rows.push_back({war.floor, war.floor, war.reward});
    }
}

void PracticeRewardTableView::CreatInterface() {
    addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* frame = addPicture(this, "img_ui/guild/duplicate/frame_2.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/shilian/text_4.png", {size.width / 2, size.height - 14}, kAtTop);

    Sprite* header = addPicture(frame, "img_ui/shilian/cont_3up.png", {size.width / 2, size.height - 88}, kAtBottom);
    addHeading(header, "ceng", "ji", 80);
    addHeading(header, "jiang", "li", 486);

    Sprite* footer = addPicture(frame, "img_ui/shilian/cont_3down.png", {size.width / 2, 0}, kAtBottom);
    const Size icon = addPicture(footer, "img_ui/shilian/icon_3.png", {14, 4}, kAtBottomLeft)->getContentSize();
    addLabel(footer, LL("shilianzhushi"), {.color = {233, 247, 255}, .anchor = kAtLeft},
             {icon.width + 24, icon.height / 2 + 4});

    addList(frame, {.view = kView, .cell = kRow}, {0, 40});
    addButton(frame, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight},
              {size.width - 12, size.height - 8}, [this] { removeFromParent(); });
}

const PracticeRewardData* PracticeRewardTableView::GetDataByIdx(long row) const {
    // std::ssize is signed, so a negative row is compared as it is and refused.
    return row >= 0 && row < std::ssize(rows) ? &rows[static_cast<size_t>(row)] : nullptr;
}

ListCell* PracticeRewardTableView::makeCell() { return createRef<PracticeReward>(this); }
