/*
 * Runs the chat panel: it turns network messages into lines of a list and sends what the player
 * types to the guild's room. Each message arrives as a NET_MESSAGE_EVENT and passes through hear,
 * which builds its line and trims the list. Senders are matched to the member table by the player
 * code inside their client ID. The player's own text is also handed to the kit as a message, so
 * that it can take the same way in.
 */
#include "screens/guild/GuildChatNode.h"

#include "data/ForbiddenWords.h"
#include "model/LoginInfo.h"
#include "net/ServerTool.h"
#include "platform/QdAVKit.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kMostLines = 99;
constexpr int kPlainMember = 4;                          // the position of whoever is not on the list any more
constexpr float kHeader = 25, kBottom = 50, kAbove = 75; // the hall's buttons lie above the list
constexpr Color4B kTyped{102, 102, 102, 255};

// A server's number, "_" and a name that may hold further ones.
std::string chatName(const std::string& name) {
    return Fmt("%d_%s", ServerTool::getInstance()->getOriginServerID(), name);
}

// Cuts at the first underscore only: "12_ab_c" gives "ab_c". Without an underscore, find returns
// npos, adding 1 wraps to 0, and the whole text is returned.
std::string playerCodeOf(const std::string& clientId) { return clientId.substr(clientId.find('_') + 1); }

bool mayTalk() { return history->loginInfo->loadPerAgreeLogin(); }

} // namespace

bool GuildChatNode::init(const Size& size) {
    if (!Node::init()) return false;
    setContentSize(size);
    // Has to come before the listener, since hear writes to the list created here.
    initShow();
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create("NET_MESSAGE_EVENT",
                               [this](EventCustom* event) { hear(static_cast<NetMessage*>(event->getUserData())); }),
        this);
    return true;
}

void GuildChatNode::initShow() {
    const auto [width, height] = getContentSize();
    list = ListView::create();
    list->setName("listview");
    // The list starts 50 above the bottom and ends 75 below the top: a panel 400 high leaves it
    // 275.
    list->setContentSize({width, height - kBottom - kAbove});
    list->setPosition({0, kBottom});
    list->setBounceEnabled(true);
    list->setClippingEnabled(true);
    addChild(list);

    box = addTextBox(this, "editbox",
                     {.picture = "img_ui/guild/guild/guild_cont2.png",
                      .hint = LL("djsrwz"),
                      .fontSize = 20,
                      .color = kTyped,
                      .hintColor = kTyped},
                     {width / 2, 25}, [this] { doSend(); });
    box->setInputMode(EditBox::InputMode::SINGLE_LINE);
    addButton(this, "send",
              {.picture = "img_ui/guild/guild/guild_btn6.png",
               .caption = LL("send"),
               .text = {.size = 20},
               .press = Press::none,
               .anchor = kAtBottomRight},
              {width, 0}, [this] { doSend(); });
}

void GuildChatNode::setGuildCode(const char* code) {
    guildCode = code;
    if (mayTalk()) QdAVKit::getInstance()->getConversationHistory(chatName(guildCode));
}

void GuildChatNode::setMembers(const Json::Value& listed) {
    // Lines already shown are not rebuilt, so a sender's name and icons depend on the table at the
    // time his message came. Anything but an array leaves the table empty, and of two entries with
    // the same code the first is kept.
    members.clear();
    if (!listed.isArray()) return;
    for (const Json::Value& member : listed) {
        const std::string code = jsonText(member, "playerCode");
        members.emplace(code, ChatMemberInfo{code, jsonText(member, "nickname"), jsonLevel(member, "vip"),
                                             jsonInt(member, "position")});
    }
}

const ChatMemberInfo* GuildChatNode::getMemberInfo(const std::string& playerCode) const {
    const auto found = members.find(playerCode);
    return found == members.end() ? nullptr : &found->second;
}

// --- listening ------------------------------------------------------------------

void GuildChatNode::hear(NetMessage* message) {
    list->pushBackCustomItem(createBubbleMsg(message));
    if (std::ssize(list->getItems()) > kMostLines) list->removeItem(0);
    // The new line must be laid out before scrolling, or the bottom would be taken from the old
    // height. Lines from the history jump there at once, fresh ones glide.
    list->forceDoLayout();
    if (message->isFromHistory)
        list->jumpToBottom();
    else
        list->scrollToBottom(0.3f, true);
}

Widget* GuildChatNode::createBubbleMsg(NetMessage* message) {
    maskForbiddenWords(message->content);
    const float width = getContentSize().width;
    Label* text = makeLabel(message->content, {.size = 14, .anchor = kAtTopLeft, .width = width - 100});
    Layout* line = Layout::create();
    // Text 17 high makes a line of 62: its top lies at 32, under the header, and 15 stay free
    // below it.
    const float height = text->getContentSize().height + 10 + kHeader + 10;
    line->setContentSize({width, height});
    addSender(line, message->from);
    text->setPosition({55, height - kHeader - 5});
    line->addChild(text);
    return line;
}

void GuildChatNode::addSender(Widget* line, const std::string& clientId) {
    const ChatMemberInfo* sender = getMemberInfo(playerCodeOf(clientId));
    Vec2 place(20, line->getContentSize().height);
    const auto addIcon = [&](const std::string& picture) {
        // The picture is placed first and the position moves on afterwards, so an icon 20 wide at
        // x 20 puts the next item at 50. The name takes whatever place the icons leave.
        place.x += addPicture(line, picture, place, kAtTopLeft)->getContentSize().width + 10;
    };
    // A sender who is not in the table gets the plain member's icon and his full client ID as
    // name.
    addIcon(Fmt("img_ui/guild/guild/guild_icon%d.png", sender ? sender->position : kPlainMember));
    if (sender && sender->vip > 0) addIcon(Fmt("img_ui/guild/guild/icon_vip/guild_vip%d.png", sender->vip));
    addLabel(line, sender ? sender->nickname : clientId, {.size = 14, .color = {238, 210, 150}, .anchor = kAtTopLeft},
             place);
}

// --- talking --------------------------------------------------------------------

// The rooms send nobody his own line: he reads it as if it had come from there.
void GuildChatNode::doSend() {
    const std::string text = box->getText();
    if (text.empty()) return toast(LL("djsrwz"));
    // If talking is not allowed nothing is sent, yet the box is emptied all the same.
    if (mayTalk()) {
        QdAVKit* kit = QdAVKit::getInstance();
        NetMessage* own = kit->employ();
        own->content = text;
        // Has the same form as other senders' IDs, so that addSender can find the player in the
        // member table.
        own->from = chatName(ServerTool::getInstance()->getCurCode());
        own->timestamp = static_cast<unsigned>(ServerTool::getInstance()->getServerTime());
        kit->addNetMessage(own);
        kit->sendRoomTextMessage(chatName(guildCode), text);
    }
    box->setText("");
}
