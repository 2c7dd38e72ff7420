#pragma once

#include "core/YxLayer.h"

class PictureButton;

// Who may join the guild: freely or not, from which level on, and what the list of guilds says about it.
// The hall hears of all three together when the player confirms.
class SetJoinConditionLayer : public YxLayer {
public:
    static SetJoinConditionLayer* create(EventDelegate* opener, const Json::Value& guild) {
        return createRef<SetJoinConditionLayer>(opener, guild);
    }
    const char* className() const override { return "SetJoinConditionLayer"; }
    using YxLayer::init;
    bool init(EventDelegate* opener, const Json::Value& guildData);

    // The editor of the notice.
    void childCallBack(Json::Value report, Node* editor) override;

    // The levels are offered in steps of five; a lower one than the first stays as it is.
    static int stepOfLevel(int level);
    static int levelOfStep(int step);

private:
    void addJoinTypes(Sprite* panel);
    void addGuild(Sprite* panel, float top);
    void addLevel(Sprite* panel, float top);
    void addNotice(Sprite* frame, Sprite* panel);
    void clickAddTypeMenu(int type);
    void clickOperationMenu(int change);
    void showLevel();
    void clickConfirmMenu();

    Json::Value guild;
    Weak<EventDelegate> delegate;
    std::vector<PictureButton*> typeButtons;
    Slider* slider = nullptr;
    Label* levelLabel = nullptr;
    Label* noticeLabel = nullptr;
    int step = 0;
    int joinType = 0;
    std::string notice;
};
