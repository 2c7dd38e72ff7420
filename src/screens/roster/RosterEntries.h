// Whom the roster lists in each of its modes, and what it has to say about each of them.
#pragma once

class HistoryActor;

// One general of the roster's table.
struct ActorListData {
    enum Selection {
        kNormal,
        kChosen,    // in the team; in focus where no team is picked
        kShownOnly, // the war would take him, but the player cannot send him
    };
    // The defensiveId of one who is out in the city war or holds a post.
    static constexpr int kOnDuty = 4;

    int actorId = 0; // his hero id
    int selected = kNormal;
    int dispatch = 0;        // his slot in the team, from 1
    bool collection = false; // a favourite
    int iGold = 0;           // what recruiting him costs: gold, or silver and seals
    int iSilver = 0;
    int jadeSeal = 0;
    std::string sorttext{};
    int fixHid = 0;         // his rank, from 1, among those whom the war demands
    bool avoidHid = false;  // the war bars him
    bool isRecruit = false; // recruited already
    bool isResidue = false;
    int defensiveId = 0;       // what holds him: an athletics line-up, a machine, kOnDuty
    int defId = 0;             // his team in the city war
    bool curPrepareId = false; // and that is the one being edited
    bool isDead = false;       // fell in an earlier fight of this series
    bool greatHero = false;    // strong against this boss

    void setSelected(int selection) { selected = selection; }
    void setDefensiveId(int holder) { defensiveId = holder; }
};

// In the order of the player's roster. Who is not in the tables is passed over.
// pedigreeId: whom kRecruitRoster lists. favourites: by hero id.
std::vector<ActorListData> rosterEntries(int mode, int pedigreeId, const std::map<int, int>& favourites);

// The war says who must go, who may, and who may not.
bool followsWarLists(int mode);
bool ignoresTeamCost(int mode);

// The number of the athletics line-up that the mode edits.
int editedLineUp(int mode);
// Another line-up than the edited one holds him, or a duty.
bool isHeldElsewhere(const ActorListData& entry, int mode);

// Null for a hero whom the game does not know.
HistoryActor* rosterGeneral(int heroId);
