/*
 * Fills the interface tables from their JSON files: unlock levels, tips, error texts, sweep times,
 * feature switches and main page buttons. Simple tables go through loadTable or loadPairs, the
 * others walk the rows themselves. The loaders don't depend on one another, but getOpenLevelList
 * builds its index from the list it has just loaded.
 */
#include "data/InterfaceTables.h"

#include "data/TableLoader.h"

void InterfaceTables::getOpenLevelList() {
    using Open = OpenLevelListData;
    loadTable("json/dic_openlevel.json", m_mOpenLevelList,
              {
                  {"id", &Open::id, ifInt},
                  {"openlevel", &Open::openlevel, ifInt},
                  {"name", &Open::name, ifText},
                  {"showLevel", &Open::showLevel, ifPresent},
              });
    // The list is keyed by position, so this index is the way from a function id to its entry:
    // look up the position first, then the record.
    for (const auto& [position, open] : m_mOpenLevelList) m_mOpenLevelIndex.slot(open->id) = position;
}

void InterfaceTables::getTips() {
    for (const TableRow& row : TableFile("json/tips.json")) m_ppTips.push_back(row.text("content"));
    m_nTipsNum = static_cast<int>(m_ppTips.size());
}

void InterfaceTables::getNetErrorMSG() {
    for (const TableRow& row : TableFile("json/net_error_msg.json"))
        m_mNetErrorMsg.slot(row.number("code")) = row.text("info");
}

void InterfaceTables::loadPressTime() { loadPairs("json/press_time.json", m_mPressTime, "mapid", "time"); }

void InterfaceTables::loadVipPressTime() { loadPairs("json/vip_press_time.json", m_mVipPressTime, "vip", "rate"); }

void InterfaceTables::getFuncState() {
    // Here the column names are the data: a row with two columns gives two switches, and a name
    // that comes again in a later row takes the later number.
    for (const TableRow& row : TableFile("json/net_funcstate.json"))
        for (const std::string& name : row.keys()) m_mFuncState.slot(name) = row.number(name);
}

void InterfaceTables::getFunctionIsOpen() {
    loadTable("json/dic_open.json", m_mFunctionIsOpen, &FunctionIsOpen::name,
              {
                  {"name", &FunctionIsOpen::name, ifText},
                  {"isopen", &FunctionIsOpen::isopen, ifInt},
              });
}

void InterfaceTables::getDicPermissionDate() {
    for (const TableRow& row : TableFile("json/dic_permission.json"))
        m_mPermission.slot(row.text("title")) = row.text("content");
}

void InterfaceTables::getMainPageBtnData() {
    const TableFile file("json/net_MainPageBtn.json");
    // When the file can't be read, the pointer stays as it was, so null still means that nothing
    // was loaded.
    if (!file.isRead()) return;
    if (!m_pMainPageBtn) m_pMainPageBtn = new std::remove_pointer_t<decltype(m_pMainPageBtn)>;
    const Fields<MainPageBtnData> fields = {{"type", &MainPageBtnData::type}, {"open", &MainPageBtnData::open}};
    for (const TableRow& row : file) {
        const int place = row.number("pos");
        // Checked before the cast, so that just 0 to 4 become a MainPageBtnPos; rows with another
        // place are skipped.
        if (place < MainPageTopRightFirst || place > MainPageTopLeftSecond) continue;
        auto& line = m_pMainPageBtn->slot(static_cast<MainPageBtnPos>(place));
        // Emptied first, or a line that is now shorter would keep its old buttons at the end.
        line.clear();
        for (const TableRow& button : row.rows("children")) line.slot(button.position) = button.record(fields);
    }
}
