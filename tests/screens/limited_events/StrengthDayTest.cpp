/*
 * Checks that a login on the day kStrengthDay announces it once and brings its odds, and that its
 * flag falls only with a login on another day.
 */
#include "server/StrengthDay.h"
#include "model/PlayerInfo.h"
#include "tests/ServerTest.h"

namespace {

class StrengthDay : public ServerTest {};

} // namespace

TEST_F(StrengthDay, IsAnnouncedOnceWithTheOddsThatHoldUntilTheNextLogin) {
    while (weekdayOf(options.clock->now()) != kStrengthDay) options.clock->advance(kDay);
    logInVeteran();
    // Read again after the later logins, so they have to fill this same object.
    const PlayerInfo& player = *history->playerInfo;
    EXPECT_TRUE(player.strengthDay);
    EXPECT_EQ(player.strengthDayPop, 1);
    EXPECT_EQ(player.strengthDayMap.at(9), 10);
    EXPECT_EQ(player.strengthDayMap.at(10), 8);
    logInVeteran();
    EXPECT_EQ(player.strengthDayPop, 0);
    EXPECT_TRUE(player.strengthDay);
    options.clock->advance(kDay);
    logInVeteran();
    EXPECT_FALSE(player.strengthDay);
}
