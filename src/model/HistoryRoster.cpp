// The generals: who is the player's, and what the server says of them.
#include "core/EventDelegate.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/Equipment.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"

namespace {

// Effect 10, for example, belongs to row 2.
constexpr int kFirstBookEffect = 8; // use effects 8 to 12 are the training books of the abilities
constexpr int kBookRows = 5;

void applyGrowth(HistoryActor* general, const ActorJoinOwnDate& date) {
    // A level of 0 or less means that none was given, and the general keeps his own. Grade and job
    // below follow the same rule, while experience and the other plain fields are overwritten.
    if (date.lv > 0) general->SetActorLv(date.lv, 0);
    general->exp = date.exp;
    general->setActorStrengLv(date.stLv);
    general->setHeroCE(date.heroCE);
    general->soulBox = date.soulBox;
    general->setGeneralType(date.generalType);
    general->setFashionState(date.fashionVisible);
    general->postId = date.postId;
    // The quality, where given, goes before the grade.
    const int grade = date.quality > 0 ? date.quality : date.grade;
    if (grade > 0) general->grade = static_cast<unsigned short>(grade);
    // The server counts jobs from 1, the general from 0: job 5 is stored as 4.
    if (date.jobID > 0) general->setJobId(date.jobID - 1);
}

void applySources(HistoryActor* general, const ActorJoinOwnDate& date) {
    // Emptied first, so that an ability which the data no longer names falls to 0 instead of
    // keeping old books. Keys outside 0 to 4 are ignored.
    std::fill(std::begin(general->trainingBooks), std::end(general->trainingBooks), 0);
    for (const auto& [ability, books] : date.trainBook)
        if (ability >= 0 && ability < kBookRows) general->trainingBooks[ability] = books;
    general->ownSeids = date.ownSeid;
    general->fashionSeids = date.fashionSeid;
    general->servantMap = date.servantObj;
    general->servantSeids = date.servantSeid;
    general->openPassives = date.openPassive;
    general->equipPassives = date.equipPassive;
    general->jewels = date.jewelry;
}

void rebuild(HistoryActor* general) {
    general->InitFiveBaseAbility();
    general->SetDefaultGood(7, false);
    general->UpdateSkills(0);
}

} // namespace

// The list holds actor ids, one below the hero ids: hero 12 is stored as 11.
bool History::isOwnActor(int heroId) const {
    return std::any_of(ownHeroIndexList.begin(), ownHeroIndexList.end(),
                       [heroId](const auto& entry) { return entry.second + 1 == heroId; });
}

// Used as a set: the hero ids are the keys, each with the value 1.
std::map<int, int> History::getOwnHeroList() const {
    Ids heroes;
    for (const auto& [position, actorId] : ownHeroIndexList) heroes[actorId + 1] = 1;
    return heroes;
}

// Makes the general when he is first asked for and keeps him in actorMap, so later calls return
// the same one. A hero without a row in the tables gives null, which callers have to test.
HistoryActor* History::generalOf(int heroId) {
    const auto found = actorMap.find(heroId - 1);
    if (found != actorMap.end()) return found->second;
    if (!vxData->m_mDicHero[heroId - 1]) return nullptr;
    auto* general = new HistoryActor;
    actorMap[heroId - 1] = general;
    general->init(heroId - 1);
    return general;
}

// Only translates the server's record; the checks and all changes to the general happen in
// NewActorJoinOwn.
void History::initNetHeroElem(HeroElem* elem, bool join, int position, HistoryActor* actor, bool copy) {
    ActorJoinOwnDate date;
    date.setActorId(elem->HeroID);
    date.setLv(elem->lv);
    date.setSTLv(elem->STlv);
    date.setExp(elem->EXP);
    date.setJobID(elem->jobID);
    date.setHeroCE(elem->CE);
    date.setQuality(elem->quality);
    date.setGrade(elem->grade);
    date.setSoulBox(elem->soulBox);
    date.setCopyActorId(elem->CopyId);
    date.setFashionVisible(elem->fashionState);
    date.setGeneralType(elem->type);
    date.postId = elem->postID;
    date.ownSeid = elem->ownSeid;
    date.fashionSeid = elem->fashionSeid;
    date.servantObj = elem->servantObj;
    date.servantSeid = elem->servantSeid;
    date.trainBook = elem->trainBook;
    date.openPassive = elem->openPassive;
    date.equipPassive = elem->equipPassive;
    date.jewelry = elem->jewelry;
    date.gear = elem->gear;
    NewActorJoinOwn(&date, join, position, actor, copy);
}

