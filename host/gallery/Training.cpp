/*
 * Shows the training grounds, the choice of training, the quick finish window, the list of faces
 * and the small box of a general. The idle grounds come from a server request, while the busy ones
 * are built from sample JSON with three places in different conditions.
 */
#include "gallery/Gallery.h"

#include "net/GetNetDateTool.h"
#include "screens/general_growth/ActorElem.h"
#include "screens/general_growth/FaceLayer.h"
#include "screens/general_growth/PopShowInfoLayer.h"
#include "screens/general_growth/TrainingLayerTableView.h"
#include "screens/general_growth/TrainingMainLayer.h"
#include "screens/general_growth/TrainingTipsLayer.h"

namespace {

// At curTime 5000000 the first place still has 3725000 to go. The second has neither type nor
// times and its experience is at the maximum, and the third ended 1399000 ago.
constexpr const char* kUnderWay = R"({"curTime": 5000000, "trainQuickCount": 2, "trainData": {
    "1": {"lv": 23, "curExp": 1260, "maxExp": 1480, "type": 2, "startTime": 1000, "endTime": 8725000},
    "2": {"lv": 40, "curExp": 2440, "maxExp": 2440},
    "3": {"lv": 4, "curExp": 20, "maxExp": 340, "type": 1, "startTime": 1000, "endTime": 3601000}}})";

Gallery::State tips(const char* caption, TrainingTipsLayer::Minutes minutes, int quickCount) {
    return Gallery::screen(caption, [=] {
        TrainingTipsLayer* layer = TrainingTipsLayer::create(nullptr);
        // The text is set after create, as it depends on the minutes and the quick finishes left.
        layer->setRichText(minutes, quickCount, 2440);
        return layer;
    });
}

Gallery::State general(const char* caption, int generalId, bool selected) {
    // The state is put together from the caption and the maker directly, not through
    // Gallery::screen, and the maker returns the bare box.
    return {caption, [=] {
                ActorElem* box = ActorElem::create(generalId);
                box->setSelected(selected);
                return box;
            }};
}

const Gallery::Page
    grounds("TrainingMainLayer",
            {Gallery::action("空闲", [] { GetNetDateTool::getInstance()->sendTrainingRequest(); }),
             Gallery::screen("训练中", [] { return TrainingMainLayer::create(parseJson(kUnderWay)); })});

const Gallery::Page types("TrainingLayerTableView",
                          {Gallery::screen("训练方式", [] { return TrainingLayerTableView::create(nullptr); })});

// The first state has 1439 of 1440 minutes, a whole day, still to run and 3 quick finishes; the
// second has none of its 60 minutes left and no quick finish.
const Gallery::Page quickFinish("TrainingTipsLayer", {tips("一整天", {1440, 1439}, 3), tips("已结束", {60, 0}, 0)});

const Gallery::Page faces("FaceLayer", {Gallery::screen("头像", [] { return FaceLayer::create(nullptr); })});

// A general id of 0 gives the empty place.
const Gallery::Page boxes("ActorElem",
                          {general("武将", 5, false), general("选中", 2, true), general("空位", 0, false)});

const Gallery::Page picture("PopShowInfoLayer", {Gallery::screen("说明图", [] {
                                return PopShowInfoLayer::create("img_ui/guide/explain_xunlian1.png");
                            })});

} // namespace
