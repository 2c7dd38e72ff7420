#pragma once

#include "screens/general_detail/ActorEffectData.h"
#include "ui/kit/ListLayer.h"

// A general's effects in three rows, one for each source. A tap on one of his own slots
// opens the chooser, a tap on any other effect describes it.
class ActorEffectTableView : public ListLayer {
public:
    // The delegate hears updateShow(0) when an effect was changed.
    static ActorEffectTableView* create(int actorId, EventDelegate* delegate, bool recruitPreview) {
        return createRef<ActorEffectTableView>(actorId, delegate, recruitPreview);
    }
    const char* className() const override { return "ActorEffectTableView"; }
    ActorEffectTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init(int actorId, EventDelegate* delegate, bool recruitPreview);

    void updateActorShow(int actorId, int openMode);
    bool getRecruitPreview() const { return recruitPreview; }
    void setRecruitPreview(bool on) { recruitPreview = on; }
    // The effects have changed.
    void RunFunction(int) override;

    const ActorEffectData& getRow(int index) const { return rows[index]; }
    void slotTapped(const ActorEffectData& row, int slot);

private:
    void initElemData();
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;

    int actorId = 0;
    int openMode = 0;
    bool recruitPreview = false;
    Weak<EventDelegate> delegate;
    std::vector<ActorEffectData> rows;
};
