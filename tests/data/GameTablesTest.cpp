// The store as the game fills it, from the sample game that ./test has built.
#include "core/ChessFile.h"
#include "tests/data/SampleTables.h"

namespace {

// Fills the store once for the whole suite and keeps what the loaders log meanwhile. The tests
// below share that store, so a value that one of them changes must be put back before the next one
// runs.
class GameTables : public SampleTables {
protected:
    // The sink is in place only while the base class loads the tables. Lines logged later, by the
    // tests themselves, don't reach log, so the check for silence judges the loading alone.
    static void SetUpTestSuite() {
        setLogSink([](const std::string& line) { log += line + "\n"; });
        SampleTables::SetUpTestSuite();
        setLogSink(nullptr);
    }

    static inline std::string log;
};

TEST_F(GameTables, LoadWithoutAFault) { EXPECT_EQ(log, ""); }

TEST_F(GameTables, EveryGeneralCanBePlayed) {
    // Without this check an empty table would pass, because the loop would have nothing to look
    // at.
    ASSERT_FALSE(vxData->m_mDicHero.empty());
    for (const auto& [id, hero] : vxData->m_mDicHero) {
        SCOPED_TRACE(hero->name);
        // The assertion after the lookup ends the test for a general without a job or class, since
        // the lines below go through both pointers.
        const OccupationAttr* job = vxData->m_mOccupationAttr[hero->job];
        ASSERT_TRUE(job && job->jobClass);
        EXPECT_TRUE(vxData->m_mHeroGrown[hero->qid][job->jobClass->cid]);
        EXPECT_TRUE(vxData->m_mHeroEvolution[job->jobClass->evolution_type][1]);
        EXPECT_TRUE(vxData->m_mHeroSkill[hero->skill]);
        EXPECT_GT(hero->hp, 0);
        // Attacks lose their power where two types have no entry.
        for (const auto& [other, _] : vxData->m_mHeroTypePk)
            EXPECT_EQ(getHeroPKHartnum(hero->hero_type, other).size(), 2u);
    }
}

TEST_F(GameTables, GeneralsGrowToTheTop) {
    constexpr int kOrdinary = 1, kExtended = 433;
    // An ordinary general stops one level short of a full step of 20, an extended one reaches it:
    // a quality cap of 5 would mean 99 and 100.
    EXPECT_EQ(vxData->getMaxHeroLv(kOrdinary), 20 * vxData->getMaxHeroQuality(kOrdinary) - 1) << "as the job card says";
    EXPECT_EQ(vxData->getMaxHeroLv(kExtended), 20 * vxData->getMaxHeroQuality(kExtended));
    int before = 0;
    for (int level = 1; level < vxData->getMaxHeroLv(kOrdinary); ++level) {
        // The call returns the row of the level after the one asked for, so the loop ends one
        // below the top. Starting from 0 also demands that the first cost is positive.
        const ActorGeneralExp next = vxData->getHeroGeneraExpData(kOrdinary, level);
        EXPECT_GT(next.exp, before) << "level " << next.lv;
        before = next.exp;
    }
}

TEST_F(GameTables, FormationsHaveAPlaceForEachGeneral) {
    int id = 0;
    for (const auto& [key, formation] : vxData->m_mPvpFormation) {
        // Keys must run 1, 2, 3 and so on without a gap.
        EXPECT_EQ(key, ++id); // pages count them
        EXPECT_EQ(formation->position.size(), 5u);
        EXPECT_EQ(formation->enemy_position.size(), 5u);
        // A set drops repeated cells, so five entries prove that no two generals share a place.
        std::set<std::pair<int, int>> cells;
        for (const auto& [_, cell] : formation->position) {
            cells.emplace(cell[0], cell[1]);
            EXPECT_TRUE(cell[0] >= 2 && cell[0] <= 6 && cell[1] >= 7 && cell[1] <= 11) << formation->name;
        }
        EXPECT_EQ(cells.size(), 5u) << formation->name;
    }
}

TEST_F(GameTables, PricesAreToldAsTheBuildSellsThem) {
    // At home the price is in hundredths and loses its fraction: 600 and 650 both give 6, and
    // haiwai_price plays no part. Overseas only haiwai_price counts and keeps two decimals: 1999
    // gives 19.99.
    const struct {
        bool overseas;
        int price, cents;
        const char *before, *after, *gift; // the currency's place
    } cases[] = {
        {false, 600, 99, "￥ 6", "6元", "￥6"},
        {false, 650, 99, "￥ 6", "6元", "￥6"},
        {true, 600, 99, "$ 0.99", "0.99美元", "$0.99"},
        {true, 600, 1999, "$ 19.99", "19.99美元", "$19.99"},
    };
    for (const auto& c : cases) {
        funConst->GoogleChannel = c.overseas;
        PurchaseData product;
        product.price = c.price;
        product.haiwai_price = c.cents;
        EXPECT_EQ(product.getPrePriceStr(), c.before);
        EXPECT_EQ(product.getFollowPriceStr(), c.after);
        EXPECT_EQ(product.getGiftPriceStr(), c.gift);
    }
    // The flag is global. The loop uses EXPECT and not ASSERT, so a failed case still gets here
    // and later tests see home prices.
    funConst->GoogleChannel = false;
}

// What tables name by number or path and no code names in full.
TEST_F(GameTables, FindTheirPictures) {
    const auto expectPicture = [](const std::string& path) {
        EXPECT_TRUE(FileUtils::getInstance()->isFileExist(getRespath(path.c_str(), 0, 1))) << path;
    };
    for (const auto& [id, item] : vxData->m_mGoodsItem)
        expectPicture("img/Items/" + std::to_string(item->image_id) + ".png");
    for (const auto& [id, effect] : vxData->m_mEnchantList)
        expectPicture("img/Seid/" + std::to_string(effect->img) + ".png");
    for (const auto& [type, steps] : vxData->m_mNetAchievement)
        for (const auto& [id, step] : steps) expectPicture("img/achievement/" + std::to_string(step->img) + ".png");

    // A std::function, because the lambda has to call itself by name. The descent ends at an entry
    // without "child", whose null value has nothing to iterate.
    const std::function<void(const Json::Value&)> expectMenu = [&](const Json::Value& entries) {
        for (const Json::Value& entry : entries) {
            for (const char* key : {"titleImg", "titleImg_select"})
                if (entry.isMember(key)) expectPicture(entry[key].asString());
            if (entry.isMember("help")) expectPicture("img_ui/help/" + entry["help"].asString() + ".png");
            expectMenu(entry["child"]);
        }
    };
    for (const Json::Value* menu :
         {&vxData->m_jTreasureMenu, &vxData->m_jStrengthenMenu, &vxData->m_jArtifactProtectMenu}) {
        // An empty menu would satisfy expectMenu without a single picture being looked for.
        EXPECT_FALSE(menu->empty());
        expectMenu(*menu);
    }
}

} // namespace
