/*
 * Shows the player's own place and a list of what each place or span of places brings. init turns
 * the rows of the config into tiers before it adds the list, whose cells then fetch their tier
 * from the layer by index. The config is not kept, so later changes to it do not reach an open
 * screen.
 */
#include "screens/event_wars/ActivitiesWarRankRewardLayer.h"

#include "core/Lookup.h"
#include "model/JsonFields.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kRowHeight = 65, kListHeight = 315, kIconStep = 60;
constexpr int kPrecious = 5450;

// One row of the list. init builds the parts that every row has, and show fills them for a given
// tier.
class TierCell : public ListCell {
public:
    using ListCell::init;
    bool init(const ActivitiesWarRankRewardLayer* owner, float width) {
        list = owner;
        constexpr float kMiddle = 32;
        medal = addPicture(this, medalPicture(1), {93, kMiddle});
        name = addLabel(this, "", {.size = 24, .color = {233, 195, 80}, .outline = Color4B(88, 66, 7, 255)},
                        {93, kMiddle});
        addLabel(this, Fmt("%s:", LL("jiangli")), {.color = {136, 146, 173}, .anchor = kAtLeft}, {310, kMiddle});
        icons = uiAdd(this, Node::create(), {360, kMiddle});
        addPicture(this, "img_ui/guild/member/line_1.png", {width / 2, 0});
        return true;
    }
    void show(int index) override {
        const ActivitiesWarRankRewardLayer::Tier& tier = list->tierAt(index);
        // A tier has either a medal or a name. Both are set each time, because the same cell can
        // be shown again for another row.
        medal->setVisible(tier.rank > 0);
        if (tier.rank > 0) uiSetPicture(medal, medalPicture(tier.rank));
        name->setString(tier.name);
        // Without this the icons of the row shown before would stay beneath the new ones. The
        // holder itself remains and keeps its position.
        icons->removeAllChildren();
        float x = 0;
        for (const auto& [goodsId, count] : tier.goods) {
            // The icons stand 60 apart from the holder's left edge, in the order of the tier's
            // goods. Only goods 5450 get the special look.
            uiAdd(icons, HumbleGoodsSprite::create(goodsId, count, 0.8f, false, true), {x, 0}, kAtLeft)
                ->setSpecialShow(goodsId == kPrecious);
            x += kIconStep;
        }
    }

private:
    static std::string medalPicture(int rank) { return Fmt("img_ui/pvp/sub_interface/rank/icon_1_%d.png", rank); }

    const ActivitiesWarRankRewardLayer* list = nullptr;
    Sprite* medal = nullptr;
    Label* name = nullptr;
    Node* icons = nullptr;
};

// The rank member holds the first and the last place of the tier. [3, 3] gives rank 3 and no name;
// [4, 10] gives the name "4-10" and leaves rank at 0, which hides the medal.
ActivitiesWarRankRewardLayer::Tier tierOf(const Json::Value& row) {
    const std::map<int, int> ranks = jsonIds(jsonMember(row, "rank"));
    ActivitiesWarRankRewardLayer::Tier tier;
    if (entryOf(ranks, 0) == entryOf(ranks, 1))
        tier.rank = entryOf(ranks, 0);
    else
        tier.name = Fmt("%d-%d", entryOf(ranks, 0), entryOf(ranks, 1));
    for (const Json::Value& goods : jsonMember(row, "goods"))
        tier.goods.emplace_back(jsonInt(goods, "goodID"), jsonCount(goods, "count"));
    return tier;
}

} // namespace

bool ActivitiesWarRankRewardLayer::init(int ownRank, const Json::Value& config) {
    if (!ListLayer::init()) return false;
    // The rows keep the order of the config; nothing is sorted here. They must be complete before
    // addList, as the item count is their number.
    for (const Json::Value& row : jsonMember(config, "rankGoods")) tiers.push_back(tierOf(row));
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, "img_ui/pvp/sub_interface/frame_2.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addLabel(panel, LL("paimingjiangli"), {.size = 22, .color = {245, 242, 196}}, {width / 2, height - 27});
    addLabel(panel, Fmt("%s:%d", LL("dqpm"), ownRank), {.color = {241, 246, 155}, .anchor = kAtLeft},
             {12, height - 73});
    addButton(panel, "close", {.picture = kCross, .sound = kCloseSound}, {width - 27, height - 30},
              [this] { removeFromParent(); });
    addList(panel, {.view = {width, kListHeight}, .cell = {width, kRowHeight}}, {0, 7});
    return true;
}

ListCell* ActivitiesWarRankRewardLayer::makeCell() {
    // The width comes from the table's view, which init made as wide as the panel, so the line
    // under each row is centred on it.
    return createRef<TierCell>(this, getTable()->getViewSize().width);
}
