/*
 * Shows the pending applications in a list and sends the player's yes or no for each. The rows
 * come from one request made at the end of init, and each cell reads its data through the owning
 * view by index. Both buttons of a cell lead to doApployOp, which sends the answer and takes the
 * row out, while the replies only set isChanged. On closing, that flag decides whether the opener
 * is told to reset its own list.
 */
#include "screens/guild/GuildApplyTableView.h"

#include "screens/guild/GuildRoom.h"
#include "ui/kit/Kit.h"

namespace {

constexpr ListLook kList{.view = {652, 330}, .cell = {652, 42}, .emptyText = "zanwushenqing"};
constexpr float kNameX = 30, kLevelX = 170, kDateX = 294, kRefuseX = 530, kAcceptX = 600;

class GuildApplyCell : public ListCell {
public:
    using ListCell::init;
    bool init(GuildApplyTableView* owner) {
        if (!ListCell::init()) return false;
        list = owner;
        const float y = kList.cell.height / 2;
        addPicture(this, "img_ui/guild/member/cont_3.png", {kList.cell.width / 2, y});
        // The table pairs the address of each label field with its column, and the loop creates
        // the label and stores it there. The headings in the view use the same column constants.
        for (auto [label, x] : {std::pair{&nameLab, kNameX}, {&lvLab, kLevelX}, {&timeLab, kDateX}})
            *label = addLabel(this, "", {.size = 18, .anchor = kAtLeft}, {x, y});
        // The index is read at the tap and not when the cell is made, since after an erase the
        // same place in the list stands for another applicant.
        addGuildButton(this, "disAgree", "img_ui/guild/member/btn_2.png", "img_ui/guild/member/text_15.png",
                       {kRefuseX, y}, [this] { list->doApployOp(getIndex(), false); });
        addGuildButton(this, "agree", "img_ui/guild/member/btn_3.png", "img_ui/guild/member/text_16.png", {kAcceptX, y},
                       [this] { list->doApployOp(getIndex(), true); });
        return true;
    }

    void show(int index) override {
        const GuildApplyData& application = list->getElemDataByIndex(index);
        nameLab->setString(application.nickname);
        lvLab->setString(std::to_string(application.lv));
        timeLab->setString(getTimeStringByMills(application.applyAt));
    }

private:
    GuildApplyTableView* list = nullptr;
    Label *nameLab = nullptr, *lvLab = nullptr, *timeLab = nullptr;
};

} // namespace

// The argument counts seconds, whatever the name says: 86400 gives 1970-01-02.
std::string getTimeStringByMills(long seconds) { return ITools::getInstance()->formatTime(seconds, "%Y-%m-%d", false); }

bool GuildApplyTableView::init(EventDelegate* opener) {
    if (!ListLayer::init()) return false;
    delegate = opener;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/guild/member/frame_2.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/guild/member/text_14.png", {size.width / 2, size.height - 26});
    addButton(frame, "close", {.picture = kCross, .sound = kCloseSound}, {size.width - 30, size.height - 26},
              [this] { close(); });
    Sprite* bar = addPicture(frame, "img_ui/guild/member/cont_3.png", {size.width / 2, size.height - 71});
    constexpr std::pair<const char*, float> kHeadings[] = {
        {"mingcheng", kNameX}, {"dengjishangsheng", kLevelX}, {"applytime", kDateX}, {"operation", 542}};
    for (const auto& [text, x] : kHeadings)
        addLabel(bar, LL(text), {.size = 20, .color = kGuildName, .anchor = kAtLeft}, {x, middleOf(bar).y});
    addList(frame, kList, {2, 2});
    askGuild("getGuildApplyList", NetForm::ofPlayer(), this,
             [this](const Json::Value& result) { loadApplications(jsonMember(result, "applies")); });
    return true;
}

ListCell* GuildApplyTableView::makeCell() { return createRef<GuildApplyCell>(this); }

void GuildApplyTableView::loadApplications(const Json::Value& list) {
    // A reply without an array leaves the rows as they are. Entries without a playerID are skipped
    // below, because an answer could not name the applicant.
    if (!list.isArray()) return;
    applications.clear();
    for (const Json::Value& application : list)
        if (!jsonMember(application, "playerID").isNull())
            applications.push_back({jsonText(application, "playerID"), jsonText(application, "nickname"),
                                    jsonLevel(application, "lv"), jsonLong(application, "applyAt")});
    reloadFromStart();
}

void GuildApplyTableView::doApployOp(int index, bool agree) {
    if (index < 0 || index >= itemCount()) return;
    // Built before the row is erased, as the ID comes from it. The answer travels as 1 or 0.
    const NetForm form = NetForm::ofPlayer().add("playerID", applications[index].playerID).add("agree", int{agree});
    const auto onReply = [this](const Json::Value& result) {
        if (!jsonBool(result, "ok")) return;
        isChanged = true;
        toast(LL("chenggong"), News::good);
    };
    // Another has answered him: he may be a member by now.
    askGuild("agreeApplyOP", form, this, onReply, {.onFailure = [this] { isChanged = true; }});
    // The row goes without waiting for the reply, and a failed request does not bring it back.
    applications.erase(applications.begin() + index);
    reloadKeepingPlace();
}

void GuildApplyTableView::close() {
    Json::Value report;
    report["type"] = "resetList";
    // Keeps the layer alive if the opener lets go of it during the callback.
    const RefPtr<Node> keep(this);
    if (EventDelegate* opener = delegate; opener && isChanged) opener->childCallBack(report);
    removeFromParent();
}
