#include "model/History.h"
#include "model/PlayerInfo.h"
#include "tests/ServerTest.h"

namespace {

TEST_F(ServerTest, BringsANewPlayerIntoTheGame) {
    logIn("诸葛孔明");
    EXPECT_EQ(history->playerInfo->getName(), "诸葛孔明");
    EXPECT_EQ(history->getMasterLv(), 1);
    EXPECT_GT(history->getMoney(), 0);
    EXPECT_EQ(history->getOwnHeroList().size(), 3u);
    EXPECT_GT(history->getGoodsNum(1), 0) << "gear";
    EXPECT_GT(history->getGoodsNum(5012), 0) << "counted goods";
}

} // namespace
