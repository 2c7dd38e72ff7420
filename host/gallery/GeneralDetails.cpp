#include "host/gallery/GeneralDetails.h"

namespace {

const Gallery::Page kDetails("ActorDetailsLayer", {detailPage("情报", 1, ActorDetailsLayer::kInformation)});

} // namespace
