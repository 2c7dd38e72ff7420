// Placeholder
#pragma once

// The guild's chat, a panel in its hall.
class GuildChatNode : public Node {
public:
    static GuildChatNode* create(const Size& size) {
        GuildChatNode* panel = createRef<GuildChatNode>();
        panel->setContentSize(size);
        return panel;
    }
    void setGuildCode(const char* /*code*/) {}
    void setMembers(const Json::Value& /*members*/) {}
};
