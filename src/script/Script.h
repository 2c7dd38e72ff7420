#pragma once

class BattleScreen;
class Chess;
class RedeScreen;
class ScriptHandler;
class ScriptReader;

// One step of a scenario, and the base of all commands. The decoder makes commands from
// a scene file, the builders of ScriptHandler make them to play an action or the start
// of a round. A command belongs to one list and may be run many times. By itself this
// class is the start or the end of a block, or a code that does nothing.
class Script {
public:
    // The codes that the decoder and the run loops know themselves.
    enum Code : short {
        kBlockEnd = 0,
        kBlockStart = 1,
        kChildInfo = 2,
        kTestStartBattle = 7,
        kCase = 19,
        kBackground = 39,
        kActorMove = 50,
    };
    // What a handler answers: any number above 0 holds, any below 0 fails.
    enum Result {
        kFailed = -1, // the rest of the block is skipped
        kDone = 0,    // the next command runs in the same frame
        kHold = 1,    // this command is called again in the next frame
    };

    explicit Script(int code = kBlockEnd);
    virtual ~Script() = default;
    Script(const Script&) = delete;
    Script& operator=(const Script&) = delete;

    // Runs the command on the battle map or in a duel.
    virtual int HandleScript();
    // Runs it in the story; by default as on the map.
    virtual int HandleRScript(RedeScreen* screen);
    // Reads the parameters that follow the code, which is set by then.
    virtual void initPara(ScriptReader& in);

    void setSubScript(int serial) { serialNumber = serial; }

    // The outcome of the present block. A failure also leaves the block's level, since
    // the block end that would do so is skipped.
    static int get_test_result();

    short code;
    int serialNumber = 0; // within the file; 0 in a command made by code
    int callCount = 0;    // calls in the present run of the command
    int holdFrames = 0;
    Chess* chess;
    ScriptHandler* handler = nullptr; // of its list

    // The outcome of the last test at each depth of blocks.
    static constexpr int kTestLevels = 10000;
    inline static unsigned char test_res[kTestLevels] = {};
    inline static int test_index = 0;

protected:
    // What every test ends with: records the outcome and answers kDone or kFailed.
    static int conclude(bool holds);

    bool isFirstCall() const { return callCount == 0; }
    // Counts this call and answers how many of holdFrames were left before it.
    int countDown() { return std::max(holdFrames - callCount++, 0); }
    // Counts this call and holds only if it was the first.
    int holdOnce() { return callCount++ == 0 ? kHold : kDone; }

    // Null when no battle is open.
    BattleScreen* battleScreen() const;
};
