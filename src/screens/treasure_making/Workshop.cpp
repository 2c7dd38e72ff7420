#include "screens/treasure_making/Workshop.h"

#include "core/ChessApplication.h"
#include "model/GoodsSelectDataSet.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "screens/items/AddTreasureLayer.h"
#include "screens/items/TreasureTransformData.h"
#include "screens/treasure_making/OperationMenuLayer.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kTenThousand = 10000;

template <class Caption>
bool writeCost(Caption* label, int goodsId, int needed, int foldedFrom = kUsuallyFolded) {
    const int owned = history->getGoodsCount(goodsId);
    label->setString(owned >= foldedFrom ? Fmt("%d%s/%d", owned / kTenThousand, LL("cnwan"), needed)
                                         : Fmt("%d/%d", owned, needed));
    label->setTextColor(Color4B(owned >= needed ? kEnoughColour : kLackingColour));
    return owned >= needed;
}

int reductionOf(DataSetType tickets, int ticket) {
    switch (tickets) {
    case DataSetType::TREASURE_STRENGTHEN: return vxData->m_mStrengthenTicketReduce[ticket];
    case DataSetType::TREASURE_LEVEL_UP: return vxData->m_mPromotionTicketReduce[ticket];
    case DataSetType::TREASURE_CASTING: return vxData->m_mCastTicketReduce[ticket];
    case DataSetType::TREASURE_COMPOSE: return vxData->m_mComposeTicketReduce[ticket];
    case DataSetType::TREASURE_ENCHANT: return vxData->m_mEnchantTicketReduce[ticket];
    default: return 0;
    }
}

void refreshGeneral(int heroId) {
    const auto general = history->actorMap.find(heroId - 1);
    if (general != history->actorMap.end()) general->second->UpdataGoodEffect(1);
}

void addCounted(WorkshopGains& gains, int goodsId, int amount) {
    for (auto& [known, sum] : gains.counted)
        if (known == goodsId) {
            sum += amount;
            return;
        }
    gains.counted.emplace_back(goodsId, amount);
}

// 0 for what has not been refined, also where its chain begins higher than at the first step.
int refinedTo(const HistoryGoods& treasure) {
    const auto no = vxData->m_mRefiningNoByGoods.find(treasure.getGoodsId());
    const NetRefiningData* step =
        no == vxData->m_mRefiningNoByGoods.end() ? nullptr : vxData->m_mNetRefining[no->second];
    return step && step->consume > 0 ? step->refining_lv : 0;
}

// What makes it dear to the player.
std::string meritsOf(const OwnedTreasure& owned) {
    std::vector<std::string> merits;
    if (ActorAttr* wearer = vxData->m_mDicHero[owned.wearerHeroId - 1]; owned.wearerHeroId > 0 && wearer)
        merits.push_back(LF("lossworn", wearer->getActorName()));
    if (owned.goods->getStrengLv() > 0) merits.push_back(Fmt("+%d", owned.goods->getStrengLv()));
    if (owned.goods->getTreasureLv() > 0) merits.push_back(Fmt("Lv%d", owned.goods->getTreasureLv()));
    if (const int level = refinedTo(*owned.goods); level > 0) merits.push_back(LF("lossrefined", level));
    if (const int washed = owned.goods->getAllRandomAttr(); washed > 0) merits.push_back(LF("losswashed", washed));
    std::string text;
    for (const std::string& merit : merits) text += (text.empty() ? "" : " ") + merit;
    return text;
}

} // namespace

// --- showing --------------------------------------------------------------------

void showInSlot(TreasureBoxSprite* slot, HistoryGoods* treasure) {
    if (treasure)
        slot->updateTBoxShow(treasure);
    else
        slot->setIsNULL();
}

bool showCost(Label* label, int goodsId, int needed, int foldedFrom) {
    return writeCost(label, goodsId, needed, foldedFrom);
}
bool showCost(Text* label, int goodsId, int needed) { return writeCost(label, goodsId, needed); }

void openFunctionHelp(int function) {
    openScreen(HelpLayer::createImg(menuText(vxData->m_jTreasureMenu, function, "help"), ""));
}

// --- paying ---------------------------------------------------------------------

bool canPay(const std::map<int, int>& cost) {
    const auto lacks = [&cost](int goodsId) {
        return cost.contains(goodsId) && history->getGoodsCount(goodsId) < cost.at(goodsId);
    };
    std::string shortage;
    if (lacks(kSilver))
        shortage = Fmt("%s%s", LL("yinbi"), LL("buzu"));
    else if (lacks(kGold))
        shortage = Fmt("%s%s", LL("jinbi"), LL("buzu"));
    else if (std::any_of(cost.begin(), cost.end(), [&](const auto& price) { return lacks(price.first); }))
        shortage = LL("cailiaobuzu");
    if (!shortage.empty()) toast(shortage);
    return shortage.empty();
}

