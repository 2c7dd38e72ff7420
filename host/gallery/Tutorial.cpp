#include "gallery/Gallery.h"
#include "model/GuideDataModel.h"
#include "screens/main_page/GameMainPage.h"

namespace {

// The veteran's city as if he had seen none of the guides.
Layer* cityOfNewcomer() {
    GuideDataModel::getInstance()->initPlayListData(Json::arrayValue);
    return GameMainPage::create(false, false);
}

const Gallery::Page kGuidePage("GuidePlayLayer", {Gallery::screen("初入乱世", cityOfNewcomer)});

} // namespace
