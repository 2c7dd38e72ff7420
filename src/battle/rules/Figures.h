// What the rules ask about one general, under plain names. Nothing here changes him.
#pragma once

class HistoryActor;
class HistoryGoods;

int maxHpOf(HistoryActor& general);
int maxMpOf(HistoryActor& general);
int hpPercent(HistoryActor& general); // cut; 0 without a maximum
int lostHpPercent(HistoryActor& general);
// Not cut, for comparing two generals. Without a maximum it is infinite or not a number.
float exactHpPercent(HistoryActor& general);

// What is left of a heal when the general has the effect that lessens healing.
int lessenedHeal(HistoryActor& general, int heal);

// His battle value with states and effects, but without terrain and opponent.
int plainAbility(HistoryActor& general, int ability);
// The maximum of HP or MP, or the plain ability, that a code of 951 to 958 names.
int figureByCode(HistoryActor& general, int code);

int classOf(HistoryActor& general); // the cid of his job's class
// What he wears in the slot, null for nothing.
HistoryGoods* itemIn(const HistoryActor& general, int slot);

int terrainAt(int x, int y); // -1 off the map
int terrainUnder(const HistoryActor& general);
// How his job likes the terrain he stands on, before his effects; above 100 it favours him.
int terrainAptitude(const HistoryActor& general);

// Reads of his records that leave no entry behind; what is missing is 0.
int valueAt(const std::map<int, int>& values, int key);
int valueAt(const std::map<int, std::map<int, int>>& records, int key, int place);
int counterOf(const HistoryActor& general, int effect);
// What effect 934 has gathered for his hit chance and his evasion.
int momentumOf(const HistoryActor& general);

// The effect type under which a general keeps this buff, 0 when the tables lack it.
int stateTypeOf(int buffId);
