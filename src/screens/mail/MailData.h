#pragma once

// One mail, as the server's list tells it.
class MailData {
public:
    enum Type { kPlain = 1, kWithGoods = 2 };
    enum ReadFlag { kUnread, kRead };

    const std::string& getMailId() const { return id; }
    void setMailId(std::string value) { id = std::move(value); }
    int getMailType() const { return type; }
    void setMailType(int value) { type = value; }
    int getMailIsRead() const { return isRead; }
    void setMailIsRead(int value) { isRead = value; }
    int getSenderId() const { return senderId; } // the general whose face stands for the sender
    void setSenderId(int value) { senderId = value; }
    const std::string& getMailTitle() const { return title; }
    void setMailTitle(std::string value) { title = std::move(value); }
    const std::string& getMailTime() const { return time; }
    void setMailTime(std::string value) { time = std::move(value); }
    const std::string& getMailDelTime() const { return delTime; }
    void setMailDelTime(std::string value) { delTime = std::move(value); }
    const std::string& getMailContent() const { return content; }
    void setMailContent(std::string value) { content = std::move(value); }
    const std::string& getMailSender() const { return sender; }
    void setMailSender(std::string value) { sender = std::move(value); }

    std::map<int, int> goods; // id to count

private:
    std::string id;
    int type = 0;
    int isRead = kUnread;
    int senderId = 0;
    std::string title, time, delTime, content, sender;
};

using SysMailData = MailData;

// The mail box rounds the time that a mail has left; the older list cuts it off.
enum class TimeLeft { rounded, cut };
std::string mailDeletionText(int64_t milliseconds, TimeLeft manner);

// The server's list, the unread ones first. Their number becomes the game state's.
std::vector<MailData> readMails(const Json::Value& allEmail, TimeLeft manner);
// The screen hears the reply's list, unless it is closed by then.
void requestMails(Ref* screen, std::function<void(const Json::Value& allEmail)> onList);
