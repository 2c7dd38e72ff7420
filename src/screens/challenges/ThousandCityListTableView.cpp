/*
 * Draws the stages of one difficulty as cities along a road that scrolls sideways. The list has a
 * single cell as wide as the road, which builds a button and a name plate for each place once and
 * refills them whenever it is shown. selHardMode changes the difficulty that the cell reads
 * through shownStages, and a reload makes the change visible. A city's button carries its war id
 * as its tag, from which a tap opens the stage.
 */
#include "screens/challenges/ThousandCityListTableView.h"

#include "model/PassInfoTool.h"
#include "screens/challenges/ThousandHeroListTableView.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kView{910, 450}, kWholeRoad{3418, 450};
constexpr Vec2 kRoadStart{68, 190};
// The middle of each city's left edge.
constexpr Vec2 cityPos[] = {{14, 190},   {234, 300},  {366, 192},  {564, 318},  {780, 214},  {996, 300},
                            {1128, 192}, {1326, 318}, {1542, 214}, {1760, 300}, {1892, 192}, {2090, 318},
                            {2306, 214}, {2524, 300}, {2656, 192}, {2854, 318}, {3070, 214}, {3288, 300}};
constexpr Vec2 kNameFromCity{65, -72};
constexpr Color4B kWonNameColor{160, 160, 160, 255};

std::string cityPicture(int number) { return Fmt("img_ui/qianlixing/qianlixing_city%d.png", number); }

class ThousandCityListCell : public ListCell {
public:
    using ListCell::init;
    bool init(ThousandCityListTableView* owner) {
        list = owner;
        const Sprite* road = addPicture(this, "img_ui/qianlixing/new/line_01.png", kRoadStart, kAtBottomLeft);
        addPicture(this, "img_ui/qianlixing/new/line_02.png", kRoadStart + Vec2(road->getContentSize().width, 0),
                   kAtBottomLeft);
        for (const Vec2& place : cityPos) addCity(place);
        return true;
    }

    void show(int) override {
        const std::vector<int>& stages = list->shownStages();
        for (size_t i = 0; i < cities.size(); ++i) {
            // Places past the end of the stages, and stages without a war record, hide their city.
            const NetWarInfo* war = i < stages.size() ? vxData->m_mNetWarInfo[stages[i]] : nullptr;
            const City& city = cities[i];
            city.button->setVisible(war != nullptr);
            // The label's parent is its plate, so both vanish together.
            city.name->getParent()->setVisible(war != nullptr);
            if (!war) continue;
            city.button->setPicture(cityPicture(war->img));
            const bool isWon = PassInfoTool::getInstance()->spacialWeekEvent(war->warid);
            // A city won this week can no longer be opened.
            city.button->setEnabled(!isWon);
            city.button->setTag(war->warid);
            // The number is the place on the road counted from 1, not the war id.
            city.name->setString(Fmt("%d %s", static_cast<int>(i) + 1, war->name));
            city.name->setTextColor(isWon ? kWonNameColor : Color4B::WHITE);
        }
    }

private:
    struct City {
        PictureButton* button;
        Label* name;
    };

    void addCity(const Vec2& place) {
        const int index = static_cast<int>(cities.size());
        // The first city's picture only stands in until show sets the real one.
        const ButtonLook look{.picture = cityPicture(1), .press = Press::tint, .anchor = kAtLeft};
        // Captures the index, not the City, because the vector may move its elements while it
        // grows. The tag is read at the tap, so it is that of the stage now shown.
        PictureButton* button = addButton(this, Fmt("cityPathS%d", index), look, place, [this, index] {
            openScreen(ThousandHeroListTableView::create(cities[index].button->getTag()));
        });
        Sprite* plate = addPicture(this, "img_ui/qianlixing/city_name.png", place + kNameFromCity);
        cities.push_back({button, addLabel(plate, "", {}, middleOf(plate))});
    }

    ThousandCityListTableView* list = nullptr;
    std::vector<City> cities;
};

} // namespace

bool ThousandCityListTableView::init(JourneyStages stages, int hardMode) {
    if (!ListLayer::init()) return false;
    mHardWarMap = std::move(stages);
    // No reload yet, as the list is only added on the next line.
    selHardMode(hardMode, false);
    addList(this, {.view = kView, .cell = kWholeRoad, .horizontal = true});
    return true;
}

ListCell* ThousandCityListTableView::makeCell() { return createRef<ThousandCityListCell>(this); }

void ThousandCityListTableView::selHardMode(int hardMode, bool reload) {
    iHardMode = hardMode;
    if (reload) resetTableView();
}

void ThousandCityListTableView::childCallBack(Json::Value message) {
    // Takes the first stage of difficulty 0, whichever difficulty is on show.
    if (jsonText(message, "type") != "guide" || mHardWarMap[0].empty()) return;
    PlayEffect(kClickSound);
    openScreen(ThousandHeroListTableView::create(mHardWarMap[0].front()));
}
