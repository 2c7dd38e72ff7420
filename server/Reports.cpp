// What the game only reports: the server reckons combat power itself, and age is the channels' affair.
#include "server/ServerFunctions.h"

namespace {

Json::Value acknowledge(ServerCall&) { return Json::objectValue; }

const ServesFunction powers("saveHeroAndGoodCE", acknowledge);
const ServesFunction agesOfChannels("channelVerify", acknowledge);

} // namespace
