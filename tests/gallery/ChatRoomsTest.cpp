// The guild's chat over the desktop's rooms.
#include "host/desktop/ChatRooms.h"

#include "net/ServerTool.h"
#include "platform/QdAVKit.h"
#include "screens/guild/GuildChatNode.h"
#include "tests/ServerTest.h"
#include "tests/engine/TestFolder.h"

namespace {

class GuildChat : public ServerTest {
protected:
    // As the guild's hall does.
    GuildChatNode* enterHall() {
        if (GuildChatNode* former = panel.get()) former->removeFromParent();
        GuildChatNode* chat = GuildChatNode::create({640, 490});
        scene->addChild(chat);
        chat->setGuildCode("QWERTY");
        Json::Value members;
        members[0]["playerCode"] = ServerTool::getInstance()->getCurCode();
        members[0]["nickname"] = "刘玄德";
        members[0]["position"] = 1;
        chat->setMembers(members);
        panel = chat;
        frames(4);
        return chat;
    }
    int linesShown() const {
        return static_cast<int>(dynamic_cast<ListView*>(find("listview", panel.get()))->getItems().size());
    }

    Weak<GuildChatNode> panel;
    TestFolder folder;
};

TEST_F(GuildChat, AnOwnLineIsShownOnceAndStillThereAtTheNextStart) {
    logIn();
    const std::string forbidden = vxData->m_mHeroNameForbid.begin()->second, line = "你好，" + forbidden + forbidden;
    {
        const ChatRooms rooms(folder / "chat.json");
        QdAVKit::getInstance()->open(ServerTool::getInstance()->getClientId());
        auto* box = dynamic_cast<EditBox*>(find("editbox", enterHall()));
        tapOn("send", panel.get());
        EXPECT_EQ(linesShown(), 0) << "nothing was typed";
        box->setText(line);
        tapOn("send", panel.get());
        frames(4);
        EXPECT_EQ(box->getText(), "");
        EXPECT_EQ(linesShown(), 1);
        EXPECT_TRUE(says("你好，******", panel.get()));
        EXPECT_TRUE(says("刘玄德", panel.get()));
    }
    const ChatRooms rooms(folder / "chat.json");
    enterHall();
    EXPECT_EQ(linesShown(), 1);
    EXPECT_TRUE(says("刘玄德", panel.get()));
}

TEST_F(GuildChat, TheOldestLinesGoAndStrangersKeepTheirId) {
    logIn();
    enterHall();
    for (int i = 1; i <= 101; ++i) {
        NetMessage* message = QdAVKit::getInstance()->employ();
        message->from = "2_some_body";
        message->content = std::to_string(i);
        QdAVKit::getInstance()->addNetMessage(message);
        frames(1);
    }
    frames(2);
    EXPECT_EQ(linesShown(), 99);
    EXPECT_TRUE(says("101", panel.get()));
    EXPECT_FALSE(says("2", panel.get()));
    EXPECT_TRUE(says("2_some_body", panel.get()));
}

} // namespace
