/*
 * Keeps settings as texts in one JSON object, read from disk on first use and written back by
 * flush() or at destruction. The typed getters and setters convert to and from text and go through
 * the string pair, which takes the lock and loads. Changes stay in memory and set a flag, and
 * without that flag flush() writes nothing.
 */
#include "engine/UserDefault.h"

#include "engine/FileUtils.h"
#include "engine/Log.h"

namespace engine {

namespace {

// Built anew on each call, so a reload follows a writable folder that has changed.
std::string settingsPath() { return FileUtils::getInstance()->getWritablePath() + "UserDefault.json"; }

} // namespace

// The files are asked for first, so that they outlive the settings, which save
// themselves at the end of the process.
UserDefault* UserDefault::getInstance() {
    FileUtils::getInstance();
    static UserDefault instance;
    return &instance;
}

UserDefault::~UserDefault() {
    // A folder that no longer exists is left alone, and the unsaved changes are dropped with it.
    if (changed && FileUtils::getInstance()->isDirectoryExist(FileUtils::getInstance()->getWritablePath())) flush();
}

// The caller holds the lock; taking it here again would deadlock, as the mutex is not recursive.
void UserDefault::load() const {
    if (loaded) return;
    // Set before reading, so a missing or damaged file is not tried again on every access.
    loaded = true;
    values = Json::Value(Json::objectValue);
    std::string text;
    if (!FileUtils::getInstance()->readFile(settingsPath(), &text)) return;
    Json::CharReaderBuilder builder;
    builder["stackLimit"] = 8;
    Json::Value read;
    std::string error;
    const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
    bool valid = false;
    // The reader throws on texts that are nested too deep.
    try {
        // The result goes to a separate value first, so a text that fails halfway leaves the
        // settings empty, not half filled.
        valid = reader->parse(text.data(), text.data() + text.size(), &read, &error) && read.isObject();
    } catch (const Json::Exception&) {
    }
    if (valid)
        values = read;
    else
        log("%s: damaged settings, starting with none", settingsPath().c_str());
}

void UserDefault::reload() {
    std::lock_guard guard(lock);
    // Changes that were not flushed are lost here, since load() starts from an empty object.
    loaded = changed = false;
    load();
}

std::string UserDefault::getStringForKey(const std::string& key, const std::string& standard) const {
    std::lock_guard guard(lock);
    load();
    const Json::Value* value = values.find(key.data(), key.data() + key.size());
    // A number or boolean written into the file by hand is not a string and yields the standard.
    return value && value->isString() ? value->asString() : standard;
}

void UserDefault::setStringForKey(const std::string& key, const std::string& value) {
    std::lock_guard guard(lock);
    load();
    // Storing an equal value leaves the flag alone and so spares a write.
    if (const Json::Value* old = values.find(key.data(), key.data() + key.size()); old && *old == Json::Value(value))
        return;
    values[key] = value;
    changed = true;
}

// Every value is kept as a text, so that each can be read as any kind.
int UserDefault::getIntegerForKey(const std::string& key, int standard) const {
    // The lock is taken inside getStringForKey(), so it must not be held here.
    const std::string text = getStringForKey(key);
    char* end = nullptr;
    const long value = std::strtol(text.c_str(), &end, 10);
    // Nothing numeric was read, so the words of setBoolForKey() are tried. A text like "12abc"
    // counts as 12.
    if (end == text.c_str()) return text == "true" ? 1 : text == "false" ? 0 : standard;
    // Where long has 64 bits, 3000000000 becomes 2147483647 instead of wrapping.
    return static_cast<int>(std::clamp<long>(value, INT32_MIN, INT32_MAX));
}

float UserDefault::getFloatForKey(const std::string& key, float standard) const {
    const std::string text = getStringForKey(key);
    char* end = nullptr;
    const float value = std::strtof(text.c_str(), &end);
    return end == text.c_str() ? standard : value;
}

bool UserDefault::getBoolForKey(const std::string& key, bool standard) const {
    const std::string text = getStringForKey(key);
    // Any other stored text counts as true, "0.0" too.
    return text.empty() ? standard : text == "true" || (text != "false" && text != "0");
}

void UserDefault::setIntegerForKey(const std::string& key, int value) { setStringForKey(key, std::to_string(value)); }

void UserDefault::setFloatForKey(const std::string& key, float value) {
    char text[32];
    // Nine significant digits are enough to get the same float back.
    std::snprintf(text, sizeof text, "%.9g", static_cast<double>(value));
    setStringForKey(key, text);
}

void UserDefault::setBoolForKey(const std::string& key, bool value) { setStringForKey(key, value ? "true" : "false"); }

void UserDefault::deleteValueForKey(const std::string& key) {
    std::lock_guard guard(lock);
    load();
    // Or-ing keeps an earlier unsaved change when the key was not there.
    changed |= values.removeMember(key, nullptr);
}

bool UserDefault::flush() {
    std::lock_guard guard(lock);
    if (!changed) return true;
    Json::StreamWriterBuilder builder;
    builder["indentation"] = " ";
    builder["emitUTF8"] = true;
    const std::string text = Json::writeString(builder, values);
    // After a failed write the flag stays set, so the next flush or the destructor tries again.
    changed = !FileUtils::getInstance()->writeFile(settingsPath(), text.data(), text.size());
    if (changed) log("%s: settings could not be written", settingsPath().c_str());
    return !changed;
}

} // namespace engine
