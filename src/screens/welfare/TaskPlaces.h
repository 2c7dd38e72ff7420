#pragma once

// Opens the screen on which daily tasks of that "type" are done. Some kinds have none.
void goToTaskPlace(int kind);
