#pragma once

#include "ui/kit/ListLayer.h"

class PictureButton;

struct UnionElemData {
    void loadJson(const Json::Value& guild);

    std::string name, code, masterName, notice, conditionNotice;
    int badge = 0, lv = 0, memberNum = 0;
    int lowestLevel = 0, joinMode = 0; // of who wants to join
    bool apply = false;                // the player has applied
};

// The guilds that a player without one can join. He applies to one, looks for one by its code, or founds
// his own; as soon as he belongs to one, its hall takes the place of this list.
class UnionTableView : public ListLayer {
public:
    // guilds: the first batch.
    static UnionTableView* create(const Json::Value& guilds) { return createRef<UnionTableView>(guilds); }
    const char* className() const override { return "UnionTableView"; }
    ~UnionTableView() override;
    using ListLayer::init;
    bool init(const Json::Value& guilds);

    // The dialog of a founder: "name" and "badge".
    void childCallBack(Json::Value founding) override;
    const UnionElemData& getElemByIndex(int index) const { return rows.at(index); }

private:
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;
    std::string itemId(int index) const override { return rows.at(index).code; }
    void selectionChanged() override { showCondition(); }

    void initUnionData(const Json::Value& guilds);
    void initShowElem();
    void addConditionPanel(Node* room);
    void addFooter(Node* footer);
    void showCondition();
    int rowOf(const std::string& code) const; // kNoItem: not listed

    void clickSwitchGuild();
    void clickSelectGuildMenu();
    void search(const std::string& code);
    void apply();
    void showFound(const Json::Value& guild);
    void markApplied(const std::string& code);
    void openHall(const Json::Value& result);
    void lookForOwnGuild(const std::function<void()>& whenNone = nullptr);

    std::vector<UnionElemData> rows;
    std::set<std::string> appliedCodes; // also of guilds in other batches
    int page = 0;
    EditBox* codeBox = nullptr;
    Label* conditionLabel = nullptr;
    Label* levelLabel = nullptr;
    Label* modeLabel = nullptr;
    PictureButton* applyButton = nullptr;
};
