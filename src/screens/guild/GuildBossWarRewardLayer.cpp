/*
 * Lays out the goods won in each boss war as sections of a scrolling panel, each with the war's
 * name above a row of icons. The reply is first regrouped into sorted maps, then the sections are
 * stacked upwards while y grows, and the final y sets the height of the content.
 */
#include "screens/guild/GuildBossWarRewardLayer.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kView{410, 268};
constexpr float kIconStep = 50;

// By war and goods.
std::map<int, std::map<int, int>> goodsByWar(const Json::Value& bossGoods) {
    // Numeric keys put war 2 before war 10, which the reply's text keys would not. If a good is
    // repeated within a war, the last count stands.
    std::map<int, std::map<int, int>> goods;
    if (!bossGoods.isObject()) return goods;
    for (const std::string& warId : bossGoods.getMemberNames())
        for (const Json::Value& record : bossGoods[warId])
            goods[std::atoi(warId.c_str())][jsonInt(record, "goodID")] = jsonInt(record, "count");
    return goods;
}

} // namespace

bool GuildBossWarRewardLayer::init(const Json::Value& bossGoods) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* frame = addPicture(this, "img_ui/guild/duplicate/frame_4.png", uiScreenCentre());
    addPicture(frame, "img_ui/guild/duplicate/text_8.png", {middleOf(frame).x, frame->getContentSize().height - 14},
               kAtTop);

    // From the bottom up, so that the first war comes to lie at the top.
    Node* content = Layer::create();
    const std::map<int, std::map<int, int>> wars = goodsByWar(bossGoods);
    float y = 0;
    for (auto war = wars.rbegin(); war != wars.rend(); ++war) {
        if (war != wars.rbegin()) addPicture(content, "img_ui/guild/duplicate/line_2.png", {0, y + 32}, kAtBottomLeft);
        // The lowest section needs 54, each further one 98 with its dividing line. Three wars end
        // at y 250, which makes the content 268 high.
        y += war == wars.rbegin() ? 54 : 98;
        const NetWarInfo* design = vxData->m_mNetWarInfo[war->first];
        addLabel(content, design ? design->name : "", {.color = {182, 194, 224}, .anchor = kAtBottomLeft}, {22, y - 6});
        float x = 22;
        for (const auto& [goodsId, count] : war->second)
            uiAdd(content, HumbleGoodsSprite::create(goodsId, count, 0.7f, false, false),
                  {std::exchange(x, x + kIconStep), y - 10}, kAtTopLeft);
    }
    content->setContentSize(Size(kView.width, y + 18));

    ScrollView* view = ScrollView::create(kView, content);
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setPosition(0, 88);
    // Aligns the top of the content with the top of the view: 72 high gives 196, 268 gives 0, 366
    // gives -98.
    view->setContentOffset({0, kView.height - content->getContentSize().height});
    frame->addChild(view);
    closeOnTapOutside(this, frame, [this] { removeFromParent(); });
    return true;
}
