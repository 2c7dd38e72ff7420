#include "screens/guild/GuildMissionTableView.h"

#include "screens/guild/GuildRoom.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr Size kRow{708, 110};
constexpr int kShownShares = 3;
constexpr Color3B kFaint{132, 148, 168}, kPale{198, 208, 229}, kYellow{214, 198, 24};

// The later of two equals comes first.
void putLargestFirst(std::vector<GuildMissionShare>& shares) {
    for (size_t place = 0; place < shares.size(); ++place)
        for (size_t later = place + 1; later < shares.size(); ++later)
            if (shares[place].num < shares[later].num) std::swap(shares[place], shares[later]);
}

// Held just above the target.
int progressOf(const std::vector<GuildMissionShare>& shares, int target) {
    int64_t sum = 0;
    for (const GuildMissionShare& share : shares) sum += share.num;
    return sum >= target ? target + 1 : static_cast<int>(sum);
}

class GuildMissionCell : public ListCell {
public:
    using ListCell::init;
    bool init(const GuildMissionTableView* owner) {
        board = owner;
        ground = addPicture(this, "img_ui/guild/task/cont_5.png", {kRow.width / 2, kRow.height / 2});
        name = addLabel(ground, "",
                        {.size = 18, .color = kYellow, .outline = Color4B(41, 38, 2, 100), .anchor = kAtTopLeft},
                        {20, 96});
        addLabel(ground, Fmt("%s:", LL("juntuanjingyan")), {.size = 14, .color = kFaint, .anchor = kAtTopLeft},
                 {170, 94});
        experience = addLabel(ground, "", {.size = 14, .anchor = kAtTopLeft}, {242, 94});
        info = addLabel(ground, "", {.size = 14, .color = kFaint, .anchor = kAtTopLeft, .width = 240}, {20, 66});
        Sprite* track = addPicture(ground, "img_ui/guild/task/bar_1.png", {20, 17}, kAtLeft);
        bar = addPicture(track, "img_ui/guild/task/bar_2.png", {2, middleOf(track).y}, kAtLeft);
        progress = addLabel(track, "", {.size = 14}, middleOf(track));
        personal = addReward("personalGoodItem", "gerenjiangli", 350);
        guild = addReward("guildGoodItem", "juntuanjiangli", 430);
        addShares();
        return true;
    }

    void show(int index) override {
        const GuildMissionData& mission = board->getElemDataByIndex(index);
        const NetGuildMission& design = *mission.design;
        setName(Fmt("mission%d", design.no));
        name->setString(design.name);
        info->setString(design.description);
        experience->setString(std::to_string(design.guild_exp));
        showReward(personal, design.personal_reward);
        showReward(guild, design.guild_reward);
        const int target = guildMissionTarget(design.no, design.per_member, board->getGuildLevel());
        const int done = std::min(mission.totalCompleteNum, target);
        bar->setScaleX(static_cast<float>(done) / static_cast<float>(target));
        progress->setString(Fmt("%d/%d", done, target));
        for (int place = 0; place < kShownShares; ++place) {
            const bool isThere = place < std::ssize(mission.shares);
            for (Label* label : {names[place], parts[place]}) label->setVisible(isThere);
            if (!isThere) continue;
            names[place]->setString(mission.shares[place].nickName);
            parts[place]->setString(missionShareText(mission.shares[place].num, target));
        }
    }

private:
    HumbleGoodsSprite* addReward(const char* id, const char* captionKey, float x) {
        Sprite* plate = addPicture(ground, "img_ui/guild/task/cont_2.png", {x, 86});
        addLabel(plate, LL(captionKey), {.size = 14, .color = kPale}, middleOf(plate));
        Sprite* holder = addPicture(ground, "img_ui/guild/task/cont_3.png", {x, 40});
        HumbleGoodsSprite* icon = addCentred(holder, HumbleGoodsSprite::create(1, 1, 0.8f, false, false));
        icon->setName(id);
        return icon;
    }
    // The last of several is what the row has a place for.
    static void showReward(HumbleGoodsSprite* icon, const GroupMap& reward) {
        icon->setVisible(!reward.empty());
        if (reward.empty()) return;
        IntMap goods = reward.rbegin()->second;
        icon->updataShow(goods[0], goods[1]);
    }
    void addShares() {
        PictureButton* box = addButton(
            ground, "missionBg", {.picture = "img_ui/guild/task/cont_4.png", .press = Press::none}, {585, 52},
            [this] { openScreen(PlayerMissionListLayer::create(board->getElemDataByIndex(getIndex()).shares)); });
        addLabel(box, LL("renwuwancheng"), {.size = 14, .color = kPale}, {middleOf(box).x, 82});
        for (int place = 0; place < kShownShares; ++place) {
            const float y = 56 - 20 * static_cast<float>(place);
            names[place] = addLabel(box, "", {.size = 14, .color = kYellow, .anchor = kAtLeft}, {16, y});
            parts[place] = addLabel(box, "", {.size = 14, .color = kYellow, .anchor = kAtRight}, {188, y});
        }
    }

