#pragma once

#include "net/NetForm.h"

class HistoryActor;

// The detail screen is opened in a RosterMode, or in one of these.
inline constexpr int kPreviewDetails = 2;  // from an item, a shop or a reward
inline constexpr int kProfileDetails = 23; // from a player's card

// Whom the detail screen shows, and how. A request takes a copy along, so that its reply
// changes the general whom it was about.
struct ShownGeneral {
    int actorId = -1; // a hero id
    bool onlyCheck = false;
    int openMode = 0;

    HistoryActor& general() const;
    // Of the trial tower's generals: the player's general whom he stands for. Else null.
    HistoryActor* source() const;
    // He, then his source if he has one: most replies change both.
    std::vector<HistoryActor*> withSource() const;
    int targetHeroId() const; // by which the server knows him
    // He is lent or another player's: the pages offer nothing that would change him.
    bool isLocked() const;
    // Whether any outfit is on offer for him.
    bool hasOutfits() const;

    // Begins with "gameToken" and "heroID".
    NetForm form() const;
};
