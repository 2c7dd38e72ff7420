#include "platform/JavaBridge.h"

// Not inline: every library that includes the header would get one of its own.
JavaBridge* JavaBridge::current = nullptr;
