#pragma once

// What the screen shows now, blurred, under a dark veil: the ground of modal screens.
Sprite* getBackGroundBlur();
