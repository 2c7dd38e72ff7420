// Generals on the battle map and in the story scene, as commands pick, turn and move them.
#pragma once

class BattleActor;
class HistoryActor;
class RedeScreen;

// In place of an actor id: the general whom the battle is handling.
inline constexpr int kCurrentGeneral = 1027;

// He is neither hidden nor fallen.
bool isPresent(const HistoryActor& general);
// Null when he has no unit or is not present.
BattleActor* unitOnField(int actorId);
// Null outside of the own battle list.
HistoryActor* ownGeneralAt(int index);

// A number that is no direction changes nothing.
void setFacing(HistoryActor& general, int direction);
// Puts him on the free cell nearest to that one.
void putNear(HistoryActor& general, int x, int y);
// A job's picture replaces his own, unless he has a special one.
void takePictureOfJob(HistoryActor& general, int jobId);

// Starts his walk to the free cell nearest to that one, which becomes the target, and answers the frames
// that it takes: 0 when he has no unit, is hidden or stands there already. A facing of -1 is the one he
// arrives with.
int walkOnMap(HistoryActor& general, int& x, int& y, int facing);
void walkInStory(RedeScreen& screen, HistoryActor& general, int x, int y, int facing);
