#pragma once

class PictureButton;

// The battle's comment bar. While it is switched on, what other players wrote in this round of
// the stage flies over the map, and the player can add a comment of his own.
class BarrageLayer : public YxLayer {
public:
    enum { kShowSwitch = 1, kHideAll = 2, kUnchanged = 11 };

    static BarrageLayer* create() { return createRef<BarrageLayer>(); }
    const char* className() const override { return "BarrageLayer"; }
    bool init() override;

    // Outside the own turn every state hides all.
    void setBattleShow(int state);

    // Whether three or more runs of three bytes, each begun within a Chinese letter, occur in blocked words.
    static bool isForbidden(const std::string& text);

    bool onTouchBegan(Touch* touch, Event* event) override;

private:
    void addInputBox();
    void addColorPanel();
    void switchComments(bool on);
    void chooseColor(int color);
    void callBackSendMess();
    void barrageUpdate(float);

    EditBox* m_inputBox = nullptr;
    Sprite* m_colorPanel = nullptr;
    PictureButton* m_writeItem = nullptr;
    PictureButton* m_toggleItem = nullptr;
    std::vector<Node*> colorMarks;
    Sprite* vipTip = nullptr;
    Label* vipText = nullptr;
    bool m_isShowing = false; // a comment has just started
};

// One comment. It crosses the screen from right to left and goes.
class BarrageLabel : public Layer {
public:
    static BarrageLabel* create(const BattleBarrageInfo* info) { return createRef<BarrageLabel>(*info); }
    bool init(const BattleBarrageInfo& info);
};
