#include "tests/gallery/GalleryStates.h"

#include "core/Chess.h"

namespace {

using EveryState = GalleryStates;

TEST_P(EveryState, OpensWholeAndCloses) {
    for (std::string state : statesOfShare(GetParam())) {
        SCOPED_TRACE(state);
        relaunch();
        open(state);
        ASSERT_TRUE(waitEnds());
        pass(kernel->getCurrentScreen() ? 4 : 40);
        frames(2); // a text that has grown is drawn sharp once its size stays
        state[state.find('/')] = '-';
        picture("gallery-" + state);

        application->removeAllFunctionLayer();
        kernel->removeAllScreen();
        pass(3);
        ASSERT_TRUE(waitEnds());
        EXPECT_THAT(logged, testing::Each(testing::Not(testing::ContainsRegex("missing|damaged|Nothing was added"))));
        EXPECT_THAT(server->getUnserved(), testing::IsEmpty());
    }
}
INSTANTIATE_SHARES(EveryState);

using GalleryTabs = ServerTest;

TEST_F(GalleryTabs, APageTakesThePlaceOfTheFormer) {
    logInVeteran();
    openScreen(Gallery::create(""));
    frames();
    const std::string first = Gallery::pages().begin()->first, second = std::next(Gallery::pages().begin())->first;
    for (const auto& [shown, gone] : {std::pair(second, first), std::pair(first, second)}) {
        tap(find(shown + " tab"));
        frames();
        EXPECT_TRUE(find(shown + " page"));
        EXPECT_FALSE(find(gone + " page"));
    }
    EXPECT_FALSE(Gallery::create("NoSuchLayer"));
    EXPECT_FALSE(Gallery::create(first + "/99"));
}

} // namespace
