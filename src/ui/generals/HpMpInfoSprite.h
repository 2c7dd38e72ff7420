#pragma once

// A general's HP, MP and experience as three bars. Where generals carry their wounds from
// one battle into the next, it shows what he has left.
class HpMpInfoSprite : public Sprite {
public:
    static constexpr int kNarrowBars = 70; // any other style has the wide ones

    // compact: the bars alone, without a ground and without his ranges.
    static HpMpInfoSprite* create(int generalId, bool compact, int style) {
        return createRef<HpMpInfoSprite>(generalId, compact, style);
    }
    using Sprite::init;
    bool init(int generalId, bool compact, int style);

    void updateShow(int generalId);

private:
    enum Row { kExperienceRow, kMpRow, kHpRow, kRows };
    struct Bar {
        Sprite* fill = nullptr;
        Label* text = nullptr;
    };

    void addBar(int row, int style, float base);
    Sprite* addRange(const char* title, float top);
    void showBar(Row row, int value, int most, int filled);
    void showPoints(Row row, int present, int most, std::optional<int> carried);

    Bar bars[kRows];
    Sprite* attackRange = nullptr;
    Sprite* effectRange = nullptr;
};
