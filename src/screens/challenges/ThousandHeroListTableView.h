#pragma once

#include "screens/challenges/ThousandActorElem.h"
#include "ui/kit/ListLayer.h"

// Who waits in a stage of the journey, ten to a page, with its boss and its rewards. A city
// opens it; its battle button opens the roster, under which it stays.
class ThousandHeroListTableView : public ListLayer {
public:
    // Null for a war that the tables lack.
    static ThousandHeroListTableView* create(int warId) { return createRef<ThousandHeroListTableView>(warId); }
    const char* className() const override { return "ThousandHeroListTableView"; }

    using ListLayer::init;
    bool init(int warId);
    // The tutorial presses the battle button.
    void childCallBack(Json::Value message) override;

private:
    int itemCount() const override;
    ListCell* makeCell() override;

    void addHeader(Node* frame);
    void addArrows(Node* frame);
    void addRewards(Node* frame);
    void addButtons(Node* frame);
    bool isStageOpen() const;
    void clickArrow(int pages);
    void clickBattleMenu();

    const NetWarInfo* war = nullptr;
    std::vector<ThousandActorElem> mHeroList;
};
