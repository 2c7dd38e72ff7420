#pragma once

// An enemy of a journey's stage, as the player may look at him before the battle.
struct ThousandActorElem {
    int ActorId = 0; // a hero id
    int Level = 0;
    bool IsBoss = false;
    int CopyId = 0;
    int FashionId = 0;
    IntMap seidMap; // place to effect
};

// The enemies of the stage's army in its order: this week's bosses, and one soldier of each job.
std::vector<ThousandActorElem> listStageEnemies(int warId, const Json::Value& army);
// Bosses first, then by hero id.
bool compHero(const ThousandActorElem& one, const ThousandActorElem& other);
