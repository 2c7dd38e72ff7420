// Sweeping, for every screen of stages: a stage that was won with three stars pays again
// without a battle.
#pragma once

#include "core/YxLayer.h"

inline constexpr int kStarsToSweep = 3;
// What SweepPromptLayer tells its opener.
enum SweepAnswer { kSweepDeclined = 0, kSweepConfirmed = 1 };

// Of those that the VIP level grants a day.
int freeSweepsLeft();
// With the tickets.
int sweepsLeft();
// It has its stars, and was not played today.
bool isSweepable(int warId);
// "Chapter·stage".
std::string stageNameWithMap(int warId);

// The gift's state, balances, level and goods of a reply. Answers the goods, summed by id.
std::map<int, int> bookSweepRewards(const Json::Value& result, const char* place);

// Where screens differ in taking a sweep's reply.
struct SweepManner {
    bool cornerImage = false;    // of the rewards' pop-up
    bool offersAtOnce = true;    // off: the screen asks for the first top-up offer when it closes
    std::vector<int> unlisted{}; // booked when a batch's reply names no stages
    bool takesGift = true;       // the state of the gift pack
};

// The reply's rewards are shown, the stages and the sweeps that they cost are booked, and
// then the screen redraws in `onBooked`. `place` tells the tutorial where a level was reached.
void sendSweep(YxLayer* screen, int warId, const char* place, std::function<void()> onBooked,
               const SweepManner& manner = {});
void sendBatchSweep(YxLayer* screen, const std::vector<int>& warIds, const char* place, std::function<void()> onBooked,
                    const SweepManner& manner = {});
// Asks for the queue, and opens MainQuestSweepLayer for the screen. mode: 1 for hard.
void openIdleSweep(YxLayer* screen, int mode);

// Hands the first of the stages, as many as there are sweeps left, to the dialog's opener,
// or says that there are none.
void offerSweeps(std::vector<int> warIds, EventDelegate* opener, Node* dialog);
