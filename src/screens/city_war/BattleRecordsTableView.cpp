#include "screens/city_war/BattleRecordsTableView.h"

#include "net/GetNetDateTool.h"
#include "screens/city_war/CityData.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kRow{862, 64};
constexpr float kListHeight = 320, kLineHeight = 18; // three lines stand on a row
constexpr int kSmallFrame = 1, kPlaces = 5;
constexpr float kFaceStep = 46, kOwnFacesX = 92, kDividerX = 326, kOtherFacesX = 332, kWordsX = 625;
constexpr int kWon = 1, kLost = -1;
constexpr Color3B kCaption{136, 146, 173}, kWords{240, 240, 240};

enum Mark { kAttackWon = 1, kAttackLost, kDefenceHeld, kDefenceLost };

// One side's generals, with a mark on those who fell.
class LineUpFaces {
public:
    void addTo(Node* cell, int side, float x) {
        for (int slot = 0; slot < kPlaces; ++slot) {
            const Vec2 place(x + kFaceStep * slot, kRow.height / 2);
            faces[slot] = uiAdd(cell, SmallFaceSprite::create(1, kSmallFrame, false), place, kAtLeft);
            faces[slot]->setName(Fmt("face%d_%d", side, slot));
            fallen[slot] = addPicture(cell, "img_ui/jingjichang/frame_7.png", place, kAtLeft);
            fallen[slot]->setName(Fmt("death%d_%d", side, slot));
        }
    }

    void show(const Json::Value& side) const {
        std::map<int, int> team = jsonIds(jsonMember(side, "pos")), survived = jsonIds(jsonMember(side, "status"));
        for (int slot = 0; slot < kPlaces; ++slot) {
            const int heroId = team[slot];
            faces[slot]->setVisible(heroId >= 1);
            fallen[slot]->setVisible(heroId >= 1 && survived.contains(slot) && survived[slot] == 0);
            if (heroId >= 1) faces[slot]->updateShowByid(heroId);
        }
    }

private:
    std::array<SmallFaceSprite*, kPlaces> faces{};
    std::array<Sprite*, kPlaces> fallen{};
};

class BattleRecordsElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(const BattleRecordsTableView* list) {
        table = list;
        const float middle = kRow.height / 2;
        frameBg = addPicture(this, cityWarPicture("frame_11_1"), {}, kAtBottomLeft);
        addPicture(this, cityWarPicture("line_2"), {}, kAtBottomLeft);
        icon = addPicture(this, cityWarPicture("sign_2_1"), {40, middle});
        const Sprite* divider = addPicture(this, "img_ui/jingjichang/icon_5.png", {kDividerX, middle}, kAtLeft);
        own.addTo(this, 0, kOwnFacesX);
        other.addTo(this, 1, kOtherFacesX + divider->getContentSize().width);
        addWords();
        addButton(this, "videoBtn", {.picture = "img_ui/jingjichang/btn_6.png", .sound = kSilent}, {810, middle},
                  [this] {
                      GetNetDateTool::getInstance()->sendCityRepelRequest(jsonText(table->recordOf(getIndex()), "id"));
                  })
            ->setVisible(history->isRecord);
        return true;
    }

    void show(int index) override {
        const Json::Value& record = table->recordOf(index);
        const Json::Value &fighter = jsonMember(record, "fighterF"), &defender = jsonMember(record, "defenderF");
        const bool isAttacker = jsonText(fighter, "nickname") == history->playerInfo->getName();
        const int outcome = isAttacker ? jsonCount(record, "status") : -jsonCount(record, "status");
        const bool isWon = outcome == kWon;
        const Mark mark = isAttacker ? isWon ? kAttackWon : kAttackLost : isWon ? kDefenceHeld : kDefenceLost;
        uiSetPicture(frameBg, cityWarPicture(Fmt("frame_11_%d", outcome == kLost ? 2 : 1)));
        uiSetPicture(icon, cityWarPicture(Fmt("sign_2_%d", mark)));
        own.show(isAttacker ? fighter : defender);
        other.show(isAttacker ? defender : fighter);
        name->setString(jsonText(isAttacker ? defender : fighter, "nickname"));
        const NetCityBattle* city = vxData->m_mCityBattle[jsonCount(record, "cityID") - 1];
        warName->setString(city ? city->name : "");
        time->setString(jsonText(record, "date"));
    }

private:
    void addWords() {
        const float x = kWordsX + BattleRecordsTableView::wordsShift();
        float top = kRow.height - 6;
        const auto addText = [&](const char* text, const Color3B& color, float left) {
            Label* label = addLabel(this, text, {.size = 16, .color = color, .anchor = kAtTopLeft}, {left, top});
            label->setLineHeight(kLineHeight);
            return label;
        };
        const auto addLine = [&](const char* key) {
            const Size caption = addText(LL(key), kCaption, x)->getContentSize();
            Label* words = addText("", kWords, x + caption.width);
            top -= caption.height;
            return words;
        };
        name = addLine("difang");
        top -= 2;
        warName = addLine("judian");
        top -= 1;
        time = addText("", kCaption, x);
    }

    const BattleRecordsTableView* table = nullptr;
    Sprite* frameBg = nullptr;
    Sprite* icon = nullptr;
    LineUpFaces own, other;
    Label* name = nullptr;
    Label* warName = nullptr;
    Label* time = nullptr;
};

} // namespace

bool BattleRecordsTableView::init(const Json::Value& list) {
    if (!ListLayer::init()) return false;
    if (list.isArray()) records = list;
    addList(this, {.view = {kRow.width, kListHeight}, .cell = kRow, .emptyText = "wujilu"});
    return true;
}

ListCell* BattleRecordsTableView::makeCell() { return createRef<BattleRecordsElemCell>(this); }
