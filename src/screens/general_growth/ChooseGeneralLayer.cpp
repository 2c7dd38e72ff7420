/*
 * Shows two rows, one for each role a general can take, and lets the player start a task, swap
 * roles or give the task up. Each action asks first, then goes through send, which books the reply
 * into the game state, redraws the rows and tells the opener. The rows are drawn only from that
 * state, so a booking function has to finish before updateShow runs. The booking functions are
 * free functions without state of their own, and send is handed the one that fits the request.
 */
#include "screens/general_growth/ChooseGeneralLayer.h"

#include "model/ViceGenerals.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kRulesGuide = 109;
constexpr int kQuestionWidth = 490;
constexpr Color3B kTitleColor{255, 210, 129}, kOpenColor{34, 139, 34}, kClosedColor{112, 128, 144};

std::string pictureOf(int type, bool isLit) { return Fmt("img_ui/general/icon%d_%d.png", type, isLit ? 2 : 1); }

// What stands under the role that he has: a vice general who serves names his main general.
std::string statusOf(const HistoryActor& general) {
    // Slot 1 of a vice general holds the hero id of the general he serves; the design table is
    // keyed one lower. For other types the pointer stays null and the plain text is used.
    ActorAttr* main =
        general.getGeneralType() == kViceGeneral ? vxData->m_mDicHero[viceInSlot(general, 1) - 1] : nullptr;
    return main ? Fmt("%s:%s", LL("pzzhujiang"), main->getActorName()) : LL("useing");
}

// --- questions --------------------------------------------------------------

DJPopLayer* ask(const char* titleKey, Color3B color, int kerning, Node* asker, std::function<void()> onYes) {
    // Opened with an empty question. The caller puts in its text through the dialog that is
    // returned, with setTitle or describeTask.
    DJPopLayer* dialog = askQuestion(asker, "", std::move(onYes));
    dialog->setTitleColor(LL(titleKey), color, kerning);
    dialog->setTitleSize(kQuestionWidth);
    return dialog;
}

void describeTask(DJPopLayer* dialog, int type) {
    const char* role = type == kMainGeneral ? "zhujiang" : "fujiang";
    const auto part = [role](int number) -> std::string { return LL(Fmt("%srichtext%d", role, number).c_str()); };
    // The pieces are coloured by position, odd ones red: the role, part 2 and part 3. A piece put
    // in or taken out shifts the colours of all that follow. The quotation marks sit in the
    // neighbours of the role and so stay white.
    const std::vector<std::string> texts{Fmt("%s\"", LL("jinjie")), LL(role), "\"" + part(1),   part(2),
                                         Fmt(",%s", LL("and")),     part(3),  LL("shifoukaiqi")};
    std::vector<Color3B> colors;
    for (size_t i = 0; i < texts.size(); ++i) colors.push_back(i % 2 ? Color3B::RED : Color3B::WHITE);
    dialog->setRichTxt(texts, colors, std::vector<int>(texts.size(), 18), kQuestionWidth);
}

// --- replies ----------------------------------------------------------------

// Whom the record names, with the type that it gives him; null when he is unknown.
HistoryActor* bookType(const Json::Value& record) {
    HistoryActor* general = knownGeneral(jsonInt(record, "heroID"));
    // A record without a whole number as type leaves his type as it is, but he is still returned,
    // so the caller can book the rest.
    if (general && jsonMember(record, "type").isInt()) bookGeneralType(*general, jsonInt(record, "type"));
    return general;
}

void bookStartedTask(const Json::Value& result) {
    // Cleared first, so that no earlier task outlives the reply.
    history->heroTaskMap.clear();
    bookGeneralTask(result);
}

void bookAbandonedTask(const Json::Value& result) {
    // The same reply carries the state of the tasks at its top level and the general under
    // heroInfo.
    bookStartedTask(result);
    HistoryActor* general = bookType(jsonMember(result, "heroInfo"));
    if (!general) return;
    general->ownSeids.clear();
    general->servantSeids.clear();
    general->servantMap.clear();
    // The slots are put back as 0, meaning nobody, so that each number from 1 to kViceSlots has an
    // entry again.
    for (int slot = 1; slot <= kViceSlots; ++slot) general->servantMap[slot] = 0;
    general->UpdataGoodEffect(1);
}

