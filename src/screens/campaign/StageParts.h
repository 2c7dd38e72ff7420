// What the campaign's screens have in common.
#pragma once

class GoodsElemSprite;

// Notifications.
inline constexpr const char* kStageTapped = "WAR_SELECT_LEVEL";
inline constexpr const char* kEventStageTapped = "WAR_SELECT_EVENT";
inline constexpr const char* kGarrisonChanged = "STATION_REFRESH_EVENT";
inline constexpr const char* kAwardsChanged = "WAR_GETITEM_REFRESH_EVENT";
// A custom event.
inline constexpr const char* kFirstTopUpWanted = "NEWFIRSTRECHARGELAYER_POP";

void loadPicture(ImageView* view, const std::string& path);
// Off: dimmed, and it takes no touch.
void allowButton(Button* button, bool allowed);
// `shown` is scaled while a finger is on the widget.
void scaleWhilePressed(Widget* widget, Node* shown, float pressed = 0.9f, float released = 1);

// "12", "12-20" or "MAX".
std::string enemyLevelsText(const NetWarInfo& war);
// reward: goods id, count, and whether there may be more. The icon points at `goods` from then on.
void showStageReward(GoodsElemSprite* icon, HistoryGoods& goods, const IntMap& reward);
// The same for all of a war's, in copies of the layout's cell, which tell at a tap what they are. `shown` keeps the
// goods that the icons point at.
void listStageRewards(ListView* list, const Widget* cell, const GroupMap& rewards, std::deque<HistoryGoods>& shown);

// A window in the frame, through which a battle map is seen.
ClippingNode* addMapWindow(Node* frame);
void showMap(ClippingNode* window, int mapNumber);

// Opens the roster for a battle of the campaign.
void chooseTeamForStage(int warId);

// Of a reply's list of goods: id to count, summed by id.
std::map<int, int> sumOfGoods(const Json::Value& records);
// Books the balances, the lord's experience and level, and the goods of a reply's result.
// Answers its "goods", summed by id. `place` tells the tutorial where a level was reached.
std::map<int, int> bookStageRewards(const Json::Value& result, const char* place);
