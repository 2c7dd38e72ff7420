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
    // What somebody wears or has been worked on is asked for.
    void agreeToLoss() {
        seconds(0.3f);
        if (Node* question = opened("DJPopLayer")) tapOn("sure", question);
        untilAnswered();
    }
    WorkshopPage* page() const { return workshop->getCurPage(); }
    WorkshopPane* pane() const { return page()->getCurPane(); }
    static HistoryGoods* treasure(const std::string& netId) { return findOwnedTreasure(netId).goods; }

    // In the middle of a test; he logs in again.
    void expectServerAgrees() {
        closeWorkshop();
        expectSameAtNextLogin();
        logInVeteran();
    }

    TreasureFunLayer* workshop = nullptr;
};
