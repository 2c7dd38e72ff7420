/*
 * Polls the server every sixty seconds and hands the parts of the reply to their keepers: the
 * history, the player, the achievements, the stock's listeners and the banner. A usable reply goes
 * through onHttpRequestCompleted to LoadPromptTxt, or to showStopMessage when it carries a "msg".
 * Prompts from the server and from AddNetPrompt share one queue, which UpdataOrdinaryTxt works off
 * every four seconds with m_iPromptIndex as its place, while system notices reach the banner as a
 * batch. The timer must be running before pollNow has any effect.
 */
#include "net/NetPromptTool.h"

#include "core/ChessApplication.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/AchievementTool.h"
#include "model/CityHoldings.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/ITools.h"
#include "net/NetPromptLayer.h"
#include "net/ServerTool.h"
#include "screens/city_war/CityBattleNoticeLayer.h"
#include "screens/main_page/GameMainPage.h"

namespace {

constexpr const char* kPoll = "GameTimer";
constexpr float kPollTime = 60;
constexpr float kPromptTime = 4;
constexpr int kBannerOrder = 98; // above the screens
constexpr const char* kHangUpTag = "arenaHangUp_Request";

// Where a red point of the reply stands in the game state. A list names the entries that
// have one; a flag is entry 1 of its group.
constexpr const char* kRedPointLists[] = {"activities", "welfare"};
// The groups are numbered on through both arrays: 0 and 1 for the lists, then 2 for desireGoodsHot
// up to 5 for firstRechargeActivityHot. Moving or inserting a name changes the keys in
// redPointMap.
constexpr const char* kRedPointFlags[] = {"desireGoodsHot", "scoreActivityHot", "weekLimitActivityHot",
                                          "firstRechargeActivityHot"};

EventDispatcher* events() { return Director::getInstance()->getEventDispatcher(); }

NetForm pollForm() {
    NetForm form = NetForm::ofPlayer();
    if (funConst->HuaweiChannel) form.add("channelVerification", 1);
    return form;
}

std::string itemName(int id) {
    const GoodsItem* item = vxData->m_mGoodsItem[id];
    return item ? item->name : "";
}

std::string heroName(int id) {
    // Hero ids count from 1, the entries here from 0.
    ActorAttr* hero = vxData->m_mDicHero[id - 1];
    return hero ? hero->getActorName() : "";
}

std::string storyName(int mapId) {
    // Looks through the stories because they are keyed by their own id, not by the map's; the
    // first one with this map wins.
    for (const auto& [id, story] : vxData->m_mNetStory)
        if (story->mapid == mapId) return story->name;
    return "";
}

// The banner would lie over the head of whatever is open there: other players' deeds can wait.
bool isCityCovered() {
    const auto* city =
        dynamic_cast<GameMainPage*>(ChessApplication::getInstance()->getFounctionLayerByName(GameMainPage::kPageName));
    // Without a main page the cast gives null, and nothing counts as covered.
    return city && !city->isInFront();
}

} // namespace

NetPromptTool* NetPromptTool::getInstance() {
    if (m_instance) return m_instance;
    // The destructor sets m_instance back to null, so a call after the old node has died makes a
    // new tool and a new banner.
    m_instance = createRef<NetPromptTool>();
    if (Scene* scene = Director::getInstance()->getRunningScene()) scene->addChild(m_instance);
    return m_instance;
}

bool NetPromptTool::init() {
    if (!Node::init()) return false;
    m_pPromptLayer = NetPromptLayer::create();
    Scene* scene = Director::getInstance()->getRunningScene();
    if (scene) scene->addChild(m_pPromptLayer, kBannerOrder);
    return true;
}

NetPromptTool::~NetPromptTool() {
    if (m_instance == this) m_instance = nullptr;
    // The banner is a child of the scene, not of this node, so it would stay on the screen if it
    // were not taken out here.
    if (m_pPromptLayer) m_pPromptLayer->removeFromParent();
}

// --- the poll -------------------------------------------------------------

void NetPromptTool::startGetTimes() {
    // Both are emptied at the start because the replies do not do it: takeCityAttack only adds
    // cities, and LoadRedPointShow leaves a group alone that a reply does not mention.
    attackedCities.clear();
    history->redPointMap.clear();
    if (funConst->QuickChannel)
        GetNetDateTool::getInstance()->sendCertInfoRequest(history->loginInfo->getChildren(),
                                                           history->loginInfo->getCert());
    StartGetNetPrompt();
}

void NetPromptTool::StartGetNetPrompt() {
    // The timer first fires after a full minute, so the first request is sent by hand.
    StartSendNetData(0);
    schedule(&NetPromptTool::StartSendNetData, kPollTime);
}

