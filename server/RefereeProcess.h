#pragma once

// The program host/referee in a process of its own, since the game's state is the program's. It is started by the
// first question and kept; whoever wants one for himself makes one for himself.
class RefereeProcess {
public:
    struct Settings {
        std::string program;
        std::string gameFolder; // the root of the game's resources
        std::chrono::milliseconds patience{10000};

        static Settings ofGame();
    };

    explicit RefereeProcess(Settings settings) : settings(std::move(settings)) {}
    ~RefereeProcess();
    RefereeProcess(const RefereeProcess&) = delete;

    // Both are one line. Nothing when the process dies or loses its asker's patience: it is ended
    // then, and the next question starts it anew.
    std::optional<std::string> ask(const std::string& question);
    const Settings& getSettings() const { return settings; }
    // 0 while there is none.
    int getProcessId() const { return process; }

private:
    using Time = std::chrono::steady_clock::time_point;

    bool isAlive() const;
    bool start();
    void end();
    bool send(std::string_view question, Time deadline) const;
    std::optional<std::string> receive(Time deadline) const;
    bool await(short event, Time deadline) const;

    const Settings settings;
    std::mutex lock; // a window and its tests may run several servers
    std::atomic<int> process = 0;
    int line = -1;
};
