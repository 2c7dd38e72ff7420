// What the screens of the thousand-mile journey have in common. Each of its four difficulties
// is a map with eighteen stages, every one of which can be won once a week.
#pragma once

#include "ui/kit/Buttons.h"

// The notification that the server has taken a new plan.
inline constexpr const char* kJourneyPlanned = "WAR_TT_SELECT_TYPE";
inline constexpr int kJourneyQuestionSize = 18; // of the letters
inline constexpr Color4B kJourneyPopUpVeil{0, 0, 0, 150};

// War ids by difficulty, from 0.
using JourneyStages = std::map<int, std::vector<int>>;

// By difficulty.
std::vector<const NetMapName*> journeyMaps();
// The first always is; a later one once every stage of the one before was cleared.
bool isJourneyMapAvailable(int mapId);
// Each list is in the order of the table.
JourneyStages journeyStages();

// Those of the stages that were won this week since the last collection.
std::vector<int> uncollectedStages(const std::vector<int>& warIds);
// Goods id to count.
std::map<int, int> rewardsOfStages(const std::vector<int>& warIds);

// Asks the server to plan that map. Once it has, the plan is booked and `planned` is called.
void sendJourneyPlan(Node* screen, int mapId, std::function<void()> planned);

// In the panel's upper right corner.
void addJourneyCloseButton(Node* panel, Press press, std::function<void()> close);
// A window of that size on the panel, which shows the top of the content first.
void addScrolledContent(Node* panel, Node* content, const Size& window, const Vec2& place);
