/*
 * Turns the result of one request into two rankings and shows them under a pair of tabs. The
 * result is read once into rows, by tab and then by rank, with the player's own entry under rank
 * 0. The elements are built from that, and choose() then switches heading, own line and list
 * between the two rankings without another request.
 */
#include "screens/city_war/DefendRankBgLayer.h"

#include "screens/city_war/CityData.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kNameColumn = 1;
constexpr Vec2 kFirstTab{102, 380};

} // namespace

bool DefendRankBgLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    initDataElem(result);
    initElemShow();
    return true;
}

void DefendRankBgLayer::initDataElem(const Json::Value& result) {
    const auto read = [](const Json::Value& record) {
        RankDataElem1 entry;
        entry.loadJson(record);
        return entry;
    };
    // Each list has the own entry beside it under its name plus "My", such as "playerDefendRank"
    // and "playerDefendRankMy".
    for (const auto& [tab, list] : {std::pair{kPlayers, "playerDefendRank"}, {kGuilds, "guildDefendRank"}}) {
        const Json::Value& entries = jsonMember(result, list);
        if (entries.isArray())
            for (const Json::Value& record : entries) rows[tab][jsonInt(record, "rank")] = read(record);
        // Written after the list, so key 0 holds the own entry even if a record came with rank 0.
        rows[tab][0] = read(jsonMember(result, Fmt("%sMy", list).c_str()));
    }
}

void DefendRankBgLayer::initElemShow() {
    addChild(LayerColor::create({0, 0, 0, 180}));
    const RankBoard board = addRankBoard(this, uiScreenCentre() + Vec2(38, 0));
    adornRankBoard(board);
    addTabs(board.side);
    addTitles(board.titleStrip);
    ownLine = uiAdd(board.ownStrip, DefendRankLine::create("downTxt1", "downTxt2", 0),
                    {0, middleOf(board.titleStrip).y + 3}, kAtBottomLeft);
    table = uiAdd(board.panel, DefendRankTableView::create(rows[kPlayers]), board.listPlace, kAtBottomLeft);
    // Comes last, because it uses titles, ownLine and table. curTab is still 0, which is no tab,
    // so the first choice is not taken for a repeat.
    choose(kPlayers);
}

void DefendRankBgLayer::addTabs(Node* side) {
    Vec2 place = kFirstTab;
    for (const auto& [tab, caption] : {std::pair{kPlayers, "junzhubang"}, {kGuilds, "juntuanbang"}}) {
        PictureButton* button =
            addButton(side, Fmt("tab%d", int(tab)), {.picture = "img_ui/treasure/new/1/btn_1.png", .sound = kSilent},
                      place, [this, tab = tab] { choose(tab); });
        addPicture(button, cityWarPicture(Fmt("icon_1_%d", int(tab))), {25, 22});
        addLabel(button, LL(caption), {.size = 22, .color = {213, 185, 131}}, {105, 22});
        place.y -= button->getContentSize().height + 2;
    }
}

void DefendRankBgLayer::addTitles(Node* strip) {
    const char* const keys[] = {"shishipaiming", "junzhuming", "zhanlingdechengchishu"};
    for (int column = 0; column < std::ssize(keys); ++column)
        titles.push_back(
            addLabel(strip, LL(keys[column]), kRankColumnTitle, {DefendRankLine::kColumnX[column], middleOf(strip).y}));
}

void DefendRankBgLayer::choose(int tab) {
    titles[kNameColumn]->setString(LL(tab == kGuilds ? "junktuan" : "junzhuming"));
    if (tab == curTab) return;
    curTab = tab;
    ownLine->show(rows[tab][0]);
    table->updateTbvShow(rows[tab]);
}
