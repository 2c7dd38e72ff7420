// The launched game with a local server of its own, for a test.
#pragma once

#include "data/ChessData.h"
#include "data/ModConst.h"
#include "model/History.h"
#include "server/GameServer.h"
#include "tests/GameTest.h"
#include "tests/server/CloudClient.h"
#include "tests/server/TestDay.h"

// The tables are loaded. The server's store is empty at first and gone with the test. What the game asks is
// answered for real; the test only steps frames until the reply has come.
//
// A test ends with a new login, which has to bring what the client has booked until then. A mistake here
// is a player's loss: mend it where it is made, on the client or on the server.
class ServerTest : public GameTest {
protected:
    void SetUp() override;
    void TearDown() override;

    // A new account with a role, in the game: the state of the game holds his record.
    void logIn(const std::string& nickname = "刘玄德");
    // The same with the veteran (server/SamplePlayers.h). Neither opens a screen.
    void logInVeteran();
    // The client takes over what the server holds of whoever is in the game.
    void catchUp();
    // What follows is heard of by the client alone, or by the server alone, as when a test calls it
    // past the screens: until it logs in again, nothing is compared.
    void changesOneSide() { isOneSided = true; }
    // The same, but only of these things of the facts.
    void changesOneSideOf(const std::set<std::string>& things) { leftOut.insert(things.begin(), things.end()); }
    // The comparison itself. It closes all screens and leaves the server with another login.
    void expectSameAtNextLogin();

    // Frames until it holds. Where it never does, the test fails and stops there, whatever is made of the answer.
    bool until(const std::function<bool()>& holds, const char* file = __builtin_FILE(), int line = __builtin_LINE());
    // Until every call is answered, also those for which nobody waits and those that a reply sends.
    bool untilAnswered(const char* file = __builtin_FILE(), int line = __builtin_LINE());
    // On the same store, at another port: what the game asked before is cut off.
    void restartServer();
    // For a test of which screen opens: a function that nobody serves succeeds with an empty
    // result. Only while no call is open.
    void grantUnserved();
    // Closes what opens by itself over the city, as a player does, until nothing more comes.
    void closeOffers();
    // --- what the player sees; the root is the scene unless told ----------
    static Node* findIf(Node* root, const std::function<bool(Node*)>& matches);
    Node* opened(const std::string& className) const;
    // Waits for it first when told to.
    bool close(const std::string& className, bool waits = false);
    // A visible label says just this.
    bool says(const std::string& text, Node* root = nullptr) const;
    bool isShown(const std::string& name, Node* root = nullptr) const;
    void tapOn(const std::string& name, Node* root = nullptr);

    // Asks past the game.
    CloudClient client() const { return CloudClient(server->getPort(), options); }

    ServerOptions options;
    std::unique_ptr<GameServer> server;

private:
    bool isInGame() const;
    void beginComparing();
    void hearOfNews();
    // Of a new login; null, and a failure, when it is refused.
    Json::Value nextRecord();

    bool isOneSided = false;
    std::set<std::string> leftOut; // of the comparison
    ChessData* formerData = nullptr;
    History* formerHistory = nullptr;
};
