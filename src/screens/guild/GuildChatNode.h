#pragma once

struct NetMessage;

// What the guild's chat knows of a member.
struct ChatMemberInfo {
    std::string playerCode, nickname;
    int vip = 0, position = 0;
};

// The guild's chat, a panel in its hall: what is said in the guild's room, and a box to join in.
class GuildChatNode : public Node {
public:
    static GuildChatNode* create(const Size& size) { return createRef<GuildChatNode>(size); }
    using Node::init;
    virtual bool init(const Size& size);

    // Asks for what was said before.
    void setGuildCode(const char* code);
    // As the guild's reply lists them.
    void setMembers(const Json::Value& list);
    // Null for somebody else.
    const ChatMemberInfo* getMemberInfo(const std::string& playerCode) const;

private:
    void initShow();
    void hear(NetMessage* message);
    Widget* createBubbleMsg(NetMessage* message);
    void addSender(Widget* header, const std::string& clientId);
    void doSend();

    std::string guildCode;
    std::map<std::string, ChatMemberInfo> members; // by player code
    ListView* list = nullptr;
    EditBox* box = nullptr;
};
