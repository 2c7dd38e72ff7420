// The trial tower's skill cards. A card is an effect of the effect table.
#pragma once

inline constexpr int kFullCardPool = 30;

// What the card dialogs report to their opener: key 0 holds one of these, the keys from 1 its values.
enum CardReport {
    kTakeOfferedCard = 1, // the key of the offer; the pool's card that gives way, or 0
    kResetCardPool = 2,   // the war cards to take along
    kGiveCardToSlot = 17, // the general's slot; the card
};