int usedTicket(DataSetType tickets) {
    const auto* choice = dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->getDataSet(tickets));
    return choice ? choice->getUsedGoodId() : 0;
}

int priceWithTicket(DataSetType tickets, int silver) {
    return std::max(0, silver - reductionOf(tickets, usedTicket(tickets)));
}

void askToSpend(Node* asker, const std::string& question, int goodsId, int amount, std::function<bool()> confirmed) {
    DJPopLayer* dialog = DJPopLayer::create();
    if (goodsId > 0)
        dialog->addGoodImg(question, goodsId, amount);
    else
        dialog->setTitle(question);
    dialog->setConfirmCallBack([dialog, alive = Weak<Node>(asker), confirmed = std::move(confirmed)](Ref*) {
        if (!alive || confirmed()) dialog->removeFromParent();
    });
    openScreen(dialog);
}

std::string warningOfLoss(const std::vector<std::string>& netIds) {
    constexpr size_t kNamed = 3;
    std::vector<OwnedTreasure> dear;
    for (const std::string& netId : netIds)
        if (const OwnedTreasure owned = findOwnedTreasure(netId); owned.goods && !meritsOf(owned).empty())
            dear.push_back(owned);
    if (dear.empty()) return "";
    std::ranges::stable_sort(dear, std::greater(), [](const OwnedTreasure& owned) {
        return std::tuple(owned.wearerHeroId > 0, owned.goods->getStrengLv(), owned.goods->getTreasureLv());
    });
    const size_t count = dear.size();
    dear.resize(std::min(count, kNamed));
    std::string names;
    for (const OwnedTreasure& owned : dear)
        names += LF(names.empty() ? "losstreasure" : "lossnext", owned.goods->GetGoodsName(0), meritsOf(owned));
    return count > kNamed ? LF("lossofmany", names, static_cast<int>(count)) : LF("lossof", names);
}

void askToUseUp(Node* asker, const std::vector<std::string>& netIds, std::function<void()> confirmed) {
    const std::string warning = warningOfLoss(netIds);
    if (warning.empty()) return confirmed();
    askToSpend(asker, warning + LL("losssure"), 0, 0, [confirmed = std::move(confirmed)] {
        confirmed();
        return true;
    });
}

std::string netIdListText(const std::vector<std::string>& netIds) {
    std::string list;
    for (const std::string& netId : netIds)
        list += (list.empty() ? "" : ",") + Json::valueToQuotedString(netId.c_str());
    return "[" + list + "]";
}

// --- replies --------------------------------------------------------------------

WorkshopGains bookReply(const Json::Value& result) {
    const int formerSize = history->bagGoods.size();
    history->onHttpConsumeReduce(result);
    history->onHttpGoodsAdd(result, false, false, false);

    WorkshopGains gains;
    for (int i = history->bagGoods.size() - 1; i >= formerSize; --i)
        gains.treasures.push_back(history->bagGoods.elementAt(i)->getNetIdS());
    for (const Json::Value& record : jsonMember(result, "goods"))
        if (jsonText(record, "id").empty()) addCounted(gains, jsonInt(record, "goodID"), jsonCount(record, "count"));
    return gains;
}

Layer* makeGainsPopUp(const WorkshopGains& gains, int function) {
    std::map<int, HistoryGoods*> treasures;
    for (const std::string& netId : gains.treasures)
        if (HistoryGoods* treasure = findOwnedTreasure(netId).goods)
            treasures.emplace(static_cast<int>(treasures.size()), treasure);
    std::map<int, std::map<int, int>> extras;
    for (const auto& [goodsId, amount] : gains.counted)
        extras.emplace(static_cast<int>(extras.size()), std::map<int, int>{{0, goodsId}, {1, amount}});
    return AddTreasureLayer::create(treasures, extras, function);
}

void showGains(const WorkshopGains& gains, int function) {
    if (!gains.treasures.empty() || !gains.counted.empty()) openScreen(makeGainsPopUp(gains, function));
}

void refreshWearer(const std::string& netId) { refreshGeneral(findOwnedTreasure(netId).wearerHeroId); }

void removeTreasure(const std::string& netId) {
    const auto [treasure, wearer] = findOwnedTreasure(netId);
    if (!treasure) return;
    if (wearer == 0) return history->bagGoods.removeElement(treasure);
    treasure->setNull();
    refreshGeneral(wearer);
}
