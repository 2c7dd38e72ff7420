#pragma once

#include <map>
#include <string>
#include <vector>

#include <json/json.h>

#include "engine/Layer.h"
#include "engine/Sprite.h"

// How older dialogs, panels and services talk back to whoever opened them; new ones take
// a std::function. An opener
// passes itself on and overrides the few operations that it cares about; every
// overload is an operation of its own. Openers may close before their dialogs, so
// whoever keeps one for later keeps a Weak<EventDelegate>.
class EventDelegate : public engine::Tracked {
public:
    // --- something changed: refresh ---------------------------------------
    virtual void updateState() {}
    virtual void updateShow(int) {}
    virtual void updateShow(int, int) {}
    virtual void wield(int) {}
    virtual void closeLayer(engine::Ref*) {}
    virtual void UpdateEquipment(int) {}
    virtual void createPop(int) {}
    virtual void addLayerChild(engine::Layer*) {}
    virtual void updateRTDate(int) {}
    virtual void updateRTDate(int, int) {}
    virtual void updateRTDate(int, int, int) {}
    virtual void updateRTDate(std::string) {}
    virtual void updateRTDate(std::map<int, int>) {}
    virtual void updateRTDate(int, std::map<int, int>) {}
    virtual void updateRTDate(std::vector<int>*, engine::Node*) {}
    virtual void updateRTDate(std::map<int, std::map<int, int>>) {}

    // --- answers of dialogs -----------------------------------------------
    // The payment flow sends -1 when a purchase failed or was cancelled.
    virtual void RunFunction(int) {}
    virtual void callBackListClick(int) {}
    virtual void callBackConfirm() {}
    virtual void callBackCancel() {}
    virtual void ChildCloseLayer(int) {}

    // --- questions to the opener ------------------------------------------
    virtual std::string GetElem(int) { return {}; }
    virtual int GetElemInt(int) { return 0; }
    virtual int GetOrSetDate(int, bool) { return 0; }

    virtual void SetPopLayerElement(engine::Sprite*) {}
    virtual void updateParentShow() {}
    virtual void SendNetDateResult(bool, Json::Value, int) {}
    virtual void updateMoneyShow() {}
    // The balance of that name changed; sent by the game state to its listeners.
    virtual void updateMoneyShow(std::string) {}
    virtual void RemoveAllParentLayer() {}
    virtual void ResetBattleScreenState() {}
    virtual void previousItem() {}
    virtual void nextItem() {}
    virtual void updateRTDate(std::map<int, std::string>) {}

    // --- requests made for the opener -------------------------------------
    virtual void onHttpReqSucceed(int, Json::Value) {}
    virtual void connectingCallBack(int) {}
    virtual void connectingCallBack(std::map<int, int>) {}

    virtual void dispatchActor(int, int) {}
    virtual void popLayerCallBack(int, int) {}
    virtual void popLayerCallBackAndChildNode(int, int, engine::Node*) {}
    virtual void elemCallBack(engine::Ref*) {}
    virtual void activeAction(int, int, int) {}
    virtual void childTouchPenetration(engine::Touch*, int) {}
    virtual void childCallBack(Json::Value) {}
    virtual void childCallBack(Json::Value, engine::Node*) {}
    virtual Json::Value getDelegateData(int) { return {}; }
    virtual void updateTCData(int, int, std::map<int, std::map<int, int>>) {}

protected:
    // Never deleted through this interface.
    ~EventDelegate() = default;
};
