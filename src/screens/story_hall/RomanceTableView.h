#pragma once

#include "ui/kit/ListLayer.h"

// Whom the scene's chapter asks for: position to hero id.
std::map<int, int> generalsForScene(int warId);
bool ownsAll(const std::map<int, int>& heroIds);

// A chapter as the list shows it.
struct RomanceShowData {
    static RomanceShowData of(const NetStory& chapter);

    int mapId = 0;
    bool isOpen = false;
    int speed = 0; // the share of its stages that are cleared, in percent
    // Of a locked one: the chapter to finish first, and the generals that it asks for.
    std::string mapConName;
    std::map<int, int> heroConMap;
};

// The story hall's list of chapters, as they stand when it opens.
class RomanceTableView : public ListLayer {
public:
    static RomanceTableView* create() { return createRef<RomanceTableView>(); }
    ~RomanceTableView() override;
    const char* className() const override { return "RomanceTableView"; }
    bool init() override;
    void onEnter() override;

    // Null beyond the list.
    const RomanceShowData* getShowElem(int index) const;
    // The chapter's screen takes the place of the list.
    void clickDispatch(int index);

private:
    int itemCount() const override { return static_cast<int>(showData.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override;
    void addArrows(Node* background);
    void clickArrowBack(float shift);

    std::vector<RomanceShowData> showData;
};