void bookChangedRole(const Json::Value& result) {
    // The task is optional here; without it the booked tasks stay untouched.
    if (const Json::Value& task = jsonMember(result, "task"); !task.isNull()) bookStartedTask(task);
    HistoryActor* general = bookType(result);
    if (!general) return;
    bookViceLinks(*general, result, "servantObj");
    general->UpdataGoodEffect(1);
    // These generals lose their partner through the change: slot 1 is emptied, and each is marked
    // again in the index under the type he keeps. Ids the player's state does not know are passed
    // over.
    for (const auto& [index, heroId] : jsonIds(jsonMember(result, "servantArr")))
        if (HistoryActor* released = knownGeneral(heroId)) {
            released->servantMap[1] = 0;
            history->playerInfo->generalTypeIndex[released->getGeneralType()][heroId] = 1;
        }
    // The reply gives the number of tokens left, not the number spent, so it replaces the count.
    if (jsonMember(result, "count").isInt()) history->consumableCounts[kRoleToken] = jsonCount(result, "count");
}

} // namespace

bool ChooseGeneralLayer::init(int heroId, EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    generalId = heroId;
    openerDelegate = delegate;
    initShow();
    // Needs the rows from initShow. An unknown general leaves them as built, with no role to
    // choose.
    updateShow();
    return true;
}

void ChooseGeneralLayer::initShow() {
    addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* frame = addPicture(this, "img_ui/treasure/new/1/frame_1.png", uiScreenCentre());
    Scale9Sprite* panel = uiAdd(frame, Scale9Sprite::create(getRespath("img_ui/general/frame1.png", 0, 0)),
                                middleOf(frame) + Vec2(0, 13));
    // Only the 44 by 44 patch that begins 8 in from the corner stretches when the panel is sized,
    // so the border keeps its thickness.
    panel->setCapInsets({8, 8, 44, 44});
    panel->setContentSize({656, 304});
    for (const int type : {kMainGeneral, kViceGeneral}) addRow(frame, type);
    addButton(frame, "help", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopRight},
              middleOf(frame) * 2 - Vec2(14, 16), [] { openScreen(ActorDetailGuideLayer::create(kRulesGuide)); });
    closeOnTapOutside(this, frame);
}

void ChooseGeneralLayer::addRow(Node* frame, int type) {
    // Type 1 starts at x 110 and type 2 at 418. The button names below count from 0 instead.
    const Vec2 corner(110 + 308 * (type - 1), 100);
    Row& row = rows[type];
    row.picture = addPicture(frame, pictureOf(type, false), corner, kAtBottomLeft);
    addPicture(row.picture, "img_ui/general/status_band.png", {middleOf(row.picture).x, 40});
    row.status =
        addLabel(frame, "", {.size = 24, .outline = Color4B::BLACK}, corner + Vec2(middleOf(row.picture).x, 40));
    row.choose = addButton(frame, Fmt("chooseMenu%d", type - 1),
                           {.picture = kRedButton, .caption = LL("select"), .text = {.size = 20}, .anchor = kAtBottom},
                           corner + Vec2(middleOf(row.picture).x, 18), [this, type] { choose(type); });
    row.choose->getCaption()->setLetterSpacing(8);
    // Stays disabled until showRow has found that he may take this role.
    row.choose->setEnabled(false);

    // Holds the bar, its text and the abandon button, so that showRow can hide them with one call.
    // Places inside it are relative to the corner.
    row.running = uiAdd(frame, Node::create(), corner);
    Sprite* trough = addPicture(row.running, "img_ui/general/pic_line1.png", {0, -54}, kAtBottomLeft);
    trough->setScaleX(0.83f);
    // The size before scaling. The fill is a child of the trough and is narrowed along with it, so
    // its width must be worked out in these units.
    row.bar = trough->getContentSize();
    row.fill = addPicture(trough, "img_ui/general/pic_line2.png", {0, middleOf(trough).y}, kAtLeft);
    // The bounding box does include the scaling, and gives the middle as seen. The text hangs on
    // the outer node, so that the 0.83 does not squeeze its letters.
    const Rect box = trough->getBoundingBox();
    row.progress = addLabel(row.running, "", {.size = 14, .outline = Color4B::BLACK}, {box.getMidX(), box.getMidY()});
    addButton(row.running, Fmt("cancalMenu%d", type - 1),
              {.picture = "img_ui/event/new/btn_2.png",
               .caption = LL("fangqi"),
               .text = {.size = 14},
               .anchor = kAtBottomLeft},
              {194, -56}, [this] { abandon(); })
        ->getCaption()
        ->setLetterSpacing(4);
}

bool ChooseGeneralLayer::isOpenToHim(int type) const {
    // The main role is open to everyone; the other needs an entry under his hero id.
    return type == kMainGeneral || vxData->m_mAdjutantOpenByHid.count(generalId);
}

