/*
 * Turns each kind of arena request into a server call and handles the reply by that same kind. The
 * parameters travel in a NetData to onHttpRequest(), formOf() picks the fields that the kind uses,
 * and onHttpRequestCompleted() stores what the reply brings, opens a screen or posts a custom
 * event. Line-ups, formations and gear are kept in the single instance. They are stored before the
 * event goes out, so that a listener who reads them there finds the new ones.
 */
#include "model/AthleticsDataManager.h"

#include "net/NetData.h"
#include "screens/athletics/AthleticsResultLayer.h"
#include "screens/shops/AllShopLayer.h"
#include "ui/kit/Prompts.h"

namespace {

using Manager = AthleticsDataManager;

constexpr int kAttackRecordType = 1, kDefenceRecordType = 2;
constexpr int kWon = 1, kLost = -1;
constexpr int kOutfitType = 993;

struct Call {
    const char* function;
    const char* tag;
};

// Several kinds call the same server function and differ in their form and tag. onHttpRequest()
// drops a kind that has no entry here. The tags of the two record lists are also the names of the
// events that bring their replies.
const std::map<int, Call> kCalls{
    {Manager::kOpenRecords, {"myBloodRecord", "bloodRecord_Request"}},
    {Manager::kStartFight, {"startBloodF", "startBloodFight_Request"}},
    {Manager::kDeployDefence, {"deployBloodHeroes", "deployBloodHeroes_Request"}},
    {Manager::kChangeEnemies, {"getMyBloodInfo", "getMyBloodInfo_Request"}},
    {Manager::kUpdateInfo, {"getMyBloodInfo", "getMyBloodInfo_UPDATE_Request"}},
    {Manager::kOpenShop, {"arenaGetShop", "arenaGetShop_Request"}},
    {Manager::kReorderDefence, {"quickChangeHero", "quickChangeHero_Request"}},
    {Manager::kAttackRecords, {"myBloodRecord", "bloodRecord_DIS_Request"}},
    {Manager::kDefenceRecords, {"myBloodRecord", "bloodRecord_DEF_Request"}},
    {Manager::kUpdateGear, {"getMyBloodInfo", "getMyBloodInfo_GEAR_Request"}},
};

// Each kind reads only its own fields of the NetData, so the functions that fill one must use the
// same fields. What goes in with kRawJson is text that is already JSON.
NetForm formOf(int kind, const NetData& data) {
    NetForm form = NetForm::ofPlayer();
    switch (kind) {
    case Manager::kOpenRecords:
    case Manager::kAttackRecords: return form.add("type", kAttackRecordType);
    case Manager::kDefenceRecords: return form.add("type", kDefenceRecordType);
    case Manager::kStartFight:
        return form.add("pos", data.intParam)
            .add("nickname", data.roomTitle)
            .add("fightHeroObj", data.mainText, kRawJson)
            .add("fightFormation", data.extraText, kRawJson);
    case Manager::kDeployDefence:
        return form.add("no", data.intParam).add("type", data.observerLimit).add("arr", data.mainText, kRawJson);
    case Manager::kChangeEnemies:
    case Manager::kUpdateInfo:
    case Manager::kUpdateGear: return form.add("flag", data.intParam);
    case Manager::kReorderDefence: return form.add("newOrder", data.mainText, kRawJson);
    default: return form;
    }
}

// The NetData lives on this stack frame. dispatchCustomEvent() runs the listeners before it
// returns, so they may read it, but one who needs the result later has to copy it.
void post(const char* event, const Json::Value& result) {
    NetData data;
    data.payload = result;
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event, &data);
}

// getMemberNames() fails on an array or a number, so anything but an object counts as having no
// members.
std::vector<std::string> namesIn(const Json::Value& object) {
    return object.isObject() ? object.getMemberNames() : std::vector<std::string>();
}

// The member names are line-up numbers in text form: {"1": [12, 7]} becomes line-up 1 with the
// heroes 12 and 7.
Manager::Lineups lineupsOf(const Json::Value& object) {
    Manager::Lineups lineups;
    for (const std::string& number : namesIn(object)) lineups[std::atoi(number.c_str())] = numbersOf(object[number]);
    return lineups;
}

} // namespace

