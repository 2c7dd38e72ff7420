// What an activity is, as "type" of the hubs' lists and of server_activities. The client shows a type by the panel that
// has signed in for it (screens/activity_hub/HubPanel.h), the server serves it by its rules (server/Activities.h).
#pragma once

namespace ActivityType {
enum {
    // The welfare hub's own pages. The server lists them without a type.
    signIn = -1,
    dailyScore = -2,
    wishPool = -3,

    firstTopUp = 1,
    topUps = 2,
    paidRows = 3,
    oneDeed = 4,
    severalDeeds = 5,
    loginDays = 6,
    giftCode = 7,
    exchange = 8,
    timedGift = 9,
    spendingWheel = 10, // turns are earned by spending elsewhere
    spendingRanking = 11,
    generalLevel = 12,
    luckyDraw = 13, // each draw is paid for
    box = 14,
    signInDays = 15,
    realName = 16,
    digging = 17,
    bounty = 18,
    phone = 19,
    discountShop = 20,
    tasks = 21,
    wishGift = 24,
    customGift = 26,
    topUpDays = 29,
    funds = 30,
    sevenLogins = 99,
    newPlayerPacks = 100,
    jackpot = 101, // a pool that is drawn empty

    // In no hub: the city has buttons for them.
    luckyWheel = 31,
    topUpRewards = 140,
    newPlayerWarGift = 201,
    newPlayerLoginGift = 202,
};
}
