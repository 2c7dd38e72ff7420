/*
 * Builds the question about finishing early from a panel with two buttons and four centred lines
 * of text. init() must run before setRichText(), which adds its lines to the panel. Saying no just
 * removes the layer, while saying yes tells the opener first and then removes it.
 */
#include "screens/general_growth/TrainingTipsLayer.h"

#include "screens/general_growth/TrainingData.h"
#include "screens/general_growth/TrainingPanel.h"

bool TrainingTipsLayer::init(EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    panel = addTrainingPanel(this, "img_ui/training/pic_1.png", "img_ui/text/text40.png");
    const auto add = [this](const char* word, const char* picture, float fromMiddle, std::function<void()> onTap) {
        addButton(panel, word,
                  {.picture = picture,
                   .caption = LL(word),
                   .text = {.size = 20, .spacing = 10},
                   .captionShift = {5, 0},
                   .sound = kCloseSound},
                  {middleOf(panel).x + fromMiddle, 47}, std::move(onTap));
    };
    add("cancel", kBronzeButton, -100, [this] { removeFromParent(); });
    // The opener is held weakly, so a yes after it has gone merely closes the question.
    add("confirm", kBrownButton, 100, [this, listener = Weak<EventDelegate>(opener)] {
        if (listener) listener->updateState();
        removeFromParent();
    });
    return true;
}

void TrainingTipsLayer::setRichText(const Minutes& minutes, int quickCount, int expLeft) {
    using std::to_string;
    // With 50 minutes left and 35 experience missing, 35 points are bought; at three to a gold
    // piece, rounded up, they cost 12.
    const int points = pointsToBuy(minutes.left, expLeft);
    addLine({Fmt("%s%s:", LL("xunlian"), LL("shijian")), to_string(minutes.whole), LL("fenzhong")}, 180, 85, 20);
    addLine({Fmt("%s:", LL("shengyushijian1")), to_string(minutes.left), LL("fenzhong")}, 180, 110, 20);
    addLine({LL("shifougoumai1"), to_string(quickFinishPrice(points)), LL("xunlianshengyu1"), to_string(points),
             Fmt("%s?", LL("xunlianzhi"))},
            440, 155, 18);
    addLine({LL("xunlianshengyu"), to_string(quickCount), LL("ci")}, 210, 180, 18);
}

// Words and numbers take turns.
void TrainingTipsLayer::addLine(const std::vector<std::string>& pieces, float width, float fromTop, float fontSize) {
    // Even places get the light colour and odd ones the orange, so the pieces must begin with a
    // word and alternate strictly.
    constexpr Color3B kColors[] = {{240, 240, 240}, kTrainingOrange};
    RichText* line = uiRichText(width, TextHAlignment::CENTER);
    for (int i = 0; i < std::ssize(pieces); ++i)
        line->pushBackElement(RichElementText::create(i, kColors[i % 2], 255, pieces[i], uiFont(), fontSize));
    uiAdd(panel, line, {middleOf(panel).x, panel->getContentSize().height - fromTop});
}
