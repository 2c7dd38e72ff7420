#include "screens/athletics/AthleticsBattleLayer.h"

#include "core/NumberText.h"
#include "model/AthleticsDataManager.h"
#include "net/GetNetDateTool.h"
#include "screens/athletics/LineupParts.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kLost = -1;
constexpr float kFaceStep = 48, kRowStep = 74;
constexpr Color3B kPlain{240, 240, 240};

} // namespace

bool AthleticsBattleLayer::init(const Json::Value& fight) {
    if (!YxLayer::init()) return false;
    fightId = jsonText(fight, "id");
    addChild(LayerColor::create(kGuideVeil));
    Sprite* frame = addPicture(this, "img_ui/jingjichang/frame_8.png", uiScreenCentre());
    const auto [width, height] = frame->getContentSize();
    addPicture(frame, "img_ui/guild/duplicate/cont_shadow2.png", {width, height}, kAtTopRight);
    addPicture(frame, "img_ui/jingjichang/text_6.png", {width / 2, height - 14}, kAtTop);
    addButton(frame, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {width - 10, height - 10}, [this] { removeFromParent(); });

    const AthleticsFight shown(fight);
    const bool hasLost = shown.outcome == kLost;
    Sprite* header = addPicture(frame, "img_ui/jingjichang/frame_5.png", {width / 2, height - 50}, kAtTop);
    addPlayer(header, shown.own, !hasLost, 16, {255, 223, 155});
    addPlayer(header, shown.other, hasLost, 16 + 298, kPlain);
    for (int round = 1; round <= AthleticsDataManager::kLineups; ++round)
        addRound(frame, round, shown.own, shown.other);
    addRank(frame, jsonInt(shown.own, "rank"), jsonInt(fight, "rankChange"), hasLost);
    return true;
}

void AthleticsBattleLayer::addPlayer(Node* header, const Json::Value& side, bool isWinner, float x,
                                     const Color3B& nameColor) {
    const float middle = middleOf(header).y;
    Sprite* badge = addPicture(header, Fmt("img_ui/jingjichang/icon_2_%d.png", isWinner ? 1 : 2), {x, middle}, kAtLeft);
    const float textX = x + badge->getContentSize().width + 8;
    addLabel(header, jsonText(side, "nickname"), {.size = 16, .color = nameColor, .anchor = kAtBottomLeft},
             {textX, middle});
    addLabel(header, Fmt("%s: %d", LL("zhandouli"), jsonInt(side, "CE")),
             {.size = 16, .color = kPlain, .anchor = kAtTopLeft}, {textX, middle - 6});
}

void AthleticsBattleLayer::addRound(Node* frame, int round, const Json::Value& own, const Json::Value& other) {
    const auto [width, height] = frame->getContentSize();
    Sprite* row = addPicture(frame, "img_ui/jingjichang/frame_6.png",
                             {width / 2, height - 112 - kRowStep * static_cast<float>(round - 1)}, kAtTop);
    const float middle = middleOf(row).y, versusX = history->isRecord ? 260 : 290;
    Sprite* versus = addPicture(row, "img_ui/jingjichang/icon_5.png", {versusX, middle}, kAtLeft);
    const float behindVersus = versusX + versus->getContentSize().width;
    const bool hasOwn = addTeam(row, own, round, 13), hasOther = addTeam(row, other, round, behindVersus + 19);
    versus->setVisible(hasOwn || hasOther);
    // A team that met nobody has not fought.
    if (history->isRecord && hasOwn && hasOther)
        addButton(row, Fmt("replay%d", round), {.picture = "img_ui/jingjichang/btn_6.png", .anchor = kAtLeft},
                  {behindVersus + 274, middle},
                  [this, round] { GetNetDateTool::getInstance()->sendPvpRepelRequest(fightId, round); });
}

bool AthleticsBattleLayer::addTeam(Node* row, const Json::Value& side, int round, float x) {
    const std::string key = std::to_string(round);
    const std::vector<int> heroIds = numbersOf(jsonMember(jsonMember(side, "pos"), key.c_str()));
    const std::vector<int> standing = numbersOf(jsonMember(jsonMember(side, "status"), key.c_str()));
    for (int place = 0; place < std::ssize(heroIds); ++place) {
        const Vec2 point(x + kFaceStep * static_cast<float>(place), middleOf(row).y);
        uiAdd(row, SmallFaceSprite::create(heroIds[place], 1, false), point, kAtLeft);
        if (place >= std::ssize(standing) || standing[place] == 0)
            addPicture(row, "img_ui/jingjichang/frame_7.png", point, kAtLeft);
    }
    return !heroIds.empty();
}

void AthleticsBattleLayer::addRank(Node* frame, int formerRank, int change, bool hasLost) {
    constexpr float kLine = 14;
    const auto addText = [frame](const std::string& text, const Color3B& color, float x) {
        return x + addLabel(frame, text, {.size = 16, .color = color, .anchor = kAtBottomLeft}, {x, kLine})
                       ->getContentSize()
                       .width;
    };
    const float numberX = addText(Fmt("%s%s:", LL("benfu"), LL("paiming")), {249, 191, 108}, 36) + 10;
    const float changeX = addText(IntToStringEx(std::abs(formerRank - change)), kPlain, numberX) + 5;
    addText(Fmt("(      %d )", std::abs(change)), kPlain, changeX);
    addPicture(frame, Fmt("img_ui/jingjichang/icon_3_%d.png", hasLost ? 2 : 1), {changeX + 10, kLine}, kAtBottomLeft);
}