void NetPromptTool::StopGetNetPrompt() { unschedule(&NetPromptTool::StartSendNetData); }

void NetPromptTool::StartSendNetData(float) {
    ITools::getInstance()->call(kPoll, pollForm(), this, &NetPromptTool::onHttpRequestCompleted, {.waits = false});
}

void NetPromptTool::pollNow(Ref* screen, std::function<void()> done) {
    if (!isScheduled(&NetPromptTool::StartSendNetData)) return;
    // The reply may come when the tool or the screen is gone, hence m_instance instead of this and
    // a weak asker. The reply is worked in first, so that `done` finds the new state; it also runs
    // after a reply that was of no use.
    const auto onReply = [asker = Weak<Ref>(screen), done = std::move(done)](Node* sender, void* response) {
        if (m_instance) m_instance->onHttpRequestCompleted(sender, response);
        if (asker.get()) done();
    };
    ITools::getInstance()->connectingNetwork(kPoll, HttpRequest::Type::POST, onReply, pollForm().body(),
                                             {.waits = false});
}

void NetPromptTool::onHttpRequestCompleted(Node*, void* response) {
    const long status = static_cast<HttpResponse*>(response)->getResponseCode();
    // A failed poll changes nothing, and the next tick of the timer asks again.
    if (status != 200 && status != 201) return;
    const NetReply reply(response);
    if (!reply) return;
    if (reply.result.isObject() && reply.result.isMember("msg"))
        showStopMessage(reply.result);
    else
        LoadPromptTxt(reply.result);
}

void NetPromptTool::LoadPromptTxt(const Json::Value& result) {
    const bool isNewDay = ServerTool::getInstance()->loadNewDay(result);
    LoadRedPointShow(result);
    setStockNum(jsonInt(result, "stock"));
    AchievementTool::getInstance()->loadJson(jsonMember(result, "achievement"));
    history->setEmailState(jsonBool(result, "hasEmail"));
    LoadPromptNoticesTxt(result);
    LoadCityBattleOutPut(result);
    LaodSystemNotics(result);
    // Comes last, so that whoever hears it finds the red points, stock and city figures of this
    // reply already in place.
    if (isNewDay) NotificationCenter::getInstance()->postNotification(kNewDay);
}

void NetPromptTool::LoadRedPointShow(const Json::Value& result) {
    int group = 0;
    for (const char* name : kRedPointLists) {
        const Json::Value& entries = jsonMember(result, name);
        if (entries.isArray()) history->redPointMap[group] = jsonIdSet(entries);
        // Counts on even when the reply lacks the group, which then keeps its last state;
        // otherwise the following names would land under the wrong number.
        ++group;
    }
    for (const char* name : kRedPointFlags) {
        const Json::Value& flag = jsonMember(result, name);
        if (flag.isBool()) history->redPointMap[group] = {{1, flag.asBool()}};
        ++group;
    }
}

void NetPromptTool::LoadCityBattleOutPut(const Json::Value& result) {
    const Json::Value& info = jsonMember(result, "cityInfo");
    // The parts of the city war are optional, and a missing one leaves the present figures alone.
    // The event follows the booking, so its listeners read the new output.
    if (!info.isNull()) {
        bookCityOutput(info);
        if (!jsonMember(info, "myCityNum").isNull()) tellTeamsOut(jsonInt(info, "myCityNum"));
        events()->dispatchCustomEvent("CityBattleMainLayer_updateMoneyShow");
    }
    if (!jsonMember(result, "cityT").isNull()) history->playerInfo->setIsCityBattleTime(jsonInt(result, "cityT"));
}

// --- the stock ------------------------------------------------------------

void NetPromptTool::setStockNum(int value) {
    m_iStockNum = value;
    // Whoever hears it may open and close screens, which come and go here.
    const auto listeners = m_stockElemList;
    // The copies are weak too, so a listener that dies during the round is skipped. One that is
    // merely removed during it still hears this value.
    for (const Weak<EventDelegate>& listener : listeners)
        if (listener) listener->updateMoneyShow();
}

// Does not look for duplicates: a listener added twice is told twice, and one removeStockElem
// takes out both entries.
void NetPromptTool::setStockElem(EventDelegate* listener) { m_stockElemList.emplace_back(listener); }

void NetPromptTool::removeStockElem(EventDelegate* listener) {
    // Also sweeps out the entries of listeners that have died.
    std::erase_if(m_stockElemList, [=](const Weak<EventDelegate>& other) { return !other || other == listener; });
}

