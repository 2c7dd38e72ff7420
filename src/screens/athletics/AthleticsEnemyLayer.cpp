#include "screens/athletics/AthleticsEnemyLayer.h"

#include "model/AthleticsDataManager.h"
#include "screens/athletics/LineupParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kPlain{233, 247, 255};

} // namespace

bool AthleticsEnemyLayer::init(const Json::Value& opponent) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kGuideVeil));
    Sprite* panel = addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addLabel(panel, Fmt("%s%s", LL("dijun"), LL("xinxi")), {.size = 18, .color = kPlain, .anchor = kAtTop},
             {width / 2, height - 16});
    addFacts(panel, opponent);
    addLineups(panel, opponent);
    closeOnTapOutside(this, panel);
    return true;
}

void AthleticsEnemyLayer::addFacts(Node* panel, const Json::Value& opponent) {
    struct Fact {
        const char* key;
        std::string value;
        Color3B color;
    };
    const Fact facts[] = {{"junzhu", jsonText(opponent, "name"), {255, 233, 155}},
                          {"zhandouli", std::to_string(jsonInt(opponent, "CE")), {245, 82, 32}},
                          {"benzhoushengchang", std::to_string(jsonInt(opponent, "winCount")), kPlain},
                          {"guild", jsonText(opponent, "guildName"), kPlain}};
    for (int index = 0; index < std::ssize(facts); ++index) {
        const auto& [key, value, color] = facts[index];
        Vec2 place(index % 2 == 0 ? 14 : 190, panel->getContentSize().height - 58);
        Label* caption =
            addLabel(panel, Fmt("%s:", LL(key)), {.size = 16, .color = kPlain, .anchor = kAtTopLeft}, place);
        if (index >= 2) place.y -= caption->getContentSize().height + 2;
        caption->setPosition(place);
        addLabel(panel, value, {.size = 16, .color = color, .anchor = kAtTopLeft},
                 place + Vec2(caption->getContentSize().width + 10, 0));
    }
}

void AthleticsEnemyLayer::addLineups(Node* panel, const Json::Value& opponent) {
    const std::vector<int> formations = numbersOf(jsonMember(opponent, "formation"));
    float y = panel->getContentSize().height - 110;
    for (int number = 1 + concealedLineups(jsonInt(opponent, "rank")); number <= AthleticsDataManager::kLineups;
         ++number) {
        Sprite* row = addPicture(panel, "img_ui/jingjichang/frame_9.png", {10, y}, kAtTopLeft);
        const float middle = middleOf(row).y;
        addLabel(row, lineupName(number), lineupLook(number, kAtBottomLeft), {10, middle});
        addLabel(row, formationName(formations, number), {.size = 16, .color = kPlain, .anchor = kAtTopLeft},
                 {10, middle - 8});
        const Json::Value& team = jsonMember(jsonMember(opponent, "heroObj"), std::to_string(number).c_str());
        addLineupFaces(row, numbersOf(team), kMiddleFrame, {74, middle}, 4);
        y -= row->getContentSize().height + 8;
    }
}
