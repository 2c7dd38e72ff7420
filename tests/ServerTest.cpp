#include "tests/ServerTest.h"

#include "core/Chess.h"
#include "core/GameSettings.h"
#include "engine/Transfers.h"
#include "model/BattleStart.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "screens/main_page/GameMainPage.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/StrengthDay.h"
#include "server/Veteran.h"
#include "tests/Paths.h"
#include "tests/PlayerFacts.h"
#include "tests/Referee.h"
#include "tests/data/TableFolder.h"
#include "tests/engine/TestServer.h"

namespace {

void takeRecord(const Json::Value& record, bool isNew) {
    ServerTool::getInstance()->loadPlayerInitData(record, isNew);
    history->loadUserData();
    history->initNetDate();
}

// All texts that can be seen, in the order of drawing.
std::string textsOn(const Node* node) {
    if (!node || !node->isVisible()) return "";
    const auto* label = dynamic_cast<const Label*>(node);
    std::string texts = label && !label->getString().empty() ? " | " + label->getString() : "";
    for (const Node* child : node->getChildren()) texts += textsOn(child);
    return texts;
}

// The buttons that the city shows, and which of them count down.
void tellButtons(const Node* node, PlayerFacts::mapped_type& buttons) {
    // The first week's goes when the city is built anew, and the cross-server war opens with a login.
    static const std::set<std::string> kLate = {Fmt("function%d", CityFunction::sevenDays),
                                                Fmt("function%d", CityFunction::crossServerWar)};
    for (const Node* child : node->getChildren()) {
        if (!child->isVisible() || kLate.contains(child->getName())) continue;
        if (child->getName().starts_with("function"))
            buttons[child->getName()] = textsOn(child).empty() ? "shown" : "counts down";
        tellButtons(child, buttons);
    }
}

} // namespace

void ServerTest::SetUp() {
    // Named before the game starts: it asks for its hosts then.
    FileUtils::getInstance()->setResourceRoot(sourceFolder() + "/build/game/");
    constexpr int kTimesAsPatient = 10; // as a player, on a loaded machine
    engine::Transfers::getInstance().setPatience(kTimesAsPatient);
    // An earlier test may have read them from nowhere.
    if (GameSettings::getInstance().getText("validateSalt").empty())
        GameSettings::getInstance().set("validateSalt", "fixture");
    std::string folder = (std::filesystem::temp_directory_path() / "vxserver-XXXXXX").string();
    options = ServerOptions::ofGame(mkdtemp(folder.data()));
    options.keys["test-id"] = "test-key";
    options.referee = patientReferee();
    options.admitsVeteran = true;
    options.skipsTutorial = true;
    options.log = [](const std::string&) {};
    beginOnTestDay(*options.clock);
    restartServer();
    GameTest::SetUp();
    // The first launch of all makes the former ones.
    formerData = std::exchange(vxData, new ChessData);
    formerHistory = std::exchange(history, new History);
    vxData->ChessInitData();
    ServerTool::getInstance()->initData(ITools::getInstance()->readFileWithPath("json/dic_stateList.json"));
}

void ServerTest::TearDown() {
    // What a battle teaches counts once it has been reported.
    const bool isFighting = kernel->getCurrentScreen() != nullptr;
    if (!isOneSided && !isFighting && !HasFailure() && isInGame()) expectSameAtNextLogin();
    HttpClient::getInstance()->cancelAll();
    ServerTool::getInstance()->setCurServer(ITools::getInstance()->getAccountServer());
    GameTest::TearDown();
    delete std::exchange(history, formerHistory);
    keepStore(std::exchange(vxData, formerData));
    server.reset();
    std::filesystem::remove_all(options.store);
}

bool ServerTest::isInGame() const {
    const int account = ITools::getInstance()->getAccountServer();
    return !history->playerInfo->getuniqueCode().empty() && ServerTool::getInstance()->getCurServer() != account;
}

