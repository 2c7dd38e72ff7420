// What stands beside the list of the activity hub or the welfare hub. A panel shows the
// entry that it is told to; all that concerns the server goes through its host.
//
//     class TurntablePanel : public YxNode, public HubPanel {
//         bool init() override;
//         void refresh(ActiveElemData& entry, const HubState& state) override;
//         void claimed(int row, const Json::Value& result) override;
//     };
//     // in its source file:
//     const SignsInPanel<TurntablePanel> kPanel("TurntableCode",
//                                               {{kBothHubs, ActivityType::spendingWheel, kStatusRequest}});
//
// The panels lie with their features: `git grep 'ActivityType::jackpot' src/screens` finds the class that signs in for
// a type.
//
// A panel sends nothing itself, and books nothing: the hub has done so when `claimed` is called. Members of a reply
// that only its type has are read there. A type without a panel gets the list of rewards. Its gallery state opens the
// hub at the type (`hubAt`); server/Activities.h has the server's side.
//
// The pages of the paid offers (screens/paid_events/) have functions of their own on the server: they claim by
// themselves and book the replies. A page whose data stands in PayActivityDataModel is shown when that has been loaded,
// whoever has asked for it (`StateRequest::load`).
#pragma once

#include "screens/activity_hub/ActiveRows.h"

class GetNetDateTool;

// What is known of an entry beyond its record.
struct HubState {
    Json::Value result; // of the reply to the entry's request; null without one
    ActiveProgress progress;
    bool keepsPlace = false; // the same entry again: lists stay where the player scrolled them
};

// What a claim says beyond the row. At most one of them.
struct ClaimChoice {
    std::optional<int> goodID; // also a cell or a prize, where a type takes one
    std::optional<int> time;   // how often at once
    std::optional<std::vector<int>> idArr{};

    bool isMade() const { return goodID || time || idArr; }
};

// What a panel asks of the screen around it. All of it is about the shown entry; rows are
// named by their gid.
class PanelHost {
public:
    // Asks for choice chests first where the row has some and no choice is made yet. The
    // host books goods and costs, counts the claim, shows the goods, and then calls claimed().
    virtual void claim(int, const ClaimChoice& = {}) {}
    // Pays for the row, or opens the mall when nothing of the entry costs money. The entry
    // is asked for anew afterwards.
    virtual void buy(int) {}
    // A gift code.
    virtual void redeem(const std::string&) {}
    // What only this type asks. Goods that the reply brings are booked and shown as those of a
    // claim; then answered() is called.
    virtual void ask(const char*, const NetForm&) {}
    // Whether the entry has something to take: its red point.
    virtual void setClaimable(bool) {}
    // The entry's request again, whose reply ends in refresh().
    virtual void askState() {}
    // The first entry of that type; false when none is listed.
    virtual bool showEntry(int) { return false; }
    virtual void closeHub() {}
    virtual bool isWelfareHub() const { return false; }

protected:
    ~PanelHost() = default;
};

// The pop-up of received goods, unless the reply has brought none. It books nothing.
void showGoodsOf(const Json::Value& result);

class HubPanel {
public:
    virtual ~HubPanel() = default;

    // Before the panel is seen, whenever the entry is selected or asked for anew. Types that
    // share a panel, and several entries of one type, follow each other on it.
    virtual void refresh(ActiveElemData& entry, const HubState& state) = 0;
    // The server has granted a claim, and the goods are booked.
    virtual void claimed(int, const Json::Value&) {}
    // A code was accepted.
    virtual void redeemed() {}
    virtual void answered(const std::string&, const Json::Value&) {}
    // A draw shows its goods itself when it has come to rest, with showGoodsOf.
    virtual bool showsOwnGoods() const { return false; }

    void setHost(PanelHost* opener) { host = opener; }

protected:
    PanelHost* host = nullptr; // outlives the panel; set before refresh()
};

// What is asked before an entry is shown. Most say what they are about.
struct StateRequest {
    const char* function = nullptr; // null: it is shown at once
    bool namesActivity = false;
    bool bringsGoods = false; // which the hub books and shows before refresh()
    // In place of a function, for the types whose data stands in PayActivityDataModel: the request that
    // loads it. The entry is shown whenever the notice says that it has come, whoever has asked.
    void (GetNetDateTool::*load)() = nullptr;
    const char* loadedNotice = nullptr;
};
inline constexpr StateRequest kNoRequest, kStatusRequest{"getActivitiesStatu", true};

enum HubKinds { kActivityHub = 1, kWelfareHub = 2, kBothHubs = 3 };
inline constexpr int kAnyOtherType = 0;

// Which entries a panel shows, and what is asked for them.
struct PanelUse {
    HubKinds hubs;
    int type;
    StateRequest request;
};

struct PanelClass {
    struct Made {
        Node* node = nullptr;
        HubPanel* panel = nullptr;
    };
    std::string name; // of its node
    Made (*make)();
};

// Registers a panel before main(). The hub makes it when an entry first needs it.
class SignsInPanelClass {
public:
    SignsInPanelClass(PanelClass panel, std::initializer_list<PanelUse> uses);
};
template <class Panel>
class SignsInPanel : SignsInPanelClass {
public:
    SignsInPanel(const char* name, std::initializer_list<PanelUse> uses)
        : SignsInPanelClass({name,
                             [] {
                                 auto* panel = createRef<Panel>();
                                 return PanelClass::Made{panel, panel};
                             }},
                            uses) {}
};

struct PanelPlan {
    const PanelClass* panel = nullptr; // null: the type has none
    StateRequest request;
};
PanelPlan panelOfType(HubKinds hub, int type);
