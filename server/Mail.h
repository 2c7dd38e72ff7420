#pragma once

// A letter to a player. It is deleted after thirty days, read or not.
struct Mail {
    std::string title;
    std::string content;
    std::map<int, int> goods = {}; // his once he takes them
    std::string sender = "系统";
    int senderFace = 1; // a general's id
};

// To the caller, or to whom World::changePlayer gives.
void sendMail(Json::Value& player, const Mail& mail, long now);
bool hasUnreadMail(const Json::Value& player, long now);
