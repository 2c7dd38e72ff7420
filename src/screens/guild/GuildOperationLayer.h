#pragma once

#include "core/YxLayer.h"

// The leader's menu: badge, notice, conditions, dissolving. It asks the server for nothing; the hall
// that opened it hears of each choice, and of an editor's text or conditions, in childCallBack and
// updateRTDate.
class GuildOperationLayer : public YxLayer {
public:
    // guild: the hall's own data (UnionMainLayer.h).
    static GuildOperationLayer* create(EventDelegate* opener, const Json::Value& guild) {
        return createRef<GuildOperationLayer>(opener, guild);
    }
    const char* className() const override { return "GuildOperationLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* hall, const Json::Value& guildData);

    void SetPopLayerElement(Sprite* panel) override;
    void RunFunction(int answer) override;

private:
    void open(Layer* next);

    Weak<EventDelegate> opener;
    Json::Value guild;
};
