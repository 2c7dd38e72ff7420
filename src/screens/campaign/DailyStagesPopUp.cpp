#include "screens/campaign/DailyStagesPopUp.h"

#include "model/PassInfoTool.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/Sweeps.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 155};
constexpr float kIconScale = 0.7f, kIconGap = 15;
constexpr int kTagsOfARow = 100;

} // namespace

int dailyTriesLeft(int mapId) {
    const PassInfoTool* progress = PassInfoTool::getInstance();
    return progress->getDayBuyMapWarNum(mapId) - progress->mapDayWarPassWarNum(mapId);
}

bool DailyStagesPopUp::build(int shownMapId, const char* layout, const char* closeNotice) {
    if (!YxLayer::init()) return false;
    mapId = shownMapId;
    addChild(LayerColor::create(kVeil));
    initCsbNodeAndAction(layout);
    if (!csbRoot) return false;
    bg = csbRoot->getChildByName("bg");
    reloadList();
    bg->getChildByName<Widget>("btn_close_0")->addClickEventListener([this, closeNotice](Ref*) {
        NotificationCenter::getInstance()->postNotification(closeNotice, this);
        removeFromParent();
    });
    reloadWarCnt();
    onNewDay(this, [this] { showCounts(); });
    return true;
}

void DailyStagesPopUp::showCounts() {
    reloadWarCnt();
    reloadList();
}

// --- the rows ---------------------------------------------------------------

void DailyStagesPopUp::reloadList() {
    auto* pattern = bg->getChildByName<Widget>("cell");
    auto* list = bg->getChildByName<ListView>("ListView");
    pattern->setVisible(false);
    list->removeAllItems();
    for (const auto& [index, warId] : vxData->m_mMapWarOrder[mapId]) {
        const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
        if (!war) continue;
        Widget* row = pattern->clone();
        row->setVisible(true);
        row->setName(Fmt("stage%d", warId));
        list->pushBackCustomItem(row);
        fillRow(row, index, *war);
    }
}

void DailyStagesPopUp::fillRow(Widget* row, int index, const NetWarInfo& war) {
    const int warId = war.warid;
    const bool isOpen = PassInfoTool::getInstance()->isWarOpen(warId);
    auto* cover = row->getChildByName<Widget>("p_no");
    cover->setVisible(!isOpen);
    cover->setTouchEnabled(true);
    cover->addClickEventListener([](Ref*) { toast(LL("qtgqzgk")); });

    Node* ground = row->getChildByName("cell_bg");
    const bool isReached = history->getMasterLv() >= war.rank; // else the server refuses the team that he has picked
    setUpRowButton(ground->getChildByName<Widget>("btn_go"), warId, isOpen && isReached, [=, this, level = war.rank] {
        if (!isOpen) return;
        if (!isReached) return toast(LF("jzdjddkq", level));
        history->dailyMapId = mapId;
        chooseTeam(warId);
    });
    ground->getChildByName<Text>("tex_cell_name")->setString(war.name);
    ground->getChildByName<Text>("tex_lv")->setString(enemyLevelsText(war));
    addRewards(ground->getChildByName("p_items"), index, war);
    finishRow(ground, war);
}

void DailyStagesPopUp::setUpRowButton(Widget* button, int warId, bool isLit, std::function<void()> onTap) {
    const bool hasTries = dailyTriesLeft(mapId) > 0;
    button->setColor(isLit && hasTries ? Color3B::WHITE : Color3B::GRAY);
    button->setTouchEnabled(true);
    if (PassInfoTool::getInstance()->isWarOpen(warId)) scaleWhilePressed(button, button);
    button->addClickEventListener(
        [hasTries, onTap = std::move(onTap)](Ref*) { hasTries ? onTap() : toast(LL("sytzcsbz")); });
}

void DailyStagesPopUp::addRewards(Node* panel, int index, const NetWarInfo& war) {
    panel->removeAllChildren();
    Vec2 place(0, std::trunc(middleOf(panel).y));
    for (const auto& [position, reward] : war.reward) {
        GoodsElemSprite* icon = uiAdd(panel, GoodsElemSprite::create(1, 1, kIconScale, false), place, kAtLeft);
        icon->setSupDrag(true);
        icon->setTag(kTagsOfARow * index + position + 1);
        icon->setCallback([this](Ref* tapped) { clickGoodsMenu(tapped); });
        showStageReward(icon, rewardGoods[war.warid][position], reward);
        place.x += icon->getContentSize().width + kIconGap;
    }
}

void DailyStagesPopUp::clickGoodsMenu(Ref* icon) { static_cast<GoodsElemSprite*>(icon)->addGoodsInfoLayer(); }

// --- sweeping and buying ----------------------------------------------------

void DailyStagesPopUp::updateRTDate(int answer) {
    if (answer == kSweepConfirmed) SendNetRequest(sweepWarId, kSweepRequest);
}

void DailyStagesPopUp::callBackConfirm() {
    const IntMap& stages = vxData->m_mMapWarOrder[mapId];
    if (!stages.empty()) SendNetRequest(stages[0], kBuyRequest);
}

void DailyStagesPopUp::SendNetRequest(int warId, Request kind) {
    if (kind == kBuyRequest) {
        ITools::getInstance()->call("dailyBuy", NetForm::ofPlayer().add("warID", warId), this,
                                    [this](const Json::Value& result) { takeBoughtTries(result); });
        return;
    }
    sendSweep(this, warId, kDailyPopUpSweeps, [this] { showCounts(); });
}

void DailyStagesPopUp::takeBoughtTries(const Json::Value& result) {
    toast(LL("chenggong"), News::good);
    history->setGold(jsonCount(result, "gold", history->getGold()));
    const Json::Value& bought = jsonMember(result, "dailyBuyNum");
    if (bought.isNull()) return;
    for (const auto& [warId, count] : jsonIds(bought)) PassInfoTool::getInstance()->setDayBuyData(warId, count);
    showCounts();
}
