#pragma once

// What calls that changed a player's record were answered, by the key that the client gives
// each of them. A call whose reply was lost comes again under its key and gets that reply:
// nothing is paid or given twice. Forgets the oldest, and all when the server ends.
class GrantedCalls {
public:
    // Null for a call that is new.
    const std::string* find(const std::string& key) const {
        const auto found = replies.find(key);
        return found == replies.end() ? nullptr : &found->second;
    }
    void keep(const std::string& key, const std::string& reply) {
        if (!replies.emplace(key, reply).second) return;
        order.push_back(key);
        if (order.size() <= kMostKept) return;
        replies.erase(order.front());
        order.pop_front();
    }

private:
    static constexpr size_t kMostKept = 1000;

    std::unordered_map<std::string, std::string> replies;
    std::deque<std::string> order;
};