void ChooseGeneralLayer::updateShow() {
    if (const HistoryActor* general = knownGeneral(generalId))
        for (const int type : {kMainGeneral, kViceGeneral}) showRow(type, *general);
}

void ChooseGeneralLayer::showRow(int type, const HistoryActor& general) {
    const auto found = history->heroTaskMap.find(generalId);
    // A task counts only while he has no role yet, and only if it is his own.
    const bool hasTask = general.getGeneralType() == kOrdinaryGeneral && found != history->heroTaskMap.end();
    // A copy, because operator[] may add entries. Entry 0 is the role aimed at and entry 1 the
    // wins so far; without a task both read as 0.
    std::map<int, int> task = hasTask ? found->second : std::map<int, int>();
    const bool isHis = general.getGeneralType() == type, isRunning = task[0] == type;
    // A running task bars both rows: the one aimed at shows its progress and the other looks
    // closed. A general with a role can still choose the other one if it is open to him.
    const bool isChoosable = !isHis && !hasTask && isOpenToHim(type);
    const bool isClosed = !isHis && !isRunning && !isChoosable;

    const Row& row = rows[type];
    uiSetPicture(row.picture, pictureOf(type, !isClosed));
    row.choose->setVisible(isChoosable);
    row.choose->setEnabled(isChoosable);
    row.status->setVisible(!isChoosable);
    row.status->setString(isHis ? statusOf(general) : LL(isRunning ? "renwuing" : "weikaiqis"));
    row.status->setTextColor(Color4B(isClosed ? kClosedColor : kOpenColor));
    row.running->setVisible(isRunning);
    // Only the bar is held to the target; the text below shows the count as booked.
    const int progress = std::clamp(task[1], 0, kTaskTarget);
    // Crops the picture instead of scaling it. With a target of 20 and a bar 210 wide, 5 wins give
    // trunc(52.5), so 52. The rectangle starts at 0, 0 of the texture, so the picture must not be
    // part of a sheet.
    row.fill->setTextureRect({0, 0, std::trunc(progress * row.bar.width / kTaskTarget), row.bar.height});
    row.progress->setString(LF("jjcwin", task[1], kTaskTarget));
}

void ChooseGeneralLayer::choose(int type) {
    if (!history->isOwnActor(generalId)) return toast(LL("zhaomuhouxuanze")); // the roster shows recruits, too
    if (!isOpenToHim(type)) return toast(LL("wujiangwkqfj"));
    const HistoryActor& general = *knownGeneral(generalId);
    const int present = general.getGeneralType();
    // A vice general who serves someone must be released before he can change.
    if (present == kViceGeneral && viceInSlot(general, 1) > 0) return toast(LL("qxxxfj"));
    // With another role already he changes at once by resetHeroModel; an ordinary general has to
    // earn the role through a task.
    const bool changesRole = present != kOrdinaryGeneral && present != type;
    // The type and the flag are captured by value, since the answer comes after this method has
    // returned.
    DJPopLayer* dialog = ask("xuanzejiangguan", kTitleColor, 0, this, [this, type, changesRole] {
        const NetForm form = NetForm::ofPlayer().add("heroID", generalId).add("type", type);
        if (changesRole)
            send("resetHeroModel", "RESETHEROMODEL", form, bookChangedRole);
        else
            send("selectHeroTask", "SELECTHEROTASK", form, bookStartedTask);
    });
    if (changesRole)
        dialog->setTitle(LL("changejiangline"));
    else
        describeTask(dialog, type);
}

void ChooseGeneralLayer::abandon() {
    ask("tishi", Color3B::WHITE, 15, this, [this] {
        // The form names only the player, not the general; the reply's heroInfo says whom to
        // reset.
        send("resetHeroTask", "RESETHEROTASK", NetForm::ofPlayer(), bookAbandonedTask);
    })->setTitle(LL("quxiaoline"));
}

void ChooseGeneralLayer::send(const char* function, const char* tag, const NetForm& form,
                              void (*book)(const Json::Value&)) {
    const auto onReply = [this, book](const Json::Value& result) {
        // Booked first, so that both the rows and the opener read the new state. The layer stays
        // open, and a task just started can be abandoned from it.
        book(result);
        updateShow();
        if (EventDelegate* opener = openerDelegate.get()) opener->ChildCloseLayer(0);
    };
    ITools::getInstance()->call(function, form, this, onReply, {.tag = tag});
}