Json::Value ServerTest::nextRecord() {
    const ServerTool* servers = ServerTool::getInstance();
    const CloudClient::Reply reply = client().call(
        "getPlayerInfo",
        {{"objID", servers->getObjID()}, {"deviceType", "android"}, {"serverID", servers->getCurServer()}},
        {{"markCode", servers->getMarkCode()}});
    if (jsonInt(reply.result, "t") == 1) return reply.result;
    ADD_FAILURE() << "No new login: " << reply.text;
    return {};
}

void ServerTest::catchUp() {
    takeRecord(nextRecord(), false);
    untilAnswered();
    beginComparing();
}

void ServerTest::beginComparing() {
    isOneSided = false;
    leftOut.clear();
    if (opened("GameMainPage")) leftOut.insert("city"); // it was built before this login
}

// Into a game state of its own, in which nothing is left of the former one.
void ServerTest::expectSameAtNextLogin() {
    // Nothing may be thrown here: the test has more to clean up.
    const auto answered = [] { return stepUntil([] { return HttpClient::getInstance()->getOpenRequests() == 0; }); };
    const auto cityButtons = [&] {
        PlayerFacts::mapped_type buttons;
        if (const Node* city = opened("GameMainPage")) {
            answered();
            seconds(1); // by which its clocks go
            tellButtons(city, buttons);
        }
        return buttons;
    };
    hearOfNews();
    const PlayerFacts::mapped_type heldButtons = cityButtons();
    if (opened("ActorListLayer")) leaveLastBattle(); // as who leaves it does: a war's effects end with it
    application->removeAllFunctionLayer();
    kernel->removeAllScreen();
    kernel->OnTimer();
    ASSERT_TRUE(answered()); // some screens ask as they close
    PlayerFacts held = playerFacts();

    const Json::Value record = nextRecord();
    if (record.isNull()) return;
    History* const played = std::exchange(history, new History);
    history->loadInitialData();
    takeRecord(record, false);
    EXPECT_EQ(history->getTotalCE(), totalPower(record)) << "His rivals see another power than he does.";
    PlayerFacts sent = playerFacts();
    if (!heldButtons.empty()) { // the city that stood there has followed all changes, this one is new
        openScreen(GameMainPage::create(true, false));
        held["city"] = heldButtons;
        sent["city"] = cityButtons();
        application->removeAllFunctionLayer();
        answered();
    }
    for (PlayerFacts* facts : {&held, &sent})
        std::erase_if(*facts, [this](const auto& entry) { return leftOut.contains(entry.first); });
    const std::string changes = differences(held, sent);
    EXPECT_TRUE(changes.empty()) << "The next login brings something else:\n" << changes;
    delete std::exchange(history, played);
}

// What the client hears only with the poll: a new day, and what his cities have paid, by the minute.
void ServerTest::hearOfNews() {
    constexpr long kMinute = 60;
    const bool hasCities = !history->usedHero.empty();
    if (hasCities) options.clock->advance(kMinute - options.clock->now() % kMinute);
    const bool isNewDay = dayOf(ServerTool::getInstance()->getServerTime()) != dayOf(options.clock->now());
    if (hasCities || isNewDay) NetPromptTool::getInstance()->StartSendNetData(0);
}

void ServerTest::restartServer() {
    server.reset();
    server = std::make_unique<GameServer>(options);
    server->setGameHosts();
}

void ServerTest::grantUnserved() {
    options.grantsUnserved = true;
    restartServer();
}

bool ServerTest::until(const std::function<bool()>& holds, const char* file, int line) {
    if (!stepUntil(holds))
        throw std::runtime_error(Fmt("waited in vain at %s:%d, with %d calls open, before", file, line,
                                     HttpClient::getInstance()->getOpenRequests()) +
                                 textsOn(Director::getInstance()->getRunningScene()));
    return true;
}

bool ServerTest::untilAnswered(const char* file, int line) {
    return until([] { return HttpClient::getInstance()->getOpenRequests() == 0; }, file, line);
}

