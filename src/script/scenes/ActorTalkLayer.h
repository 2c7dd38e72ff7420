#pragma once

class PagedText;
class RedeScreen;

// What one general says before another speaks.
struct ActorTalkInfo {
    static constexpr int kLeft = 1, kRight = 2;

    bool isOnLeft() const { return DIRECTION == kLeft; }

    int MACTORID = 0;
    int DIRECTION = kLeft; // any other number is the right side
    std::map<int, std::string> lines;
    int nextLine = 0;
};

// One side of the window.
struct ActorTalkElem {
    Sprite* MIMG = nullptr;
    Sprite* MSTRBG = nullptr;
    Label* MNAME = nullptr;
    PagedText* MTALKSTR = nullptr;
    int MACTORID = -1;
};

// A conversation over the whole screen: the speaker's face over a box with his words, on the
// left or the right. A tap turns the page, then goes on to the next speech; after the last the
// window closes and says so in the event "LAYER_CLOSE", whose data is its class name, a string
// that lasts for the call.
//
// In a script each speech is a line "&name|side" and the text below it.
class ActorTalkLayer : public YxLayer {
public:
    static ActorTalkLayer* create(std::string script, RedeScreen* storyScene) {
        return createRef<ActorTalkLayer>(std::move(script), storyScene);
    }
    const char* className() const override { return "ActorTalkLayer"; }
    bool init(std::string script, RedeScreen* storyScene);

    // After an empty script, one nextTalk() shows the first speech that was added.
    void addInfo(int actorId, int direction, std::map<int, std::string> lines);
    void GenerateTalkList(const char* script);
    void GenerateTalkList(const char* text, int actorId);
    void nextTalk();
    void RemoveThis();

    bool onTouchBegan(Touch* touch, Event* event) override;

    std::vector<ActorTalkInfo> entries;

protected:
    virtual void addBackdrop() {}
    virtual const char* closeEvent() const { return "LAYER_CLOSE"; }

private:
    ActorTalkElem buildSide(bool isLeft);
    ActorTalkElem& sideOf(const ActorTalkInfo& entry) { return entry.isOnLeft() ? leftSide : rightSide; }
    void showOpening();
    void showGeneral(const ActorTalkInfo& entry);
    void showNextLine(ActorTalkInfo& entry);
    void startSpeech(ActorTalkInfo& entry);

    size_t current = 0;
    ActorTalkElem leftSide, rightSide;
    ActorTalkElem* speaking = nullptr;
    Weak<EventDelegate> storyScene;
    bool isClosing = false;
};

// The same over a dimmed screen; its event is "CHILD_LAYER_CLOSE".
class ActorTalkChildLayer : public ActorTalkLayer {
public:
    static ActorTalkChildLayer* create(std::string script, RedeScreen* storyScene) {
        return createRef<ActorTalkChildLayer>(std::move(script), storyScene);
    }
    const char* className() const override { return "ActorTalkChildLayer"; }

private:
    void addBackdrop() override;
    const char* closeEvent() const override { return "CHILD_LAYER_CLOSE"; }
};
