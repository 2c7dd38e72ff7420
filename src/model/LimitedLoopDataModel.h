#pragma once

#include "model/AcSpecificData.h"

// The month event: a period with activities of many kinds, which the server configures in one reply, and which
// LimitedLoopLayer shows. Each reply replaces all of it, so a screen asks by `getData` whenever it needs its data, and
// keeps no pointer. An activity has its data class (model/Ac…Data) and its screen in the hub's table `kScreens`. One
// without data, or whose data says that it isn't playable, counts as not open. The five kinds of stages share one
// screen: a kind has its own `loadTab` over AcLevelData, and its panel over ActivityLevelChildNode. A new one is named
// in `makeData` here, in `kPanels` (ActivityLevelMainLayer.cpp), and in `kModes` (battle/flow/WayBack.cpp): without
// that, its battles lead back to the wrong page.
class LimitedLoopDataModel {
public:
    static LimitedLoopDataModel* getInstance();
    virtual ~LimitedLoopDataModel();

    virtual int getAcId() { return acId; }
    virtual void setAcId(int id) { acId = id; }
    virtual int getCoinGoodId() { return coinGoodId; }
    virtual void setCoinGoodId(int goodsId) { coinGoodId = goodsId; }
    virtual int getCoinNum() { return coinNum; }
    virtual void setCoinNum(int count) { coinNum = count; }
    virtual std::string getBgImgStr() { return bgImgStr; }
    virtual void setBgImgStr(std::string name) { bgImgStr = std::move(name); }
    virtual std::string getFgImgStr() { return fgImgStr; }
    virtual void setFgImgStr(std::string name) { fgImgStr = std::move(name); }
    virtual std::string getTitleImgStr() { return titleImgStr; }
    virtual void setTitleImgStr(std::string name) { titleImgStr = std::move(name); }
    virtual LimitedLoopAcType getShowBtn() { return showBtn; }
    virtual void setShowBtn(LimitedLoopAcType kind) { showBtn = kind; }

    void loadJson(const Json::Value& config);
    void resetData();
    void loadActivityCoinJson(const Json::Value& coin);
    // It runs now, and its screen has what it needs.
    bool isActivityOpen(LimitedLoopAcType kind) const;
    // Null when this month has none.
    template <class Data>
    Data* getData(LimitedLoopAcType kind) const {
        const auto found = acSpecificDataMap.find(kind);
        return found == acSpecificDataMap.end() ? nullptr : dynamic_cast<Data*>(found->second);
    }

    bool isOfToday = false; // else the city asks anew: a new day may have come during a battle
    float titlePosX = 0;    // from the middle of the hub
    float titlePosY = 0;
    std::map<LimitedLoopAcType, AcData> acDataMap;
    std::map<LimitedLoopAcType, AcSpecificData*> acSpecificDataMap; // owned; null for kinds of earlier months
    std::map<int, LimitedLoopAcType> acIdTypeMap;

private:
    void loadInfoData(const Json::Value& config);
    void loadAcData(const Json::Value& config);
    void loadAcSpeciaficData(const Json::Value& config);
    static AcSpecificData* loadAcSpecificDataList(const Json::Value& data, LimitedLoopAcType kind);

    int acId = 0;       // the event's requests send it
    int coinGoodId = 0; // 0 without a coin
    int coinNum = 0;
    std::string bgImgStr;
    std::string fgImgStr;
    std::string titleImgStr;
    LimitedLoopAcType showBtn = AC_NONE; // the hub opens its screen by itself
};
