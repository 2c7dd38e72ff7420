#include "core/GameSettings.h"
#include "net/ServerTool.h"
#include "platform/AutoUpdateScene.h"
#include "screens/login/AntiAddictionLayer.h"
#include "screens/login/SysLogoLayer.h"
#include "server/UpdateFiles.h"
#include "tests/engine/TestServer.h"
#include "tests/screens/login/LoginScreenTest.h"
#include "ui/dialogs/PopLayer.h"

namespace {

constexpr const char* kPatched = "globalres/special_effect/logo_verse.png";

// The start of the game, from its first picture to the login.
class UpdateTest : public LoginScreenTest {
protected:
    void SetUp() override {
        LoginScreenTest::SetUp();
        UserDefault::getInstance()->reload();
    }

    void openUpdate() { application->AddFunctionLayer(AutoUpdateScene::create()); }
    void set(const char* setting, const std::string& value) { GameSettings::getInstance().set(setting, value); }
    static bool isPatched() {
        return FileUtils::getInstance()->fullPathForFilename(kPatched).find("/patch_dir/") != std::string::npos;
    }
    static std::string statusText(Node* root) {
        for (Node* child : root->getChildren())
            if (auto* text = dynamic_cast<Label*>(child); text && text->isVisible()) return text->getString();
        return "";
    }
};

// What a check made of a reply.
class Listener : public AutoUpdateWorkerDelegate {
public:
    void checkUpdateCB(int value) override { result = value; }
    void updateProgressingCB(float) override {}
    void updateResultCB(bool) override {}
    std::optional<int> result;
};

} // namespace

TEST_F(UpdateTest, TheAdviceMakesRoomForTheUpdateAfterFourSeconds) {
    application->AddFunctionLayer(AntiAddictionLayer::create());
    seconds(1);
    picture("start-advice");
    tap(Vec2(480, 270));
    int shownFrames = 62;
    for (; shown<AntiAddictionLayer>() && shownFrames < 300; ++shownFrames) frames();
    EXPECT_NEAR(shownFrames, 240, 2);
    EXPECT_TRUE(shown<AutoUpdateScene>());
}

TEST_F(UpdateTest, ANewPatchComesOnceAndTheLoginFollows) {
    options.patchMilliseconds = 800;
    restartServer();
    ServerTool::getInstance()->initData(parseJson(R"([{"id": 999, "appId": "as Java found it"}])"));
    openUpdate();
    EXPECT_EQ(statusText(shown<AutoUpdateScene>()), "");
    ASSERT_TRUE(until([&] { return shown<AutoUpdateScene>()->getLodingPercent() > 50; }));
    EXPECT_EQ(statusText(shown<AutoUpdateScene>()).find("正在更新资源("), 0u);
    picture("start-update");
    ASSERT_TRUE(opens<SysLogoLayer>());
    EXPECT_FALSE(shown<AutoUpdateScene>());
    EXPECT_TRUE(isPatched());
    EXPECT_EQ(history->patchNumber, 1);
    EXPECT_EQ(ServerTool::getInstance()->getId(999), "vxgame-account");

    application->removeAllFunctionLayer();
    openUpdate();
    std::string said;
    ASSERT_TRUE(until([&] {
        if (shown<AutoUpdateScene>()) said += statusText(shown<AutoUpdateScene>());
        return shown<SysLogoLayer>() != nullptr;
    }));
    EXPECT_EQ(said, "");
    EXPECT_EQ(history->patchNumber, 1);
}

TEST_F(UpdateTest, WithoutTheServerTheGameGoesOn) {
    for (const char* address : {"http://127.0.0.1:1/checkupdate", "http://updates.example/checkupdate", ""}) {
        set("updateCheck", address);
        application->removeAllFunctionLayer();
        openUpdate();
        ASSERT_TRUE(opens<SysLogoLayer>()) << address;
        EXPECT_FALSE(isPatched());
    }
}

// Refused, forged, and cut off in the middle; at last it comes.
TEST_F(UpdateTest, AFailedUpdateIsTriedAgain) {
    const std::string archive = *UpdateFiles(options.patch).find("patch_1.zip");
    const std::string whole = httpReply(archive);
    const std::string replies[] = {httpReply("", 404), httpReply("another archive"), whole.substr(0, whole.size() / 2),
                                   whole};
    std::atomic<size_t> tries = 0;
    TestServer files([&](Peer& peer) {
        if (!peer.readRequest().empty()) peer.write(replies[std::min<size_t>(tries++, 3)]);
    });
    set("patchFiles", files.url("http"));
    openUpdate();
    for (int failed = 1; failed <= 3; ++failed) {
        ASSERT_TRUE(opens<PopLayer>()) << failed;
        EXPECT_FALSE(isPatched());
        if (failed == 1) picture("start-update-failed");
        tap(Vec2(480, 270 - 165 + 47));
        ASSERT_FALSE(shown<PopLayer>());
    }
    ASSERT_TRUE(opens<SysLogoLayer>());
    EXPECT_EQ(tries, 4u);
    EXPECT_TRUE(isPatched());
}

TEST_F(UpdateTest, OnlyAWholeOfferOfANewerPatchCounts) {
    const std::string offer = R"("file_2":"a.zip","size_2":500,"sha256_2":"00")";
    const std::pair<std::string, int> cases[] = {
        {R"({"status":101})", 0},
        {R"({"status":100,"patch_version":7,)" + offer + "}", 500},
        {R"({"status":100.0,"patch_version":7,)" + offer + "}", 500},
        {R"({"status":100,"patch_version":6,)" + offer + "}", 0},
        {R"({"status":100,"patch_version":"7",)" + offer + "}", -1},
        {R"({"status":100,"patch_version":7,"file_2":"a.zip","size_2":500,"sha256_2":5})", -1},
        {R"({"status":100,"patch_version":7,"file_2":"a.zip","size_2":0,"sha256_2":"00"})", 0},
        {R"({"status":"100"})", -1},
        {R"({"status":102})", -1},
        {"null", -1},
        {"[" + std::string(5000, '['), -1},
    };
    std::string reply;
    std::string asked;
    TestServer server([&](Peer& peer) {
        asked = peer.readRequest();
        peer.write(httpReply(reply));
    });
    set("updateCheck", server.url("http", "/checkupdate"));
    for (const auto& [text, result] : cases) {
        reply = text;
        Listener listener;
        const RefPtr<AutoUpdateWorker> worker(AutoUpdateWorker::create());
        worker->setDelegator(&listener);
        worker->tryDelete();
        UserDefault::getInstance()->setIntegerForKey("patch_version", 6);
        worker->checkUpdate();
        ASSERT_TRUE(until([&] { return listener.result.has_value(); })) << text;
        EXPECT_EQ(*listener.result, result) << text;
    }
    EXPECT_NE(asked.find(R"({"package_name":"com.kelvo.plom2","patch_version":0,"version":")"), std::string::npos)
        << asked;
}
