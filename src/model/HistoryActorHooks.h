// What the effects at a round's start and after an action share.
#pragma once

class HistoryActor;

int groupWidthOf(int effectType);
// The battle value that an ability code names.
int abilityByCode(HistoryActor& general, int code);
// Effect 1096 gathers strength with each state that is taken away.
void countCleansing(HistoryActor& general, int states);
// States for who has no friend near him (1360), and for each opponent near him (1362).
void gainAlone(HistoryActor& general, std::map<int, int>& gained);
void gainAmongOpponents(HistoryActor& general, std::map<int, int>& gained);
