#include "screens/athletics/AthleticsCutLayer.h"

#include "core/EventDelegate.h"
#include "model/AthleticsDataManager.h"
#include "screens/athletics/LineupParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kRowPicture = "img_ui/jingjichang/frame_16_1.png";

ButtonLook answerLook(int picture, const char* captionKey, const Vec2& anchor) {
    return {.picture = Fmt("img_ui/city_battle/btn_%d.png", picture),
            .caption = LL(captionKey),
            .text = {.size = 18, .spacing = 5},
            .anchor = anchor};
}

} // namespace

bool AthleticsCutLayer::init(EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    addChild(LayerColor::create(kGuideVeil));
    Sprite* frame = addPicture(this, "img_ui/jingjichang/frame_15.png", uiScreenCentre());
    const auto [width, height] = frame->getContentSize();
    addPicture(frame, "img_ui/jingjichang/text_8.png", {width / 2, height - 9}, kAtTop);
    addButton(frame, "close",
              {.picture = "img_ui/jingjichang/icon_close.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {width - 10, height - 6}, [this] { removeFromParent(); });
    initControl(frame);
    addButton(frame, "reset", answerLook(1, "chongzhi", kAtBottomRight), {width / 2 - 19, 10}, [this] {
        for (Choice& choice : choices) setPlace(choice, 0);
    });
    addButton(frame, "confirm", answerLook(2, "queding", kAtBottomLeft), {width / 2 + 41, 10}, [this] { confirm(); });
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create("AthleticsCutLayer_onEvent", [this](EventCustom*) { onEvent(); }), this);
    return true;
}

void AthleticsCutLayer::initControl(Node* frame) {
    float y = frame->getContentSize().height - 48;
    for (int number = 1; number <= std::ssize(choices); ++number) {
        Choice& choice = choices[number - 1];
        choice.button = addButton(frame, Fmt("lineup%d", number),
                                  {.picture = kRowPicture, .press = Press::none, .anchor = kAtTopLeft}, {10, y},
                                  [this, &choice] { toggle(choice); });
        addLineup(choice.button, number);
        choice.badge = addCentred(choice.button, uiPicture(kRowPicture));
        choice.badge->setLocalZOrder(2);
        setPlace(choice, 0);
        y -= choice.button->getContentSize().height + 8;
    }
}

void AthleticsCutLayer::addLineup(Node* row, int number) {
    AthleticsDataManager* athletics = AthleticsDataManager::getInstance();
    const std::vector<int> team = athletics->defenceLineups[number];
    if (team.empty()) return;
    const std::vector<int>& formations = athletics->defenceFormations;
    const int formation = number <= std::ssize(formations) ? formations[number - 1] : 0;
    const float middle = middleOf(row).y;
    addLabel(row, Fmt("+%d", athletics->formationLevels[formation]), lineupLook(number, kAtBottom), {34, middle - 21});
    addLabel(row, formationName(formations, number), {.size = 16, .color = {233, 247, 255}, .anchor = kAtTop},
             {34, middle + 17});
    addLineupFaces(row, team, kSmallFrame, {70, middle}, 6);
}

void AthleticsCutLayer::toggle(Choice& choice) { setPlace(choice, choice.place < 1 ? getMinIndex() : 0); }

void AthleticsCutLayer::setPlace(Choice& choice, int place) {
    choice.place = place;
    choice.badge->setVisible(place > 0);
    if (place > 0) uiSetPicture(choice.badge, Fmt("img_ui/jingjichang/frame_16_%d.png", place + 1));
}

int AthleticsCutLayer::getMinIndex() const {
    for (int place = 1; place <= std::ssize(choices); ++place)
        if (std::ranges::none_of(choices, [place](const Choice& choice) { return choice.place == place; }))
            return place;
    return -1;
}

void AthleticsCutLayer::confirm() {
    std::string order;
    for (const Choice& choice : choices) {
        if (choice.place < 1) return toast(LL("qingxuanzeqiehuandezhenrong"));
        order += Fmt("%s%d", order.empty() ? "" : ",", choice.place);
    }
    AthleticsDataManager::getInstance()->reorderDefence("[" + order + "]");
}

void AthleticsCutLayer::onEvent() {
    if (EventDelegate* screen = opener.get()) screen->updateState();
    removeFromParent();
}
