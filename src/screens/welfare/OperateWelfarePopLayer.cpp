/*
 * Asks for a number of exchanges and shows what they cost and bring. init draws the price to the
 * left of the arrow and the reward to the right, finds the upper limit and sets the count to 1.
 * Each step goes through choose, which clamps the count and rewrites all icons from the amounts of
 * a single exchange. Confirming hands the count to the opener's callback; the dialog books nothing
 * itself.
 */
#include "screens/welfare/OperateWelfarePopLayer.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/Stepper.h"

namespace {

constexpr float kArrowY = 160, kCountY = 115, kButtonsY = 47;
constexpr float kFirstIcon = 50, kIconStep = 60, kIconScale = 0.8f;

} // namespace

int OperateWelfarePopLayer::mostExchanges(const ActiveElemGoodsData& row, int done) {
    // Without a price the start is 1, so free goods are taken one at a time. Otherwise the limit
    // is lowered by what each cost allows: with 25 owned, a cost of 10, a limit of 5 and 4 done,
    // it is min(2, 5 - 4) = 1. A cost of 0 or less gives 0 and keeps the division from a zero
    // divisor.
    int most = row.consume.empty() ? 1 : row.time;
    for (const ActiveGoods& cost : row.consume)
        most = std::min(most, cost.count > 0 ? history->getGoodsCount(cost.goodID) / cost.count : 0);
    return std::min(most, row.time - done);
}

bool OperateWelfarePopLayer::init(const ActiveElemGoodsData& row, int done, const Confirmed& confirmed) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    panel = addPicture(this, "img_ui/actor_info/bg51.png", uiScreenCentre());
    const Vec2 middle = middleOf(panel);
    addLabel(panel, LL("tishi"), {.size = 22, .spacing = 15}, {middle.x, 2 * middle.y - 40});
    addLabel(panel, LL("dhtitle"), {}, middle + Vec2(0, 60));
    addPicture(panel, "img_ui/recharge/icon_3.png", {middle.x, kArrowY});
    for (const ActiveGoods& goods : row.consume) addIcon(costs, goods, -1);
    for (const ActiveGoods& goods : row.goods) addIcon(rewards, goods, 1);
    maxExchange = mostExchanges(row, done);
    addButtons(confirmed);
    // Comes last, as it writes to the label that addButtons makes and clamps by maxExchange.
    choose(1);
    return true;
}

void OperateWelfarePopLayer::addIcon(std::vector<Shown>& row, const ActiveGoods& goods, float direction) {
    // Taken before the icon joins the row: the first stands 50 from the middle, the second 110.
    // The anchor is the edge nearer the arrow, so both rows grow outwards evenly.
    const float distance = kFirstIcon + kIconStep * static_cast<float>(row.size());
    auto* icon = HumbleGoodsSprite::create(goods.goodID, goods.count, kIconScale, false, true);
    uiAdd(panel, icon, {middleOf(panel).x + direction * distance, kArrowY}, direction < 0 ? kAtRight : kAtLeft);
    row.push_back({goods, icon});
}

void OperateWelfarePopLayer::addButtons(const Confirmed& confirmed) {
    const float middle = middleOf(panel).x;
    const Size size = panel->getContentSize();
    const auto close = [this] { removeFromParent(); };
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .sound = kCloseSound},
              {size.width - 43, size.height - 43}, close);

    // One look serves both buttons; what is not set again below, such as the text and its shift,
    // holds for confirm too.
    ButtonLook look{.picture = kBrownButton,
                    .caption = LL("cancel"),
                    .text = {.size = 20, .spacing = 10},
                    .captionShift = {5, 0},
                    .sound = kCloseSound};
    addButton(panel, "cancel", look, {middle - 130, kButtonsY}, close);
    look.picture = kBronzeButton;
    look.caption = LL("confirm");
    look.sound = kClickSound;
    // The callback is copied, since the parameter is a reference that may end with init. It runs
    // before the removal, which can destroy the button that holds it.
    addButton(panel, "confirm", look, {middle + 130, kButtonsY}, [this, confirmed] {
        confirmed(exchangeCount);
        removeFromParent();
    });

    count = addStepper(panel, {middle, kCountY}, [this](int step) { choose(exchangeCount + step); });
}

void OperateWelfarePopLayer::choose(int times) {
    // With a maximum of 3, a wish for 4 becomes 3 and one for 0 becomes 1. The inner max keeps the
    // upper bound from falling below the lower, which std::clamp requires. So the dialog shows and
    // confirms 1 even when mostExchanges gives 0 or less; an opener has to check that beforehand.
    exchangeCount = std::clamp(times, 1, std::max(maxExchange, 1));
    count->setString(std::to_string(exchangeCount));
    // The braces copy both vectors, but the copies point to the same icons. Amounts are multiplied
    // from the stored single exchange, so repeated steps do not add up.
    for (const auto& row : {costs, rewards})
        for (const auto& [goods, icon] : row) icon->updataShow(goods.goodID, goods.count * exchangeCount);
    for (const auto& [goods, icon] : costs) { // of a price the number is told even when it is one
        icon->getCountLab()->setString(std::to_string(goods.count * exchangeCount));
        icon->getCountLab()->setVisible(true);
    }
}
