#pragma once

#include "core/YxNode.h"

class ChargeActivityNode;

// The rewards of the first top-ups, on three pages: a pack for money, what 68 yuan bring in all, and what 128
// bring together with some stages. Whatever is paid while it is open counts on all of them.
class ChargeActivitiesLayer : public YxLayer {
public:
    // result: of "getFirstRecode".
    static ChargeActivitiesLayer* create(Json::Value result) {
        return createRef<ChargeActivitiesLayer>(std::move(result));
    }
    ~ChargeActivitiesLayer() override;
    const char* className() const override { return "ChargeActivitiesLayer"; }
    using YxLayer::init;
    virtual bool init(Json::Value result);
    void switchActivities(int tab);

private:
    void askAnew();

    std::vector<Button*> tabs;
    std::vector<ChargeActivityNode*> pages;
};

// One of the pages. It follows its own claims and purchase by itself.
class ChargeActivityNode : public YxNode {
public:
    enum Kind { kFirstPack = 1, kSixtyEight, kOneHundred };
    static ChargeActivityNode* create(int kind, Json::Value data) {
        return createRef<ChargeActivityNode>(kind, std::move(data));
    }
    const char* className() const override { return "ChargeActivityNode"; }
    using YxNode::init;
    virtual bool init(int kind, Json::Value data);
    void take(Json::Value rewards);
    void RunFunction(int payOutcome) override;

private:
    void updateShow();
    bool load(const char* layout);
    void initFirst();
    void initSixtyEight();
    void initOneHundred();

    const Json::Value& row(int gid) const;
    bool isPaidFor(int gid) const;
    bool isReceived(int gid) const;
    void markReceived(int gid);
    void showTopUps(int most);
    void showGoods(const Json::Value& goods);
    void showStage(Node* cell, int gid);
    void addTopUpButton();
    void SendNetRequest(int gid);

    int kind = 0;
    Json::Value data;
};
