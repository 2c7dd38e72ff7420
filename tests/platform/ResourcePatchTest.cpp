#include "platform/ResourcePatch.h"
#include "core/Fmt.h"
#include "platform/AutoUpdateWorker.h"
#include "platform/Sha256.h"
#include "server/Secrets.h"
#include "server/UpdateFiles.h"
#include "tests/engine/TestFolder.h"
#include "tests/platform/JavaRecorder.h"

namespace {

// An installed patch and the archive of a newer one.
class ResourcePatchTest : public testing::Test {
protected:
    ResourcePatchTest() { UserDefault::getInstance()->reload(); }
    ~ResourcePatchTest() override { std::filesystem::remove_all(source.path); }

    static constexpr int kFormer = 3, kNew = 4;

    std::string archiveOf(const std::string& content) {
        source.write("word.txt", content);
        source.write("more.txt", std::string(50000, 'm'));
        const std::string archive = own / "1234.zip";
        own.write("1234.zip", *UpdateFiles(source.path).find("patch_1.zip"));
        return archive;
    }
    // What the game reads, and whether all of it is there.
    std::string word() const { return read("word.txt"); }
    bool isWhole() const { return read("more.txt").size() == 50000; }
    static int storedNumber() {
        UserDefault::getInstance()->reload();
        return ResourcePatch::getNumber();
    }

    TestFolder source;
    TestFolder own;

private:
    std::string read(const std::string& name) const {
        return FileUtils::getInstance()->getStringFromFile(own / ("patch_dir/GameResources/globalres/" + name));
    }
};

} // namespace

TEST(Sha256, MatchesAnotherMakersDigest) {
    for (const size_t length : {0u, 3u, 55u, 56u, 63u, 64u, 65u, 119u, 120u, 128u, 100000u}) {
        std::string text(length, 'x');
        for (size_t i = 0; i < length; ++i) text[i] = static_cast<char>(i * 31);
        TestFolder folder;
        folder.write("file", text);
        EXPECT_EQ(sha256OfFile(folder / "file"), sha256Hex(text)) << length;
        Sha256Context context;
        Sha256Initialise(&context);
        for (size_t at = 0; at < length; at += 7)
            Sha256Update(&context, text.data() + at, static_cast<uint32_t>(std::min<size_t>(7, length - at)));
        uint8_t digest[32];
        Sha256Finalise(&context, digest);
        EXPECT_EQ(Fmt("%02x", static_cast<int>(digest[31])), sha256Hex(text).substr(62)) << length;
    }
    EXPECT_EQ(sha256OfFile("/nowhere"), "");
}

// A kill between any two steps, with a patch and without, and on to a next update.
TEST_F(ResourcePatchTest, OneWholePatchIsThereAfterAnEndAtAnyStep) {
    const size_t steps = ResourcePatch::installation("", 1).size();
    for (const bool hadPatch : {true, false}) {
        for (size_t done = 0; done <= steps; ++done) {
            SCOPED_TRACE(Fmt("%d steps, former patch: %d", static_cast<int>(done), hadPatch));
            ResourcePatch::wipe();
            ASSERT_TRUE(!hadPatch || ResourcePatch::install(archiveOf("former"), kFormer));
            const std::vector<ResourcePatch::Step> installation = ResourcePatch::installation(archiveOf("new"), kNew);
            for (size_t i = 0; i < done; ++i) ASSERT_TRUE(installation[i]()) << i;

            UserDefault::getInstance()->reload();
            ResourcePatch::recover();
            const int number = storedNumber();
            EXPECT_TRUE(number == kNew || number == (hadPatch ? kFormer : 0)) << number;
            EXPECT_EQ(word(), number == kNew ? "new" : number == kFormer ? "former" : "");
            EXPECT_EQ(isWhole(), number > 0);
            EXPECT_FALSE(std::filesystem::exists(own / "test_dir"));
            EXPECT_TRUE(done < steps || number == kNew);
            EXPECT_TRUE(ResourcePatch::install(archiveOf("next"), kNew + 1));
            EXPECT_EQ(word(), "next");
        }
    }
}

TEST_F(ResourcePatchTest, AFailureLeavesTheFormerPatch) {
    ASSERT_TRUE(ResourcePatch::install(archiveOf("former"), kFormer));
    own.write("1234.zip", "no archive");
    EXPECT_FALSE(ResourcePatch::install(own / "1234.zip", kNew));
    EXPECT_EQ(word(), "former");
    const std::string archive = archiveOf("new");
    own.write("test_dir", "in the way"); // as a disk that takes no more
    EXPECT_FALSE(ResourcePatch::install(archive, kNew));
    EXPECT_EQ(word(), "former");
    EXPECT_EQ(storedNumber(), kFormer);
}

TEST_F(ResourcePatchTest, HalfAPatchAsideIsNeverTaken) {
    std::filesystem::create_directories(own / "test_dir/new/GameResources/globalres");
    own.write("test_dir/new/GameResources/globalres/word.txt", "half");
    ResourcePatch::recover();
    EXPECT_EQ(word(), "");
    EXPECT_EQ(storedNumber(), 0);
}

TEST_F(ResourcePatchTest, APatchGoesWithTheVersionThatItWasMadeFor) {
    ASSERT_TRUE(ResourcePatch::install(archiveOf("former"), kFormer));
    const RefPtr<AutoUpdateWorker> worker(AutoUpdateWorker::create());
    UserDefault::getInstance()->setStringForKey("last_package_version", Application::getVersion());
    worker->tryDelete();
    EXPECT_EQ(word(), "former");
    UserDefault::getInstance()->setStringForKey("last_package_version", "0.9");
    worker->tryDelete();
    EXPECT_EQ(word(), "");
    EXPECT_EQ(storedNumber(), 0);
    EXPECT_EQ(UserDefault::getInstance()->getStringForKey("last_package_version"), Application::getVersion());

    // On a phone the package tells its version.
    ASSERT_TRUE(ResourcePatch::install(archiveOf("former"), kFormer));
    JavaRecorder java({"VxGame"});
    java.answer = std::string("2.0");
    worker->tryDelete();
    EXPECT_EQ(word(), "");
    ASSERT_TRUE(ResourcePatch::install(archiveOf("new"), kNew));
    worker->tryDelete();
    EXPECT_EQ(word(), "new");
}
