/*
 * Puts the panel of the day's tasks into a dialog of its own. The layer stands in as the panel's
 * host and hands it the server's reply through refresh().
 */
#include "screens/paid_events/DailyActiveLayer.h"

#include "net/GetNetDateTool.h"
#include "screens/welfare/AccumulateLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"
#include "ui/kit/TouchVeil.h"

bool DailyActiveLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/bg/6.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    AccumulateLayer* tasks = uiAdd(frame, createRef<AccumulateLayer>(), {35, 13}, kAtBottomLeft);
    // The host is set before refresh(), so the panel has it by the time it builds its content.
    tasks->setHost(this);
    // Merely fills the parameter. It ends with init(), so the panel must not keep a reference to
    // it.
    ActiveElemData unlisted;
    tasks->refresh(unlisted, {.result = result});
    addPicture(frame, "img_ui/text/daily_active.png", {size.width / 2, size.height - 21});
    addButton(frame, "close", {.picture = "img_ui/button/button6.png", .sound = kCloseSound},
              {size.width - 10, size.height - 10}, [this] { removeFromParent(); });
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->SendDailyActiveNetRequest(); });
    return true;
}

void DailyActiveLayer::closeHub() { closeBehindNext(this); }
