#pragma once

#include "ui/kit/ListLayer.h"

// One picture of the pedigree book.
struct HeroPedigreeData {
    int id = 0; // of its row in the pedigree table
    int imgId = 0;
    bool isOpen = false;
    std::map<int, bool> heroOwned; // its generals, by hero id
};

// The book of the generals' lines, a picture each. A tap opens the roster with the generals
// of that line to recruit; a line whose stage is not cleared yet can only be looked at.
class HeroPedigreeTableView : public ListLayer {
public:
    static HeroPedigreeTableView* create() { return createRef<HeroPedigreeTableView>(); }
    // Goes on by itself to the line of that general, and shows him.
    static HeroPedigreeTableView* create(int heroId) { return createRef<HeroPedigreeTableView>(heroId); }
    const char* className() const override { return "HeroPedigreeTableView"; }
    bool init() override { return init(0); }
    bool init(int heroId);

    void onEnter() override;
    // The roster has recruited.
    void ChildCloseLayer(int) override;

    // Null beyond the ends.
    const HeroPedigreeData* getDataElemByIndex(int index) const;

private:
    int itemCount() const override { return static_cast<int>(entries.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override { openRecruitView(index, 0); }

    void initElemData();
    void initShowElem();
    int entryOfTarget() const;
    void openRecruitView(int index, int focusedHeroId);

    int targetHeroId = 0;
    std::vector<HeroPedigreeData> entries;
};
