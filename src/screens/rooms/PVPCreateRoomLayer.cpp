/*
 * Builds the form for a room's name, password and options, and sends what was entered through
 * PVPDataManager. The mode is set before any row is made, because rows() picks the heights by it.
 * A given room fills the fields first; otherwise defaults are used. All options share one
 * drop-down list: openOptions notes whose list it is, choose stores the value there, and confirm
 * reads the stored values.
 */
#include "screens/rooms/PVPCreateRoomLayer.h"

#include "net/PVPDataManager.h"
#include "net/RoomInfo.h"
#include "screens/rooms/RoomParts.h"

// The heights of the rows, and of the list that drops down below each option.
struct PVPCreateRoomLayer::Rows {
    float title, password;
    std::array<float, kRoomOptions> options, lists;
};

namespace {

constexpr float kCaptionX = 55, kFieldX = 175;
constexpr const char* kField = "img_ui/pvpMain/roomPassword.png";
// Indexed by option number, so the order must match that of the options array and of the heights
// in Rows.
constexpr const char* kOptionKeys[kRoomOptions] = {"jinrutiaojian", "dituxuanze", "guanzhanrenshu"};

Label* addCaption(Node* panel, const char* key, float y) {
    return addLabel(panel, Fmt("%s:", LL(key)), {.size = 18}, {kCaptionX, y});
}

EditBox* addField(Node* panel, const char* name, float y, const std::string& text, const std::string& hint) {
    // The limit holds for the name as well as for the password.
    constexpr int kLongest = 6;
    EditBox* box = addTextBox(
        panel, name, {.picture = kField, .hint = hint, .longest = kLongest, .hintColor = Color4B(97, 121, 146, 255)},
        {kFieldX, y});
    box->setText(text);
    addPicture(box, "img_ui/pvpMain/icon.png", {box->getContentSize().width - 7, middleOf(box).y}, kAtRight);
    return box;
}

} // namespace

const PVPCreateRoomLayer::Rows& PVPCreateRoomLayer::rows() const {
    // In order: title, password, the three options, their lists. The observers' row lies at 160
    // with its list at 120 in a new room, and at 150 with its list at 115 in a known one, where
    // everything moves down to make space for the room's number at the top.
    static constexpr Rows kNew{250, 210, {160, 160, 160}, {115, 115, 120}};
    static constexpr Rows kKnown{240, 200, {150, 200, 150}, {5, 75, 115}};
    return mode == kNewRoom ? kNew : kKnown;
}

bool PVPCreateRoomLayer::init(int wantedMode, const RoomInfo* room) {
    if (!YxLayer::init()) return false;
    mode = wantedMode;
    addChild(LayerColor::create({0, 0, 0, 126}));
    Sprite* panel = addPicture(this, "img_ui/pvpMain/roomBG3.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, mode == kNewRoom ? "img_ui/pvpMain/createRoom.png" : "img_ui/pvpMain/text1.png",
               {width / 2, height - 25});
    addButton(panel, "close", {.picture = kCross, .anchor = kAtTopRight, .sound = kCloseSound},
              {width - 10, height - 10}, [this] { removeFromParent(); });
    // Whether room is null decides the contents, while mode decides the heights and the message
    // sent, so the caller must pass two that fit together.
    room ? initShow(panel, *room) : createShow(panel);
    bottomButtons = {addRoomButton(panel, "cancel", kRoomJade, "quxiao", {85, 25}, [this] { removeFromParent(); }),
                     addRoomButton(panel, "confirm", kRoomRed, "queding", {192, 25}, [this] { confirm(); })};
    // Added to the panel last, so that the open list is drawn over the rows and buttons. The
    // option buttons made earlier reach it only when tapped.
    pullDown = PVPPullUpTableView::create([this](int value) { choose(value); });
    pullDown->setVisible(false);
    panel->addChild(pullDown);
    return true;
}

void PVPCreateRoomLayer::createShow(Node* panel) { addFields(panel, LL("jiaochangbishi"), ""); }

