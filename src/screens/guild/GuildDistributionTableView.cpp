/*
 * Lets the player divide goods of the storehouse among the guild's members and reports the result.
 * Each row has a fixed minimum from the server, and the quotas, kept by nickname in the view, hold
 * what is given on top of it. Sliders and buttons in a cell go through moveTo to setQuotaByName,
 * which also keeps the allocated sum in step. Sharing evenly fills all quotas at once. Either
 * operation waits for a confirmed question, but only allocating sends a report to the storehouse.
 */
#include "screens/guild/GuildDistributionTableView.h"

#include "core/Lookup.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/Sliders.h"

namespace {

constexpr Size kView{644, 260}, kRow{644, 40};
// Silver, or any amount above kManyGoods, moves by 10000 at a time. Exactly 100000000 of other
// goods still moves by 1.
constexpr unsigned kManyGoods = 100000000, kTenThousand = 10000;

// Amounts that no finger could set one by one go in steps.
unsigned stepOf(int goodsId, unsigned most) { return goodsId == kSilver || most > kManyGoods ? kTenThousand : 1; }

class GuildDistributionCell : public ListCell {
public:
    using ListCell::init;
    bool init(GuildDistributionTableView* owner) {
        view = owner;
        nameLab = addLabel(this, "", {.anchor = kAtLeft}, {24, 20});
        slider = addSlider(this, "slider",
                           {.track = "img_ui/guild/supplies/sub_interface/bar_1.png",
                            .filling = "img_ui/guild/supplies/sub_interface/bar_2.png",
                            .ball = "img_ui/guild/supplies/sub_interface/icon_1.png"},
                           {334, 20}, nullptr);
        slider->setAnchorPoint(kAtLeft);
        slider->addEventListener([this](Ref*, Slider::EventType event) { slideValueChanged(event); });
        for (const auto& [name, picture, x, way] :
             {std::tuple{"minus", "icon_2", 304.f, -1}, {"plus", "icon_3", 554.f, 1}})
            addButton(this, name,
                      {.picture = Fmt("img_ui/guild/supplies/sub_interface/%s.png", picture), .press = Press::tint},
                      {x, 20}, [this, way = way] { clickOperationMenu(way); });
        countLab = addLabel(this, "", {.size = 14, .color = {240, 240, 240}}, {604, 20});
        countLab->setName("countLab");
        return true;
    }

    void show(int index) override {
        // Points into the view's rows, which are filled once before the list is built and not
        // changed later, so the pointer stays valid.
        data = &view->getElemDataByIndex(index);
        step = stepOf(view->getGoodsId(), data->getMax());
        nameLab->setString(data->getNickName());
        // The slider counts steps, not goods, and rounds down: a maximum of 25000 in steps of
        // 10000 gives two places. The step has to be set before this and before showAmount.
        slider->setMaxPercent(static_cast<int>(data->getMax() / step));
        showAmount(amount());
    }

private:
    // What the member gets in all: his minimum plus his quota. The sum is 64 bits wide so that it
    // cannot wrap.
    int64_t amount() const { return int64_t{data->getMin()} + view->getQuotaByName(data->getNickName()); }

    void showAmount(int64_t count) {
        // The ball stands on the step below, while the label shows the exact count: 15000 in steps
        // of 10000 puts it at place 1.
        slider->setPercent(static_cast<int>(count / step));
        countLab->setString(std::to_string(count));
    }

    void clickOperationMenu(int way) {
        const int place = slider->getPercent() + way;
        // At either end the press is ignored, so the place stays within what the slider can show.
        if (place < 0 || place > slider->getMaxPercent()) return;
        moveTo(place, true);
    }

    void slideValueChanged(Slider::EventType event) {
        PlayEffect(kClickSound);
        const bool isTaken = event == Slider::EventType::ON_SLIDEBALL_DOWN;
        if (!isTaken && event != Slider::EventType::ON_PERCENTAGE_CHANGED) return;
        moveTo(slider->getPercent(), false);
        // Taking hold of the ball starts a new drag, so the warning is armed again, after the move
        // that the touch itself may cause.
        if (isTaken) mayPrompt = true;
    }

