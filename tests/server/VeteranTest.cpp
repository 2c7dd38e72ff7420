#include "server/Veteran.h"

#include "model/GuideDataModel.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/PassInfoTool.h"
#include "net/NetPromptTool.h"
#include "tests/ServerTest.h"

namespace {

using Veteran = ServerTest;

TEST_F(Veteran, HasComeFarAndHasStagesLeft) {
    logInVeteran();
    for (const auto& [position, feature] : vxData->m_mOpenLevelList)
        EXPECT_GE(history->getMasterLv(), feature->openlevel) << feature->name;
    EXPECT_GE(history->getOwnHeroList().size(), 25u);
    EXPECT_TRUE(history->actorMap[0]->equipSlots[0]->isTreasure());
    EXPECT_GT(history->bagGoods.size(), 100);
    const PassInfoTool* stages = PassInfoTool::getInstance();
    EXPECT_TRUE(stages->isMapPassWar(1));
    EXPECT_TRUE(stages->isWarOpen(201));
    EXPECT_FALSE(stages->isWarOpen(202));
}

TEST_F(Veteran, GoesStraightToHisCity) {
    enterVeteransCity();
    ASSERT_TRUE(until([&] { return find("Main_name") != nullptr; }));
    ASSERT_TRUE(until([] { return HttpClient::getInstance()->getOpenRequests() == 0; }));
    frames(60);
    EXPECT_EQ(server->getUnserved(), std::set<std::string>());
    picture("veteran_city");
    EXPECT_FALSE(GuideDataModel::getInstance()->isPlayingGuide());
    NetPromptTool::getInstance()->StopGetNetPrompt();
}

TEST_F(Veteran, IsUnknownToAPlayersServer) {
    options.admitsVeteran = false;
    restartServer();
    EXPECT_EQ(client().call("veteranLogin", {{"serverID", 1}}).body["code"], 666);
}

} // namespace
