/*
 * Registers three gallery pages for the seven-day goals: the buttons of the first two send a
 * request to the server, while the third builds its layer at once.
 */
#include "gallery/Gallery.h"
#include "net/GetNetDateTool.h"
#include "screens/paid_events/SevenDaysMainLayer.h"
#include "screens/paid_events/SevenDaysRuleLayer.h"
#include "server/OlderGoals.h"

namespace {

const Gallery::Page goals("NewPlayerSevenDayLayer",
                          {Gallery::action("七日目标", [] { GetNetDateTool::getInstance()->sendSevenDaysRequest(); })});

// The layer is built from the reply's JSON, so it can only be created inside the callback.
const Gallery::Page older("SevenDaysMainLayer", {Gallery::action("七日目标", [] {
                              ITools::getInstance()->call(
                                  "newPlayerWeekActivityData", NetForm::ofPlayer().add(kOlderGoalsField, 1),
                                  Director::getInstance()->getRunningScene(),
                                  [](const Json::Value& result) { openScreen(SevenDaysMainLayer::create(result)); });
                          })});

const Gallery::Page rules("SevenDaysRuleLayer", {Gallery::screen("规则", [] { return SevenDaysRuleLayer::create(); })});

} // namespace
