#pragma once

#include "core/YxLayer.h"

class GuildChatNode;

// The hall of the player's own guild. It asks the server for whatever changes the guild itself; the screens
// above it report their player's choices here.
//
// They get the hall's data by copy: "nameS", "iBadge", "codeS", "noticeS", "iLv", "iExp", "iMemberNum",
// "iPosition", "conditionArr" (0 the lowest level, 2 the way of joining), "conditionNotice", "members", "guildVit".
class UnionMainLayer : public YxLayer {
public:
    static UnionMainLayer* create(const Json::Value& reply) { return createRef<UnionMainLayer>(reply); }
    static constexpr const char* kName = "UnionMainLayer"; // by which it is found among the open screens
    const char* className() const override { return "UnionMainLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& reply);

    // Asks for the guild as it is now, and goes on when the player still belongs to it. Else the hall closes, and
    // whatever he has opened above it.
    void lookAnew(std::function<void()> then = nullptr);

    // The badge chooser.
    void updateRTDate(int badge) override;
    // All others, by the report's "type"; the sender may be null.
    void childCallBack(Json::Value report, Node* sender) override;
    // "guildId", for the boss war.
    Json::Value getDelegateData(int) override;

private:
    void loadElemData(const Json::Value& reply);
    void initElemShow();
    void addInfo(Node* room);
    void addFunctions(Node* chatFrame);
    void showGuild();
    void manage();
    void changeGuild(const char* function, const NetForm& form);
    bool takeReload(const Json::Value& reply); // false when he has left the guild
    void closeWithRooms();
    void setNotice(const std::string& notice, Node* editor);
    void setCondition(const Json::Value& report);
    void takeVitality(const Json::Value& report);

    Json::Value hall = Json::objectValue;
    Sprite* iconSp = nullptr;
    Label *levelLab = nullptr, *expLab = nullptr, *numLab = nullptr, *guildVitLab = nullptr, *noticeLab = nullptr;
    GuildChatNode* chat = nullptr;
};
