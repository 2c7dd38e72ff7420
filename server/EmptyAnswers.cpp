// What the game asks by itself, at the login and when the city opens, while the feature
// behind it answers nothing yet. Who serves a function from his feature's file deletes its line.
#include "server/Registry.h"

namespace {

const AnswersEmpty kEmptyAnswers[] = {
    {"channelVerify", "{}"},
    {"saveHeroAndGoodCE", "{}"},
};

} // namespace
