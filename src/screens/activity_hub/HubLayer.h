#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "ui/kit/ListLayer.h"

// What sets one hub apart from the other.
struct HubLook {
    HubKinds kind;
    const char* frame;
    Vec2 listPlace, panelPlace, closePlace; // the last one from the frame's upper right corner
};

// The base of the activity hub and the welfare hub: the entries at the left, and the panel of
// the selected one. It sends the requests of its panels and books the replies.
class HubLayer : public ListLayer, public PanelHost {
public:
    ~HubLayer() override;
    using ListLayer::init;
    void onEnter() override;

    // --- what panels ask ----------------------------------------------------
    void claim(int row, const ClaimChoice& choice = {}) override;
    void buy(int row) override;
    void redeem(const std::string& code) override;
    void ask(const char* function, const NetForm& form) override;
    void setClaimable(bool claimable) override;
    void askState() override;
    bool showEntry(int type) override;
    // The hub stays for a moment, until the screen that was asked for is there.
    void closeHub() override;
    bool isWelfareHub() const override { return look.kind == kWelfareHub; }

    // --- what answers the hub -------------------------------------------------
    // The choice for the chests of a row, each with its place.
    void connectingCallBack(std::map<int, int> chosen) override;
    void RunFunction(int payOutcome) override;
    // The mall has closed after a purchase.
    void updateShow(int) override { askAnew(); }
    using ListLayer::updateShow;

    // Beyond the list, nothing happens.
    void setClickElemByIndex(int index, bool keepsPlace);
    const ActiveElemData& getEntry(int index) const { return entries.at(index); }

protected:
    // Opens on the first entry. What no panel shows is left out.
    bool init(const HubLook& wanted, std::vector<ActiveElemData> listed);
    virtual void clickClose() = 0;
    // On a new day the hub opens anew, at the entry that was shown.
    void reopenWith(void (GetNetDateTool::*request)());
    // An entry is about to be shown, after its request if it has one.
    virtual void beforeShow(ActiveElemData&, const StateRequest&) {}

    ActiveElemData* shownEntry(); // null before the first
    Sprite* frame = nullptr;

private:
    int itemCount() const override { return static_cast<int>(entries.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override;

    void askAnew(); // after a payment or a purchase, which count for many entries
    void askRedPoints();
    void showEntryAt(int index);
    void showWhenLoaded(int index);
    const PanelClass::Made& panelOf(const PanelClass& wanted);
    void show(int index, const HubState& state);
    bool askForChests(int row);
    void sendClaim(int row, const ClaimChoice& choice);
    void book(int index, int row, const Json::Value& result);

    HubLook look{};
    std::vector<ActiveElemData> entries; // never grows once panels point into it
    std::map<const PanelClass*, PanelClass::Made> panels;
    HubPanel* shownPanel = nullptr;
    int rowOfChests = 0; // whose choice the player is making
};
