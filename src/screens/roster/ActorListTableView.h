// Placeholder
#pragma once

#include "core/YxLayer.h"

// One general of the roster's table.
class ActorListData {
public:
    void setSelected(int) {}
    void setDefensiveId(int) {}
};

// The roster's table of generals, which owns the team that is being picked.
class ActorListTableView : public YxLayer {
public:
    using Ids = std::map<int, int>;
    // Keys of the start data beside the filter's groups.
    static constexpr int kFilterOnKey = 100, kSortKey = 101;

    static ActorListTableView* create(int /*mode*/, EventDelegate*, std::map<int, Ids> /*initData*/, Ids /*collection*/,
                                      int /*param*/) {
        return createRef<ActorListTableView>();
    }
    ActorListTableView() : YxLayer(false) {}
    const char* className() const override { return "ActorListTableView"; }

    void reloadDataWithType(int /*mode*/, int /*param*/) {}
    void reloadData() {}
    void reloadKeepingPlace() {} // shows the entries again, and leaves the team alone
    void OnlyUpdateShow() {}
    void setCollectionById(int /*heroId*/) {}
    ActorListData* getElemData(int /*heroId*/) const { return nullptr; }
    void setSelectElem(int /*index*/, bool /*sound*/) {}
    void setDefensiveElem(int /*index*/, bool /*sound*/) {}
    void addHideActor(int /*heroId*/) {}
    void resetItemState() {}
    bool recruitActor(int /*heroId*/) { return true; }
    void sortActorByName(const std::string&) {}
};
