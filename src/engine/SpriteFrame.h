// Parts of pictures.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Texture2D.h"
#include "engine/Types.h"

namespace engine {

// A rectangle of a texture, in picture pixels from the top left.
class SpriteFrame : public Ref {
public:
    static SpriteFrame* create(const std::string& path, const Rect& rect);
    // rotated: the part lies on its side in the picture, turned clockwise; the
    // rectangle's size is that of the upright part.
    static SpriteFrame* createWithTexture(Texture2D* texture, const Rect& rect, bool rotated = false);
    Texture2D* getTexture() const { return texture; }
    const Rect& getRect() const { return rect; }
    bool isRotated() const { return rotated; }

private:
    RefPtr<Texture2D> texture;
    Rect rect;
    bool rotated = false;
};

// The frames of atlas files (property lists with the picture beside them).
class SpriteFrameCache {
public:
    static SpriteFrameCache* getInstance();
    void addSpriteFramesWithFile(const std::string& plist);
    void addSpriteFramesWithFile(const std::string& plist, const std::string& picture);
    void removeSpriteFramesFromFile(const std::string& plist);
    void addSpriteFrame(SpriteFrame* frame, const std::string& name);
    // Null, with a log line, when there is none.
    SpriteFrame* getSpriteFrameByName(const std::string& name) const;

private:
    std::map<std::string, RefPtr<SpriteFrame>> frames;
    std::map<std::string, std::vector<std::string>> namesByFile;
};

} // namespace engine
