#pragma once

#include "core/YxLayer.h"

// The tributes that the guild's members have paid in three days, the latest first.
class GuildRecordLayer : public YxLayer {
public:
    // result: of "guildTributeRecord".
    static GuildRecordLayer* create(const Json::Value& result) { return createRef<GuildRecordLayer>(result); }
    const char* className() const override { return "GuildRecordLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& result);

private:
    struct Tribute {
        std::string date, nickname;
        int level = 0;
    };
    void loadRecordData(const Json::Value& result);
    void initControl();
    void addRow(Node* content, const Tribute& tribute, float y);

    std::vector<Tribute> tributes; // the oldest first
};
