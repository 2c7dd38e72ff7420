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
// The free ones first.
void spendSweeps(int count);
// It has its stars, and was not played today.
bool isSweepable(int warId);
// "Chapter·stage".
std::string stageNameWithMap(int warId);

// The gift's state, balances, level and goods of a reply. Answers the goods, summed by id.
std::map<int, int> bookSweepRewards(const Json::Value& result, const char* place);

// Where the screens differ in taking a sweep's reply.
struct SweepManner {
    const char* place;    // where the tutorial hears that a level was reached
    bool marksNewPlayers; // on the rewards' pop-up
    bool offersAtOnce;    // else the screen asks for the first top-up offer when it closes
    bool takesGift;       // the state of the gift pack
};
// clang-format off
//                                        place               marks  offers gift
inline constexpr SweepManner
    kStageSelectionSweeps{"MainQuestLayer",   false, true,  true},
    kMainQuestSweeps     {"MainQuestLayer",   true,  false, true},
    kDailyPopUpSweeps    {"MainQuestLayer",   false, false, true},
    kDailyListSweeps     {"DailyBattleLayer", true,  false, false},
    kCountySweeps        {"CampaignLayer",    true,  false, false};
// clang-format on

// The reply's rewards are shown, the stages and the sweeps that they cost are booked, and
// then the screen redraws in `onBooked`.
void sendSweep(YxLayer* screen, int warId, const SweepManner& manner, std::function<void()> onBooked);
void sendBatchSweep(YxLayer* screen, const std::vector<int>& warIds, const SweepManner& manner,
                    std::function<void()> onBooked);
// Asks for the queue, and opens MainQuestSweepLayer for the screen. mode: 1 for hard.
void openIdleSweep(YxLayer* screen, int mode);

// Hands the first of the stages, as many as there are sweeps left, to the dialog's opener,
// or says that there are none.
void offerSweeps(std::vector<int> warIds, EventDelegate* opener, Node* dialog);
