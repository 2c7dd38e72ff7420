#pragma once

// Logs the launched game in as the veteran, past the login screens and without opening any
// other: the state of the game holds his record when `then` is called, some frames later.
// The tables must be loaded, and the server must have ServerOptions::admitsVeteran. He is
// made at his first login and keeps what happens to him afterwards.
void logInAsVeteran(std::function<void()> then);
// The same, and opens his city.
void enterVeteransCity();