void PVPCreateRoomLayer::initShow(Node* panel, const RoomInfo& room) {
    addCaption(panel, "fangjianID", 280);
    addLabel(panel, room.id, {.size = 18, .anchor = kAtBottomLeft}, {105, 270});
    // The values must be in place before addFields, since addOption checks them and writes their
    // texts.
    options[kRankOption].value = room.score;
    options[kWarOption].value = room.warID;
    options[kObserverOption].value = room.observerSum;
    addFields(panel, room.roomName, room.password);
    for (EditBox* box : {titleBox, passwordBox}) box->setTextHorizontalAlignment(TextHAlignment::CENTER);
}

void PVPCreateRoomLayer::addFields(Node* panel, const std::string& title, const std::string& password) {
    addCaption(panel, "fangjianming", rows().title);
    addCaption(panel, "fangjianmima", rows().password);
    titleBox = addField(panel, "title", rows().title, title, "");
    passwordBox = addField(panel, "password", rows().password, password, LL("fangjianmimageshi"));
    for (int option = 0; option < kRoomOptions; ++option) addOption(panel, option);
}

// Rank and war change nothing, so their rows are hidden.
void PVPCreateRoomLayer::addOption(Node* panel, int index) {
    Option& option = options[static_cast<size_t>(index)];
    const float y = rows().options[static_cast<size_t>(index)];
    Label* caption = addCaption(panel, kOptionKeys[index], y);
    Sprite* field = addPicture(panel, kField, {kFieldX, y});
    // Hiding the field also hides the text and button inside it. The hidden options keep their
    // values, and confirm still sends them.
    for (Node* part : {static_cast<Node*>(caption), static_cast<Node*>(field)})
        part->setVisible(index == kObserverOption);
    const auto [width, height] = field->getContentSize();
    option.text = addLabel(field, "", {.size = 18, .anchor = kAtLeft}, {8, height / 2});
    option.button =
        addButton(field, Fmt("iconItem%d", index), {.picture = "img_ui/pvpMain/icon1.png", .sound = kSilent},
                  {width - 16, height / 2}, [this, index] { openOptions(index); });
    const std::map<int, std::string> texts = textsOfOption(index);
    // A value that the option does not offer, such as one from a room's settings, falls back to
    // kAnyValue. Each option's texts must therefore contain kAnyValue, or at() below throws.
    if (!texts.contains(option.value)) option.value = kAnyValue;
    option.text->setString(texts.at(option.value));
}

void PVPCreateRoomLayer::openOptions(int index) {
    chosenOption = static_cast<size_t>(index);
    pullDown->setPosition(kFieldX, rows().lists[chosenOption]);
    pullDown->reloadDataByIndex(index);
    // A second tap on the button closes the list without choosing.
    pullDown->setVisible(!pullDown->isVisible());
}

void PVPCreateRoomLayer::choose(int value) {
    // The list does not say whose value it reports, so the value goes to the option opened last.
    // It must be among that option's texts, or at() throws after the value has been stored.
    Option& option = options[chosenOption];
    option.value = value;
    option.text->setString(textsOfOption(static_cast<int>(chosenOption)).at(value));
    pullDown->setVisible(false);
}

void PVPCreateRoomLayer::confirm() {
    const std::string password = passwordBox->getText(), title = titleBox->getText();
    // An empty password is allowed and skips the check. A refused entry only brings a message, and
    // the form stays open with what was typed.
    if (!password.empty() && !isRoomCode(password)) return toast(LL("errorcode"));
    if (title.empty()) return toast(Fmt("%s%s", LL("fangjianming"), LL("errorcode")));
    NetData room;
    room.roomTitle = title;
    room.roomPassword = password;
    room.roomScore = options[kRankOption].value;
    room.roomWarID = options[kWarOption].value;
    room.observerLimit = options[kObserverOption].value;
    // The message gets the address of a local, which is gone once this method returns.
    PVPDataManager::getInstance()->sendMessage(
        mode == kNewRoom ? PVPDataManager::kCreateRoom : PVPDataManager::kChangeSettings, &room);
    // Closes at once, without waiting for the relay's answer.
    removeFromParent();
}

// Works on parts that init makes, so it may be called only after that. The bottom buttons are
// hidden rather than disabled, while the cross stays usable, so a reader can still leave the form.
void PVPCreateRoomLayer::setAllMenuCanTouch(bool on) {
    for (EditBox* box : {titleBox, passwordBox}) box->setEnabled(on);
    for (const Option& option : options) option.button->setEnabled(on);
    for (PictureButton* button : bottomButtons) button->setVisible(on);
}
