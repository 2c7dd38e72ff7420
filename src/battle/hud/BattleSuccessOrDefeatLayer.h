#pragma once

#include "core/YxLayer.h"
#include "net/NetForm.h"

class PictureButton;

// The settlement that ends every battle. It reports the battle to the server, books the
// reply, and shows one of three panels: victory, defeat, or that of battles between players.
// The controller makes it and waits until it clears History::resultPending.
class BattleSuccessOrDefeatLayer : public YxLayer {
public:
    enum Mode { kLost = 1, kWon, kArena, kAgain, kTower, kDefence, kGlorious, kCrossServer, kTrialTower };

    struct Report {
        const char* function;
        const char* tag;
        NetForm form;
    };

    static BattleSuccessOrDefeatLayer* create(bool defeat) { return createRef<BattleSuccessOrDefeatLayer>(defeat); }
    const char* className() const override { return "BattleSuccessOrDefeatLayer"; }
    using YxLayer::init;
    bool init(bool defeat);

    // What it sends in any mode but kAgain.
    Report reportOf(int mode) const;
    void LoadBattleDate(const Json::Value& result, bool won);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

    bool isSettled = false; // the report has had its one outcome, or none was due
    int starCount = 0;
    int reachedConditionCount = 0;
    std::map<int, int> levelledHeroes; // hero ids
    std::map<int, int> rewardGoods;

private:
    // --- the report -------------------------------------------------------
    void countStars();
    void InitBattleData();
    void onHttpRequest(int mode);
    Report warReport(bool won) const;
    NetForm stageForm(int outcome) const;
    void onHttpRequestCompleted(const Json::Value& result);
    void onReportFailed();
    void takeRewards(const Json::Value& result);
    void AddOneGoods(const Json::Value& record);
    void takeGeneral(const Json::Value& record);

    // --- the panels -------------------------------------------------------
    void SetWinShow();
    void addValueLabels();
    void addTeamGrowth();
    void AddGoodsElem();
    void addStars();
    void SetFailShow();
    void addAdvice(Node* ground);
    void addBackdrop(int sound);
    // No again button without its caption.
    void addButtons(Node* ground, float y, const char* againCaption);
    void addStatisticsButton(Node* ground, const Vec2& place);
    void setPvpShow(const Json::Value& result);
    void addPvpArmature(const Json::Value& result, Sprite* ground, bool won);
    static void addSpriteGray(Sprite* sprite);

    // --- leaving ----------------------------------------------------------
    void clickAgainMenu();
    void removeLayer(Ref* button);
    void goAndRemoveLayer(int adviceRow);
    void getHurtListLayer();
    void scheduleRemove(float) { removeFromParent(); }
    static void letBattleGoOn(bool again);
    // Of the same map; 0 after the last.
    static int nextWarId();

    bool isDefeat = false;
    bool isStageReport = false;
    Sprite* panel = nullptr;
    std::map<std::string, Label*> valueLabels;
    int touchedRow = -1; // from 1
    std::map<std::string, Node*> failNodes;

    // JSON texts.
    std::string actorArr;
    std::string consumeArr;
    std::string achievementArr;
    std::string killArr;
    std::string casterSkillArr;
    std::string bossHurtArr;
    std::string guildHurtText;
    std::string pvpHurtText;
    std::string hurtText;
    std::string boxArr;
};