    const GuildMissionTableView* board = nullptr;
    Sprite *ground = nullptr, *bar = nullptr;
    Label *name = nullptr, *experience = nullptr, *info = nullptr, *progress = nullptr;
    HumbleGoodsSprite *personal = nullptr, *guild = nullptr;
    Label *names[kShownShares] = {}, *parts[kShownShares] = {};
};

} // namespace

bool GuildMissionTableView::init(int level) {
    if (!ListLayer::init()) return false;
    guildLevel = level;
    setSwallow(false);
    sendNetRequest();
    reopenOnNewDay(this, [level] { openScreen(GuildMissionTableView::create(level)); });
    return true;
}

void GuildMissionTableView::sendNetRequest() {
    askGuild("getGuildMission", NetForm::ofPlayer(), this,
             [this](const Json::Value& result) {
                 loadGuildJson(result);
                 const Json::Value& wanted = jsonMember(result, "missions");
                 initShowElem(wanted.isObject() ? static_cast<int>(wanted.size()) : 0);
                 setSwallow(true);
             },
             {.tag = "GUILD_MISSION", .onFailure = [this] { removeFromParent(); }});
}

void GuildMissionTableView::loadGuildJson(const Json::Value& result) {
    guildLevel = jsonLevel(result, "dayLv", guildLevel);
    std::map<int, std::vector<GuildMissionShare>> shares;
    const Json::Value& told = jsonMember(result, "userMissionOps");
    for (const Json::Value& share : told.isArray() ? told : Json::Value(Json::arrayValue)) {
        const int no = std::atoi(jsonText(share, "no").c_str());
        shares[no].push_back(
            {no, jsonCount(share, "num"), jsonText(share, "nickName"), jsonText(share, "playerCode"), guildLevel});
    }
    for (const auto& [no, perMember] : jsonIds(jsonMember(result, "missions"))) {
        const int target = guildMissionTarget(no, perMember, guildLevel), done = progressOf(shares[no], target);
        completed += done >= target;
        const NetGuildMission* design = vxData->m_mNetGuildMission[no];
        if (!design) continue;
        putLargestFirst(shares[no]);
        missions.push_back({design, done, shares[no]});
    }
}

void GuildMissionTableView::initShowElem(int wanted) {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/guild/task/frame_1.png", uiScreenCentre());
    const auto [width, height] = frame->getContentSize();
    addPicture(frame, "img_ui/guild/task/text_1.png", {width / 2, height - 26});
    Sprite* strip = addPicture(frame, "img_ui/guild/task/cont_1.png", {width / 2, height - 72});
    const float line = middleOf(strip).y, right = strip->getContentSize().width;
    addPicture(strip, "img_ui/guild/task/text_2.png", {right - 166, line}, kAtRight);
    addLabel(strip, Fmt("%d/%d", completed, wanted), {.size = 16, .color = kGuildText, .anchor = kAtLeft},
             {right - 156, line});
    addButton(frame, "close", {.picture = kCross, .sound = kCloseSound}, {width - 30, height - 26},
              [this] { removeFromParent(); });
    addList(frame, {.view = {715, 355}, .cell = kRow}, {10, 15});
}

ListCell* GuildMissionTableView::makeCell() { return createRef<GuildMissionCell>(this); }
