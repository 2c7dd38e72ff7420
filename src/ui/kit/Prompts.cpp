#include "ui/kit/Prompts.h"

#include "ui/goods/TakeGoodsLayer.h"

void toast(const std::string& text, News news) { ITools::getInstance()->createGlobalPrompt(text, news == News::good); }

std::map<int, int> showRewards(const Json::Value& result, bool addBalances) {
    std::map<int, int> gained = history->onHttpGoodsAdd(result, true, false, addBalances);
    std::erase_if(gained, [](const auto& goods) { return goods.second <= 0; });
    if (!gained.empty()) openScreen(TakeGoodsLayer::create(nullptr, gained, false));
    return gained;
}
