#pragma once

#include "ui/kit/ListLayer.h"

// What a picker offers.
enum PickerKind { kPicksItems = 0, kPicksStrategies = 1, kShowsStrategies = 2 };

// One item or strategy of a picker.
struct GoodAndSkillData {
    int id = 0;     // goods id or skill id
    int copied = 0; // 1: he has it only by imitating a neighbour
};

// The left half of a picker: items or strategies in rows of seven slots, one of them selected.
// The delegate hears every new selection by updateRTDate with a map of the keys below.
class GoodAndSkillList : public ListLayer {
public:
    enum ReportKey { kIdKey, kUsableKey, kCopiedKey };

    // Null for an index that it lacks.
    const GoodAndSkillData* getmyElemDataListByIndex(int index) const;
    // Selects that element.
    void getCellIndex(int index);
    void selectById(int id);
    void guideClick() { getCellIndex(itemCount() - 1); }
    int itemCount() const override { return static_cast<int>(elements.size()); }

    HistoryActor* getCurActor() const { return curActor; }
    int getCurMp() const;
    int getBaseMp() const;

protected:
    struct Look {
        Rect view;
        float slotWidth = 0;
        const char* itemFrame = nullptr;
        const char* itemOverlay = nullptr; // null: none
        const char* itemMark = nullptr;
        bool clicks = false;
    };

    GoodAndSkillList() : ListLayer(false) {}
    // In battle it lists for the current general, else for the one with that hero id.
    void initElemData(int listKind, int heroId);
    // Selects the first element, if there is one.
    void build(EventDelegate* listener, const Look& wanted);
    virtual bool isUsable(int id) const;

    int kind = kPicksItems;
    std::vector<GoodAndSkillData> elements;

private:
    friend class GoodAndSkillCell;

    void initSkillsData();
    void listenToSlots();
    ListCell* makeCell() override;
    void selectionChanged() override;

    Look slotLook;
    HistoryActor* curActor = nullptr;
    Weak<EventDelegate> delegate;
    int touchedSlot = kNoItem;
};