    // The row shows what the member really gets. While one drag lasts, the player is told only once
    // that there is too little.
    void moveTo(int place, bool byButton) {
        const int64_t target = int64_t{place} * step, min = data->getMin(), held = amount();
        if (target < min) {
            // The minimum cannot be taken away: with a minimum of 20, a target of 5 sets the quota
            // to 0 and the row goes back to 20.
            view->setQuotaByName(data->getNickName(), 0);
        } else if (target - held > view->getGoodsTotalNum()) {
            // A rise this large is refused whole and the quota stays. A button press tells so each
            // time, a drag only while mayPrompt is set, and the exchange clears it.
            if (byButton || std::exchange(mayPrompt, false)) toast(LL("kucunbuzu"));
        } else {
            // Less than asked may come back. With minimum 20, no quota yet, target 50 and a stock
            // of 12, the quota becomes 12 and granted is 32, so the player is told of the
            // shortage.
            const int64_t granted = min + view->setQuotaByName(data->getNickName(), target - min);
            if (granted < target) {
                const int64_t most = std::min(data->getMax(), view->getGoodsTotalNum());
                // The flag is cleared even when the minimum already reaches the most possible and
                // no message appears.
                if (std::exchange(mayPrompt, false) && min < most) toast(LL("kucunbuzu"));
            } else if (byButton) {
                mayPrompt = true;
            }
        }
        // Drawn from the stored quota and not from the target, so that a refused or shortened move
        // puts the ball back.
        showAmount(amount());
    }

    GuildDistributionTableView* view = nullptr;
    const DistributionData* data = nullptr;
    unsigned step = 1;
    bool mayPrompt = true;
    Label *nameLab = nullptr, *countLab = nullptr;
    Slider* slider = nullptr;
};

} // namespace

bool GuildDistributionTableView::init(int goods, unsigned amount, const Json::Value& result,
                                      EventDelegate* storehouse) {
    if (!ListLayer::init()) return false;
    goodsId = goods;
    total = amount;
    delegate = storehouse;
    // The rows and goodsId must be set before initShowElem, which builds the list and the goods
    // icon from them.
    loadJsonData(result);
    initShowElem();
    return true;
}

void GuildDistributionTableView::loadJsonData(const Json::Value& result) {
    for (const Json::Value& entry : jsonMember(result, "info")) {
        DistributionData& row = rows.emplace_back();
        row.setNickName(jsonText(entry, "nickname"));
        row.setMin(static_cast<unsigned>(jsonCount(entry, "min")));
        row.setMax(static_cast<unsigned>(jsonCount(entry, "max")));
    }
}

void GuildDistributionTableView::initShowElem() {
    const std::string folder = "img_ui/guild/supplies/sub_interface/";
    Sprite* frame = addPicture(this, "img_ui/guild/guild/sub_interface/frame_2.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, folder + "text_7.png", {size.width / 2, size.height - 14}, kAtTop);
    Sprite* header = addPicture(frame, folder + "cont_3.png", {size.width / 2, size.height - 50}, kAtTop);
    const float headerHeight = header->getContentSize().height;
    const TextLook heading{.size = 20, .color = {255, 255, 126}, .anchor = kAtTopLeft};
    const Label* name = addLabel(header, LL("wanjiamingcheng"), heading, {24, headerHeight - 6});
    addLabel(header, LL("shuliang"), heading, {name->getContentSize().width + 232, headerHeight - 6});
    Sprite* ground =
        addPicture(frame, folder + "cont_2.png", {size.width / 2, size.height - 50 - headerHeight}, kAtTop);
    addList(ground, {.view = kView, .cell = kRow});
    addGoods(frame);

    addButton(frame, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 10, size.height - 12}, [this] { removeFromParent(); });
    addButton(frame, "evenly", {.picture = kBronzeButton, .captionPicture = folder + "text_4.png"},
              {size.width - 228, 34}, [this] { clickDistributionMenu(kEvenly); });
    addButton(frame, "allocate", {.picture = kBrownButton, .captionPicture = folder + "text_5.png"},
              {size.width - 82, 34}, [this] { clickDistributionMenu(kAllocate); });
}

