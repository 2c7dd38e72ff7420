#include "gallery/Gallery.h"
#include "net/NetPromptElem.h"
#include "net/NetPromptLayer.h"

namespace {

// Above the gallery, where the game has it.
NetPromptLayer* banner() {
    constexpr const char* kName = "gallery_banner";
    Scene* scene = Director::getInstance()->getRunningScene();
    if (auto* shown = scene->getChildByName<NetPromptLayer>(kName)) return shown;
    NetPromptLayer* layer = NetPromptLayer::create();
    scene->addChild(layer, 98, kName);
    return layer;
}

NetPromptElem deed(int type, const char* contents, std::map<std::string, std::string> values) {
    NetPromptElem prompt;
    prompt.seteTYPE(type);
    prompt.seteCONTENTS(contents);
    prompt.infoMap = std::move(values);
    return prompt;
}

NetPromptElem message(const char* contents) {
    NetPromptElem prompt;
    prompt.seteCONTENTS(contents);
    prompt.seteISSYS(true);
    return prompt;
}

Gallery::State state(const char* caption, const NetPromptElem& prompt) {
    return {caption,
            [prompt]() -> Node* {
                banner()->UpdataTxtLab(prompt);
                return nullptr;
            },
            true};
}

const Gallery::Page kNetPromptPage(
    "NetPromptLayer",
    {
        state("玩家事迹", deed(1, "恭喜Q的Q强化到了Q星！", {{"Q1", "常山赵子龙"}, {"Q2", "青釭剑"}, {"Q3", "5"}})),
        state("武将事迹", deed(3, "Q愿为Q效犬马之劳！", {{"Q1", "诸葛亮"}, {"Q2", "刘玄德"}})),
        state("系统消息", message("服务器将于今晚十二点维护，请主公提前下线。")),
        state(
            "长消息",
            message(
                "各位主公，新的征战篇章“官渡之战”已经开启，通关全部关卡即可获得稀有武将与大量银两，活动截止到本周日晚上十二点，切勿错过！")),
        {"停止",
         []() -> Node* {
             banner()->StopPlay();
             return nullptr;
         },
         true},
        {"滚动公告",
         []() -> Node* {
             banner()->UpdataSysTxtLab({{0, "军团争霸赛今晚八点开战！"}, {1, "限时商店已刷新，欢迎选购。"}});
             return nullptr;
         },
         true},
        {"两条横幅",
         []() -> Node* {
             banner()->UpdataTxtLab(deed(1, "恭喜Q获得了Q！", {{"Q1", "锦帆甘兴霸"}, {"Q2", "方天画戟"}}));
             banner()->UpdataSysTxtLab({{0, "军团争霸赛今晚八点开战！"}});
             return nullptr;
         },
         true},
    });

} // namespace