std::vector<int> numbersOf(const Json::Value& array) {
    std::vector<int> numbers;
    for (const auto& [index, number] : jsonIds(array)) numbers.push_back(number);
    return numbers;
}

int concealedLineups(int rank) {
    // Each entry is the last rank that still hides one more line-up. Rank 8 is within 50 and 10,
    // which makes 2; rank 5 makes 3, and rank 51 makes 0.
    constexpr int kRanksThatConceal[Manager::kLineups] = {50, 10, 5};
    return static_cast<int>(std::ranges::count_if(kRanksThatConceal, [rank](int last) { return rank <= last; }));
}

std::map<int, int> formationLevelsOf(const Json::Value& record) {
    const Json::Value& formations = jsonMember(record, "formationLv");
    std::map<int, int> levels;
    for (const std::string& id : namesIn(formations)) levels[std::atoi(id.c_str())] = jsonLevel(formations[id], "lv");
    return levels;
}

// Created at the first call and not deleted here, so the pointer that a pending request captures
// outlives the request.
AthleticsDataManager* AthleticsDataManager::getInstance() {
    static AthleticsDataManager* instance = new AthleticsDataManager;
    return instance;
}

// --- requests -------------------------------------------------------------

void AthleticsDataManager::onHttpRequest(int kind, const NetData* data) {
    const auto call = kCalls.find(kind);
    if (call == kCalls.end()) return;
    // The overlay of a fight covers everything, and cannot end without a result.
    const auto fail = [kind] {
        if (kind == kStartFight)
            Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("AthleticsResultLayer_removeLayer");
    };
    // The callback carries the kind, because the function name alone does not tell apart the
    // requests that share it. Without data an empty NetData stands in, so formOf() has fields to
    // read.
    ITools::getInstance()->call(call->second.function, formOf(kind, data ? *data : NetData()), this,
                                [this, kind](const Json::Value& result) { onHttpRequestCompleted(kind, result); },
                                {.tag = call->second.tag, .onFailure = fail});
}

// The fields of NetData are borrowed: roomTitle carries the opponent's name, mainText the line-ups
// and extraText the formations. formOf() reads them back under kStartFight, so a change here needs
// one there.
void AthleticsDataManager::startFight(int place, const std::string& name, const std::string& lineups,
                                      const std::string& formations) {
    NetData data;
    data.intParam = place;
    data.roomTitle = name;
    data.mainText = lineups;
    data.extraText = formations;
    onHttpRequest(kStartFight, &data);
}

void AthleticsDataManager::deployDefence(int lineup, int formation, const std::string& team) {
    NetData data;
    data.intParam = lineup;
    // observerLimit is borrowed for the formation, which formOf() sends as "type".
    data.observerLimit = formation;
    data.mainText = team;
    onHttpRequest(kDeployDefence, &data);
}

void AthleticsDataManager::reorderDefence(const std::string& places) {
    NetData data;
    data.mainText = places;
    onHttpRequest(kReorderDefence, &data);
}

void AthleticsDataManager::changeEnemies() {
    NetData data;
    // Sent as "flag", the one parameter of "getMyBloodInfo", which kUpdateInfo and kUpdateGear
    // call too.
    data.intParam = 1;
    onHttpRequest(kChangeEnemies, &data);
}

void AthleticsDataManager::onHttpRequestCompleted(int kind, const Json::Value& result) {
    switch (kind) {
    case kOpenShop: return openScreen(AllShopLayer::create(result, kArenaShop));
    case kOpenRecords: return openScreen(AthleticsResultLayer::create(result));
    case kStartFight: return takeFight(result);
    case kChangeEnemies: return post("AthleticsMainLayer_freshCount", result);
    case kUpdateInfo: return post("AthleticsMainLayer_updateMain", result);
    case kUpdateGear:
        // The gear is replaced before the event, so the battle numbers are refreshed with the new
        // one in place.
        loadNetActorEquip(jsonMember(result, "goodObj"));
        return post("AthleticsMainLayer_freshBattleNumber", result);
    case kAttackRecords:
    // The event bears the tag of the request, which keeps attack and defence records apart. at()
    // finds the kind, since only a request that was found in kCalls gets a reply.
    case kDefenceRecords: return post(kCalls.at(kind).tag, result);
    case kReorderDefence:
        takeLineups(result);
        // This event carries no NetData; its listeners have to take the line-ups from the manager.
        return Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("AthleticsCutLayer_onEvent", nullptr);
    case kDeployDefence:
        takeLineups(result);
        toast(LL("baocunwanbi"), News::good);
        return post("AthleticsMainLayer_defensive", result);
    }
}

