/*
 * Shows a tab for each fund, its rewards by day, and a button that buys the fund through
 * PaymentTool. What is shown comes from the TimeLimitedFundData in the model, where curTab picks
 * the fund for showTabInfo(), buying and claiming. The payment's outcome comes back through
 * RunFunction(), which only announces it; the fund's status is not changed here.
 */
#include "screens/paid_events/TimeLimitedFundNode.h"

#include "model/PayActivityDataModel.h"
#include "model/TimeLimitedFundData.h"
#include "net/GetNetDateTool.h"
#include "platform/PaymentTool.h"
#include "screens/shops/MallOffers.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/kit/Countdown.h"

namespace {

const SignsInPanel<TimeLimitedFundNode> kPanel("TimeLimitedFundNode",
                                               {{kActivityHub,
                                                 ActivityType::funds,
                                                 {.load = &GetNetDateTool::sendTimeLimitedFundRequest,
                                                  .loadedNotice = "ACTIVITY_TIMELIMITEDFUND_UPDATE"}}});

} // namespace

bool TimeLimitedFundNode::init() {
    Text* timeText = nullptr;
    Widget* helpButton = nullptr;
    if (!init({.layout = "TimeLimitedFundNode.csb",
               .button = "img_receive",
               .caption = "text_receive",
               .load = &GetNetDateTool::sendTimeLimitedFundRequest}) ||
        !assignUINode(buyButton, "img_buy") || !assignUINode(buyText, "text_buy") ||
        !assignUINode(titleText, "text_title") || !assignUINode(timeText, "text_time") ||
        !assignUINode(helpButton, "btn_info"))
        return false;
    timeText->enableOutline(Color4B::BLACK, 1);
    countdown = Countdown::on(timeText, evenDaysText);
    addBtnEvent(buyButton, [this] { onClickBuyBtn(); });
    // The lambda needs no this, since data() is static. The text is looked up at the tap, and
    // nothing opens before the data is there.
    addBtnEvent(helpButton, [] {
        if (data()) openScreen(HelpLayer::createImg(data()->contentSTR, ""));
    });
    return true;
}

TimeLimitedFundData* TimeLimitedFundNode::data() {
    return dynamic_cast<TimeLimitedFundData*>(
        PayActivityDataModel::getInstance()->getAcSpDataByType(ActivityType::funds));
}

// Looks up curTab with find(), so a tab without a fund gives null and adds no entry. The pointer
// leads into the model and is fetched again for each use rather than kept.
const FundGiftData* TimeLimitedFundNode::shownFund() {
    const TimeLimitedFundData* loaded = data();
    if (!loaded) return nullptr;
    const auto fund = loaded->fundGifts.find(loaded->curTab);
    return fund == loaded->fundGifts.end() ? nullptr : &fund->second;
}

std::vector<std::string> TimeLimitedFundNode::tabTitles() const {
    std::vector<std::string> titles;
    if (const TimeLimitedFundData* loaded = data())
        for (const auto& [_, fund] : loaded->fundGifts) titles.push_back(fund.tab);
    return titles;
}

// Goods and status are handed on by address, so the base class sees the model's own values.
std::vector<DayRewardsNode::Reward> TimeLimitedFundNode::rewardsOf(int tab) const {
    std::vector<Reward> rewards;
    if (TimeLimitedFundData* loaded = data(); loaded && loaded->fundGifts.contains(tab))
        for (auto& [_, day] : loaded->fundGifts[tab].days) rewards.push_back({day.text, &day.goods, &day.status});
    return rewards;
}

int* TimeLimitedFundNode::shownTab() const {
    TimeLimitedFundData* loaded = data();
    return loaded ? &loaded->curTab : nullptr;
}

void TimeLimitedFundNode::showTabInfo() {
    const FundGiftData* fund = shownFund();
    buyButton->setVisible(fund != nullptr);
    if (!fund) return;
    countdown->runUntil(fund->endTime);
    updateBuyBtn(*fund);
}

void TimeLimitedFundNode::updateBuyBtn(const FundGiftData& fund) {
    const PurchaseData* product = vxData->m_mVxPayData[fund.key];
    // A bought fund shows its notice even if the product is unknown; an unbought one shows the
    // price, or nothing while the product is missing. The button stays tappable then, and
    // onClickBuyBtn() answers with a notice.
    buyText->setString(fund.status ? LL("rmbgiftfinish") : product ? product->getFollowPriceStr() : "");
    titleText->setString(LL(fund.status ? "lqsj" : "gmsj"));
    buyButton->setTouchEnabled(!fund.status);
}

// --- buying -------------------------------------------------------------------

void TimeLimitedFundNode::onClickBuyBtn() {
    const FundGiftData* fund = shownFund();
    if (!fund) return;
    const PurchaseData* product = vxData->m_mVxPayData[fund->key];
    if (!product) return toast(LL("jfxxyw"));
    PaymentTool::getInstance()->startPay(fund->key, product->body, this, 0);
}

void TimeLimitedFundNode::RunFunction(int payOutcome) { announcePayment(payOutcome); }

// The aid is the shown fund's own, not one for the whole activity. The request counts from one, so
// row 0 goes out as gid 1.
void TimeLimitedFundNode::claim(int row) {
    data()->curDay = row;
    sendClaim("getFundItem", NetForm::ofPlayer().add("aid", shownFund()->aid).add("gid", row + 1), row);
}
