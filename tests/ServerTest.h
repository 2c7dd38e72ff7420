// The launched game with a local server of its own, for a test.
#pragma once

#include "data/ChessData.h"
#include "data/ModConst.h"
#include "model/History.h"
#include "server/GameServer.h"
#include "tests/GameTest.h"
#include "tests/server/CloudClient.h"

// The tables are loaded. The server's store is empty at first and gone with the test. What the game asks is
// answered for real; the test only steps frames until the reply has come.
class ServerTest : public GameTest {
protected:
    void SetUp() override;
    void TearDown() override;

    // A new account with a role, in the game: the state of the game holds his record.
    void logIn(const std::string& nickname = "刘玄德");
    // The same with the veteran (server/SamplePlayers.h). Neither opens a screen.
    void logInVeteran();
    // Frames until it holds; false when it never does.
    bool until(const std::function<bool()>& holds);
    // Until every call is answered, also those for which nobody waits and those that a reply sends.
    bool untilAnswered();
    // On the same store, at another port: what the game asked before is cut off.
    void restartServer();
    // For a test of which screen opens: a function that nobody serves succeeds with an empty
    // result. Only while no call is open.
    void grantUnserved();
    // Asks past the game.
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

    CloudClient client() const { return CloudClient(server->getPort(), options); }

    ServerOptions options;
    std::unique_ptr<GameServer> server;

private:
    ChessData* formerData = nullptr;
    History* formerHistory = nullptr;
};
