/*
 * Lists the training types with length, price and points, and reports the chosen one to the
 * opener. The rows, the balance box and start() all look the type up in the same table by row
 * index, so the list's selection is the one state they share. A tap on a row refreshes the
 * balance. The start button only puts a question, and start() is what that question is given to
 * run: it calls the opener and takes the layer away.
 */
#include "screens/general_growth/TrainingLayerTableView.h"

#include "core/NumberText.h"
#include "screens/general_growth/TrainingData.h"
#include "screens/general_growth/TrainingPanel.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kHour = 3600;
constexpr Size kRow{506, 64};

class TrainingCell : public ListCell {
public:
    bool init() override {
        constexpr TextLook kPlain{.size = 16, .anchor = kAtLeft};
        Sprite* row = addPicture(this, "img_ui/training/pic_2_down.png", {kRow.width / 2, kRow.height / 2});
        const float y = middleOf(row).y;
        Sprite* box =
            addPicture(row, "img_ui/treasure/new/1/cont_5.png", {row->getContentSize().width - 27, y}, kAtRight);
        tick = addCentred(box, uiPicture("img_ui/treasure/new/1/icon_4.png"));
        const Label* name = addLabel(row, Fmt("%s%s:", LL("xunlian"), LL("shijian")), kPlain, {14, y});
        hours = addLabel(row, "", {.size = 16, .color = kTrainingOrange, .anchor = kAtLeft},
                         {name->getBoundingBox().getMaxX() + 5, y});
        currency = uiAdd(row, itemSprite(kGold), {196, y});
        currency->setScale(0.6f);
        price = addLabel(row, "", kPlain, {226, y});
        points = addLabel(row, "", kPlain, {310, y});
        return true;
    }

    void show(int index) override {
        const TrainingTypePriceData* type = vxData->m_mTrainingTypePrice[index];
        // An index without a type hides the whole cell; because cells are filled again for other
        // rows, this also has to switch it back on.
        setVisible(type != nullptr);
        if (!type) return;
        // The length is in seconds: 7200 reads as 2 hours here and as 120 points below, one point
        // for each minute.
        hours->setString(Fmt("%d%s", type->time / kHour, LL("xiaoshi")));
        showItem(currency, type->good);
        price->setString(IntToStringEx(type->consum));
        points->setString(Fmt("%s:%d", LL("xunlianzhi"), type->time / kSecondsATrainingPoint));
    }

    void showSelected(bool selected) override { tick->setVisible(selected); }

private:
    Sprite* tick = nullptr;
    Sprite* currency = nullptr;
    Label* hours = nullptr;
    Label* price = nullptr;
    Label* points = nullptr;
};

} // namespace

bool TrainingLayerTableView::init(EventDelegate* opener) {
    if (!ListLayer::init()) return false;
    openerDelegate = opener;
    Sprite* panel = addTrainingPanel(this, "img_ui/training/pic_2.png", "img_ui/text/text121.png");
    addTrainingClose(this, panel);
    addButton(panel, "menuSp",
              {.picture = "img_ui/city_battle/btn_4_2.png",
               .caption = LL("pkkaishi"),
               .text = {.size = 20, .spacing = 8},
               .captionShift = {4, 0},
               .anchor = kAtBottom},
              {middleOf(panel).x, 10}, [this] { askQuestion(this, LL("xunlianmoshi"), [this] { start(); }); });

    Sprite* box = addPicture(panel, "img_ui/event/_0006_cont19.png", {26, 20}, kAtBottomLeft);
    balanceIcon = uiAdd(box, itemSprite(kGold), {0, middleOf(box).y}, kAtLeft);
    balanceIcon->setScale(0.5f);
    balanceLabel = addLabel(box, "", {.size = 16, .color = {240, 240, 240}}, middleOf(box));

    addList(panel, {.view = {kRow.width, 240}, .cell = kRow, .selects = true}, {6, 58});
    // The selection has to stand before updateMoneyShow(), which reads selectedIndex() to find the
    // currency.
    select(0);
    updateMoneyShow();
    return true;
}

int TrainingLayerTableView::itemCount() const { return vxData->m_mTrainingTypePrice.size(); }

ListCell* TrainingLayerTableView::makeCell() { return createRef<TrainingCell>(); }

void TrainingLayerTableView::updateMoneyShow() {
    const TrainingTypePriceData* type = vxData->m_mTrainingTypePrice[selectedIndex()];
    ::showItem(balanceIcon, type ? type->good : kGold);
    // A negative count is shown as 0, and without a type the label stays empty beside the gold
    // icon.
    balanceLabel->setString(type ? IntToStringEx(std::max(history->getGoodsCount(type->good), 0)) : "");
}

void TrainingLayerTableView::start() {
    const TrainingTypePriceData* type = vxData->m_mTrainingTypePrice[selectedIndex()];
    if (!type) return;
    // The opener is called before the removal, because removing the layer may release it together
    // with the members read here.
    if (openerDelegate) openerDelegate->popLayerCallBack(type->id, selectedIndex());
    removeFromParent();
}
