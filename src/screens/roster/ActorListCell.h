#pragma once

#include "ui/kit/ListLayer.h"

class ActorListTableView;
class HistoryActor;
struct ActorListData;

// One general's card in the roster's table: his figure, name, cost and sort key, and the
// marks of what he is in this mode. Its node is named "general<hero id>".
class ActorListCell : public ListCell {
public:
    using ListCell::init;
    bool init(const ActorListTableView* owner);
    void show(int index) override;

private:
    void addTexts();
    void addMarks();
    Sprite* addStamp(const char* name, const char* picture);

    void showGeneral(const ActorListData& entry, HistoryActor& general, int mode);
    void showPlace(const ActorListData& entry, int mode);
    void showStamps(const ActorListData& entry, int mode);
    void showRole(int heroId, const HistoryActor& general);

    const ActorListTableView* m_pActorListTbv = nullptr;
    Node* card = nullptr;
    Sprite* groundSp = nullptr;
    Sprite* bgSp = nullptr; // the highlight
    Sprite* imgSp = nullptr;
    Label* nameLab = nullptr;
    Label* infoLab = nullptr;
    Label* costLab = nullptr;
    Sprite* collectionSp = nullptr;
    Sprite* disIndexBgSp = nullptr;
    Label* disIndexLab = nullptr;
    Sprite* isGreatSp = nullptr;

    Sprite* fixSp = nullptr;
    Sprite* avoidSp = nullptr;
    Sprite* recruitSp = nullptr;
    Sprite* deadSp = nullptr;
    Sprite* hadDefSp = nullptr;
    Sprite* showSp = nullptr;

    Sprite* selectedSp = nullptr;  // veils one who is taken
    Sprite* defensiveSp = nullptr; // says by whom
    Label* generalLab = nullptr;   // he could become a vice general
    Sprite* generalSp = nullptr;   // main or vice general
};
