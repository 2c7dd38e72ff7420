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
    void UpdataSysTxtLab(std::map<int, std::string> notices);

    // The colour of the n-th value in a prompt of that type.
    static Color3B GetStringColor(int type, int n);

private:
    enum Row { kNone, kFirst, kSecond, kNotices };

    Sprite* addStrip(float heightPart);
    Sprite* addRow(Node* clip, float y);
    Node* addClip(Sprite* strip);
    Label* addLabel(Row row, const std::string& text, float size);
    void scrollTo(Row next, const NetPromptElem& prompt);
    // Both answer whether the line is longer than the strip.
    bool UpdataPromptSpShow(const NetPromptElem& prompt, Row row);
    bool showPlain(const NetPromptElem& prompt, Row row);
    void DelayMoveLeft(float);
    void UpdataSysCallFunc();
    void BgFadein() { m_pPromptBg->setVisible(true); }
    void BgFadeOut() { m_pPromptBg->setVisible(false); }

    Sprite* m_pPromptBg = nullptr; // hidden while nothing is shown
    Sprite* m_pSysBg = nullptr;
    std::map<int, Sprite*> m_rowMap;
    Row m_iCurRow = kNone; // with the prompt on show
    int m_iBgWidth = 0;    // of a strip
    int m_iBgHeight = 0;
    float m_fMoveLeft = 0; // to the end of the present prompt
    int m_iSysIndex = 0;
    std::map<int, std::string> m_sysShowMap;
};
