/*
 * Turns one record of the tutorial table into a step, then answers when the step begins, where the
 * player taps and which line comes next. loadJson fills the fields, shifting the touch and
 * dialogue places by the screen size it finds at that moment. onTrigger only compares and changes
 * nothing, while nextDialoguePiece moves nextLine on. getClickRect works from the live widget or
 * the current map scroll, so its answer holds only until either moves.
 */
#include "model/GuideStep.h"

#include "core/ChessViewTool.h"
#include "core/LayerManager.h"
#include "data/CellText.h"
#include "model/History.h"
#include "model/JsonFields.h"

namespace {

// Tables write truth values as numbers, too.
bool flagIn(const Json::Value& step, const char* name) { return jsonBool(step, name) || jsonLong(step, name) != 0; }

IntMap numbersIn(const Json::Value& step, const char* name) { return CellText::getSeidData(jsonText(step, name)); }

} // namespace

// Expects a fresh step: dialogue lines are appended to those already there, and a record without a
// touch or dialogue place leaves those fields as they were.
void GuideStep::loadJson(const Json::Value& step) {
    stepId = jsonInt(step, "step_id");
    stepName = jsonText(step, "step_name");
    canPass = flagIn(step, "can_pass");
    triggerType = jsonInt(step, "trigger_type");
    triggerLayer = jsonText(step, "trigger_layer");
    triggerPlace = jsonText(step, "trigger_place");
    const bool isHard = flagIn(step, "hard_open");
    // A hard highlight brings the touch limit with it: hard_open 1 with touch_limit 0 still sets
    // TouchLimit.
    types = {{GuideStepType::HardHighlight, isHard},
             {GuideStepType::SoftHint, flagIn(step, "soft_open")},
             {GuideStepType::Dialogue, flagIn(step, "dialogue_open")},
             {GuideStepType::TouchLimit, isHard || flagIn(step, "touch_limit")}};
    followsWidget = flagIn(step, "is_follow_widget");
    followedClass = jsonText(step, "follow_className");
    followedWidget = jsonText(step, "follow_widgetName");
    isBattleCell = flagIn(step, "is_battle_pos");
    const IntMap cell = numbersIn(step, "battle_pos");
    battleColumn = static_cast<float>(cell[0]);
    battleRow = static_cast<float>(cell[1]);
    softImage = jsonText(step, "soft_img");
    setTouchRect(step);
    setDialoguePos(step);
    const Json::Value& lines = jsonMember(step, "dialogue_list");
    if (!lines.isArray()) return;
    // Keys run from 0 without gaps, as nextDialoguePiece counts through them one by one.
    for (const Json::Value& line : lines)
        dialogue[static_cast<int>(dialogue.size())] = {jsonInt(line, "heroId"), jsonInt(line, "direction"),
                                                       jsonText(line, "dialogue")};
}

// The table counts from the side of the screen to which the place belongs.
void GuideStep::setTouchRect(const Json::Value& step) {
    if (jsonMember(step, "hard_hightlight").isNull()) return;
    const IntMap rect = numbersIn(step, "hard_hightlight");
    const DSizeF& screen = ChessViewTool::getInstance()->getFullSize();
    // 0 counts from the middle, 2 from the far end of x, 3 from the far end of y, 4 from both;
    // other values add nothing. With 0 on a 1280 x 720 screen, (-100, -50) becomes (540, 310).
    const int from = jsonInt(step, "hard_pos_relative");
    float x = static_cast<float>(rect[0]);
    float y = static_cast<float>(rect[1]);
    if (from == 0) x += screen.width / 2;
    if (from == 2 || from == 4) x += screen.width;
    if (from == 0) y += screen.height / 2;
    if (from == 3 || from == 4) y += screen.height;
    storedRect = Rect(std::trunc(x), std::trunc(y), static_cast<float>(rect[2]), static_cast<float>(rect[3]));
}

void GuideStep::setDialoguePos(const Json::Value& step) {
    if (jsonMember(step, "dialogue_pos").isNull() || jsonMember(step, "dialogue_pos_type").isNull()) return;
    const IntMap point = numbersIn(step, "dialogue_pos");
    const DSizeF& screen = ChessViewTool::getInstance()->getFullSize();
    // Parts of the screen by which each type moves the place.
    static constexpr float kMoves[5][2] = {{0, 0}, {-0.5f, -0.5f}, {0.5f, -0.5f}, {-0.5f, 0.5f}, {1, 1}};
    // Types outside 1 to 4 use row 0 and leave the point unmoved. Type 2 on a 1280 x 720 screen
    // turns (-200, 150) into (440, -210).
    const int type = jsonInt(step, "dialogue_pos_type");
    const float* move = kMoves[type >= 1 && type <= 4 ? type : 0];
    dialoguePos = Vec2(std::trunc(static_cast<float>(point[0]) + move[0] * screen.width),
                       std::trunc(static_cast<float>(point[1]) + move[1] * screen.height));
}

bool GuideStep::onTrigger(const std::string& className, const std::string& place) const {
    // A step of type 1 answers to the at-once event as well as to its own layer and place; other
    // types need their own.
    if (triggerType == 1 && className == kAtOnceClass && place == kAtOncePlace) return true;
    return className == triggerLayer && place == triggerPlace;
}

Node* GuideStep::getFollowedNode() {
    if (!followsWidget) return nullptr;
    return GetSystem<LayerManager>()->getNodeFromLayerWithNameAndClassName(followedWidget, followedClass);
}

Rect GuideStep::getClickRect() {
    if (const Node* node = getFollowedNode(); node && node->getParent()) {
        // The position is in the parent's space and marks the anchor, not the corner. A 100 x 40
        // node anchored in its middle at (400, 300) gives a rectangle from (350, 280).
        const Vec2 place = node->getParent()->convertToWorldSpace(node->getPosition());
        const Size size = node->getContentSize();
        const Vec2 anchor = node->getAnchorPoint();
        return Rect(place.x - size.width * anchor.x, place.y - size.height * anchor.y, size.width, size.height);
    }
    // A followed widget that can't be found falls back to the stored place, even when the step
    // also names a battle cell.
    if (followsWidget || !isBattleCell) return storedRect;
    constexpr float kCell = History::kCellSize;
    // Rows count from the top but world y grows upwards, hence row + 1 for the lower edge.
    // Unscrolled, with a height of 720, column 3 and row 2 give (180, 540).
    const float height = Director::getInstance()->getVisibleSize().height;
    return Rect(battleColumn * kCell - static_cast<float>(history->mapScrollX),
                height - (battleRow + 1) * kCell + static_cast<float>(history->mapScrollY), kCell, kCell);
}

GuideDialoguePiece GuideStep::nextDialoguePiece() {
    const auto line = dialogue.find(nextLine);
    // Past the end nextLine stays put, and the caller gets a default piece with hero id 0 and no
    // text.
    if (line == dialogue.end()) return {};
    ++nextLine;
    return line->second;
}
