#pragma once

#include "ui/kit/ListLayer.h"

struct GuildApplyData {
    std::string playerID, nickname;
    int lv = 0;
    int64_t applyAt = 0; // seconds
};
// The day in UTC.
std::string getTimeStringByMills(long seconds);

// Who asks to join the guild. An answered row goes at once; the opener hears "resetList" when this closes
// after an answer.
class GuildApplyTableView : public ListLayer {
public:
    static GuildApplyTableView* create(EventDelegate* opener) { return createRef<GuildApplyTableView>(opener); }
    const char* className() const override { return "GuildApplyTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* opener);

    const GuildApplyData& getElemDataByIndex(int index) const { return applications.at(index); }
    void doApployOp(int index, bool agree);

private:
    int itemCount() const override { return static_cast<int>(applications.size()); }
    ListCell* makeCell() override;
    void loadApplications(const Json::Value& list);
    void close();

    std::vector<GuildApplyData> applications; // as the server orders them
    Weak<EventDelegate> delegate;
    bool isChanged = false;
};
