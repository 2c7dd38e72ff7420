/*
 * Lays out three columns on a panel: the treasure, the effect it holds and the offered one, the
 * last two with a tick box. Both effects come in through `offered`, keyed by Side. A tick goes to
 * selectedEvent, which keeps the boxes exclusive and enables the confirm button; askToConfirm then
 * puts the choice as a question, tells the delegate and closes the layer.
 */
#include "screens/treasure_strengthening/EnchantChooseLayer.h"

#include "data/EnchantRules.h"
#include "model/HistoryGoods.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/EnchantParts.h"
#include "ui/dialogs/Question.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kTreasureX = 79;
constexpr struct {
    float x;
    const char* headerKey;
    const char* boxName;
} kEffectColumns[] = {{239, "yuanyouxiaoguo", "leftCheckBox"}, {397, "xinxiaoguo", "rightCheckBox"}};

} // namespace

bool EnchantChooseLayer::init(EventDelegate* opener, HistoryGoods* goods, std::map<int, int> offered, int slotIndex) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    // addEffectColumn reads seids and addColumn the panel, so both are set before the columns are
    // built.
    seids = std::move(offered);
    addBlackBackground();
    panel = addPicture(this, "img_ui/treasure/fumo/pannel_2.png", uiScreenCentre());
    const Vec2 top(middleOf(panel).x, panel->getContentSize().height);
    addLabel(panel, LL("fumoxiaoguoxianshi"), {.size = 22, .color = kHintColour, .anchor = kAtTop}, top - Vec2(0, 16));
    addLabel(panel, Fmt("Lv.%d%s", enchantSlotLevels[slotIndex], LL("qianghuaxiaoguo")),
             {.size = 16, .color = {233, 247, 255}, .anchor = kAtTop}, top - Vec2(0, 49));

    TreasureBoxSprite* treasure = TreasureBoxSprite::create(3, 0, 1);
    treasure->updateTBoxShow(goods);
    addColumn(kTreasureX, "baowu", treasure, goods->GetGoodsName(0));
    addEffectColumn(kOld);
    addEffectColumn(kNew);

    const ButtonLook confirm{.picture = "img_ui/treasure/fumo/btn_2.png",
                             .caption = LL("queding"),
                             .text = {.size = 20, .spacing = 10},
                             .captionShift = {5, 0},
                             .anchor = kAtBottom};
    showInfo = addButton(panel, "showInfo", confirm, {top.x, 22}, [this] { askToConfirm(); });
    showInfo->setEnabled(false);
    return true;
}

void EnchantChooseLayer::addColumn(float x, const char* headerKey, Node* icon, const std::string& name) {
    const float top = panel->getContentSize().height;
    addLabel(panel, LL(headerKey), {.color = {244, 222, 172}, .anchor = kAtTop}, {x, top - 90});
    uiAdd(panel, icon, {x, top - 181});
    addLabel(panel, name, {.color = {254, 254, 254}, .anchor = kAtTop}, {x, top - 230});
}

void EnchantChooseLayer::addEffectColumn(Side side) {
    const auto& column = kEffectColumns[side];
    const std::string name = enchantmentName(seids[side]);
    SeidElemSprite* icon = SeidElemSprite::create(seids[side], 1, 0);
    // showEnchantment would show the lock for an effect of 0; here an empty side, or an effect the
    // table lacks, just has no icon.
    if (name.empty())
        icon->setIconVisible(false);
    else
        showEnchantment(icon, seids[side]);
    addColumn(column.x, column.headerKey, icon, name);
    boxes[side] = addTickBox(panel, column.boxName, {column.x, panel->getContentSize().height - 116}, kAtTop,
                             [this, side](bool ticked) { selectedEvent(side, ticked); });
}

void EnchantChooseLayer::selectedEvent(Side side, bool ticked) {
    PlayEffect(kClickSound);
    // setSelected raises no event, so clearing the other box does not come back here. Unticking
    // the ticked box leaves both clear, and the button is disabled again.
    boxes[side == kOld ? kNew : kOld]->setSelected(false);
    showInfo->setEnabled(ticked);
}

void EnchantChooseLayer::askToConfirm() {
    // The button works only while a box is ticked, so if the new one is not, the old one is.
    const bool takesNew = boxes[kNew]->isSelected();
    askQuestion(this, LL(takesNew ? "xinxiaoguotishi" : "xinxiaoguotishi2"), [this, takesNew] {
        // The delegate is told first, because removing the layer may free it and `seids` with it.
        if (delegate) delegate->updateShow(takesNew ? seids[kNew] : 0);
        removeFromParent();
    });
}
