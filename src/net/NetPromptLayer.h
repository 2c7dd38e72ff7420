#pragma once

class NetPromptElem;

// The banner near the top of the screen. Prompts take turns in its lower strip, the new
// one pushing the old one out upwards; notices of the server run through the strip above
// it from right to left. The notice poll makes the one banner and feeds it. It takes no
// touches.
class NetPromptLayer : public Layer {
public:
    static NetPromptLayer* create() { return createRef<NetPromptLayer>(); }
    bool init() override;

    // Shows the next prompt, the first one in a strip that fades in.
    void UpdataTxtLab(const NetPromptElem& prompt);
    void StopPlay();
    // Runs these notices one after the other; whatever ran before ends.
    void UpdataSysTxtLab(std::vector<std::string> notices);

    // The colour of the n-th value in a prompt of that type.
    static Color3B GetStringColor(int type, int n);

private:
    enum Row { kNone, kFirst, kSecond, kNotices };

    Sprite* addStrip(float height);
    Sprite* addRow(Node* clip, float y);
    Node* addClip(Sprite* strip);
    Label* addLabel(Row row, const std::string& text, float size);
    void scrollTo(Row next, const NetPromptElem& prompt);
    // Both answer whether the line is longer than the strip.
    bool UpdataPromptSpShow(const NetPromptElem& prompt, Row row);
    bool showPlain(const NetPromptElem& prompt, Row row);
    void DelayMoveLeft(float);
    void UpdataSysCallFunc();
    void BgFadein() { promptBg->setVisible(true); }
    void BgFadeOut() { promptBg->setVisible(false); }

    Sprite* promptBg = nullptr; // hidden while nothing is shown
    Sprite* sysBg = nullptr;
    Sprite* rows[4] = {};
    Row curRow = kNone; // with the prompt on show
    int width = 0;      // of a strip
    int height = 0;
    float moveLeft = 0; // to the end of the present prompt
    size_t sysIndex = 0;
    std::vector<std::string> sysNotices;
};
