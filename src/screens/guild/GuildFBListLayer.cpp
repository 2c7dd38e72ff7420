#include "screens/guild/GuildFBListLayer.h"

#include "core/Lookup.h"
#include "model/ServerRecords.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/guild/GuildBossWarRankTableView.h"
#include "screens/guild/GuildBossWarRewardLayer.h"
#include "screens/guild/GuildFBSCVLayer.h"
#include "screens/guild/GuildRoom.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kGuildBossMap = 2002;
constexpr int kRulesPage = 103;
constexpr int kFightSeconds = 900;

// What the server tells of a war that the guild has opened.
struct OpenWar {
    std::string bossId;
    std::map<int, int> bossHp;
};

std::map<int, OpenWar> openWars(const Json::Value& bosses) {
    std::map<int, OpenWar> open;
    for (const Json::Value& war : bosses)
        open[jsonInt(war, "warID")] = {jsonText(war, "bossID"), jsonIds(jsonMember(war, "cur_boss_hp"))};
    return open;
}

std::map<int, int> fullHp(const NetWarInfo& war) {
    std::map<int, int> hp;
    for (const auto& [place, boss] : war.bossid) hp[place] = boss[1];
    return hp;
}

int firstStanding(const std::map<int, int>& hp) {
    const auto standing = std::ranges::find_if(hp, [](const auto& boss) { return boss.second != 0; });
    return standing == hp.end() ? 0 : standing->first;
}

bool hasFallen(const std::map<int, int>& hp) {
    return !hp.empty() && std::ranges::all_of(hp, [](const auto& boss) { return boss.second <= 0; });
}

} // namespace

bool GuildFBListLayer::init(const Json::Value& result, EventDelegate* hall) {
    if (!YxLayer::init()) return false;
    opener = hall;
    initWarData(result);
    initElemShow();
    reopenOnNewDay(this, [this] { GetNetDateTool::getInstance()->sendGuildBossRequest(opener); });
    return true;
}

void GuildFBListLayer::initWarData(const Json::Value& result) {
    if (const Json::Value& goods = jsonMember(result, "bossGoods"); goods.isObject()) {
        bossGoods = goods;
        for (const Json::Value& records : goods)
            for (const Json::Value& record : records) {
                ConsumeElem gained;
                gained.loadJson(record);
                history->packGoodsAdd(&gained, true);
            }
    }
    const std::map<int, OpenWar> open = openWars(jsonMember(result, "bosses"));
    wars.clear();
    for (const auto& [warId, _] : vxData->m_mMapWarIds[kGuildBossMap]) {
        const NetWarInfo& design = *vxData->m_mNetWarInfo[warId];
        const auto told = open.find(warId);
        const int index = static_cast<int>(wars.size());
        GuildFBElem& war = wars[index];
        war.setIndex(index);
        war.setWarId(warId);
        war.setConActive(design.active);
        war.setIsOpen(told != open.end());
        war.bossHp = told == open.end() ? fullHp(design) : told->second.bossHp;
        war.setCurBossIdx(told == open.end() ? 0 : firstStanding(war.bossHp));
        war.setSurplusHp(entryOf(war.bossHp, war.getCurBossIdx()));
        war.setBossTotalHp(entryOf(fullHp(design), war.getCurBossIdx()));
        if (told != open.end()) war.setBossIdStr(told->second.bossId);
    }
}

void GuildFBListLayer::initElemShow() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/guild/duplicate/frame_1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/guild/duplicate/text_1.png", {size.width / 2, size.height - 14}, kAtTop);
    addPicture(frame, "img_ui/guild/duplicate/text_2.png", {size.width / 2, size.height - 58}, kAtTop);
    addButton(frame, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kSilent},
              {size.width - 12, size.height - 10}, [this] { removeFromParent(); });
    addButton(frame, "rules", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopRight},
              {size.width - 12, size.height - 60}, [] { openScreen(ActorDetailGuideLayer::create(kRulesPage)); });

    container = GuildFBSCVLayer::create(&wars, this);
    ScrollView* view = ScrollView::create({616, 294}, container);
    view->setDirection(ScrollView::Direction::HORIZONTAL);
    view->setPosition(57, 43);
    frame->addChild(view);
    addPicture(frame, "img_ui/guild/duplicate/icon_arrow.png", {size.width - 8, 190}, kAtRight);
    addPicture(frame, "img_ui/guild/duplicate/icon_arrow.png", {8, 190}, kAtLeft)->setFlippedX(true);
}

void GuildFBListLayer::onEnter() {
    YxLayer::onEnter();
    showBossGoods();
}