namespace {

// Where the replies to the fixture's own calls arrive.
class LoginSteps : public Ref, public EventDelegate {
public:
    void connectingCallBack(int) override { isLoggedIn = true; }
    void onReply(Node*, void* response) { result = NetReply(response).result; }
    // Both prove the player by what his login brought.
    void ask(const char* function, const std::string& nickname = "") {
        ServerTool* servers = ServerTool::getInstance();
        NetForm form;
        form.add("objID", servers->getObjID());
        if (!nickname.empty()) form.add("nickname", nickname);
        form.add("deviceType", "android").add("serverID", servers->getCurServer());
        form.add("channelType", "test", nickname.empty() ? kBodyOnly : kUsual);
        form.add("markCode", servers->getMarkCode(), kBodyOnly);
        result = Json::Value();
        ITools::getInstance()->call(function, form, this, &LoginSteps::onReply);
    }

    bool isLoggedIn = false;
    Json::Value result;
};

} // namespace

void ServerTest::logIn(const std::string& nickname) {
    beginComparing();
    LoginSteps steps;
    ServerTool* servers = ServerTool::getInstance();
    servers->setCurServer(ITools::getInstance()->getAccountServer());
    const CloudClient::Fields account = {{"kind", 0}, {"name", "player01"}, {"password", "secret1"}};
    client().call("userRegister", account); // past the game, which would praise him for it
    history->loginInfo->SendLoginOrRegister(LoginInfo::login, LoginInfo::account, "player01", "secret1", &steps);
    until([&] { return steps.isLoggedIn; });
    steps.ask("getPlayerInfo");
    until([&] { return steps.result.isObject(); });
    const bool isNew = jsonInt(steps.result, "t") != 1;
    if (isNew) {
        steps.ask("playerInit", nickname);
        until([&] { return steps.result.isObject(); });
    }
    takeRecord(steps.result, isNew);
    // A wait of the login's own calls would swallow the test's first tap.
    untilAnswered();
}

void ServerTest::logInVeteran() {
    beginComparing();
    const auto isIn = std::make_shared<bool>(false);
    logInAsVeteran([isIn] { *isIn = true; });
    until([&] { return *isIn; });
    untilAnswered();
}

void ServerTest::closeOffers() {
    constexpr int kMost = 20;
    const auto* city = dynamic_cast<GameMainPage*>(opened("GameMainPage"));
    ASSERT_TRUE(city);
    for (int i = 0; i < kMost; ++i) {
        seconds(1); // each comes a moment after the one before
        untilAnswered();
        frames(2);
        if (city->isInFront()) return;
        const Node* close = nullptr;
        for (const char* name : {"close", "btn_close", "Btn_close"})
            if (!close) close = find(name, container->getChildren().back());
        close ? tap(close) : tap(Vec2(5, 5)); // beside the panel
    }
    FAIL() << "Something over the city stays open.";
}

Node* ServerTest::findIf(Node* root, const std::function<bool(Node*)>& matches) {
    if (matches(root)) return root;
    for (Node* child : root->getChildren())
        if (Node* found = findIf(child, matches)) return found;
    return nullptr;
}

Node* ServerTest::opened(const std::string& className) const {
    return findIf(scene, [&](Node* node) {
        const auto* layer = dynamic_cast<YxLayer*>(node);
        return layer && className == layer->className();
    });
}

bool ServerTest::close(const std::string& className, bool waits) {
    if (waits) until([&] { return opened(className) != nullptr; });
    Node* screen = opened(className);
    if (screen) screen->removeFromParent();
    frames();
    return screen != nullptr;
}

bool ServerTest::says(const std::string& text, Node* root) const {
    return findIf(root ? root : scene, [&](Node* node) {
        auto* label = dynamic_cast<Label*>(node);
        if (auto* widget = dynamic_cast<Text*>(node)) label = widget->getLabel();
        return label && node->isVisibleInTree() && label->getString() == text;
    });
}

bool ServerTest::isShown(const std::string& name, Node* root) const {
    const Node* node = find(name, root);
    return node && node->isVisibleInTree();
}

void ServerTest::tapOn(const std::string& name, Node* root) {
    const auto isComing = [&] {
        const Node* node = find(name, root);
        return node && !node->isVisible();
    };
    for (int i = 0; i < 60 && isComing(); ++i) frames(); // the buttons of a battle's result
    const Node* node = find(name, root);
    ASSERT_TRUE(node) << name;
    tap(node);
}
