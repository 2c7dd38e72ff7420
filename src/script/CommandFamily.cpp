#include "script/CommandFamily.h"

namespace {

// The families sign in while the library is loaded, in no known order.
std::map<int, CommandFamily::Member>& membersByCode() {
    static std::map<int, CommandFamily::Member> members;
    return members;
}

} // namespace

CommandFamily::CommandFamily(std::initializer_list<Member> members) {
    for (const Member& member : members) membersByCode().emplace(member.code, member);
}

std::unique_ptr<Script> CommandFamily::make(int code) {
    const auto found = membersByCode().find(code);
    auto made = found == membersByCode().end() ? std::make_unique<Script>() : found->second.make();
    made->code = static_cast<short>(code);
    return made;
}
