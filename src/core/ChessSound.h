// Music and sound effects by number or name, as far as the player's settings allow.
#pragma once

// scenario: the music that scripts choose; else that of the screens.
void ChessPlayMp3(int id, bool scenario);
void ChessStopMp3();

// The id of the playing effect; 1 for what plays as music, 0 for silence.
int ChessPlaySound(int number);
int ChessPlayMSound(int number);
int ChessPlayQSound(int number);
int ChessPlayESound(int number, int loop);
void ChessPlayNetSound(int id, const char* name);

// The numbers of scripts and battles: below 100 common sounds, from 100 on those of
// moves, from 200 on surroundings, which loop unless repeat is 255, from 600 on skills.
void playSound(int type);
void playSound_Repeat(int type, int repeat);

// A general's voice.
void playHeroSound(int heroId, int number);
void playSoundByPath(const std::string& path);

// The sounds of the interface: 0 a button, 1 cancel, 137 close, 138 back.
void PlayEffect(int id);
void ChessPlayByPath(int id);
