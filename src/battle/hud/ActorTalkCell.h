#pragma once

class PagedText;

// One speech.
struct TalkLabel {
    int actorId = 0;
    int totalPage = 1; // known once its first page is shown
    std::string title;
    std::string content;
};

// The panel of the battle's talk window: the speaker's face and name, and three lines of what he says.
class ActorTalkCell : public Sprite {
public:
    bool init() override;
    // Pages count from 1. The first also finds the speaker on the map, unless `noCentre`.
    void updateSprite(TalkLabel* label, int page, bool noCentre);

private:
    void showSpeaker(HistoryActor& speaker, const std::string& name);

    Sprite* dialogBg = nullptr;
    Sprite* faceSprite = nullptr;
    Label* nameLabel = nullptr;
    PagedText* contentLabel = nullptr;
};

// The same in the middle of the screen, without a speaker.
class LabelCell : public Sprite {
public:
    bool init() override;
    void updateSprite(TalkLabel* label, int page);

private:
    PagedText* contentLabel = nullptr;
};
