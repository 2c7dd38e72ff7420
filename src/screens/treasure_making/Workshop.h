// What the panes of the workshop do alike: showing and checking prices, asking, and booking
// replies. The owned treasures are found in screens/items/TreasureTransformData.h.
#pragma once

#include "model/DataSetTool.h"

class HistoryGoods;
class TreasureBoxSprite;

// --- showing --------------------------------------------------------------

inline constexpr Color3B kEnoughColour{44, 186, 21}, kLackingColour{215, 20, 21}, kHintColour{253, 145, 4};
// Of the picture behind the heading of drawings and merging.
inline constexpr Vec2 kBannerPlace{283, 436};

// Null empties the slot.
void showInSlot(TreasureBoxSprite* slot, HistoryGoods* treasure);
// "owned/needed", green or red; what is owned counts in ten thousands from `foldedFrom` on.
// Answers whether it suffices.
inline constexpr int kUsuallyFolded = 10001, kNeverFolded = std::numeric_limits<int>::max();
bool showCost(Label* label, int goodsId, int needed, int foldedFrom = kUsuallyFolded);
bool showCost(Text* label, int goodsId, int needed);
// The help picture that the transform page's menu names for the function.
void openFunctionHelp(int function);

// --- paying ---------------------------------------------------------------

// Goods id to amount, balances too. Toasts the first that lacks: silver, gold, materials.
bool canPay(const std::map<int, int>& cost);
// The ticket that the player has switched on in the pane's ticket slot; 0 for none.
int usedTicket(DataSetType tickets);
// The silver that is left to pay with that ticket.
int priceWithTicket(DataSetType tickets, int silver);
// The plain dialog, with the price's icon when it has one. It closes when `confirmed`
// answers true, which is called only while the asker lives.
void askToSpend(Node* asker, const std::string& question, int goodsId, int amount, std::function<bool()> confirmed);
// Which of these treasures somebody wears or has been worked on, and that they will be gone: the dearest
// by name, the others by number. Empty when nobody would miss them.
std::string warningOfLoss(const std::vector<std::string>& netIds);
// Asks with that warning, and nothing without one, before treasures are used up. `confirmed` is called
// only while the asker lives.
void askToUseUp(Node* asker, const std::vector<std::string>& netIds, std::function<void()> confirmed);
// ["a","b"], for a request's kRawJson field.
std::string netIdListText(const std::vector<std::string>& netIds);

// --- replies --------------------------------------------------------------

struct WorkshopGains {
    std::vector<std::string> treasures;       // net ids, the newest first
    std::vector<std::pair<int, int>> counted; // goods id and amount, in the reply's order
};

// Books the balances, "goods" and "consume".
WorkshopGains bookReply(const Json::Value& result);
// The pop-up of what was made.
Layer* makeGainsPopUp(const WorkshopGains& gains, int function);
// Opens it, unless nothing was.
void showGains(const WorkshopGains& gains, int function);
// After a treasure has changed: the general who wears it, if any, gets its new effects.
void refreshWearer(const std::string& netId);
// Out of the bag, or off its wearer.
void removeTreasure(const std::string& netId);