void GuildDistributionTableView::addGoods(Sprite* frame) {
    HumbleGoodsSprite* icon =
        uiAdd(frame, HumbleGoodsSprite::create(goodsId, 1, 0.7f, false, false), {59, 7}, kAtBottomLeft);
    icon->closeTouchFun();
    const Vec2 text(icon->getContentSize().width + 65, icon->getContentSize().height / 2 + 5);
    addLabel(frame, LL("lingquwupin"), {.size = 16, .color = {132, 148, 168}, .anchor = kAtBottomLeft}, text);
    if (const GoodsItem* item = vxData->m_mGoodsItem[goodsId])
        addLabel(frame, item->name, {.size = 16, .color = {240, 240, 240}, .anchor = kAtTopLeft}, text);
}

ListCell* GuildDistributionTableView::makeCell() { return createRef<GuildDistributionCell>(this); }

// --- quotas ---------------------------------------------------------------------

int GuildDistributionTableView::getQuotaByName(const std::string& nickname) const { return entryOf(quotas, nickname); }

int GuildDistributionTableView::setQuotaByName(const std::string& nickname, int64_t wanted) {
    // A nickname seen for the first time gets an entry of 0, which reportQuotas later leaves out.
    int& quota = quotas[nickname];
    // Only a rise can meet the limit. From quota 10 with 5 in stock, wanting 30 gives 15 and adds
    // 5 to allocated; wanting 4 gives 4 and takes 6 off it.
    const int64_t change = std::min<int64_t>(wanted - quota, getStockNum());
    allocated = static_cast<unsigned>(allocated + change);
    quota = static_cast<int>(quota + change);
    return quota;
}

void GuildDistributionTableView::shareEvenly() {
    const uint64_t step = stepOf(goodsId, total);
    // There must be at least one step for each member: three members need 30000 silver. The step
    // is 64 bits wide so that the product does not overflow.
    if (rows.empty() || rows.size() * step > total) return toast(LL("kucunbuzu"));
    // Rounds down, and the rest stays unallocated: 100 among three gives 33 each and leaves 1.
    const unsigned share = total / static_cast<unsigned>(rows.size());
    // Counted anew, because the loop overwrites the quota of each row.
    allocated = 0;
    for (const DistributionData& row : rows) {
        // Where the maximum is not above the minimum the room is 0, as the unsigned difference
        // would wrap. With a share of 33, minimum 10 and maximum 30, the quota is 20, and the
        // other 13 are not passed on to anyone.
        const unsigned room = row.getMax() > row.getMin() ? row.getMax() - row.getMin() : 0;
        const unsigned quota = std::min(share, room);
        quotas[row.getNickName()] = static_cast<int>(quota);
        allocated += quota;
    }
    // The cells show the old amounts until they are filled again.
    reloadKeepingPlace();
}

// --- asking and reporting -----------------------------------------------------------

void GuildDistributionTableView::clickDistributionMenu(Operation wanted) {
    // Kept for RunFunction, which is told only the answer and not which button led to the
    // question.
    operation = wanted;
    if (wanted == kAllocate && allocated == 0) return toast(LL("bukeweikong"));
    openScreen(GuildPopLayer::create(this, ""));
}

void GuildDistributionTableView::SetPopLayerElement(Sprite* background) {
    const Vec2 top(middleOf(background).x, background->getContentSize().height);
    addPicture(background, "img_ui/guild/supplies/sub_interface/text_6.png", top - Vec2(0, 28), kAtTop);
    addLabel(background, LL("sfqracfp"), {.size = 20, .anchor = kAtTop}, top - Vec2(0, 94));
}

void GuildDistributionTableView::RunFunction(int what) {
    if (what != 1) return;
    // Sharing evenly only fills the quotas, so the player can still adjust them before he
    // allocates.
    operation == kEvenly ? shareEvenly() : reportQuotas();
}

void GuildDistributionTableView::reportQuotas() {
    EventDelegate* const storehouse = delegate;
    if (!storehouse) return;
    Json::Value report;
    report["type"] = "Distribution";
    report["iGoodsId"] = goodsId;
    report["distribution"] = static_cast<int>(operation);
    // Set explicitly so that the field is an object even before a quota is added.
    report["allocateObj"] = Json::objectValue;
    for (const auto& [nickname, quota] : quotas)
        if (quota > 0) report["allocateObj"][nickname] = quota;
    storehouse->childCallBack(report, this);
}