// --- prompts and notices --------------------------------------------------

void NetPromptTool::LoadPromptNoticesTxt(const Json::Value& result) {
    // The message of the server is queued ahead of the notices of the same reply. Unlike them it
    // has no index to be known by, so it is shown for each reply that brings it.
    if (const Json::Value& message = jsonMember(result, "sysMes"); message.isString()) {
        NetPromptElem prompt;
        prompt.seteCONTENTS(message.asString());
        prompt.seteISSYS(true);
        addPrompt(std::move(prompt));
    }
    loadNotices(jsonMember(result, "notices"));
    takeCityAttack(jsonMember(result, "cityArr"));
    if (!prompts.empty()) StartLoopPromptList();
}

// The server lists a notice for several minutes. It is shown once, and again only after
// it was gone.
void NetPromptTool::loadNotices(const Json::Value& notices) {
    // A reply without a list leaves the known notices as they are, so they do not count as gone.
    if (!notices.isArray()) return;
    std::map<int, int> listed;
    for (const Json::Value& notice : notices) {
        const int index = jsonInt(notice, "index");
        listed[index] = 1;
        if (m_noticeIndexMap.count(index)) continue;
        NetPromptElem prompt;
        prompt.seteINDEX(index);
        prompt.seteNUM(jsonInt(notice, "num"));
        prompt.seteTYPE(jsonInt(notice, "type"));
        prompt.seteCONTENTS(jsonText(notice, "content"));
        if (const Json::Value& info = jsonMember(notice, "info"); info.isObject())
            for (const std::string& name : info.getMemberNames()) prompt.infoMap[name] = jsonText(info, name.c_str());
        addPrompt(std::move(prompt));
    }
    // Replaces the known notices instead of adding to them. When replies list 5, then 5 and 6,
    // then only 6, then 5 again, notice 5 is queued by the first and the fourth.
    m_noticeIndexMap = std::move(listed);
}

void NetPromptTool::takeCityAttack(const Json::Value& cities) {
    if (!cities.isArray()) return;
    // City numbers count from 1, the entries of m_mCityBattle from 0. Numbers without an entry are
    // dropped here, which is why showCityAttack can read the name without asking again. The set
    // keeps a city once, however many polls repeat it.
    for (const Json::Value& number : cities)
        if (number.isInt() && vxData->m_mCityBattle[number.asInt() - 1]) attackedCities.insert(number.asInt());
}

bool NetPromptTool::showCityAttack() {
    if (attackedCities.empty()) return false;
    std::string names;
    // Takes the cities out while reading them, so the next call tells only of later losses. Cities
    // 2 and 5 give the names of entries 1 and 4 with a comma between them.
    for (const int number : std::exchange(attackedCities, {}))
        names += (names.empty() ? "" : ",") + vxData->m_mCityBattle[number - 1]->name;
    constexpr Color3B kPlain{253, 253, 253}, kNames{255, 255, 166};
    Layer* notice = CityBattleNoticeLayer::create({LL("chengcibeizhanlinggaozhi"), names, LL("shifoulijifanji")},
                                                  {kPlain, kNames, kPlain}, {18, 18, 18});
    if (notice) ChessApplication::getInstance()->AddFunctionLayer(notice);
    return notice != nullptr;
}

void NetPromptTool::LaodSystemNotics(const Json::Value& result) {
    const Json::Value& entries = jsonMember(result, "noticeSystem");
    if (!entries.isArray()) return;
    const auto now = static_cast<double>(ServerTool::getInstance()->getServerTime());
    std::set<int> listed;
    for (const Json::Value& entry : entries) {
        if (!jsonMember(entry, "text").isString()) continue;
        const int id = jsonInt(entry, "id");
        // A known notice keeps its record, with the time it was last shown, and is loaded again
        // only when its text has changed.
        const auto [known, isNew] = m_sysNoticeMap.try_emplace(id);
        if (isNew || known->second.text != jsonText(entry, "text")) known->second.load(entry, now);
        listed.insert(id);
    }
    std::map<int, std::string> due;
    // Goes by the ids of this reply, since m_sysNoticeMap also holds notices that the server no
    // longer lists.
    for (const int id : listed) {
        SystemNoticElem& notice = m_sysNoticeMap[id];
        if (!notice.isDue(now)) continue;
        notice.preShowTime = now;
        // The size before the insertion is the key, which gives the 0, 1, 2 that the banner counts
        // through.
        due.emplace(static_cast<int>(due.size()), notice.text);
    }
    // An empty batch must not be passed on: it would cut off the notices still running and hide
    // their strip.
    if (!due.empty()) m_pPromptLayer->UpdataSysTxtLab(std::move(due));
}

