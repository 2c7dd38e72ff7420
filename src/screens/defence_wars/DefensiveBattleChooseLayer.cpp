/*
 * Shows the stages of one defended city page by page and lets the player start the city over. The
 * won stages in history and curWarId together decide how a stage looks, and upDateShow redraws the
 * page from them after each change of page or reset. Tapping a stage opens its details. A reset
 * goes from a question through the request to takeReset, which also tells the opener the new
 * current stage.
 */
#include "screens/defence_wars/DefensiveBattleChooseLayer.h"

#include "model/JsonFields.h"
#include "screens/defence_wars/DefensiveBattleCityInfoLayer.h"
#include "screens/defence_wars/Siege.h"
#include "screens/defence_wars/StageMap.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/Kit.h"

bool DefensiveBattleChooseLayer::init(int mapId, int currentWar, std::function<void(int)> heard) {
    // An unknown map makes init fail before anything is built.
    city = vxData->m_mDefensiveMap[mapId];
    if (!city || !YxLayer::init()) return false;
    curWarId = currentWar;
    onReset = std::move(heard);
    initBaseData();
    addFrame();
    // A finished city shows its frame and the close button only. stageMap stays null here, so
    // upDateShow must not run.
    if (isCityDone()) return true;
    // curWarId is read when a stage is tapped, not when the map is built, so the comparison holds
    // after a reset too.
    stageMap = uiAdd(bgSprite, StageMap::create([this](int warId) {
                         openScreen(DefensiveBattleCityInfoLayer::create(warId, warId == curWarId));
                     }),
                     {});
    addControls();
    upDateShow();
    return true;
}

// Needs city and curWarId, and must run before addFrame, whose background depends on isCityDone
// and so on pageWars. It opens at the page that holds the current stage; if none does, curPage
// keeps its initial value.
void DefensiveBattleChooseLayer::initBaseData() {
    std::vector<int> warIds;
    for (const auto& [warId, _] : vxData->m_mMapWarIds[city->mapid]) warIds.push_back(warId);
    pageWars = StageMap::pagesOf(warIds);
    const auto page =
        std::ranges::find_if(pageWars, [this](const auto& wars) { return std::ranges::count(wars, curWarId) != 0; });
    if (page != pageWars.end()) curPage = static_cast<int>(page - pageWars.begin());
}

bool DefensiveBattleChooseLayer::isCityDone() const {
    // The city is done once the last stage of its last page is among those won. The test for pages
    // comes first, as back() on an empty list is undefined.
    return !pageWars.empty() && history->guardPassWars[city->mapid].count(pageWars.back().back()) != 0;
}

void DefensiveBattleChooseLayer::addFrame() {
    addChild(LayerColor::create({0, 0, 0, 150}));
    bgSprite = addPicture(this, isCityDone() ? "img_ui/Defensive_war/bg_2.png" : "img_ui/Defensive_war/bg_1.png",
                          uiScreenCentre());
    const Size size = bgSprite->getContentSize();
    Sprite* frame = addPicture(bgSprite, "img_ui/Defensive_war/title.png", {size.width - 70, size.height}, kAtTopRight);
    addCentred(frame, uiPicture(Fmt("img_ui/Defensive_war/text_1_%d.png", city->text_img)));
    addButton(bgSprite, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 9, size.height - 9}, [this] { removeFromParent(); });
}

void DefensiveBattleChooseLayer::addControls() {
    constexpr const char* kArrow = "img_ui/Defensive_war/arrow.png";
    const Vec2 middle = middleOf(bgSprite);
    // Both arrows use one picture; the face is mirrored for going back.
    addButton(bgSprite, "pageBack", {.picture = kArrow}, {30, middle.y}, [this] { clickChooseMenu(-1); })
        ->getFace()
        ->setFlippedX(true);
    addButton(bgSprite, "pageForward", {.picture = kArrow}, {2 * middle.x - 30, middle.y},
              [this] { clickChooseMenu(1); });
    const ButtonLook reset{
        .picture = "img_ui/city_battle/btn_1.png", .caption = LL("chongzhi"), .anchor = kAtBottomLeft};
    addButton(bgSprite, "reset", reset, {16, 14},
              [this] { askQuestion(this, LL("fangyuzhanchongzhi"), [this] { sendRequest(); }); });
}

// Round in a circle.
void DefensiveBattleChooseLayer::clickChooseMenu(int pages) {
    const int count = static_cast<int>(pageWars.size());
    // Adding count keeps the step back from page 0 positive: with three pages, (0 - 1 + 3) % 3 =
    // 2.
    curPage = (curPage + pages + count) % count;
    upDateShow();
}

void DefensiveBattleChooseLayer::upDateShow() {
    const std::map<int, int>& won = history->guardPassWars[city->mapid];
    std::vector<StageMap::Stage> stages;
    for (const int warId : pageWars[curPage]) {
        const NetWarInfo& war = *vxData->m_mNetWarInfo[warId];
        const bool isCurrent = warId == curWarId;
        // A stage has a road leading to it only if one of the stages it depends on lies in this
        // city; conditions from elsewhere do not count.
        const bool follows = std::ranges::any_of(war.condition_war, [&](const auto& before) {
            return vxData->m_mMapWarIds[city->mapid].count(before.second) != 0;
        });
        const Vec2 own(static_cast<float>(war.x), static_cast<float>(war.y));
        stages.push_back(
            {.warId = warId,
             .name = war.name,
             .picture = war.img,
             .place = city->ownpoint == 1 ? own : StageMap::placeOf((curPage + 1) % 2, static_cast<int>(stages.size())),
             .isGrey = !isCurrent && !won.count(warId),
             .isCurrent = isCurrent,
             .road = !follows           ? StageMap::Stage::kNone
                     : curWarId < warId ? StageMap::Stage::kClosed
                                        : StageMap::Stage::kOpen});
    }
    stageMap->show(stages);
}

void DefensiveBattleChooseLayer::sendRequest() {
    ITools::getInstance()->call("resetGuardWarId", NetForm::ofPlayer().add("id", city->mapid), this,
                                [this](const Json::Value& result) { takeReset(result); }, {.tag = "ResetGuardWarId"});
}

void DefensiveBattleChooseLayer::takeReset(const Json::Value& result) {
    takeWounds(result, *city);
    // The present stage is passed along as the fallback. curWarId has to be set before the opener
    // is told and before upDateShow, which derives the grey stages and the roads from it.
    curWarId = jsonInt(jsonMember(result, "curWarId"), cityNumber(*city).c_str(), curWarId);
    if (onReset) onReset(curWarId);
    upDateShow();
}