void History::NewActorJoinOwn(ActorJoinOwnDate* date, bool join, int position, HistoryActor* actor, bool copy) {
    // A given actor goes before the id, so the data can be written into a general chosen by the
    // caller.
    HistoryActor* general = actor ? actor : generalOf(date->actorId);
    if (!general) {
        log("unknown general %d left out", date->actorId);
        return;
    }
    // Checked before any field is written, so a refused record leaves the general's data as it
    // was. Job 0 passes, because it means that no job was given.
    if (date->jobID > 0 && !vxData->m_mOccupationAttr[date->jobID - 1]) {
        log("general %d left out: unknown job %d", date->actorId, date->jobID);
        return;
    }
    if (date->copyActorId > 0) {
        general->sourceHeroId = static_cast<short>(date->copyActorId);
        general->setPvpCopyActorId(date->copyActorId);
        // Counts from 0 like the actor ids, while the two fields above keep the hero id: hero 12
        // gives 11 here.
        general->copyId = static_cast<short>(date->copyActorId - 1);
    }
    applyGrowth(general, *date);
    applySources(general, *date);
    // Level, job and effects have to be in place before this, since the abilities and skills are
    // set up again from the general's new state.
    rebuild(general);
    wearPlainGear(*general, date->gear);
    // Copies and displayed generals stop here and leave the roster untouched.
    if (!join) return;
    joinRoster(date->actorId, position);
    // A value of 0 keeps what was known before, and a negative one is stored as 0.
    if (!copy && date->heroCE != 0) heroCEMap[date->actorId] = std::max(date->heroCE, 0);
}

void History::joinRoster(int heroId, int position) {
    // The grade may have changed since he was entered, so he is taken out of every group first;
    // otherwise he could be listed under two.
    for (auto& [quality, heroes] : qualityIndex) heroes.erase(heroId);
    // Reads the grade that applyGrowth has just set. The general must be in actorMap under this
    // id.
    qualityIndex[actorMap[heroId - 1]->grade][heroId] = 1;
    // Someone already owned keeps his position, even if another one is given.
    if (isOwnActor(heroId)) return;
    // A negative position puts him at the end: with three entries he gets key 3.
    ownHeroIndexList[position >= 0 ? position : static_cast<int>(ownHeroIndexList.size())] = heroId - 1;
}

void History::setGeneralSeid(Json::Value result) {
    const Json::Value& info = jsonMember(result, "adminInfo");
    const auto apply = [this](const Json::Value& record) {
        // Generals not made yet are passed over here, not created.
        const auto found = actorMap.find(jsonCount(record, "heroID") - 1);
        if (found == actorMap.end()) return;
        HistoryActor* general = found->second;
        // Without a value in the record, the present one stays.
        general->setHeroCE(jsonCount(record, "CE", general->getHeroCE()));
        // A missing member keeps the effects, whereas an empty one clears them. The servant's
        // effects below are treated alike.
        if (const Json::Value& own = jsonMember(record, "ownSeid"); !own.isNull())
            general->ownSeids = jsonIdGroups(own);
        if (const Json::Value& lent = jsonMember(record, "servantSeid"); !lent.isNull())
            general->servantSeids = jsonIds(lent);
        general->UpdataGoodEffect(1);
    };
    if (info.isObject()) apply(info);
    if (info.isArray()) std::for_each(info.begin(), info.end(), apply);
}

void History::wearGoods(HistoryActor* general, const Json::Value& goods, int heroId) {
    if (!goods.isArray()) return;
    for (const Json::Value& value : goods) {
        GoodsElem record;
        record.loadJson(value);
        // The list covers a whole team, so only the goods of this hero are tried. The id is the
        // one in the records, which for a copy differs from the general's own.
        if (record.heroID == heroId && !wear(general, record))
            log("goods %d cannot be worn and are left out", record.goodID);
    }
}

bool History::wear(HistoryActor* general, GoodsElem& record) { return dress(*general, HistoryGoods(&record)); }

void History::initShowActorData(std::map<int, int> heroToDisplayId, Json::Value card) {
    campPostMap = jsonIds(jsonMember(card, "postInfo"));
    const Json::Value& heroes = jsonMember(card, "heroes");
    if (!heroes.isArray()) return;
    for (const Json::Value& record : heroes) {
        HeroElem elem;
        elem.loadJson(record);
        const int heroId = elem.HeroID;
        const auto shown = heroToDisplayId.find(heroId);
        HistoryActor* general = shown == heroToDisplayId.end() ? nullptr : generalOf(shown->second);
        if (!general) continue;
        elem.setHeroID(shown->second);
        elem.setCopyId(heroId);
        general->camp = kDisplayCamp;
        general->copiedInteriorLevels = jsonIdSet(jsonMember(card, "interiorArr"));
        general->outfitItems = jsonIds(jsonMember(record, "outfits"));
        initNetHeroElem(&elem, false, 0, general, true);
        wearGoods(general, jsonMember(card, "goods"), heroId);
        // Has to follow wearGoods, so that the effects take in the gear just put on.
        general->UpdataGoodEffect(1);
    }
}

std::map<int, int> History::getIntensiveBookGoodsId() {
    Ids books;
    for (int row = 0; row < kBookRows; ++row) {
        // Of several books with the same effect, the first in the map is taken. A row without any
        // is absent from the result, so callers cannot count on five entries.
        const IntMap& goods = vxData->m_mGoodsIdsByUeid[kFirstBookEffect + row];
        if (!goods.empty()) books[row] = goods.begin()->first;
    }
    return books;
}
