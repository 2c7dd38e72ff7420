/*
 * Fills the same layer in two separate ways. The plain init covers the screen while a fight is
 * decided, and playResult then shows who won and leads on to the battle details. The init with
 * records builds a framed list with two tabs instead. A tab only sends its request; the reply
 * comes back as a custom event, whose payload refills the table.
 */
#include "screens/athletics/AthleticsResultLayer.h"

#include "model/AthleticsDataManager.h"
#include "net/NetData.h"
#include "screens/athletics/AthleticsBattleLayer.h"
#include "screens/athletics/AthleticsTableView.h"
#include "ui/kit/Kit.h"

bool AthleticsResultLayer::init() {
    if (!FightOverlay::init()) return false;
    showFighting();
    // The event closes the layer by name, so whoever sends it needs no pointer to it.
    listenTo("AthleticsResultLayer_removeLayer", [this](EventCustom*) { removeFromParent(); });
    return true;
}

// Zero means lost and any other number won. The callback keeps its own copy of the fight, because
// it runs after the caller's reference may have gone.
void AthleticsResultLayer::playResult(int won, const Json::Value& fight) {
    showOutcome(won != 0, [fight] { openScreen(AthleticsBattleLayer::create(fight)); });
}

// --- the records ------------------------------------------------------------

bool AthleticsResultLayer::init(const Json::Value& records) {
    if (!FightOverlay::init()) return false;
    addChild(LayerColor::create(kGuideVeil));
    Sprite* frame = addPicture(this, "img_ui/guild/duplicate/frame_2.png", uiScreenCentre());
    const auto [width, height] = frame->getContentSize();
    addPicture(frame, "img_ui/guild/duplicate/cont_shadow2.png", {width, height}, kAtTopRight);
    addPicture(frame, "img_ui/jingjichang/text_5.png", {width / 2, height - 14}, kAtTop);
    addPicture(frame, "img_ui/guild/duplicate/cont_3.png", {width / 2, height - 91}, kAtBottom);
    addButton(frame, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {width - 10, height - 10}, [this] { removeFromParent(); });

    struct Column {
        const char* key;
        float x, spacing;
    };
    // These x values are set by hand, apart from those of the cells in AthleticsTableView.cpp, so
    // a column that moves has to be moved in both places.
    for (const auto& [key, x, spacing] : {Column{"saikuang", 50, 6}, Column{"duizhanwanjia", 180, 0},
                                          Column{"wodepaiming", 320, 0}, Column{"shijian", 498, 6}})
        addLabel(frame, LL(key), {.size = 18, .color = {255, 255, 126}, .anchor = kAtTopLeft, .spacing = spacing},
                 {x, height - 62});

    table = AthleticsTableView::create(jsonMember(records, "list"));
    table->setPosition({0, 10});
    frame->addChild(table);
    PictureButton* attacks = addTab(frame, "attacks", 1, "gongji", AthleticsDataManager::kAttackRecords);
    PictureButton* defences = addTab(frame, "defences", 2, "fangyu", AthleticsDataManager::kDefenceRecords);
    const auto showOpen = [](const PictureButton* open, const PictureButton* other) {
        open->getFace()->setColor(Color3B::WHITE);
        other->getFace()->setColor(Color3B::GRAY);
    };
    // The inner handler copies the two buttons and showOpen, since it runs long after init has
    // returned. The event's user data must point to a NetData.
    const auto listen = [&](const char* event, PictureButton* own, PictureButton* other) {
        listenTo(event, [=, this](EventCustom* news) {
            showOpen(own, other);
            table->updateTableView(static_cast<NetData*>(news->getUserData())->payload);
        });
    };
    listen("bloodRecord_DIS_Request", attacks, defences);
    listen("bloodRecord_DEF_Request", defences, attacks);
    // The records given at the start are shown as attacks until a reply says otherwise.
    showOpen(attacks, defences);
    return true;
}

PictureButton* AthleticsResultLayer::addTab(Node* frame, const char* name, int picture, const char* captionKey,
                                            int request) {
    // Picture 1 starts at 10, the other at its own width plus 30. With pictures 100 wide the first
    // spans 10 to 110 and the second starts at 130.
    const std::string path = Fmt("img_ui/city_battle/btn_%d.png", picture);
    const float x = picture == 1 ? 10 : uiPicture(path)->getContentSize().width + 30;
    return addButton(frame, name,
                     {.picture = path,
                      .caption = LL(captionKey),
                      .text = {.size = 14, .color = {253, 253, 248}, .outline = Color4B(143, 111, 27, 255)},
                      .anchor = kAtTopLeft},
                     {x, frame->getContentSize().height - 10},
                     [request] { AthleticsDataManager::getInstance()->onHttpRequest(request, nullptr); });
}