void NetPromptTool::StartLoopPromptList() {
    // An index of 0 or more means that the loop is running; it reaches newly queued prompts by
    // itself. A second start would set the index back and show old prompts again.
    if (m_iPromptIndex >= 0) return;
    m_iPromptIndex = 0;
    UpdataOrdinaryTxt(0);
    schedule(&NetPromptTool::UpdataOrdinaryTxt, kPromptTime);
}

void NetPromptTool::UpdataOrdinaryTxt(float) {
    // The last prompt keeps its four seconds, as the end is noticed only at the tick after it.
    if (m_iPromptIndex >= std::ssize(prompts)) return StopUpdataOrdinaryTxt();
    if (isCityCovered()) {
        // While the city is covered only messages of the server pass. The first one still waiting
        // is moved to the present place and the others keep their order: with index 1, the queue
        // a, b, c, S becomes a, S, b, c. Without one the strip is hidden, but index and timer
        // stay, so the prompts go on once the city is in front.
        const auto next = prompts.begin() + m_iPromptIndex;
        const auto urgent = std::find_if(next, prompts.end(), std::mem_fn(&NetPromptElem::geteISSYS));
        if (urgent == prompts.end()) return m_pPromptLayer->StopPlay();
        std::rotate(next, urgent, urgent + 1);
    }
    m_pPromptLayer->UpdataTxtLab(prompts[m_iPromptIndex++]);
}

void NetPromptTool::StopUpdataOrdinaryTxt() {
    unschedule(&NetPromptTool::UpdataOrdinaryTxt);
    clearAllPromptList();
    m_pPromptLayer->StopPlay();
}

void NetPromptTool::clearAllPromptList() {
    // Index and queue are reset together: -1 lets StartLoopPromptList begin again, at the front of
    // a new queue.
    m_iPromptIndex = -1;
    prompts.clear();
}

// --- the player's own deeds -----------------------------------------------

void NetPromptTool::AddNetPrompt(int type, int id, int value) {
    const std::string player = history->playerInfo->getName();
    const char* key = "";
    std::vector<std::string> values;
    switch (type) {
    case 1:
        key = "gxsdsqhddx";
        values = {player, itemName(id), std::to_string(value)};
        break;
    case 2: {
        constexpr const char* kQualities[] = {"lvse", "lanse", "zise", "jinse"}; // from 2 on
        key = "gxsdspztswss";
        values = {player, heroName(id)};
        // Quality 4 picks kQualities[2]. Outside 2 to 5 there is no third value, and the banner
        // leaves out a third Q.
        if (value >= 2 && value <= 5) values.emplace_back(LL(kQualities[value - 2]));
        break;
    }
    case 3:
        key = "sywsxqmzn";
        // The general comes first here, unlike in the other types; GetStringColor swaps its
        // colours for type 3 to match.
        values = {heroName(id), player};
        break;
    case 4:
        key = "gxshdls";
        values = {player, itemName(id)};
        break;
    case 5:
        key = "wjskqlyyts";
        values = {player, storyName(id)};
        break;
    default: break;
    }
    NetPromptElem prompt;
    prompt.seteTYPE(type);
    prompt.seteNUM(type == 2 ? 3 : static_cast<int>(values.size()));
    prompt.seteCONTENTS(LL(key));
    // Gives the values the same keys, "Q1" onwards, as the info of a server notice, so the banner
    // treats both alike.
    for (size_t i = 0; i < values.size(); ++i) prompt.infoMap["Q" + std::to_string(i + 1)] = values[i];
    addPrompt(std::move(prompt));
    StartLoopPromptList();
}

void NetPromptTool::SendFirstHangUpRequest() {
    ITools::getInstance()->call("unonlineHoldOnData", NetForm::ofPlayer(), this,
                                &NetPromptTool::onHttpHangUpRequestCompleted, {.tag = kHangUpTag, .waits = false});
}

void NetPromptTool::onHttpHangUpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    const Json::Value& stages = jsonMember(reply.result, "data");
    // Without "data" the stages known so far stay. Data that is there but is no object empties
    // them.
    if (!reply || reply.tag != kHangUpTag || stages.isNull()) return;
    history->hangUpStages.clear();
    if (!stages.isObject()) return;
    // The member names are stage numbers written as text: "12" with a count of 0 becomes key 12,
    // and stages with another count are left out.
    for (const std::string& stage : stages.getMemberNames())
        if (jsonInt(stages[stage], "count") == 0) history->hangUpStages[std::atoi(stage.c_str())] = 1;
}