// Until the first challenge he attacks as he defends, and a saved defence names both.
void AthleticsDataManager::takeLineups(const Json::Value& result) {
    defenceLineups = lineupsOf(jsonMember(result, "heroObj"));
    defenceFormations = numbersOf(jsonMember(result, "formation"));
    // A reply that names no attack line-ups leaves the stored ones as they are.
    if (jsonMember(result, "fightHeroObj").isNull()) return;
    attackLineups = lineupsOf(result["fightHeroObj"]);
    attackFormations = numbersOf(jsonMember(result, "fightFormation"));
}

void AthleticsDataManager::takeFight(const Json::Value& result) {
    auto* overlay =
        dynamic_cast<AthleticsResultLayer*>(ChessApplication::getInstance()->getFounctionLayerByTag(kFightOverlayTag));
    // With "refresh" there was no fight: the overlay goes without playing a result, the stored
    // line-ups stay, and the arena's data are asked for again. That reply arrives as kUpdateInfo
    // and updates the main screen.
    if (jsonInt(result, "refresh") == 1) {
        if (overlay) overlay->removeFromParent();
        toast(LL("duishoupaimingyijinggengxin"));
        return onHttpRequest(kUpdateInfo, nullptr);
    }
    // The attack line-ups come back under other names here than in takeLineups(): "pos" holds the
    // heroes and "type" the formations.
    const Json::Value& own = jsonMember(result, "fighterF");
    attackLineups = lineupsOf(jsonMember(own, "pos"));
    attackFormations = numbersOf(jsonMember(own, "type"));
    const int status = jsonInt(result, "status");
    if (overlay) overlay->playResult(status != kLost, result);
    post(status == kWon ? "AthleticsMainLayer_successed" : "AthleticsMainLayer_failed", result);
}

// --- what the server tells ------------------------------------------------

void AthleticsDataManager::loadData(Json::Value result) {
    freshTime = jsonInt(result, "freshTime");
    fightTime = jsonInt(result, "fightTime");
    loadFormationLv(result);
    // takeLineups() keeps old attack line-ups when the reply has none, so without this those of an
    // earlier load would survive.
    attackLineups.clear();
    attackFormations.clear();
    takeLineups(result);
    loadNetActorEquip(jsonMember(result, "goodObj"));
}

void AthleticsDataManager::loadFormationLv(Json::Value result) { formationLevels = formationLevelsOf(result); }

// Turns the reply inside out, from slots to heroes: {"2": {"a7": 12}} becomes item "a7" in slot 2
// of hero 12. The former gear is forgotten even if the reply holds none.
void AthleticsDataManager::loadNetActorEquip(Json::Value equips) {
    lineupEquips.clear();
    for (const std::string& slot : namesIn(equips))
        for (const std::string& item : namesIn(equips[slot]))
            lineupEquips[jsonInt(equips[slot], item.c_str())][item] = std::atoi(slot.c_str());
}

// Fills the same map from a flat list in which "type" is the slot. Entries for outfits are left
// out, as line-ups do not lend them. Anything but an array leaves the map empty.
void AthleticsDataManager::loadNetActorEquipArrey(Json::Value equips) {
    lineupEquips.clear();
    if (!equips.isArray()) return;
    for (const Json::Value& worn : equips)
        if (const int slot = jsonInt(worn, "type"); slot != kOutfitType)
            lineupEquips[jsonInt(worn, "heroID")][jsonText(worn, "id")] = slot;
}
