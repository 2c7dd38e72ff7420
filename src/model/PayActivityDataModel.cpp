#include "model/PayActivityDataModel.h"

#include "model/CustomGiftData.h"
#include "model/JsonFields.h"
#include "model/LuckyTurntableData.h"
#include "model/NewPlayerPopGiftData.h"
#include "model/TimeLimitedContinuousChargeData.h"
#include "model/TimeLimitedFundData.h"

PayActivityDataModel* PayActivityDataModel::m_instance = nullptr;

namespace {

PayAcSpecialData* makeRecord(PayActivityType type) {
    switch (type) {
    case ActivityType::customGift: return new CustomGiftData;
    case ActivityType::topUpDays: return new TimeLimitedContinuousChargeData;
    case ActivityType::funds: return new TimeLimitedFundData;
    case ActivityType::luckyWheel: return new LuckyTurntableData;
    case ActivityType::newPlayerWarGift: return new NewPlayerWarPopGiftData;
    case ActivityType::newPlayerLoginGift: return new NewPlayerLoginPopGiftData;
    default: return nullptr;
    }
}

} // namespace

PayActivityDataModel* PayActivityDataModel::getInstance() {
    if (!m_instance) m_instance = new PayActivityDataModel;
    return m_instance;
}

PayActivityDataModel::~PayActivityDataModel() {
    for (const auto& [type, record] : specialRecords) delete record;
}

PayAcData* PayActivityDataModel::getAcDataByType(PayActivityType type) {
    const auto found = baseRecords.find(type);
    return found == baseRecords.end() ? nullptr : &found->second;
}

PayAcSpecialData* PayActivityDataModel::getAcSpDataByType(PayActivityType type) {
    const auto found = specialRecords.find(type);
    return found == specialRecords.end() ? nullptr : found->second;
}

void PayActivityDataModel::loadSingleBaseData(const Json::Value& entry) {
    if (jsonMember(entry, "type").isNull()) return;
    PayAcData record;
    record.aid = jsonInt(entry, "aid");
    record.type = jsonInt(entry, "type");
    record.titleSTR = jsonText(entry, "titleSTR");
    record.endTime = jsonLong(entry, "timezone") / 1000;
    baseRecords[record.type] = record;
}

void PayActivityDataModel::forget(PayActivityType type) {
    const auto old = specialRecords.find(type);
    if (old == specialRecords.end()) return;
    old->second->resetData();
    delete old->second;
    specialRecords.erase(old);
}

void PayActivityDataModel::loadJsonByType(PayActivityType type, Json::Value content) {
    forget(type);
    PayAcSpecialData* record = makeRecord(type);
    if (!record) return;
    record->loadJson(content);
    specialRecords[type] = record;
}
