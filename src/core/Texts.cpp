// Placeholder
#include "core/Texts.h"

const char* LL(const char*, bool reload, bool) { return reload ? nullptr : ""; }
