#pragma once

#include "data/ActivityTypes.h"
#include "model/PayAcSpecialData.h"

using PayActivityType = int; // one of ActivityType

// What the activity hub's list says of an activity.
struct PayAcData {
    int aid = 0; // its requests send it back
    int type = 0;
    std::string titleSTR;
    int64_t endTime = 0; // seconds
};

// The paid activities that keep data here: for each type what the hub's list says, and
// what its own reply says. The two come and go on their own.
class PayActivityDataModel {
public:
    static PayActivityDataModel* getInstance();
    PayActivityDataModel() = default;
    ~PayActivityDataModel();
    PayActivityDataModel(const PayActivityDataModel&) = delete;

    PayAcData* getAcDataByType(PayActivityType type);
    // Valid until the type is loaded again.
    PayAcSpecialData* getAcSpDataByType(PayActivityType type);

    void loadSingleBaseData(const Json::Value& entry);
    void loadJsonByType(PayActivityType type, Json::Value content);
    void forget(PayActivityType type); // it is no longer offered

private:
    static PayActivityDataModel* m_instance;

    std::map<PayActivityType, PayAcData> baseRecords;
    std::map<PayActivityType, PayAcSpecialData*> specialRecords; // owned
};
