#include "gallery/Gallery.h"

#include "screens/rankings/AllRankBgLayer.h"
#include "screens/rankings/AllRankMenuLayer.h"
#include "screens/rankings/WorldPvpRankLayer.h"

namespace {

// The longest names and numbers, for the rankings that no entry of the menu leads to.
constexpr const char* kUnlisted = R"({
    "guildCERank": [{"rank": 1, "guildname": "西凉铁骑先锋营", "lv": 12, "score": 98765432, "badge": 3},
                    {"rank": 2, "guildname": "江东子弟", "lv": 9, "score": 4501200, "badge": 7}],
    "guildCERankMy": {"rank": 2, "guildname": "江东子弟", "lv": 9, "score": 4501200, "badge": 7},
    "fashionCountRank": [{"rank": 1, "nickname": "常山赵子龙在此", "faceID": 4, "fashionObj": {"4": 12, "5": 10, "6": 3}},
                         {"rank": 2, "nickname": "百战老将", "fashionObj": {"5": 2}},
                         {"rank": 3, "nickname": "无名小卒", "faceID": 0}],
    "fashionCountRankMy": {"rank": 2, "nickname": "百战老将", "fashionObj": {"5": 2}}})";

constexpr const char* kTwoChampions = R"([
    {"rank": 1, "nickname": "常山赵子龙在此", "serverName": "桃园结义", "heroID": 2, "goodID": 312, "give_total": 12345},
    {"rank": 2, "nickname": "百战老将", "serverName": "虎牢雄关", "heroID": 3}])";

// With the server's lists, after that choice in the menu.
Gallery::State chosen(const char* caption, int group, int entry) {
    return Gallery::action(caption, [=] {
        const auto open = [=](const Json::Value& result) {
            AllRankBgLayer* screen = AllRankBgLayer::create(result);
            openScreen(screen);
            screen->getMenu()->setSelectElem(group, entry);
        };
        ITools::getInstance()->call("getAllRankingList", NetForm::ofPlayer(),
                                    Director::getInstance()->getRunningScene(), open);
    });
}

Gallery::State unlisted(const char* caption, RankKind kind) {
    return Gallery::screen(caption, [=] {
        AllRankBgLayer* screen = AllRankBgLayer::create(parseJson(kUnlisted));
        screen->showRanking(kind);
        return screen;
    });
}

Layer* closedRoundWithVacancy() {
    RankList champions;
    addRankEntries(champions, parseJson(kTwoChampions), kCrossServerRanking);
    WorldPvpRankLayer* page = WorldPvpRankLayer::create({}, nullptr);
    page->updateShow(champions, false, 7);
    Layer* screen = Layer::create();
    const RankBoard board = addRankBoard(screen, uiScreenCentre());
    board.titleStrip->setVisible(false);
    board.ownStrip->setVisible(false);
    uiAdd(board.panel, page, board.listPlace, kAtBottomLeft);
    return screen;
}

const Gallery::Page rankings("AllRankBgLayer", {chosen("七星宝物", 0, 0), chosen("灵威神器", 0, 2),
                                                chosen("荣耀竞技", 1, 1), chosen("跨服对弈", 1, 2),
                                                unlisted("军团", kGuildRanking), unlisted("时装", kOutfitRanking)});

const Gallery::Page champions("WorldPvpRankLayer", {Gallery::screen("往届，季军空缺", closedRoundWithVacancy)});

} // namespace
