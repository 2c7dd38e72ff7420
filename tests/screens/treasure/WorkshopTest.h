// The workshop on the veteran's account. He has a plain treasure of each kind, 200 of each
// material, and what kWorkshopStock in server/SamplePlayers.cpp lists.
#pragma once

#include "host/gallery/Workshop.h"
#include "model/HistoryGoods.h"
#include "screens/treasure_making/WorkshopPane.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"
#include "server/Treasures.h"
#include "tests/ServerTest.h"

class WorkshopTest : public virtual ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }
    void TearDown() override {
        fixRolls({});
        ServerTest::TearDown();
    }

    void openWorkshop(const WorkshopVisit& visit) {
        closeWorkshop();
        workshop = workshopAt(visit);
        openScreen(workshop);
        seconds(0.3f);
    }
    void closeWorkshop() {
        close("TreasureFunLayer");
        workshop = nullptr;
        untilAnswered();
    }
    // Without a frame in between, which on a slow machine would make it a long press.
    void tapMaterialAt(int index) {
        const Vec2 place = centreOf(find(Fmt("expElem%d", index)));
        director->getEventDispatcher()->touchBegan(0, place);
        release(place);
    }
    WorkshopPage* page() const { return workshop->getCurPage(); }
    WorkshopPane* pane() const { return page()->getCurPane(); }
    static HistoryGoods* treasure(const std::string& netId) { return findOwnedTreasure(netId).goods; }

    // Closes the workshop and logs in again: the server must send what the client has counted.
    void expectServerAgrees() {
        closeWorkshop();
        const auto counted = belongings();
        logInVeteran();
        const auto sent = belongings();
        std::vector<std::string> onlyCounted, onlySent;
        std::set_difference(counted.begin(), counted.end(), sent.begin(), sent.end(), std::back_inserter(onlyCounted));
        std::set_difference(sent.begin(), sent.end(), counted.begin(), counted.end(), std::back_inserter(onlySent));
        EXPECT_EQ(onlyCounted, onlySent);
    }

    TreasureFunLayer* workshop = nullptr;

private:
    static std::string describe(const HistoryGoods& item, int wearer) {
        std::string line = Fmt("%s: goods %d on %d, +%d, level %d and %d, broken %d, reset %d, power %d, random",
                               item.netId, item.goodsId, wearer, item.strengLv, item.treasureLv, item.treasureExp,
                               item.tatter, item.reworkedNum, item.getGoodCE());
        for (const int value : item.randomAttrs) line += Fmt(" %d", value);
        for (const auto& [level, effect] : item.strSeids) line += effect ? Fmt(", cast %d=%d", level, effect) : "";
        for (const auto& [level, effect] : item.enchantSeids)
            line += effect ? Fmt(", enchanted %d=%d", level, effect) : "";
        return line;
    }
    static std::set<std::string> belongings() {
        std::set<std::string> lines{Fmt("gold %d", history->getGold()), Fmt("silver %d", history->getMoney()),
                                    Fmt("jade seals %d", history->getJadeSeal()),
                                    Fmt("arena coins %d", history->getGoodsCount(kArenaCoin))};
        for (const auto& [goodsId, count] : history->consumableCounts)
            if (count != 0) lines.insert(Fmt("%d x %d", goodsId, count));
        for (const auto& [position, actorId] : history->ownHeroIndexList) lines.insert(Fmt("general %d", actorId + 1));
        for (const auto& [star, list] : ownedTreasuresByStar())
            for (const TreasureTransformData& entry : list)
                lines.insert(describe(*entry.getPtrGoods(), entry.getEquipmentActorId()));
        return lines;
    }
};
