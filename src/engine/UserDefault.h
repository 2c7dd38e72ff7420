// Small values kept between runs.
#pragma once

#include <mutex>
#include <string>

#include <json/json.h>

namespace engine {

// Small values kept between runs, in a file of the writable folder. Locked. What was
// not flushed is saved when the process ends.
class UserDefault {
public:
    static UserDefault* getInstance();
    ~UserDefault();
    int getIntegerForKey(const std::string& key, int standard = 0) const;
    float getFloatForKey(const std::string& key, float standard = 0) const;
    bool getBoolForKey(const std::string& key, bool standard = false) const;
    std::string getStringForKey(const std::string& key, const std::string& standard = "") const;
    void setIntegerForKey(const std::string& key, int value);
    void setFloatForKey(const std::string& key, float value);
    void setBoolForKey(const std::string& key, bool value);
    void setStringForKey(const std::string& key, const std::string& value);
    void deleteValueForKey(const std::string& key);
    bool flush();
    // Forgets what is in memory and reads the file of the present writable folder.
    void reload();

private:
    UserDefault() = default;
    void load() const;
    mutable std::mutex lock;
    mutable Json::Value values;
    mutable bool loaded = false;
    bool changed = false;
};

} // namespace engine
