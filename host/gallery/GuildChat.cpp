// The guild's chat, with what is said in it just now.
#include "gallery/Gallery.h"
#include "model/JsonFields.h"
#include "platform/QdAVKit.h"
#include "screens/guild/GuildChatNode.h"

namespace {

// Each sender is "1_" followed by a playerCode from the member list below. The last one, 1_gone,
// matches no member and shows a line from someone who is not in the list.
constexpr std::pair<const char*, const char*> kLines[] = {
    {"1_a", "今晚八时开战，望诸位准时。"},
    {"1_b", "末将领命！"},
    {"1_c", "请问军团首领每周可以挑战几次？我刚刚加入，还不熟悉规矩。若有多余的攻城器械，也请分我一些。"},
    {"1_gone", "后会有期。"}};

const Gallery::Page chat("GuildChatNode",
                         {{"聊天",
                           [] {
                               GuildChatNode* panel = GuildChatNode::create({640, 490});
                               // The members are set before the first message arrives, so the
                               // panel has their names and positions by then.
                               panel->setMembers(parseJson(R"([
                                 {"playerCode": "a", "nickname": "江东小霸王", "vip": 12, "position": 1},
                                 {"playerCode": "b", "nickname": "赵子龙", "vip": 0, "position": 3},
                                 {"playerCode": "c", "nickname": "百战老将", "vip": 3, "position": 4}])"));
                               for (const auto& [from, text] : kLines) {
                                   // The message object comes from QdAVKit itself and goes back to
                                   // it once sender and text are filled in. This runs again each
                                   // time the page is shown.
                                   NetMessage* message = QdAVKit::getInstance()->employ();
                                   message->from = from;
                                   message->content = text;
                                   QdAVKit::getInstance()->addNetMessage(message);
                               }
                               return panel;
                           }}},
                         1);

} // namespace
