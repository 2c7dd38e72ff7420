// What opens when, and the small texts and figures of the interface.
#pragma once

#include "data/TableMap.h"

struct OpenLevelListData {
    int id = 0;
    int openlevel = 0;
    int showLevel = 1;
    std::string name;
};

struct FunctionIsOpen {
    int isopen = 0;
    std::string name;
};

// The lines of buttons on the main page.
enum MainPageBtnPos {
    MainPageTopRightFirst,
    MainPageTopRightSecond,
    MainPageTopRightThird,
    MainPageTopLeftFirst,
    MainPageTopLeftSecond,
};

struct MainPageBtnData {
    int type = 0;
    int open = 0;
};

struct InterfaceTables {
    IntMap m_mOpenLevelIndex; // function id to its place in the list below
    RecordMap<OpenLevelListData> m_mOpenLevelList;
    int m_nTipsNum = 0;
    std::vector<std::string> m_ppTips;
    TextMap m_mNetErrorMsg;
    IntMap m_mPressTime;    // campaign map to the seconds that sweeping a stage takes
    IntMap m_mVipPressTime; // VIP level to the percentage of them that counts
    TableMap<std::string, int> m_mFuncState;
    TableMap<std::string, FunctionIsOpen*> m_mFunctionIsOpen;
    TableMap<std::string, std::string> m_mPermission;
    // Null until its table is loaded; the buttons of a line by position.
    TableMap<MainPageBtnPos, RecordMap<MainPageBtnData>>* m_pMainPageBtn = nullptr;

    void getOpenLevelList();
    void getTips();
    void getNetErrorMSG();
    void loadPressTime();
    void loadVipPressTime();
    void getFuncState();
    void getFunctionIsOpen();
    void getDicPermissionDate();
    void getMainPageBtnData();
};
