#include "model/AchievementTool.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/ChoiceChests.h"
#include "model/History.h"
#include "model/IdLists.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "screens/items/SelectAllTreasureLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "ui/kit/Prompts.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

// The goods ids of the chests in a reward, one for each chest; none when it has no kind
// of chest at all.
std::optional<std::vector<int>> chestsIn(const GroupMap& reward) {
    std::optional<std::vector<int>> chests;
    for (const auto& [place, goods] : reward) {
        if (!isChoiceChest(goods[0])) continue;
        if (!chests) chests.emplace();
        chests->insert(chests->end(), std::max(goods[1], 0), goods[0]);
    }
    return chests;
}

} // namespace

AchievementTool* AchievementTool::getInstance() {
    static AchievementTool* const instance = new AchievementTool;
    return instance;
}

// --- progress -------------------------------------------------------------

void AchievementTool::loadJson(const Json::Value& achievement) {
    if (!loadAllowed) return;
    achievementRecords.clear();
    if (achievement.isObject())
        for (const std::string& type : achievement.getMemberNames())
            achievementRecords[std::atoi(type.c_str())] = {jsonCount(achievement[type], "num"),
                                                           jsonInt(achievement[type], "Receive")};
    setAchReceiveState(-1);
}

std::map<int, std::map<int, int>> AchievementTool::getAchievementData() const {
    std::map<int, std::map<int, int>> data;
    for (const auto& [type, progress] : achievementRecords) data[type] = {{0, progress.num}, {1, progress.receive}};
    return data;
}

int AchievementTool::getAchDataNumByType(int type) const {
    const auto found = achievementRecords.find(type);
    return found == achievementRecords.end() ? 0 : found->second.num;
}

int AchievementTool::getAchReceiveIndexByType(int type) const {
    const auto found = achievementRecords.find(type);
    return found == achievementRecords.end() ? 0 : found->second.receive;
}

void AchievementTool::setAchievementData(int type, int id) {
    achievementRecords[type].receive = id;
    setAchReceiveState(type);
}

void AchievementTool::addAchievementNum(int type, int count) {
    achievementRecords[type].num += count;
    setAchReceiveState(type);
}

const NetAchievement* AchievementTool::nextStep(int type) const {
    const auto& chain = vxData->m_mNetAchievement[type];
    const int claimed = getAchReceiveIndexByType(type);
    const auto next = chain.count(claimed) ? chain.upper_bound(claimed) : chain.begin();
    return next == chain.end() ? nullptr : next->second;
}

bool AchievementTool::isReached(int type) const {
    const NetAchievement* next = nextStep(type);
    return next && getAchDataNumByType(type) >= next->num;
}

// --- red points -----------------------------------------------------------

void AchievementTool::setAchReceiveState(int type) {
    if (type < 0 || achievementReceive) {
        achievementReceive =
            std::any_of(achievementRecords.begin(), achievementRecords.end(),
                        [this](const auto& entry) { return entry.first != kVipRewards && isReached(entry.first); });
    } else if (type != kVipRewards) {
        achievementReceive = isReached(type);
    }
    if (gamePageLayer) gamePageLayer->setAchRemindVisible(achievementReceive);

    const NetAchievement* vipReward = nextStep(kVipRewards);
    vipReceive = vipReward && history->playerInfo->getVIP() >= vipReward->index;
    if (titleSprite) titleSprite->setVipRedVisiable(vipReceive);
    history->updateMoneyShow("vipReceive"); // also bars that a screen covers
}

// --- claims ---------------------------------------------------------------

void AchievementTool::sendReceiveRequest(int type, EventDelegate* delegate) {
    const NetAchievement* next = nextStep(type);
    if (!next) return;
    claimDelegate = delegate;
    claimType = type;
    claimId = next->id;
    chestChoices.clear(); // of a claim that failed
    const std::optional<std::vector<int>> chests = chestsIn(next->reward);
    if (!chests) {
        sendRequest(type, 0);
        return;
    }
    if (chests->empty()) return;
    std::map<int, int> byIndex;
    for (const int goodsId : *chests) byIndex[static_cast<int>(byIndex.size())] = goodsId;
    ChessApplication::getInstance()->AddFunctionLayer(SelectAllTreasureLayer::create(byIndex, this));
}

void AchievementTool::connectingCallBack(std::map<int, int> choices) {
    chestChoices = std::move(choices);
    if (!chestChoices.empty()) sendRequest(claimType, 0);
}

void AchievementTool::sendRequest(int type, int goodsId) {
    NetForm form = NetForm::ofPlayer().add("type", type);
    if (!chestChoices.empty())
        form.add("idArr", getGoodIdList(chestChoices), kRawJson);
    else if (goodsId > 0)
        form.add("goodID", goodsId);
    ITools::getInstance()->call("getAchievementAward", form, this, &AchievementTool::onHttpRequestCompleted,
                                {.tag = ""});
}

void AchievementTool::onHttpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    if (jsonMember(reply.result, "goods").isArray()) takeReward(reply.result);
    chestChoices.clear();
}

void AchievementTool::takeReward(const Json::Value& result) {
    showRewards(result);
    setAchievementData(claimType, claimId);
    if (claimDelegate) claimDelegate->updateRTDate(claimType, claimId);
}
