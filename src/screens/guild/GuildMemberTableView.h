#pragma once

#include "ui/kit/ListLayer.h"

// One member, as the server lists him.
struct GuildMemberData {
    std::string playerID, playerCode, nickname;
    int lv = 0;
    int position = 0; // 1 the leader to 4
    int vit = 0;      // what he has done for the guild today
    int64_t updatedAt = 0;
};
// Whether a comes before b: by position, then the higher level, then who was there last.
bool memberComp(const GuildMemberData& a, const GuildMemberData& b);
std::string guildPositionName(int position);

// The members of the player's guild. From here its leader appoints and expels, applications are answered,
// and everybody leaves. After a change it has the hall reload itself when it closes.
class GuildMemberTableView : public ListLayer {
public:
    // guild: the hall's data (UnionMainLayer.h).
    static GuildMemberTableView* create(const Json::Value& guild, Node* hall) {
        return createRef<GuildMemberTableView>(guild, hall);
    }
    const char* className() const override { return "GuildMemberTableView"; }
    using ListLayer::init;
    bool init(const Json::Value& guildData, Node* openedFrom);

    // "Appointment" of the dialog, "resetList" of the applications.
    void childCallBack(Json::Value report) override;
    void SetPopLayerElement(Sprite* panel) override;
    void RunFunction(int answer) override;

    const GuildMemberData& getDataByIndex(int index) const { return members.at(index); }

private:
    enum class Question { expel, leave };

    int itemCount() const override { return static_cast<int>(members.size()); }
    ListCell* makeCell() override;
    std::string itemId(int index) const override { return members.at(index).playerID; }
    void selectionChanged() override { showSelectedMember(); }

    void addSidePanel(Node* room);
    void addFooter(Node* footer);
    void showMemberCount();
    void loadMembers(const Json::Value& list);
    void showSelectedMember();
    const GuildMemberData* selectedMember() const;

    void openAppointment();
    void ask(Question wanted);
    void askForVitality(bool keepsPlace);
    void takeVitality(const Json::Value& result, bool keepsPlace);
    void takeOwnPosition();
    void change(const char* function, const NetForm& form, bool keepsPlace);
    void leave();
    void close();

    std::vector<GuildMemberData> members;
    Json::Value guild;
    Weak<Node> hall;
    Question question = Question::expel;
    std::string askedId; // whom the question, or the dialog, is about
    std::string askedName;
    bool isChanged = false;
    Label *memberName = nullptr, *positionName = nullptr, *memberCount = nullptr;
};
