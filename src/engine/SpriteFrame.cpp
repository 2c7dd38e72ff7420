/*
 * Cuts pictures into named frames and keeps them for lookup. addSpriteFramesWithFile reads an
 * atlas list, loads its one picture and stores a frame for each usable entry; getSpriteFrameByName
 * finds them later. The cache also notes which names came from which list, so that a list is
 * loaded once and can be removed as a whole.
 */
#include "engine/SpriteFrame.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/PropertyList.h"

namespace engine {

namespace {

// "{{1,2},{3,4}}"
Rect parseRect(const std::string& text) {
    Rect rect;
    // Reading stops at the first mismatch, and the numbers after it keep what Rect started with.
    sscanf(text.c_str(), " { { %f , %f } , { %f , %f } }", &rect.origin.x, &rect.origin.y, &rect.size.width,
           &rect.size.height);
    return rect;
}

std::string besides(const std::string& file, const std::string& name) {
    const size_t slash = file.rfind('/');
    return slash == std::string::npos ? name : file.substr(0, slash + 1) + name;
}

std::string pictureOf(const std::string& plist, const Json::Value& root) {
    const Json::Value& metadata = root["metadata"];
    if (metadata.isObject() && metadata["textureFileName"].isString())
        return besides(plist, metadata["textureFileName"].asString());
    // Without a name in the metadata the picture is called like the list: "ui/menu.plist" gives
    // "ui/menu.png".
    return plist.substr(0, plist.rfind('.')) + ".png";
}

} // namespace

SpriteFrame* SpriteFrame::create(const std::string& path, const Rect& rect) {
    return createWithTexture(Director::getInstance()->getTextureCache()->addImage(path), rect);
}

SpriteFrame* SpriteFrame::createWithTexture(Texture2D* texture, const Rect& rect, bool rotated) {
    SpriteFrame* frame = new SpriteFrame();
    frame->autorelease();
    frame->texture = texture;
    frame->rect = rect;
    frame->rotated = rotated;
    return frame;
}

SpriteFrameCache* SpriteFrameCache::getInstance() {
    static SpriteFrameCache cache;
    return &cache;
}

void SpriteFrameCache::addSpriteFramesWithFile(const std::string& plist) { addSpriteFramesWithFile(plist, ""); }

void SpriteFrameCache::addSpriteFramesWithFile(const std::string& plist, const std::string& picture) {
    // A second call does nothing, even with another picture. A list without frames is not noted,
    // so it is read again.
    if (namesByFile.count(plist)) return;
    const Json::Value root = PropertyList::readFile(plist);
    if (!root.isObject() || !root["frames"].isObject()) {
        log("The atlas %s has no frames", plist.c_str());
        return;
    }
    Texture2D* texture =
        Director::getInstance()->getTextureCache()->addImage(picture.empty() ? pictureOf(plist, root) : picture);
    std::vector<std::string>& names = namesByFile[plist];
    for (const std::string& name : root["frames"].getMemberNames()) {
        const Json::Value& entry = root["frames"][name];
        if (!entry.isObject() || !entry["frame"].isString()) continue;
        const bool rotated = entry["rotated"].isBool() && entry["rotated"].asBool();
        addSpriteFrame(SpriteFrame::createWithTexture(texture, parseRect(entry["frame"].asString()), rotated), name);
        names.push_back(name);
    }
}

void SpriteFrameCache::removeSpriteFramesFromFile(const std::string& plist) {
    const auto found = namesByFile.find(plist);
    if (found == namesByFile.end()) return;
    // Sprites made from these frames go on drawing, since they hold the texture themselves.
    for (const std::string& name : found->second) frames.erase(name);
    namesByFile.erase(found);
}

// The lists share one set of names: a later frame takes the place of an earlier one with the same
// name.
void SpriteFrameCache::addSpriteFrame(SpriteFrame* frame, const std::string& name) { frames[name] = frame; }

SpriteFrame* SpriteFrameCache::getSpriteFrameByName(const std::string& name) const {
    const auto found = frames.find(name);
    if (found != frames.end()) return found->second;
    log("There is no picture frame \"%s\"", name.c_str());
    return nullptr;
}

} // namespace engine