void GuildFBListLayer::showBossGoods() {
    if (const auto goods = std::exchange(bossGoods, std::nullopt)) openScreen(GuildBossWarRewardLayer::create(*goods));
}

// --- calls --------------------------------------------------------------------

void GuildFBListLayer::sendNetRequest(int kind, int index) {
    if (kind == kFightStatus) {
        const Json::Value code = jsonMember(getDelegateData(0), "guildId");
        if (!code.isString()) return;
        return ITools::getInstance()->call(
            "getGuildBossFightStatus", NetForm().add("code", code.asString()), this,
            [this](const Json::Value& result) { loadfightInfoData(jsonMember(result, "fightInfo")); },
            {.tag = "GET_GUILD_BOSS_FIGHT_STATES", .waits = false});
    }
    const auto war = wars.find(index);
    if (war == wars.end()) return;
    const int warId = war->second.getWarId();
    if (kind == kOpenWar)
        askGuild("openGuildBoss", NetForm::ofPlayer().add("warID", warId), this,
                 [this, index](const Json::Value& result) { warOpened(index, result); },
                 {.tag = "OPEN_MY_GUILD_BOSS_WAR", .onFailure = [this] { lookAnew(); }});
    if (kind == kRanking && !war->second.getBossIdStr().empty())
        askGuild("getGuildBossAtkRank", NetForm::ofPlayer().add("bossID", war->second.getBossIdStr()), this,
                 [warId](const Json::Value& result) { openScreen(GuildBossWarRankTableView::create(result, warId)); },
                 {.tag = "OPEN_GUILD_BOSS_WAR_RANK", .onFailure = [this] { lookAnew(); }});
}

// Others may have opened a war, or felled its bosses. A roster that lies above keeps the player's team.
void GuildFBListLayer::lookAnew() {
    ITools::getInstance()->call("getGuildBossInfo", NetForm::ofPlayer(), this, [this](const Json::Value& result) {
        initWarData(result);
        container->updateAll();
        showBossGoods();
    });
}

void GuildFBListLayer::warOpened(int index, const Json::Value& result) {
    GuildFBElem& war = wars.at(index);
    war.setIsOpen(1);
    war.setBossIdStr(jsonText(jsonMember(result, "bosses"), std::to_string(war.getWarId()).c_str()));
    container->updateElemShowByIdx(index);
    EventDelegate* const hall = opener;
    if (!hall) return;
    Json::Value report;
    report["type"] = "updateguildVit";
    report["guildVit"] = jsonMember(result, "guildVit");
    hall->childCallBack(report, nullptr);
}

// --- reports ------------------------------------------------------------------

void GuildFBListLayer::childCallBack(Json::Value report) {
    const std::string type = jsonText(report, "type");
    const int index = jsonInt(report, "index");
    if (type == "GuildFBInfoLayer") fight(index);
    if (type == "OpenGuildBossWar") sendNetRequest(kOpenWar, index);
    if (type == "openGuildBossWarRank") sendNetRequest(kRanking, index);
    if (type == "upDateFightInfo") loadfightInfoData(jsonMember(report, "fightInfo"));
}

void GuildFBListLayer::fight(int index) {
    const auto war = wars.find(index);
    if (war == wars.end()) return;
    if (hasFallen(war->second.bossHp)) return toast(LL("shoulingzhenwang"));
    ActorListLayer* roster =
        ActorListLayer::createForBattle(kStageRoster, kGuildBossBattle, war->second.getWarId(), false);
    roster->onRefused = onGuildRefusal(this, [this] { lookAnew(); });
    openScreen(roster);
}

Json::Value GuildFBListLayer::getDelegateData(int key) {
    EventDelegate* const hall = opener;
    return hall ? hall->getDelegateData(key) : Json::Value();
}

void GuildFBListLayer::loadfightInfoData(const Json::Value& fightInfo) {
    std::map<int, std::map<std::string, int64_t>> fights; // by war and name
    for (const Json::Value& fight : fightInfo)
        fights[jsonInt(fight, "warID")][jsonText(fight, "challangeName")] = jsonLong(fight, "fightTime");
    const long now = ServerTool::getInstance()->getServerTime();
    for (auto& [_, war] : wars) {
        const auto running = fights.find(war.getWarId());
        const bool isFought = running != fights.end();
        war.setBattleActorName(isFought ? running->second.begin()->first : "");
        war.setBattleTime(isFought ? running->second.begin()->second : 0);
        war.setSurplusTime(isFought ? static_cast<int>(war.getBattleTime() - now + kFightSeconds) : 0);
    }
}
