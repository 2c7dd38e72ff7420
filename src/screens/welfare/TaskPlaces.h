// Where tasks are done. Each list numbers its places in its own way, and some numbers have none.
#pragma once

// Of the day's tasks: in their own window, and in the welfare hub.
void goToTaskPlace(int type);
void goToDailyTask(int type);
void goToBounty(int type);
