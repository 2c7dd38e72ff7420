// Choosing the face and the frame of the player's card.
#include "screens/general_growth/FaceLayer.h"
#include "tests/ServerTest.h"
#include "ui/kit/Pictures.h"
#include "ui/kit/RoundFace.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

// Both tests go through the picker as a player does: tap a cell, press change, wait for the
// server. The helpers look the list up anew on every call, so they follow a picker that has been
// closed and opened again.
class AvatarPicker : public ServerTest {
protected:
    FaceTableView* list() { return dynamic_cast<FaceTableView*>(opened("FaceTableView")); }
    // The tap lands 50 units in from the cell's corner, so the picker must be open and the cell
    // must exist.
    void choose(int index) { tap(list()->cellOf(index)->convertToWorldSpace({50, 50})); }
    void change() {
        tapOn("change");
        ASSERT_TRUE(untilAnswered());
        EXPECT_FALSE(opened("FaceLayer"));
    }
    // Compares textures, not names or positions, so the picture is found wherever it hangs below
    // the root.
    static Node* shows(Node* root, const Sprite* like) {
        const Texture2D* wanted = like->getTexture();
        return findIf(root, [wanted](Node* node) {
            auto* sprite = dynamic_cast<Sprite*>(node);
            return sprite && sprite->getTexture() == wanted;
        });
    }
};

TEST_F(AvatarPicker, TheBarAndTheCardShowTheChoiceAndItLasts) {
    logInVeteran();
    Node* bar = uiAdd(container, TitleShowSprite::create(true, ""), {0, 540}, kAtTopLeft);
    frames();
    tap(shows(bar, uiPicture(faceFramePicture(1))));
    seconds(0.5f);
    Node* card = opened("PlayerLayer");
    ASSERT_TRUE(card);
    const auto openPicker = [&] {
        tap(findIf(card, [](Node* node) {
            auto* label = dynamic_cast<Label*>(node);
            return label && label->getString() == LL("ghtx");
        }));
        // A failed assertion leaves only this lambda; the test itself runs on.
        ASSERT_TRUE(list());
    };
    openPicker();
    choose(12);
    change();

    openPicker();
    EXPECT_EQ(list()->selectedIndex(), 12);
    choose(3); // dropped by the other tab
    tapOn("xk");
    choose(6);
    picture("avatar-frames");
    change();
    picture("avatar-card");
    for (Node* place : {card, bar}) {
        // Indices count from 0 and pictures from 1: cell 12 is face 13, cell 6 of the other tab is
        // frame 7.
        EXPECT_TRUE(shows(place, ITools::getInstance()->getSpriteWithPath("img/Face/13.png")));
        EXPECT_TRUE(shows(place, uiPicture(faceFramePicture(7))));
    }

    container->removeAllChildren();
    // Overwrites the client's copy, so the 13 and the 7 read below can only have come with the
    // login.
    history->playerInfo->setFaceID(1);
    history->playerInfo->setFaceCircleID(1);
    logInVeteran();
    EXPECT_EQ(history->playerInfo->getFaceID(), 13);
    EXPECT_EQ(history->playerInfo->getFaceCircleID(), 7);
}

TEST_F(AvatarPicker, WhatIsNotOwnedComesLastAndIsOnlyShown) {
    logIn();
    history->consumableCounts[5155] = 0; // the client alone believes in this frame
    openScreen(FaceLayer::create(nullptr));
    frames();
    choose(3);
    picture("avatar-missing");
    EXPECT_FALSE(isShown("change"));
    EXPECT_TRUE(says("拥有赵云后可用。"));

    tapOn("xk");
    // Frame 6 has moved up to index 1 behind the owned ones, and index 2 is already a frame that
    // is not owned.
    EXPECT_EQ(list()->getElemByIndex(1)->frameId, 6);
    EXPECT_FALSE(list()->getElemByIndex(2)->owned);
    choose(1);
    tapOn("change");
    ASSERT_TRUE(untilAnswered());
    // The server does not accept the frame, so the picker stays open and the former frame 1 is
    // kept.
    EXPECT_TRUE(opened("FaceLayer"));
    EXPECT_EQ(history->playerInfo->getFaceCircleID(), 1);

    CloudClient other = client();
    other.enter("stranger1", "路人");
    // Asks the server directly, without the picker's own check. Face 3 is accepted in the same
    // form, so the null for face 4 is about the face and not about the call.
    EXPECT_TRUE(other.call("updateFaceID", {{"gameToken", other.gameToken}, {"faceID", 4}}).result.isNull());
    EXPECT_FALSE(other.call("updateFaceID", {{"gameToken", other.gameToken}, {"faceID", 3}}).result.isNull());
}

} // namespace
