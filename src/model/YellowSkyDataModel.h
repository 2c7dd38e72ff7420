#pragma once

#include "data/ChallengeTables.h"

struct YellowSkyModuleData {
    int chapterId = 0;
    int moduleId = 0;
    std::string name;
    IntMap warIds; // by place, from 0
};

struct YellowSkyChapterData {
    int chapterId = 0;
    std::string name;
    std::string picture;
    std::string mechanismName;
    std::string mechanismPicture;
    std::string helpPicture; // without folder and ending
    TableMap<int, YellowSkyModuleData> modules;
};

// The player's progress in a chapter that is open to him.
struct YellowSkyChapterStatus {
    int chapterId = 0;
    GroupMap passedWars; // module: set of war ids
    int passedCount = 0;
};

// The boss chapter: four guarded wars, then the destiny boss.
struct YellowSkyBossWarChapterStatus {
    // Of the module from 1; 0 when the server has named none.
    int warOfModule(int moduleId) const;

    std::vector<int> warIds; // the guarded ones, in the order of their ids as texts
    IntMap lineUps;          // war: the "No" of its guard
    IntMap passedWars;       // war: not 0 when it is passed
    int destinyWarId = 0;
    int destinyValue = 0;
};

// The chapter challenge: its tables, the progress as the server last told it, and what its
// screens have selected. Only replies change the progress.
class YellowSkyDataModel : public Ref {
public:
    static constexpr int kBossChapter = 2;
    static constexpr int kDestinyModule = 5; // of the boss chapter

    static YellowSkyDataModel* getInstance();

    // The wars join those of vxData. A file that cannot be read ends the loading.
    void loadLocalData();
    void loadNetData(const Json::Value& result);
    void clearNetData() { progress.clear(); }
    void loadBossWarNetData(const Json::Value& result);

    bool isInBossChapter() const { return selectedChapter == kBossChapter; }
    // Null for an id that the tables lack.
    YellowSkyChapterData* getSelectedChapter();
    const YellowSkyModuleData* getSelectedModule() const;
    // 0 when there is none.
    int getSelectedWarId() const;
    // For a war of the selected chapter and module.
    bool isCurChaCurModWarPass(int warId) const;
    // Who guards that war at present; null when the server has named nobody.
    const NetQianLiBoss* destinyBossOf(int warId) const;

    // The reply opens the ranking of the destiny boss.
    void sendRankRequest();
    void onHttpRequestCompleted(Node*, void* response);

    TableMap<int, YellowSkyChapterData> chapters;
    TableMap<int, YellowSkyChapterStatus> progress;
    YellowSkyBossWarChapterStatus bossStatus; // empty until the first reply
    int weekCount = 0;
    bool isBossChapterOpen = false;

    int selectedChapter = 0;
    int selectedModule = 0;
    int selectedWarIndex = 0;

private:
    bool loadChapters();
    bool loadModules();
    bool loadGuards();

    std::map<int, NetQianLiBoss> guards; // by "No"
};
