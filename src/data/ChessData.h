// The game's design tables.
#pragma once

#include "data/ActivityTables.h"
#include "data/CellText.h"
#include "data/ChallengeTables.h"
#include "data/EffectTables.h"
#include "data/GrowthTables.h"
#include "data/HeroEffectTables.h"
#include "data/HeroSkillTables.h"
#include "data/HeroTables.h"
#include "data/InterfaceTables.h"
#include "data/ItemTables.h"
#include "data/JobTables.h"
#include "data/PvpTables.h"
#include "data/RangeTables.h"
#include "data/RecruitTables.h"
#include "data/ShopTables.h"
#include "data/SkillTables.h"
#include "data/StageTables.h"
#include "data/StrengthenTables.h"
#include "data/WarTables.h"
#include "data/WorkshopTables.h"

struct channelList {
    std::string packageName;
    std::string name;
    std::string channel;
};

// What the account server has to say before the login.
struct NoticeData {
    std::string title;
    std::string content;
};

// The store of all design tables. The kernel makes the one object; it is filled
// when the resource update closes, and only read from then on. Its members come
// from the families, each in a header of its own: who needs records of one family
// alone includes only that.
//
// Reading a table by subscript never adds to it: what is missing answers null, 0
// or empty (TableMap.h).
class ChessData : public CellText,
                  public ActivityTables,
                  public ChallengeTables,
                  public EffectTables,
                  public GrowthTables,
                  public HeroEffectTables,
                  public HeroSkillTables,
                  public HeroTables,
                  public InterfaceTables,
                  public ItemTables,
                  public JobTables,
                  public PvpTables,
                  public RangeTables,
                  public RecruitTables,
                  public ShopTables,
                  public SkillTables,
                  public StageTables,
                  public StrengthenTables,
                  public WarTables,
                  public WorkshopTables {
public:
    ChessData();
    ~ChessData();

    // The start-up fill, when the resource update closes: switches, texts, constants
    // and tables as the update left them, then what the game state makes of them.
    int ChessInitData();
    void reloadData();
    // Reads every table, once, in the order in which they need each other.
    void ParseData();

    // The player's settings on this device, "setting_flag.dat".
    void saveSettingFlag();
    void loadSettingFlag();

    TableMap<std::string, channelList*> m_mChannelList;
    std::string m_sNewUrl;
    std::unique_ptr<const NoticeData> m_pNotice; // null until the server has answered
};

extern ChessData* vxData;

// Purchases of another platform; there are none here.
void initIOSBuyItems();
