// For who switches the music on again. Apart from ChessSound.h, which every source includes.
#pragma once

// Starts what was last asked for, be it of a scene or a screen.
void playLastMusic();
