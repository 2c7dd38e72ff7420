#include "screens/campaign/DailyInfoLayer.h"

#include "model/PassInfoTool.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/SweepPromptLayer.h"
#include "screens/campaign/Sweeps.h"
#include "ui/kit/Kit.h"

bool DailyInfoLayer::init(int shownMapId) {
    if (!build(shownMapId, "DailyInfoNode.csb", kDailyInfoClosed)) return false;
    addBtnEvent(bg->getChildByName("img_cnt_bg")->getChildByName<Widget>("btn_cnt_add"), [this] { offerTry(); });
    return true;
}

void DailyInfoLayer::reloadWarCnt() {
    bg->getChildByName("img_cnt_bg")->getChildByName<Text>("tex_cnt")->setString(Fmt("%d", dailyTriesLeft(mapId)));
}

void DailyInfoLayer::finishRow(Node* ground, const NetWarInfo& war) {
    const PassInfoTool* progress = PassInfoTool::getInstance();
    const int warId = war.warid, stars = progress->getWarStarNumByWarId(warId);
    int place = 0;
    for (Node* holder : ground->getChildByName("p_star")->getChildren())
        holder->getChildByName("img_star")->setVisible(place++ < stars);

    const bool hasAllStars = stars >= kStarsToSweep;
    const auto askToSweep = [this, warId, hasAllStars] {
        if (!hasAllStars) return toast(LL("qssxtg"));
        sweepWarId = warId;
        openScreen(SweepPromptLayer::create(this));
    };
    setUpRowButton(ground->getChildByName<Widget>("btn_sao"), warId, hasAllStars && progress->isWarOpen(warId),
                   askToSweep);
}

void DailyInfoLayer::chooseTeam(int warId) { chooseTeamForStage(warId); }

void DailyInfoLayer::offerTry() {
    const NetMapName* map = vxData->m_mNetMapName[mapId];
    if (!map) return;
    const int bought = PassInfoTool::getInstance()->getDayBuyMapWarNum(mapId) - map->startWarCnt;
    if (bought >= map->buyCnt) return toast(LL("kgmcsydss"));
    const std::string buysLeft = Fmt("(%s%d%s)", LL("jrhkgm"), map->buyCnt - bought, LL("ci"));
    ITools::getInstance()->createComplexTipsNode(
        {{.type = NodeType::TEXT, .text = LL("goumaitiaozhancishu"), .fontSize = 20},
         {.type = NodeType::TEXT, .text = buysLeft, .fontSize = 16},
         {.type = NodeType::GOLD, .text = "", .fontSize = 20, .amount = map->buyGold}},
        this);
}
