#include "model/LoginInfo.h"

LoginInfo::LoginInfo() = default;

LoginInfo::~LoginInfo() {
    for (const auto& [kind, entry] : loginElems) delete entry;
}
