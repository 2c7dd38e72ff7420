// Starts wars without the screens that choose them, for the gallery and the tests. The player
// must be logged in. Teams are hero ids.
#pragma once

// The veteran may be let into a war that is not open to him.
enum class Entry { asPlayer, drill };

// The type under which the game fights it.
int battleTypeOfWar(int warId);
// The veteran's best generals that the war admits.
std::vector<int> veteransTeam(int warId);

// Makes it the current war and tells the server; `then` is called once he has agreed.
void announceWar(int warId, const std::vector<int>& team, Entry entry, std::function<void()> then);
// The same, and then its story or battle opens. Where players' line-ups meet, the opponents
// are copies of the player's next generals.
void startWarOfTables(int warId, const std::vector<int>& team, Entry entry = Entry::asPlayer);
