/*
 * Adds to the common level panel the effect of the current war and a button that resets it for a
 * price. updateShow fills the common part first, then reads the pass state and the effect from the
 * model. A reset goes from the button through a dialog to callBackConfirm and on to the server,
 * whose reply updates goods and model before the panel is drawn again.
 */
#include "screens/limited_events/ActivityLevelBreakNode.h"

#include "data/Seid.h"
#include "model/AcBreakData.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/defence_wars/FightInfo.h"
#include "screens/roster/RosterMode.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/LayoutParts.h"

namespace {

// Whom the effect reaches, by its side as in History::warSeids.
std::string targetText(int side) {
    constexpr const char* kSides[] = {"wjsx", "djsx", "qjsx"};
    // Sides count from 1: side 1 gives the text of "wjsx", side 3 that of "qjsx", and 0 or 4 an
    // empty one.
    return side >= 1 && side <= std::ssize(kSides) ? LL(kSides[side - 1]) : "";
}

} // namespace

// The cast relies on the model keeping an AcBreakData under AC_BREAK, the kind that the
// constructor passes.
AcBreakData& ActivityLevelBreakNode::breakData() const { return static_cast<AcBreakData&>(levels()); }

void ActivityLevelBreakNode::initElemShow() {
    assignUINode(resetButton, "btn_reset");
    assignUINode(seidPanel, "panel_seid");
    addBtnEvent(resetButton, [this] { onClickReset(); });
    seidSprite = uiAdd(cellPart(seidPanel, "seidNode"), SeidElemSprite::create(0, 0.8f, 0), {20, 20});
    seidNameText = cellPart<Text>(seidPanel, "text_name");
    seidDescribeText = cellPart<Text>(seidPanel, "text_describe");
    seidTargetText = cellPart<Text>(seidPanel, "text_effectTarget");
    for (Text* text : {seidNameText, seidTargetText}) text->enableOutline(Color4B::BLACK, 1);
}

void ActivityLevelBreakNode::updateShow() {
    ActivityLevelChildNode::updateShow();
    const bool isPassed = breakData().levelPassMap[breakData().getTabSelectedIndex()][breakData().getSelectedLevel()];
    for (Widget* button : {battleButton, resetButton}) setBtnTouchStatus(button, !isPassed);
    const Seid* effect = vxData->m_mSeid[breakData().warSeidId];
    // The effect is hidden for a passed level and for an id that the table lacks; in the second
    // case the texts stay as they were.
    seidPanel->setVisible(!isPassed && effect);
    if (!effect) return;
    seidSprite->updateShowById(effect->seid, 0, false);
    seidNameText->setString(effect->sename);
    seidDescribeText->setString(effect->Info);
    seidTargetText->setString(targetText(breakData().warSeidCamp));
}

void ActivityLevelBreakNode::onClickBattle() {
    // Enemies and event id are put in place before the fighters are chosen, as chooseFighters is
    // given neither.
    breakData().enemies.prepareBattle();
    history->setActivityWarId(LimitedLoopDataModel::getInstance()->getAcId());
    chooseFighters(breakData().getSelectedWar(), kEventPvpBattle, kStageRoster);
}

void ActivityLevelBreakNode::onClickReset() {
    ITools::getInstance()->createComplexTipsNode({{.type = NodeType::TEXT, .text = LL("resetbreak"), .fontSize = 20},
                                                  {.type = NodeType::ITEM,
                                                   .fontSize = 16,
                                                   .goodsId = breakData().consumeGoodId,
                                                   .amount = breakData().consumeCount}},
                                                 this);
}

void ActivityLevelBreakNode::sendResetRequest() {
    const auto onReply = [this](const Json::Value& result) {
        history->onHttpGoodsAdd(result, true, false, false);
        breakData().loadEffect(result);
        updateShow();
    };
    ITools::getInstance()->call("resetActivitiesBreakWar",
                                NetForm::ofPlayer().add("aid", LimitedLoopDataModel::getInstance()->getAcId()), this,
                                onReply);
}
