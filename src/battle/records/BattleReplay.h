#pragma once

class ActionGain;
class BattleAI;
class DMemoryReader;
class DMemoryWriter;
class HistoryActor;

// A general of a replay file. The format has room for five figures beside his id;
// nothing fills them.
class ReplayActor {
public:
    void initActor(HistoryActor*) {}
    void setActor() {}
    void resetActor() {}
    int getActorId() const { return fields[0]; }

    std::array<int, 6> fields{};
};

// A round of a replay file.
class ReplayRound {
public:
    int getCurAir() const { return curAir; }
    void setCurAir(int weather) { curAir = weather; }
    void saveRound(DMemoryWriter* writer) const;

private:
    int curAir = 0;
};

// Keeps the decisions of a battle in a local file, and hands them out again so that the
// same battle unfolds. The battles that the server recorded are BattleRepelTool's.
class BattleReplay {
public:
    enum Status { kIdle = 0, kRecording = 1, kPlaying = 4 };

    static BattleReplay* getInstance();
    BattleReplay();
    ~BattleReplay();

    int getCurStatus() const { return curStatus; }
    void setCurStatus(int status) { curStatus = status; }
    int getScriptIndex() const { return scriptIndex; }
    void setScriptIndex(int index) { scriptIndex = index; }
    std::string getFileName() const;

    void startSaveReplay();
    void saveBattleAI(BattleAI* ai);
    void saveActionGain(ActionGain* action);
    void saveMove();
    void saveBattleActor(std::map<int, int> actorIds);
    void stopSaveReplay();
    void saveReplay();

    // Both write a record while recording, and pass over one while playing.
    void saveOrDeleteMove();
    void saveOrDeleteAI(BattleAI* ai);

    // False, and nothing changes, when the file is missing or damaged.
    bool loadReplay();
    bool startReplay(); // leaves the status alone
    std::map<int, int> getBattleActor() const;
    // The next record, which stays the replay's; null after the last.
    BattleAI* getBattleAI(bool take);
    ActionGain* getActionGain(bool take);
    ReplayRound* getRepRound(int round);

private:
    struct Tables {
        bool read(DMemoryReader& reader);

        std::string device;
        std::map<int, std::unique_ptr<ReplayActor>> actors;
        std::map<int, std::unique_ptr<BattleAI>> decisions;
        std::map<int, std::unique_ptr<ActionGain>> actions;
        std::map<int, std::unique_ptr<ReplayRound>> rounds;
    };

    std::unique_ptr<DMemoryWriter> aiStream; // both only while recording
    std::unique_ptr<DMemoryWriter> actionStream;
    Tables tables;
    int aiCounter = 0; // records written, or the place of the next to be read
    int actionCounter = 0;
    int scriptIndex = 0; // numbers the file
    int curStatus = kIdle;
};
