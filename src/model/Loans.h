// What the player fights with without owning it, and how his own comes back.
//
// Generals. A battle between players is fought by copies of both line-ups, and for an event's
// war or a floor of the trial tower the server lends copies. All of them have ids of their
// own, so the originals stay as they are; the next line-up or loan takes the place of the last.
//
// Gear. While a roster edits a line-up with gear of its own, the player's generals wear that:
// AthleticsDataManager::loadMirrorGoods() remembers the real gear, and restoreMirrorGoods()
// gives it back.
#pragma once

class HistoryActor;

// Actor ids. Those before the line-ups' are lent.
inline constexpr int kFirstLentActor = 2800, kFirstLineUpActor = 2989;

// Takes the former loan back. Answers the copies by their places in the records, from 0; who
// is unknown has none.
std::map<int, HistoryActor*> lendGenerals(const Json::Value& records);
// Who is lent at present.
std::vector<int> lentHeroIds();

// The hero for whom a copy stands; 0 when he is no copy.
int originalOf(int heroId);
// By which the server knows him: a copy by his original.
int serverHeroId(int heroId);
