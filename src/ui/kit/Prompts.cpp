#include "ui/kit/Prompts.h"

#include "ui/goods/TakeGoodsLayer.h"

void toast(const std::string& text, News news) { ITools::getInstance()->createGlobalPrompt(text, news == News::good); }

std::map<int, int> showRewards(const Json::Value& result, bool addBalances) {
    std::map<int, int> gained = history->onHttpGoodsAdd(result, true, false, addBalances);
    std::erase_if(gained, [](const auto& goods) { return goods.second <= 0; });
    if (!gained.empty()) openScreen(TakeGoodsLayer::create(nullptr, gained, false));
    return gained;
}

std::map<int, int> bookQuietly(Json::Value result, bool addBalances) {
    for (const Json::Value& general : jsonMember(result, "hero"))
        if (vxData->m_mDicHero[jsonCount(general, "heroID") - 1])
            history->initNetHeroElem(history->playerInfo->addHero(general), true, -1, nullptr, false);
    result.removeMember("hero");
    history->onHttpConsumeReduce(result);
    return history->onHttpGoodsAdd(result, true, false, addBalances);
}
