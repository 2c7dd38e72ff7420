#pragma once

// The word for a game server's state, in its colour; empty for a state that has none.
void showServerState(Label* label, int state);
