// The referee of the local server: a process of its own, since the game's state is the program's.
// It reads a battle a line and answers each with a line (server/RefereeProcess.h). One that people
// lead takes many: its beginning, and then each of their commands.
#include <csignal>
#include <filesystem>
#include <iostream>
#include <unistd.h>

#include "core/ChessApplication.h"
#include "core/JsonText.h"
#include "data/ChessData.h"
#include "model/JsonFields.h"
#include "referee/LedBattle.h"
#include "referee/UnwatchedBattle.h"

namespace {

constexpr unsigned kLongestFight = 60; // seconds, for when whoever asked has gone and can't end us

// The game as it is launched, on files that nobody else uses, without a screen.
bool launch(ChessApplication& application, const std::string& gameFolder) {
    std::string folder = (std::filesystem::temp_directory_path() / "vxreferee-XXXXXX").string();
    if (!mkdtemp(folder.data())) return false;
    FileUtils::getInstance()->setResourceRoot(gameFolder);
    FileUtils::getInstance()->setWritablePath(folder);
    const bool isLaunched = application.launch();
    if (isLaunched) vxData->ChessInitData();
    if (isLaunched) application.removeAllFunctionLayer();
    std::filesystem::remove_all(folder); // a battle keeps nothing there
    return isLaunched;
}

} // namespace

int main(int argc, char** argv) {
    if (argc != 2) return 2;
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setLogSink([](const std::string& line) { std::cerr << "referee: " << line << '\n'; });
    ChessApplication application;
    if (!launch(application, argv[1])) return 1;
    for (std::string line; std::getline(std::cin, line);) {
        alarm(kLongestFight);
        const Json::Value question = parseJson(line);
        std::cout << jsonToText(question.isMember("people") ? leadBattle(question) : fightUnwatched(question))
                  << std::endl;
        alarm(0);
    }
    // Without the end of a game that goes on: nothing is kept.
    std::cout.flush();
    _exit(0);
}
