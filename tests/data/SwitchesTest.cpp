/*
 * Checks how switches and constants reach the game from JSON files. A test ships the text of a
 * file into the game root that GameFiles provides, then calls loadConfig() on a fresh object and
 * compares its members. Values of the wrong kind count as absent and later list elements override
 * earlier ones, whereas an unusable function.txt ends the process. The constants also fill part of
 * the global store vxData, so the test for them starts with a new one.
 */
#include "data/ChessData.h"
#include "data/ModConst.h"
#include "data/TurnUrlList.h"
#include "tests/core/GameFiles.h"

namespace {

class Switches : public GameFiles {
protected:
    FunctionConst load(const std::string& text) const {
        // The file has to be in place before loadConfig() looks for it. Returning by value lets a
        // test query the result in one expression.
        ship("function.txt", text);
        FunctionConst switches;
        switches.loadConfig();
        return switches;
    }
};

} // namespace

TEST_F(Switches, AnEmptyFileLeavesTheDefaults) {
    const FunctionConst switches = load("{}");
    EXPECT_TRUE(switches.GamePath.isEmpty());
    EXPECT_FALSE(switches.EncryptResource || switches.YijieChannel || switches.GoogleChannel);
    EXPECT_EQ(switches.getChannelId(), "");
}

TEST_F(Switches, OnlyValuesOfTheRightKindCount) {
    // Neither the text "true" nor the number 1 turns a switch on; only a JSON boolean does. The
    // number 5 is likewise no path.
    const FunctionConst switches = load(R"({"EncryptResource": "true", "ShowFrame": true, "GamePath": 5,
                                            "PackageName": "a.b", "UCChannel": 1})");
    EXPECT_FALSE(switches.EncryptResource);
    EXPECT_TRUE(switches.ShowFrame);
    EXPECT_TRUE(switches.GamePath.isEmpty());
    EXPECT_EQ(switches.PackageName, "a.b");
    EXPECT_FALSE(switches.UCChannel);
}

TEST_F(Switches, SomeChannelsImplyOthers) {
    // The file says false for YijieChannel, yet the implied value wins.
    for (const char* channel : {"DouyinChannel", "QuickChannel", "MiChannel"})
        EXPECT_TRUE(load(std::string("{\"") + channel + "\": true, \"YijieChannel\": false}").YijieChannel);
    EXPECT_FALSE(load(R"({"XiaoqiChannel": true})").YijieChannel);
    // The channel's own id goes before the "own" in the file, and XiaoqiChannel takes the TT off
    // its end.
    EXPECT_EQ(load(R"({"TresholmChannel": true, "TalkingDataChannelId": "own"})").getChannelId(), "TRESHOLMTT");
    EXPECT_EQ(load(R"({"TresholmChannel": true, "XiaoqiChannel": true})").getChannelId(), "TRESHOLM");
    EXPECT_EQ(load(R"({"TalkingDataChannelId": "own"})").getChannelId(), "own");
}

TEST_F(Switches, TheGameDoesNotStartWithoutThem) {
    // In this style the child process runs the test anew from its start instead of going on from a
    // fork, which matters once threads exist.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(FunctionConst().loadConfig(), testing::ExitedWithCode(1), "function.txt");
    EXPECT_EXIT(load("no json"), testing::ExitedWithCode(1), "function.txt");
}

TEST_F(Switches, ConstantsComeFromFourFiles) {
    // A new store holds no address or channel of an earlier load.
    delete vxData;
    vxData = new ChessData;
    ModConst constants;
    constants.loadConfig();
    EXPECT_TRUE(constants.GuideSwitch);
    EXPECT_EQ(constants.ServiceSign, "guanfu");

    // Both elements act on one object in turn. The second lacks isgfj and so clears it, but
    // IsTestService survives the same lack; its ServiceSign is a number, so "one" stays.
    ship("game/json/const.json", R"([{"isgfj": true, "ServiceSign": "one", "IsTestService": true},
                                     {"ServiceSign": 2, "GENERAL_EQUIPMENT_DEFAULT_LEVEL": 20, "GuideSwitch": false}])");
    ship("game/json/constTouristOpen.json", "broken");
    ship("game/json/newConst.json", R"([{"newUrl": "https://a.example"}])");
    // The second row for "p" replaces the whole record rather than merging, which is why the name
    // "n" is gone at the end.
    ship("game/json/channelIdlist.json", R"([{"packageName": "p", "name": "n", "channel": "first"},
                                             {"packageName": "p", "channel": "second"}])");
    constants.loadConfig();
    EXPECT_FALSE(constants.isgfj) << "an element without it switches it off";
    EXPECT_TRUE(constants.IsTestService);
    EXPECT_FALSE(constants.GuideSwitch || constants.TouristOpen);
    EXPECT_EQ(constants.ServiceSign, "one");
    EXPECT_EQ(constants.GENERAL_EQUIPMENT_DEFAULT_LEVEL, 20);
    EXPECT_EQ(vxData->m_sNewUrl, "https://a.example");
    ASSERT_NE(vxData->m_mChannelList["p"], nullptr);
    EXPECT_EQ(vxData->m_mChannelList["p"]->channel, "second");
    EXPECT_EQ(vxData->m_mChannelList["p"]->name, "");
}

TEST_F(Switches, ShopAddressesAreKeptByChannel) {
    // Row three overwrites "1" with "3" under "a"; the row whose id is a number adds no entry.
    ship("game/json/url.json",
         R"([{"id": "a", "url": "1"}, {"id": "b", "url": "2"}, {"id": "a", "url": "3"}, {"id": 4}])");
    TurnUrlList list;
    list.loadConfig();
    EXPECT_EQ(list.urls, (std::map<std::string, std::string>{{"a", "3"}, {"b", "2"}}));
}
